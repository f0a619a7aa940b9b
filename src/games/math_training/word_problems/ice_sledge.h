#pragma once
#include "framework/boxes/number_box.h"
#include "games/math_training/word_problems/word_problems_tasks.h"

/// The picture of a word problem: children in a sledge and on the ice, some of them under a cover. Each quantity has
/// two boxes, one with dots or figures and one with a number; a problem uses those of one sort.
class Eisschlitten : public Component {
public:
    using BoxType = math_training::word_problems::BoxType;
    using ResultType = math_training::word_problems::ResultType;

    void Set(BoxType box, int zahl1, int zahl2, int zielzahl, int sign, ResultType resultType);
    void Slide(Vec3 change);      // a second from now
    void ComeAgain(Vec3 change);  // at once, from the left, to a place so far from where it has gone
    void Unhide();                // the cover goes; what was under it is still pale
    void MoveChildren();          // plays the solution
    void Reset();                 // shows nothing; the sledge waits out of sight

    Ref<Object> sledge;

private:
    void Started() override { Reset(); }
    void HideAll();
    boxClass& Either(const Ref<boxClass>& dots, const Ref<boxClass>& number) const;
    void ShowBoth(int inSledge, int onIce);
    void ShowCovered(boxClass& shown, boxClass& hidden, Sprite& cover);
    Sprite* Cover() const;  // none in most pictures
    Task MoveGroup(Ref<boxClass> from, Ref<boxClass> to);

    BoxType _box = BoxType::None;
    ResultType _resultType = ResultType::None;
    int _zahl2 = 0, _zielzahl = 0, _sign = 1;

    Ref<boxClass> box10, boxText;      // in the sledge
    Ref<boxClass> ice10, iceText;      // on the ice
    Ref<boxClass> child10, childText;  // on their way from one to the other
    Ref<boxClass> shownSledgeBox10, shownSledgeBoxText, hiddenSledgeBox10, hiddenSledgeBoxText;
    Ref<boxClass> shownIceBox10, shownIceBoxText, hiddenIceBox10, hiddenIceBoxText;
    Ref<Sprite> sledgeHider, iceHider;

    SCENE_VALUES(Eisschlitten, Component, sledge, box10, boxText, ice10, iceText, child10, childText, shownSledgeBox10,
                 shownSledgeBoxText, hiddenSledgeBox10, hiddenSledgeBoxText, shownIceBox10, shownIceBoxText,
                 hiddenIceBox10, hiddenIceBoxText, sledgeHider, iceHider)
};
