/*
 * Reads a child's "gameSettings" text and writes it again without losing what this app doesn't
 * know. An edition's record is parsed from its text when first asked for, and on writing its
 * members are merged back into that text. The saves and the digest are put into the partner text
 * before writing and taken out after reading.
 */
#include "backend/children/subuser_settings.h"
#include "app/json_tarnuk.h"
#include "engine/log.h"
#include <boost/json/serialize.hpp>
#include <boost/json/value_from.hpp>

template <class Record> static Record& Open(const std::string& text, std::optional<Record>& record) {
    if (record) return *record;
    record = JsonTarnuk::FromJson<Record>(text);
    if (!record && !text.empty()) LogError("A child's settings can't be read and stay as they are: {}", text);
    // The new record is kept, so an unreadable text is logged at the first call only.
    return record ? *record : record.emplace();
}

/// The text with the record's members in it. One that can't be read isn't touched: it may be of use to somebody else.
template <class Record> static std::string Rewritten(const std::string& text, const Record& record) {
    if (text.empty()) return ToJson(record);
    boost::json::value written = ParseJson(ToJson(record));
    boost::system::error_code error;
    boost::json::value all = boost::json::parse(CamelCaseMemberNames(text), error);
    if (error || !all.is_object()) return text;
    // Whole top-level members are replaced: {"a":1,"x":2} with a record {"a":5} becomes
    // {"a":5,"x":2}, but a nested object loses what the record lacks.
    for (auto& member : written.get_object()) all.get_object()[member.key()] = member.value();
    return boost::json::serialize(all);
}

SubuserSettings SubuserSettings::Of(const std::string& gameSettings) {
    try {
        return FromJson<SubuserSettings>(CamelCaseMemberNames(gameSettings)).value_or(SubuserSettings());
    } catch (const JsonError&) {
        SubuserSettings settings;
        settings.unreadable = gameSettings;
        return settings;
    }
}

// As long as the unreadable text is held, changes to these settings aren't written.
std::string SubuserSettings::Text() const { return unreadable.empty() ? ToJson(*this) : unreadable; }

RavolinSettings& SubuserSettings::Ravolin() { return Open(ravolin, math); }
SipunaSettings& SubuserSettings::Sipuna() { return Open(sipuna, reading); }

/// None when it is something else, which stays as it came.
static std::optional<boost::json::object> RecordIn(const std::string& text) {
    // An empty text counts as an empty object, so that saves and digest find a place there.
    if (text.empty()) return boost::json::object();
    boost::system::error_code error;
    boost::json::value record = boost::json::parse(text, error);
    if (error || !record.is_object()) return {};
    return record.get_object();
}

void SubuserSettings::BeforeWriting() {
    // An edition nobody has opened keeps its text unchanged.
    if (math) ravolin = Rewritten(ravolin, *math);
    if (reading) sipuna = Rewritten(sipuna, *reading);
    auto record = RecordIn(partner);
    if (!record || saves.empty()) return;
    (*record)["saves"] = boost::json::value_from(saves);
    (*record)["digest"] = digest;
    partner = boost::json::serialize(*record);
}

void SubuserSettings::AfterReading() {
    auto record = RecordIn(partner);
    if (!record) return;
    if (auto* found = record->if_contains("saves")) ReadJsonValue(*found, saves);
    if (auto* found = record->if_contains("digest")) ReadJsonValue(*found, digest);
    record->erase("saves");
    record->erase("digest");
    // A partner that held just saves and digest becomes empty again, not "{}".
    partner = record->empty() ? "" : boost::json::serialize(*record);
}
