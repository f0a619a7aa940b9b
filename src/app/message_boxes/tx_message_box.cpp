#include "app/message_boxes/tx_message_box.h"

COMPONENT(TxMessageBoxSetGenericText)

TaskHandle TxMessageBox::ShowPage(const std::string& type, int page) {
    if (!currentMessageBox) {
        std::string box = type.substr(type.rfind(':') + 1);
        currentMessageTask = VelmorMessagebox::Show("tx/messagebox/" + box + "Prefab");
        currentMessageBox = VelmorMessagebox::lastSpawnedMessageboxGameobject;
    }
    currentMessageBox->ShowPanel(currentMessageBox->Panels().at(page));
    return currentMessageTask;
}

TaskHandle TxMessageBox::ShowGenericMessage(const std::string& message, const std::string& title) {
    genericMessageBoxMessage = message;
    genericMessageBoxTitle = title;
    return Show(GenericMessage::Message);
}

void TxMessageBoxSetGenericText::Created() {
    title->Words(TxMessageBox::genericMessageBoxTitle);
    message->Words(TxMessageBox::genericMessageBoxMessage);
}
