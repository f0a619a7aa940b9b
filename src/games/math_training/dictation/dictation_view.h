#pragma once
#include "engine/animation/character.h"
#include "engine/drawing/sprite.h"
#include "engine/drawing/text.h"
#include "engine/sound/sound.h"

/// A room of the temple's corridor: its door, and a stone for each place of a number, counted from 0, the units. The
/// stones and their frames rise from behind a ledge.
class DictationView : public Component {
public:
    // ---- the room
    void SetDoorStyles();  // draws colours, things and a door for the next room
    void ShowFirstDoor() { ShowDoor(0, "eyes_closed"); }
    void ShowDrawnDoor() { ShowDoor(changeDoors, "eyes_open"); }
    void DoorDoes(const char* clip) { door->Fade(clip); }
    void Appear() { FadeToLight(0); }
    void OpenDoor();  // and the light behind it fills the screen
    void WalkOn();    // to the next room

    // ---- the stones
    void SetNumberStones(int places);
    void Write(int place, int digit) { texts[place]->Words(std::to_string(digit)); }
    void ColourDigits();
    void ClearDigits();

    void MarkPlace(int place);
    void MarkVerdict(bool right);  // all places of the number
    void HideFrames();

private:
    void Created() override;
    void ShowDoor(int kind, const char* clip);
    void FadeToLight(float opacity);
    void ShowFrame(Colour colour, int first, int end, float seconds);
    float Height(bool shown) const;

    int changeDoors = 0;  // the kind of this room's door
    int places = 0;       // of the present number
    float shownAt = 0;    // the height of the stones

    Ref<Character> door;
    Ref<Sprite> gameBg, fadeOut;
    std::vector<Ref<Object>> decorations, chests;  // one of each is shown
    std::vector<Ref<Object>> stones;
    std::vector<Ref<Text>> texts;
    std::vector<Ref<Sprite>> frames;
    Ref<SoundSource> p_audio_source;
    std::shared_ptr<const SoundClip> openDoor, walk;

    SCENE_VALUES(DictationView, Component, door, gameBg, fadeOut, decorations, chests, stones, texts, frames,
                 p_audio_source, openDoor, walk)
};
