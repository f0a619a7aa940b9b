#pragma once
#include "engine/animation/character.h"
#include "framework/boxes/number_box.h"
#include "games/math_training/three_cards/three_cards_tasks.h"

/// The three lanes on the ice, its children from the bottom up. A tap on one brings its card there.
class zs3linecontroller : public Component {
public:
    std::vector<Ref<boxClass>> cards;  // one for each lane
    bool userMayClick = false;

    float HeightOf(int lane) const { return object().Child(lane)->Position().y; }

private:
    void Started() override;
    void LateFrame() override;
    void SetBoxPos(boxClass& card, float x);

    struct Release {
        int lane;
        float x;
    };
    std::optional<Release> released;  // in this frame
    bool swiped = false;              // likewise: then that was no tap

    SCENE_VALUES(zs3linecontroller, Component)
};

/// The cards that slide over the ice, and the elves who ride on them.
class ThreeCardsView : public Component {
public:
    const std::vector<Ref<boxClass>>& Shown() const { return m_boxes; }  // from the bottom up

    /// The former cards slide out, and these come in.
    void KillAndGenerateNewBoxclasses(const math_training::three_cards::Triple& task);
    void AddExample(const math_training::three_cards::Card& example);  // grows in the next free lane
    void Clear();                                                      // at once

    Task Tarnuks_Set(std::vector<bool> corrects);  // the elves cheer or droop

private:
    boxClass& AddCard(const math_training::three_cards::Card& shown);
    void AddTarnukToBox(boxClass& card, int index);
    Task SendOff(std::vector<Ref<boxClass>> cards, std::vector<Ref<Character>> elves);

    std::vector<Ref<boxClass>> m_boxes;
    std::vector<Ref<Character>> m_tarnuks;  // the elves; none beside a card of a hundred

    Ref<zs3linecontroller> lanes;
    std::string tarnukPrefab;
    std::shared_ptr<const SoundClip> p_audio_boxes_inout;

    SCENE_VALUES(ThreeCardsView, Component, lanes, tarnukPrefab, p_audio_boxes_inout)
};
