/*
 * Moves, stretches and colours the things of a background. Most of them hand tweens to the engine
 * and leave them to run; the stretcher alone measures anew every frame. The figure, the map marker
 * and the fireworks are tasks, since their steps must wait for one another or for a time.
 */
#include "framework/decoration/scenery.h"
#include "engine/data/text.h"
#include "engine/drawing/camera.h"
#include "engine/log.h"
#include "engine/random.h"
#include "engine/tweens/tween.h"
#include "framework/loops/reading_game.h"

COMPONENT(leafy)
COMPONENT(wobblewobble)
COMPONENT(boxTest)
COMPONENT(LoginParallaxBG)
COMPONENT(TxBackgroundScroller)
COMPONENT(tiledBackgroundScaler)
COMPONENT(TopDownStretch)
COMPONENT(PlayBoneAnimOnEnable)
COMPONENT(MapMarkerAnimation)
COMPONENT(EndFireworks)

void leafy::Started() {
    Repeat(0, 3.5f, [this] {
        // Two loops of 1.5 seconds after a delay of at most 0.5 take no more than 3.5 seconds, so
        // one swing is over when the next begins.
        Tween(TurnBy(object(), Random().Float(-4, 7)),
              {.time = 1.5f, .delay = Random().Float(0, 0.5f), .ease = Ease::SineInOut, .loops = 2});
    });
}

void wobblewobble::Started() {
    // `height` is read only here, after `Created`, where `boxTest` sets its own.
    Sequence({{MoveBy(*wobbleMe, {0, height}), {.time = 3}}, {MoveBy(*wobbleMe, {0, -height}), {.time = 3}}});
}

// ---- backgrounds

void LoginParallaxBG::Created() {
    // Kept in the order of `Backgrounds`, as `SlideToOriginalPositions` pairs the two lists by
    // index.
    for (auto& background : Backgrounds) originalPositions.push_back(background->Position());
}

static int LayerOf(const Object& background) {
    // Only the first character counts: "12_trees" is layer 1. A name without a digit falls to
    // layer 0, which slides the full distance.
    if (!background.name.empty() && std::isdigit(uint8_t(background.name[0]))) return background.name[0] - '0';
    LogWarning("The name of the background '{}' begins with no digit", background.name);
    return 0;
}

void LoginParallaxBG::SlideLeft() {
    for (auto& background : Backgrounds) {
        // With a distance of 400 and a factor of 0.5, layer 0 slides by 400, layer 1 by 200 and
        // layer 2 by 100. A factor above 1 would turn the order round.
        float way = totalBaselayerSlideDistance * std::pow(parralaxFactorPerLayer, float(LayerOf(*background)));
        Tween(MoveBy(*background, {-way, 0}), {.time = slideTime, .ease = Ease::QuadInOut});
    }
}

void LoginParallaxBG::SlideToOriginalPositions() {
    // Goes to the noted places and not back by a distance, so it also undoes several slides in a
    // row.
    for (size_t i = 0; i < Backgrounds.size(); i++)
        Tween(MoveTo(*Backgrounds[i], originalPositions[i]), {.time = slideTime, .ease = Ease::QuadInOut});
}

void TxBackgroundScroller::Started() {
    auto pictures = TxGameBase::GetSipunaGameBackground();
    // The shorter list decides; sprites without a picture of their own stay as they are.
    for (size_t i = 0; i < std::min(pictures.size(), backgrounds.size()); i++) backgrounds[i]->Show(pictures[i]);
}

void TxBackgroundScroller::MoveBackground() {
    for (Ref<Sprite> sprite : backgrounds) {
        // Both functions copy the reference, since the tween calls them long after this loop has
        // ended.
        auto read = [=] { return sprite->Offset().x; };
        auto write = [=](float x) { sprite->Offset({x, sprite->Offset().y}); };
        Tween(ValueTo(*sprite, read, write, read() + scrollSpeed), {.time = scrollTime});
    }
}

void tiledBackgroundScaler::Started() {
    constexpr float usualHeight = 900;
    auto* sprite = Get<Sprite>();
    if (!sprite || sprite->ModeOf() != Sprite::Mode::Tiled) return Log("No tiled sprite found.");
    Rect view = Camera::Main()->View();
    sprite->Size({view.width, usualHeight / view.height * usualHeight});
}

// ---- things

/// The stretcher hangs by the middle of its upper edge.
void TopDownStretch::EveryFrame() {
    Rect top = p_sprite_top->Bounds();
    // The gap, cut to whole units, is divided by the stretcher's height: a gap of 300.7 and a
    // height of 100 give a scale of 3. That height must not be 0.
    object().Scale({1, std::trunc(top.bottom - p_sprite_bottom->Bounds().Top()) / p_spriteStretcher->Size().y, 1});
    object().Position({top.Centre().x, top.bottom, p_sprite_top->object().Position().z});
}

Task PlayBoneAnimOnEnable::Play() {
    boneAnimation->Play(animationName);
    co_await NextFrame();
    for (const auto& part : boneAnimation->Shown()->parts) {
        std::string name = LowerCase(part.name);
        // Compares in lower case but colours by the name as written. "Color_Hat" is coloured,
        // "color_sprite_1" is not.
        if (name.find("color_") != name.npos && name.find("sprite") == name.npos)
            boneAnimation->ColourPart(part.name, {Random().Float(), Random().Float(), Random().Float()});
    }
}

void MapMarkerAnimation::Started() {
    // White without opacity: the later tween to white then only fades the shadow in, without a
    // change of hue.
    p_sprite_targetcross->ColourOf(Colour::white.WithAlpha(0));
    p_sprite_targetshadow->ColourOf(Colour::white.WithAlpha(0));
    p_sprite_targetarrow->Alpha(0);
}

Task MapMarkerAnimation::Animate() {
    // The bobbing below repeats for ever and would pull at the arrow during the next drop.
    Tweens::StopBelow(object());  // of an earlier drop
    Ref<Object> arrow = &p_sprite_targetarrow->object(), cross = &p_sprite_targetcross->object();
    arrow->LocalPosition({0, 2000, arrow->LocalPosition().z});
    p_sprite_targetarrow->Alpha(1);
    Tween(LocalMoveYTo(*arrow, 0), {.time = 1, .ease = Ease::ExpoOut});
    // The cross springs up at 0.75 seconds, when the arrow has nearly landed. The next wait lets
    // cross and shadow finish, so the bobbing starts at 1.25 seconds.
    co_await Seconds(0.75f);
    p_sprite_targetcross->ColourOf(Colour::white);
    Tween(ScaleTo(*cross, 0.7f).From(0.f), {.time = 0.5f, .ease = Ease::BounceOut});
    Tween(ColourTo(*p_sprite_targetshadow, Colour::white), {.time = 0.5f});
    co_await Seconds(0.5f);
    Tween({LocalMoveYTo(*arrow, 30), ScaleTo(p_sprite_targetshadow->object(), {0.3f, 0.3f, 1}).From(1.f)},
          {.time = 2, .ease = Ease::Linear, .loops = -1});
}

Task EndFireworks::StartFireworks(float seconds) {
    isRunning = true;
    for (float i = 0; const std::string& rocket : FireworksParticleSystems) {
        // Each rocket keeps one period, and later ones in the list tend to be slower: the first
        // draws from 0.5 to 1.8 seconds, the third from 1 to 2.72.
        Start(Spawn(rocket, Random().Float(0.5f + 0.25f * i, 1.8f + 0.46f * i)));
        i++;
    }
    co_await Seconds(seconds);
    isRunning = false;
}

Task EndFireworks::Spawn(std::string rocket, float period) {
    // Looks at `isRunning` before the wait, so a rocket whose wait has begun still rises after the
    // time is up.
    while (isRunning) {
        co_await Seconds(period);
        Vec3 place(float(Random().Inclusive(200, 999)), float(Random().Inclusive(175, 699)), -100);
        CopyTemplate(rocket, &object()).Position(place);
    }
}

void TxVector3Extensions::SetPositionX(Object& object, float x) {
    Vec3 place = object.Position();
    object.Position({x, place.y, place.z});
}
