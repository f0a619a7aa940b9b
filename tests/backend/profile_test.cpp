#include "backend/children/profile.h"
#include "backend/children/subuser_settings.h"
#include "engine/data/json.h"
#include <doctest/doctest.h>

TEST_CASE("what two tablets have changed in a child becomes one, value by value") {
    struct {
        const char *known, *ours, *theirs, *joined;
    } cases[] = {
        {R"("gold":100)", R"("gold":112)", R"("gold":100,"name":"Maria")", R"("gold":112,"name":"Maria")"},
        {R"("gold":100)", R"("gold":112)", R"("gold":150)", R"("gold":162)"},
        {R"("icon":1)", R"("icon":2)", R"("icon":3)", R"("icon":3)"},
        {R"("badgeList":[1])", R"("badgeList":[1,2])", R"("badgeList":[1,3])", R"("badgeList":[1,3,2])"},
        {"", R"("ravolin":{"game1Level":4,"completedGamesCount":2})",
         R"("ravolin":{"game1Level":3,"completedGamesCount":5})",
         R"("ravolin":{"completedGamesCount":7,"game1Level":4})"},
        // A game that is out of the rotation was played to its last level.
        {R"("sipuna":{"m4g01Level":7})", R"("sipuna":{"m4g01Level":8})", R"("sipuna":{"m4g01Level":-8})",
         R"("sipuna":{"m4g01Level":-8})"},
        // The second time through a story is further than any day of the first.
        {R"("story0":[0,29])", R"("story0":[1,2])", R"("story0":[0,30],"story2":[0,4])",
         R"("story0":[1,2],"story2":[0,4])"},
        // The later one of two coin hunts.
        {"", R"("ravolin":{"lastNubbetCompletedGamesCount":9,"lastNubbetDate":"2024-03-06 08:00:00"})",
         R"("ravolin":{"lastNubbetCompletedGamesCount":8,"lastNubbetDate":"2024-03-05 08:00:00"})",
         R"("ravolin":{"lastNubbetCompletedGamesCount":9,"lastNubbetDate":"2024-03-06 08:00:00"})"},
        // Both have got the badge that came with the twelfth game.
        {R"("sipuna":{"lastBadgeCompletedGamesCount":11,"statisticsCompletedTrainingGames":11})",
         R"("badgeList":[1],"sipuna":{"lastBadgeCompletedGamesCount":13,"statisticsCompletedTrainingGames":13})",
         R"("badgeList":[1],"sipuna":{"lastBadgeCompletedGamesCount":12,"statisticsCompletedTrainingGames":12})",
         R"("badgeList":[1],"sipuna":{"lastBadgeCompletedGamesCount":13,"statisticsCompletedTrainingGames":14})"},
        // Nothing can be made of such a level.
        {R"("ravolin":{"game1Level":7})", R"("ravolin":{"game1Level":8})", R"("ravolin":{"game1Level":[]})",
         R"("ravolin":{"game1Level":8})"},
        // One side has only played a game of the old day, the other has begun a new one.
        {R"("ravolin":{"gamesToPlay":["a","b"],"lastPlayedDate":"2024-03-05 08:00:00","statisticsStartedTrainingDays":5})",
         R"("ravolin":{"gamesToPlay":["b"],"lastPlayedDate":"2024-03-05 08:00:00","statisticsStartedTrainingDays":5})",
         R"("ravolin":{"gamesToPlay":["c","d"],"lastPlayedDate":"2024-03-06 08:00:00","statisticsStartedTrainingDays":6})",
         R"("ravolin":{"gamesToPlay":["c","d"],"lastPlayedDate":"2024-03-06 08:00:00","statisticsStartedTrainingDays":6})"},
        // Both have played a whole day, and no game is left of either.
        {"", R"("ravolin":{"lastPlayedDate":"2024-03-05 08:00:00","statisticsStartedTrainingDays":1})",
         R"("ravolin":{"lastPlayedDate":"2024-03-06 08:00:00","statisticsStartedTrainingDays":1})",
         R"("ravolin":{"lastPlayedDate":"2024-03-06 08:00:00","statisticsStartedTrainingDays":1})"},
    };
    auto object = [](const char* members) { return "{" + std::string(members) + "}"; };
    for (auto& c : cases) {
        CAPTURE(c.joined);
        CHECK(Profile::Join(object(c.known), object(c.ours), object(c.theirs)) == object(c.joined));
    }
}

TEST_CASE("of a day on two tablets the one that went further counts, whichever of them joins it") {
    struct {
        const char *known, *one, *other, *joined;
    } cases[] = {
        // One has played the whole day, the other a game of it; its clock is ahead.
        {R"("lastPlayedDate":"2024-03-05 11:00:00","statisticsStartedTrainingDays":5)",
         R"("lastPlayedDate":"2024-03-06 10:59:59","statisticsStartedTrainingDays":6)",
         R"("gamesToPlay":["b"],"lastPlayedDate":"2024-03-06 11:00:00","statisticsStartedTrainingDays":6)",
         R"("lastPlayedDate":"2024-03-06 10:59:59","statisticsStartedTrainingDays":6)"},
        // The first one has been without a line for some days.
        {R"("lastPlayedDate":"2024-03-04 11:00:00","statisticsStartedTrainingDays":5)",
         R"("gamesToPlay":["b"],"lastPlayedDate":"2024-03-06 11:00:00","statisticsStartedTrainingDays":7)",
         R"("lastPlayedDate":"2024-03-06 11:00:00","statisticsStartedTrainingDays":6)",
         R"("lastPlayedDate":"2024-03-06 11:00:00","statisticsStartedTrainingDays":7)"},
        // Both have only begun, and would go on with another game.
        {"", R"("gamesToPlay":["a","b"],"lastPlayedDate":"2024-03-06 11:00:00")",
         R"("gamesToPlay":["b","a"],"lastPlayedDate":"2024-03-06 11:00:00")",
         R"("gamesToPlay":["b","a"],"lastPlayedDate":"2024-03-06 11:00:00")"},
    };
    auto math = [](const char* members) { return R"({"ravolin":{)" + std::string(members) + "}}"; };
    for (auto& c : cases) {
        CAPTURE(c.joined);
        CHECK(Profile::Join(math(c.known), math(c.one), math(c.other)) == math(c.joined));
        CHECK(Profile::Join(math(c.known), math(c.other), math(c.one)) == math(c.joined));
    }
}

TEST_CASE("a profile is the same for the same values, and comes back from its text") {
    ResponseSubuser child{.name = "Mia", .icon = 3, .gold = 112, .badgeList = std::vector{4}};
    using Texts = std::map<std::string, std::string>;
    child.gameSettings =
        ToJson(Texts{{"ravolin", R"({"game1Level":6,"newer":7})"}, {"sipuna", "broken {"}, {"partner", "{}"}});
    child.tobixStoryData =
        R"({"lastPickedStoryId":2,"storyProgress":[{"storyId":2,"currentDay":3,"finishedCount":1}]})";
    std::string profile = Profile::Of(child);

    ResponseSubuser other = child;
    other.gameSettings = ToJson(Texts{
        {"ravolin", R"({ "game2Level": 1, "newer": 7, "game1Level": 6 })"}, {"sipuna", "broken {"}, {"partner", "{}"}});
    other.tobixStoryData =
        R"({"storyProgress":[{"storyId":0},{"storyId":2,"finishedCount":1,"currentDay":3}],"lastPickedStoryId":2})";
    CHECK(Profile::Of(other) == profile);

    ResponseSubuser back;
    Profile::Put(profile, back);
    CHECK(Profile::Of(back) == profile);
    CHECK(FromJson<SubuserSettings>(back.gameSettings)->sipuna == "broken {");
}
