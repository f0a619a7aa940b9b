#pragma once
#include <boost/describe.hpp>
#include <boost/mp11.hpp>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

/// Enumerators and members found by their names in the code.
///
/// An enumeration or record says once what it has:
///     BOOST_DESCRIBE_ENUM(TrainingMode, Normal, Verbal, Numerisch)
///     BOOST_DESCRIBE_STRUCT(Settings, (), (game1Level, game2Level, gamesToPlay))

/// The enumerator's name; a value without one gives its digits.
template <class Enum> std::string EnumName(Enum value) {
    std::string name = std::to_string(static_cast<std::underlying_type_t<Enum>>(value));
    boost::mp11::mp_for_each<boost::describe::describe_enumerators<Enum>>([&](auto enumerator) {
        if (enumerator.value == value) name = enumerator.name;
    });
    return name;
}

/// The enumerator of exactly that name, or none.
template <class Enum> std::optional<Enum> EnumFromName(std::string_view name) {
    std::optional<Enum> found;
    boost::mp11::mp_for_each<boost::describe::describe_enumerators<Enum>>([&](auto enumerator) {
        if (name == enumerator.name) found = enumerator.value;
    });
    return found;
}

/// All enumerators in the order of their declaration.
template <class Enum> std::vector<Enum> EnumValues() {
    std::vector<Enum> values;
    boost::mp11::mp_for_each<boost::describe::describe_enumerators<Enum>>(
        [&](auto enumerator) { values.push_back(enumerator.value); });
    return values;
}

/// What a record has, that of its bases first.
template <class Record> using MembersOf =
    boost::describe::describe_members<Record, boost::describe::mod_any_access | boost::describe::mod_inherited>;

/// The member of that name and type, to be read or written; null when the record has none.
///     if (int* level = FindMember<int>(settings, game + "Level")) *level += 1;
template <class Type, class Record> auto FindMember(Record& record, std::string_view name) {
    std::conditional_t<std::is_const_v<Record>, const Type*, Type*> found = nullptr;
    boost::mp11::mp_for_each<MembersOf<std::remove_const_t<Record>>>([&](auto member) {
        if constexpr (std::is_same_v<std::remove_cvref_t<decltype(record.*member.pointer)>, Type>)
            if (name == member.name) found = &(record.*member.pointer);
    });
    return found;
}
