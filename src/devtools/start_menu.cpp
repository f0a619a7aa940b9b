/*
 * Turns the active toggle of a menu into a chain of scene names and hands that to the game
 * manager, after writing what is chosen below the toggle into preferences, story progress or the
 * autopilot. StartGame is the way in and decides by the toggle's object name. A selector holds a
 * number counted from minValue, and the same list of scenes gives its upper limit, its label and
 * its result, so these stay in step. The story and day selectors are tied together by a static
 * story index. A change in a selector also refreshes the panel with the child's data.
 */
#include "devtools/start_menu.h"
#include "app/message_boxes/message_box.h"
#include "app/resources/asset_bundle.h"
#include "app/texts/texts.h"
#include "backend/children/child_rules.h"
#include "backend/transport/client.h"
#include "devtools/autopilot.h"
#include "engine/data/numbers.h"
#include "engine/scene/scene_file.h"
#include "engine/storage/preferences.h"
#include "flow/game_catalogue.h"
#include "flow/game_manager.h"
#include "flow/start_kid_day.h"
#include "flow/story_manager.h"
#include <algorithm>

COMPONENT(TxDevStart)
COMPONENT(TxDevValueSelector)
COMPONENT(TxDevGetKidData)

namespace {

using Chain = std::vector<std::string>;

// Throws instead of returning null, so callers use the reference unchecked and the start stops
// there. Paths that also work without a child, like Screener, ask ActiveChild themselves.
Subuser& Child() {
    if (Subuser* child = Subusers::ActiveChild()) return *child;
    throw std::runtime_error("this needs a selected child");
}

// The index follows the order in which AllBelow gives the selectors, so their arrangement in the
// scene matters: DayOfStory takes 0 for the story and 1 for the day.
TxDevValueSelector& Selector(const Object& toggle, int index = 0) {
    return *toggle.AllBelow<TxDevValueSelector>().at(index);
}

// ---- what the toggles start

Chain Begin(TxGames::SceneChain chain) { return TxGames::GetScenesForSceneChain(chain, false); }

void StartAutopilot(const Object& toggle) {
    TxAutopilot& autopilot = TxAutopilot::instance();
    // The autopilot is one shared instance that keeps the values of an earlier start. Both are
    // reset first, so a toggle without one of these selectors runs at speed 1 or with 0 percent.
    autopilot.autoPlaySpeed = 1;
    autopilot.correctAnswerPercentage = 0;
    for (const TxDevValueSelector* selector : toggle.AllBelow<TxDevValueSelector>()) {
        if (selector->type == TxDevValueSelector::TimeScale) autopilot.autoPlaySpeed = selector->Speed();
        if (selector->type == TxDevValueSelector::Percentage) autopilot.correctAnswerPercentage = selector->intValue;
    }
    autopilot.StartAutopilot();
}

Chain Screener(const Object& toggle, bool isComplete) {
    Preferences().Set("screenerTestType", TxDevStart::GetSelectorIntValue(toggle, "Type Selector") == 2 ? "a" : "b");
    if (Subusers::ActiveChild()) {
        int grade = TxDevStart::GetSelectorIntValue(toggle, "Grade Selector");
        // Grade 3 is stored as "3-1".
        Preferences().Set("UserGradeForDeuTest", fmt::format("{}-1", grade));
        Preferences().Save();
    }
    // The single test comes from the first selector below the toggle, which has to be one that
    // offers scenes.
    return isComplete ? Begin(TxGames::TxsScreener) : Chain{Selector(toggle).Scene()};
}

Chain DayOfStory(const Object& toggle) {
    constexpr int introduction = 1;
    TobixStoryData& progress = Child().TobixStoryData;
    // Selectors count from 1 and story ids from 0: the third story gives id 2.
    progress.lastPickedStoryId = Selector(toggle, 0).intValue - 1;
    // A story past the introduction counts the introduction as finished once, unless its episode
    // intro was watched. Id 2 does this, ids 0 and 1 don't.
    if (progress.lastPickedStoryId > introduction && !progress.hasWatchedEpisodeIntro())
        progress.GetStoryProgressById(introduction).finishedCount = 1;
    TxTobixStoryManager::SetProgressForStoryId(progress.lastPickedStoryId, Selector(toggle, 1).intValue);
    // This takes no arguments, so the picked story and its progress have to be set before it is
    // asked for today's scenes.
    auto [before, behind] = TxTobixStoryManager::GetBothCutscenesForActiveForToday();
    return {before, behind};
}

Chain OneGame(const Object& toggle) {
    std::string game = Selector(toggle).Scene();
    // Replaces the child's whole list of games to play, so the choice changes the child and not
    // just this start.
    Child().GamesToPlay() = {game};
    return {game, TarnukAPI::IsMathEdition() ? "Treasure" : "lega_treasure"};
}

// The names have to match the objects in the scene exactly. An unknown name gives an empty chain,
// on which StartGame does nothing.
Chain ChainOf(const Object& toggle) {
    const std::string& name = toggle.name;
    if (name == "Toggle Screener Single") return Screener(toggle, false);
    if (name == "Toggle Screener Complete") return Screener(toggle, true);
    if (name == "Toggle Story Day" || name == "Toggle Develop") return {Selector(toggle).Scene()};
    if (name == "Toggle Test") return Begin(TxGames::TxrEvaluation);
    if (name == "Toggle Lerntest") return Begin(TxGames::TxrProgressTest);
    if (name == "Toggle Coingame") return Begin(TxGames::TxCoinGame);
    if (name == "Toggle Cutscene Day") return DayOfStory(toggle);
    if (name == "Toggle Coaching Testscene") return {"Coaching Testscene"};
    if (name == "Toggle Game") return OneGame(toggle);
    return {};
}

// ---- what the selectors offer

/// Those that the app has.
Chain ScenesOf(const TxGames::Rows& rows) {
    // Rows without a scene drop out and the rest close up, so a selector's number counts the
    // scenes present: if the second of three rows is missing, 2 means the third.
    Chain scenes;
    for (const TxGamesDefinition& row : rows)
        if (SceneFile::HasScene(row.sceneName)) scenes.push_back(row.sceneName);
    return scenes;
}

Chain PanelStories() {
    Chain scenes{"TxPanelCutscenes?e00_cs00"};
    // A story without a cutscene prefix fails the loop condition at once and adds nothing. The
    // others add two scenes a day, so a maxDay of 3 gives six entries.
    for (const TobixStory& story : TxTobixStoryManager::stories)
        for (int day = 1; day <= story.maxDay && !story.cutscenePrefix.empty(); day++) {
            auto [before, behind] = story.GetSceneNamesForDayForThisStory(day);
            scenes.insert(scenes.end(), {before, behind});
        }
    return scenes;
}

// Built anew at each call. Greatest takes its size and Scene its entries, so both have to see the
// same order; types whose values are plain numbers get an empty list.
Chain ScenesOffered(TxDevValueSelector::DataType type) {
    const auto& develop = TxAssetBundle::instance().abDevelop;
    switch (type) {
    case TxDevValueSelector::Games: return ScenesOf(TxGames::GamesOfEdition());
    case TxDevValueSelector::Screener: return ScenesOf(TxGames::txsScreenerTests);
    case TxDevValueSelector::PanelStory: return PanelStories();
    case TxDevValueSelector::DevelopScene: return develop ? develop->Scenes() : Chain{};
    default: return {};
    }
}

// ---- what is told of the child

std::string TodaysGames(Subuser& child) {
    int played = TarnukApiExtensions::GamesAlreadyPlayedToday(child), index = 0;
    std::string text;
    for (const std::string& scene : TxGames::TodaysProductSpecificGames(child)) {
        const TxGamesDefinition& game = *TxGames::GetTxGameDefinitionFromSceneName(scene);
        std::string line = fmt::format("[{}/{}]<pos=180>{}\n", game.GetLevelForUser(&child), game.maxLevel,
                                       game.fullNameTranslationText());
        if (index <= played) line = fmt::format("<color={}>{}</color>", index == played ? "green" : "black", line);
        text += line;
        index++;
    }
    return text;
}

std::string Progress(Subuser& child) {
    const auto& user = TarnukAPI::Instance().User;
    std::string profile =
        TarnukAPI::IsMathEdition() ? TxGames::GetProfileName(int(child.GetRavolinTrainingMode())) : "n/a";
    // Without a user there are no account settings to read, so the default type is shown.
    auto accountType = user ? user->accountSettings.UserAccountType : AccountSettings::UserAccountTypes::Default;
    return fmt::format("{}<pos=480>{}<pos=940>{}<size=48>/{}</size>\n", TagsAsWords(child.name),
                       TextOf("dev_menu_training_progress"), TarnukApiExtensions::GamesAlreadyPlayedToday(child),
                       TarnukAPI::MaxGamesPerDay) +
           fmt::format("{}<pos=160>{}<pos=480><size=36>Last Played: {}</size>\n", TextOf("909"),
                       child.StatisticsStartedTrainingDays(), child.LastPlayedDate().Text(DatePattern::DateAndTime)) +
           fmt::format("<size=36>Trainingsplan: {}</size>\n", profile) +
           fmt::format("<size=36>Account: {} [School: {} Story: {} Focus: {}]</size>", EnumName(accountType),
                       FlagText(TxSchool::subuserIsSchoolManaged(&child)), FlagText(child.schoolSettings.isStoryActive),
                       FlagText(child.schoolSettings.doFocusTraining));
}

}  // namespace

// ---- the start

void TxDevStart::Started() {
    if (!ScenesOf(TxGames::txsScreenerTests).empty()) return;
    for (auto& toggle : disableWhileScreenerNotReleased) toggle->interactable = false;
}

int TxDevStart::GetSelectorIntValue(const Object& source, const std::string& selectorName) {
    Object* child = source.Child(selectorName);
    auto* selector = child ? child->Get<TxDevValueSelector>() : nullptr;
    // An object of that name without a selector gives -1 too.
    return selector ? selector->intValue : -1;
}

void TxDevStart::StartGame() {
    if (!txrGroup->Active()) return;
    const Object& toggle = txrGroup->Active()->object();
    // These two start by themselves and have no scene chain, so they are sorted out before ChainOf
    // is asked.
    if (toggle.name == "Toggle Autopilot") StartAutopilot(toggle);
    else if (toggle.name == "Toggle Continue Trainingday") TxStartKidDay::StartKidDay(Child());
    else if (Chain chain = ChainOf(toggle); !chain.empty()) TxGameManager::StartGame(chain, true);
}

// ---- a selector

void TxDevValueSelector::Started() {
    minus->clicked.Add(this, [this] { ChangeClick(-1); });
    plus->clicked.Add(this, [this] { ChangeClick(1); });
    if (Subusers::ActiveChild()) {
        // The child's own state replaces the number that the scene has set.
        if (type == Stories) intValue = TxTobixStoryManager::GetLastPickedStoryId() + 1;
        if (type == StoryDay) SetProgress();
    }
    // Adds nothing, but brings the first number into range and writes the label: an intValue of 0
    // becomes 1 when minValue is 1.
    ChangeClick(0);
}

void TxDevValueSelector::ChangeClick(int amount) {
    // The upper limit is applied last, so it wins over minValue when there are no entries: 0 stays
    // 0 with a minValue of 1. The next line then returns before Label looks for an entry that
    // doesn't exist.
    intValue = std::min(std::max(intValue + amount, minValue), Greatest());
    if (intValue < minValue) return value->Words("");  // there is nothing to choose from
    value->Words(Label());
    if (type == Stories) PickStory();
    if (Object* panel = Scenes::Find("Child Data")) panel->Need<TxDevGetKidData>().RefreshData();
}

void TxDevValueSelector::PickStory() {
    // Shared by all selectors, as the day selector takes its upper limit from this story. It is
    // set even without a child, so that the limit still follows.
    storyPreselect = intValue - 1;
    if (!Subusers::ActiveChild()) return;
    TxTobixStoryManager::SetLastPickedStory(TxTobixStoryManager::stories[storyPreselect]);
    // SetProgress reads the last picked story, so that has been set just before; the day then
    // jumps to the child's progress in the new story.
    if (Object* days = Scenes::Find("Story Day Selector")) days->Need<TxDevValueSelector>().SetProgress();
}

void TxDevValueSelector::SetProgress() {
    intValue = TxTobixStoryManager::GetProgressForStoryId(TxTobixStoryManager::GetLastPickedStoryId());
    value->Words(Label());
}

std::string TxDevValueSelector::Scene() const { return ScenesOffered(type).at(intValue - 1); }
// Doubles with each step up to the cap: 1 gives 2, 3 gives 8, 6 gives 64, and 7 to 9 all give 100.
float TxDevValueSelector::Speed() const { return std::clamp(std::exp2(float(intValue)), 1.f, 100.f); }

int TxDevValueSelector::Greatest() const {
    switch (type) {
    case ScreenerTestType: return 2;
    case ScreenerTestGrade: return 4;
    case StoryDay: return TxTobixStoryManager::stories[storyPreselect].maxDay;
    case Stories: return int(TxTobixStoryManager::stories.size());
    case TimeScale: return 9;
    case Percentage: return 100;
    default: return int(ScenesOffered(type).size());
    }
}

std::string TxDevValueSelector::Label() const {
    // One entry for each number up to the limit of 4 in Greatest; change both together.
    constexpr const char* grades[] = {"1st grade", "2nd grade", "3rd grade", "4th grade"};
    switch (type) {
    case Games: {
        const TxGamesDefinition& game = *TxGames::GetTxGameDefinitionFromSceneName(Scene());
        return fmt::format("{}: {} (Level {}/{})", intValue, game.fullNameTranslationText(), game.GetLevelForUser(),
                           game.maxLevel);
    }
    case Screener: {
        const TxGamesDefinition& test = *TxGames::GetTxGameDefinitionFromSceneName(Scene(), TxGames::txsScreenerTests);
        return fmt::format("{}: {} - {}", intValue, test.sceneName, test.fullNameTranslationText());
    }
    case ScreenerTestType: return intValue == 1 ? "A Test" : "B Test";
    case ScreenerTestGrade: return grades[intValue - 1];
    case StoryDay: return std::to_string(intValue);
    case Stories: return TextOf(TxTobixStoryManager::stories[intValue - 1].titleTranslationId);
    case TimeScale: return NumberText(Speed()) + "x";
    case Percentage: return fmt::format("{}%", intValue);
    // Shows what follows the question mark: "TxPanelCutscenes?e00_cs00" becomes "e00_cs00".
    // Without one, find gives npos, adding 1 wraps to 0, and the whole name is shown.
    case PanelStory: return Scene().substr(Scene().find('?') + 1);
    case DevelopScene: return Scene();
    }
    return {};
}

// ---- the child

void TxDevGetKidData::RefreshData() {
    Subuser* child = Subusers::ActiveChild();
    if (!child) return;
    trainingDataText->Words(TodaysGames(*child));
    kidDataText->Words(Progress(*child));
    // The math edition leaves both score fields untouched.
    if (TarnukAPI::IsMathEdition()) return;
    kidScore->Words(std::to_string(child->Settings.Sipuna().dynamicTrainingScore));
    kidAccScore->Words(std::to_string(child->Settings.Sipuna().accumulatedTrainingScore));
}

Task TxDevGetKidData::SetGrade() {
    constexpr bool staysOpen = true;  // also for a child whose class is known
    co_await VelmorMsgBox::Show(VelmorMsgBox::SipunaTrainingsplanSelect, {}, {staysOpen});
    // Comes after the wait for the box, so that the panel reads the child's data after the choice.
    RefreshData();
    co_await NextFrame();
}
