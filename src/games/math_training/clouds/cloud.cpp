/*
 * Keeps a cloud in constant slow motion and lets it flash on demand. Started sets off the breath
 * and the drift with random sizes and delays, so that clouds don't move in step. A flash adds a
 * bolt object and tints the cloud, and both fade out together; Calm cuts that short.
 */
#include "games/math_training/clouds/cloud.h"
#include "engine/random.h"

COMPONENT(Cloud)

constexpr float thunderStays = 2.5f, thunderFades = 0.5f;  // seconds
constexpr Colour lit = Colour::Bytes(0xFF, 0xD8, 0x4A);

void Cloud::Started() {
    Object& body = p_sprite_nback->object();
    m_tweenA =
        Tween(ScaleTo(body, {Random().Float(0.96f, 1), Random().Float(0.98f, 1.08f), 1}),
              {.time = 2, .delay = Random().Float(0, 0.5f), .ease = Ease::QuadInOut, .loops = -1, .id = skyTweens});
    Tween(LocalMoveXTo(body, body.LocalPosition().x + Random().Exclusive(-25, 25)),
          {.time = 4, .delay = Random().Float(0, 0.7f), .ease = Ease::SineInOut, .loops = -1, .id = skyTweens});
}

void Cloud::Animate() {
    m_tweenA.Restart();
    Thunder();
}

/// The whole cloud lights up with its bolt, so that nobody can doubt whose that is.
void Cloud::Thunder() {
    Object& thunder = CopyTemplate(p_prefab_thunder, &object());
    thunder.Position(p_sprite_nback->object().Position() + Vec3(0, 0, -10));
    DestroyAfter(&thunder, thunderStays);
    // Bolts that have been destroyed leave empty refs behind, which are swept out here.
    std::erase_if(thunders, [](auto& each) { return !each; });
    thunders.push_back(&thunder);

    // A fade left from an earlier flash would otherwise pull the new colour back to white.
    Tweens::Stop(*p_sprite_nback);
    p_sprite_nback->ColourOf(lit);
    std::vector<Change> fading{ColourTo(*p_sprite_nback, Colour::white)};
    for (Sprite* part : thunder.AllBelow<Sprite>()) fading.push_back(FadeTo(*part, 0));
    // Starts after 2 seconds and ends at 2.5, just when the bolt is destroyed.
    Tween(fading, {.time = thunderFades, .delay = thunderStays - thunderFades});
}

void Cloud::Calm() {
    Tweens::Complete(*p_sprite_nback);
    for (auto& thunder : thunders) Destroy(thunder.Get());
}
