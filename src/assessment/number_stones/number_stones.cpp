/*
 * Builds the items from short codes, each holding a target and two or three stones, and works out
 * from the code itself whether the stones make the target. The same code travels as the item's
 * `stim` to ShowItem(), which unpacks it again to lay out the stones. After the practice,
 * TestItems() goes through two blocks, announcing the target before each timed part. The score
 * weighs the yes answers alone.
 */
#include "assessment/number_stones/number_stones.h"
#include "assessment/shared/test_voice.h"
#include "engine/data/text.h"

COMPONENT(Test_ZT)

namespace {

// "5_131nsn": the target, the values from left to right, and how each is shown, "n" as dots and "s" as a numeral.
constexpr std::string_view practiceCodes[] = {"4_31_nn_", "4_21_ns_", "4_211nnn", "4_221nsn"};
// The order matters: the first 70 codes have the target 5 and the other 70 the target 9, as
// `blocks` expects. No solution is stored, so a changed digit can turn a yes into a no.
constexpr std::string_view testCodes[] = {
    "5_41_ss_", "5_15_ns_", "5_131nsn", "5_32_sn_", "5_50_ns_", "5_22_ns_", "5_11_nn_",  // 1 to 7
    "5_33_nn_", "5_32_ns_", "5_53_sn_", "5_31_nn_", "5_023snn", "5_23_nn_", "5_33_ns_",  // 8 to 14
    "5_14_sn_", "5_211ssn", "5_14_sn_", "5_41_nn_", "5_13_nn_", "5_05_ss_", "5_05_nn_",  // 15 to 21
    "5_42_nn_", "5_53_ss_", "5_12_nn_", "5_411nsn", "5_50_ns_", "5_41_nn_", "5_33_nn_",  // 22 to 28
    "5_34_ns_", "5_50_ss_", "5_41_ns_", "5_14_nn_", "5_23_sn_", "5_12_nn_", "5_411snn",  // 29 to 35
    "5_31_ns_", "5_41_sn_", "5_23_ss_", "5_302nsn", "5_031nsn", "5_61_nn_", "5_34_ns_",  // 36 to 42
    "5_302nsn", "5_13_ns_", "5_23_ss_", "5_122nss", "5_43_ss_", "5_320nsn", "5_42_ss_",  // 43 to 49
    "5_32_nn_", "5_32_nn_", "5_41_ss_", "5_32_ns_", "5_31_ss_", "5_43_nn_", "5_312ssn",  // 50 to 56
    "5_60_nn_", "5_21_ns_", "5_32_ns_", "5_420snn", "5_14_ss_", "5_12_nn_", "5_111nnn",  // 57 to 63
    "5_23_nn_", "5_41_ns_", "5_401ssn", "5_11_nn_", "5_42_nn_", "5_14_nn_", "5_25_ss_",  // 64 to 70
    "9_46_nn_", "9_43_sn_", "9_63_sn_", "9_54_nn_", "9_28_sn_", "9_65_ss_", "9_72_nn_",  // 71 to 77
    "9_63_ss_", "9_43_ss_", "9_54_nn_", "9_47_ss_", "9_57_ss_", "9_72_ns_", "9_44_ss_",  // 78 to 84
    "9_432nns", "9_83_ns_", "9_45_nn_", "9_18_sn_", "9_37_ns_", "9_45_nn_", "9_450nsn",  // 85 to 91
    "9_38_ss_", "9_541nnn", "9_44_nn_", "9_72_nn_", "9_45_ns_", "9_45_sn_", "9_512nsn",  // 92 to 98
    "9_27_ns_", "9_81_ss_", "9_54_ns_", "9_35_sn_", "9_45_nn_", "9_54_sn_", "9_324ssn",  // 99 to 105
    "9_64_sn_", "9_432nsn", "9_26_ns_", "9_542nnn", "9_43_nn_", "9_27_ns_", "9_504nsn",  // 106 to 112
    "9_64_ss_", "9_57_nn_", "9_74_sn_", "9_46_ns_", "9_332snn", "9_54_nn_", "9_34_nn_",  // 113 to 119
    "9_53_nn_", "9_53_nn_", "9_441nnn", "9_33_sn_", "9_83_sn_", "9_63_nn_", "9_531snn",  // 120 to 126
    "9_63_nn_", "9_55_ns_", "9_54_nn_", "9_251ssn", "9_24_nn_", "9_54_ns_", "9_36_nn_",  // 127 to 133
    "9_442nsn", "9_28_ss_", "9_54_ss_", "9_45_nn_", "9_523nnn", "9_81_nn_", "9_54_nn_",  // 134 to 140
};
// `lastItem` follows the numbering of testCodes from 1. Adding or removing a code means moving
// these limits too. `target` is both the text shown and the end of the voice clip's name, as in
// "Target5".
constexpr struct {
    const char* target;
    size_t lastItem;
} blocks[] = {{"5", 70}, {"9", 140}};
constexpr float shortRest = 0.1f;

struct Stone {
    int value;
    bool asDots;
};

// The value at index 2, 3 or 4 has its kind three places further on: in "5_131nsn" the 3 at index
// 3 goes with the "s" at index 6. An underscore means no stone, so the two-stone codes yield two
// entries.
std::vector<Stone> StonesOf(std::string_view code) {
    std::vector<Stone> stones;
    for (size_t at = 2; at < 5; at++)
        if (code[at] != '_') stones.push_back({code[at] - '0', code[at + 3] == 'n'});
    return stones;
}

// Target and values are single digits. "5_131nsn" gives 1 + 3 + 1 = 5 and is a yes, while
// "5_15_ns_" gives 6 and is a no.
bool MakesTarget(std::string_view code) {
    int sum = 0;
    for (Stone stone : StonesOf(code)) sum += stone.value;
    return sum == code[0] - '0';
}

/// "1  Dots,3  Number"
std::string ToBlockString(std::string_view code) {
    std::vector<std::string> names;
    for (Stone stone : StonesOf(code))
        names.push_back(std::to_string(stone.value) + (stone.asDots ? "  Dots" : "  Number"));
    return Join(names, ",");
}

}  // namespace

Test_ZT::Test_ZT()
    : TwoChoiceTest({.title = "Zahlensteine",
                     .introduction = "TestZT",
                     .table = &TobixMathData::ztList,
                     .timeLimit = 90,
                     .extraColumns = {"targetNumber", "presentedBlock"}},
                    "Equal", "Unequal") {}

std::vector<TestProcedure::Item> Test_ZT::InitTasks() const {
    return Numbered(practiceCodes, testCodes, [this](std::string_view code) {
        // The two extra cells stand in the order of the names in extraColumns: the target, then
        // the stones in words.
        return Item{.stim = std::string(code),
                    .correct = Response(MakesTarget(code)),
                    .extra = {code.substr(0, 1), ToBlockString(code)}};
    });
}

Task Test_ZT::Introduction() {
    ShowItem(CurrentItem());
    co_await Say();
    ShowControls(true);
    PointAt(keyF->Position() + Vec3(45, -25));
    co_await Say();
    display->Hide();
    ShowControls(false);
    co_await AskForStart();
}

Task Test_ZT::TestItems() {
    for (auto& block : blocks) {
        // Waiting for quiet on both sides of the announcement keeps it apart from earlier speech
        // and from the items that follow.
        co_await Quiet();
        targetNumber->Words(block.target);
        assessment::voice::Play(std::string("Target") + block.target);
        Rest(shortRest);
        co_await Quiet();
        if (&block == blocks) Rest(shortRest);  // its time is running already
        co_await TimedPart(block.lastItem);
    }
}

void Test_ZT::ShowItem(const Item& item) {
    constexpr float pitch = 226;
    std::vector<Stone> shown = StonesOf(item.stim);
    // The third stone is hidden for a pair and comes back for three. The first two are used by
    // every code.
    stones[2]->object().Show(shown.size() == 3);
    for (size_t i = 0; i < shown.size(); i++) {
        // The row is centred on 0: two stones stand at -113 and 113, three at -226, 0 and 226.
        stones[i]->object().LocalPosition({(i - (shown.size() - 1) / 2.f) * pitch, 0});
        if (shown[i].asDots) stones[i]->ShowDomino(shown[i].value);
        else stones[i]->ShowNumeral(shown[i].value);
    }
}

/// Hits less false alarms: only a yes counts.
void Test_ZT::Score(TobixMathEvaluationRequest& scores) const {
    // Ten right yes answers and three wrong ones give 7, however often no was chosen. More wrong
    // than right ones make the score negative.
    int score = 0;
    for (const Answer& answer : answers)
        if (answer.given == Response(true)) score += answer.isRight ? 1 : -1;
    scores.test6Score = float(score);
}
