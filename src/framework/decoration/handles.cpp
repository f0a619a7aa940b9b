/*
 * Lets the user page, press and drag. The switcher stores no index but reads the active panel back
 * from the state that `SetActivePanel` gave the children. The button locks itself for half a
 * second after a press it has passed on, and the sprite keeps its grip on the pointer while the
 * view holds it in.
 */
#include "framework/decoration/handles.h"
#include "engine/drawing/camera.h"
#include "engine/input/input.h"
#include "engine/interface/canvas.h"
#include <algorithm>

COMPONENT(SubPanelGoCanvasSwitcher)
COMPONENT(LoginButton)
COMPONENT(DragDropSprite)

void SubPanelGoCanvasSwitcher::SetActivePanel(int index) {
    // An index that fits no child turns all of them off, and `GetActivePanel` then gives -1.
    for (Object* panel : object().Children()) {
        bool isChosen = panel->Index() == index;
        auto* group = panel->Get<CanvasGroup>();
        panel->Show(isChosen || group);
        if (!group) continue;
        group->Opacity(isChosen ? 1 : 0);
        group->interactable = group->takesPresses = isChosen;
    }
}

int SubPanelGoCanvasSwitcher::GetActivePanel() const {
    for (Object* panel : object().Children()) {
        auto* group = panel->Get<CanvasGroup>();
        // A panel with a group is shown even when it is not chosen, so only its `interactable`
        // tells.
        if (group ? group->interactable : panel->IsShown()) return panel->Index();
    }
    return -1;
}

std::string SubPanelGoCanvasSwitcher::GetActivePanelName() const {
    int index = GetActivePanel();
    return index < 0 ? "" : object().Child(index)->name;
}

void SubPanelGoCanvasSwitcher::NextPanel() {
    int next = GetActivePanel() + 1;
    SetActivePanel(next < int(object().Children().size()) ? next : 0);
}

void SubPanelGoCanvasSwitcher::LastPanel() {
    // With no active panel this is -2, which leads to the last child like -1 does; `NextPanel`
    // begins at 0 then.
    int last = GetActivePanel() - 1;
    SetActivePanel(last >= 0 ? last : int(object().Children().size()) - 1);
}

void LoginButton::Pressed(const Press&) {
    if (std::exchange(isLocked, true)) return;
    After(0.5f, [this] { isLocked = false; });
    Button_Pressed.Raise();
}

void DragDropSprite::Pressed(const Press& press) {
    grip = object().Position().XY() - press.place;
    Input::ShowPointer(false);
}

void DragDropSprite::Cancelled() { Input::ShowPointer(true); }

void DragDropSprite::Dragged(const Press& press) {
    Rect view = Camera::For(object())->View(), box = p_sprite->Bounds();
    Vec2 way = press.place + grip - object().Position().XY();
    // Limits the way, not the place: with the view's left edge at 0, an offset of 10 and the box's
    // left edge at 50, the sprite may move 40 to the left at most. If the box is too wide for both
    // limits, the right one wins, as it is applied last.
    way.x = std::min(std::max(way.x, view.left + p_screenOffsetLeft - box.left),
                     view.Right() - p_screenOffsetRight - box.Right());
    way.y = std::min(std::max(way.y, view.bottom + p_screenOffsetBottom - box.bottom),
                     view.Top() - p_screenOffsetTop - box.Top());
    object().Position(object().Position() + Vec3(way));
}
