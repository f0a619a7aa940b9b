/*
 * Moves the panda, the flying stick and the heap of pieces. AddPiece makes the heap grow by one
 * borrowed object at a time, and Eat empties it again from the top, giving each object back to the
 * pool. Both rely on the heap's size: it is the next free place as well as the number that is
 * spoken.
 */
#include "games/math_training/bamboo/bamboo_view.h"
#include "engine/tweens/tween.h"

COMPONENT(BambooView)

constexpr float pandaHidden = 158, pandaShown = 230;  // its feet
constexpr float pandaMoves = 1.5f;                    // seconds
constexpr Vec3 behindHedge{600, 280, -10};

void BambooView::ShowPanda() {
    MovePanda(pandaShown);
    Sound::PlayOnce(tarnukEat);
}

void BambooView::HidePanda() { MovePanda(pandaHidden); }

void BambooView::MovePanda(float height) {
    TarnukAnimation->Play("eat");
    Tween(MoveYTo(TarnukAnimation->object(), height), {.time = pandaMoves, .ease = Ease::SineInOut});
}

Task BambooView::FlyStick() {
    Loan stick = Pool::Take("txr/bamboo/BambooStick");
    stick->Position(behindHedge + Vec3(0, 200));
    Tween({MoveTo(*stick, behindHedge), ScaleTo(*stick, 0).From(1), TurnBy(*stick, 720)},
          {.time = 1, .ease = Ease::SineIn});
    // The two waits add up to the tween's one second, so the stick goes back only when it has
    // shrunk to nothing.
    co_await Seconds(0.5f);
    Sound::PlayOnce(bambooWoosh);
    co_await Seconds(0.5f);
    Pool::Return(stick);
}

/// Four below, then three, two and one.
static Vec3 HeapPlace(int piece) {
    // Piece 5 skips the row of four and becomes number 1 in the row of three: x 600, y 174. The
    // rows hold pieces 0 to 9.
    int row = 4, height = 0;
    for (; piece >= row; height++) piece -= row--;
    return {600 + 105 * (piece - (row - 1) / 2.f), 130 + 44.f * height, -10};
}

void BambooView::AddPiece() {
    // Taken before the piece joins the heap, so the first one gets place 0.
    Vec3 place = HeapPlace(int(heap.size()));
    Loan piece = heap.emplace_back(Pool::Take("txr/bamboo/BambooPiece"));
    piece->Position(behindHedge);
    Tween({JumpTo(*piece, place, 160), ScaleTo(*piece, 1).From(0)}, {.time = 1, .ease = Ease::Linear});
    counting->PlayNumberAsAudio(int(heap.size()));
}

Task BambooView::Eat() {
    constexpr float bite = 0.28f;
    ShowPanda();
    co_await Seconds(pandaMoves);
    if (heap.empty()) co_await Seconds(pandaMoves);  // it looks about
    // The piece must be returned before pop_back drops its loan. Ten pieces take 2.8 seconds,
    // which with coming up and going down makes 5.8.
    for (; !heap.empty(); heap.pop_back()) {
        Object& piece = *heap.back();
        co_await Tween({MoveTo(piece, TarnukAnimation->PartPlace("mouth")), ScaleTo(piece, 0.3f)}, {.time = bite});
        Pool::Return(heap.back());
        Sound::PlayOnce(tarnukEat);
    }
    HidePanda();
}
