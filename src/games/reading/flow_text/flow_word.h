#pragma once
#include "engine/drawing/sprite.h"
#include "engine/drawing/text.h"

class FlowTextManagerM4G15;

/// One word of a flow text. A tap gives it a capital, the next one takes that away. It keeps its width meanwhile.
class FlowTextItemM4G15 : public Component {
public:
    std::string originalText;        // as in the list: "{hund},"
    bool isErrorWord = false;        // it needs a capital
    bool highlightFeedback = false;  // it belongs to a noun's group
    bool clickedByKid = false;

    std::string visibleText() const { return text->PlainWords(); }
    void visibleText(const std::string& value);

    void OnClickText();  // the first word of a text can't be changed
    void ResetClickedStatus();
    void Validate();      // frame and icon tell the verdict
    void ShowFeedback();  // the word as it should be

    /// Its first letter, which may stand behind a quotation mark.
    static std::string ChangeFirstLetter(const std::string& input, bool uppercase);
    static std::string RemovePunctuation(std::string input);
    static std::string RemoveBraces(const std::string& input);

private:
    void UpdateTextColor();
    void ChangeCase(bool uppercase) { visibleText(ChangeFirstLetter(visibleText(), uppercase)); }

    Ref<FlowTextManagerM4G15> manager;
    Ref<Text> text;
    Colour colorTextNormal, colorTextClicked;  // punctuation keeps the first
    Ref<Sprite> border, indicator;
    std::string selectionFrame, selectionFramePositive, selectionFrameMissed, selectionFrameNegative;
    std::string indicatorPositive, indicatorNegative;

    SCENE_VALUES(FlowTextItemM4G15, Component, manager, text, colorTextNormal, colorTextClicked, border, indicator,
                 selectionFrame, selectionFramePositive, selectionFrameMissed, selectionFrameNegative,
                 indicatorPositive, indicatorNegative, OnClickText)
};
