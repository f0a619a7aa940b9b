#pragma once
#include "framework/boxes/number_box.h"
#include "games/math_training/shared/balance.h"
#include "games/math_training/weighing/weighing_tasks.h"

/// Kamila's counter: the cards on the balance and in the tray, the bar that locks the tray, and the weights.
///
///     weights ─┬─ left, right ─┬─ big ─── number
///              │               └─ small ─── number
///              └─ sign ─── text
class WeighingView : public Component {
public:
    using Card = math_training::weighing::Card;

    boxClass& ShowTarget(const Card& target);  // on the left bowl
    /// Lays the cards into the tray, each into the slot with its number; slots count from the left.
    const std::vector<Ref<boxClass>>& FillTray(const std::vector<Card>& cards, const std::vector<int>& slots);
    void PutOnBowl(boxClass& card, float seconds);  // onto the stack on the right one
    void ShowCounters();
    void ClearCards();

    void Lock();  // the tray goes away, and the bar comes
    void Unlock();
    void ShowWeights(bool show, int sumLeft = 0, int sumRight = 0);

private:
    void Created() override;
    void HideBottom(bool hide);

    Ref<boxClass> m_targetBox;
    std::vector<Ref<boxClass>> m_answerBoxes, stack;
    float trayHeight = 0;

    Ref<Scale> p_script_scale;
    Ref<Sprite> p_slicedsprite_container;  // the tray
    Ref<Object> p_sprite_barLock, weights;
    std::shared_ptr<const SoundClip> p_audio_lock;

    SCENE_VALUES(WeighingView, Component, p_script_scale, p_slicedsprite_container, p_sprite_barLock, weights,
                 p_audio_lock)
};
