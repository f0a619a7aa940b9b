/*
 * Turns single JSON values into C++ values and back, for the record templates of the header. The
 * readers return none for what they can't convert and build on each other: FlagIn on NumberIn,
 * UnsignedIn on SignedIn, and several on TextIn. The writers return finished pieces of JSON.
 * CamelCaseMemberNames works on the raw text without parsing it.
 */
#include "engine/data/json.h"
#include "engine/data/numbers.h"
#include <boost/json/parse.hpp>
#include <boost/json/serialize.hpp>
#include <cmath>

boost::json::value ParseJson(std::string_view text) {
    // With an error code the parser reports bad syntax without an exception of its own, so callers
    // get it as JsonError.
    boost::system::error_code error;
    auto json = boost::json::parse({text.data(), text.size()}, error);
    if (error) throw JsonError("the text is no JSON: " + error.message());
    return json;
}

std::string QuotedJson(std::string_view text) {
    return boost::json::serialize(boost::json::string_view(text.data(), text.size()));
}

// JSON has no notation for infinity and NaN.
std::string JsonNumber(double value) { return std::isfinite(value) ? NumberText(value) : "null"; }
std::string JsonNumber(float value) { return std::isfinite(value) ? NumberText(value) : "null"; }

std::string JsonValueOf(const MixedValue& value) {
    if (value.IsNothing()) return "null";
    if (value.Is<bool>()) return value.As<bool>() ? "true" : "false";
    if (value.Is<float>()) return JsonNumber(value.As<float>());
    if (value.Is<double>()) return JsonNumber(value.As<double>());
    if (value.Is<std::string>() || value.Is<DateTime>()) return QuotedJson(value.Text());
    // The kinds left are written without quotes, so a further kind that needs them has to be
    // handled above.
    return value.Text();
}

MixedValue MixedValueIn(const boost::json::value& json) {
    if (json.is_bool()) return json.get_bool();
    if (json.is_string()) return *TextIn(json);
    // The parser uses uint64 only for whole numbers above the int64 range; smaller ones arrive as
    // int64.
    if (json.is_uint64()) return json.get_uint64();
    if (json.is_double()) return float(json.get_double());
    if (json.is_int64()) {
        int64_t number = json.get_int64();
        // 3000000000 doesn't survive the way through int and so stays 64 bits wide.
        if (number == int(number)) return int(number);
        return number;
    }
    return {};
}

// Services are not strict about kinds: a number may come as a text and the other way round.

std::optional<bool> FlagIn(const boost::json::value& json) {
    if (json.is_bool()) return json.get_bool();
    // Comes before the words below, so that a text holding a number counts as well; any number but
    // 0 is true.
    if (auto number = NumberIn(json)) return *number != 0;
    if (!json.is_string()) return {};
    if (json.get_string() == "true" || json.get_string() == "True") return true;
    if (json.get_string() == "false" || json.get_string() == "False") return false;
    return {};
}

std::optional<double> NumberIn(const boost::json::value& json) {
    if (json.is_double()) return json.get_double();
    if (json.is_int64()) return double(json.get_int64());
    if (json.is_uint64()) return double(json.get_uint64());
    if (json.is_string()) return ReadFloat(*TextIn(json));
    return {};
}

std::optional<int64_t> SignedIn(const boost::json::value& json) {
    if (json.is_int64()) return json.get_int64();
    if (json.is_uint64()) return {};
    if (json.is_string()) return ReadInt(*TextIn(json));
    auto number = NumberIn(json);
    // Only a double still has a number here. Up to 9e15, just below 2^53, doubles hold each whole
    // number exactly; the cast then cuts 2.9 to 2 and -2.9 to -2.
    if (!number || std::abs(*number) > 9e15) return {};
    return int64_t(*number);
}

std::optional<uint64_t> UnsignedIn(const boost::json::value& json) {
    if (json.is_uint64()) return json.get_uint64();
    // Read directly, since SignedIn has no room for numbers above the int64 range.
    if (json.is_string()) return ReadUnsigned64(*TextIn(json));
    auto number = SignedIn(json);
    if (!number || *number < 0) return {};
    return uint64_t(*number);
}

std::optional<std::string> TextIn(const boost::json::value& json) {
    if (json.is_string()) return std::string(json.get_string().data(), json.get_string().size());
    if (json.is_int64()) return std::to_string(json.get_int64());
    if (json.is_uint64()) return std::to_string(json.get_uint64());
    if (json.is_double()) return NumberText(json.get_double());
    return {};
}

std::string CamelCaseMemberNames(std::string_view json) {
    auto belongsToName = [](char c) {
        return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9') || c == '_';
    };
    std::string result;
    for (size_t i = 0; i < json.size();) {
        size_t end = i + 1;
        if (json[i] == '"')
            while (end < json.size() && belongsToName(json[end])) ++end;
        // The closing quote and the colon have to follow the run at once. In a value that is
        // itself JSON text a backslash stands before that quote and ends the run, so the names in
        // there stay as they are.
        bool isName = json[i] == '"' && json.substr(end).starts_with("\":");
        bool raises = false;
        for (; isName && i < end; i++) {
            // The underscore is dropped and a small letter behind it raised: "first_id" gives
            // "firstId", while "item_2" gives "item2".
            if (json[i] == '_') {
                raises = true;
            } else {
                result += raises && json[i] >= 'a' && json[i] <= 'z' ? char(json[i] - 'a' + 'A') : json[i];
                raises = false;
            }
        }
        if (isName) result += json[i++];  // the closing quote, which would begin a name itself
        else result += json[i++];
    }
    return result;
}
