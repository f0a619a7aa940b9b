#include "app/scenes/scene_loader.h"
#include "app/settings/build_settings.h"
#include "backend/account/user.h"
#include "backend/children/profile.h"
#include "backend/children/subusers.h"
#include "backend/transport/client.h"
#include "engine/app.h"
#include "engine/clock.h"
#include "engine/data/numbers.h"
#include "engine/data/text.h"
#include "engine/drawing/screen.h"
#include "engine/input/script.h"
#include "engine/net/http.h"
#include "engine/sound/sound_device.h"
#include "engine/storage/preferences.h"
#include "flow/game_catalogue.h"
#include "framework/player.h"
#include <algorithm>

// Steps for scripts against the local service:
//
//     account {"children": [{"name": "Mia", "gold": 100}]}
//                            the device begins with such an account ("PUT /test/account" in service/README.md); stands
//                            first
//     elsewhere {"email": "a@home.example"}
//                            such an account is there, but not on this device
//     mail                   waits for a mail of the service, and opens its link
//     go Game_1_ZS1, Treasure
//                            the first child leaves the menu for these scenes
//     service {"path": "/prod_v5/user", "answer": "none"}
//                            how the service misbehaves from now on ("PUT /test/behaviour"); [] ends that
//     mute                   nothing can be heard on the device
//     night                  the device sleeps until half past seven
//     day 80                 the first child taps its card and plays its day, right in 80 of 100 tasks; a new child is
//                            under way already
//     kept 10 3              until the service has all that the first child has earned, with 10 games and story day 3;
//                            without the second number the story may be at any day
//     game build/day/4       a picture of the game that is played, named after it: "4 Game: Star signs.png"
//     story 2 4 1            until the service has the first child in story 2 at day 4, with 1 finished run

static boost::json::value Ask(const std::string& method, const std::string& path, const std::string& body = {}) {
    const VelmorSettings* build = VelmorSettings::instance();
    if (!build) throw std::runtime_error("this step asks the local service: start the app with its --settings");
    WebRequest request(method, build->webHost + path);
    if (!body.empty()) request.body = body;
    request.Send();
    while (!request.IsDone()) Http::Poll(0.01);
    if (request.Status() != 200)
        throw std::runtime_error("the service refuses it: " + request.Text() + request.Failure());
    return ParseJson(request.Text());
}

/// The first child, as the service has it.
static boost::json::value StoredChild() {
    std::string account = VelmorSettings::instance() ? std::to_string(TarnukAPI::Instance().User->id) : "";
    return Ask("GET", "/test/account/" + account).at("children").at(0);
}

static Scripts::Work BeginWithAccount(const std::string& account) {
    ParseJson(account);  // says now what makes no sense
    return [=] {
        Preferences().Set("TarnukAPI_DeviceToken",
                          boost::json::serialize(Ask("PUT", "/test/account", account).at("deviceToken")));
        return "";
    };
}

static Scripts::Work MakeOtherAccount(const std::string& account) {
    ParseJson(account);
    return [=] {
        Ask("PUT", "/test/account", account);
        return "";
    };
}

static Scripts::Work OpenMail(const std::string&) {
    return [] { return Ask("PUT", "/test/mail", "{}").at("opened").as_bool() ? "" : "no mail has come"; };
}

static Scripts::Work LetServiceMisbehave(const std::string& behaviour) {
    ParseJson(behaviour);
    return [=] {
        Ask("PUT", "/test/behaviour", behaviour);
        return "";
    };
}

static Scripts::Work Mute(const std::string&) {
    return [] {
        SoundDevice::Mute();
        return "";
    };
}

static bool IsAtMenu() { return Scenes::ActiveName() == "TxMainMenu" && !TxSceneLoader::instance().IsInTransition(); }

static Scripts::Work GoThrough(const std::string& words) {
    std::vector<std::string> scenes = Split(words, ',');
    for (std::string& scene : scenes) scene = Trim(scene);
    return [=, isOnItsWay = false]() mutable -> std::string {
        if (!isOnItsWay && !IsAtMenu()) return "the menu isn't there";
        auto& loader = TxSceneLoader::instance();
        if (isOnItsWay) return loader.IsInTransition() ? "the scene is still to come" : "";
        TarnukAPI::Instance().Subusers->SelectActive(0);
        loader.PopulateScenes(scenes);
        loader.SceneEnded();
        isOnItsWay = true;
        return "the scene is still to come";
    };
}

static Scripts::Work Sleep(const std::string&) {
    Scripts::NeedSimulatedClock();
    return [morning = DateTime()]() mutable {
        DateTime now = DateTime::Now();
        if (morning.IsSmallest()) {
            constexpr auto halfPastSeven = std::chrono::minutes(7 * 60 + 30);
            morning = now.Day() + halfPastSeven;
            if (morning <= now) morning = morning + std::chrono::hours(24);
            App::GoAway(InSeconds(morning - DateTime::UtcNow()));  // the clocks may change in that night
        }
        return now < morning ? "it sleeps" : "";
    };
}

static Scripts::Work PlayDay(const std::string& words) {
    auto percent = ReadInt(words);
    if (!percent) throw std::invalid_argument("how many of a hundred tasks right?");
    auto card = [](Vec2& pixels) -> std::string {
        Object* card = IsAtMenu() ? Scenes::Find(TarnukAPI::Instance().Subusers->Item(0).name) : nullptr;
        return card ? Hand::WhyNot(*card, pixels) : "the menu isn't there";
    };
    return [=, tap = Hand::Tap(card), player = Ref<Player>(), begun = Clock::RealSeconds(),
            plays = false]() mutable -> std::string {
        if (IsAtMenu()) return plays ? "" : "its card isn't tapped yet: " + tap();
        plays = Scenes::ActiveName() != "TxStartup";
        constexpr double longest = 2 * 60 * 60;
        if (Clock::RealSeconds() - begun > longest)
            throw std::runtime_error("the day doesn't end: " + Scenes::ActiveName());
        if (!player && (player = Scenes::First<Player>())) player->Begin(*percent);
        return "it plays";
    };
}

static Scripts::Work ShootGame(const std::string& place) {
    return [=, isDrawn = false]() mutable -> std::string {
        auto* game = TxGames::GetCurrentSceneGameDefinition();
        if (!game) return "no game is played";
        if (!std::exchange(isDrawn, true)) return "it waits for what was done last to be drawn";
        Screen::Save(fmt::format("{} Game: {}.png", place, game->fullNameTranslationText()));
        return "";
    };
}

static std::string ProfileIn(const std::string& child) {
    return Profile::Of(JsonTarnuk::FromJson<ResponseSubuser>(child).value());
}

static Scripts::Work WaitUntilKept(const std::string& words) {
    auto numbers = Split(words, ' ', EmptyParts::Drop);
    auto games = numbers.empty() ? std::nullopt : ReadInt(numbers[0]);
    auto storyDay = numbers.size() > 1 ? ReadInt(numbers[1]) : std::nullopt;
    if (!games) throw std::invalid_argument("how many games, and which day of the story?");
    return [=]() -> std::string {
        auto stored = StoredChild();
        Subuser& child = TarnukAPI::Instance().Subusers->Item(0);
        std::string ours = ProfileIn(child.ToServerJSON()), theirs = ProfileIn(boost::json::serialize(stored));
        if (theirs != ours) return fmt::format("the service has {}\nand not {}", theirs, ours);
        if (child.Data.Garden.data.empty() ||
            Garden::Read(stored.at("garden").as_string().c_str()).text != child.Data.Garden.data)
            return "the garden isn't there";

        int played = 0;
        for (auto& result : stored.at("summaries").as_array()) {
            auto& summary = result.at("summary").as_object();
            if (!summary.contains("game")) continue;  // a test
            played++;
            if (std::ranges::count(result.at("data").as_string(), '\n') < summary.at("count").to_number<int>())
                return "there are tasks without rows";
        }
        if (played > 0 && child.gold == 0) return "there are games without coins";
        int day = child.TobixStoryData.GetStoryProgressById(0).currentDay;
        bool isDone = played == games && day == storyDay.value_or(day);
        return isDone ? "" : fmt::format("there are {} games, and the story is at day {}", played, day);
    };
}

static Scripts::Work WaitForStory(const std::string& words) {
    auto numbers = Split(words, ' ', EmptyParts::Drop);
    if (numbers.size() != 3 || !std::ranges::all_of(numbers, [](auto& each) { return ReadInt(each).has_value(); }))
        throw std::invalid_argument("which story, which day, and how many finished runs?");
    return [=]() -> std::string {
        auto stored = StoredChild();
        auto stories = JsonTarnuk::FromJson<TobixStoryData>(stored.at("tobixStoryData").as_string().c_str());
        if (!stories) return "the service has no story";
        const TobixStoryProgress& kept = stories->GetStoryProgressById(*ReadInt(numbers[0]));
        if (kept.currentDay == ReadInt(numbers[1]) && kept.finishedCount == ReadInt(numbers[2])) return "";
        return fmt::format("it is at day {}, with {} finished runs", kept.currentDay, kept.finishedCount);
    };
}

[[maybe_unused]] static const bool taught =
    (Scripts::Teach("account", BeginWithAccount), Scripts::Teach("service", LetServiceMisbehave),
     Scripts::Teach("elsewhere", MakeOtherAccount), Scripts::Teach("mail", OpenMail), Scripts::Teach("mute", Mute),
     Scripts::Teach("go", GoThrough), Scripts::Teach("night", Sleep), Scripts::Teach("day", PlayDay, true),
     Scripts::Teach("game", ShootGame), Scripts::Teach("kept", WaitUntilKept), Scripts::Teach("story", WaitForStory),
     true);
