/*
 * Builds the tower that the spark climbs, out of a fixed set of obstacles that are used again and
 * again. At the start the controller collects and hides them, sorts them by name and places the
 * first two; from then on each colour changer that is picked up brings one more. An obstacle comes
 * with a star and a colour changer, both taken from pools in which a hidden object counts as free.
 * The movers only animate parts and know nothing of the stack.
 */
#include "rewards/mini_game/obstacles.h"
#include "engine/physics/body.h"
#include "engine/random.h"
#include "engine/scene/scenes.h"
#include <algorithm>

COMPONENT(ObjectPoolScript)
COMPONENT(ColorColliderController)
COMPONENT(LineObstacleMover)
COMPONENT(RotateObject)

namespace {

struct Placing {
    bool turnsByColour;
    float star, changer;
};
// The row is the obstacle's place in the sorted list, counted from 0, so a new or renamed obstacle
// shifts the rows after it. Row 11 lifts its colour changer by 2.75: with a `verticalMin` of 6 it
// hangs 3 + 2.75 = 5.75 above the obstacle's centre.
constexpr Placing placings[] = {
    // turned for two of the colours, the star so much higher, the changer so much higher
    {false, 0, 0},     {false, 0, 0},     {false, 2, 0}, {true, 0, 0},      {false, 0, 0}, {false, 0, 0},
    {false, 1.5f, 0},  {true, 0, 0},      {false, 3, 0}, {false, 0, 0},     {false, 0, 0}, {false, 0, 2.75f},
    {false, 0, 0},     {false, 2, 0},     {false, 3, 0}, {false, 2, 0},     {true, 0, 0},  {false, 0, 0},
    {false, 2, -0.5f}, {false, 1, 3.25f}, {false, 0, 0}, {false, 1.25f, 0},
};

// Indexed by the number of the `PlayerColor`, so the order must be that of the enum.
constexpr const char* segmentTags[] = {"PinkCollider", "PurpleCollider", "TealCollider", "YellowCollider"};

void Bring(ObjectPoolScript& pool, Vec3 place) {
    Object* thing = pool.GetPooledObject();
    if (!thing) return;
    thing->Position(place);
    thing->Angles({});
    thing->Show();
}

}  // namespace

// ---- the pools

void ObjectPoolScript::Created() {
    while (int(pooledObjects.size()) < pooledAmount) pooledObjects.push_back(&MakeCopy());
}

Object& ObjectPoolScript::MakeCopy() {
    Object& copy = CopyTemplate(pooledObject, &object());
    copy.Hide();
    return copy;
}

// Gives the first hidden copy, still hidden. The caller has to show it before asking again, or it
// gets the same one. With 20 copies all shown, a pool that may grow makes a 21st.
Object* ObjectPoolScript::GetPooledObject() {
    for (Ref<Object>& each : pooledObjects) {
        // A copy that was destroyed meanwhile is replaced in its slot.
        if (!each) each = &MakeCopy();
        if (!each->IsActive()) return each.Get();
    }
    return willGrow ? pooledObjects.emplace_back(&MakeCopy()).Get() : nullptr;
}

// ---- the stack

void ColorColliderController::Started() {
    for (int colour = 0; colour < PlayerController::numOfColors; colour++)
        for (Object* segment : Scenes::AllTagged(segmentTags[colour])) segments[colour].push_back(segment);
    for (Object* obstacle : Scenes::AllTagged("ObstacleObject")) {
        publicObstacleObjectList.push_back(obstacle);
        obstacle->Hide();
    }
    // Names are compared as text, so "Obstacle10" would come before "Obstacle2".
    std::ranges::sort(publicObstacleObjectList, {}, [](const Ref<Object>& obstacle) { return obstacle->name; });
    IncrementObstacleProgression();
    IncrementObstacleProgression();
    ChangeColorColliderState();
}

// Switches off the colliders of the spark's own colour and switches on all others. Hidden ones are
// included, so an obstacle that is brought later is already right.
void ColorColliderController::ChangeColorColliderState() {
    for (int colour = 0; colour < PlayerController::numOfColors; colour++)
        for (auto& segment : segments[colour])
            for (Collider* collider : segment->AllBelow<Collider>(Hidden::Included))
                collider->SwitchOn(colour != int(pController->playerColor));
}

void ColorColliderController::IncrementObstacleProgression() {
    // After the last obstacle the first is taken again, from the bottom of the stack to its top.
    if (currentlySelectedObstacle >= int(publicObstacleObjectList.size())) currentlySelectedObstacle = 0;
    int number = currentlySelectedObstacle++;
    if (number >= int(std::size(placings))) return;
    const Placing& placing = placings[number];
    PlayerColor colour = pController->playerColor;
    // This is the colour at the time of placing. Obstacle 3 is brought by the changer above
    // obstacle 1, and the one above obstacle 2 still follows, so a spark that is purple here
    // reaches it as teal.
    bool isTurned = placing.turnsByColour && (colour == PlayerColor::Purple || colour == PlayerColor::Yellow);
    GetObstacle(number, isTurned, placing.star, placing.changer);
}

void ColorColliderController::GetObstacle(int obstacleNum, bool rotateObstacle, float starPosDifference,
                                          float colorPosDifference) {
    Object& obstacle = *publicObstacleObjectList.at(obstacleNum);
    obstacle.Hide();
    // Adds up from call to call: after an obstacle at 40, the default limits put the next between
    // 46 and 50.
    originalObstaclePosition.y += Random().Float(verticalMin, verticalMax);
    obstacle.Position(originalObstaclePosition);
    obstacle.Angles({0, 0, rotateObstacle ? 90.f : 0});
    obstacle.Show();
    GetStarObject(originalObstaclePosition, starPosDifference);
    GetColorChangerObject(originalObstaclePosition, colorPosDifference);
}

void ColorColliderController::GetStarObject(Vec3 newPos, float yOffset) {
    Bring(*starPoolScript, newPos + Vec3{0, yOffset});
}

void ColorColliderController::GetColorChangerObject(Vec3 newPos, float Dis) {
    // Half the smallest distance keeps it between this obstacle and the next, as long as `Dis`
    // stays below the other half.
    Bring(*colorChangePoolScript, newPos + Vec3{0, verticalMin * 0.5f + Dis});
}

// ---- their moves

Task LineObstacleMover::MoveToAndFro() {
    // Read once per start, so the path is that of the moment in which the mover was enabled.
    Vec3 pointA = startPosObj->Position(), pointB = endPosObj->Position();
    for (;;) {
        co_await Move(pointA, pointB, moveToTime);
        co_await Move(pointB, pointA, moveBackFromTime);
    }
}

Task LineObstacleMover::Move(Vec3 from, Vec3 to, float time) {
    // The wait is the loop's step, so it also follows the last position, and the endless loop
    // above gives way at least once per move. With a time of 1 and frames of 0.4 seconds, `done`
    // goes 0.4, 0.8, 1.2, and the last is cut to 1 to land on `to`.
    for (float done = 0; done < 1; co_await NextFrame()) {
        done += FrameTime() / time;
        object().Position(from + (to - from) * std::min(done, 1.f));
    }
}
