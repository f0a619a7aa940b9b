#pragma once
#include "engine/animation/character.h"
#include "engine/animation/particles.h"
#include "engine/sound/sound.h"
#include "games/math_edition/shared/dots.h"

/// The store: ten racks for ten nuts each. Full tens are blue, a leaf lies where a nut is missing, and straw covers the
/// racks beyond the sum. Its doors are open while it is shown.
class TxrGame28Field : public Component {
public:
    void SetSumme(int value);     // all of it lies there
    void SetSummand1(int value);  // leaves take the places behind it
    /// The dots from `startDot` up to `endDot` fly in; those from `overflowDotsStart` on find no place and fall off.
    Task TweenDots(int startDot, int endDot, int overflowDotsStart);

private:
    void Created() override;
    void Enabled() override { TurnDoors(90); }
    void Disabled() override { TurnDoors(0); }
    void TurnDoors(float angle);
    void ShowDot(int dot, bool blue);
    math_edition::DotGrid Grid() const { return {10, 10, pitch}; }

    std::vector<Ref<Object>> doors;
    Vec2 pitch;
    std::shared_ptr<const Picture> plainDot, blueDot, strawRow;
    std::vector<std::shared_ptr<const Picture>> leafs;  // in turn

    std::vector<Ref<Sprite>> dots, leaves, straw;

    SCENE_VALUES(TxrGame28Field, Component, doors, pitch, plainDot, blueDot, strawRow, leafs)
};

/// The squirrel. It holds a nut, and throws one on its shelves for each right answer.
class Squirrel : public Component {
public:
    Task ThrowNut();
    Task DropNut();
    void DrawNut();
    Task TakeNut();  // the one that was drawn, out of its cheek
    Task Dance();    // across the room; then the shelves are empty

private:
    enum class Sfx { Giggle, Sad, ThrowNut, Gulp, Jump, WinningGame };

    void Created() override;
    void Play(const std::string& doing, const std::string& ending = "");  // with its nut
    void PlaySfx(Sfx sound, float volume = 1) { Sound::PlayOnce(audioClips.at(size_t(sound)), volume); }
    void Jump(float by, float height);

    Ref<Character> hupsoAnimation;
    Ref<Particles> hupsoParticle;
    Ref<Object> nuts;                                          // a hidden picture for each place on the shelves
    std::vector<std::string> nutSprites;                       // their last names are part of the names of its clips
    std::vector<std::shared_ptr<const SoundClip>> audioClips;  // in the order of `Sfx`
    int currentNut = 0;

    SCENE_VALUES(Squirrel, Component, hupsoAnimation, hupsoParticle, nuts, nutSprites, audioClips)
};
