#pragma once
#include "engine/animation/particles.h"
#include "framework/boxes/cards.h"
#include "games/math_training/double_and_half/double_and_half_tasks.h"

/// The camp of the flame spirits: the red ones double, the blue ones halve. One card stands above the stone with the
/// label, three answers rise from below.
class SpiritCamp : public Component {
public:
    enum class CardSet { Digits, PairsAbove, PairsBelow };  // the other cards have their dots in rows
    struct Move {
        float after, seconds;
    };

    // ---- who asks
    void IntroduceSpirits() { tutGhosts->Show(); }
    void ShowSpirits(bool divide);
    void HideSpirits();
    void ShowLabel(bool divide);
    void HideLabel() { stoneText->Hide(); }

    // ---- the cards
    void Deal(const math_training::double_and_half::Question& question, CardSet set);  // out of sight
    void BringCards(Move top, Move answers);
    void TakeCardsAway(Move top, Move answers);
    const boxClass& Top() const { return *boxTop; }
    const std::vector<Ref<boxClass>>& Answers() const { return boxesBtm; }

    // ---- the answer
    void ShowCounters();
    void MarkTop(bool right);
    void MarkAnswers(int right);
    void HideMarks();
    void Cheer();  // the volcano smokes, the spirits hop
    void StopSmoke() { smoke->Stop(); }

    /// So many logs slide in, in three seconds; then a spirit comes and carries them off, in `seconds`.
    void ShowWood(int count, float seconds);
    void Clear();  // only the place is left, and who has asked

private:
    void Created() override;
    void ReturnCards();
    Task CarryOff(Ref<Object> spirit, float seconds);

    Ref<boxClass> boxTop;
    std::vector<Ref<boxClass>> boxesBtm;
    Vec3 woodHome, spiritHome;  // out of sight

    Ref<Object> tutGhosts, multiGeisterSprite, divGeisterSprite;  // groups of spirits
    Ref<Object> multiGeist02, divGeist02;                         // those who fetch the wood
    Ref<Object> stoneText, signMulti, signDivi;
    Ref<Object> allWood, logs;
    Ref<Text> woodCounter;
    Ref<Particles> smoke;

    SCENE_VALUES(SpiritCamp, Component, tutGhosts, multiGeisterSprite, divGeisterSprite, multiGeist02, divGeist02,
                 stoneText, signMulti, signDivi, allWood, logs, woodCounter, smoke)
};
