#include "backend/child_rules.h"
#include "backend_test.h"

static const char* family = R"({"children": [
    {"name": "Mia", "gold": 100, "icon": 3, "day": 31, "badgeList": [4],
     "gameSettings": {"ravolin": {"game1Level": 5, "statisticsCompletedTrainingDays": 12, "fromTheFuture": 7}, "partner": {}}},
    {"name": "Tom", "pin": "1234", "garden": "two tulips", "school": {"isStoryActive": true}}]})";

TEST_CASE("a child is there with what the service keeps, and what the app changes goes back") {
    BackendTest device;
    auto account = device.SignIn(family);
    Subusers& children = *device.client().Subusers;
    REQUIRE(device.Wait(TarnukApiExtensions::LoadSubusersAndAllData()));
    REQUIRE(children.Count() == 2);
    CHECK(Subusers::ActiveChild() == nullptr);
    children.SelectActive(0);
    Subuser& mia = *Subusers::ActiveChild();
    CHECK(mia.name == "Mia");
    CHECK(mia.badgeList == std::vector{4});
    CHECK(mia.managedBy == Subuser::ManagedByAccountType::User);
    CHECK(mia.Settings.Ravolin().game1Level == 5);
    CHECK(mia.Settings.Ravolin().game2Level == 1);
    CHECK(mia.StatisticsStartedTrainingDays() == 12);
    CHECK(mia.TobixStoryData.GetStoryProgressById(0).finishedCount == 1);
    CHECK(children.Item(1).Data.Garden.data == "two tulips");
    CHECK(children.Item(1).schoolSettings.isStoryActive);

    mia.gold += 12;
    mia.Settings.Ravolin().game1Level++;
    mia.LastPlayedDate(DateTime::Now());
    mia.Save();
    device.Until([&] { return !children.HasQueue(); });
    auto stored = device.Stored(account, 0);
    CHECK(stored.at("gold") == 112);
    auto settings = boost::json::parse(stored.at("gameSettings").as_string());
    auto math = boost::json::parse(settings.at("ravolin").as_string());
    CHECK(math.at("game1Level") == 6);
    CHECK(math.at("fromTheFuture") == 7);    // another version of the app knows what it is
    CHECK(settings.at("partner") == "{}");
    CHECK(mia.TodaysTrainingDay() == 12);
    CHECK(device.log == "");
}
