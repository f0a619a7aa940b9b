/*
 * Turns presses into values for buttons, toggles, sliders and drop-downs. A tap or drag leads to a
 * setter, which returns early if nothing changes; otherwise it stores the value, updates the parts
 * that show it, raises the event and runs the actions from scene data. Toggles differ in that
 * their look follows over the next frames.
 */
#include "engine/interface/widgets.h"
#include "engine/drawing/text.h"
#include "engine/interface/layout.h"
#include "engine/scene/scenes.h"
#include <algorithm>
#include <cmath>

COMPONENT(Button)
COMPONENT(Toggle)
COMPONENT(ToggleGroup)
COMPONENT(Slider)
COMPONENT(DropDown)

void Button::Click() {
    if (!Works()) return;
    clicked.Raise();
    Run(click);
}

// ---- toggles

void Toggle::Created() {
    Control::Created();
    shown = set;
    ShowState();
}

void Toggle::Set(bool on) {
    if (on == set) return;
    set = on;
    // `set` is already true here, and the others are set to false, which skips this branch, so the
    // calls go no deeper. Listeners of the others hear of it before those of this one.
    if (on && group)
        for (Toggle* other : group->Toggles())
            if (other != this) other->Set(false);
    changed.Raise(on);
    Run(change, on);
}

void Toggle::Clicked(const Press&) {
    // In a group a tap cannot switch off the toggle that is on; code can, through `Set`.
    if (Works() && !(set && group)) Set(!set);
}

void Toggle::EveryFrame() {
    Control::EveryFrame();
    if (shown == float(set)) return;
    // A full fade takes an eighth of a second. The clamp lands exactly on 0 or 1, which is what
    // lets the comparison above end it.
    shown = std::clamp(shown + (set ? 8 : -8) * FrameTime(), 0.0f, 1.0f);
    ShowState();
}

void Toggle::ShowState() {
    Object* on = Part("on");
    if (!on) return;
    on->Show(shown > 0);
    auto* opacity = on->Get<CanvasGroup>();
    (opacity ? *opacity : on->Add<CanvasGroup>()).Opacity(shown);
}

std::vector<Toggle*> ToggleGroup::Toggles() const {
    std::vector<Toggle*> toggles = Scenes::All<Toggle>(Hidden::Included);
    std::erase_if(toggles, [this](Toggle* toggle) { return toggle->group != this; });
    return toggles;
}

Toggle* ToggleGroup::Active() const {
    for (Toggle* toggle : Toggles())
        if (toggle->IsSet() && toggle->IsActive()) return toggle;
    return nullptr;
}

// ---- sliders

void Slider::Created() {
    Control::Created();
    ShowValue();
}

void Slider::Value(float wanted) {
    if (whole) wanted = std::round(wanted);
    wanted = std::clamp(wanted, least, most);
    if (wanted == value) return;
    value = wanted;
    ShowValue();
    changed.Raise(value);
    Run(change, double(value));
}

void Slider::Pressed(const Press& press) {
    Control::Pressed(press);
    Follow(press);
}

void Slider::Follow(const Press& press) {
    Rect own = Need<Rectangle>().Local();
    // With `own` from -100 to 100 and a range of 0 to 100, a finger at 50 gives 100 * 150 / 200 =
    // 75. Beyond the ends `Value` clamps it.
    if (IsHeldBy(press) && own.width > 0)
        Value(least + (most - least) * (Need<Rectangle>().FromScreen(press.pixels).x - own.left) / own.width);
}

void Slider::ShowValue() {
    // An empty range counts as 0, which avoids a division by zero.
    float part = most > least ? (value - least) / (most - least) : 0;
    auto anchor = [part](Object* object, bool stretches) {
        if (!object) return;
        auto& rectangle = object->Need<Rectangle>();
        // The knob gets both horizontal anchors at `part`, the fill spans from 0 to it; the
        // vertical anchors stay.
        rectangle.Anchors({stretches ? 0 : part, rectangle.AnchorLow().y}, {part, rectangle.AnchorHigh().y});
    };
    anchor(Part("knob"), false);
    anchor(Part("fill"), true);
}

// ---- drop-downs

void DropDown::Created() {
    Control::Created();
    if (Object* list = Part("list")) list->Hide();
    ShowChoice();
}

void DropDown::ShowChoice() {
    Object* label = Part("label");
    if (auto* text = label ? label->Get<Text>() : nullptr)
        text->Words(selected >= 0 && selected < int(options.size()) ? options[selected] : "");
}

void DropDown::Select(int index) {
    // Comes first so that choosing the same option again also closes the list. The list is only
    // hidden, so the row whose click led here still exists; rows are destroyed at the next
    // opening.
    Close();
    if (index == selected) return;
    selected = index;
    ShowChoice();
    changed.Raise(index);
    Run(change, double(index));
}

bool DropDown::IsOpen() const {
    Object* list = Part("list");
    return list && list->IsShown();
}

void DropDown::Clicked(const Press&) {
    if (Works()) IsOpen() ? Close() : Open();
}

void DropDown::Close() {
    if (Object* list = Part("list")) list->Hide();
}

void DropDown::Open() {
    Object *list = Part("list"), *content = Part("content");
    if (!list || !content) return;
    for (Object* old : content->Children()) DestroyNow(old);
    for (int i = 0; i < int(options.size()); i++) {
        Object& option = CopyTemplate(row, content);
        option.name = options[i];
        if (auto* text = option.GetBelow<Text>(Hidden::Included)) text->Words(options[i]);
        if (Object* mark = option.Child("mark")) mark->Show(i == selected);
        option.Need<Button>().clicked.Add(this, [this, i] { Select(i); });
    }
    list->Show();
    FitList(list->Need<Rectangle>(), content->Need<Rectangle>());
    // A press anywhere else closes the list.
    if (Object* outside = Part("outside")) {
        // The button outlives each opening, so without this every `Open` would add one more call
        // to `Close`.
        outside->Need<Button>().clicked.RemoveAll(this);
        outside->Need<Button>().clicked.Add(this, &DropDown::Close);
    }
}

/// As high as its options, but not higher than it was made; below the control, or above it where the screen ends.
void DropDown::FitList(Rectangle& list, Rectangle& content) {
    // Remembered at the first opening, because the height is overwritten below and could otherwise
    // never grow back.
    if (greatestHeight == 0) greatestHeight = list.Size().y;
    // What the list has around the parent of its content. With a rim of 10, options of 150 and a
    // greatest height of 300 the list becomes 160 high.
    float rim = list.Size().y - content.object().Parent()->Need<Rectangle>().Size().y;
    if (auto* layout = content.Get<Layout>()) list.Height(std::min(greatestHeight, layout->Preferred().y + rim));

    auto& own = Need<Rectangle>();
    float gap = std::abs(list.Anchored().y);
    // Screen places count from the lower left, so a lower edge below 0 would be cut off.
    bool above = own.ToScreen({0, own.Local().bottom - gap - list.Size().y}).y < 0;
    float side = above;
    list.Anchors({0, side}, {1, side});
    // Above, the list's lower edge hangs on the control's upper edge (anchor 1, pivot 0); below,
    // it is the reverse. The gap loses its sign earlier because the list may have been above last
    // time.
    list.Pivot({0.5f, 1 - side});
    list.Anchored({0, above ? gap : -gap});
}
