/*
 * Brings the word line, the zeppelin and the map together for each stage of a task. OnNewTask
 * clears the line and sets the word, OnShowNextTask flies on and fades the fields in, and a
 * feedback method then reveals the word and its relative. The waits are matched to fades that run
 * on their own.
 */
#include "games/reading/treasure_map/treasure_map_view.h"
#include "engine/tweens/tween.h"

COMPONENT(m4g06_view)

static constexpr float delayAfterArtefact = 1, delayAfterBasewordPositive = 1.5f;

// ---- the tutorial

void m4g06_view::CreateTutorialMap() {
    tutorialItemCounter = 0;
    treasureMap->CreateTutorialMap();
    treasureMap->ZoomIntoMap();
}

Task m4g06_view::OnTutorialFeedbackWord() {
    // The counter is read before it grows: 0, 1, then 2 for the last of the three examples.
    bool isLast = tutorialItemCounter++ == 2;
    treasureMap->UncoverArtefact();
    co_await Seconds(delayAfterArtefact);
    RevealWord();
    co_await ShowRelative();
    if (isLast) co_await ShowSecondBaseword();
    else co_await Seconds(3);
    co_await Seconds(delayAfterBasewordPositive);
    co_await HideRelative();
    wordRevealTextField->object().Hide();
    if (!isLast) co_return;

    // It stays while the hand points at the keys.
    inputTextField->Words(activeWord.word.stem);
    ToggleFields(true);
    co_await Seconds(fadeInTime);
}

/// "Läufer" has two: "Lauf" and "laufen".
Task m4g06_view::ShowSecondBaseword() {
    co_await Seconds(2);
    Tween(FadeTo(*relativeTextField, 0), {.time = 0.4f});
    // A little longer than the fade of 0.4 s, so that the text changes while it can't be seen.
    co_await Seconds(0.5f);
    SetRelative({"l", "au", "fen"});
    Tween(FadeTo(*relativeTextField, 1), {.time = 0.4f});
    co_await Seconds(1.5f);
}

// ---- the tasks

void m4g06_view::OnNewTaskBlock(int artefacts) {
    treasureMap->GenerateMap(artefacts);
    // Zooming in multiplies the large map's scale by 3, so a second zoom would take it from 3 to
    // 9.
    if (!treasureMap->IsZoomedIn()) treasureMap->ZoomIntoMap();
}

void m4g06_view::OnNewTask(const Word& word) {
    OnResetTaskView();
    SetWord(word);
}

Task m4g06_view::OnShowNextTask() {
    // Comes back after half a second of a flight of two, so the word fades in on the way.
    co_await zeppelin->ZeppelinMoveToNextStop();
    ToggleFields(true);
    co_await Seconds(fadeInTime);
}

Task m4g06_view::OnFeedback(bool correct) {
    co_await zeppelin->ZeppelinAnswerAnimation(correct);
    RevealWord();
    co_await Seconds(correct ? fadeInTime : fadeOutTime + fadeInTime);
    if (activeWord.IsTarget()) co_await ShowRelative();
    co_await Seconds(correct ? delayAfterBasewordPositive : delayAfterBasewordNegative);
    // Ends the wind that the wrong answer raised. It runs as the zeppelin's own task, and the
    // feedback doesn't wait for it.
    if (!correct) zeppelin->Start(zeppelin->SetWind(false));
    if (activeWord.IsTarget()) co_await HideRelative();
    co_await Seconds(fadeOutTime);
}
