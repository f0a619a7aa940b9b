/*
 * Turns the value a variant holds into its cell text, with one branch per kind of type, chosen at
 * compile time.
 */
#include "engine/data/mixed_value.h"
#include "engine/data/numbers.h"

std::string MixedValue::Text(char decimalMark, TimeSpan clockOffset) const {
    return std::visit(
        [&](const auto& value) -> std::string {
            using Type = std::decay_t<decltype(value)>;
            // The flag branch must come before the last one: `to_string` would take a bool as an
            // int and give "1" instead of "True".
            if constexpr (std::is_same_v<Type, std::monostate>) return "";
            else if constexpr (std::is_same_v<Type, bool>) return FlagText(value);
            else if constexpr (std::is_same_v<Type, std::string>) return value;
            else if constexpr (std::is_same_v<Type, DateTime>)
                return value.ToUtc(clockOffset).Text(DatePattern::Sortable);
            else if constexpr (std::is_floating_point_v<Type>) return NumberText(value, decimalMark);
            else return std::to_string(value);
        },
        static_cast<const variant&>(*this));
}
