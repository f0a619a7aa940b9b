#pragma once
#include "engine/animation/character.h"
#include "engine/animation/particles.h"
#include "engine/drawing/text.h"
#include "engine/sound/sound.h"
#include "framework/keyboards/stone_keyboard.h"
#include "games/math_edition/frog_pond/frog_pond_tasks.h"

/// A floating log with an equation on it. A line below a number tells that it is asked for, right or wrong.
class Game20Log : public Component {
public:
    void Show(const math_edition::frog_pond::Equation& equation);
    void MarkPlace(int place, math_edition::frog_pond::TxrGame20Answer::Mark mark);

private:
    std::vector<Ref<Text>> numbers;
    std::vector<Ref<Sprite>> lines, highlights;
    Ref<Text> sign;

    SCENE_VALUES(Game20Log, Component, numbers, lines, highlights, sign)
};

/// The pond: logs that float in with a task, stones to type on, a frog that gets one leaf further with each right
/// answer, and the princess whom it meets.
class TxrGame20_ui : public Component {
public:
    Ref<Game20Log> logTop, logBottom;
    Ref<StoneKeyboard> keyboard;
    Ref<Character> frog, frogPrincess;

    void Reset();  // only the frog on its leaf
    void Show(const math_edition::frog_pond::TxrGame20Answer& answer);
    void MoveLogsIn();
    void MoveLogsOut();
    void PunchLog(Game20Log& log);

    void Quak();
    void SadFrog();
    void Hop();
    Task JumpToNextLeaf();  // the logs float away
    Task MeetPrincess();    // then the frog comes back

private:
    void Started() override;
    void PlaceLeafes(Vec3 first);
    void ScrollBackground();

    std::vector<Ref<Object>> leafes;  // below the frog, and the next one
    Ref<Object> leafPrinces, heartsPfx, splash;
    std::vector<Ref<Sprite>> backgrounds;  // the farthest first
    std::shared_ptr<const SoundClip> sfxMoveSplash, sfxBubbleReveal, sfxTouchQuak, sfxJump, sfxKiss, sfxWaterSplash,
        sfxWinningGame;

    SCENE_VALUES(TxrGame20_ui, Component, logTop, logBottom, keyboard, frog, frogPrincess, leafes, leafPrinces,
                 heartsPfx, splash, backgrounds, sfxMoveSplash, sfxBubbleReveal, sfxTouchQuak, sfxJump, sfxKiss,
                 sfxWaterSplash, sfxWinningGame)
};
