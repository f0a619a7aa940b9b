/*
 * Evaluates a mathematics or reading assessment against a table of norms. Evaluate picks the
 * assessment by the path, ReadScores checks the body, and Place turns each score into standard
 * deviations from the average, from which ranks and T scores follow. The norm tables drive both
 * steps: a row makes its score a required member and has it evaluated. MathAssessmentAround and
 * ReadingAssessmentAround make up scores near a wished place and send them through the same
 * evaluation.
 */
#include "evaluation.h"
#include "backend.h"
#include <cmath>
#include <span>

namespace {

// What children of the first grade reach on average, how much more every further grade does, and how far two thirds of
// them lie around it. All of it is made up: no child was measured for it. A time or an error is better when small.
struct Norm {
    // `score` is the member of the request, `name` the one in the answer.
    std::string_view score, name;
    double average, growth, spread;
    bool small;
    int area;
};
// These values index mathAreas and the sums in EvaluateMath, so both must keep this order. None
// marks a test that is reported by itself but belongs to no area.
enum { None, Basal, Complex, Calculation, Memory };

constexpr Norm mathNorms[] = {
    {"test1Score", "test1", 1.8, -0.15, 0.5, true, None},
    {"test2Score", "test2", 7.6, -1.0, 2.2, true, Basal},
    {"test3MixedScore", "test3Mixed", 3.2, -0.4, 1.0, true, Basal},
    {"test3SymbolicScore", "test3Symbolic", 2.7, -0.35, 0.9, true, Basal},
    {"test4Score", "test4", 4.4, 0.2, 1.8, false, Complex},
    {"test5AdditionScore", "test5Addition", 4.0, 0.2, 1.7, false, Calculation},
    {"test5SubtractionScore", "test5Subtraction", 3.2, 0.2, 1.8, false, Calculation},
    {"test5MultiplicationScore", "test5Multiplication", 1.5, 0.2, 1.2, false, Calculation},
    {"test5FillScore", "test5Fill", 1.7, 0.2, 1.2, false, Calculation},
    {"test6Score", "test6", 20, 4, 8, false, Complex},
    {"test7Score", "test7", 14, -2.5, 5, true, Complex},
    {"test8Score", "test8", 5, 0.8, 2.2, false, Memory},
    {"test9Score", "test9", 6, 0.8, 2.5, false, Complex},
};
constexpr std::string_view mathAreas[] = {"", "basalNumber", "complexNumber", "calculation", "workingMemory"};

// Here the area only tells the four precursors, 1, from lesen and schreiben, 0.
constexpr Norm readingNorms[] = {
    {"silbenEff", "silben", 12, 1.5, 4, false, 1}, {"lautEff", "laut", 10, 1.5, 4, false, 1},
    {"vokalEff", "vokal", 9, 1.5, 4, false, 1},    {"pgkEff", "pgk", 8, 1.5, 4, false, 1},
    {"lesenScore", "lesen", 18, 10, 9, false, 0},  {"schreibenScore", "schreiben", 8, 3, 4, false, 0},
};

/// Standard deviations above the average; 0 stands for a test without an answer.
double Place(const Norm& norm, double score, std::int64_t grade) {
    // Without this a missing time would count as the fastest of all.
    if (norm.small && score <= 0) return -3;
    // Growth starts after the first grade and stops at the fourth. For test2, 3.4 in grade 3 gives
    // (3.4 - 7.6 + 2) / 2.2 = -1, which turns into 1 because a small time is good: rank 84.1 and T
    // score 60.
    double above = (score - norm.average - norm.growth * (std::min<std::int64_t>(grade, 4) - 1)) / norm.spread;
    return std::clamp(norm.small ? -above : above, -3.0, 3.0);
}

double Rounded(double value) { return std::round(value * 10) / 10; }
/// Of 100 children, how many did no better.
double Rank(double place) { return Rounded(50 * std::erfc(-place / std::sqrt(2.0))); }
double TScore(double place) { return Rounded(50 + 10 * place); }

json::object NormValue(double place) { return {{"tScore", TScore(place)}, {"percentileRank", Rank(place)}}; }

// Goes from tests to areas to the total: the places of an area's tests are averaged, then the four
// areas. Averages are taken of places, and ranks are made from them only at the end, because ranks
// aren't evenly spaced.
json::object EvaluateMath(const json::object& scores) {
    json::object summary, raw;
    double sums[5] = {}, total = 0;
    int counts[5] = {};
    std::int64_t grade = scores.at("grade").as_int64();
    for (auto& norm : mathNorms) {
        double score = scores.at(norm.score).to_number<double>(), place = Place(norm, score, grade);
        bool saysNothing = norm.name == "test7" && score == 0;  // a perfect number line, or no answer at all
        raw[norm.name] = NormValue(saysNothing ? 0 : place);
        // The answer shows such a test as average, T score 50, but it stays out of its area's sum
        // and count, so it moves the result neither way.
        if (saysNothing) continue;
        sums[norm.area] += place;
        counts[norm.area]++;
    }
    for (int area = Basal; area <= Memory; area++) {
        // The count can't be 0: only test7 is ever left out, and its area has three other tests.
        double place = sums[area] / counts[area];
        summary[mathAreas[area]] = Rank(place);
        raw[mathAreas[area]] = NormValue(place);
        // Each area weighs a quarter, however many tests it has: test8 alone counts as much as the
        // four calculation tests together.
        total += place / 4;
    }
    // The bounds aren't clamped again as places are. A total of 3 has the upper bound 3.4, with
    // rank 100 and T score 84.
    double lower = total - 0.4, upper = total + 0.4;
    summary["lowerInterval"] = Rank(lower);
    summary["score"] = Rank(total);
    summary["upperInterval"] = Rank(upper);
    json::object score = NormValue(total);
    score["tScoreLower"] = TScore(lower);
    score["tScoreUpper"] = TScore(upper);
    score["percentileRankLower"] = Rank(lower);
    score["percentileRankUpper"] = Rank(upper);
    raw["tobixScore"] = score;
    summary["grade"] = grade;
    summary["norm"] = scores.at("norm");
    // Goes out as a text that contains JSON, not as a nested record.
    summary["raw"] = json::serialize(raw);
    return summary;
}

json::object EvaluateReading(const json::object& scores) {
    json::object summary, raw;
    double precursors = 0;
    bool skipped = scores.at("skippedLesenSchreiben").as_bool();
    for (auto& norm : readingNorms) {
        double place = Place(norm, scores.at(norm.score).to_number<double>(), scores.at("grade").as_int64());
        // Four rows have an area, so these quarters add up to their average. Another precursor in
        // the table needs another divisor.
        precursors += norm.area ? place / 4 : 0;
        // When reading and writing were skipped, their ranks are 0 whatever scores came along; the
        // precursors count as usual.
        double rank = skipped && !norm.area ? 0 : Rank(place);
        summary[norm.name] = rank;
        raw[norm.name] = {{"percentileRank", rank}};
    }
    summary["vorlaeufer"] = Rank(precursors);
    raw["vorlauefer"] = {{"percentileRank", Rank(precursors)}};  // spelled like this in the raw record
    summary["grade"] = scores.at("grade");
    summary["skippedLesenSchreiben"] = skipped;
    summary["raw"] = json::serialize(raw);
    return summary;
}

// The reverse of Place: evaluating these scores gives back each `above`, as long as it lies within
// 3 and a time stays over 0.
json::object ScoresAround(double place, std::span<const Norm> norms) {
    // Serves both evaluations: the mathematics one reads norm, the reading one
    // skippedLesenSchreiben. Grade 2 is why growth is added exactly once below.
    json::object scores = {{"grade", 2}, {"norm", 0}, {"skippedLesenSchreiben", false}};
    for (auto& norm : norms) {
        // Area 0 lies 0.6 below the wished place and area 4 lies 0.6 above it. For place 1, test2
        // in area 1 gets 0.7 and so the time 7.6 - 1 - 2.2 * 0.7 = 5.06.
        double above = place + 0.3 * (norm.area - 2);  // nobody is equally good at everything
        scores[norm.score] = norm.average + norm.growth + norm.spread * (norm.small ? -above : above);
    }
    return scores;
}

}  // namespace

json::object MathAssessmentAround(double place) { return EvaluateMath(ScoresAround(place, mathNorms)); }
json::object ReadingAssessmentAround(double place) { return EvaluateReading(ScoresAround(place, readingNorms)); }

static const Members mathScores = {{"norm", Kind::Whole},    {"normPlatform", Kind::Text}, {"land", Kind::Whole},
                                   {"normLand", Kind::Text}, {"grade", Kind::Whole},       {"half", Kind::Whole}};
static const Members readingScores = {{"grade", Kind::Whole},
                                      {"testType", Kind::Text},
                                      {"reaktionMedian", Kind::Number},
                                      {"skippedLesenSchreiben", Kind::Flag}};

// Takes the members by value, because it adds the table's scores to them and the static lists must
// stay as they are.
static json::object ReadScores(const Call& call, Members members, std::span<const Norm> norms) {
    for (auto& norm : norms) members.push_back({norm.score, Kind::Number});
    json::object scores = ReadBody(call, members);
    // Place limits the grade upwards only; a grade of 0 would shift the averages the wrong way.
    if (scores.at("grade").as_int64() < 1) throw Refusal(60003, "there are no norms below the first grade");
    return scores;
}

std::string Evaluate(Call& call) {
    json::object payload;
    if (call.places[0] == "tobixmath") {
        json::object scores = ReadScores(call, mathScores, mathNorms);
        // Norm 1 belongs to "Computer"; any other number has to come with "Mobile".
        if (scores.at("normPlatform") != (scores.at("norm") == 1 ? "Computer" : "Mobile") ||
            scores.at("normLand") != "Germany")
            throw WrongCall("normPlatform or normLand isn't the name that belongs to its number");
        payload = EvaluateMath(scores);
    } else if (call.places[0] == "tobixdeu") {
        payload = EvaluateReading(ReadScores(call, readingScores, readingNorms));
    } else {
        throw Refusal(60001, "there is no such assessment");
    }
    return json::serialize(json::object{{"payload", payload}});
}
