/*
 * Holds the mark of the parents' test day and runs the greeting they see before and after it. The
 * mark is a flag in TarnukAPI plus an object that outlives scene changes; SetCameFromParentTestDay
 * creates both and GetCameFromParentTestDay removes both. Greet uses that answer to choose between
 * a plain greeting and one opened at its end with a second box on top. The greeting itself moves
 * on to the main menu once children turn out to be known.
 */
#include "parents/parental_info_scene.h"
#include "app/message_boxes/message_box.h"
#include "app/resources/asset_bundle.h"
#include "app/settings/build_settings.h"
#include "backend/account/user.h"
#include "backend/children/subusers.h"
#include "backend/transport/client.h"
#include "engine/data/text.h"
#include "parents/page_view.h"

COMPONENT(ParentalInfoScene)
COMPONENT(VelmorMessageBoxIntroSlides)

bool ParentalInfoScene::isParentDemo() { return TarnukAPI::Instance().isParentDemo; }

// Call it only while no day is running, as OnStartParentDay ensures: a second call would replace
// the reference by which the first object is destroyed.
void ParentalInfoScene::SetCameFromParentTestDay() {
    TarnukAPI::Instance().isParentDemo = true;
    parentDemoObject = &CopyTemplate("ParentTestDay");
    parentDemoObject->KeepAcrossScenes();
}

bool ParentalInfoScene::GetCameFromParentTestDay() {
    // Reads and clears in one step, so only the first call after a day returns true, and later
    // ones leave the object alone.
    if (!std::exchange(TarnukAPI::Instance().isParentDemo, false)) return false;
    Destroy(std::exchange(parentDemoObject, nullptr).Get());
    return true;
}

Task ParentalInfoScene::Greet() {
    bool cameFromTestDay = GetCameFromParentTestDay();
    VelmorMsgBox::Show(VelmorMsgBox::IntroNoSlides);
    if (!cameFromTestDay) co_return;
    // Taken before the wait and before the next Show, after which the last spawned box may be
    // another one.
    Ref<VelmorMessageboxCanvas> greeting = VelmorMessagebox::lastSpawnedMessageboxGameobject;
    co_await NextFrame();
    auto& pages = *greeting->object().GetBelow<SwipePageSnap>(Hidden::Included);
    // Pages count from 0: of 5 pages, this opens number 4.
    pages.SnapToPage(pages.pageCount() - 1);
    VelmorMsgBox::Show(VelmorMsgBox::AfterParentTestDayInfo);
}

// ---- the greeting

void VelmorMessageBoxIntroSlides::Started() {
    const VelmorSettings* build = VelmorSettings::instance();
    if (!build) return;
    const User* account = TarnukAPI::Instance().User.Get();
    text->Words(Fill(text->Words(), {build->version().ToString(), account ? std::to_string(account->id) : "-1"}));
    canvas->Order(-1);
    TarnukAPI::Refreshed.Add(this, &VelmorMessageBoxIntroSlides::LeaveForChildren);
}

/// There are some after all. Who has opened another box meanwhile gets there by it.
void VelmorMessageBoxIntroSlides::LeaveForChildren() {
    auto isOpen = [](const Ref<VelmorMessageboxCanvas>& box) { return bool(box); };
    // Empty references in the list don't count. The one left is the greeting itself, so an open
    // second box keeps the scene where it is.
    bool isAlone = std::ranges::count_if(VelmorMessagebox::activeMessageboxes, isOpen) == 1;
    if (isAlone && !TarnukAPI::Instance().Subusers->Known().empty()) TxAssetBundle::LoadScene("TxMainMenu");
}

Task VelmorMessageBoxIntroSlides::StartKid() {
    Ref<Subusers> children = TarnukAPI::Instance().Subusers;
    if (!children || children->Count() == 0) co_await VelmorMsgBox::Show(VelmorMsgBox::IntroSwitchKid);
    else TxAssetBundle::LoadScene("TxMainMenu");
}
