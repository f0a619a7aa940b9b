/*
 * Turns a child's record into one canonical JSON text and back, and merges two such texts that
 * grew from the same known one. `Of` lays the record's values over the known profile or over that
 * of a new child, and sorts the members, so that equal values give equal texts that can be
 * compared or hashed. `Put` goes the other way and relies on the members that a new profile has.
 * `Join` walks through the three texts member by member and picks a rule by the member's name, so
 * renaming a setting can change how it is merged.
 */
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
    // No settings at all are the same as those of a new child, so both give an empty object.
    if (text.empty()) return json::object();
    static const json::value fresh = ParseJson(ToJson(Settings()));
    boost::system::error_code error;
    json::value values = json::parse(CamelCaseMemberNames(text), error);
    if (error || !values.is_object()) return json::value(text);
    // The loop runs over the defaults, not over `values`, so erasing from `values` doesn't disturb
    // it. Members that `Settings` doesn't know stay, and are carried along.
    for (auto& member : fresh.get_object())
        if (auto found = values.get_object().find(member.key()); found != values.get_object().end())
            if (found->value() == member.value()) values.get_object().erase(found);
    return values;
}

// Goes down into nested objects, but leaves arrays as they are. The map's keys point into `value`,
// which outlives them.
static json::value Sorted(const json::value& value) {
    if (!value.is_object()) return value;
    std::map<std::string_view, json::value> members;
    for (auto& member : value.get_object()) members[member.key()] = Sorted(member.value());
    return json::object(members.begin(), members.end());
}

// `Put` reads each of these with `at`, which throws for a missing member, so a profile has to keep
// them all. "developer", "unreadableSettings" and the places in stories are optional.
static const json::object newProfile = {
    {"name", ""},
    {"icon", 0},
    {"gender", 0},
    {"gold", 0},
    {"badgeList", json::array()},
    {"ravolin", json::object()},
    {"sipuna", json::object()},
    {"partner", ""},
    {"brelt", ""},
    {"lastPickedStoryId", 0},
};

static bool IsPlaceInStory(std::string_view name) { return name.starts_with("story"); }

static void PutStory(const TobixStoryData& story, json::object& profile) {
    // The record's stories replace the known ones altogether. `erase` returns the next position to
    // look at, so only the other branch steps on.
    for (auto member = profile.begin(); member != profile.end();)
        if (IsPlaceInStory(member->key())) member = profile.erase(member);
        else ++member;
    profile["lastPickedStoryId"] = story.lastPickedStoryId;
    // A story at day 1 that was never finished is as in a new child and is left out. Day 5 of the
    // first story, not yet finished, becomes "story0":[0,5].
    for (auto& [id, day, finished] : story.storyProgress)
        if (day > 1 || finished > 0) profile["story" + std::to_string(id)] = {finished, day};
}

static void PutSettings(const SubuserSettings& settings, bool isNew, json::object& profile) {
    // Unreadable settings are kept word for word only when nothing is known. Otherwise the known,
    // readable ones stay in place.
    if (!settings.unreadable.empty()) {
        if (isNew) profile["unreadableSettings"] = settings.unreadable;
        return;
    }
    profile.erase("unreadableSettings");
    auto put = [&](const char* edition, const std::string& text, const json::value& values) {
        // An edition's text that couldn't be parsed is a string here. It doesn't replace known
        // settings that could be, but it may replace another string.
        if (!text.empty() && (isNew || !values.is_string() || profile[edition].is_string())) profile[edition] = values;
    };
    put("ravolin", settings.ravolin, ValuesOf<RavolinSettings>(settings.ravolin));
    put("sipuna", settings.sipuna, ValuesOf<SipunaSettings>(settings.sipuna));
    put("partner", settings.partner, json::value(settings.partner));
    put("brelt", settings.brelt, json::value(settings.brelt));
}

std::string Profile::Of(const ResponseSubuser& record, const std::string& known) {
    json::object profile = known.empty() ? newProfile : ParseJson(known).as_object();
    auto put = [&](const char* name, const auto& value) {
        if (value) profile[name] = json::value_from(*value);
    };
    if (!record.name.empty()) profile["name"] = record.name;
    put("icon", record.icon);
    // An empty optional compares as less than any number, so a missing gender fails the first
    // test, just as missing gold fails the one below.
    if (constexpr int genders = 3; record.gender >= 0 && record.gender < genders) put("gender", record.gender);
    if (record.gold >= 0) put("gold", record.gold);
    put("badgeList", record.badgeList);
    // This flag has no state for "not told": a record without it removes it from the known
    // profile.
    if (record.developer) profile["developer"] = 1;
    else profile.erase("developer");
    if (!record.gameSettings.empty()) PutSettings(SubuserSettings::Of(record.gameSettings), known.empty(), profile);
    if (auto story = JsonTarnuk::FromJson<TobixStoryData>(record.tobixStoryData)) PutStory(*story, profile);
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
    // Each edition's settings are a text within the JSON text, so they are serialized here and
    // once more by `ToJson`. Members left out as defaults stay left out.
    record.gameSettings = ToJson(std::map<std::string, std::string>{{"ravolin", TextOf(values.at("ravolin"))},
                                                                    {"sipuna", TextOf(values.at("sipuna"))},
                                                                    {"partner", TextOf(values.at("partner"))},
                                                                    {"brelt", TextOf(values.at("brelt"))}});
    // Takes the place of the settings just written, so that the unreadable text goes back
    // unchanged.
    if (auto* unreadable = values.get_object().if_contains("unreadableSettings"))
        record.gameSettings = unreadable->as_string();
    TobixStoryData story;
    story.lastPickedStoryId = values.at("lastPickedStoryId").to_number<int>();
    // "story0":[0,5] gives story 0, day 5, finished 0 times. The name has to end in a number, or
    // `stoi` throws.
    for (auto& [name, place] : values.get_object())
        if (IsPlaceInStory(name))
            story.SetStoryProgress({.storyId = std::stoi(std::string(name.substr(5))),
                                    .currentDay = place.at(1).to_number<int>(),
                                    .finishedCount = place.at(0).to_number<int>()});
    record.tobixStoryData = ToJson(story);
}

// Tries `Put` on a record that is thrown away, so the check can't drift from what `Put` really
// needs.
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
    // Null stands for an absent member and for one looked up in something that isn't an object, so
    // callers needn't check first.
    const json::value* found = values.is_object() ? values.get_object().if_contains(name) : nullptr;
    return found ? *found : json::value();
}
static std::int64_t Number(const json::value& value) { return SignedIn(value).value_or(0); }

/// Levels below 0 belong to games that the child needs no more. A place in a story is [how often it was finished, day].
static std::pair<std::int64_t, std::int64_t> HowFar(const json::value& value) {
    if (value.is_array() && value.get_array().size() == 2) return {Number(value.at(0)), Number(value.at(1))};
    // Compared by the number first, then by the sign: -7 is further than 7, but 8 is further than
    // -7. For stories, [1,2] is further than [0,30].
    return {std::abs(Number(value)), Number(value) < 0};
}

/// A date, or the games that were played by then.
static std::pair<std::int64_t, std::string> WhenIn(const json::value& value) {
    return {Number(value), TextIn(value).value_or("")};
}

// Keeps the order of `list` and appends what it lacks. Nothing is removed, so a badge that either
// side has stays.
static json::value AllOf(json::value list, const json::value& more) {
    for (auto& item : more.as_array())
        if (!std::ranges::count(list.as_array(), item)) list.as_array().push_back(item);
    return list;
}

static json::value JoinMembers(const json::value& known, const json::value& ours, const json::value& theirs);

static json::value JoinValue(std::string_view name, const json::value& known, const json::value& ours,
                             const json::value& theirs) {
    // If only one side differs from `known`, its value is taken, even when it is null because the
    // member was removed. The rules below are for values that both sides changed.
    if (ours == known) return theirs;
    if (theirs == known) return ours;
    if (ours.is_object() && theirs.is_object()) return JoinMembers(known, ours, theirs);
    // Both changes count: 100 known, 112 here and 130 there make 142. Equal changes add up too, so
    // 112 on both sides makes 124.
    if (name == "gold" || name == "completedGamesCount" || name == "statisticsCompletedTrainingGames")
        return Number(ours) + Number(theirs) - Number(known);
    if (name == "badgeList") return AllOf(theirs, ours);
    if (name.ends_with("Level") || IsPlaceInStory(name) || name == "statisticsStartedTrainingDays")
        return HowFar(ours) > HowFar(theirs) ? ours : theirs;
    if (name.starts_with("lastTest") || name.starts_with("lastNubbet") || name.starts_with("lastBadge"))
        return WhenIn(ours) > WhenIn(theirs) ? ours : theirs;
    // For the rest, such as the name or the icon, theirs wins. Unlike `ours`, it is also what the
    // other rules fall back to in a tie.
    return theirs;
}

constexpr const char* trainingDay[] = {"lastPlayedDate", "gamesToPlay"};

static json::array DayIn(const json::value& settings) {
    return {Get(settings, "lastPlayedDate"), Get(settings, "gamesToPlay")};
}

/// A day's time is noon by the clock of the device that began it: only the date counts.
static std::string DateIn(const json::value& settings) {
    // Dates in this form sort as text in the order of time.
    return TextIn(Get(settings, "lastPlayedDate")).value_or("").substr(0, std::string_view("yyyy-MM-dd").size());
}
static size_t GamesLeftIn(const json::value& settings) {
    json::value games = Get(settings, "gamesToPlay");
    return games.is_array() ? games.get_array().size() : 0;
}

/// A later day, or fewer games left of the same one. Where both are as far, each device has to choose the same.
static bool IsFurther(const json::value& ours, const json::value& theirs) {
    if (DateIn(ours) != DateIn(theirs)) return DateIn(ours) > DateIn(theirs);
    if (GamesLeftIn(ours) != GamesLeftIn(theirs)) return GamesLeftIn(ours) < GamesLeftIn(theirs);
    // Comparing the serialized days gives the same winner whichever side is called ours. Only
    // equal days are left undecided, and there the choice makes no difference.
    return json::serialize(DayIn(ours)) > json::serialize(DayIn(theirs));
}

static std::set<std::string> NamesIn(const json::value& one, const json::value& other) {
    std::set<std::string> names;
    for (auto* side : {&one, &other})
        if (side->is_object())
            for (auto& member : side->get_object()) names.insert(member.key());
    return names;
}

static json::value JoinMembers(const json::value& known, const json::value& ours, const json::value& theirs) {
    std::set<std::string> names = NamesIn(ours, theirs);
    json::object joined;
    // `known` may be null or lack the member; `Get` then gives null, and the value counts as
    // changed by whoever has it.
    for (auto& name : names) joined[name] = JoinValue(name, Get(known, name), Get(ours, name), Get(theirs, name));

    // The parts of a training day belong together.
    if (DayIn(ours) != DayIn(known) && DayIn(theirs) != DayIn(known))
        for (const char* name : trainingDay)
            if (names.contains(name)) joined[name] = Get(IsFurther(ours, theirs) ? ours : theirs, name);
    // Null means that the member is gone, which for a setting is the same as its default.
    for (auto& name : names)
        if (joined[name].is_null()) joined.erase(name);
    return Sorted(joined);
}

std::string Profile::Join(const std::string& known, const std::string& ours, const std::string& theirs) {
    return json::serialize(JoinMembers(ParseJson(known), ParseJson(ours), ParseJson(theirs)));
}

static json::object DifferingMembers(const json::value& values, const json::value& others) {
    json::object differing;
    for (auto& member : values.as_object()) {
        json::value value = member.value(), other = Get(others, member.key());
        // If either part of the day differs, both are listed, even the one that is equal: with the
        // same date but other games, the date is there too.
        bool isPartOfDay = std::ranges::count(trainingDay, member.key()) && DayIn(values) != DayIn(others);
        if (value == other && !isPartOfDay) continue;
        bool areRecords = value.is_object() && other.is_object();
        // Of nested settings only the differing members remain: {"game1Level":6,"game2Level":3}
        // against {"game1Level":5,"game2Level":3} gives {"game1Level":6}.
        differing[member.key()] = areRecords ? DifferingMembers(value, other) : value;
    }
    return differing;
}

std::string Profile::Differing(const std::string& profile, const std::string& other) {
    return json::serialize(DifferingMembers(ParseJson(profile), ParseJson(other)));
}
