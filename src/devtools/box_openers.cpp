/*
 * Opens message boxes by hand, so that developers can look at them and at their answers. One
 * component turns the chosen name of a list back into its enum value and shows that box. The other
 * starts a box by the number in currentType and hands its task to TestMessage, which waits for the
 * end before it logs the shared TxMessageBox::Response.
 */
#include "devtools/box_openers.h"
#include "app/message_boxes/tx_message_box.h"
#include "app/settings/build_settings.h"
#include "engine/input/input.h"
#include "engine/log.h"
#include "parents/older_boxes/parental_gate.h"

COMPONENT(VelmorMessageboxTestButton)
COMPONENT(TestCanvasScript)

void VelmorMessageboxTestButton::Started() {
    // The empty entry at index 0 stands for no choice, so the names of the boxes begin at 1.
    dropdown->options.emplace_back();
    for (auto box : EnumValues<VelmorMsgBox::TobixMessageboxes>()) dropdown->options.push_back(EnumName(box));
}

void VelmorMessageboxTestButton::OnShowMessagebox(int selected) {
    if (selected == 0) return;
    auto box = StringToMessagebox(dropdown->options.at(selected));
    MixedRow stories;  // the one box that has nothing to show by itself
    if (box == VelmorMsgBox::SwitchEpisodeNotification) stories = {"The new story", "The former one", 1, 0};
    VelmorMsgBox::Show(box, {}, stories);
    dropdown->Close();
    // Back to the empty entry; should this call the handler again, its check for 0 ends it.
    dropdown->Select(0);
}

VelmorMsgBox::TobixMessageboxes VelmorMessageboxTestButton::StringToMessagebox(const std::string& enumItemName) {
    if (auto box = EnumFromName<VelmorMsgBox::TobixMessageboxes>(enumItemName)) return *box;
    throw std::invalid_argument("Enum not found: " + enumItemName);
}

void TestCanvasScript::OnShow() {
    using Box = TxMessageBox;
    // The pages are of different enum types, hence the generic parameter. A currentType outside 0
    // to 9 shows nothing.
    auto test = [this](auto page) { Start(TestMessage(Box::Show(page))); };
    switch (currentType) {
    case 0: return test(Box::ServerMessages::NoConnection_1);
    case 1: return test(Box::AfterTraining::Email);
    case 2: return test(Box::AfterTest::Email);
    case 3: return test(Box::AppMenu::Email);
    case 4: return test(Box::AddChild::AddChildPossible);
    case 5: return test(Box::AddChild::AddChildImpossible);
    case 6: return test(Box::RateUs::RateUs);
    case 7: return test(Box::MigrateAccount::Instructions);
    case 8: return test(Box::EmailNew::Email);
    case 9: return test(Box::FacebookEmail::FacebookMailQuestion);
    }
}

void TestCanvasScript::OnShowGateway() {
    TxGateway::instance->Show([] { Log("The gate was passed."); });
}

void TestCanvasScript::OnShowLocks() {
    // Without this, an answer left by an earlier box could be logged as the answer to this one.
    TxMessageBox::Response = TxMessageBox::NoResponse;
    Start(TestMessage(VelmorMessagebox::Show("TwoLocks")));
}

Task TestCanvasScript::TestMessage(TaskHandle box) {
    co_await box;
    Log(EnumName(TxMessageBox::Response));
    if (VelmorSettings::IsDebugBuild()) Log("Shut down messageBox system");
}

void TestCanvasScript::EveryFrame() {
    if (VelmorSettings::IsDebugBuild() && Input::WentDown(Key::Mouse1))
        Log("Current response is: {}", EnumName(TxMessageBox::Response));
}
