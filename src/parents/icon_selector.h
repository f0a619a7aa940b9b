#pragma once
#include "engine/interface/canvas.h"
#include "engine/interface/input_field.h"
#include "engine/interface/layout.h"
#include "engine/sound/sound.h"
#include "engine/tweens/tween.h"
#include "parents/child_cards.h"

/// Where a child gets another animal or name: all animals in a ring around the chosen one. Its object is hidden until
/// then.
class TxIconSelector : public Component {
public:
    void Show(TxChildData& card);
    void Hide();  // keeps what was chosen

private:
    void Created() override;
    void Select(int icon);
    void Open(bool opens);

    Ref<Object> choice;  // all but what dims the menu
    Ref<Sprite> currentIcon;
    Ref<InputField> childName;
    Ref<Layout> iconRadial;  // filled with copies of its first child
    std::shared_ptr<const SoundClip> clip;
    Ref<TxChildData> selectedCard;
    Ref<Subuser> child;  // whose card it was: the page may be turned meanwhile
    int selectedIcon = 0;

    SCENE_VALUES(TxIconSelector, Component, choice, currentIcon, childName, iconRadial, clip, Hide)
};
