/*
 * Leads the child into the assessment. Run makes sure that there is an active child, has BeginRun
 * settle the grade and start the run, then lets the guide speak, teaches the speaker button and
 * asks for the start. The order matters: the grade must be in the preferences before the result
 * manager reads it, and the skip keys stay dead until the run has begun.
 */
#include "assessment/instructions/instructions.h"
#include "app/message_boxes/message_box.h"
#include "assessment/instructions/grade_selector.h"
#include "assessment/shared/alternate_input.h"
#include "assessment/shared/debug_control.h"
#include "assessment/shared/result_manager.h"
#include "backend/children/subusers.h"
#include "engine/log.h"
#include "engine/storage/preferences.h"
#include "engine/tweens/tween.h"
#include "flow/game_manager.h"

COMPONENT(Instructions)

static constexpr Vec3 corner{-420, 290};
static const TweenOptions swiftly{.time = 0.5f, .ease = Ease::CircInOut};

Task Instructions::Run() {
    // The active child may not be there yet in the first frame, so it gets one more before the
    // scene gives up and goes to the main menu.
    if (!Subusers::ActiveChild()) co_await NextFrame();
    if (!Subusers::ActiveChild()) {
        TxGameManager::GeheZumHauptmenuGeheNichtUberLosZieheKeine4000Euros();
        co_return;
    }
    co_await BeginRun();
    co_await Seconds(1);
    // From here on ReadSkipKey reacts. Skipping earlier could leave the scene without a grade or a
    // started run.
    initialized = true;

    co_await Say();
    co_await Tween({LocalMoveTo(orvela->object(), corner), ScaleTo(orvela->object(), 1)}, swiftly);
    keyboardSpace->Hide();
    co_await TeachSpeaker();
    co_await Say();
    speaker->object().Show(ResultManager::Instance().TutorialReloadable());
    co_await AskForStart();

    clock->Show();
    TxGameManager::EndScene();
}

/// A school has told the grade; at home somebody is asked.
Task Instructions::BeginRun() {
    constexpr auto preference = VelmorMessageBoxGradeSelector::preference;
    Ref<Subuser> child = Subusers::ActiveChild();
    // -1 means that no school has set a grade. The box is awaited, so its choice is stored before
    // the code below reads it.
    if (int grade = child->schoolSettings.tobix24mGrade; grade == -1)
        co_await VelmorMsgBox::Show(VelmorMsgBox::GradeSelector);
    else Preferences().Set(preference, std::to_string(grade) + "-1");

    Log("DOING TEST FOR: {} ({})", child->name, Preferences().Text(preference));
    ResultManager& results = ResultManager::Instance();
    // Both branches meet in the preference, so the grade is read from there and not from the
    // child's settings.
    results.Grade(Preferences().Text(preference));
    results.StartTest();
    speaker->Repeated = !results.TutorialReloadable();
    DebugControl::SetText("Instruktionen");
    DebugControl::SetGrade(results.Grade());
}

Task Instructions::TeachSpeaker() {
    Object& button = speaker->object();
    Sprite& face = button.Need<Sprite>();
    button.Show();
    // Runs while the guide speaks below: after 2 seconds the button turns green and grows to 0.8,
    // then goes back to white at 0.65.
    Sequence({Leg::Pause(2),
              {{ColourTo(face, {0.25f, 1, 0.25f}), ScaleTo(button, 0.8f)}, swiftly},
              {{ColourTo(face, Colour::white), ScaleTo(button, 0.65f)}, swiftly}});
    // Discards a click made before the button was explained, which would otherwise end the wait
    // below at once.
    speaker->TakeClick();
    co_await Say();

    PointAt(button.Position() + Vec3(10, -35));
    // Tells the guided scene what it is waiting for, just as long as the wait lasts.
    awaited = Awaited::Speaker;
    co_await Until([this] { return speaker->TakeClick(); });
    awaited = Awaited::Nothing;
    hand->Hide();
}

bool Instructions::ReadSkipKey() {
    return initialized && (AlternateInput::GetKeyDown(Key::N) || AlternateInput::GetKeyDown(Key::S));
}
