/*
 * Keeps one box of this kind open and lets later calls turn its page. The first call opens it
 * through `VelmorMessagebox` and starts a shared task, which every caller gets until the box is
 * gone or `SetTrigger` is called. Generic messages pass their words through static strings that
 * the new box reads.
 */
#include "app/message_boxes/tx_message_box.h"
#include "app/settings/build_settings.h"
#include "engine/log.h"
#include "engine/scene/scene_file.h"

COMPONENT(TxMessageBoxSetGenericText)

TaskHandle TxMessageBox::ShowPage(const std::string& type, int page, const std::string& pageName) {
    if (!currentMessageBox) {
        Response = NoResponse;
        // "TxMessageBox::AfterTraining" gives the kind "AfterTraining" and the template
        // "tx/messagebox/AfterTrainingPrefab".
        std::string kind = type.substr(type.rfind(':') + 1), name = "tx/messagebox/" + kind + "Prefab";
        if (VelmorSettings::IsDebugBuild()) Log("Instantiating: {}.{}", kind, pageName);
        if (!SceneFile::HasTemplate(name)) {
            LogError("RESOURCE UNAVAILABLE: {}", name);
            return {};
        }
        VelmorMessagebox::Show(name);
        currentMessageBox = VelmorMessagebox::lastSpawnedMessageboxGameobject;
        currentMessageTask = VelmorMessagebox::instance().Start(WaitForTrigger(currentMessageBox));
    }
    // The enumerator's value is the page's index in tree order, so both orders must match; `at`
    // throws for a page the box lacks. A box just opened takes it as its starting page.
    currentMessageBox->ShowPanel(currentMessageBox->Panels().at(page));
    return currentMessageTask;
}

Task TxMessageBox::WaitForTrigger(Ref<VelmorMessageboxCanvas> box) {
    trigger = true;
    while (trigger && box) co_await NextFrame();
    if (box) currentMessageBox = nullptr;  // one that is gone may have its successor already
}

// Answers at once and leaves an open box as it is.
TaskHandle TxMessageBox::Show(ParentalGate) {
    Response = Positive;
    return {};
}

TaskHandle TxMessageBox::ShowGenericMessage(const std::string& message, const std::string& title) {
    // The words are set before the box is opened, because its component copies them on creation.
    genericMessageBoxMessage = message;
    genericMessageBoxTitle = title;
    return Show(GenericMessage::Message);
}

void TxMessageBoxSetGenericText::Created() {
    title->Words(TxMessageBox::genericMessageBoxTitle);
    message->Words(TxMessageBox::genericMessageBoxMessage);
}
