/*
 * Turns the entries into items for the child's grade band and shows each through a GapLine. The
 * introduction demonstrates the first practice item: it fills in the answer itself, points at the
 * keys, has Backspace taught and then asks for the start.
 */
#include "assessment/shared/gap_test.h"
#include "assessment/shared/gap_line.h"
#include "assessment/shared/result_manager.h"

std::vector<TestProcedure::Item> GapTest::InitTasks() const {
    std::vector<Item> all;
    for (auto& [id, byGrade] : entries) {
        // From band 2 the search may step through 2, 1 and 0. The first line of an entry must have
        // a text, as nothing else ends the loop.
        const Line* line = &byGrade[ResultManager::Instance().GradeBand()];
        while (!line->text) line--;
        all.push_back({id, line->text, std::to_string(line->missing), ExtraCells(line->text)});
    }
    return all;
}

/// With the first practice item as the example.
Task GapTest::Introduction() {
    std::string missing = CurrentItem().correct.Text();
    ShowItem(CurrentItem());
    co_await Say(timeToLook);
    inputText->Words(missing);
    co_await Say(timeToLook);
    PointAtKey(*controlNumbers->Child(missing));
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

void GapTest::ShowItem(const Item& item) {
    TypedAnswerTest::ShowItem(item);
    display->Need<GapLine>().Show(AsShown(item.stim), item.correct.Text());
}
