#include "backend/children/profile.h"
#include "app/json_tarnuk.h"
#include "backend/children/story_data.h"
#include "backend/children/subuser_settings.h"
#include <boost/json/serialize.hpp>
#include <map>

namespace json = boost::json;

// Records to profiles and back

/// An edition's settings without what is as in a new child. A text that can't be read stays one.
template <class Settings> static json::value ValuesOf(const std::string& text) {
    if (text.empty()) return json::object();
    static const json::value fresh = ParseJson(ToJson(Settings()));
    boost::system::error_code error;
    json::value values = json::parse(CamelCaseMemberNames(text), error);
    if (error || !values.is_object()) return json::value(text);
    for (auto& member : fresh.get_object())
        if (auto found = values.get_object().find(member.key()); found != values.get_object().end())
            if (found->value() == member.value()) values.get_object().erase(found);
    return values;
}

static json::value Sorted(const json::value& value) {
    if (!value.is_object()) return value;
    std::map<std::string_view, json::value> members;
    for (auto& member : value.get_object()) members[member.key()] = Sorted(member.value());
    return json::object(members.begin(), members.end());
}

std::string Profile::Of(const ResponseSubuser& record) {
    SubuserSettings settings = SubuserSettings::Of(record.gameSettings);
    TobixStoryData story = JsonTarnuk::FromJson<TobixStoryData>(record.tobixStoryData, true).value();
    json::object profile = {
        {"name", record.name},
        {"icon", record.icon},
        {"gender", record.gender},
        {"gold", record.gold},
        {"badgeList", json::value_from(record.badgeList)},
        {"ravolin", ValuesOf<RavolinSettings>(settings.ravolin)},
        {"sipuna", ValuesOf<SipunaSettings>(settings.sipuna)},
        {"partner", settings.partner},
        {"brelt", settings.brelt},
        {"lastPickedStoryId", story.lastPickedStoryId},
    };
    if (record.developer) profile["developer"] = 1;
    if (!settings.unreadable.empty()) profile["unreadableSettings"] = settings.unreadable;
    for (auto& [id, day, finished] : story.storyProgress)
        if (day > 1 || finished > 0) profile["story" + std::to_string(id)] = {finished, day};
    return json::serialize(Sorted(profile));
}

static std::string TextOf(const json::value& settings) {
    return settings.is_string() ? std::string(settings.get_string()) : json::serialize(settings);
}

void Profile::Put(const std::string& profile, ResponseSubuser& record) {
    json::value values = ParseJson(profile);
    record.name = values.at("name").as_string();
    record.icon = values.at("icon").to_number<int>();
    record.gender = values.at("gender").to_number<int>();
    record.gold = values.at("gold").to_number<int>();
    record.badgeList = json::value_to<std::vector<int>>(values.at("badgeList"));
    record.developer = values.get_object().contains("developer");
    record.gameSettings = ToJson(std::map<std::string, std::string>{{"ravolin", TextOf(values.at("ravolin"))},
                                                                    {"sipuna", TextOf(values.at("sipuna"))},
                                                                    {"partner", TextOf(values.at("partner"))},
                                                                    {"brelt", TextOf(values.at("brelt"))}});
    if (auto* unreadable = values.get_object().if_contains("unreadableSettings"))
        record.gameSettings = unreadable->as_string();
    TobixStoryData story;
    story.lastPickedStoryId = values.at("lastPickedStoryId").to_number<int>();
    for (auto& [name, place] : values.get_object())
        if (name.starts_with("story"))
            story.SetStoryProgress({.storyId = std::stoi(std::string(name.substr(5))),
                                    .currentDay = place.at(1).to_number<int>(),
                                    .finishedCount = place.at(0).to_number<int>()});
    record.tobixStoryData = ToJson(story);
}

bool Profile::IsReadable(const std::string& profile) {
    try {
        ResponseSubuser record;
        Put(profile, record);
        return true;
    } catch (const std::exception&) {
        return false;
    }
}

// What comes of two sides. A value that is absent is that of a new child.

static json::value Get(const json::value& values, std::string_view name) {
    const json::value* found = values.is_object() ? values.get_object().if_contains(name) : nullptr;
    return found ? *found : json::value();
}
static std::int64_t Number(const json::value& value) { return SignedIn(value).value_or(0); }

/// Levels below 0 belong to games that the child needs no more. A place in a story is [how often it was finished, day].
static std::pair<std::int64_t, std::int64_t> HowFar(const json::value& value) {
    if (value.is_array()) return {Number(value.at(0)), Number(value.at(1))};
    return {std::abs(Number(value)), Number(value) < 0};
}

static json::value AllOf(json::value list, const json::value& more) {
    for (auto& item : more.as_array())
        if (!std::ranges::count(list.as_array(), item)) list.as_array().push_back(item);
    return list;
}

static json::value JoinMembers(const json::value& known, const json::value& ours, const json::value& theirs);

static json::value JoinValue(std::string_view name, const json::value& known, const json::value& ours,
                             const json::value& theirs) {
    if (ours == known) return theirs;
    if (theirs == known) return ours;
    if (ours.is_object() && theirs.is_object()) return JoinMembers(known, ours, theirs);
    if (name == "gold" || name == "completedGamesCount" || name == "statisticsCompletedTrainingGames")
        return Number(ours) + Number(theirs) - Number(known);
    if (name == "badgeList") return AllOf(theirs, ours);
    if (name.ends_with("Level") || name.starts_with("story")) return HowFar(ours) > HowFar(theirs) ? ours : theirs;
    return theirs;
}

constexpr const char* trainingDay[] = {"statisticsStartedTrainingDays", "lastPlayedDate", "gamesToPlay"};

/// The days that a child has begun, the date of the last one, and how much of it is played.
static std::tuple<std::int64_t, std::string, int> DayIn(const json::value& settings) {
    json::value games = Get(settings, "gamesToPlay");
    return {Number(Get(settings, "statisticsStartedTrainingDays")),
            TextIn(Get(settings, "lastPlayedDate")).value_or(""),
            games.is_array() ? -int(games.get_array().size()) : 0};
}

static json::value JoinMembers(const json::value& known, const json::value& ours, const json::value& theirs) {
    std::set<std::string> names;
    for (auto* side : {&ours, &theirs})
        for (auto& member : side->get_object()) names.insert(member.key());
    json::object joined;
    for (auto& name : names) joined[name] = JoinValue(name, Get(known, name), Get(ours, name), Get(theirs, name));

    // The parts of a training day belong together.
    if (DayIn(ours) != DayIn(known) && DayIn(theirs) != DayIn(known))
        for (const char* name : trainingDay)
            if (names.contains(name)) joined[name] = Get(DayIn(ours) > DayIn(theirs) ? ours : theirs, name);
    for (auto& name : names)
        if (joined[name].is_null()) joined.erase(name);
    return Sorted(joined);
}

std::string Profile::Join(const std::string& known, const std::string& ours, const std::string& theirs) {
    return json::serialize(JoinMembers(ParseJson(known), ParseJson(ours), ParseJson(theirs)));
}
