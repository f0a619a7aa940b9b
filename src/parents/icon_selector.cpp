/*
 * Lets one child's name and picture be edited and writes them back only on closing. `Created`
 * fills the ring once, `Show` loads the child of a card, `Select` changes nothing but the preview,
 * and `Hide` stores and saves. `Open` moves the box in both directions.
 */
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
    // Pictures are numbered from 00, and the first number without one ends the ring, so a gap
    // would cut off all after it. Number 0 uses the child that is already there, which is also the
    // model for the others.
    for (int icon = 0; auto picture = TxResource::Find<Picture>("tx/gfx/usericons/icon_" + TwoDigits(icon)); icon++) {
        Object& item = icon == 0 ? *ring.Child(0) : Copy(*ring.Child(0), &ring);
        item.Child("face")->Need<Sprite>().Show(picture);
        item.Need<Button>().clicked.Add(this, [this, icon] { Select(icon); });
    }
}

void TxIconSelector::Show(TxChildData& card) {
    selectedCard = &card;
    child = &card.Child();
    object().Show();
    childName->Words(child->name);
    // Also sets `selectedIcon`, so that closing without a choice stores the icon the child had.
    Select(child->icon);
    Open(true);
}

void TxIconSelector::Select(int icon) {
    selectedIcon = icon;
    currentIcon->Show(TxResource::LoadUserIconSprite(icon));
}

void TxIconSelector::Hide() {
    Open(false);
    if (!child) return;
    std::string name = ChildName::Finished(childName->Words());
    // A name of which nothing is left keeps the old one.
    if (!name.empty()) child->name = name;
    child->icon = selectedIcon;
    child->Save();
    if (selectedCard->object().IsShown()) selectedCard->ShowChild();
}

/// Out of the middle, or back into it.
void TxIconSelector::Open(bool opens) {
    constexpr float time = 1, aMoment = 0.1f;
    auto& group = Need<CanvasGroup>();
    // Set at once and not at the end of the movement, so a closing box takes no more presses.
    group.takesPresses = opens;
    TxUtility::PlayClipSafe(clip);
    Tweens::ReplaceBelow(object());
    float size = opens ? 1 : 0;
    // Opening, the box starts and the ring follows 0.1 seconds later; closing, the ring goes
    // first. The object is hidden only at the end, or the fading would not be seen.
    Tween({FadeTo(group, size), ScaleTo(*choice, size)},
          {.time = time, .delay = opens ? 0 : aMoment, .onEnd = [this, opens] { object().Show(opens); }});
    Tween(ValueTo(
              *iconRadial, [this] { return iconRadial->radius; }, [this](float to) { iconRadial->radius = to; },
              opens ? 600 : 0),
          {.time = time, .delay = opens ? aMoment : 0});
}
