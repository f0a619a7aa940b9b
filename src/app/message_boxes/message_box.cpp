/*
 * Opens message boxes as copies of templates, stacks them and fades them in and out. `Show` puts a
 * copy above the boxes already open and returns a task that lasts until the box is gone or its
 * cancel condition holds. The box makes its content invisible when created and fades it in once
 * started. Buttons only store an answer or turn a page until `EndMessageBox` publishes the answer,
 * fades everything out and destroys the box. Callers read the shared `response` after their wait.
 */
#include "app/message_boxes/message_box.h"
#include "engine/animation/character.h"
#include "engine/input/input.h"
#include "engine/log.h"
#include "engine/scene/scene_file.h"
#include "engine/tweens/tween.h"
#include <algorithm>

COMPONENT(VelmorMessagebox)
COMPONENT(VelmorMessageboxCanvas)
COMPONENT(VelmorMessageboxPanel)

static constexpr float pageTime = 0.33f, backgroundTime = 0.5f;

TaskHandle VelmorMsgBox::Show(TobixMessageboxes box, std::function<bool()> additionalCancelCondition,
                              MixedRow forwardedParameters) {
    // The enumerator's name is the template's name: `GradeSelector` opens
    // "tx/boxes/GradeSelector".
    std::string name = EnumName(box);
    if (SceneFile::HasTemplate("tx/boxes/" + name))
        return VelmorMessagebox::Show("tx/boxes/" + name, std::move(additionalCancelCondition),
                                      std::move(forwardedParameters));
    LogError("Could not load box({}) from assetbundle:resourcestx", name);
    // Cleared so that the caller doesn't take the answer of an earlier box for this one's.
    VelmorMessagebox::response = VelmorMessagebox::None;
    return {};  // there is nothing to wait for
}

TaskHandle VelmorMessagebox::Show(const std::string& templateName, std::function<bool()> additionalCancelCondition,
                                  MixedRow forwardedParameters) {
    std::string name = templateName.substr(templateName.rfind('/') + 1);
    auto& box = CopyTemplate(templateName).Need<VelmorMessageboxCanvas>();
    OnShowMessagebox.Raise(name);
    // References to destroyed boxes are empty by now and must go before the loop below
    // dereferences the rest.
    std::erase_if(activeMessageboxes, [](auto& each) { return !each; });
    response = None;
    box.object().name = "(VelmorMessageBox) " + name;
    box.object().RunWithoutTimeScale();
    // The new box goes 10 above the highest open one: with boxes at 10 and 20 it gets 30, with
    // none open it gets 10.
    int highest = 0;
    for (auto& each : activeMessageboxes) highest = std::max(highest, each->MyCanvas().Order());
    box.MyCanvas().Order(highest + baseSortingOrder);
    box.parametersFromMessageboxShow = std::move(forwardedParameters);
    activeMessageboxes.push_back(&box);
    lastSpawnedMessageboxGameobject = &box;
    return instance().Start(instance().WaitForMessageBoxToComplete(&box, std::move(additionalCancelCondition)));
}

Task VelmorMessagebox::WaitForMessageBoxToComplete(Ref<VelmorMessageboxCanvas> box, std::function<bool()> condition) {
    while (box) {
        // The condition is asked before each wait. Once it holds, the task ends right after
        // closing the box, while that may still be fading out.
        if (condition && condition()) {
            box->EndMessageBox(backgroundTime);
            co_return;
        }
        co_await NextFrame();
    }
}

// ---- a box

/// What lies below a box gets no input.
void VelmorMessageboxCanvas::Enabled() { Input::Hold(*this); }
void VelmorMessageboxCanvas::Disabled() { Input::LetGo(*this); }

void VelmorMessageboxCanvas::Started() {
    // Set before `ShowPanel` is called below, which would otherwise only note the page and show
    // nothing.
    hasStarted = true;
    Tweens::ReplaceBelow(object());
    if (doFadeBg && fadeOutBg) Tween(FadeTo(*fadeOutBg, dimness), {.time = backgroundTime, .ease = Ease::Linear});
    // Pages that the template keeps hidden are shown too, because turning pages changes only
    // opacity and input.
    for (VelmorMessageboxPanel* page : Panels()) page->object().Show();
    ShowPanel(startingPanel.Get(), true);
}

/// A box that a task opens is drawn once before it starts.
void VelmorMessageboxCanvas::Created() {
    if (doFadeBg && fadeOutBg) {
        // The template's alpha is saved before it is set to 0, as `Started` fades back up to it.
        dimness = fadeOutBg->Alpha();
        fadeOutBg->Alpha(0);
        fadeOutBg->takesPresses = true;
    }
    for (VelmorMessageboxPanel* page : Panels()) page->Group().Opacity(0);
    // This fills `besidePages`, so it has to come before the loop that makes them invisible.
    FindWhatStandsBeside();
    for (auto& group : besidePages) group->Opacity(0);
}

// Collects the visible children that are neither the background, which has its own fade, nor a
// page. One without a `CanvasGroup` gets one, since opacity is set through it.
void VelmorMessageboxCanvas::FindWhatStandsBeside() {
    for (Object* each : object().Children()) {
        bool isBackground = fadeOutBg && each == &fadeOutBg->object();
        if (isBackground || !each->IsShown() || !each->Get<Rectangle>() || each->Get<VelmorMessageboxPanel>()) continue;
        auto* group = each->Get<CanvasGroup>();
        besidePages.emplace_back(group ? group : &each->Add<CanvasGroup>());
    }
}

std::vector<VelmorMessageboxPanel*> VelmorMessageboxCanvas::Panels() const {
    return object().AllBelow<VelmorMessageboxPanel>(Hidden::Included);
}

/// Without a page all of them go.
void VelmorMessageboxCanvas::ShowPanel(VelmorMessageboxPanel* chosen, bool isForstDefaultPage) {
    // Before the start the page is only remembered, so a call right after `Show` chooses the page
    // the box begins with.
    if (!hasStarted) return void(startingPanel = chosen);
    for (VelmorMessageboxPanel* page : Panels()) {
        CanvasGroup& group = page->Group();
        // The other pages are still there at opacity 0, so they must stop taking presses at once,
        // without waiting for the fade.
        group.interactable = group.takesPresses = page == chosen;
        Tween(FadeTo(group, page == chosen ? 1 : 0), {.time = pageTime, .ease = Ease::Linear});
    }
    for (auto& group : besidePages)
        if (group) Tween(FadeTo(*group, chosen ? 1 : 0), {.time = pageTime, .ease = Ease::Linear});
    if (!chosen) return;
    for (auto* figure : chosen->object().AllBelow<Character>()) {  // who is glad or sad begins so with the page
        figure->object().Hide();
        figure->object().Show();
    }
    // The page a box begins with is not reported as a switch.
    if (!isForstDefaultPage) OnSwitchPanel.Raise(chosen->object().name);
}

// The box keeps its own copy because the shared one may change while another box is answered or
// opened.
void VelmorMessageboxCanvas::Answer(ResponseType answer) { response = VelmorMessagebox::response = answer; }

void VelmorMessageboxCanvas::EndMessageBox(float timerToDestruction) {
    // A second call, from another button or the cancel condition, does nothing, so the close event
    // is raised once per box.
    if (std::exchange(closes, true)) return;
    // Puts this box's answer back in the shared place, which another box may have overwritten
    // meanwhile.
    VelmorMessagebox::response = response;
    OnCloseMessagebox.Raise(object().name);
    if (!hasStarted) return Destroy(&object());  // nobody has seen it yet

    // With pages the box goes after 0.33 s whatever time was passed; without pages the passed time
    // counts, such as 0.5 s from `OnEndMessageBox`.
    float time = Panels().empty() ? timerToDestruction : pageTime;
    ShowPanel(nullptr);
    if (doFadeBg && fadeOutBg && timerToDestruction > 0)
        Tween(FadeTo(*fadeOutBg, 0), {.time = time, .ease = Ease::Linear});
    DestroyAfter(&object(), time);
}
