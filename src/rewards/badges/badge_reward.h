#pragma once
#include "engine/drawing/sprite.h"
#include "engine/sound/sound.h"

/// Mulli's card box, over whatever scene is running. The child picks a card and turns it: whichever it was, it is the
/// child's newest badge. Closing ends the scene.
class TxBadgeReward : public Component {
public:
    static void Show();  // nothing happens while there is one

    void SelectCard(int index);
    void RotateCard();  // once
    void Close();
    void ShowTest() { Show(); }

private:
    void Created() override;
    Task Turn(Ref<Object> card);
    void Reveal(Object& face);

    std::vector<Ref<Sprite>> cards;  // each is the glow round its first child, the face
    Ref<Sprite> bgFader;
    Ref<Object> background;  // the box with the cards
    Ref<Object> rotateButton, closeButton;
    std::shared_ptr<const SoundClip> openChest, turnCard1, turnCard2, turnCard3;

    int selected = -1;
    bool rotated = false;

    SCENE_VALUES(TxBadgeReward, Component, cards, bgFader, background, rotateButton, closeButton, openChest, turnCard1,
                 turnCard2, turnCard3, SelectCard, RotateCard, Close, ShowTest)
};
