#pragma once
#include "framework/boxes/number_box.h"

/// The line from 0 to a greatest number, over which the child places number cards. It marks where the cards that it
/// follows lie, and judges them.
///
///     line ─┬─ strahl ─── left, center, right: its numbers
///           ├─ marker ─── line, arrow, tick: below a card         hidden; each card gets a copy
///           └─ answer ─── area, arrow, ok, bad: the right place   likewise
class Zahlenstrahl : public Component, public PressHandler {
public:
    Event<> MouseDown;  // the finger went down on the line

    int p_maxValue() const { return m_maxValue; }
    void p_maxValue(int value);

    /// Tracks these cards from now on, and gives them its ends as their drag limits, and arrows.
    void Follow(std::vector<Ref<boxClass>> cards);
    static Colour StrongColourOfCard(int index);  // for what is thin or far from the card

    std::vector<Ref<boxClass>> p_trackedBoxes;  // at most three; each has its colour
    bool invites = true;                        // to touch it below them
    bool AllBoxesHaveValidPositions() const;    // they lie over the line
    bool BoxIsOnTopOfZahlenstrahl(const boxClass& box) const;
    std::vector<float> GetBoxPositions() const;  // as numbers of the line; -1 beside it

    // In scene units.
    float p_limitXposLeft() const { return strahl->Bounds().left; }
    float p_limitXposRight() const { return strahl->Bounds().Right(); }
    float GetPositionFromStrahl(float number) const;

    /// Judges every card that it follows, and shows the right places for so many seconds.
    std::vector<bool> ShowCorrectPositions(float seconds, int Konfidenzintervall);
    void HideResultStuffIfSkippedInTutorial();

private:
    void Created() override;
    void LateFrame() override;
    void Pressed(const Press&) override { MouseDown.Raise(); }
    Object& CopyOf(Object& part, Colour colour);
    void ShowAnswer(int index, int tolerance, bool right);
    Task RemoveAnswers(float seconds);
    void ClearAnswers();

    int m_maxValue = 20;
    Ref<Sprite> strahl;
    Ref<Object> marker, answer;
    std::vector<Ref<Object>> markers, answers;

    SCENE_VALUES(Zahlenstrahl, Component, m_maxValue)
};
