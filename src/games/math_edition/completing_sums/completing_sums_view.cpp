#include "games/math_edition/completing_sums/completing_sums_view.h"
#include "engine/tweens/tween.h"

COMPONENT(TxrGame28Field)
COMPONENT(Squirrel)

// ---- the store

void TxrGame28Field::Created() {
    auto make = [this](const char* name, Vec2 place, float depth, std::shared_ptr<const Picture> picture) {
        Object& made = MakeObject(name, &object());
        made.LocalPosition(Vec3(place, depth));
        made.Add<Sprite>().Show(picture);
        made.Hide();
        return made.Get<Sprite>();
    };
    for (int i = 0; i < 100; i++) {
        leaves.push_back(make("leaf", Grid().Place(i), -1, leafs.at(i % leafs.size())));
        dots.push_back(make("Dot", Grid().Place(i), -3, plainDot));
    }
    for (int row = 0; row < 10; row++) straw.push_back(make("straw", {0, Grid().Place(row, 0).y}, -2, strawRow));
}

void TxrGame28Field::TurnDoors(float angle) {
    for (auto& door : doors) {
        if (!door) continue;  // the scene ends
        Tweens::Stop(*door);
        Tween(TurnTo(*door, Vec3(0, angle, 0)), {.time = 0.4f});
    }
}

void TxrGame28Field::ShowDot(int dot, bool blue) {
    dots[dot]->Override(blue ? blueDot : nullptr);
    dots[dot]->object().Show();
}

void TxrGame28Field::SetSumme(int value) {
    for (int i = 0; i < 100; i++) {
        Object& dot = dots[i]->object();
        Tweens::Stop(dot);
        dot.LocalPosition(Vec3(Grid().Place(i), dot.LocalPosition().z));
        if (i < value) ShowDot(i, true);
        else dot.Hide();
        leaves[i]->object().Hide();
    }
    for (int row = 0; row < 10; row++) straw[row]->object().Show(10 * row >= value);
}

void TxrGame28Field::SetSummand1(int value) {
    for (int i = 0; i < 100; i++) {
        if (!dots[i]->object().IsShown()) continue;
        if (i < value) {
            ShowDot(i, i < value / 10 * 10);
        } else {
            dots[i]->object().Hide();
            leaves[i]->object().Show();
        }
    }
}

Task TxrGame28Field::TweenDots(int startDot, int endDot, int overflowDotsStart) {
    constexpr float flies = 0.5f, liesBeyond = 2, falls = 0.7f;  // seconds
    constexpr float showsHit = 1.2f, showsMiss = 4.5f;
    int nextTen = (startDot + 9) / 10 * 10;
    for (int i = startDot; i < 100; i++) {
        leaves[i]->object().Hide();
        if (i >= endDot) continue;
        ShowDot(i, i >= nextTen && i < endDot / 10 * 10);
        Ref<Object> dot = &dots[i]->object();
        Vec2 place = Grid().Place(i);
        Tween(LocalMoveXTo(*dot, place.x).From(3000 + place.x), {.time = flies});
        if (i >= overflowDotsStart)
            Tween(LocalMoveYTo(*dot, place.y - 1200),
                  {.time = falls, .delay = flies + liesBeyond, .ease = Ease::QuadIn, .onEnd = [dot] { dot->Hide(); }});
    }
    bool hits = endDot == overflowDotsStart;
    co_await Seconds(hits ? showsHit : showsMiss);
    if (hits)
        for (int i = 0; i < endDot; i++) ShowDot(i, true);
}

// ---- the squirrel

void Squirrel::Created() {
    DrawNut();
    Play("base");
}

void Squirrel::DrawNut() { currentNut = Random().Index(2); }

void Squirrel::Play(const std::string& doing, const std::string& ending) {
    const std::string& nut = nutSprites.at(currentNut);
    hupsoAnimation->Play("squirrel_" + doing + "_" + nut.substr(nut.rfind('/') + 1) + ending);
}

Task Squirrel::ThrowNut() {
    Play("happy");
    PlaySfx(Sfx::Giggle);
    co_await Seconds(1.4f);
    PlaySfx(Sfx::Jump, 0.3f);
    co_await Seconds(0.6f);
    PlaySfx(Sfx::ThrowNut);
    co_await Seconds(0.5f);
    auto place = std::ranges::find_if_not(nuts->Children(), &Object::IsShown);
    if (place == nuts->Children().end()) co_return;
    (*place)->Need<Sprite>().Show(nutSprites[currentNut]);
    (*place)->Show();
}

Task Squirrel::DropNut() {
    Play("sad", "_fall");
    co_await Seconds(0.8f);
    PlaySfx(Sfx::Sad);
    co_await Seconds(1.7f);
}

Task Squirrel::TakeNut() {
    Play("spit");
    PlaySfx(Sfx::Gulp);
    co_await Seconds(0.85f);
    Play("base");
}

void Squirrel::Jump(float by, float height) {
    Tweens::Complete(hupsoAnimation->object());
    Tween(JumpBy(hupsoAnimation->object(), {by, 0}, height), {.time = 1.3f, .ease = Ease::Linear});
    PlaySfx(Sfx::Jump, 0.3f);
}

Task Squirrel::Dance() {
    PlaySfx(Sfx::WinningGame);
    co_await Seconds(2);
    hupsoAnimation->Play("squirrel_jump");
    for (auto [by, height] : {Vec2{-850, 550}, Vec2{100, 500}, Vec2{-100, 500}}) {
        Jump(by, height);
        co_await Seconds(1.1f);
        PlaySfx(Sfx::Giggle);
        hupsoParticle->object().Show();
        hupsoParticle->Restart();
        co_await Seconds(0.2f);
    }
    Jump(850, 550);
    co_await Seconds(1.3f);
    for (Object* nut : nuts->Children()) nut->Hide();
    co_await TakeNut();
}
