/*
 * Runs the login box of a school's device as one loop. The button handlers only set flags; Serve
 * picks them up frame by frame and waits for each login to finish, so two never overlap. A PIN
 * leads through LogInByPin to Welcome, which makes the child active, and only then can the start
 * button begin a day. Two static members carry the child and its coins across the day to the next
 * instance of the box, which shows the difference.
 */
#include "parents/school/pin_box.h"
#include "app/resources/resource.h"
#include "app/scenes/scene_loader.h"
#include "app/settings/build_settings.h"
#include "app/texts/texts.h"
#include "backend/children/child_rules.h"
#include "backend/transport/client.h"
#include "engine/data/text.h"
#include "engine/input/input.h"
#include "framework/keyboards/digit_keys.h"
#include "parents/account/account_steps.h"
#include "parents/app_menu.h"
#include "parents/class_question.h"
#include "parents/settings_boxes.h"

COMPONENT(VelmorMessageBoxSchoolPin)

namespace {

void FillIn(Text& text, std::int64_t number) { text.Words(Fill(text.Words(), {std::to_string(number)})); }

bool IsLongEnough(const InputField& field) { return Characters(field.Words()).size() > 3; }

// An empty entry never passes, even if the build has no code set.
bool IsAccessCode(const std::string& pin) { return !pin.empty() && pin == VelmorSettings::instance()->accessCode; }

// Null for an empty PIN, so children without one can't be matched by it. If two children share a
// PIN, the first in the list wins.
Subuser* FirstChildWith(const std::string& pin) {
    std::vector<Subuser*> children = TarnukAPI::Instance().Subusers->Known();
    auto first = std::ranges::find_if(children, [&](Subuser* child) { return Trim(child->pin) == pin; });
    return pin.empty() || first == children.end() ? nullptr : *first;
}

}  // namespace

void VelmorMessageBoxSchoolPin::OpenChoiceOfGames() {
    lastPinWasAccessCode = true;
    TarnukAPI::Instance().Subusers->SelectFakeSubuser();
    TxAssetBundle::LoadScene("TherapistMenu");
}

void VelmorMessageBoxSchoolPin::Started() {
    FillIn(*textUserIdHint, TarnukAPI::Instance().User->id);
    FillIn(*textUserIdHint2, TarnukAPI::Instance().User->id);
    textVersion->Words("\n<nobr><b>" + TextOf("1074") + ":</b> " + VelmorSettings::instance()->version().ToString() +
                       "</nobr>");
    // Kept before Welcome overwrites the text: once a number has replaced the placeholder, the
    // next child's coins would have no place to go.
    kidGoldTextPlaceholder = textPreStartGold->Words();
    if (auto* menu = AppMenu::IfThere()) menu->ShowTab(false);  // it couldn't be pressed below the door
    ShowWhatWasEarned();
    Start(Serve());
}

void VelmorMessageBoxSchoolPin::ShowWhatWasEarned() {
    // Both values are reset as they are read, so the result shows once. With 120 coins before and
    // 150 now, it says 30 earned and 150 in total.
    Ref<Subuser> child = std::exchange(afterTrainingStartedUser, nullptr);
    int before = std::exchange(afterTrainingGoldBefore, -1);
    if (!child) return;
    FillIn(*textPostGoldEarned, child->gold - before);
    FillIn(*textPostGoldTotal, child->gold);
    Show(panelPostGameKidInfo);
}

Task VelmorMessageBoxSchoolPin::Serve() {
    while (true) {
        co_await NextFrame();
        // Set anew in each round, which also turns the buttons on again after a login that
        // switched them off.
        buttonPinLogin->interactable = IsLongEnough(*inputPin);
        buttonPasswordLogin->interactable = IsLongEnough(*inputPassword);
        // Clears the click as it is taken. If both logins were clicked, the password's flag stays
        // set and is served in a later round.
        if (std::exchange(clickedPinLogin, false)) {
            std::string pin = Trim(inputPin->Words());
            // Compared before any child's PIN and without a request. It ends the loop, as the
            // scene is about to change.
            if (IsAccessCode(pin)) co_return OpenChoiceOfGames();
            // Started as a task of its own, since both the waiting display and this loop need its
            // handle.
            TaskHandle login = Start(LogInByPin(pin));
            account::ShowWhileRunning(*this, login);
            co_await login;
        } else if (std::exchange(clickedPasswordLogin, false)) {
            TaskHandle login = Start(LogInByPassword());
            account::ShowWhileRunning(*this, login);
            co_await login;
        } else if (Subuser* child = Subusers::ActiveChild(); std::exchange(clickedStartDay, false) && child) {
            afterTrainingStartedUser = child;
            // Must be read before the day, in which the child's coins can change.
            afterTrainingGoldBefore = child->gold;
            co_await AskForClassAndStartDay(child);
            co_return;
        }
        if (inputPin->Works()) ReadKeys();
    }
}

// ---- a child

/// The PIN is typed without a tap on its field, which would bring a tablet's own keyboard.
void VelmorMessageBoxSchoolPin::ReadKeys() {
    if (EnterKeyDown(this)) buttonPinLogin->Click();
    // Enter above works either way. While the field has the focus it takes the digits itself, and
    // reading them here too would enter them twice.
    if (inputPin->IsTyping()) return;
    for (const InputEvent& stroke : Input::Strokes(this)) {
        if (stroke.kind != InputEvent::KeyDown) continue;
        if (auto digit = DigitOn(stroke.key)) OnDigit(*digit);
        if (stroke.key == Key::Backspace) OnErase();
    }
}

void VelmorMessageBoxSchoolPin::OnDigit(int digit) {
    // Digits take one byte each, so for a typed PIN size() equals the number of characters.
    if (int(inputPin->Words().size()) < inputPin->greatestLength)
        inputPin->Words(inputPin->Words() + std::to_string(digit));
}

void VelmorMessageBoxSchoolPin::OnErase() {
    // Cuts a whole character, which in UTF-8 may be several bytes. An empty field stays as it is.
    std::u32string typed = Characters(inputPin->Words());
    if (!typed.empty()) inputPin->Words(Utf8(typed.substr(0, typed.size() - 1)));
}

// The PIN comes by value because the task still needs it after its wait.
Task VelmorMessageBoxSchoolPin::LogInByPin(std::string pin) {
    // Stays off until the login ends, as Serve, which would turn it on, is waiting for this task.
    buttonPinLogin->interactable = false;
    TarnukAPI& client = TarnukAPI::Instance();
    // Whoever was active before is dropped first, so a failed login leaves nobody for whom a day
    // could start.
    client.Subusers->UnselectActive();
    bool knowsAll = co_await client.Subusers->Load();
    Subuser* child = FirstChildWith(pin);
    // If loading failed, a child known from before still gets in. Only a PIN that matches nobody
    // is unclear then: it is reported as a missing connection, not as wrong, and stays in the
    // field.
    if (!child && !knowsAll) co_return Show(panelNoConnection);
    inputPin->Words("");
    if (child) Welcome(*child);
    else Show(panelPinWrong);
}

void VelmorMessageBoxSchoolPin::Welcome(Subuser& child) {
    TarnukAPI::Instance().Subusers->SelectActive(child);
    preStartKidIcon->Show(TxResource::LoadUserIconSprite(child.icon));
    textPreStartKidName->Words(child.name);
    // Filled from the kept template, not from the text on the screen, which may hold the last
    // child's coins.
    textPreStartGold->Words(Fill(kidGoldTextPlaceholder, {std::to_string(child.gold)}));
    Show(panelPreStartKidInfo);
}

void VelmorMessageBoxSchoolPin::OnSetLanguage(int languageId) {
    // Every id other than 1 gets the voice "UA", while the id itself picks the texts.
    ChooseLanguage(languageId, languageId == 1 ? "DE" : "UA");
    textLangDesc->Words(TextOf("school_language"));
}

void VelmorMessageBoxSchoolPin::OnLanguageChosen() { TxSceneLoader::LoadMainMenu(); }

// ---- the teacher

Task VelmorMessageBoxSchoolPin::LogInByPassword() {
    buttonPasswordLogin->interactable = false;
    textPasswordHint->Words("");
    TarnukAPI& client = TarnukAPI::Instance();
    co_await client.User->Load();  // its address may have changed
    if (co_await client.CheckPassword(inputPassword->Words())) {
        // Undoes what Started did to the menu's tab.
        if (auto* menu = AppMenu::IfThere()) menu->ShowTab(true);
        co_return Need<VelmorMessageboxCanvas>().OnEndMessageBox();
    }
    bool isWrong = !account::HadNoAnswer();
    // Only a refused password is cleared; without an answer it can be sent again as it is.
    if (isWrong) inputPassword->Words("");
    textPasswordHint->Words(TextOf(isWrong ? "school_wrong_password" : "account_no_answer"));
}
