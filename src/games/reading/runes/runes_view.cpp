/*
 * Deals a field of words onto slots and runes, judges the word being built, flies in the solution
 * and stages the bags and the reward. A shared `wordId` ties a slot to its second part, while
 * connecting letters are matched by their text. Slots and runes work on the one `selection`, which
 * `SetupGameField` clears, placements fill and `ShowFeedback` reads before it lets go of the word.
 * Long steps are coroutines, so `ResetSelections` has to stop them before their state may be
 * cleared.
 */
#include "games/reading/runes/runes_view.h"
#include "app/utility.h"
#include "engine/data/text.h"
#include "engine/log.h"
#include "engine/tweens/tween.h"
#include "framework/reading/sounds.h"
#include "framework/tutorial/tutorial_hand_cursor.h"

COMPONENT(m4g18UI)

using namespace reading;

template <class Thing, class Condition> static Thing* First(const std::vector<Ref<Thing>>& things, Condition holds) {
    auto found = std::ranges::find_if(things, [&](const Ref<Thing>& thing) { return holds(*thing); });
    return found == things.end() ? nullptr : found->Get();
}

/// Words, letters and second parts stand in an order of their own: no place tells what belongs together.
template <class Thing> static void ShowInAnyOrder(std::vector<Ref<Thing>> things) {
    // The list is a copy: only the order on the screen changes, and the members keep the order in
    // which `SetupGameField` deals.
    Random().Shuffle(things);
    for (auto& thing : things) thing->object().ToFront();
}

void m4g18UI::Created() {
    HideAllFields();
    TakeTouches(false);
    for (auto& rune : runesInBag) {
        // `DropRunes` aims from these places and `RefillBag` returns to them, so they are noted
        // before anything moves.
        runesInBagInitialPositions.push_back(rune->Place());
        Log("({}, {})", rune->Place().x, rune->Place().y);
    }
    rewardPanel->Opacity(0);
}

// The clips must stand in the order of `Sfx`; `at` throws where the list is too short.
void m4g18UI::PlaySfx(Sfx sfx, float volume) { TxUtility::PlayClipSafe(audioClips.at(sfx), volume); }

Rune* m4g18UI::Selection::Held(bool connectingLetter) const {
    return First(clickedBottomItems, [=](Rune& rune) { return rune.isConnectingWord == connectingLetter; });
}

void m4g18UI::ResetSelections() {
    // Stopped before the selection is cleared: after their waits, solution and placements still
    // write to it and would mark the next word.
    StopTask<&m4g18UI::ShowSolutionRoutine>();
    for (auto& word : tops) word->StopTasks();
    selection = {};
}

// ---- the field

void m4g18UI::SetupGameField(std::vector<TaskItem> items) {
    // A single empty entry among the first item's distractors makes the whole field one without
    // connecting letters. `at(0)` throws on an empty list, so a field needs at least one word.
    isDualWord = std::ranges::count(items.at(0).distractorWords, "") == 0;
    auto& row = flowLayoutRight->Need<Rectangle>();
    row.Anchored(isDualWord ? dualWordLayoutPos : singleWordLayoutPos);
    row.Size(isDualWord ? dualWordLayoutSize : singleWordLayoutSize);

    HideAllFields();
    selection = {};
    // Fits the slots just reset; `AWordWasFinished` compares with this number.
    wordsFinished = 0;
    // Each round takes one item out, and the number left becomes its id: three words get 2, 1 and
    // 0. Slots beyond the last word stay hidden with id -1, and more words than slots make `at`
    // throw.
    for (size_t i = 0; !items.empty(); i++) {
        TaskItem item = Random().Take(items);
        int id = int(items.size());
        tops.at(i)->Initialize(item, id);
        bottomsLeft.at(i)->InitLeft(item, id);
        bottomsRight.at(i)->InitRight(item, id);
        // The second parts need no shuffle of their own, since the items were already taken at
        // random.
        bottomsRight[i]->object().ToFront();
    }
    ShowInAnyOrder(tops);
    ShowInAnyOrder(bottomsLeft);

    // The rows are laid out only now: a rune that leaves its place must not be called back.
    for (auto& layout : {flowLayoutLeft, flowLayoutRight}) {
        layout->SwitchOn(true);
        layout->LayOutNow();
        layout->SwitchOn(false);
    }
}

void m4g18UI::HideAllFields() {
    for (auto& word : tops) word->Reset();
    for (auto& rune : Runes()) rune->Reset();
}

std::vector<Ref<Rune>> m4g18UI::Runes() const {
    std::vector<Ref<Rune>> runes = bottomsLeft;
    runes.insert(runes.end(), bottomsRight.begin(), bottomsRight.end());
    return runes;
}

std::vector<Ref<WordSlot>> m4g18UI::OpenWords() const {
    std::vector<Ref<WordSlot>> open = tops;
    // Slots the field doesn't use are unfinished too, so being shown has to be asked as well.
    std::erase_if(open, [](auto& word) { return !word->object().IsShown() || word->WordIsFinished(); });
    return open;
}

Rune* m4g18UI::SecondPartOf(const WordSlot& word) const {
    return First(bottomsRight, [&](Rune& rune) { return rune.wordId == word.wordId && !rune.isSetToField; });
}

/// Runes with the same letter are as good as each other.
Rune* m4g18UI::ConnectingLetterOf(const WordSlot& word) const {
    // Without this, a word whose "e" has landed would claim another word's "e" that still lies
    // below.
    if (word.middlePartWasSet) return nullptr;
    return First(bottomsLeft,
                 [&](Rune& rune) { return rune.GetText() == word.currentItem.wordPrefix && !rune.isSetToField; });
}

// ---- judging

bool m4g18UI::IsLeftWordPartCorrect() const {
    // Compares texts, so either of two equal letters is right. A word must be chosen and a letter
    // held, as `WordSlot::Place` makes sure before it asks.
    return selection.Held(true)->GetText() == selection.clickedTopItem->currentItem.wordPrefix;
}

bool m4g18UI::IsRightWordPartCorrect() const {
    // Goes by id, not by text: only the part dealt together with this slot counts. It needs a
    // chosen word and a held second part.
    return selection.Held(false)->wordId == selection.clickedTopItem->wordId;
}

bool m4g18UI::IsLastWordAnswerCorrect() const {
    // Asked first, because the solution has put the right runes in and the comparison below would
    // praise them.
    if (selection.wasIncorrect) return false;
    const WordSlot& word = *selection.clickedTopItem;
    if (!isDualWord || word.currentItem.wordPrefix.empty()) return IsRightWordPartCorrect();
    // "e" and "Schwanz" become "eschwanz", and after "Pferd" that gives "Pferdeschwanz". The
    // second part has a capital of its own, which must go inside the word.
    std::string rest = selection.Held(true)->GetText() + selection.Held(false)->GetText();
    return word.FirstPart() + LowerCase(rest) == word.currentItem.word;
}

bool m4g18UI::AWordWasFinished() {
    int finished = std::ranges::count_if(tops, [](auto& word) { return word->WordIsFinished(); });
    // `exchange` stores the new count and hands back the old one: going from 1 to 2 gives true
    // once, and asking again gives false.
    return std::exchange(wordsFinished, finished) != finished;
}

Task m4g18UI::ShowSolutionRoutine() {
    Ref<WordSlot> word = selection.clickedTopItem;
    SolutionBegins.Raise();
    co_await Seconds(1);
    // Only what is still missing flies in, the letter before the second part; a part that has
    // landed already yields null here.
    if (Rune* letter = ConnectingLetterOf(*word)) co_await FlyIn(letter, &word->Middle());
    if (Rune* part = SecondPartOf(*word)) co_await FlyIn(part, &word->Right());
    // Set together with the finished flags, with no wait in between, so whoever sees the word
    // finished also learns that it was not the child's doing.
    selection.wasIncorrect = true;
    word->SetIsFinished();
}

Task m4g18UI::FlyIn(Ref<Rune> rune, Ref<Object> slot) {
    // Listed like a rune the child has placed, so `ShowFeedback` hides it with the others.
    selection.clickedBottomItems.push_back(rune);
    rune->MoveToAnchoredGameobject(*slot);
    co_await Seconds(1);
    rune->SetToAnchoredGameobject(*slot);
    co_await Seconds(1);
}

Task m4g18UI::ShowFeedback() {
    // The verdict needs `clickedTopItem` and `wasIncorrect`, so it is taken before both are
    // cleared below.
    selection.clickedTopItem->ShowReveal(IsLastWordAnswerCorrect());
    for (auto& rune : selection.clickedBottomItems) rune->object().Hide();
    selection.clickedTopItem = nullptr;
    selection.wasIncorrect = false;
    co_await Seconds(1);
}

// ---- for the tutorial

Rune& m4g18UI::RuneWith(const std::string& text) const {
    // Connecting letters are searched before second parts. A text that no rune carries throws, so
    // the caller gets a real rune or none at all.
    if (Rune* found = First(Runes(), [&](Rune& rune) { return rune.GetText() == text; })) return *found;
    throw std::runtime_error("no rune says " + text);
}

void m4g18UI::ControlCursor(CursorMode mode, const std::string& targetWord) {
    constexpr int belowTheLetters = -40;
    TutorialHandCursor& cursor = *TutorialHandCursor::instance;
    switch (mode) {
    case CursorMode::PointAtScreen: return cursor.MoveToTransformAndStartClickLoop(*buttonPlayerStartPosition, 1);
    case CursorMode::ClickLoop: return cursor.ClickAnimation(true, true);
    case CursorMode::ClickOnce: return cursor.ClickAnimation(true);
    case CursorMode::Hide: return cursor.HideCursorToBottomOfScreen();
    case CursorMode::MoveToRune: return cursor.MoveToTransform(RuneWith(targetWord).object(), 1, 0, belowTheLetters);
    case CursorMode::MoveToWord:
        // Unlike with a rune, a word that is not open is no error: the hand just stays where it
        // is. Otherwise it points at the slot to be filled next.
        if (auto* word = First(OpenWords(), [&](WordSlot& each) { return each.currentItem.word == targetWord; }))
            cursor.MoveToTransform(word->GetTransform(), 1, 0, belowTheLetters);
        return;
    }
}

void m4g18UI::ShowWordsOnRunesForTutorial(bool visible) {
    for (auto& rune : Runes()) rune->ShowText(visible);
}

void m4g18UI::TutorialClickOnRune(const std::string& text) { RuneWith(text).OnClick(); }

void m4g18UI::TutorialClickOnTop(const std::string& firstPart) {
    for (auto& word : OpenWords()) {
        if (word->FirstPart() != firstPart) continue;
        // The first call fills the middle and a later one the right slot; a word without a
        // connecting letter goes straight to the right one.
        if (word->middlePartWasSet) word->OnClickRight(false);
        else word->OnClickMiddle(false);
    }
}

// ---- bags and reward

Task m4g18UI::ControlRuneBag(RunebagMode mode) {
    constexpr float besideTheScreen = 2400, aboveTheScreen = 1300, tilted = 70;
    // The bag leaves to the left but is then put down on the right, out of sight, so that it comes
    // in from the right the next time.
    auto layingBagAway = [this] { runeBagOne->Place({besideTheScreen, runeBagOne->Place().y}); };
    switch (mode) {
    case RunebagMode::InstantOffscreen:
        layingBagAway();
        runeBagTwo->Place({runeBagTwo->Place().x, aboveTheScreen});
        break;
    case RunebagMode::ShowLayingBag:
        co_await Seconds(0.5f);
        // A bag that already lies in place makes no noise.
        if (runeBagOne->Place().x != 0) PlaySfx(Swoosh);
        Tween(AnchoredMoveXTo(*runeBagOne, 0), {.time = 1.5f, .ease = Ease::BackOut});
        Tween(TurnTo(*runeBagOne, 0), {.time = 1});
        co_await Seconds(1.5f);
        break;
    case RunebagMode::HideLayingBag:
        PlaySfx(Swoosh);
        Tween({TurnTo(*runeBagOne, tilted), AnchoredMoveXTo(*runeBagOne, -besideTheScreen)},
              {.time = 0.8f, .ease = Ease::BackIn, .onEnd = layingBagAway});
        co_await Seconds(0.8f);
        break;
    case RunebagMode::ShowTopBag:
        PlaySfx(Swoosh);
        Tween(AnchoredMoveYTo(*runeBagTwo, 250), {.time = 1, .ease = Ease::BackOut});
        // Goes on before the bag has settled, as its move takes a full second.
        co_await Seconds(0.6f);
        break;
    case RunebagMode::HideTopBag:
        // Not waited for. The runes go back only when the bag has arrived above the screen, where
        // nobody sees them return.
        Tween(AnchoredMoveYTo(*runeBagTwo, aboveTheScreen),
              {.time = 0.8f, .ease = Ease::BackIn, .onEnd = [this] { RefillBag(); }});
        break;
    case RunebagMode::DropRunes: co_await DropRunes(); break;
    }
    co_await NextFrame();
}

Task m4g18UI::DropRunes() {
    Tween(PunchTurn(*runeBagTwo, {0, 0, 20}, 3), {.time = 3, .delay = 0.7f});
    for (size_t i = 0; i < runesInBag.size(); i++) {
        // The latest rune starts after 0.6 s and falls for 1.6 s, so it is down after 2.2 s,
        // within the 2.4 s waited below.
        float delay = Random().Float(0.1f, 0.6f);
        Tween(AnchoredMoveYTo(*runesInBag[i], runesInBagInitialPositions[i].y - 3000),
              {.time = 1.6f, .delay = delay, .ease = Ease::ExpoIn});
        Tween(TurnBy(*runesInBag[i], 360), {.time = 2, .delay = delay});
    }
    co_await Seconds(0.8f);
    PlaySfx(DropRunesFromBag);
    co_await Seconds(1.6f);
}

void m4g18UI::RefillBag() {
    for (size_t i = 0; i < runesInBag.size(); i++) {
        runesInBag[i]->Place(runesInBagInitialPositions[i]);
        runesInBag[i]->LocalAngles({});
    }
}

Task m4g18UI::ShowReward() {
    // Started, not awaited: the waits here set the pace while the bag moves on its own.
    Start(ControlRuneBag(RunebagMode::ShowTopBag));
    co_await Seconds(1);
    PlaySharedAudioClip(Clips::shared_winninggame);
    Start(ControlRuneBag(RunebagMode::DropRunes));
    co_await Seconds(2);
    // The drop began 2 s ago and its last turn ends after 2.6 s at most. The refill comes 0.8 s
    // from now, at 2.8 s; a shorter wait could let turning runes spoil the refilled bag.
    Start(ControlRuneBag(RunebagMode::HideTopBag));
    rewardPfx->emits = true;
    PlaySfx(RewardMagic);
    rewardRing->Scale(0);
    co_await Seconds(0.1f);

    // One name picks both the figure and its speech, so every entry of `rewardCharacters` needs
    // the two.
    std::string visitor = unusedCharacters.Take(rewardCharacters);
    rewardCharacter->Show("tx/characters/" + visitor);
    rewardCharacter->Play("idle");
    Tween(ScaleTo(*rewardRing, 1), {.time = 1.5f, .ease = Ease::BackOut});
    // Two full turns that go on for a second after the ring has reached its size.
    Tween(TurnTo(*rewardRing, 0).From({0, 0, 720}), {.time = 2.5f, .ease = Ease::BackOut});
    Tween(FadeTo(*rewardPanel, 1), {.time = 1});
    co_await Seconds(1);
    rewardPfx->emits = false;
    co_await Seconds(1);
    rewardCharacter->Fade("talk");
    co_await Say(AdditionalClip("_" + visitor));
    rewardCharacter->Fade("happy");
    co_await Seconds(2);
    Tween(FadeTo(*rewardPanel, 0), {.time = 1});
    co_await Seconds(1);
    rewardCharacter->Stop();
}
