#pragma once
#include "rewards/mini_game/spark.h"

/// Hidden copies of a template, to be shown by whoever takes one. Hiding gives it back.
class ObjectPoolScript : public Component {
public:
    Object* GetPooledObject();  // none when all are out and it may not grow

private:
    void Created() override;
    Object& MakeCopy();

    std::string pooledObject;
    int pooledAmount = 20;
    bool willGrow = true;
    std::vector<Ref<Object>> pooledObjects;

    SCENE_VALUES(ObjectPoolScript, Component, pooledObject, pooledAmount, willGrow)
};

/// Stacks the obstacles, always two ahead of the spark and round after round, and lets it through its own colour.
/// Obstacles are tagged "ObstacleObject" and come in the order of their names; their segments are tagged by colour.
class ColorColliderController : public Component {
public:
    void IncrementObstacleProgression();
    void ChangeColorColliderState();
    void GetObstacle(int obstacleNum, bool rotateObstacle, float starPosDifference, float colorPosDifference);
    void GetStarObject(Vec3 newPos, float yOffset);
    void GetColorChangerObject(Vec3 newPos, float Dis);

private:
    void Started() override;

    float verticalMin = 6, verticalMax = 10;  // from one to the next
    int currentlySelectedObstacle = 0;
    std::vector<Ref<Object>> publicObstacleObjectList;
    std::vector<Ref<Object>> segments[PlayerController::numOfColors];
    Vec3 originalObstaclePosition;  // of the last one
    Ref<ObjectPoolScript> starPoolScript, colorChangePoolScript;
    Ref<PlayerController> pController;

    SCENE_VALUES(ColorColliderController, Component, verticalMin, verticalMax, starPoolScript, colorChangePoolScript,
                 pController, IncrementObstacleProgression, ChangeColorColliderState)
};

/// Goes from one marker to the other and back, for ever.
class LineObstacleMover : public Component {
    void Enabled() override { Start(MoveToAndFro()); }
    Task MoveToAndFro();
    Task Move(Vec3 from, Vec3 to, float time);

    Ref<Object> startPosObj, endPosObj;
    float moveToTime = 1, moveBackFromTime = 1;

    SCENE_VALUES(LineObstacleMover, Component, startPosObj, endPosObj, moveToTime, moveBackFromTime)
};

class RotateObject : public Component {
    void EveryFrame() override { object().LocalAngles(object().LocalAngles() + rotation * FrameTime()); }

    Vec3 rotation;  // degrees a second

    SCENE_VALUES(RotateObject, Component, rotation)
};
