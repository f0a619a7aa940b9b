#pragma once
#include "assessment/shared/typed_answer_test.h"
#include <span>

/// A test that shows a line with a gap, and the child types the number that is missing there.
class GapTest : public TypedAnswerTest {
public:
    struct Line {
        const char* text = nullptr;  // with an "X" for the gap
        int missing = 0;
    };
    struct Entry {
        const char* id;
        Line byGrade[3];  // up to the second grade, in the third, above; where there is none, the one before it holds
    };

protected:
    /// `timeToLook` follows each step of the introduction.
    GapTest(Rules rules, std::span<const Entry> entries, float timeToLook = 0)
        : TypedAnswerTest(std::move(rules)), entries(entries), timeToLook(timeToLook) {}

    virtual MixedRow ExtraCells(std::string_view line) const = 0;
    virtual std::string AsShown(const std::string& line) const = 0;

private:
    std::vector<Item> InitTasks() const override;
    Task Introduction() override;
    void ShowItem(const Item& item) override;

    std::span<const Entry> entries;
    float timeToLook;

    SCENE_VALUES(GapTest, TypedAnswerTest)
};
