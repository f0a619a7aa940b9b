#pragma once
#include "app/message_boxes/message_box.h"
#include "engine/drawing/text.h"

/// Boxes of which only one is open at a time. Each enumeration is a box, "tx/messagebox/AfterTrainingPrefab", and names
/// its pages:
///
///     co_await TxMessageBox::Show(TxMessageBox::AfterTraining::Email);
struct TxMessageBox {
    enum class GenericMessage { Message };
    enum class AfterTraining { Email, Continue, Question, NoConnection };

    /// Who comes while a box is open turns the page of that one, and waits for its end as well.
    template <class Page> static TaskHandle Show(Page page) { return ShowPage(ReadableName(typeid(Page)), int(page)); }
    static TaskHandle ShowGenericMessage(const std::string& message, const std::string& title);

    static inline std::string genericMessageBoxMessage, genericMessageBoxTitle;

private:
    static TaskHandle ShowPage(const std::string& type, int page);

    static inline Ref<VelmorMessageboxCanvas> currentMessageBox;
    static inline TaskHandle currentMessageTask;
};

/// Fills the words of the generic message into its box.
class TxMessageBoxSetGenericText : public Component {
private:
    void Created() override;

    Ref<Text> title, message;

    SCENE_VALUES(TxMessageBoxSetGenericText, Component, title, message)
};
