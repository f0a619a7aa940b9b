#include "app/version.h"
#include <doctest/doctest.h>

static std::string Read(const char* text) {
    auto version = TxSemanticVersion::StringToVersion(text);
    return version ? version->ToString() : "none";
}

TEST_CASE("a version is three whole numbers joined by points, compared from the left") {
    CHECK(Read(" 1.+2. 30") == "1.2.30");
    for (auto text : {"", "1.2", "1.2.3.4", "1..3", "1.2.3b", "1.2.99999999999"}) {
        CAPTURE(text);
        CHECK(Read(text) == "none");
    }
    CHECK(TxSemanticVersion{1, 9, 9} < TxSemanticVersion{1, 10, 0});
    CHECK(TxSemanticVersion{1, 99, 99} < TxSemanticVersion{2, 0, 0});
    CHECK(TxSemanticVersion{1, 2, 3} <= TxSemanticVersion{1, 2, 3});
}
