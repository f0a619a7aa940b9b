/*
 * Turns a child's stored results into columns of plain text, and that text into coloured rich text
 * for the cells. `Columns` picks the list for the kind of result and `ValuesOf` formats each
 * entry; an empty list gives a single placeholder column, and no child gives invented ones.
 * Colours mostly come later, in `ValueCell`, which knows a value only by its form: " / " marks a
 * pair and "%" a share. Whoever changes a format in the first half must therefore change the
 * reading in the second.
 */
#include "parents/dashboard/test_columns.h"
#include "app/sound/voice.h"
#include "app/texts/texts.h"
#include "backend/children/subuser.h"
#include "backend/waiting/waiting_file.h"
#include "engine/data/numbers.h"
#include "engine/data/text.h"
#include <algorithm>
#include <cmath>
#include <fmt/format.h>

namespace dashboard {
namespace {

using Values = std::vector<std::string>;

constexpr std::string_view green = "#5CC658", yellow = "#F4B700", blue = "#3B579D", grey = "#95989A";

// Cuts the fraction off instead of rounding: 24.9 becomes "24" and is then coloured as 24, yellow
// and not green.
std::string Whole(float value) { return std::to_string(int(value)); }
std::string Pair(int right, int wrong) { return fmt::format("{} / {}", right, wrong); }
std::string InSeconds(double seconds) { return OneDecimal(seconds) + "s"; }

Values ValuesOf(const TobixMathSummaryData& test) {
    return {Whole(test.score), Whole(test.basalNumber), Whole(test.complexNumber), Whole(test.calculation),
            Whole(test.workingMemory)};
}

Values ValuesOf(const TobixDeuSummaryData& test) {
    return {Whole(test.lesen), Whole(test.schreiben), Whole(test.vorlaeufer)};
}

/// Seconds for an answer. A child without right or without wrong answers has no time for those.
double MeanTime(const NubbetMathSummaryData& hunt) {
    int correct = hunt.averageReactionTimeCorrect, wrong = hunt.averageReactionTimeWrong;
    // From milliseconds to seconds. 2000 and 3000 give 5000 / 2000 = 2.5, the mean of both,
    // however many answers each stands for. With 2000 and 0 only one time counts, so the sum is
    // divided by 1000 and gives 2.
    return (correct + wrong) / (correct > 0 && wrong > 0 ? 2000.0 : 1000.0);
}

Values ValuesOf(const NubbetMathSummaryData& hunt) {
    // The share is a whole number, rounded down: 63 right of 66 give 6300 / 66 = 95%. A hunt
    // without any answers shows 0%, which also avoids dividing by zero.
    int right = hunt.additionCorrect + hunt.subtractionCorrect + hunt.rowCorrect;
    int all = right + hunt.additionWrong + hunt.subtractionWrong + hunt.rowWrong;
    return {
        std::to_string(hunt.earnedCoins),
        Pair(hunt.additionCorrect, hunt.additionWrong),
        Pair(hunt.subtractionCorrect, hunt.subtractionWrong),
        Pair(hunt.rowCorrect, hunt.rowWrong),
        fmt::format("{}%", all == 0 ? 0 : right * 100 / all),
        InSeconds(MeanTime(hunt)),
    };
}

/// One that the backend hasn't taken yet; its file names the kind.
bool IsHuntOnItsWay(const Subuser& child) {
    // The child and the kind of file are compared first, so that only this child's results are
    // read from storage. A file that yields no text counts as empty and so as no hunt.
    return std::ranges::any_of(WaitingFile::All(), [&](const WaitingFile& file) {
        return file.child == child.id && file.IsResult() &&
               file.Read().value_or("").find(NubbetMathSummaryData::identifier) != std::string::npos;
    });
}

template <class Summary> std::vector<TestData> ColumnsOf(const std::vector<Summary>& results, const std::string& name,
                                                         Values withoutAny, bool isOnItsWay = false) {
    // The placeholder needs as many values as `ValuesOf` gives for this kind, or the rows would
    // not match the headings. It has no `eventData`, hence no report, and `isOnItsWay` counts only
    // here: once there is a result, a waiting one isn't announced.
    if (results.empty()) return {{.content = std::move(withoutAny), .isOnItsWay = isOnItsWay}};
    std::vector<TestData> columns;
    for (auto& result : results)
        columns.push_back({result.EndDate, ValuesOf(result), TestData::Summary{result.id, result.subuserId}, name});
    return columns;
}

std::vector<TestData> Demonstration(StatisticType type) {
    // 26 hours ago is yesterday, but between midnight and two o'clock it is the day before that,
    // and the column then shows a plain date.
    const DateTime now = DateTime::Now(), before = now - std::chrono::hours(26);
    const struct {
        DateTime date;
        Values test, hunt;
        double reaction;
    } days[] = {
        // date, math assessment, coin hunt, its seconds for an answer
        {now, {"22", "21", "23", "58", "66"}, {"102", "22 / 2", "21 / 1", "20 / 0", "90%"}, 2.1},
        {before, {"30", "23", "54", "23", "68"}, {"88", "18 / 4", "17 / 3", "16 / 2", "80%"}, 3.1},
        {{2017, 1, 2, 11, 34, 28}, {"10", "13", "14", "21", "48"}, {"72", "14 / 7", "13 / 6", "12 / 5", "70%"}, 4.1},
        {{2017, 1, 29, 16, 22, 23}, {"22", "21", "23", "58", "66"}, {"78", "14 / 4", "13 / 3", "12 / 2", "60%"}, 5.1},
        {{2017, 1, 21, 13, 12, 59}, {"30", "23", "54", "23", "68"}, {"88", "16 / 9", "15 / 8", "14 / 7", "50%"}, 6.1},
        {{2017, 1, 18, 11, 34, 28}, {"10", "13", "14", "21", "48"}, {"102", "2 / 9", "1 / 8", "0 / 7", "40%"}, 7.1},
    };
    std::vector<TestData> columns;
    for (auto& day : days) {
        // The reference holds only until the next `emplace_back`, which may move the columns, so
        // it is used within this round alone.
        Values& values = columns.emplace_back(TestData{.dateTime = day.date}).content;
        switch (type) {
        case StatisticType::TobixTest: values = day.test; break;
        case StatisticType::TobixDeuTest: values = Values(3, "0"); break;
        case StatisticType::Nubbet:
            values = day.hunt;
            // Formatted here and not in the list above, since the decimal sign depends on the
            // language.
            values.push_back(InSeconds(day.reaction));
            break;
        }
    }
    return columns;
}

}  // namespace

std::vector<TestData> Columns(StatisticType type, const Subuser* child) {
    if (!child) return Demonstration(type);
    if (type == StatisticType::TobixTest)
        return ColumnsOf(child->Data.Tobix.data, child->name, Values(5, "0"), child->Data.Tobix.LocalDataExists());
    // For this kind no waiting result is looked for, so without results it shows as empty and
    // never as being sent.
    if (type == StatisticType::TobixDeuTest) return ColumnsOf(child->Data.TobixD.data, child->name, Values(3, "0"));
    // Coins and seconds get their grey here, because `ValueCell` has no colour for these two
    // forms; it finds the pairs and the share by itself and greys their zeros.
    return ColumnsOf(child->Data.Nubbet.data, child->name,
                     {WrapTextColor("0", grey), "0 / 0", "0 / 0", "0 / 0", "0%", WrapTextColor(InSeconds(0), grey)},
                     IsHuntOnItsWay(*child));
}

// ---- cells

static std::string DayAndTime(const TestData& test) {
    const DateTime& date = test.dateTime;
    // Has to come before the test for the smallest date: a placeholder on its way has that date
    // too and would otherwise read as empty.
    if (test.isOnItsWay) return TextOf("dashboard_tobix_text_datagrid_sending");
    if (date.IsSmallest()) return TextOf("dashboard_tobix_text_datagrid_empty");
    bool isGerman = LocalizationManager::Language() == "DE";
    std::string day = date.Text(isGerman ? "dd.MM." : "MM/dd");
    // Today and yesterday replace only the day; the time follows in either case. An older test of
    // 2 January at 11:34 reads "02.01. 11:34" in German and begins with "01/02" otherwise.
    if (date.Day() == DateTime::Today()) day = TextOf("dashboard_tobix_text_datagrid_today");
    if (date.Day() == DateTime::Today() - std::chrono::days(1)) day = TextOf("dashboard_tobix_text_datagrid_yesterday");
    return day + date.Text(isGerman ? " HH:mm" : " h:mm tt");
}

std::string DateCell(const TestData& test) { return WrapTextColor(WrapTextSize(DayAndTime(test), 40), "white"); }

std::string ValueCell(std::string value, StatisticType type) {
    // Each step looks at what the one before returned. That works because the colour tags contain
    // neither " / " nor "%", so they can't be mistaken for a pair or a share. The size goes around
    // the finished text.
    if (type != StatisticType::Nubbet) value = ColorizeTobixTestNumber(value);
    if (value.find(" / ") != value.npos) value = ColorizeCorrectAndWrong(value);
    if (value.find('%') != value.npos) value = ColorizePercent(value);
    return WrapTextSize(value, 80);
}

std::string WrapTextSize(const std::string& text, int size) { return fmt::format("<size={}>{}</size>", size, text); }

std::string WrapTextColor(const std::string& text, std::string_view colour) {
    return fmt::format("<color={}>{}</color>", colour, text);
}

std::string ColorizeTobixTestNumber(const std::string& text) {
    // From 25 on green, 11 to 24 yellow, 1 to 10 blue, and 0 grey, as in a placeholder. Text that
    // isn't a number comes back unchanged.
    std::optional<int> rank = ReadInt(text);
    if (!rank) return text;
    if (*rank > 24) return WrapTextColor(text, green);
    if (*rank > 10) return WrapTextColor(text, yellow);
    return WrapTextColor(text, *rank == 0 ? grey : blue);
}

std::string ColorizeCorrectAndWrong(const std::string& text) {
    std::vector<std::string> parts = Split(text, '/');
    // A side that can't be read counts as 0. "0 / 0" turns grey as a whole; otherwise each number
    // has its own colour and the slash has none, so "5 / 0" is a green 5 and a blue 0.
    int right = ReadInt(parts.front()).value_or(0), wrong = ReadInt(parts.back()).value_or(0);
    if (right == 0 && wrong == 0) return WrapTextColor(Pair(0, 0), grey);
    return WrapTextColor(std::to_string(right), green) + " / " + WrapTextColor(std::to_string(wrong), blue);
}

std::string ColorizePercent(const std::string& text) {
    int percent = ReadInt(Replace(text, "%", "")).value_or(0);
    if (percent == 0) return WrapTextColor("0%", grey);
    // The limits rise, so the last one reached wins: 90 passes both and keeps the colour for 80,
    // 60 stops at the one for 50, and 40 keeps this one. The order of the two tests matters.
    std::string_view colour = "#001C83";
    if (percent >= 50) colour = "#E9BF41";
    if (percent >= 80) colour = "#1ABC31";
    return WrapTextColor(std::to_string(percent), colour) + "%";
}

std::string OneDecimal(double value) {
    // `std::round` takes halves away from zero, so 22.5 becomes 23.
    double rounded = std::round(value * 10) / 10;  // 2.25 is 2.3, as people round
    return FixedText(rounded, 1, LocManTextManager::currentLanguageShortPrefix() == "en" ? '.' : ',');
}

}  // namespace dashboard
