#pragma once
#include "engine/drawing/sprite.h"
#include "engine/interface/press.h"
#include "engine/sound/sound.h"
#include "engine/tweens/tween.h"

/// One of the places. While a mouse lies over it, a star shows there.
class StarHover : public PressArea {
public:
    Ref<Object> star;  // one for all places

    void PointerEntered(const Press&) override;
    void PointerLeft(const Press&) override { star->Hide(); }

private:
    SCENE_VALUES(StarHover, PressArea)
};

/// Sixteen places in the night sky, row by row from the lower left. Stars light up there, and the child taps them.
///
///     field ─┬─ glow
///            ├─ places ─── hovered        there while they can be tapped
///            ├─ reverse ─── the sign for tapping backwards
///            └─ counter ─── star, x, number
class Starfield : public Component {
public:
    Event<int> Button_Click;  // the child has tapped that place
    bool m_selectMode() const { return PlacesToTap().IsShown(); }
    void m_selectMode(bool on) { PlacesToTap().Show(on); }  // it may tap
    Object& Place(int position) const { return *places.at(position); }

    /// One after the other; ends when the last one is gone.
    Task ShowStars(std::vector<int> positions, float timePerStar);
    /// Marks a tapped place, until `Clear`.
    void StarPickup(int position);
    /// Happy stars where the taps were right, sad ones elsewhere. With `shoots` they fly away in the end.
    void CompareAndShowLastStars(const std::vector<int>& right, const std::vector<int>& taps, float duration,
                                 bool shoots);
    void Clear();  // no stars any more

    bool m_reverseMode() const { return reversed; }
    void m_reverseMode(bool on);
    void Glow(float length);
    void ShowCounter(bool show);
    void SetCounter(int stars);

private:
    void Created() override;
    Object& PlacesToTap() const { return *object().Child("places"); }
    void Tapped(int position);
    Task ShowStar(std::string type, int position, float timeToLive, float popIn = 0.333f, bool shoots = false);
    Vec3 AimOfShootingStar(int position) const;
    Task PewASchnupp(int position);

    std::vector<Ref<Object>> places;  // the stars stand below them
    bool reversed = false;
    TweenHandle counterComes;
    Ref<Object> p_gameobject_schnuppeTarget;  // of shooting stars, if any
    std::shared_ptr<const SoundClip> p_audio_starShow, p_audio_starClick, p_audio_schnuppe;

    SCENE_VALUES(Starfield, Component, p_gameobject_schnuppeTarget, p_audio_starShow, p_audio_starClick,
                 p_audio_schnuppe)
};

/// Turns the head of a shooting star.
class SchnuppenDreher : public Component {
    void Enabled() override;

    SCENE_VALUES(SchnuppenDreher, Component)
};
