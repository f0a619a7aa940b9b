#pragma once
#include "engine/drawing/sprite.h"
#include "engine/drawing/text.h"

/// A line of numbers with a box for the one that is missing, around its object's place.
class GapLine : public Component {
public:
    /// The box stands where the line has its "X". It is wide enough for two digits more than the answer.
    void Show(const std::string& line, const std::string& answer);

private:
    Ref<Text> left, right;  // all three begin at their place
    Ref<Sprite> inputField;
    Ref<Text> inputText;  // in the box
    float padding = 0, beforeBox = 0, afterBox = 0;

    SCENE_VALUES(GapLine, Component, left, right, inputField, inputText, padding, beforeBox, afterBox)
};
