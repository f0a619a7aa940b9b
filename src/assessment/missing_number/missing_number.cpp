#include "assessment/missing_number/missing_number.h"
#include "assessment/shared/gap_line.h"
#include "assessment/shared/result_manager.h"
#include "engine/data/text.h"

COMPONENT(Test_FZ)

namespace {

struct Row {
    const char* numbers = nullptr;
    int missing = 0;
};
constexpr struct {
    const char* id;
    Row byGrade[3];
} rows[] = {
    // id; up to the second grade, in the third, above. Where there is none, the one before it holds.
    {"B1", {{"1,2,X,4", 3}}},
    {"B2", {{"2,4,6,X", 8}}},
    {"B3", {{"3,2,X", 1}}},
    {"1", {{"9,10,X,12", 11}}},
    {"2", {{"17,16,15,X", 14}}},
    {"3", {{"4,7,10,X", 13}}},
    {"4", {{"22,21,20,X", 19}}},
    {"5", {{"X,34,35,36", 33}}},
    {"6", {{"X,20,25,30", 15}}},
    {"7", {{"18,X,14,12", 16}, {"80,90,100,X", 110}}},
    {"8", {{"40,50,X,70", 60}, {"152,X,146,143", 149}}},
    {"9", {{"66,64,62,X", 60}, {"95,98,X,104", 101}}},
    {"10", {{"X,84,89,94", 79}, {"X,302,306,310", 298}}},
    {"11", {{"X,42,45,48", 39}, {"25,X,225,325", 125}}},
    {"12", {{"71,X,67,65", 69}, {"X,400,405,410", 395}}},
    {"13", {{"92,88,X", 84}, {"610,X,606", 608}, {"990,X,1030", 1010}}},
    {"14", {{"40,X,36", 38}, {"89,99,X", 109}, {"2991,X,3011", 3001}}},
    {"15", {{"36,39,X", 42}, {"X,703,713", 693}, {"5500,X,5490", 5495}}},
    {"16", {{"X,47,37", 57}, {"X,798,794", 802}, {"14199,X,14203", 14201}}},
};

constexpr float timeToLook = 1.5f;  // after each step of the introduction

}  // namespace

Test_FZ::Test_FZ()
    : TypedAnswerTest({.title = "Fehlende Zahl",
                       .introduction = "TestFZ",
                       .table = &TobixMathData::fzList,
                       .timeLimit = 120,
                       .extraColumns = {"numberRow"}}) {}

std::vector<TestProcedure::Item> Test_FZ::InitTasks() const {
    std::vector<Item> all;
    for (auto& [id, byGrade] : rows) {
        const Row* row = &byGrade[ResultManager::Instance().GradeBand()];
        while (!row->numbers) row--;
        all.push_back({id, row->numbers, std::to_string(row->missing), {row->numbers}});
    }
    return all;
}

Task Test_FZ::Introduction() {
    ShowItem(CurrentItem());
    co_await Say(timeToLook);
    inputText->Words("3");
    co_await Say(timeToLook);
    PointAtKey(*controlNumbers->Child(3));
    co_await Say(timeToLook);
    PointAtKey(*controlBackspace);
    co_await Say();
    co_await TeachBackspace(true);
    PointAtKey(*controlSpace);
    co_await Say(timeToLook);
    display->Hide();
    ShowControls(false);
    co_await AskForStart({.silence = timeToLook});
}

void Test_FZ::ShowItem(const Item& item) {
    TypedAnswerTest::ShowItem(item);
    display->Need<GapLine>().Show(Replace(item.stim, ",", "   "), item.correct.Text());
}
