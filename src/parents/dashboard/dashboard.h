#pragma once
#include "engine/drawing/text.h"
#include "parents/dashboard/calendar.h"
#include "parents/dashboard/statistic_grid.h"
#include "parents/page_view.h"

/// "KidDashboard": how the selected child is getting on, as it stands when the box opens. Without a child it shows
/// made-up Tom.
///
///     ‹  four weeks of play  │  the math assessments, or the offer of one  │  the coin hunts  ›
class VelmorMessageBoxDashboard : public Component {
public:
    Task OnStartTest();
    void OnDoTestLater();
    void OnInfoButton();  // the help on the page that is seen

private:
    void Started() override;
    void EnableAppropriatePages();
    void SetupCalendar();
    void SetTexts();
    void ChangeIcon();
    VelmorMessageBoxDashboardCalendarDay& AddCell(const DateTime& date);

    Ref<SwipePageSnap> swipePages;
    Ref<Sprite> categoryIcon;
    std::vector<std::string> categoryIcons;  // a picture for each page
    Ref<Object> tobixStatistics, tobixDoTest;
    Ref<VelmorMessageBoxDashboardStatisticGrid> gridTobix, gridNubbet;
    Ref<VelmorMessageBoxDashboardCalendarDay> calendarDay;  // today's cell, and the model of all others
    Ref<Text> textKidName, textOverview, textTobix, textNubbet;

    int countTotalDays = 0;  // from the child's first day on; today only once it has played
    int countPlayDay = 0;

    SCENE_VALUES(VelmorMessageBoxDashboard, Component, swipePages, categoryIcon, categoryIcons, tobixStatistics,
                 tobixDoTest, gridTobix, gridNubbet, calendarDay, textKidName, textOverview, textTobix, textNubbet,
                 OnStartTest, OnDoTestLater, OnInfoButton)
};

/// Its object is there for as long as the backend compares test results with invented values.
class WhileNormsAreMadeUp : public Component {
private:
    void Created() override;

    SCENE_VALUES(WhileNormsAreMadeUp, Component)
};
/// The other way round.
class WhileNormsAreReal : public Component {
private:
    void Created() override;

    SCENE_VALUES(WhileNormsAreReal, Component)
};
