/*
 * Holds the words of each family in a box and passes taps on from the boxes to the row. A box's
 * list of words is what counts, and ShowWords writes the fields anew from it after each change.
 * The row finds a box by the text of its header, so SetWordFamilies has to run before a family is
 * looked up. Selecting a box and lighting it are separate steps, in that order.
 */
#include "games/reading/word_families/boxes.h"
#include "engine/assets/assets.h"
#include "engine/drawing/screen.h"
#include "engine/interface/layout.h"
#include "engine/tweens/tween.h"
#include "framework/reading/sounds.h"
#include "games/reading/shared/word_rows.h"

COMPONENT(Box)
COMPONENT(Boxes)
COMPONENT(BoxesAspectRatioAdjuster)

using namespace reading;

static constexpr float highlightTime = 0.4f;

// ---- a box

void Box::ShowWords() {
    // Runs from the newest word back: after A, B, C, D, three fields show D, C, B. Fields left
    // over are emptied, and older words stay in the list.
    auto word = words.rbegin();
    for (auto& line : wordFields) {
        line->Words(word == words.rend() ? "" : HighlightWord(word->prefix, word->stem, word->suffix));
        if (word != words.rend()) ++word;
    }
}

Task Box::AddWord(Word word) {
    words.push_back(std::move(word));
    // Made invisible before the text changes, so that the new word can't flash up ahead of its
    // fade.
    wordFields[0]->Alpha(0);
    ShowWords();
    co_await Seconds(0.2f);
    PlaySharedAudioClip(Clips::shared_sfx_magic_select);
    Tween(FadeTo(*wordFields[0], 1), {.time = 1});
    co_await Seconds(1);
}

Task Box::AddWordTemporary(Word word) {
    co_await AddWord(std::move(word));
    co_await Seconds(2);
    Sound::PlayOnce(flickerAudioClip);
    // The extra term speeds the flicker up as it goes: at 2 s each frame adds another 0.01 s, so
    // it ends before the clip does.
    for (float time = 0; time < flickerAudioClip->length; time += FrameTime() + 0.005f * time) {
        wordFields[0]->Alpha(1 - flickerAnimationCurve.At(time / flickerAudioClip->length));
        co_await NextFrame();
    }
    wordFields[0]->Alpha(1);
    // Takes the last word, whichever it is, so nothing else may add to or clear this box while the
    // flicker runs.
    words.pop_back();
    ShowWords();
}

void Box::Clear() {
    headerField->Words("");
    words.clear();
    ShowWords();
}

void Box::FadeOutAndDestroy() {
    Tween(FadeTo(Need<CanvasGroup>(), 0).From(1),
          {.time = 1, .ease = Ease::Linear, .onEnd = [this] { Destroy(&object()); }});
}

// ---- the row

void Boxes::Created() {
    for (Ref<Box> box : boxes)
        box->BoxClicked.Add(this, [this, box] {
            if (BoxInputEnabled) {
                // Set before the event, so that listeners can already use Selected().
                selected = box;
                SelectedBox.Raise(box->WordFamily());
            } else if (!Tweens::IsTweened(box->object())) {
                Tween(PunchTurn(box->object(), {0, 0, 2}, 5), {.time = 0.6f});
            }
        });
}

Box& Boxes::Of(const std::string& family) const {
    for (auto& box : boxes)
        if (box->WordFamily() == family) return *box;
    throw std::runtime_error("No box for the family " + family);
}

void Boxes::SetWordFamilies(const std::vector<word_families::WordFamily>& families) {
    RemoveOldBoxContent();
    // Fewer families than boxes make `at` throw, and surplus ones are ignored.
    for (size_t i = 0; i < boxes.size(); i++) boxes[i]->WordFamily(families.at(i).identifier);
}

void Boxes::RemoveOldBoxContent() {
    for (auto& box : boxes) box->Clear();
}

void Boxes::SelectBox() {
    Object& light = boxHighlight->object();
    // Only x follows the box, and the light keeps its own height. A box must have been selected
    // before.
    light.LocalPosition({selected->object().LocalPosition().x, light.LocalPosition().y, 0});
    Tweens::Stop(*boxHighlight);
    Tween(FadeTo(*boxHighlight, 1), {.time = highlightTime});
}

void Boxes::DeselectBox() {
    Tweens::Stop(*boxHighlight);
    Tween(FadeTo(*boxHighlight, 0), {.time = highlightTime});
}

void Boxes::Fade(float opacity) {
    Tweens::Stop(*canvasGroup);
    // Active() turns true only when this fade has brought the opacity to exactly 1.
    Tween(FadeTo(*canvasGroup, opacity), {.time = 1});
}

void BoxesAspectRatioAdjuster::Started() {
    Screen::Changed.Add(this, &BoxesAspectRatioAdjuster::Spread);
    Spread();
}

void BoxesAspectRatioAdjuster::Spread() {
    const struct {
        // The first row that fits wins, so the ratios must fall from row to row: 16:9 (1.78) takes
        // the second, 16:10 (1.6) the third, 4:3 (1.33) the last. The 0 there fits any screen, so
        // the search finds a row.
        float leastRatio, spacing;
    } shapes[] = {{2, spacingAbove169}, {1.7f, spacingAt169}, {1.5f, spacingBelow169}, {0, spacing43}};
    auto fits = [](auto& shape) { return Screen::Ratio() >= shape.leastRatio; };
    Need<Layout>().spacing = {std::ranges::find_if(shapes, fits)->spacing, 0};
}
