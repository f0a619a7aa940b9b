/*
 * Moves and colours what is seen of a temple room: the door, the light behind it, and the stones
 * that carry the digits. At the start the stones and frames are lowered out of sight, and from
 * then on both travel between the same two heights. The look of the next room is drawn in one step
 * and its door picture shown in another. The number of places set for the stones also decides how
 * many frames a verdict raises.
 */
#include "games/math_training/dictation/dictation_view.h"
#include "engine/random.h"
#include "engine/tweens/tween.h"
#include "framework/boxes/number_box.h"
#include "framework/numbers/place_values.h"
#include "games/math_training/shared/places.h"

COMPONENT(DictationView)

using namespace math_training::shared;

namespace {

constexpr struct {
    Colour door, background;
} tints[] = {
    // door, background; each is drawn on its own
    {{1, 0.5f, 0.7f}, {1, 0.5f, 0.7f}},       {{1, 1, 1}, {1, 1, 0}},
    {{0.5f, 0.5f, 0.9f}, {1, 0.7f, 0.5f}},    {{1, 0.7f, 0.5f}, {0.5f, 0.7f, 0.5f}},
    {{0.8f, 0.8f, 0.8f}, {0.5f, 0.5f, 0.9f}}, {{0.5f, 0.6f, 0.7f}, {1, 1, 1}},
};
constexpr const char* doorKinds[] = {"planks", "panels", "slab", "stars"};

constexpr float stonesSink = 200;
// All frame tweens share this id, so they can be ended together without touching the stones.
constexpr int frameTweens = 54;

void ShowOneOf(const std::vector<Ref<Object>>& things) {
    int chosen = Random().Index(int(things.size()));
    for (int i = 0; i < int(things.size()); i++) things[i]->Show(i == chosen);
}

}  // namespace

void DictationView::Created() {
    // Read before the loop lowers the stones; afterwards it would be the hidden height. The first
    // stone stands for all stones and frames.
    shownAt = stones[0]->Position().y;
    for (auto& stone : stones) {
        stone->Position(stone->Position() - Vec3(0, stonesSink));
        Tweens::ReplaceBelow(*stone);
    }
    for (auto& frame : frames) frame->object().Position(frame->object().Position() - Vec3(0, stonesSink));
    Tweens::ReplaceBelow(fadeOut->object());
}

// ---- the room

void DictationView::SetDoorStyles() {
    // Background and door each draw their own row, which makes 6 * 6 = 36 pairs possible.
    gameBg->ColourOf(tints[Random().Index(std::size(tints))].background);
    ShowOneOf(decorations);
    ShowOneOf(chests);
    // Only remembered here. The leaf keeps its old picture until ShowDrawnDoor, though its colour
    // changes at once.
    changeDoors = Random().Index(std::size(doorKinds));
    door->ColourPart("leaf", tints[Random().Index(std::size(tints))].door);
}

void DictationView::ShowDoor(int kind, const char* clip) {
    door->ShowPicture("leaf", doorKinds[kind]);
    door->Play(clip);
}

void DictationView::FadeToLight(float opacity) { Tween(FadeTo(*fadeOut, opacity), {.time = 2}); }

void DictationView::OpenDoor() {
    // WalkOn plays on the same source and sets no pitch of its own.
    p_audio_source->pitch = Random().Float(0.8f, 1.2f);
    p_audio_source->Play(openDoor);
    door->Play("opens");
    FadeToLight(1);
}

void DictationView::WalkOn() {
    p_audio_source->Play(walk);
    SetDoorStyles();
}

// ---- the stones

float DictationView::Height(bool shown) const { return shown ? shownAt : shownAt - stonesSink; }

void DictationView::SetNumberStones(int count) {
    // Kept for MarkVerdict, so this must be called before a verdict is shown. With 3, the places 0
    // to 2 rise and the others sink.
    places = count;
    for (int place = 0; place < mostPlaces; place++)
        Tween(MoveYTo(*stones[place], Height(place < places)), {.time = 1});
}

void DictationView::ColourDigits() {
    // Works on the words already there, so the digits must be written first.
    for (int place = 0; place < mostPlaces; place++) texts[place]->Words(InColourOf(place, texts[place]->Words()));
}

void DictationView::ClearDigits() {
    for (auto& text : texts) text->Words("");
}

void DictationView::MarkPlace(int place) { ShowFrame(neutralFrame, place, place + 1, 1); }
void DictationView::MarkVerdict(bool right) {
    ShowFrame(right ? boxClass::goodBorder : boxClass::badBorder, 0, places, 1);
}
// From 0 to before 0 is no place at all, so every frame sinks.
void DictationView::HideFrames() { ShowFrame(neutralFrame, 0, 0, 0.5f); }

/// The frames from `first` to before `end` rise, the others sink.
void DictationView::ShowFrame(Colour colour, int first, int end, float seconds) {
    // Ends the moves of an earlier mark first, so that two tweens never pull at one frame.
    Tweens::Complete(frameTweens);
    for (int place = 0; place < mostPlaces; place++) {
        frames[place]->ColourOf(colour);
        Tween(MoveYTo(frames[place]->object(), Height(place >= first && place < end)),
              {.time = seconds, .id = frameTweens});
    }
}
