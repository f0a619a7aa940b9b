#pragma once
#include "engine/data/mixed_value.h"
#include "engine/data/names.h"
#include <boost/json/value.hpp>
#include <limits>
#include <map>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

/// Records as JSON texts and back, by the names of their members.
///
///     struct Reply {
///         bool success = false;
///         std::vector<int> errorId;
///         std::optional<Child> child;
///     };
///     BOOST_DESCRIBE_STRUCT(Reply, (), (success, errorId, child))  // bases first, then members
///
/// Members are written in the order in which they are described, those of a base first. On reading, unknown members
/// are ignored; missing ones, null, and values that can't be converted leave what the constructor set. A member of the
/// type boost::json::object takes a record as it stands. A record can have
///     void BeforeWriting();   // fills the members from typed values; runs on a copy
///     void AfterReading();    // and back
///     static constexpr FormerName formerNames[] = {{"oldName", "memberName"}};
/// Enumerations are numbers; a member of the type ByName<Enum> is written as the enumerator's name. Both are read
/// either way.

class JsonError : public std::runtime_error {
    using runtime_error::runtime_error;
};

template <class Type> std::string ToJson(const Type& value);

/// None when the text is empty or "null". Throws JsonError when it is no JSON or holds no value of this kind.
template <class Type> std::optional<Type> FromJson(std::string_view text);

/// Changes member names from snake_case to camelCase, "first_id" to "firstId", where the colon follows at once.
/// Values stay as they are, also those that are JSON texts themselves.
std::string CamelCaseMemberNames(std::string_view json);

struct FormerName {
    std::string_view former;
    std::string_view member;
};

template <class Enum> struct ByName {
    Enum value{};

    ByName() = default;
    ByName(Enum value) : value(value) {}
    operator Enum() const { return value; }
};

// ---- how values of each type are written and read

boost::json::value ParseJson(std::string_view text);  // throws JsonError
std::string QuotedJson(std::string_view text);
std::string JsonNumber(double value);
std::string JsonNumber(float value);
std::string JsonValueOf(const MixedValue& value);

std::optional<bool> FlagIn(const boost::json::value& json);
std::optional<double> NumberIn(const boost::json::value& json);
std::optional<int64_t> SignedIn(const boost::json::value& json);
std::optional<uint64_t> UnsignedIn(const boost::json::value& json);
std::optional<std::string> TextIn(const boost::json::value& json);
MixedValue MixedValueIn(const boost::json::value& json);

template <class Type> constexpr bool isList = false;
template <class Item> constexpr bool isList<std::vector<Item>> = true;
template <class Type> constexpr bool isTextMap = false;
template <class Value, class Order> constexpr bool isTextMap<std::map<std::string, Value, Order>> = true;
template <class Type> constexpr bool isOptional = false;
template <class Value> constexpr bool isOptional<std::optional<Value>> = true;
template <class Type> constexpr bool isByName = false;
template <class Enum> constexpr bool isByName<ByName<Enum>> = true;

template <class Record> void AppendMembers(std::string& json, const Record& record);
template <class Record> void ReadMembers(const boost::json::object& json, Record& record);

template <class Type> void AppendJson(std::string& json, const Type& value) {
    if constexpr (std::is_same_v<Type, bool>) {
        json += value ? "true" : "false";
    } else if constexpr (std::is_enum_v<Type>) {
        json += std::to_string(static_cast<std::underlying_type_t<Type>>(value));
    } else if constexpr (std::is_integral_v<Type>) {
        json += std::to_string(value);
    } else if constexpr (std::is_floating_point_v<Type>) {
        json += JsonNumber(value);
    } else if constexpr (std::is_same_v<Type, MixedValue>) {
        json += JsonValueOf(value);
    } else if constexpr (std::is_convertible_v<const Type&, std::string_view>) {
        json += QuotedJson(value);
    } else if constexpr (isByName<Type>) {
        json += QuotedJson(EnumName(value.value));
    } else if constexpr (isOptional<Type>) {
        if (value) AppendJson(json, *value);
        else json += "null";
    } else if constexpr (isList<Type>) {
        json += '[';
        for (size_t i = 0; i < value.size(); i++) {
            if (i > 0) json += ',';
            AppendJson<typename Type::value_type>(json, value[i]);
        }
        json += ']';
    } else if constexpr (isTextMap<Type>) {
        json += '{';
        for (auto& [name, item] : value) {
            if (json.back() != '{') json += ',';
            json += QuotedJson(name) + ':';
            AppendJson(json, item);
        }
        json += '}';
    } else if constexpr (requires(Type copy) { copy.BeforeWriting(); }) {
        Type copy = value;
        copy.BeforeWriting();
        AppendMembers(json, copy);
    } else {
        AppendMembers(json, value);
    }
}

template <class Record> void AppendMembers(std::string& json, const Record& record) {
    json += '{';
    bool first = true;
    boost::mp11::mp_for_each<MembersOf<Record>>([&](auto member) {
        auto& value = record.*member.pointer;
        if constexpr (isOptional<std::remove_cvref_t<decltype(value)>>)
            if (!value) return;  // what is absent stays absent
        if (!first) json += ',';
        first = false;
        json += '"';
        json += member.name;
        json += "\":";
        AppendJson(json, value);
    });
    json += '}';
}

/// False when the JSON value can't be converted; `value` is unchanged then.
template <class Type> bool ReadJsonValue(const boost::json::value& json, Type& value) {
    auto take = [&](auto&& found) {
        if (found) value = static_cast<Type>(*found);
        return found.has_value();
    };
    if constexpr (std::is_same_v<Type, bool>) {
        return take(FlagIn(json));
    } else if constexpr (isByName<Type>) {
        return ReadJsonValue(json, value.value);
    } else if constexpr (std::is_enum_v<Type>) {
        if constexpr (boost::describe::has_describe_enumerators<Type>::value)
            if (json.is_string()) return take(EnumFromName<Type>(*TextIn(json)));
        return take(SignedIn(json));
    } else if constexpr (std::is_integral_v<Type>) {
        if constexpr (std::is_unsigned_v<Type>) {
            auto number = UnsignedIn(json);
            return number && *number <= std::numeric_limits<Type>::max() && take(number);
        } else {
            auto number = SignedIn(json);
            return number && *number >= std::numeric_limits<Type>::min() &&
                   *number <= std::numeric_limits<Type>::max() && take(number);
        }
    } else if constexpr (std::is_floating_point_v<Type>) {
        return take(NumberIn(json));
    } else if constexpr (std::is_same_v<Type, std::string>) {
        return take(TextIn(json));
    } else if constexpr (std::is_same_v<Type, MixedValue>) {
        value = MixedValueIn(json);
        return true;
    } else if constexpr (std::is_same_v<Type, boost::json::object>) {
        if (json.is_object()) value = json.get_object();
        return json.is_object();
    } else if constexpr (isOptional<Type>) {
        typename Type::value_type read{};
        if (!ReadJsonValue(json, read)) return false;
        value = std::move(read);
        return true;
    } else if constexpr (isList<Type>) {
        if (!json.is_array()) return false;
        value.clear();
        for (auto& item : json.get_array()) {
            typename Type::value_type read{};
            ReadJsonValue(item, read);
            value.push_back(std::move(read));
        }
        return true;
    } else if constexpr (isTextMap<Type>) {
        if (!json.is_object()) return false;
        value.clear();
        for (auto& [name, item] : json.get_object()) ReadJsonValue(item, value[std::string(name)]);
        return true;
    } else {
        if (!json.is_object()) return false;
        ReadMembers(json.get_object(), value);
        return true;
    }
}

template <class Record> void ReadMembers(const boost::json::object& json, Record& record) {
    boost::mp11::mp_for_each<MembersOf<Record>>([&](auto member) {
        auto found = json.find(member.name);
        if constexpr (requires { Record::formerNames; })
            for (auto& name : Record::formerNames)
                if (found == json.end() && name.member == member.name) found = json.find(name.former);
        if (found != json.end()) ReadJsonValue(found->value(), record.*member.pointer);
    });
    if constexpr (requires { record.AfterReading(); }) record.AfterReading();
}

template <class Type> std::string ToJson(const Type& value) {
    std::string json;
    AppendJson(json, value);
    return json;
}

template <class Type> std::optional<Type> FromJson(std::string_view text) {
    if (text.find_first_not_of(" \t\r\n") == text.npos) return {};
    auto json = ParseJson(text);
    if (json.is_null()) return {};
    Type value{};
    if (!ReadJsonValue(json, value)) throw JsonError("the JSON text holds another kind of value");
    return value;
}
