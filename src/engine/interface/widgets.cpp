#include "engine/interface/widgets.h"
#include "engine/drawing/text.h"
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
    if (on && group)
        for (Toggle* other : group->Toggles())
            if (other != this) other->Set(false);
    changed.Raise(on);
    Run(change, on);
}

void Toggle::Clicked(const Press&) {
    if (Works() && !(set && group && !group->mayBeOff)) Set(!set);
}

void Toggle::EveryFrame() {
    Control::EveryFrame();
    if (shown == float(set)) return;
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
    if (IsHeld() && own.width > 0)
        Value(least + (most - least) * (Need<Rectangle>().FromScreen(press.pixels).x - own.left) / own.width);
}

void Slider::ShowValue() {
    float part = most > least ? (value - least) / (most - least) : 0;
    if (Object* knob = Part("knob")) knob->Need<Rectangle>().Anchors({part, 0.5f}, {part, 0.5f});
    if (Object* fill = Part("fill")) fill->Need<Rectangle>().Anchors({0, 0}, {part, 1});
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
    Object* list = Part("list");
    if (!list) return;
    list->Show();
    auto all = list->AllBelow<Button>(Hidden::Included);
    auto named = [](std::string_view name) { return [name](Button* button) { return button->object().name == name; }; };
    auto option = std::ranges::find_if(all, named("option"));
    if (option == all.end()) return;
    Object& model = (*option)->object();
    model.Hide();
    for (Object* old : model.Parent()->Children())
        if (old != &model) DestroyNow(old);
    for (int i = 0; i < int(options.size()); i++) {
        Object& row = Copy(model, model.Parent());
        row.name = options[i];
        if (auto* text = row.GetBelow<Text>(Hidden::Included)) text->Words(options[i]);
        if (Object* mark = row.Child("face/mark")) mark->Show(i == selected);
        row.Get<Button>()->clicked.Add(this, [this, i] { Select(i); });
        row.Show();
    }
    // A press anywhere else closes the list.
    if (auto outside = std::ranges::find_if(all, named("outside")); outside != all.end()) {
        (*outside)->clicked.RemoveAll(this);
        (*outside)->clicked.Add(this, &DropDown::Close);
    }
}
