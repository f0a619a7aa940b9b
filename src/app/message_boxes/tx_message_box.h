#pragma once
#include "app/message_boxes/message_box.h"
#include "engine/drawing/text.h"

/// Boxes of which only one is open at a time. Each enumeration is a box, "tx/messagebox/AfterTrainingPrefab", and names
/// its pages:
///
///     co_await TxMessageBox::Show(TxMessageBox::EmailNew::Email);
///     if (TxMessageBox::Response == TxMessageBox::Negative) ...
struct TxMessageBox {
    enum class ServerMessages { NoConnection_1, NoConnection_1_gray, NoConnection_3 };
    enum class GenericMessage { Message };
    enum class FacebookEmail { FacebookMailQuestion };
    enum class EmailNew { Email, Confirmation, Thanks, NoConnection, EmailInvalid };
    enum class AfterTraining { Email, Continue, Question, NoConnection };
    enum class AfterTest { Email, Continue, Question, NoConnection };
    enum class AppMenu { Email, ConfirmationDashBoard, Thanks, NoConnection, EmailInvalid };
    enum class AddChild { AddChildPossible, AddChildImpossible };
    enum class RateUs { RateUs };
    enum class MigrateAccount {
        Instructions,
        EnterLogin,
        StartLoginProgress,
        NoConnection,
        LoginProcessComplete,
        LoginProcessFailed
    };
    enum class ParentalGate { Lock };  // no box: it lets everybody pass

    enum ResponseType { NoResponse, Positive, Negative, Ok };
    static inline ResponseType Response = NoResponse;  // of the box that is open, or was last

    /// Who comes while a box is open turns the page of that one, and waits for its end as well.
    template <class Page> static TaskHandle Show(Page page) {
        return ShowPage(ReadableName(typeid(Page)), int(page), EnumName(page));
    }
    static TaskHandle Show(ParentalGate);
    static TaskHandle ShowGenericMessage(const std::string& message, const std::string& title);
    static void SetTrigger() { trigger = false; }  // who waits goes on, even if the box stays

    static inline std::string genericMessageBoxMessage, genericMessageBoxTitle;

private:
    static TaskHandle ShowPage(const std::string& type, int page, const std::string& pageName);
    static Task WaitForTrigger(Ref<VelmorMessageboxCanvas> box);

    static inline Ref<VelmorMessageboxCanvas> currentMessageBox;
    static inline TaskHandle currentMessageTask;
    static inline bool trigger = false;  // the box holds those who wait
};
BOOST_DESCRIBE_ENUM(TxMessageBox::ServerMessages, NoConnection_1, NoConnection_1_gray, NoConnection_3)
BOOST_DESCRIBE_ENUM(TxMessageBox::GenericMessage, Message)
BOOST_DESCRIBE_ENUM(TxMessageBox::FacebookEmail, FacebookMailQuestion)
BOOST_DESCRIBE_ENUM(TxMessageBox::EmailNew, Email, Confirmation, Thanks, NoConnection, EmailInvalid)
BOOST_DESCRIBE_ENUM(TxMessageBox::AfterTraining, Email, Continue, Question, NoConnection)
BOOST_DESCRIBE_ENUM(TxMessageBox::AfterTest, Email, Continue, Question, NoConnection)
BOOST_DESCRIBE_ENUM(TxMessageBox::AppMenu, Email, ConfirmationDashBoard, Thanks, NoConnection, EmailInvalid)
BOOST_DESCRIBE_ENUM(TxMessageBox::AddChild, AddChildPossible, AddChildImpossible)
BOOST_DESCRIBE_ENUM(TxMessageBox::RateUs, RateUs)
BOOST_DESCRIBE_ENUM(TxMessageBox::MigrateAccount, Instructions, EnterLogin, StartLoginProgress, NoConnection,
                    LoginProcessComplete, LoginProcessFailed)
BOOST_DESCRIBE_ENUM(TxMessageBox::ResponseType, NoResponse, Positive, Negative, Ok)

/// Fills the words of the generic message into its box.
class TxMessageBoxSetGenericText : public Component {
private:
    void Created() override;

    Ref<Text> title, message;

    SCENE_VALUES(TxMessageBoxSetGenericText, Component, title, message)
};
