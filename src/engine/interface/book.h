#pragma once
#include "engine/scene/component.h"
#include "engine/tweens/tween.h"

/// A flat book on a canvas, with its spine at its place. Its children are its leaves, the cover first; each has the
/// children "front" and "back", which reach from the spine to the right and to the left and may carry anything.
///
///     page 0              page 1               between 1 and 2
///        ┌───────┐        ┌──────┬───────┐     ┌──────┬╱│─────┐
///        │front 0│        │back 0│front 1│     │back 0│1│  2  │      The last leaf never turns.
///        └───────┘        └──────┴───────┘     └──────┴╱──────┘
///
/// Only the leaves that can be seen are shown.
class Book : public Component {
public:
    int Pages() const { return int(leaves.size()) - 1; }  // the number of the last one
    int Page() const { return page; }                     // at which it lies open, or to which it turns
    Object& LeftOf(int page) const;
    Object& RightOf(int page) const;

    /// How many leaves are turned, with the fraction of the one in the air. It may swing beyond both ends.
    float Flip() const { return flip; }

    void OpenAt(int page);  // at once
    void TurnTo(int page);
    void TurnTo(int page, float seconds, Ease ease);

private:
    void Created() override;
    void Flip(float to);

    Ref<Object> leftBoard;  // the open cover, which lies beneath all turned leaves
    float turnTime = 0.7f;

    std::vector<Ref<Object>> leaves;
    int page = 0;
    float flip = 0;
    TweenHandle turning;

    SCENE_VALUES(Book, Component, leftBoard, turnTime)
};
