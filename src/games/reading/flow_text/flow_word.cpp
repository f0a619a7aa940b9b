/*
 * Turns taps on a word into a change of its first letter, and later shows the verdict and the
 * right spelling. A tap flips clickedByKid, tells the manager, and then redraws colour, frame and
 * text from that flag. The shown text is itself the state that the next change of case starts
 * from, read back without its markup.
 */
#include "engine/data/numbers.h"
#include "engine/data/text.h"
#include "games/reading/flow_text/flow_text_manager.h"

COMPONENT(FlowTextItemM4G15)

static constexpr std::u32string_view signs = U".,:\"!?„“";
static constexpr std::string_view closingSigns = ".?!,:";

static std::string Coloured(const std::string& text, const std::string& colour) {
    return "<color=#" + colour + ">" + text + "</color>";
}

// Works on whole characters, since a sign such as „ takes several bytes. "„hund" is split into "„"
// and "hund" and becomes "„Hund". If there are only signs, the split falls at the end and nothing
// changes.
std::string FlowTextItemM4G15::ChangeFirstLetter(const std::string& input, bool uppercase) {
    std::u32string characters = Characters(input);
    size_t first = std::min(characters.find_first_not_of(signs), characters.size());
    std::string word = Utf8(characters.substr(first));
    return Utf8(characters.substr(0, first)) + (uppercase ? FirstUpper(word) : FirstLower(word));
}

std::string FlowTextItemM4G15::RemovePunctuation(std::string input) {
    for (char32_t sign : signs) input = Replace(input, Utf8(sign), "");
    return input;
}

std::string FlowTextItemM4G15::RemoveBraces(const std::string& input) {
    return Replace(Replace(input, "{", ""), "}", "");
}

void FlowTextItemM4G15::visibleText(const std::string& value) {
    std::string marked;
    for (char32_t each : Characters(value))
        marked += signs.find(each) == signs.npos ? Utf8(each) : Coloured(Utf8(each), ColourText(colorTextNormal));
    text->Words(marked);
    // The wider of both spellings sets the width, so a tap doesn't shift the neighbouring words.
    auto width = [&](bool uppercase) { return text->Measure(ChangeFirstLetter(value, uppercase)).x; };
    Need<Rectangle>().Width(std::max(width(false), width(true)));
}

void FlowTextItemM4G15::OnClickText() {
    if (object().Index() == 0) return;
    clickedByKid = !clickedByKid;
    // This must come before ChangeCase: the manager is told the word as it stood when it was
    // tapped.
    manager->UserClickedWord(RemovePunctuation(visibleText()), clickedByKid);
    UpdateTextColor();
    ChangeCase(clickedByKid);
}

void FlowTextItemM4G15::ResetClickedStatus() {
    clickedByKid = false;
    UpdateTextColor();
    ChangeCase(false);
}

void FlowTextItemM4G15::UpdateTextColor() {
    text->ColourOf(clickedByKid ? colorTextClicked : colorTextNormal);
    border->Show(selectionFrame);
    border->object().Show(clickedByKid);
}

// A needed and tapped word gets the positive frame and icon; a needed but untapped one the missed
// frame with the negative icon; a needless tap gets both negative. All others show neither.
void FlowTextItemM4G15::Validate() {
    border->object().Show(isErrorWord || clickedByKid);
    indicator->object().Show(isErrorWord || clickedByKid);
    indicator->Show(isErrorWord && clickedByKid ? indicatorPositive : indicatorNegative);
    if (!isErrorWord) border->Show(selectionFrameNegative);
    else border->Show(clickedByKid ? selectionFramePositive : selectionFrameMissed);
}

void FlowTextItemM4G15::ShowFeedback() {
    border->object().Hide();
    indicator->object().Hide();
    std::string word = isErrorWord ? TitleCase(RemoveBraces(originalText)) : originalText;
    if (highlightFeedback && !word.empty()) {
        // A closing sign stays outside the colour: "{hund}," first becomes "Hund,", then a
        // coloured "Hund" followed by a plain comma.
        std::string sign = closingSigns.find(word.back()) == closingSigns.npos ? "" : std::string(1, word.back());
        word = Coloured(sign.empty() ? word : Replace(word, sign, ""), "398190") + sign;
    }
    text->ColourOf(colorTextNormal);
    text->Words(word);
}
