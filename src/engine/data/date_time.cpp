/*
 * Computes calendar dates from one count of microseconds since 0001-01-01, as the clock of the
 * date's own zone shows it. Fields such as Year and Hour are worked out from that count at each
 * call. Text and Read both split their pattern with NextToken, so they agree on its parts. ToUtc
 * and ToLocal get the system's time zone rules through LocalOffset, and dates of different zones
 * are compared by way of ToUtc. The current time comes from the device unless UseClock has set
 * another source.
 */
#include "engine/data/date_time.h"
#include <array>
#include <cmath>
#include <ctime>
#include <fmt/format.h>

using std::chrono::days;
using std::chrono::floor;
using std::chrono::hours;
using std::chrono::milliseconds;
using std::chrono::minutes;
using std::chrono::seconds;

namespace {

using Calendar = std::chrono::year_month_day;
using Days = std::chrono::sys_days;

const Days smallestDay{Calendar{std::chrono::year(1), std::chrono::month(1), std::chrono::day(1)}};
// 62,135,596,800 s, the distance between the count used here and Unix time.
const seconds until1970 = -smallestDay.time_since_epoch();

constexpr std::array<std::string_view, 12> monthNames = {"Jan", "Feb", "Mar", "Apr", "May", "Jun",
                                                         "Jul", "Aug", "Sep", "Oct", "Nov", "Dec"};
// In the order of weekday::c_encoding, where Sunday is 0.
constexpr std::array<std::string_view, 7> dayNames = {"Sun", "Mon", "Tue", "Wed", "Thu", "Fri", "Sat"};

std::function<double()> otherClock;

/// How far the device's local time is ahead of UTC at a moment given in UTC or in local time.
seconds LocalOffset(TimeSpan time, DateTime::Zone givenIn) {
    std::time_t moment = (floor<seconds>(time) - until1970).count();
    std::tm parts{};
    if (givenIn == DateTime::Zone::Utc) {
        localtime_r(&moment, &parts);
        return seconds(parts.tm_gmtoff);
    }
    // Takes the local time apart as if it were UTC and lets mktime read the same fields as local
    // time; the difference is the offset. At UTC+2, 12:00 comes back as 10:00, which gives 2 h.
    gmtime_r(&moment, &parts);
    // gmtime_r leaves 0 here, which would make mktime take summer times for standard time; -1 lets
    // it find out.
    parts.tm_isdst = -1;
    return seconds(moment - std::mktime(&parts));
}

Calendar CalendarOf(TimeSpan time) { return Calendar(smallestDay + floor<days>(time)); }

/// Takes the run of equal letters, or the quoted text, or the single character that a pattern goes on with.
std::string_view NextToken(std::string_view& pattern) {
    // The pattern must not be empty. Letters need no separator: "yyyyMMddT" gives yyyy, MM, dd and
    // T.
    size_t length = 1;
    if (pattern[0] == '\'') length = std::min(pattern.find('\'', 1), pattern.size() - 1) + 1;
    else if (std::string_view("yMdHhmsft").find(pattern[0]) != pattern.npos)
        length = std::min(pattern.find_first_not_of(pattern[0]), pattern.size());
    std::string_view token = pattern.substr(0, length);
    pattern.remove_prefix(length);
    return token;
}

/// Reads a text from its beginning; once something did not fit, `failed` stays set.
struct Reader {
    std::string_view text;
    bool failed = false;

    // Stops after `most` digits, so that "20240131" can be read as 4, 2 and 2 digits. With too few
    // it still returns a number, so `failed` has to be checked before the result is used.
    int Number(size_t fewest, size_t most) {
        int number = 0;
        size_t count = 0;
        for (; count < most && count < text.size() && text[count] >= '0' && text[count] <= '9'; count++)
            number = number * 10 + (text[count] - '0');
        failed |= count < fewest;
        text.remove_prefix(count);
        return number;
    }

    void Exactly(std::string_view expected) {
        if (text.starts_with(expected)) text.remove_prefix(expected.size());
        else failed = true;
    }

    template <size_t count> int OneOf(const std::array<std::string_view, count>& names) {
        for (size_t i = 0; i < count; i++)
            if (text.starts_with(names[i])) {
                text.remove_prefix(names[i].size());
                return int(i);
            }
        failed = true;
        return 0;
    }
};

}  // namespace

double InSeconds(TimeSpan span) { return std::chrono::duration<double>(span).count(); }
double InDays(TimeSpan span) { return InSeconds(span) / 86400; }

// Checks nothing: day 31 of a month with 30 days becomes the 1st of the next, and hour 24 the next
// midnight. The month has to be 1 to 12.
DateTime::DateTime(int year, int month, int day, int hour, int minute, int second, Zone zone)
    : time(Days(std::chrono::year(year) / month / day) - smallestDay + hours(hour) + minutes(minute) + seconds(second)),
      zone(zone) {}

DateTime DateTime::FromUnixTime(double secondsSince1970) {
    DateTime date;
    // Around 1.7 billion seconds a double moves in steps of about 0.24 µs, so rounding finds the
    // microsecond that was meant where cutting could miss it by one.
    date.time = TimeSpan(std::llround(secondsSince1970 * 1e6)) + until1970;
    date.zone = Zone::Utc;
    return date;
}

DateTime DateTime::UtcNow() {
    if (otherClock) return FromUnixTime(otherClock());
    return FromUnixTime(std::chrono::duration<double>(std::chrono::system_clock::now().time_since_epoch()).count());
}

DateTime DateTime::Now() { return UtcNow().ToLocal(); }
DateTime DateTime::Today() { return Now().Day(); }
void DateTime::UseClock(std::function<double()> unixTime) { otherClock = std::move(unixTime); }

DateTime DateTime::ToUtc(TimeSpan clockOffset) const {
    if (IsSmallest()) return *this;
    DateTime date = *this - clockOffset;
    // The zone offset is looked up by `time`, the device's own reading before clockOffset is taken
    // off; ToLocal goes the reverse way. With a zone of 2 h and a clock 5 min ahead, 12:05 local
    // becomes 10:00 UTC, and 12:05 again on the way back.
    if (zone == Zone::Local) date = date - LocalOffset(time, Zone::Local);
    date.zone = Zone::Utc;
    return date;
}

DateTime DateTime::ToLocal(TimeSpan clockOffset) const {
    if (IsSmallest()) return *this;
    DateTime date = *this + clockOffset;
    if (zone == Zone::Utc) date = date + LocalOffset(date.time, Zone::Utc);
    date.zone = Zone::Local;
    return date;
}

std::string DateTime::Text(std::string_view pattern) const {
    std::string text;
    while (!pattern.empty()) {
        std::string_view token = NextToken(pattern);
        // For h, hour 0 gives 11 % 12 + 1 = 12 and hour 13 gives 24 % 12 + 1 = 1. A run of letters
        // not listed here, such as yy, is written as it stands.
        if (token == "yyyy") text += fmt::format("{:04}", Year());
        else if (token == "MMM") text += monthNames[Month() - 1];
        else if (token == "MM") text += fmt::format("{:02}", Month());
        else if (token == "ddd") text += dayNames[std::chrono::weekday(smallestDay + floor<days>(time)).c_encoding()];
        else if (token == "dd") text += fmt::format("{:02}", DayOfMonth());
        else if (token == "d") text += fmt::format("{}", DayOfMonth());
        else if (token == "HH") text += fmt::format("{:02}", Hour());
        else if (token == "h") text += fmt::format("{}", (Hour() + 11) % 12 + 1);
        else if (token == "mm") text += fmt::format("{:02}", Minute());
        else if (token == "ss") text += fmt::format("{:02}", Second());
        else if (token == "fff") text += fmt::format("{:03}", Millisecond());
        else if (token == "tt") text += Hour() < 12 ? "AM" : "PM";
        else if (token.starts_with('\'')) text += token.substr(1, token.size() - 2);
        else text += token;
    }
    return text;
}

std::optional<DateTime> DateTime::Read(std::string_view text, std::string_view pattern, Zone zone) {
    Reader reader{text};
    // Parts that the pattern lacks keep these values: "HH:mm:ss" alone gives a time on 0001-01-01.
    int year = 1, month = 1, day = 1, hour = 0, minute = 0, second = 0, millisecond = 0;
    std::optional<bool> afternoon;
    while (!pattern.empty()) {
        std::string_view token = NextToken(pattern);
        if (token == "yyyy") year = reader.Number(4, 4);
        else if (token == "MMM") month = reader.OneOf(monthNames) + 1;
        else if (token == "MM") month = reader.Number(2, 2);
        else if (token == "ddd") reader.OneOf(dayNames);
        else if (token == "dd") day = reader.Number(2, 2);
        else if (token == "d") day = reader.Number(1, 2);
        else if (token == "HH") hour = reader.Number(2, 2);
        else if (token == "h") hour = reader.Number(1, 2);
        else if (token == "mm") minute = reader.Number(2, 2);
        else if (token == "ss") second = reader.Number(2, 2);
        else if (token == "fff") millisecond = reader.Number(3, 3);
        else if (token == "tt") afternoon = reader.OneOf(std::array<std::string_view, 2>{"AM", "PM"}) == 1;
        else if (token.starts_with('\'')) reader.Exactly(token.substr(1, token.size() - 2));
        else reader.Exactly(token);
    }
    // Waits for the end of the pattern, as tt may stand before the hour. 12 % 12 = 0 makes 12 AM
    // hour 0 and 12 PM hour 12; 1 PM gives 13.
    if (afternoon) {
        reader.failed |= hour < 1 || hour > 12;
        hour = hour % 12 + (*afternoon ? 12 : 0);
    }
    // Has to come before the constructor, which would turn 31 February into a day in March. Text
    // left over behind the pattern fails too.
    if (reader.failed || !reader.text.empty() || year < 1 || !(std::chrono::year(year) / month / day).ok() ||
        hour > 23 || minute > 59 || second > 59)
        return {};

    DateTime date(year, month, day, hour, minute, second, zone);
    date.time += milliseconds(millisecond);
    return date;
}

int DateTime::Year() const { return int(CalendarOf(time).year()); }
int DateTime::Month() const { return int(static_cast<unsigned>(CalendarOf(time).month())); }
int DateTime::DayOfMonth() const { return int(static_cast<unsigned>(CalendarOf(time).day())); }
int DateTime::Hour() const { return int(time / hours(1) % 24); }
int DateTime::Minute() const { return int(time / minutes(1) % 60); }
int DateTime::Second() const { return int(time / seconds(1) % 60); }
int DateTime::Millisecond() const { return int(time / milliseconds(1) % 1000); }

DateTime DateTime::Day() const {
    DateTime date = *this;
    date.time = floor<days>(time);
    return date;
}

DateTime DateTime::operator+(TimeSpan span) const {
    DateTime date = *this;
    // A sum that would fall before the smallest date becomes "never".
    date.time = std::max(time + span, TimeSpan(0));
    return date;
}

TimeSpan DateTime::operator-(const DateTime& other) const {
    // Within one zone the clock readings are subtracted: two local midnights around the start of
    // summer time are 24 h apart, though only 23 h pass.
    return zone == other.zone ? time - other.time : ToUtc().time - other.ToUtc().time;
}

std::strong_ordering DateTime::operator<=>(const DateTime& other) const { return (*this - other).count() <=> 0; }
