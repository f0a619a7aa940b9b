/*
 * In each frame, finds the entry of taborder that holds the pressed object and moves the focus,
 * kept in tab, to it; the entry that had it is closed and loses its highlight. The focused entry
 * is then highlighted again, and its list closes at a press that hits nothing.
 */
#include "assessment/shared/tab_manager.h"
#include "engine/input/input.h"
#include "engine/interface/widgets.h"
#include <algorithm>

COMPONENT(UITabManager)
COMPONENT(ToogleFullscreen)

static void CollapseList(Object& entry) {
    if (entry.HasTag("DropDown") || entry.HasTag("DropUp")) entry.Need<DropDown>().Close();
}

static void Highlight(Object& entry, bool on) {
    if (!entry.HasTag("HoverButton") && !entry.HasTag("CheckBox")) return;
    if (on) entry.Need<Control>().PointerEntered({});
    else entry.Need<Control>().PointerLeft({});
}

static bool IsPressedBesideAll() {
    return std::ranges::any_of(Input::Pointers(),
                               [](auto& each) { return each.number == 0 && each.down && !Input::Under(each.pixels); });
}

/// Of the entry that it is, or a part of; -1 for none. An entry at the top of the tree has no parts.
int UITabManager::IndexOf(Object& pressed) const {
    for (Object* each = &pressed; each && (each == &pressed || each->Parent()); each = each->Parent())
        for (size_t i = 0; i < taborder.size(); i++)
            if (taborder[i] == each) return int(i);
    return -1;
}

void UITabManager::EveryFrame() {
    // While no entry is active nothing changes, and tab keeps its value until one is active again.
    if (std::ranges::none_of(taborder, [](auto& entry) { return entry && entry->IsActive(); })) return;
    if (int pressed = Input::Held() ? IndexOf(*Input::Held()) : -1; pressed >= 0) {
        if (tab >= 0 && tab != pressed) {
            CollapseList(*taborder[tab]);
            Highlight(*taborder[tab], false);
        }
        tab = pressed;
    }
    // Nothing has had the focus yet, and -1 can't be used as an index below.
    if (tab < 0) return;
    Highlight(*taborder[tab], true);
    if (IsPressedBesideAll()) CollapseList(*taborder[tab]);
}
