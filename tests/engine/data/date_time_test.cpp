/*
 * Checks dates as text, between local time and UTC, and in calendar sums. The time zone and the
 * clock belong to the whole process, so a TimeZone object sets the zone for one test, and a
 * replaced clock has to be put back by hand.
 */
#include "engine/data/date_time.h"
#include "time_zone.h"
#include <doctest/doctest.h>

namespace {

// In these zone texts the sign is reversed: 11 means eleven hours behind UTC, -14 fourteen hours
// ahead.
constexpr auto samoa = "SST11", kiritimati = "LINT-14";

using Zone = DateTime::Zone;

}  // namespace

TEST_CASE("each pattern writes and reads the same text") {
    TimeZone here(berlin);
    DateTime utc(2024, 1, 31, 9, 5, 12, Zone::Utc);
    struct {
        std::string_view pattern;
        const char* text;
    } cases[] = {
        {DatePattern::DateAndTime, "2024-01-31 09:05:12"},
        {DatePattern::Sortable, "2024-01-31 09:05:12Z"},
        {DatePattern::Signing, "20240131T090512Z"},
        {DatePattern::HttpHeader, "Wed, 31 Jan 2024 09:05:12 GMT"},
    };
    for (auto& c : cases) {
        CHECK(utc.Text(c.pattern) == c.text);
        CHECK(DateTime::Read(c.text, c.pattern) == utc);
    }
    DateTime local = utc.ToLocal();
    CHECK(local.Text("dd.MM. HH:mm") == "31.01. 10:05");
    // Midnight and noon are both written as 12 on the twelve-hour clock; only AM and PM tell them
    // apart.
    CHECK(DateTime(2024, 3, 5, 0, 7).Text("MM/dd h:mm tt, d") == "03/05 12:07 AM, 5");
    CHECK(DateTime(2024, 3, 5, 12, 7).Text("h tt") == "12 PM");
    CHECK(DateTime(2024, 3, 5, 15, 7).Text(DatePattern::Time) == "15:07:00");
}

TEST_CASE("a text that is not exactly such a date is none") {
    for (const char* text : {"", "2024-01-31", "2024-1-31 09:05:12", "2024-01-31 09:05:12 ", "2024-01-31T09:05:12",
                             "2023-02-29 00:00:00", "2024-01-31 24:00:00", "0000-01-01 00:00:00", "x"}) {
        // Reading is strict about missing zeros, a trailing blank, days the month lacks, hour 24
        // and year 0.
        CAPTURE(text);
        CHECK_FALSE(DateTime::Read(text, DatePattern::DateAndTime));
    }
}

TEST_CASE("local times follow the device, UTC times the server") {
    TimeZone here(berlin);
    CHECK(DateTime(2024, 3, 5, 14, 5, 9).ToUtc().Text(DatePattern::DateAndTime) == "2024-03-05 13:05:09");
    CHECK(DateTime(2024, 7, 5, 14, 5, 9).ToUtc().Text(DatePattern::DateAndTime) == "2024-07-05 12:05:09");

    auto ahead = std::chrono::seconds(90);
    // 03:00:30 is summer time, two hours ahead of UTC, so it is 01:00:30 UTC, and 00:59:00 less
    // the 90 seconds. On the way back the offset has to be added before the zone is chosen:
    // 00:59:00 alone would still be winter time and lead to 02:00:30, which doesn't exist that
    // night.
    DateTime written = DateTime(2024, 3, 31, 3, 0, 30).ToUtc(ahead);  // just after the clocks went forward
    CHECK(written.Text(DatePattern::DateAndTime) == "2024-03-31 00:59:00");
    CHECK(written.ToLocal(ahead) == DateTime(2024, 3, 31, 3, 0, 30));
}

TEST_CASE("the smallest date survives every time zone and clock") {
    for (auto zone : {berlin, samoa, kiritimati}) {
        TimeZone here(zone);
        for (auto offset : {std::chrono::hours(0), std::chrono::hours(30), std::chrono::hours(-30)}) {
            DateTime never;
            // The smallest date is passed through unchanged. Taking 30 hours from it would lead to
            // before year 1.
            CHECK(never.ToUtc(offset).Text(DatePattern::DateAndTime) == "0001-01-01 00:00:00");
            CHECK(never.ToLocal(offset).IsSmallest());
            CHECK(DateTime::Read("0001-01-01 00:00:00", DatePattern::DateAndTime)->ToLocal(offset) == never);
        }
        CHECK(DateTime() < DateTime(1, 1, 1, 0, 0, 1));
    }
}

TEST_CASE("calendar days and spans") {
    TimeZone here(samoa);
    DateTime::UseClock([] { return 1709600000.25; });  // 2024-03-05 00:53:20.25 UTC
    CHECK(DateTime::UtcNow().Text("yyyy-MM-dd HH:mm:ss.fff") == "2024-03-05 00:53:20.250");
    // At 00:53 UTC it is still 13:53 of the day before in this zone.
    CHECK(DateTime::Today() == DateTime(2024, 3, 4));
    CHECK(DateTime::Now() == DateTime::UtcNow());  // the same moment
    // This goes back to the real clock, which later tests would otherwise not see.
    DateTime::UseClock(nullptr);
    CHECK(DateTime::UtcNow() > DateTime(2024, 3, 6));

    DateTime begin(2024, 2, 28, 22, 30), end(2024, 3, 1, 0, 45);
    // Only 26 hours and 15 minutes lie between the two, but two midnights, as 2024 has a 29
    // February.
    CHECK(InDays(end.Day() - begin.Day()) == 2);
    CHECK((begin + std::chrono::hours(24)).DayOfMonth() == 29);
}
