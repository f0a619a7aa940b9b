#pragma once
#include "app/widgets/moves.h"
#include "engine/drawing/text.h"

/// The scene "Behaviours": turns its pages, and tells what the small questions of the app answer.
class BehavioursScene : public Component {
public:
    void Turn(int pages);

private:
    void Started() override;

    Ref<ScrollForeground> strip;
    std::vector<Ref<Object>> beside;  // for each page what belongs to it but can't lie on the strip
    Ref<Text> facts;

    SCENE_VALUES(BehavioursScene, Component, strip, beside, facts, Turn)
};

/// The scene "Workshop": a button for each helper that no game needs. What comes of it is logged, and shown.
class Workshop : public Component {
public:
    void NextLanguage();
    void DrawAddition();
    void Shuffle();
    void ListScenes();
    void StartAsGrade(int grade);
    void PlaceStar();
    void PauseClock(bool paused);
    void Talk();

private:
    void Started() override;

    Ref<Text> output;
    Ref<Object> star;

    SCENE_VALUES(Workshop, Component, output, star, NextLanguage, DrawAddition, Shuffle, ListScenes, StartAsGrade,
                 PlaceStar, PauseClock, Talk)
};

/// In the scene "Decorations": the `LoginButton` beside it counts its presses.
class CountsPresses : public Component {
    void Started() override;

    Ref<Text> count;
    int presses = 0;

    SCENE_VALUES(CountsPresses, Component, count)
};
