/*
 * Checks how a version is parsed and compared, and how the label shows it from a settings file.
 */
#include "app/settings/build_settings.h"
#include "app/settings/device.h"
#include "app/widgets/version_label.h"
#include "app_test.h"
#include "engine/drawing/text.h"

static std::string Read(const char* text) {
    auto version = TxSemanticVersion::StringToVersion(text);
    return version ? version->ToString() : "none";
}

TEST_CASE("a version is three whole numbers joined by points, compared from the left") {
    // Spaces and a plus sign before a number are accepted and gone from the result. The last text
    // below fails because its number doesn't fit into 32 bits.
    CHECK(Read(" 1.+2. 30") == "1.2.30");
    for (auto text : {"", "1.2", "1.2.3.4", "1..3", "1.2.3b", "1.2.99999999999"}) {
        CAPTURE(text);
        CHECK(Read(text) == "none");
    }
    // Compared as text, "10" would come before "9"; the parts have to be compared as numbers.
    CHECK(TxSemanticVersion{1, 9, 9} < TxSemanticVersion{1, 10, 0});
    CHECK(TxSemanticVersion{1, 99, 99} < TxSemanticVersion{2, 0, 0});
    CHECK(TxSemanticVersion{1, 2, 3} <= TxSemanticVersion{1, 2, 3});
}

TEST_CASE("the version can be read before anybody has signed in, and by a tap also the build") {
    AppTest test;
    std::string file = test.folder / "settings.json";
    // Just the major number is given, and the label shows 1 for each of the other two.
    WriteFile(file, R"({"_version": {"major": 2}, "gitHash": "a1b2c3", "buildDate": "2024-03-05"})");
    VelmorSettings::Use(file);
    test.Load("start", R"({ "objects": [ { "name": "version", "Text": {}, "tobixVersion": {} } ] })");
    Text& label = test.Find<Text>("version");
    std::string whole = "2.1.1  (a1b2c3    2024-03-05    " + ThisDevice::Runtime() + ")";
    // Each round checks first and taps afterwards, so the texts go from short to whole and back to
    // short.
    for (std::string shown : {std::string("2.1.1"), whole, std::string("2.1.1")}) {
        CHECK(label.Words() == shown);
        test.Find<tobixVersion>("version").OnClick();
    }
    VelmorSettings::Use("");
}
