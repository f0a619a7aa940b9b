/*
 * Lets days pass, reopens the menu and looks whether the app asks for a rating, depending on how
 * the parent answered before.
 */
#include "menu_test.h"
#include "parents/app_menu.h"

namespace {

struct RatingTest : MenuTest {
    explicit RatingTest(const std::string& settings = "{}")
        : MenuTest(R"({"accepted": true, "settings": )" + settings + R"(, "children": [{"name": "Mia"}]})") {}

    // Days add up over the calls: 2.9 and 0.2 make 3.1. The menu is closed and shown again because
    // the question comes with its opening.
    bool AsksAfter(double days) {
        App::GoAway(days * 86400);
        Run(2);
        AppMenu::instance().OnCloseMenu();
        AppMenu::instance().OnShowMenu();
        Run(1.5f);
        return Find("rate now").IsActive();
    }
};

}  // namespace

TEST_CASE("a rating is asked for after three days, then a week after each of three postponements") {
    RatingTest app;
    CHECK_FALSE(app.AsksAfter(2.9));
    REQUIRE(app.AsksAfter(0.2));
    // After the fourth postponement even 7.1 more days bring no question.
    for (int postponed = 1; postponed <= 4; postponed++) {
        app.Click("rate later");
        CHECK_FALSE(app.AsksAfter(6.9));
        REQUIRE(app.AsksAfter(0.2) == (postponed < 4));
    }
}

TEST_CASE("who has rated is asked again by another version, who declined never") {
    for (auto [answer, rates] : {std::pair("rate now", true), {"rate never", false}}) {
        RatingTest app;
        REQUIRE(app.AsksAfter(4));
        app.Click(answer);
        CHECK((app.log.find("Opens market://") != std::string::npos) == rates);
        CHECK_FALSE(app.AsksAfter(30));
        // Makes the rating belong to another version, which brings the question back without any
        // wait, but not for who declined.
        Preferences().Set("ratedVersion", "0.9.0");
        CHECK(app.AsksAfter(0) == rates);
    }
}

TEST_CASE("a school is not asked for a rating") { CHECK_FALSE(RatingTest(R"({"school": true})").AsksAfter(4)); }
