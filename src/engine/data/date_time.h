#pragma once
#include <chrono>
#include <compare>
#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <string_view>

using TimeSpan = std::chrono::microseconds;
double InSeconds(TimeSpan span);
double InDays(TimeSpan span);

/// A date with its time of day, either in UTC or in the device's local time.
///
/// The smallest date, 0001-01-01 00:00:00, means "never". It is the same in every time zone, and no conversion
/// moves it.
class DateTime {
public:
    enum class Zone { Utc, Local };

    DateTime() = default;  // the smallest date
    DateTime(int year, int month, int day, int hour = 0, int minute = 0, int second = 0, Zone zone = Zone::Local);

    static DateTime UtcNow();
    static DateTime Now();    // local
    static DateTime Today();  // local midnight
    /// Lets all dates follow another clock, such as the simulated one: seconds since 1970 in UTC. None gives the
    /// device's clock back.
    static void UseClock(std::function<double()> unixTime);
    static DateTime FromUnixTime(double seconds);  // in UTC

    /// Between local time and UTC. `clockOffset` is how far the device's clock runs ahead of the server's: local
    /// times follow the device, UTC times then follow the server.
    DateTime ToUtc(TimeSpan clockOffset = {}) const;
    DateTime ToLocal(TimeSpan clockOffset = {}) const;

    /// Writes the date by a pattern:
    ///   yyyy MM dd d MMM ddd   year, month, day, day without zero, "Jan", "Mon"
    ///   HH mm ss fff           hours of 24, minutes, seconds, milliseconds
    ///   h tt                   hours of 12 without zero, "AM" or "PM"
    /// Text between '…' and all other characters stand for themselves.
    std::string Text(std::string_view pattern) const;
    /// Reads exactly that pattern. The text is meant in `zone`.
    static std::optional<DateTime> Read(std::string_view text, std::string_view pattern, Zone zone = Zone::Utc);

    int Year() const;
    int Month() const;
    int DayOfMonth() const;
    int Hour() const;
    int Minute() const;
    int Second() const;
    int Millisecond() const;

    /// The calendar day: the same date at midnight.
    DateTime Day() const;
    bool IsSmallest() const { return time == TimeSpan(0); }

    DateTime operator+(TimeSpan span) const;
    DateTime operator-(TimeSpan span) const { return *this + -span; }
    /// Between dates of different zones the moments count.
    TimeSpan operator-(const DateTime& other) const;
    std::strong_ordering operator<=>(const DateTime& other) const;
    bool operator==(const DateTime& other) const { return (*this <=> other) == 0; }

private:
    TimeSpan time{0};  // since the smallest date, as the clock of its zone shows it
    Zone zone = Zone::Local;
};

/// The patterns that files and services use.
namespace DatePattern {
constexpr std::string_view DateAndTime = "yyyy-MM-dd HH:mm:ss";
constexpr std::string_view Sortable = "yyyy-MM-dd HH:mm:ssZ";  // UTC, in result rows
constexpr std::string_view Signing = "yyyyMMddTHHmmssZ";       // UTC, in signed requests
constexpr std::string_view HttpHeader = "ddd, dd MMM yyyy HH:mm:ss 'GMT'";
constexpr std::string_view Date = "yyyy-MM-dd";
constexpr std::string_view Time = "HH:mm:ss";
}  // namespace DatePattern
