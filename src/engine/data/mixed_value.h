#pragma once
#include "engine/data/date_time.h"
#include "engine/data/names.h"
#include <cstdint>
#include <string>
#include <variant>
#include <vector>

/// One value of a result row, which keeps its type until the row is written: nothing, a flag, a number, a text
/// or a date. An enumerator is kept by its name.
class MixedValue
    : public std::variant<std::monostate, bool, int, int64_t, uint64_t, float, double, std::string, DateTime> {
public:
    using variant::variant;
    MixedValue() = default;
    MixedValue(const char* text) : variant(std::string(text)) {}
    MixedValue(std::string_view text) : variant(std::string(text)) {}
    template <class Enum>
        requires std::is_enum_v<Enum>
    MixedValue(Enum value) : variant(EnumName(value)) {}

    bool IsNothing() const { return index() == 0; }
    template <class Type> bool Is() const { return std::holds_alternative<Type>(*this); }
    template <class Type> const Type& As() const { return std::get<Type>(*this); }

    /// The text for a cell: flags "True" and "False", dates in UTC with "Z", numbers with the given decimal mark.
    std::string Text(char decimalMark = '.', TimeSpan clockOffset = {}) const;
};

using MixedRow = std::vector<MixedValue>;
