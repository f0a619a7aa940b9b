#pragma once
#include "engine/data/date_time.h"
#include "engine/drawing/sprite.h"
#include "engine/drawing/text.h"

/// A day in the dashboard's calendar.
class VelmorMessageBoxDashboardCalendarDay : public Component {
public:
    enum DayColors { Today, OutOfBounds, PastPlayed, PastNoPlay };

    void SetDate(const DateTime& date) { textDateDay->Words(std::to_string(date.DayOfMonth())); }
    void SetColor(DayColors colour);
    void SetToday(bool isToday) { outline->Show(isToday); }

private:
    Ref<Sprite> background;
    Ref<Object> outline;
    Ref<Object> star;  // tells a played day to those who can't tell its colour
    Ref<Text> textDateDay;

    SCENE_VALUES(VelmorMessageBoxDashboardCalendarDay, Component, background, outline, star, textDateDay)
};

namespace dashboard {

int Weekday(const DateTime& date);  // Monday is 1, Sunday 7

// Of the selected child. Without one they are made up: it began twelve days ago, and plays by chance.
bool PlayedThisDate(const DateTime& date);
DateTime GetFirstDayPlayed();  // now, if it has never played

}  // namespace dashboard
