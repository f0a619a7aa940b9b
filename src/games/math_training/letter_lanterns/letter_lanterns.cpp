/*
 * Runs the tasks in which letters are spoken at lanterns and asked for afterwards. Round draws a
 * quiz, speaks its letters from left to right and hands each question to Ask, which waits until a
 * tile, a key or the clock settles it. Tiles and keys both end in L_UserClicked. m_userCanClick is
 * the gate: Ask opens it, the first answer shuts it, and one character per question goes into
 * quiz.answers. The verdict, the coin and the result row follow after the last question.
 */
#include "games/math_training/letter_lanterns/letter_lanterns.h"
#include "app/resources/resource.h"
#include "app/sound/voice.h"
#include "app/texts/texts.h"
#include "engine/input/input.h"
#include "engine/log.h"
#include "engine/tweens/tween.h"
#include "framework/tutorial/tutorial_hand_cursor.h"

COMPONENT(Game_6_NB2)

using namespace math_training::letter_lanterns;

namespace {

// Seconds.
constexpr float afterGong = 2.5f, letterToLetter = 1.5f, lanternLights = 1.5f, forAnswer = 10, showsResult = 3;

constexpr float lanternPitch = 134;  // eight of them keep clear of the menu's tab
constexpr float tilePitch = 130;
constexpr float tilesY = 88, chosenTileY = tilesY + 25;

/// Takes one of a row that has its middle in that of the screen.
Object& TakeForRow(const char* kind, Object& parent, int index, int count, float pitch) {
    Object& taken = *Pool::Take(kind);
    taken.Parent(&parent);
    Vec3 place = taken.Position();
    // The row is centred on x = 600. Three lanterns at a pitch of 134 stand at 466, 600 and 734;
    // an even count leaves the centre free.
    taken.Position({600 + pitch * (index - (count - 1) / 2.f), place.y, place.z});
    return taken;
}

void MoveTile(Mahjong& tile, float y) {
    // A tile may still be on its way when it is sent back, and two tweens would pull at the same
    // height.
    Tweens::Stop(tile.object());
    Tween(MoveYTo(tile.object(), y), {.time = 1, .ease = Ease::QuintOut});
}

/// The log names the letters that have one.
std::map<char, std::shared_ptr<const SoundClip>> LetterClips(const char* language) {
    std::map<char, std::shared_ptr<const SoundClip>> clips;
    std::string names;
    for (char letter : letters) {
        // A letter without a clip keeps an empty entry, which PlayLetter passes over in silence.
        clips[letter] = TxResource::Load<SoundClip>(fmt::format("txr/letter_lanterns/letter_{}_{}", letter, language));
        if (clips[letter]) names += fmt::format("{}  ", letter);
    }
    Log("{}", names);
    return clips;
}

}  // namespace

void Game_6_NB2::Begin() {
    LoadLetters();
    InstatiateAndDistributeKeys();
}

// ---- the tutorial

Task Game_6_NB2::TutorialSteps() {
    glitzer->Show();
    InstatiateAndDistributeLanterns(3);
    co_await Mark();
    glitzer->Hide();
    InstatiateAndDistributeLanterns(3);
    co_await Mark();
    LocalizationManager::Pause();
    for (int i = 0; i < 3; i++) {
        // Lantern 2 is given V here. The glow, the hand and the result further down rely on that.
        PlayLetter("LOV"[i]);
        m_lanterns[i]->Bounce(0.7f);
        co_await Seconds(2);
    }
    LocalizationManager::Resume();
    co_await Mark();
    m_lanterns[2]->GlowStart();
    co_await Mark();
    TutorialHandCursor::instance->MoveToTransformAndStartClickLoop(Tile('V').object(), 1.5f, 25, -25);
    co_await Mark();
    TutorialHandCursor::instance->HideCursorToBottomOfScreen();
    ShowResult('V', 'V');
    Raise('V');
    co_await Seconds(4);
    ResetMahjongPos();
    m_lanterns[2]->GlowEnd();
    co_await Mark();
}

void Game_6_NB2::ResetTutorialView() {
    TrainingGame::ResetTutorialView();
    p_audio_source->Stop();
    // A count of 0 only gives the lanterns back. No level has 0, so the next Round sees a
    // different number and brings its own row.
    InstatiateAndDistributeLanterns(0);
    ResetMahjongPos();
}

// ---- the tasks

Task Game_6_NB2::Round() {
    taskLevel = m_block->m_level();
    const Level& level = LevelAt(taskLevel);
    quiz = DrawQuiz(level);
    glitzer->Hide();
    gameUi->Clock_SetTimer(forAnswer);
    Sound::PlayOnce(p_audio_roundstart_gong);
    // A row of the right length is used again; the letters belong to the quiz, not to the
    // lanterns.
    if (int(m_lanterns.size()) != level.lanterns) InstatiateAndDistributeLanterns(level.lanterns);
    co_await Seconds(afterGong);

    for (int i = 0; i < level.lanterns; i++) {
        PlayLetter(quiz.sequence[i]);
        m_lanterns[i]->Bounce(0.4f);
        co_await Seconds(letterToLetter);
    }
    for (int question = 0; question < level.questions; question++) co_await Ask(question);

    m_player_correct = quiz.IsAllRight();
    if (m_player_correct) AddCoin();
    CheckForCoachingTrigger();
    SaveRow();
    AddRound();
}

// Adds exactly one character to quiz.answers, whichever way the question ends, so
// answers[question] exists when the result is shown.
Task Game_6_NB2::Ask(int question) {
    Ref<Laterne> lantern = m_lanterns[quiz.asked[question]];
    lantern->GlowStart();
    Sound::PlayOnce(p_audio_ding);
    co_await Seconds(lanternLights);

    gameUi->Clock_StartTimer();
    m_userCanClick = true;
    co_await AnswerOrTimeUp([this] { return !m_userCanClick; });
    // The gate is still open only if nobody answered in time. Closing it here also keeps a late
    // press from adding a second answer.
    if (std::exchange(m_userCanClick, false)) quiz.answers += noAnswer;

    ShowResult(quiz.answers[question], quiz.Solution(question));
    lantern->GlowEnd();
    ShowFaces(quiz.IsRight(question));
    // The clock of the last question is that of the task.
    if (quiz.answers.size() < quiz.asked.size()) gameUi->Clock_SetTimer(forAnswer);
    co_await Seconds(showsResult);
    ResetMahjongPos();
}

void Game_6_NB2::L_UserClicked(const MyEventArgs& answer) {
    // Reading and closing the gate in one step makes the first press count and drops the others,
    // also those between questions.
    if (!std::exchange(m_userCanClick, false)) return;
    Sound::PlayOnce(p_audio_cardclick_pop);
    quiz.answers += answer.Text[0];
    Raise(answer.Text[0]);
}

// Treats a key as a press on the tile with that letter. If two keys go down in one frame, the
// first in tile order wins, as it closes the gate.
void Game_6_NB2::Checkkeyboard() {
    if (!m_userCanClick) return;
    for (auto& tile : m_mahjongs)
        if (Input::WentDown(KeyNamed(tile->p_text()))) L_UserClicked(MyEventArgs(tile->p_text()));
}

void Game_6_NB2::SaveRow() {
    Cells columns{{"sequence", fmt::to_string(fmt::join(quiz.sequence, " "))}}, verdicts;
    // Each row gets all three columns, whatever the level. A question that was not asked gives -1
    // for request and response, and false for its verdict.
    for (int i = 0; i < mostQuestions; i++) columns.push_back({fmt::format("request{}", i + 1), quiz.Request(i)});
    for (int i = 0; i < mostQuestions; i++) columns.push_back({fmt::format("response{}", i + 1), quiz.Response(i)});
    for (int i = 0; i < mostQuestions; i++) verdicts.push_back({fmt::format("accurate{}", i + 1), quiz.IsRight(i)});
    // The clock counts down, so what is gone from it is the answer time in milliseconds: 7.5
    // seconds left of 10 give 2500.
    DataSave(columns, verdicts, (forAnswer - gameUi->Clock_GetTimer()) * 1000);
}

// ---- the letters' names

/// Languages without voices of their own have the German ones here, not the English ones as elsewhere.
void Game_6_NB2::LoadLetters() {
    auto english = LetterClips("en"), german = LetterClips("de");
    p_audio_letters = LocManTextManager::currentLanguageShortPrefix() == "en" ? english : german;
}

void Game_6_NB2::PlayLetter(char letter) {
    if (auto& clip = p_audio_letters[letter]) p_audio_source->Play(clip);
}

// ---- the two rows

void Game_6_NB2::InstatiateAndDistributeLanterns(int count) {
    Log("Deleting {}", m_lanterns.size());
    for (auto& lantern : m_lanterns) {
        // The lantern goes back dark and at rest, since the pool may hand the same one out for the
        // next row.
        lantern->PutOut();
        Pool::Return(Pool::LoanOf(lantern->object()));
    }
    m_lanterns.clear();
    for (int i = 0; i < count; i++)
        m_lanterns.push_back(
            &TakeForRow("txr/letter_lanterns/Lantern", object(), i, count, lanternPitch).Need<Laterne>());
}

void Game_6_NB2::InstatiateAndDistributeKeys() {
    int count = int(letters.size());
    for (int i = 0; i < count; i++) {
        auto& tile = TakeForRow("txr/letter_lanterns/Mahjong", object(), i, count, tilePitch).Need<Mahjong>();
        // The assignment yields the name as a string, so the object's name and the tile's text are
        // the same letter.
        tile.p_text(tile.object().name = letters[i]);
        tile.UserClicked.Add(this, &Game_6_NB2::L_UserClicked);
        // Tile() finds a tile by the place of its letter in `letters`, so this order must stay the
        // same as there.
        m_mahjongs.push_back(&tile);
    }
}

void Game_6_NB2::Raise(char letter) { MoveTile(Tile(letter), chosenTileY); }

/// Without an answer in time, all but the right one are marked as wrong.
void Game_6_NB2::ShowResult(char chosen, char correct) {
    for (char letter : letters) {
        // The right letter is tested first, so choosing it marks no tile as Bad. With A chosen in
        // time and L right, L becomes Good, A Bad, and the other six stay as they were.
        if (letter == correct) Tile(letter).SetCardStatus(Mahjong::CardStatus::Good);
        else if (letter == chosen || gameUi->p_clock_timeisup()) Tile(letter).SetCardStatus(Mahjong::CardStatus::Bad);
    }
}

void Game_6_NB2::ResetMahjongPos() {
    for (auto& tile : m_mahjongs) {
        tile->SetCardStatus(Mahjong::CardStatus::Neutral);
        // Tiles that already lie at the row's height get no tween.
        if (tile->object().Position().y != tilesY) MoveTile(*tile, tilesY);
    }
}
