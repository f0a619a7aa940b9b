#pragma once
#include "engine/interface/canvas.h"
#include "games/reading/runes/rune.h"

/// A word of the field: its first part, and slots for the runes that complete it.
///
///     Pferd [ e ] [ Schwanz ]    ─►    Pferdeschwanz
///           middle    right            revealed
class m4g18ClickableObjectTop : public Component {
public:
    TaskItem currentItem;
    int wordId = -1;                // within its field
    bool middlePartWasSet = false;  // from the start, where the word has no connecting letter
    bool rightPartWasSet = false;
    bool WordIsFinished() const { return middlePartWasSet && rightPartWasSet; }
    void SetIsFinished() { middlePartWasSet = rightPartWasSet = true; }

    void Initialize(const TaskItem& item, int idOfTheWord);
    void Reset();
    void ShowReveal(bool wasCorrect);  // a wrong one stays pale

    /// Takes the held rune of that kind, if there is one. `autoFinish`: the child has tapped the rune, not the slot.
    void OnClickMiddle(bool autoFinish) { Start(Place(true, autoFinish)); }
    void OnClickRight(bool autoFinish) { Start(Place(false, autoFinish)); }

    const std::string& FirstPart() const { return textLeft->Words(); }
    Object& Middle() const { return imageMiddle->object(); }
    Object& Right() const { return imageRight->object(); }
    Object& GetTransform() const { return middlePartWasSet ? Right() : Middle(); }  // what is to be filled next

private:
    void Created() override;
    Task Place(bool isMiddle, bool autoFinish);
    void SetGlow(Sprite& glow, bool on);
    void FadeAway(Sprite& image, Sprite& glow, float delay);

    Ref<m4g18UI> ui;
    Ref<CanvasGroup> canvasNonRevealStuff;
    Ref<Object> particleEffect;
    Ref<Text> textLeft, textReveal;
    Ref<Sprite> imageMiddle, imageGlowMiddle, imageRight, imageGlowRight;  // a slot and its glow lie on one button

    SCENE_VALUES(m4g18ClickableObjectTop, Component, ui, canvasNonRevealStuff, particleEffect, textLeft, textReveal,
                 imageMiddle, imageGlowMiddle, imageRight, imageGlowRight)
};
using WordSlot = m4g18ClickableObjectTop;
