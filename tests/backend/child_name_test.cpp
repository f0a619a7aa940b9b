/*
 * Feeds a table of raw names to ChildName::Typed and ChildName::Finished, where a single separator
 * at the end may stay while typing but not in the finished name.
 */
#include "backend/children/child_name.h"
#include <doctest/doctest.h>

TEST_CASE("children may be called as they are called") {
    struct {
        std::string written, typed, finished;
    } cases[] = {
        {"Anna-Lena", "Anna-Lena", "Anna-Lena"},
        {"Anna Lena", "Anna Lena", "Anna Lena"},
        {"Weiß", "Weiß", "Weiß"},
        {"Nguyễn Đức", "Nguyễn Đức", "Nguyễn Đức"},
        {"Оля", "Оля", "Оля"},
        {"Дар’я", "Дар’я", "Дар’я"},
        {"Zoë 2", "Zoë 2", "Zoë 2"},
        {"Anna ", "Anna ", "Anna"},
        {"Anna--", "Anna-", "Anna"},
        {" - Mia", "Mia", "Mia"},
        {"A. <b>;\n", "A b", "A b"},
        {"--", "", ""},
        {"÷😀", "", ""},
    };
    // Both calls get the raw text, so Finished has to manage without Typed having run before it.
    for (auto& each : cases) {
        CAPTURE(each.written);
        CHECK(ChildName::Typed(each.written) == each.typed);
        CHECK(ChildName::Finished(each.written) == each.finished);
    }
}
