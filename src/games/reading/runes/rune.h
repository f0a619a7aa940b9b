#pragma once
#include "engine/drawing/sprite.h"
#include "engine/drawing/text.h"
#include "engine/interface/rectangle.h"
#include "framework/loops/task_item.h"

class m4g18UI;

/// A rune: a stone with the second part of a word, or with a connecting letter.
///
///     in its row ─► held ─► flies to a slot ─► lands, and goes when its word is revealed
///          ▲                       │
///          └──── shakes, if it is the wrong one
class m4g18ClickableObjectBottom : public Component {
public:
    bool isConnectingWord = false;
    int wordId = -1;            // of the word that it was made for
    bool isSetToField = false;  // it has landed

    void InitLeft(const TaskItem& item, int idOfTheWord);  // stays hidden for a word without connecting letter
    void InitRight(const TaskItem& item, int idOfTheWord);
    void Reset();

    /// Picks it up. Once the child has begun a word, it goes there by itself.
    void OnClick();
    const std::string& GetText() const { return text->Words(); }
    void ShowText(bool visible) { text->Alpha(visible ? 1 : 0); }

    void MoveToAnchoredGameobject(const Object& target);
    void SetToAnchoredGameobject(const Object& target);
    void Shake();
    void MoveBackToBottom();

private:
    void Lift();
    void SetGlow(bool on);

    Ref<m4g18UI> ui;
    Ref<Text> text;
    Ref<Sprite> glowAnimation;
    Vec2 originalPosition;  // where it was picked up

    SCENE_VALUES(m4g18ClickableObjectBottom, Component, isConnectingWord, ui, text, glowAnimation, OnClick)
};
using Rune = m4g18ClickableObjectBottom;

/// Stretches its object with the width of another one, in coarse steps: the glow of a rune.
class ScaleSkeletonAnimationWithParent : public Component {
    void EveryFrame() override;

    Ref<Rectangle> parent;
    float baseWidth = 500;  // at which it has its own size
    float lastFactor = 0;

    SCENE_VALUES(ScaleSkeletonAnimationWithParent, Component, parent, baseWidth)
};
