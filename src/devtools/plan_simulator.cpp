/*
 * Simulates a training plan day by day for a throwaway child. PlayGames reads the fields, builds
 * the child and starts the page; then each day fetches the games for the present score, moves the
 * score by chance and records the games as played, so the next day starts from both. Log lines
 * reach `output` through the logger that Started creates, while `page` grows as HTML and is
 * written only if the toggle is set. The static games-per-day limit is replaced while the scene
 * lives.
 */
#include "devtools/plan_simulator.h"
#include "app/settings/build_settings.h"
#include "backend/children/child_rules.h"
#include "engine/assets/assets.h"
#include "engine/data/numbers.h"
#include "engine/data/text.h"
#include "engine/log.h"
#include "engine/random.h"
#include "engine/storage/files.h"
#include "flow/training_plan.h"
#include <algorithm>
#include <fstream>

COMPONENT(DTTest)

namespace {

constexpr int days = 60, gamesPerDay = 3;
// Indexed by the dropdown's selection, which LoadTrainingplan also casts to TrainingMode, so the
// order here, in the dropdown and in the enum has to agree.
constexpr const char* modes[] = {"Kombiniert", "Lesen", "Rechtschreiben"};

/// 1 to 7; the page has a colour for each.
int ClassOf(int score) {
    // Each bound still belongs to the lower class: 900 gives 2, 901 gives 3, and whatever is above
    // 3000 gives 7.
    constexpr int upTo[] = {600, 900, 1200, 1800, 2400, 3000};
    return 1 + int(std::ranges::lower_bound(upTo, score) - upTo);
}

std::filesystem::path Desktop() {
    if (const char* desktop = std::getenv("XDG_DESKTOP_DIR")) return desktop;
    const char* home = std::getenv("HOME");
    if (home && std::filesystem::is_directory(std::filesystem::path(home) / "Desktop"))
        return std::filesystem::path(home) / "Desktop";
    return PersistentFolder();
}

}  // namespace

/// Shows plain lines in the output, and hands on whatever comes.
struct DTTest::DynamicTrainingLogger : LogHandler {
    explicit DynamicTrainingLogger(Ref<Text> output) : output(output) { Install(); }

    void LogFormat(LogKind kind, std::string_view context, const std::string& text) override {
        if (kind == LogKind::Log && output) output->Words(output->Words() + Replace(text, "\t", "  ") + "\n");
        LogHandler::LogFormat(kind, context, text);
    }

    Ref<Text> output;
};

void DTTest::Started() {
    gamesPerDayBefore = std::exchange(TarnukAPI::MaxGamesPerDay, gamesPerDay);
    logger = std::make_shared<DynamicTrainingLogger>(output);
}

void DTTest::Destroyed() {
    // Without a logger Started has not run; gamesPerDayBefore would still be 0 and must not become
    // the limit.
    if (!std::exchange(logger, nullptr)) return;
    TarnukAPI::MaxGamesPerDay = gamesPerDayBefore;
}

void DTTest::PlayGames() {
    output->Words("");
    // All three are read before the test, so each bad field gets its own log line. PlayDay writes
    // the score and played games back into their fields, so a second run goes on from there.
    auto start = NumberIn(*score), least = NumberIn(*successQuoteMin), most = NumberIn(*successQuoteMax);
    if (!start || !least || !most) return;
    CreateSubuser(*start);
    LoadTrainingplan();
    BeginPage();
    for (int day = 0; day < days; day++) PlayDay(*least, *most);
    if (exportPlanToDesktop->IsSet()) WritePage();
}

std::optional<int> DTTest::NumberIn(const InputField& field) {
    constexpr float largest = 1e6;
    // The bound keeps the cast to int defined and also turns NaN away; fractions are cut off, so
    // 72.9 becomes 72.
    if (auto number = ReadFloat(field.Words()); number && std::abs(*number) <= largest) return int(*number);
    Log("The field '{}' holds no number.", field.object().name);
    return {};
}

void DTTest::CreateSubuser(int startScore) {
    if (subuser) DestroyNow(&subuser->object());
    subuser = &MakeObject("made-up child").Add<Subuser>();
    SipunaSettings& settings = subuser->Settings.Sipuna();
    settings.playedGames = playedGames->Words();
    settings.dynamicTrainingScore = startScore;
    // The cookie factory waits for this level, and no game is really played here.
    if (Subuser* child = Subusers::ActiveChild()) settings.m4g05Level = child->Settings.Sipuna().m4g05Level;
}

void DTTest::LoadTrainingplan() {
    subuser->Settings.Sipuna().trainingMode = SipunaSettings::TrainingMode(dropdown->Selected());
}

void DTTest::BeginPage() {
    page = Assets::Find<TextAsset>(htmlTemplate)->text;
    std::erase(page, '\n');
    // The doubled braces are literal ones: for i = 0 the searched text is "{0}".
    for (size_t i = 0; i < colours.size(); i++) page = Replace(page, fmt::format("{{{}}}", i), ColourText(colours[i]));
    page += fmt::format("Trainingplan: {}<br><br>", modes[dropdown->Selected()]);
    page += fmt::format("successQuoteMin: {} - successQuoteMax: {}<br><br>", successQuoteMin->Words(),
                        successQuoteMax->Words());
}

void DTTest::GetGames() {
    SipunaSettings& settings = subuser->Settings.Sipuna();
    games = DynamicTrainingPlan::GetTrainingGames(*subuser);
    page += fmt::format(R"(<div id="day" class="n">D: {}</div>)", settings.statisticsStartedTrainingDays);
    page += fmt::format(R"(<div id="score{}" class="w">S: {}</div>)", ClassOf(settings.dynamicTrainingScore),
                        settings.dynamicTrainingScore);
    for (const std::string& game : games) page += fmt::format(R"(<div id="{0}" class="n">{0}</div>)", game);
    page += "<br>";
    Log("Getting Games for score {}\t\t{}", score->Words(), Join(games, ", "));
}

void DTTest::PlayDay(int least, int most) {
    constexpr int asExpected = 50;
    SipunaSettings& settings = subuser->Settings.Sipuna();
    int& points = settings.dynamicTrainingScore;
    GetGames();
    // Every game moves the score by its success quote less 50: with quotes of 40 to 80 that is -10
    // to +30 a game, or -30 to +90 a day. The clamp follows only after the day's last game.
    for (int game = 0; game < gamesPerDay; game++)
        points += int(Random().Float(float(least - asExpected), float(most - asExpected)));
    points = std::clamp(points, 0, DynamicTrainingPlan::maxScore);

    for (const std::string& game : games) {
        playedGames->Words(playedGames->Words() + (playedGames->Words().empty() ? "" : ",") + game);
        TarnukApiExtensions::SetPlayedGamesAddCurrentSceneTrainingplanTest(*subuser, game);
    }
    settings.statisticsCompletedTrainingGames++;
    settings.statisticsStartedTrainingDays++;
    // GetGames logs the score from this field, not from the settings, so it must be current before
    // the next day.
    score->Words(std::to_string(points));
}

void DTTest::WritePage() {
    std::filesystem::path file = Desktop() / "trainingplan.html";
    // std::endl flushes, so a failed write already shows in the stream's state when it is tested.
    if (std::ofstream(file) << page << "</body></html> " << std::endl) Log("The page is {}", file.string());
    else Log("The page can't be written to {}", file.string());
}
