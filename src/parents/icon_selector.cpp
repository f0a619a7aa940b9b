#include "parents/icon_selector.h"
#include "app/resources/resource.h"
#include "app/utility.h"
#include "backend/children/child_name.h"
#include "backend/children/subuser.h"
#include "engine/data/numbers.h"

COMPONENT(TxIconSelector)

void TxIconSelector::Created() {
    childName->changed.Add(this, [this](const std::string& typed) { childName->Words(ChildName::Typed(typed)); });
    Object& ring = iconRadial->object();
    for (int icon = 0; auto picture = TxResource::Find<Picture>("tx/gfx/usericons/icon_" + TwoDigits(icon)); icon++) {
        Object& item = icon == 0 ? *ring.Child(0) : Copy(*ring.Child(0), &ring);
        item.Child("face")->Need<Sprite>().Show(picture);
        item.Need<Button>().clicked.Add(this, [this, icon] { Select(icon); });
    }
}

void TxIconSelector::Show(TxChildData& card) {
    selectedCard = &card;
    object().Show();
    childName->Words(card.Child().name);
    Select(card.Child().icon);
    iconRadial->radius = 0;
    Move(1, 600);
}

void TxIconSelector::Select(int icon) {
    selectedIcon = icon;
    currentIcon->Show(TxResource::LoadUserIconSprite(icon));
}

void TxIconSelector::Hide() {
    Subuser& child = selectedCard->Child();
    std::string name = ChildName::Finished(childName->Words());
    if (!name.empty()) child.name = name;
    child.icon = selectedIcon;
    child.Save();
    selectedCard->ShowChild();
    Move(0, 0);
}

/// Out of the middle or back into it.
void TxIconSelector::Move(float opacity, float radius) {
    auto& group = Need<CanvasGroup>();
    group.takesPresses = opacity > 0;
    TxUtility::PlayClipSafe(clip);
    Tweens::ReplaceBelow(object());
    Tween(FadeTo(group, opacity), {.time = 1, .onEnd = [this, opacity] { object().Show(opacity > 0); }});
    Tween(
        ValueTo(
            *iconRadial, [this] { return iconRadial->radius; }, [this](float to) { iconRadial->radius = to; }, radius),
        {.time = 1});
}
