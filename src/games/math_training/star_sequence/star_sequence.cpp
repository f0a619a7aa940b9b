/*
 * Runs the star game: a tutorial with two demonstrations, then tasks in which stars light up and
 * are tapped in the same or the reverse order. `Round` draws the places, lets the field show them,
 * opens it for tapping and waits for enough taps or the end of the time. Meanwhile `Tapped`
 * collects the places from the field's event in `m_clickedPositions`, which is then compared with
 * `rightTaps`, reported and shown as happy or sad stars.
 */
#include "games/math_training/star_sequence/star_sequence.h"
#include "app/sound/voice.h"
#include "engine/log.h"
#include "engine/random.h"
#include "engine/tweens/tween.h"
#include "framework/levels/level_row.h"
#include "framework/tutorial/tutorial_hand_cursor.h"
#include <algorithm>
#include <numeric>

COMPONENT(Game_4_COR)

namespace {

struct Level {
    int stars, reverseTasks;  // in a task; in a block
};
constexpr Level levels[] = {
    // stars, tasks to be played backwards
    {2, 0}, {2, 1}, {3, 1}, {3, 3}, {4, 1}, {4, 3}, {5, 1}, {5, 3}, {6, 1}, {6, 3}, {7, 1}, {7, 3}, {8, 1}, {8, 3},
};

// Seconds.
constexpr float tellsDirection = 3, beforeStars = 2, secondsPerStar = 2, m_time_forAnswer = 15;
constexpr float showsStars = 3, showsFaces = 2;

// Each drawn number leaves the list, so none comes twice. `count` must not exceed `end`, or the
// list runs empty.
std::vector<int> DrawDifferent(int count, int end) {
    std::vector<int> numbers(end), drawn;
    std::iota(numbers.begin(), numbers.end(), 0);
    while (int(drawn.size()) < count) drawn.push_back(Random().Take(numbers));
    return drawn;
}

}  // namespace

void Game_4_COR::Begin() {
    playsAfter = 2;
    p_script_starfield->Button_Click.Add(this, &Game_4_COR::Tapped);
}

// ---- the tutorial

Task Game_4_COR::TutorialSteps() {
    Starfield& field = *p_script_starfield;
    Sprite& picture = field.Need<Sprite>();
    picture.Alpha(0);
    tutStars->Show();
    co_await Mark();
    Tween(FadeTo(picture, 1), {.time = 2});
    tutStars->Hide();
    co_await Mark();
    co_await Demonstrate({12, 7, 4}, {12, 7, 4});
    co_await Mark();
    field.ShowCounter(true);
    // Two is the number of stars in the second demonstration, which counts down from here.
    field.SetCounter(2);
    co_await Mark();
    Turn(true, 1);
    co_await Mark();
    co_await Demonstrate({5, 10}, {10, 5});
    co_await Mark();
}

/// The voice is silent while the stars light up, then the hand taps.
Task Game_4_COR::Demonstrate(std::vector<int> stars, std::vector<int> taps) {
    Starfield& field = *p_script_starfield;
    LocalizationManager::Pause();
    co_await field.ShowStars(stars, secondsPerStar);
    LocalizationManager::Resume();
    for (size_t i = 0; i < taps.size(); i++) {
        co_await TutorialHandCursor::instance->MoveToTransformAndStartClickLoopEnum(&field.Place(taps[i]), 1, 0, 0,
                                                                                    false);
        co_await Seconds(0.5f);
        // The mark is set directly and not through a tap, so `Button_Click` stays silent and no
        // answer is recorded.
        field.StarPickup(taps[i]);
        field.SetCounter(taps.size() - i - 1);
    }
    co_await Seconds(1);
    TutorialHandCursor::instance->HideCursorToBottomOfScreen();
    field.Clear();
}

// Brings the field back to its state before a task, whichever steps of the tutorial have run.
void Game_4_COR::ResetTutorialView() {
    TrainingGame::ResetTutorialView();
    p_script_starfield->Clear();
    p_script_starfield->ShowCounter(false);
    p_script_starfield->m_reverseMode(false);
    p_script_starfield->Need<Sprite>().Alpha(1);
    tutStars->Hide();
}

// ---- the tasks

Task Game_4_COR::Round() {
    Starfield& field = *p_script_starfield;
    taskLevel = m_block->m_level();
    // The backward tasks are drawn once for the whole block, at its first task. Block positions
    // count from 1, the drawn numbers from 0: a drawn 4 makes the fifth task a backward one. A
    // block needs at least as many tasks as the row has backward ones.
    if (m_block->m_blockPosition == 1) {
        m_reversePositions = DrawDifferent(RowOf(levels, taskLevel).reverseTasks, m_block->m_blockSize);
        Log("reverse pos");
    }
    bool reverse = std::ranges::count(m_reversePositions, m_block->m_blockPosition - 1);
    // Sixteen is the number of places in the field. Stars at {3, 9, 1} give right taps {1, 9, 3}
    // in a backward task.
    rightTaps = m_starPositions = DrawDifferent(RowOf(levels, taskLevel).stars, 16);
    if (reverse) std::ranges::reverse(rightTaps);
    m_clickedPositions.clear();

    gameUi->Clock_SetTimer(m_time_forAnswer);
    field.ShowCounter(true);
    field.SetCounter(m_starPositions.size());
    // The sign stays from task to task, so the direction is announced only when it changes.
    if (reverse != field.m_reverseMode()) {
        Turn(reverse, 0.8f);
        LocalizationManager::PlayOneShot(reverse ? "txr/games/backwards" : "txr/games/forwards");
        co_await Seconds(tellsDirection);
    }
    field.Glow(1);
    co_await Seconds(beforeStars);
    co_await field.ShowStars(m_starPositions, secondsPerStar);
    field.Glow(1);

    field.m_selectMode(true);
    // The clock starts only now, so watching the stars costs none of the answer time.
    gameUi->Clock_StartTimer();
    co_await AnswerOrTimeUp([this] { return m_clickedPositions.size() == rightTaps.size(); });
    field.m_selectMode(false);
    m_player_correct = m_clickedPositions == rightTaps;
    ReportTask();
    // These stars last 2.5 s, within the 3 s of `showsStars`. After a right answer the shooting
    // stars start at 2.2 s and are gone at about 3.85 s, while the verdict is already showing.
    field.CompareAndShowLastStars(rightTaps, m_clickedPositions, 2.5f, m_player_correct);
    co_await Seconds(showsStars);
    ShowVerdict();
    co_await Seconds(showsFaces);
}

void Game_4_COR::Turn(bool reverse, float volume) {
    if (reverse) Sound::PlayOnce(p_audio_reverseChange, volume);
    p_script_starfield->m_reverseMode(reverse);
}

void Game_4_COR::Tapped(int position) {
    // The field also reports taps on places that are already marked. Those must not count, nor may
    // taps after the last one needed.
    if (m_clickedPositions.size() == rightTaps.size() || std::ranges::count(m_clickedPositions, position)) return;
    m_clickedPositions.push_back(position);
    p_script_starfield->SetCounter(rightTaps.size() - m_clickedPositions.size());
}

void Game_4_COR::ReportTask() {
    auto columns = [](const std::string& name, auto value) {
        Cells cells;
        // Eight columns fit the longest level. With stars at {3, 9}, stimulus1 is 3, stimulus2 is
        // 9 and the rest are -1.
        for (size_t i = 0; i < 8; i++) cells.push_back({name + std::to_string(i + 1), value(i)});
        return cells;
    };
    auto place = [](const std::vector<int>& places) {
        return [&](size_t i) { return i < places.size() ? places[i] : -1; };
    };
    // A task has at least two stars, all in different places, so its reversed order differs from
    // the shown one.
    Cells row{{"reverse", m_starPositions != rightTaps}};
    std::ranges::move(columns("stimulus", place(m_starPositions)), std::back_inserter(row));
    std::ranges::move(columns("response", place(m_clickedPositions)), std::back_inserter(row));
    Report(std::move(row), columns("accurate", [this](size_t i) {
               return i < m_clickedPositions.size() && m_clickedPositions[i] == m_starPositions[i];
           }));
}
