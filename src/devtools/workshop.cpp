/*
 * Tries out helpers of the app and shows what they give. One component writes a list of questions
 * and answers at its start, another runs a helper for each of its methods and logs the outcome,
 * and a third counts the presses of a button. The log lines reach the screen through the handler
 * that Workshop installs and listens to in Started, so that has to run before its other methods
 * log.
 */
#include "devtools/workshop.h"
#include "app/resources/resource.h"
#include "app/scenes/scene_loader.h"
#include "app/sound/voice.h"
#include "backend/children/child_rules.h"
#include "backend/tracking/log_handler.h"
#include "backend/transport/client.h"
#include "engine/data/numbers.h"
#include "engine/data/text.h"
#include "engine/drawing/camera.h"
#include "flow/data_save.h"
#include "flow/game_catalogue.h"
#include "flow/training_plan.h"
#include "framework/decoration/handles.h"
#include "framework/decoration/scenery.h"
#include "framework/exercises/additions.h"
#include "framework/exercises/limited_shuffle.h"
#include "framework/hud/ui_control.h"
#include "framework/older/widgets.h"

COMPONENT(BehavioursScene)
COMPONENT(Workshop)
COMPONENT(CountsPresses)

// ---- "Behaviours"

static std::string Facts() {
    std::string text;
    auto tell = [&](std::string_view question, const std::string& answer) {
        text += fmt::format("{}<pos=70%><b>{}</b>\n", question, answer);
    };
    for (const char* scene : {"Game_12", "Test_RZ"}) {
        tell(fmt::format("IsGame({})", scene), FlagText(TxGames::IsGame(scene)));
        tell(fmt::format("IsTest({})", scene), FlagText(TxGames::IsTest(scene)));
    }
    tell("EndingOf(tx/badges/1)", TxResource::EndingOf("tx/badges/1"));
    // Both summaries are made here, so the check leaves the data of the children alone.
    TobixDeuSummaryData summary, evaluated;
    evaluated.lesen = 42;
    summary.UpdateEval(evaluated);
    tell("lesen after UpdateEval with 42", NumberText(summary.lesen));
    tell("subuerIsLinkedFromAnotherAccount", FlagText(TxSchool::subuerIsLinkedFromAnotherAccount()));
    // This row and the next one are left out when there is nothing to ask, so the length of the
    // list varies.
    if (Ref<Subusers> children = TarnukAPI::Instance().Subusers)
        tell("GetHighestDayOfAllPlayers", std::to_string(TarnukApiExtensions::GetHighestDayOfAllPlayers(*children)));
    if (Subuser* child = Subusers::ActiveChild())
        tell("TobixD.LocalDataExists", FlagText(child->Data.TobixD.LocalDataExists()));
    return text;
}

void BehavioursScene::Started() {
    facts->Words(Facts());
    TxSceneLoader::instance().RemoveSceneFromQueue("Behaviours");  // once is enough
}

void BehavioursScene::Turn(int pages) {
    int page = strip->Current() + pages;
    // The number of entries in beside sets the last page, so it needs one for each page. Checked
    // before scrolling, so that strip and objects stay together: with three entries, page 2 plus 1
    // does nothing.
    if (page < 0 || page >= int(beside.size())) return;
    strip->Scroll(pages);
    // Compares the objects and not their places, so one object may be listed for several pages and
    // stays shown on each.
    for (auto& each : beside) each->Show(each == beside[page]);
}

// ---- "Workshop"

void Workshop::Started() {
    VelmorLogHandler::Install();
    VelmorLogHandler::OnLogMessage.Add(this, [this](const std::string& line) { output->Words(line); });
    Scenes::First<ClockBar>()->TimesUp.Add(this, [](ClockBar&, const MyEventArgs&) { Log("{}", Loc::GameTooLate()); });
    // The help box may still be hidden at this point, so hidden objects are searched too.
    Scenes::First<HelpBox>(Hidden::Included)->HelpClicked.Add(this, [](HelpBox&, const MyEventArgs& answer) {
        Log("HelpClicked: {}", answer.Number);
    });
}

void Workshop::NextLanguage() {
    // Runs through 0, 1 and 2 and back to 0. The texts are fetched after the change, so the log
    // shows the new language.
    Loc::Language = (Loc::Language + 1) % 3;
    Log("{}, {}, {}, {}, {}", Loc::GameStart(), Loc::GameCorrect(), Loc::GameWrong(), Loc::GameTooLate(),
        Loc::GameOver());
}

void Workshop::DrawAddition() {
    auto [first, second, sum] = TobixMath().GetCalculationAddition2(99, 99, 0, 199, true, 0, false, true);
    Log("Over ten and over hundred: {} + {} = {}", first, second, sum);
}

void Workshop::Shuffle() {
    std::vector<std::string> items(8, "x"), distractors(6, "o");
    auto mixed = TxGameHelper::ShuffleWithLimitedRepititions(items, distractors, 2, 2);
    Log("At most two in a row: {}", TxDataSave::GetArrayAsCommaSeparatedStrings({mixed.begin(), mixed.end()}));
}

void Workshop::ListScenes() {
    std::vector<std::string> all;
    for (const auto& game : TxGames::txGamesDebugAllGamesRavolinAndSipuna()) all.push_back(game.sceneName);
    bool hasBoth = DynamicTrainingPlan::ContainsAll(all, {"Game_12", "m4g01"});
    std::string day = Subusers::ActiveChild() ? Join(TxGames::GetCompleteFocusTrainingScenes(1), ", ") : "no child";
    Log("{} games, of both editions: {}. A focus day: {}", all.size(), FlagText(hasBoth), day);
}

void Workshop::StartAsGrade(int grade) {
    DynamicTrainingPlan::SetDayStartScoreBasedOnGrade(grade);
    // The score is read back from the child, so without one nothing is logged.
    if (Subuser* child = Subusers::ActiveChild()) Log("Score: {}", child->Settings.Sipuna().dynamicTrainingScore);
}

void Workshop::PlaceStar() {
    Vec3 pixels = UIControl::RandomScreenPos();
    star->Position(Camera::Main()->ToWorld(pixels.XY(), pixels.z));
    // The limit applies to the world position, after the camera has converted the pixels: an x of
    // 700 becomes 560, while 300 stays.
    TxVector3Extensions::SetPositionX(*star, std::min(star->Position().x, 560.f));  // clear of the buttons
}

void Workshop::PauseClock(bool paused) {
    UIControl& hud = *Scenes::First<UIControl>();
    // A clock that has run out gets 20 before it goes on, as it would have nothing left to count.
    // Pausing leaves the time alone.
    if (!paused && hud.Clock_GetTimer() <= 0) hud.Clock_SetTimer(20);
    hud.p_clock_paused(paused);
}

void Workshop::Talk() { LocalizationManager::Play("tx/hud/play_or_repeat"); }

// ---- "Decorations"

void CountsPresses::Started() {
    // Counts before it writes, so the first press shows 1.
    Need<LoginButton>().Button_Pressed.Add(this, [this] { count->Words(std::to_string(++presses)); });
}
