/*
 * Colours the day cells of the dashboard's calendar and answers from the selected child's played
 * dates whether and since when it has played.
 */
#include "parents/dashboard/calendar.h"
#include "backend/children/subusers.h"
#include "engine/random.h"
#include <algorithm>

COMPONENT(VelmorMessageBoxDashboardCalendarDay)

void VelmorMessageBoxDashboardCalendarDay::SetColor(DayColors colour) {
    constexpr Colour ink = Colour::Bytes(0x3B, 0x24, 0x37), cream = Colour::Bytes(0xFF, 0xFB, 0xF0);
    switch (colour) {
    case Today:
    case OutOfBounds: background->ColourOf(Colour::Bytes(0xDF, 0xDF, 0xDF)); break;
    case PastPlayed: background->ColourOf(Colour::Bytes(0x5C, 0xC6, 0x58)); break;
    case PastNoPlay: background->ColourOf(Colour::Bytes(0x45, 0x82, 0x92)); break;
    }
    // Only the unplayed past has a background dark enough to need light writing.
    textDateDay->ColourOf(colour == PastNoPlay ? cream : ink);
    star->Show(colour == PastPlayed);
}

int dashboard::Weekday(const DateTime& date) {
    using namespace std::chrono;
    return int(weekday(year(date.Year()) / date.Month() / date.DayOfMonth()).iso_encoding());
}

bool dashboard::PlayedThisDate(const DateTime& date) {
    Subuser* child = Subusers::ActiveChild();
    // One value of three, so about one day in three. Each call draws again: a caller must ask once
    // per day and keep the answer, or colour and count could differ.
    if (!child) return Random().Inclusive(0, 2) == 1;
    return std::ranges::any_of(child->Data.playedDates, [&](auto& played) { return played.Date.Day() == date.Day(); });
}

DateTime dashboard::GetFirstDayPlayed() {
    Subuser* child = Subusers::ActiveChild();
    if (!child) return DateTime::Now() - std::chrono::days(12);
    auto& dates = child->Data.playedDates;
    // Searches for the earliest date, so the list needn't be in order.
    return dates.empty() ? DateTime::Now() : std::ranges::min_element(dates, {}, &PlayedDate::Date)->Date;
}
