#pragma once
#include "engine/animation/character.h"
#include "engine/drawing/sprite.h"
#include "engine/interface/canvas.h"

/// Something that lies buried on the map.
class Artefact : public Component {
public:
    void SetImage(const std::string& picture) { artefact->Show(picture); }
    void Uncover();
    void Collapse() { spot->Play("Collapse"); }

private:
    Task Highlight();

    Ref<Sprite> artefact;
    Ref<Character> spot;  // the stones over it
    float artefactScaleMultiplier = 1.2f, artefactScaleTime = 2, artefactHighlightedTime = 2;

    SCENE_VALUES(Artefact, Component, artefact, spot, artefactScaleMultiplier, artefactScaleTime,
                 artefactHighlightedTime)
};

/// A dotted path, which grows to each new point dot by dot.
class UILineRenderer : public Drawable {
public:
    void AddPoint(Vec2 point);
    Vec3 GetPosition(int index) const { return Vec3(points.at(index)); }
    int GetPointCount() const { return int(points.size()); }
    const std::vector<Vec2>& Dots() const { return dots; }
    /// In degrees, as it looks when a square is stretched to a screen of 16:9.
    static float GetAngle(Vec2 from, Vec2 to);

    Rect Local() const override;
    void Draw(Pen& pen) const override;

private:
    Task DrawPathRoutine(Vec2 start, Vec2 target, int slices);

    float thickness = 5;  // of a dot
    std::vector<Vec2> points, dots;

    SCENE_VALUES(UILineRenderer, Drawable, thickness)
};

/// The large map of the land, and a row of artefacts that comes into view as one zooms into it.
class TreasureMap : public Component {
public:
    void GenerateMap(int artefactCount);  // in the place of the one before
    void CreateTutorialMap() { GenerateMap(3); }
    void ResetMap();  // zooms out, then the generated map goes

    // A zoom takes over from the one before it.
    void ZoomIntoMap();
    void ZoomOutOfMap();
    bool IsZoomedIn() const { return isZoomedIn; }  // from the end of a zoom in to the beginning of a zoom out

    void UncoverArtefact() { artefacts.at(activeArtefactId)->Uncover(); }
    void CollapseArtefact() { artefacts.at(activeArtefactId)->Collapse(); }
    /// It comes to stand where the first one did, and the path leads to it.
    void GoToNextArtefact(int index, float seconds);
    void GoToFirstArtefact(float seconds);
    void GoOn() { GoToNextArtefact((activeArtefactId + 1) % int(artefacts.size()), 2); }  // for the developers' scene

private:
    void GenerateArtefacts(int count);
    void MoveTreasureMapToArtefact(Vec2 place, float seconds);
    void Zoom(Task zooming);
    Task FadeInMap();
    Task FadeOutMap();
    Task ResetMapRoutine();

    std::string artefactMapPrefab, artefactPrefab;
    Ref<Sprite> largeMap;
    std::vector<std::string> sprites;  // of the artefacts
    int minDistanceToTop = 100, minDistanceBetweenArtefacts = 400, maxDistanceBetweenArtefacts = 800;
    int artefactYPosition = 330;
    float fadeTime = 3;

    Ref<Object> artefactParent;  // the generated map
    Ref<UILineRenderer> uiLineRenderer;
    std::vector<Ref<Artefact>> artefacts;
    int activeArtefactId = 0;
    bool isZoomedIn = false;
    TaskHandle zoom;

    SCENE_VALUES(TreasureMap, Component, artefactMapPrefab, artefactPrefab, largeMap, sprites, minDistanceToTop,
                 minDistanceBetweenArtefacts, maxDistanceBetweenArtefacts, artefactYPosition, fadeTime, GenerateMap,
                 ZoomIntoMap, ZoomOutOfMap, UncoverArtefact, CollapseArtefact, GoOn)
};
