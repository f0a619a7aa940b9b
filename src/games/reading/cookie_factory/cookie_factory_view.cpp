/*
 * Runs the bakery's pictures, sounds and movements, from lamps and answer buttons to biscuits and
 * reward boxes. The left oven drops a biscuit, the belt takes it to the second station, the right
 * oven adds two more, and ResetBelt puts belt and holders back for the next word. SpawnCookieLeft
 * draws the flavour in currentCookie that SpawnCookiesRight and CookieCrumble use, so it has to
 * come first. The methods that return a Task wait along with their animations; awaiting them in
 * turn keeps the steps in order.
 */
#include "games/reading/cookie_factory/cookie_factory_view.h"
#include "app/utility.h"
#include "engine/data/text.h"
#include "engine/random.h"
#include "engine/scene/scenes.h"
#include "engine/tweens/tween.h"
#include "framework/reading/sounds.h"
#include "framework/reading/word_marks.h"
#include "framework/tutorial/tutorial_hand_cursor.h"

COMPONENT(m4g04_ui)

using namespace reading;

namespace {

constexpr float beltPixelPerSec = 1020;
constexpr float secondStation = 680, endStation = 2610;
constexpr float inTheOven = 180;  // above the belt
constexpr size_t wordsInList = 3;
enum Shape { LongVowel, ShortVowel, Consonant, OtherConsonant };

std::string ColorizeText(std::string_view text) { return Marked(text, "#458292", "#938f90"); }

/// Gives a text the width of the word that is going to stand in it, smaller where its parent has no room for that.
void MakeRoom(Text& text, const std::string& word) {
    // A word 400 wide in a parent of 300 is scaled to 0.75, one 200 wide stays at 1. The lower
    // bound keeps an empty word from dividing by zero.
    float width = text.Measure(ColorizeText(word)).x, room = text.object().Parent()->Need<Rectangle>().Size().x;
    text.Need<Rectangle>().Width(width);
    text.object().Scale(std::min(1.0f, room / std::max(width, 1.0f)));
}

/// Types one word after the other. Before the first letter the cursor blinks once.
Task AnimateTextInput(std::vector<Ref<Text>> texts, std::vector<std::string> words) {
    // Both lists are taken by value because the task outlives the call that starts it, and there
    // has to be a word for each text. A text can be destroyed during a wait, as AddWord does with
    // old rows, so it is checked again before writing.
    constexpr float blinkTime = 0.5f, letterTime = 0.05f, closingDelay = 0.5f;
    for (auto& text : texts) text->Words("");
    float leadIn = 2 * blinkTime;
    for (size_t i = 0; i < texts.size() && texts[i]; i++) {
        MakeRoom(*texts[i], words[i]);
        std::u32string letters = Characters(words[i]);
        auto show = [&, begun = Scenes::Seconds()](size_t count) {
            // Off during the first half second, on during the second, then off again. It stays
            // away for the last two steps: with five characters it can show up to count 3.
            bool hasCursor = count + 1 < letters.size() && int((Scenes::Seconds() - begun) / blinkTime) % 2 == 1;
            if (texts[i]) texts[i]->Words(ColorizeText(Utf8(letters.substr(0, count))) + (hasCursor ? "_" : ""));
        };
        // Two rounds, at 1.0 and 0.5, for the first word; leadIn is then used up, so the second
        // word starts at once.
        for (; leadIn > 0.01f; leadIn -= blinkTime) {
            show(0);
            co_await Seconds(blinkTime);
        }
        for (size_t count = 1; count <= letters.size(); count++) {
            show(count);
            // Marks take no time of their own: W[o]lke has seven characters but five pauses.
            if (std::u32string_view(U"[]()").find(letters[count - 1]) == letters.npos) co_await Seconds(letterTime);
        }
        co_await Seconds(closingDelay);
    }
}

}  // namespace

void m4g04_ui::Created() {
    SetButtonInteractable(false);
    SetLeftPanelInteractable(false);
    SetRightPanelInteractable(false);
    SwitchOff();
    ResetBelt();
}

// ---- the display

void m4g04_ui::SetLeftScreenActive(bool active) {
    SetLeftScreenButtonLongActive(active);
    SetLeftScreenButtonShortActive(active);
    leftScreenSeperator->Show(active);
    leftScreenFeedbackScreen->Hide();
}

void m4g04_ui::SetRightScreenActive(bool active) {
    SetRightScreenButtonDoubleActive(active);
    SetRightScreenButtonSingleActive(active);
    rightScreenActive->Show(active);
}

void m4g04_ui::SetLeftPanelInteractable(bool interactable) {
    leftScreenButtonLong->interactable = leftScreenButtonShort->interactable = interactable;
}

void m4g04_ui::SetRightPanelInteractable(bool interactable) {
    rightScreenButtonDouble->interactable = rightScreenButtonSingle->interactable = interactable;
}

void m4g04_ui::SetButtonInteractable(bool interactable) {
    button->interactable = interactable;
    invitation->Hide();
}

Object& m4g04_ui::ButtonFor(const std::string& answer) const {
    if (answer == "lang") return leftScreenButtonLong->object();
    if (answer == "kurz") return leftScreenButtonShort->object();
    return answer == "doppelt" ? rightScreenButtonDouble->object() : rightScreenButtonSingle->object();
}

// Falls back in step with ButtonFor: an unknown answer gives einfach there and doppelt here, so
// the two methods still name both buttons of one screen.
Object& m4g04_ui::ButtonBeside(const std::string& answer) const {
    if (answer == "lang") return ButtonFor("kurz");
    if (answer == "kurz") return ButtonFor("lang");
    return ButtonFor(answer == "doppelt" ? "einfach" : "doppelt");
}

void m4g04_ui::ShowOnly(const std::string& answer) {
    ButtonFor(answer).Show();
    ButtonBeside(answer).Hide();
}

void m4g04_ui::Switch(Sprite& light, const Oven& oven, bool on) {
    light.Override(on ? lightOnSprite : nullptr);
    // Switching off fades the chute to idle just from its open clip, so an oven that is playing
    // _active isn't interrupted.
    if (on) oven.chute->Fade(oven.clips + "_open");
    else if (oven.chute->IsPlaying(oven.clips + "_open")) oven.chute->Fade(oven.clips + "_idle");
    if (!on) return;
    effectAudio->pitch = 1 + Random().Float(-0.1f, 0.1f);
    effectAudio->Play(lightBulbClip);
}

void m4g04_ui::SwitchOff() {
    SetLeftScreenActive(false);
    SetRightScreenActive(false);
    SetLeftLightOnActive(false);
    SetRightLightOnActive(false);
}

void m4g04_ui::InputEnabledSound() { TxUtility::PlayClipSafe(inputEnabledClip); }

// ---- words

void m4g04_ui::SetLeftScreenFeedbackText(const std::string& upperWord, const std::string& lowerWord) {
    // An earlier word may still be typing and would go on writing into the texts cleared below.
    feedbackTyping.Stop();
    leftScreenFeedbackScreen->Show();
    leftScreenFeedbackScreenArrow->Show(!lowerWord.empty());
    for (auto* text : leftScreenFeedbackScreen->AllBelow<Text>()) text->Words("");
    if (lowerWord.empty()) feedbackTyping = Start(AnimateTextInput({leftScreenFeedbackCenterText}, {upperWord}));
    else
        feedbackTyping =
            Start(AnimateTextInput({leftScreenFeedbackUpperText, leftScreenFeedbackLowerText}, {upperWord, lowerWord}));
}

void m4g04_ui::AddWord(Object& list, const std::string& word) {
    Object& row = Copy(*textRowPrefab, &list);
    row.ToBack();  // the first of the list
    row.Show();
    while (list.Children().size() > wordsInList) DestroyNow(list.Children().back());
    // Round brackets are dropped, square ones stay as marks. No handle is kept for this typing; it
    // ends by itself if the row is pushed out of the list.
    Start(AnimateTextInput({&row.Need<Text>()}, {Replace(Replace(word, "(", ""), ")", "")}));
}

void m4g04_ui::ClearWordScreens() {
    for (auto& list : {rightScreenDoubleTexts, rightScreenSingleTexts})
        while (!list->Children().empty()) DestroyNow(list->Child(0));
}

// ---- biscuits

void m4g04_ui::ShowCookie(Sprite& cookie, int shape) {
    cookie.Show(cookies.at(shape));
    cookie.ColourOf(flavours.at(currentCookie));
}

Task m4g04_ui::SpawnCookieLeft(bool shortCookie) {
    currentCookie = Random().Index(int(flavours.size()));
    ShowCookie(*leftCookie, shortCookie ? ShortVowel : LongVowel);
    co_await Bake(left);
}

Task m4g04_ui::SpawnCookiesRight(bool singleConsonantCookie) {
    // One biscuit has the shape Consonant, the other repeats it or takes OtherConsonant. The draw
    // decides which place gets the second one, so the side gives no hint.
    bool swapped = Random().Index(2) == 0;
    ShowCookie(swapped ? *rightCookie2 : *rightCookie1, Consonant);
    ShowCookie(swapped ? *rightCookie1 : *rightCookie2, singleConsonantCookie ? OtherConsonant : Consonant);
    co_await Bake(right);
}

/// Until it puffs.
Task m4g04_ui::Heat(Oven oven) {
    TxUtility::PlayClipSafe(ovenOnClip);
    oven.chute->Play(oven.clips + "_active");
    co_await Seconds(1);
    oven.puff->Show();
}

Task m4g04_ui::Bake(Oven oven) {
    co_await Heat(oven);
    co_await Seconds(0.3f);
    // Comes out behind the puff, 1.3 seconds after the start, and drops to the belt in 0.2.
    // PutBack has to have lifted the holder before, or there is no fall to see.
    oven.holder->Show();
    Tween(AnchoredMoveYTo(*oven.holder, 0), {.time = 0.2f});
    Cheer();
    co_await Seconds(0.3f);
    oven.puff->Hide();
}

void m4g04_ui::Cheer() {
    baker->Play("happy");
    baker->Queue("idle");
}

void m4g04_ui::SpawnNoCookie() { TxUtility::PlayClipSafe(ovenOffClip); }

Task m4g04_ui::CookieCrumble() {
    TxUtility::PlayClipSafe(cookieCrumbleClip);
    crumbleParticles->colours = {flavours.at(currentCookie)};
    crumbleParticles->object().Show();
    co_await NextFrame();
    PutBack(left);
    co_await Seconds(1);
    ResetBelt();
}

void m4g04_ui::PutBack(const Oven& oven) {
    // A drop that is still running would pull the holder down again after it is placed.
    Tweens::Stop(*oven.holder);
    oven.holder->Place({oven.holder->Place().x, inTheOven, 0});
    oven.holder->Hide();
}

// ---- the belt

Task m4g04_ui::MoveBeltToSecondStation() { co_await MoveBelt(secondStation, 1); }
Task m4g04_ui::MoveBeltToEndStation() { co_await MoveBelt(endStation, 0); }

Task m4g04_ui::MoveBelt(float to, float overshoot) {
    // The speed is constant, so the time follows from the way left: 680 from the start takes about
    // 0.67 seconds, the 1930 from there to the end about 1.9. The target has to lie to the right
    // of the belt's position, or the time isn't positive.
    float time = (to - belt->Anchored().x) / beltPixelPerSec;
    beltAudio->Play();
    Tween(AnchoredMoveXTo(belt->object(), to),
          {.time = time, .ease = {Ease::BackOut, overshoot}, .onEnd = [this] { beltAudio->Stop(); }});
    co_await Seconds(time);
}

void m4g04_ui::ResetBelt() {
    Tweens::Stop(belt->object());
    // Stopped here too, so that a ride broken off halfway doesn't depend on its onEnd for silence.
    beltAudio->Stop();
    belt->Anchored({0, belt->Anchored().y});
    for (const Oven& oven : {left, right}) {
        PutBack(oven);
        oven.chute->Fade(oven.clips + "_idle");
    }
    crumbleParticles->object().Hide();
}

Task m4g04_ui::ShowCookieBoxes(int count) {
    constexpr float outOfSight = 1200;
    std::vector<std::string> unused = cookieBoxes;
    for (auto& place : {cookieBoxLeft, cookieBoxCenter, cookieBoxRight}) {
        // One box stands in the centre, two stand left and right, three fill all places; any other
        // count shows none. Pictures are drawn from a copy, which leaves cookieBoxes whole for the
        // next reward.
        bool isTaken = count == 3 || count == (place.Get() == cookieBoxCenter.Get() ? 1 : 2);
        place->Show(isTaken);
        if (isTaken) place->Need<Sprite>().Show(Random().Take(unused));
    }
    Tween(AnchoredMoveBy(*display, {0, -outOfSight}), {.time = 0.5f});
    PlaySharedAudioClip(Clips::shared_winninggame);
    co_await Seconds(1);

    // The display has been out of sight since half a second ago, so the words vanish unseen.
    ClearWordScreens();
    Ref<Object> boxes = &cookieBoxBeltTransform->object();
    Vec2 start = cookieBoxBeltTransform->Anchored();
    Tween(AnchoredMoveXTo(*boxes, 0), {.time = 2, .ease = {Ease::BackOut, 1}});
    co_await Seconds(0.5f);
    Cheer();
    co_await Heard(PlaySharedAudioClip(Clips::shared_sfx_rewardapplause), 1);

    // Leaves as far beyond 0 as it began before it: from a start at -1500 it goes on to 1500. The
    // wait is longer than the movement, so the boxes are hidden and set back to start after it has
    // ended.
    Tween(AnchoredMoveXTo(*boxes, -start.x), {.time = 2, .ease = {Ease::BackOut, 0}});
    co_await Seconds(2.5f);
    for (auto& place : {cookieBoxLeft, cookieBoxCenter, cookieBoxRight}) place->Hide();
    cookieBoxBeltTransform->Anchored(start);
    Tween(AnchoredMoveBy(*display, {0, outOfSight}), {.time = 0.5f});
    co_await Seconds(1);
}

// ---- story and tutorial

Task m4g04_ui::StoryChuteAction(Oven oven) {
    // A call while this chute is still busy does nothing, so two puffs of one oven don't overlap.
    if (!oven.chute->IsPlaying(oven.clips + "_idle")) co_return;
    co_await Heat(oven);
    co_await Seconds(0.6f);
    oven.puff->Hide();
    co_await Seconds(0.2f);
    oven.chute->Fade(oven.clips + "_idle");
}

void m4g04_ui::StopStoryFx() {
    // Stopping can catch the action at any of its waits, with the puff out or the chute active, so
    // both are put right by hand for each oven.
    StopTask<&m4g04_ui::StoryChuteAction>();
    for (const Oven& oven : {left, right}) {
        oven.puff->Hide();
        oven.chute->Fade(oven.clips + "_idle");
    }
}

void m4g04_ui::ClickButtonAnimation(bool loop) {
    SetButtonInteractable(true);
    invitation->Show(loop);
    TutorialHandCursor::instance->MoveToTransformAndStartClickLoop(RedButton(), 1, 0, 0, loop);
}

/// Below its picture, so that the hand doesn't cover that.
void m4g04_ui::TutorialClickCookieButton(const std::string& answer) {
    TutorialHandCursor::instance->MoveToTransformAndStartClickLoop(ButtonFor(answer), 1, 0, -80, false);
}
