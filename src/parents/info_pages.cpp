/*
 * Builds the slides of a help topic from templates when it is opened, and switches between them
 * and the main page. `Started` goes straight to a topic if the box was shown with one, and a
 * button on the main page comes through `OnSwitchToSubpanel`; both meet in `SwitchToSubpanel`. How
 * the box was opened is remembered, since it decides whether closing a topic leads back to the
 * main page or out.
 */
#include "parents/info_pages.h"
#include "engine/app.h"
#include "engine/assets/assets.h"
#include "engine/data/numbers.h"
#include "engine/log.h"
#include "engine/net/url.h"
#include "engine/scene/scene_file.h"
#include "parents/page_view.h"
#include <algorithm>

COMPONENT(VelmorMessageBoxInfomenu)
COMPONENT(VelmorMessageBoxInfoSubMenuZendeskScript)

static std::string NameOfTopic(int topic) {
    // The enumerator's name is part of the template's name, so renaming one means renaming its
    // slides. An unknown number is returned as digits.
    for (auto known : EnumValues<VelmorMessageBoxInfomenu::InfoSubpages>())
        if (known == topic) return EnumName(known);
    return std::to_string(topic);
}

void VelmorMessageBoxInfomenu::Started() {
    const MixedRow& told = msgBox->parametersFromMessageboxShow;
    // Parameters may be missing or of another type. Without a topic the box stays on its main
    // page; without a slide it opens the first.
    auto isNumber = [&](size_t index) { return index < told.size() && told[index].Is<int>(); };
    cameFromContextsensitiveButton = isNumber(0);
    if (!cameFromContextsensitiveButton) return;
    SwitchToSubpanel(NameOfTopic(told[0].As<int>()), isNumber(1) ? told[1].As<int>() : 0);
}

void VelmorMessageBoxInfomenu::OnSwitchToSubpanel(int topic) { SwitchToSubpanel(NameOfTopic(topic), 0); }

void VelmorMessageBoxInfomenu::SwitchToSubpanel(const std::string& topic, int slide) {
    DeleteOldSubslideContent();
    auto nameOfSlide = [&](int number) { return "tx/info/" + topic + TwoDigits(number); };
    if (!SceneFile::HasTemplate(nameOfSlide(1))) {
        LogError("SUBPAGE PREFAB NOT FOUND");
        return msgBox->ShowPanel(overviewPanel.Get());
    }
    Object& content = activeSubpageSlideContent->object();
    // Runs from 01 to the first missing number. A slide that hid itself while being copied is
    // destroyed at once, so that it doesn't become an empty page.
    for (int number = 1; SceneFile::HasTemplate(nameOfSlide(number)); number++)
        if (Object& slide = CopyTemplate(nameOfSlide(number), &content); !slide.IsShown()) DestroyNow(&slide);
    Copy(*activeSubpageLastSlide, &content).Show();

    // Only now are all slides in place, the closing one included, so the size has to be adjusted
    // here and before snapping to a page.
    activeSubpagePanelSwiper->AdjustContentSize();
    activeSubpagePanelSwiper->SnapToPageAndSetScrollSpeed(0, 0);
    if (cameFromContextsensitiveButton) Start(WaitFrameAndScrollToPage(slide));
    msgBox->ShowPanel(activeSubpagePanel.Get());
}

/// By then the slides are laid out.
Task VelmorMessageBoxInfomenu::WaitFrameAndScrollToPage(int slide) {
    co_await NextFrame();
    // Slides count from 0, and a number too high leads to the last: of five pages, both 4 and 9
    // show the fifth.
    if (int slides = activeSubpagePanelSwiper->pageCount(); slides > 0)
        activeSubpagePanelSwiper->SnapToPageAndSetScrollSpeed(std::clamp(slide, 0, slides - 1), 0);
}

/// Only the pictures of one topic stay in memory.
void VelmorMessageBoxInfomenu::DeleteOldSubslideContent() {
    Object& content = activeSubpageSlideContent->object();
    // With nothing to delete, the trimming of the assets is spared as well.
    if (content.Children().empty()) return;
    while (!content.Children().empty()) DestroyNow(content.Child(0));
    Assets::Trim();
}

void VelmorMessageBoxInfomenu::OnCloseButton() {
    // The panel's group tells which page is open: it is interactable while a topic is shown.
    bool showsTopic = activeSubpagePanel->Group().interactable;
    if (showsTopic && !cameFromContextsensitiveButton) return msgBox->ShowPanel(overviewPanel.Get());
    DeleteOldSubslideContent();
    msgBox->OnEndMessageBox();
}

void VelmorMessageBoxInfoSubMenuZendeskScript::Clicked(const Press& press) {
    if (Need<Text>().LinkAt(Need<Rectangle>().FromScreen(press.pixels)) == "emailLink")
        App::OpenAddress("mailto:" + email + "?subject=" + UrlEscapeSpaces(subject));
}
