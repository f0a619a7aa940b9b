#pragma once
#include <boost/describe.hpp>
#include <compare>
#include <optional>
#include <string>
#include <string_view>

/// The version of an app: three numbers, compared from the left.
struct TxSemanticVersion {
    int major = 1, minor = 1, patch = 1;

    /// "1.10.0"; none when the text is anything but three whole numbers joined by points.
    static std::optional<TxSemanticVersion> StringToVersion(std::string_view text);
    std::string ToString() const;

    auto operator<=>(const TxSemanticVersion&) const = default;
};
BOOST_DESCRIBE_STRUCT(TxSemanticVersion, (), (major, minor, patch))
