#pragma once
#include "engine/animation/curve.h"
#include "engine/drawing/sprite.h"
#include "engine/drawing/text.h"
#include "engine/interface/canvas.h"
#include "engine/sound/sound.h"
#include "games/reading/word_families/word_families_data.h"

/// The box of one word family: its header, and the three newest words that went into it.
class Box : public Component {
public:
    using Word = reading::word_families::Word;

    Event<> BoxClicked;  // whether or not anybody asks
    void OnClick() { BoxClicked.Raise(); }

    const std::string& WordFamily() const { return headerField->Words(); }
    void WordFamily(const std::string& identifier) { headerField->Words(identifier); }

    Task AddWord(Word word);
    Task AddWordTemporary(Word word);  // it flickers, and is gone again
    void Clear();
    void FadeOutAndDestroy();

    Ref<Object> targetTransform;        // where hand and piece stop
    Ref<Object> puzzleTargetTransform;  // where the piece drops to

private:
    void ShowWords();

    Ref<Text> headerField;
    std::vector<Ref<Text>> wordFields;  // the newest word first
    Curve flickerAnimationCurve;
    std::shared_ptr<const SoundClip> flickerAudioClip;

    std::vector<Word> words;  // the oldest first

    SCENE_VALUES(Box, Component, targetTransform, puzzleTargetTransform, headerField, wordFields, flickerAnimationCurve,
                 flickerAudioClip, OnClick, FadeOutAndDestroy)
};

/// The row of boxes, with a light that stands behind one of them.
class Boxes : public Component {
public:
    Event<const std::string&> SelectedBox;  // the family of a box that was tapped while input is enabled
    bool BoxInputEnabled = false;

    size_t Count() const { return boxes.size(); }
    Box& Of(const std::string& family) const;
    void SetWordFamilies(const std::vector<reading::word_families::WordFamily>& families);  // one for each box
    void RemoveOldBoxContent();

    void SetSelectedBox(const std::string& family) { selected = &Of(family); }
    Box& Selected() const { return *selected; }
    void SelectBox();  // the light goes on behind the selected one
    void DeselectBox();

    void ShowBoxes() { Fade(1); }
    void HideBoxes() { Fade(0); }
    bool Active() const { return canvasGroup->Opacity() == 1; }

private:
    void Created() override;
    void Fade(float opacity);

    Ref<CanvasGroup> canvasGroup;
    std::vector<Ref<Box>> boxes;  // from the left
    Ref<Sprite> boxHighlight;

    Ref<Box> selected;

    SCENE_VALUES(Boxes, Component, canvasGroup, boxes, boxHighlight)
};

/// Spreads the boxes as far as the screen's shape allows. It stands beside their `Layout`.
class BoxesAspectRatioAdjuster : public Component {
    void Started() override;
    void Spread();

    float spacingAbove169 = 0, spacingAt169 = 0, spacingBelow169 = 0, spacing43 = 0;

    SCENE_VALUES(BoxesAspectRatioAdjuster, Component, spacingAbove169, spacingAt169, spacingBelow169, spacing43)
};
