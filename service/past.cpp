/*
 * Gives a child made-up results for days gone by. AddPast sorts the wished happenings from the
 * oldest on and calls a method of Past for each. These invent the numbers and pass them to Keep,
 * which dates the result and stores it through KeepSummary. Past carries running counts from one
 * call to the next, so the order of the calls shapes the results. NoteInSettings writes the counts
 * to the child at the end.
 */
#include "past.h"
#include "evaluation.h"
#include "results.h"
#include <fmt/core.h>

namespace {

constexpr const char* mathGames[] = {"Game_1_ZS1", "Game_12", "Game_2_ZS3", "Game_4_COR", "Game_10_TGE"};
constexpr const char* readingGames[] = {"m4g04", "m4g05", "m4g08"};

// What the tests of a child's first math assessment measure.
constexpr struct {
    std::string_view table;
    int items, right;
    double seconds;  // for each answer
} mathTests[] = {
    {"rz", 20, 19, 0.81},  {"za", 18, 15, 2.94}, {"mv", 48, 42, 2.06}, {"zv", 8, 3, 5.37},  {"re", 22, 6, 6.12},
    {"zt", 140, 49, 1.92}, {"zs", 23, 7, 4.48},  {"ms", 16, 4, 7.25},  {"fz", 16, 4, 8.66},
};

/// Their rows, with the columns that a report needs. Each assessment goes better than the one before.
json::object MathRows(int assessment) {
    json::object tables;
    for (auto& test : mathTests) {
        std::string rows = R"("responseWasCorrect";"reactionTimeInMs")";
        // Each assessment has two more right answers and a shorter time: from the first to the
        // second, `fz` goes from 4 to 6 of 16, and its time falls to 8660 / 1.12, cut to 7732 ms.
        // `rz` would reach 21 right, but the loop ends with its 20 items.
        int milliseconds = static_cast<int>(1000 * test.seconds / (1 + 0.12 * assessment));
        for (int item = 0; item < test.items; item++)
            rows += fmt::format("\n\"{}\";\"{}\"", item < test.right + 2 * assessment ? "True" : "False", milliseconds);
        tables[test.table] = rows;
    }
    return tables;
}

/// A child's results, from the oldest on.
class Past {
public:
    // Days and games go on from what the store has for the child; without played days they start
    // at 0.
    Past(Call& call, std::int64_t child)
        : call(call), child(child),
          isMath(call.store.Text("SELECT product FROM child WHERE id = ?", child) != "Sipuna"),
          days(*call.store.Number("SELECT ifnull(max(day), 0) FROM playedDate WHERE child = ?", child)),
          games(*call.store.Number("SELECT playedGamesCount FROM child WHERE id = ?", child)) {}

    void Day(int ago) {
        days++;
        for (int number : {1, 2}) {
            const char* game =
                isMath ? mathGames[games % std::size(mathGames)] : readingGames[games % std::size(readingGames)];
            // The level rises with every five games. `games` grows here, after the choice of the
            // game but before `accurate`: a child's first game has level 1 and 20 + 1 * 7 % 10 =
            // 27 right of 30, the second 24.
            std::int64_t level = 1 + games++ / 5;
            counts["lastPlayedDate"] = Keep(isMath ? "ravolin" : "sipuna", ago,
                                            {{"game", game},
                                             {"gameNumber", number},
                                             {"count", 30},
                                             {"accurate", 20 + games * 7 % 10},
                                             {"startLevel", level},
                                             {"endLevel", level + 1},
                                             {"gamesPerDay", 2}});
        }
    }

    void Assessment(int ago) {
        // Gives -1.2, then -0.75, then -0.3: below the average at first, and higher each time.
        double place = -1.2 + 0.45 * assessments;
        json::object summary = isMath ? MathAssessmentAround(place) : ReadingAssessmentAround(place);
        summary["testLead"] = "";
        counts["lastTestCompletedGamesCount"] = std::max<std::int64_t>(1, games);
        // Only math has tables; a reading assessment is kept with its summary alone.
        std::string data = isMath ? json::serialize(MathRows(assessments)) : "";
        counts["lastTestDate"] = Keep(isMath ? "tobixmath" : "tobixdeu", ago, std::move(summary), data);
        assessments++;
    }

    void CoinHunt(int ago) {
        // Starts at 4 and falls by one every second hunt, down to 1 from the seventh on.
        int before = coinHunts++, wrong = std::max(1, 4 - before / 2);
        counts["lastNubbetCompletedGamesCount"] = games;
        counts["lastNubbetDate"] = Keep("nubbetmath", ago,
                                        {{"earnedCoins", 15 + 5 * before},
                                         {"additionCorrect", 7 + 2 * before},
                                         {"additionWrong", wrong},
                                         {"subtractionCorrect", 5 + 2 * before},
                                         {"subtractionWrong", wrong + 1},
                                         {"rowCorrect", 3 + before},
                                         {"rowWrong", wrong},
                                         {"averageReactionTimeCorrect", 2500 + 12000 / (3 + before)},
                                         {"averageReactionTimeWrong", 4000 + 12000 / (3 + before)}});
    }

    /// The app counts days and games in the child's settings of the edition, a JSON text inside a JSON text.
    void NoteInSettings() {
        std::string edition = isMath ? "$.ravolin" : "$.sipuna";
        counts["statisticsStartedTrainingDays"] = days;
        counts[isMath ? "completedGamesCount" : "statisticsCompletedTrainingGames"] = games;
        // json_set needs valid JSON, so an empty text becomes an empty object first.
        call.store.Run("UPDATE child SET gameSettings = '{}' WHERE id = ? AND gameSettings = ''", child);
        // json_patch lays the counts over what the edition has and leaves its other settings. `''
        // ||` makes plain text of the result; without it json_set would put in an object instead
        // of a string.
        call.store.Run(R"(UPDATE child SET gameSettings = json_set(gameSettings, ?1,
            '' || json_patch(ifnull(nullif(gameSettings ->> ?1, ''), '{}'), ?2)) WHERE id = ?3)",
                       edition, json::serialize(counts), child);
    }

private:
    /// They follow each other within the last hour of their day, in the order in which they are kept. Gives its end.
    std::string Keep(std::string_view kind, int ago, json::object summary, std::string_view data = "") {
        constexpr int day = 24 * 3600, lasts = 12 * 60;
        // Counts up while `ago` stays the same, which works because AddPast goes day by day.
        keptThatDay = std::exchange(lastAgo, ago) == ago ? keptThatDay + 1 : 0;
        // Four fit, as with two games, an assessment and a coin hunt: the first begins 48 minutes
        // before the present time of day, the fourth ends on it.
        std::time_t start = call.service.clock.Now() - std::time_t{ago} * day - (4 - keptThatDay) * lasts;
        // insert leaves a key that the summary already has, so these values fill in what it lacks.
        summary.insert({{"id", 0},
                        {"subuserId", child},
                        {"day", days},
                        {"completedGamesCount", games},
                        {"startedTrainingDays", days},
                        {"appVersion", ""},
                        {"startDate", DateText(start)},
                        {"endDate", DateText(start + lasts)},
                        {"additionalData", ""}});
        KeepSummary(call, child, kind, summary, data);
        return DateText(start + lasts);
    }

    Call& call;
    std::int64_t child;
    bool isMath;
    std::int64_t days, games;
    // A later result overwrites the date of an earlier one of its kind, so the newest stays.
    json::object counts;
    // Counted within this past alone, so earlier results of the child don't raise the numbers.
    int assessments = 0, coinHunts = 0;
    int lastAgo = -1, keptThatDay = 0;
};

}  // namespace

void AddPast(Call& call, std::int64_t child, const json::object& wish) {
    using Happening = void (Past::*)(int);
    static const std::map<std::string_view, Happening> happenings = {
        {"days", &Past::Day}, {"assessments", &Past::Assessment}, {"coinHunts", &Past::CoinHunt}};

    // The largest number of days ago comes first, and equal ones keep the order of the wish:
    // {"days": [2, 1], "assessments": [2]} gives games, assessment, games.
    std::multimap<int, Happening, std::greater<>> oldestFirst;
    for (auto& [name, list] : wish) {
        // The whole wish is read before anything is kept, so an unknown name leaves the child as
        // it was.
        if (!happenings.contains(name)) throw WrongCall(fmt::format("a past has no {}", std::string_view(name)));
        for (auto& ago : list.as_array()) oldestFirst.emplace(ago.to_number<int>(), happenings.at(name));
    }
    Past past(call, child);
    for (auto& [ago, happening] : oldestFirst) (past.*happening)(ago);
    past.NoteInSettings();
}
