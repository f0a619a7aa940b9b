/*
 * Leads a child through the pages of the book and makes an account from the answers. EveryFrame
 * frees the check mark once the current page has an answer; the check mark calls
 * CreateSubuserRoutine, which picks the next page, and TurnTo changes the pages and createStep. On
 * Creating it starts CreateSubuser, which waits for the answer to its request and then lets the
 * scene go on through csTools. Reminders run as repeated calls, of which Ask keeps one at a time.
 */
#include "story/kid_create.h"
#include "app/sound/voice.h"
#include "backend/children/child_name.h"
#include "backend/children/child_rules.h"
#include "backend/transport/client.h"
#include "engine/log.h"
#include "engine/tweens/tween.h"
#include "flow/game_manager.h"
#include "flow/start_kid_day.h"
#include "flow/story_manager.h"
#include "framework/keyboards/digit_keys.h"

COMPONENT(CS_KidCreate)
COMPONENT(KidCreatePlayer)

void CS_KidCreate::Created() {
    // nameCanvas is left out because createStep starts at Name: it has to be there when the book
    // opens.
    for (auto& group : {createKidCanvas, genderCanvas, classCanvas}) {
        group->Opacity(0);
        group->interactable = group->takesPresses = false;
    }
    trouble->Hide();
}

void CS_KidCreate::Fade(CanvasGroup& group, bool in) {
    // Touch changes at once while the opacity takes a second, so a page on its way out no longer
    // takes a tap.
    group.interactable = group.takesPresses = in;
    Tween(FadeTo(group, in ? 1 : 0), {.time = 1});
}

/// When the page before has gone. It takes no touch until it can be seen in full.
static void BringPage(CanvasGroup& page) {
    // The delay equals the second that Fade takes, so the new page can be touched two seconds
    // after the turn.
    Tween(FadeTo(page, 1), {.time = 1, .delay = 1, .onEnd = [&page] { page.interactable = page.takesPresses = true; }});
}

/// Says what to do, and says it again as long as nothing happens.
void CS_KidCreate::Ask(const std::string& clip, float after) {
    // Without this the former question would go on repeating beside the new one.
    CancelCalls();
    Repeat(after, 20, [clip] { LocalizationManager::Play("tx/cutscenes/" + clip, 1); });
}

// ---- the steps

void CS_KidCreate::OpenBook() {
    Subuser* child = TarnukAPI::Instance().isParentDemo ? &TarnukApiExtensions::fakeSubuser() : Subusers::ActiveChild();
    if (!child) {
        Fade(*createKidCanvas, true);
        Ask("ask_name", 10);
        // Has to come after Ask, whose CancelCalls would drop this call, too.
        After(1, [this] { nameInput->Activate(); });
        return;
    }
    nameInput->Words(child->name);
    inputOk->object().Hide();
    // Only the opacity changes here: the canvas stays closed to touch, so IsOpen() is false and
    // KidCreatePlayer leaves the book alone.
    Tween(FadeTo(*createKidCanvas, 1), {.time = 1});
    After(3, [this] { csTools->Trigger_MouseDown(); });
}

void CS_KidCreate::CloseBook() { Fade(*createKidCanvas, false); }

void CS_KidCreate::StartFirstDay() {
    if (!Subusers::ActiveChild()) TarnukAPI::Instance().Subusers->SelectFakeSubuser();  // parents who look at it
    TxTobixStoryManager::SetLastPickedStory(TxTobixStoryManager::stories.front());
    TxStartKidDay::GenerateAndPlayScenechain(false);
}

void CS_KidCreate::BackToMenu() { TxGameManager::GeheZumHauptmenuGeheNichtUberLosZieheKeine4000Euros(); }

// ---- the pages

void CS_KidCreate::EveryFrame() {
    if (createStep == Name) {
        std::string name = ChildName::Typed(nameInput->Words());
        // Written back only when Typed changed something, not in each frame.
        if (name != nameInput->Words()) nameInput->Words(name);
        inputOk->interactable = !name.empty();
        // A tablet's own keyboard may lie over the check mark. Without a name the field is still needed.
        if (EnterKeyDown()) name.empty() ? nameInput->Activate() : inputOk->Click();
    } else if (createStep != Creating) {
        auto& choice = createStep == Gender ? genderToggle : classToggle;
        // A free check mark also means that "tap_ok" has been asked for. Without this test Ask
        // would start anew in each frame and its half second would never run out.
        if (!choice->Active() || inputOk->interactable) return;
        inputOk->interactable = true;
        Ask("tap_ok", 0.5f);
    }
}

void CS_KidCreate::CreateSubuserRoutine() {
    if (createStep == Name) {
        nameInput->Words(ChildName::Finished(nameInput->Words()));
        TurnTo(Gender);
    } else if (createStep == Gender && !TarnukAPI::IsMathEdition()) {
        TurnTo(Class);
    } else {
        // Reached from Class, from Gender in the math edition, and from Creating itself when the
        // check mark tries again.
        TurnTo(Creating);
    }
}

void CS_KidCreate::TurnTo(Page page) {
    const std::map<Page, Ref<CanvasGroup>> pages = {{Name, nameCanvas}, {Gender, genderCanvas}, {Class, classCanvas}};
    // Creating has no page, so another try finds nothing to fade here.
    if (auto former = pages.find(createStep); former != pages.end()) Fade(*former->second, false);
    if (auto next = pages.find(page); next != pages.end()) BringPage(*next->second);
    createStep = page;
    // EveryFrame frees it again once the new page has an answer. During Creating it does nothing,
    // so only a failure in CreateSubuser does that.
    inputOk->interactable = false;
    CancelCalls();
    LocalizationManager::Stop(1);  // the child was faster than the question
    if (page == Gender) Ask("ask_gender", 1);
    if (page == Class) Ask("ask_class", 1);
    if (page == Creating) Start(CreateSubuser());
}

// ---- making the child

Task CS_KidCreate::CreateSubuser() {
    trouble->Hide();
    inputOk->object().Hide();
    auto& children = *TarnukAPI::Instance().Subusers;
    bool isBoy = male->IsSet();
    // createStep stays at Creating on failure, and the name and toggles keep their values for the
    // next try.
    if (!co_await children.CreateSubuser(nameInput->Words(), isBoy, isBoy ? Subuser::Male : Subuser::Female)) {
        LogError("The child could not be created: {}",
                 TarnukApiExtensions::AllErrorsAsString(TarnukAPI::Instance().Error));
        trouble->Show();
        inputOk->object().Show();
        inputOk->interactable = true;
        Ask("ask_for_help", 0.5f);
        co_return;
    }
    // Has to come before GiveClass, which writes to the active child.
    children.SelectActive(*children.CreatedSubuser);
    if (!TarnukAPI::IsMathEdition()) GiveClass();
    csTools->Trigger_MouseDown();
}

/// Where the child's reading begins.
void CS_KidCreate::GiveClass() {
    Subuser& child = *Subusers::ActiveChild();
    // Toggles and scores share their index, so the toggle at 2 gives scoreOfClass[2]. With no
    // toggle set, the score stays as it is.
    for (size_t i = 0; i < classes.size(); i++)
        if (classes[i]->IsSet()) child.Settings.Sipuna().dynamicTrainingScore = SipunaSettings::scoreOfClass[i];
    child.Save();
}

// ---- playing it

Task KidCreatePlayer::Play() {
    auto& book = Need<CS_KidCreate>();
    if (!book.IsOpen()) co_return;
    co_await Seconds{1};
    // createStep moves on only with the check mark, so one run answers the page that is open and
    // then confirms it.
    if (book.createStep == CS_KidCreate::Name) co_await Type("Mia");
    if (book.createStep == CS_KidCreate::Gender) co_await Tap(Scenes::Find("girl"));
    if (book.createStep == CS_KidCreate::Class) co_await Tap(Scenes::Find("class_2"));
    co_await Tap(Scenes::Find("ok"));
}
