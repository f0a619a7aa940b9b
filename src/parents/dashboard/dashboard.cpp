/*
 * Builds a grown-up's view of the selected child: a four-week calendar, texts about rhythm and
 * tests, and buttons to the test and the help. Started fixes the order: SetupCalendar counts the
 * played days and the days in all, and SetTexts turns these counts into words, so it must come
 * later. Without a selected child the same path runs with made-up days and example texts.
 */
#include "parents/dashboard/dashboard.h"
#include "app/message_boxes/message_box.h"
#include "app/settings/build_settings.h"
#include "app/texts/texts.h"
#include "backend/children/child_rules.h"
#include "backend/transport/client.h"
#include "engine/data/text.h"
#include "engine/sound/sound_device.h"
#include "flow/game_catalogue.h"
#include "flow/game_manager.h"
#include "parents/info_pages.h"

COMPONENT(VelmorMessageBoxDashboard)
COMPONENT(WhileNormsAreMadeUp)
COMPONENT(WhileNormsAreReal)

using namespace dashboard;
using Day = VelmorMessageBoxDashboardCalendarDay;
using std::chrono::days;

/// None where the edition has no assessment.
static std::vector<std::string> ScenesOfTheTest() {
    bool isMath = TxGameModuleManager::gameModule() == VelmorSettings::GameModule::Ravolin;
    return TxGames::GetScenesForSceneChain(isMath ? TxGames::TxrEvaluation : TxGames::TxsScreener, false);
}

void VelmorMessageBoxDashboard::Started() {
    EnableAppropriatePages();
    SetupCalendar();
    SetTexts();
    swipePages->currentPageChanged.Add(this, &VelmorMessageBoxDashboard::ChangeIcon);
}

void VelmorMessageBoxDashboard::EnableAppropriatePages() {
    Subuser* child = Subusers::ActiveChild();
    // Offered only if the child may take the test and there are scenes to play, so OnStartTest
    // isn't reached with an empty chain from here.
    tobixDoTest->Show(child && TarnukApiExtensions::TobixTestAvailable(*child) && !ScenesOfTheTest().empty());
    gridTobix->ShowGridTobixViaTarnukapi();
    gridNubbet->ShowGridNubbetViaTarnukapi();
}

// There must be an icon for each page, since at() throws beyond the last one.
void VelmorMessageBoxDashboard::ChangeIcon() { categoryIcon->Show(categoryIcons.at(swipePages->currentPage())); }

// ---- the calendar: this week from Monday to Sunday, and the three before it

void VelmorMessageBoxDashboard::SetupCalendar() {
    DateTime today = DateTime::Today(), firstDay = GetFirstDayPlayed().Day();
    int weekday = Weekday(today);

    // Asked once and kept, since without a child each call is a new throw of the dice. Today
    // enters the counts only if it was played, so a day that isn't over yet doesn't spoil the
    // rhythm.
    bool hasPlayedToday = PlayedThisDate(today);
    countPlayDay = countTotalDays = hasPlayedToday ? 1 : 0;
    calendarDay->SetDate(today);
    calendarDay->SetColor(hasPlayedToday ? Day::PastPlayed : Day::PastNoPlay);

    // On a Wednesday (3) this adds four days and the loop below 23, which makes 28 cells with
    // today. Each later day goes further to the front and each earlier one further to the back, so
    // the cells stand in order of date.
    for (int ahead = 1; ahead <= 7 - weekday; ahead++) AddCell(today + days(ahead)).object().ToFront();
    for (int ago = 1; ago <= 20 + weekday; ago++) {
        DateTime date = today - days(ago);
        Day& cell = AddCell(date);
        cell.object().ToBack();
        // Days before the first played one keep the grey from AddCell and aren't counted, so a
        // child that began last week isn't measured by four.
        if (date < firstDay) continue;
        bool hasPlayed = PlayedThisDate(date);
        countTotalDays++;
        if (hasPlayed) countPlayDay++;
        cell.SetColor(hasPlayed ? Day::PastPlayed : Day::PastNoPlay);
    }
    // Comes last because today's cell is the model for all the others: set earlier, the outline
    // would be copied into each of them.
    calendarDay->SetToday(true);
}

Day& VelmorMessageBoxDashboard::AddCell(const DateTime& date) {
    auto& cell = Copy(calendarDay->object(), calendarDay->object().Parent()).Need<Day>();
    cell.SetDate(date);
    // The copy brings along today's colour and star, so both are reset here.
    cell.SetColor(Day::OutOfBounds);
    return cell;
}

// ---- the words

static std::string Rhythm(int playedDays, int totalDays) {
    // Less than a week is too short for a weekly rate, so it gets the same text as no played day
    // at all.
    if (playedDays == 0 || totalDays < 7) return TextOf("dashboard_overview_text_no_played_days");
    double playedGamesPerWeek = playedDays * 7.0 / totalDays;
    // Six days played out of 14 make 3.0 a week, which is right; five make 2.5 and nine make 4.5,
    // which are not. Both limits belong to the right range.
    bool isRight = playedGamesPerWeek >= 3 && playedGamesPerWeek <= 4;
    return Fill(TextOf(isRight ? "dashboard_overview_played_days_ok" : "dashboard_overview_played_days_bad"),
                {OneDecimal(playedGamesPerWeek)});
}

static std::string NextTest(Subuser* child) {
    constexpr int gamesBetweenTests = 60;
    if (!child) return TextOf("dashboard_tobix_text_example");
    // Must be asked before the next line: results that still wait on the device are reported as
    // being sent, even if the child has no other test data.
    if (child->Data.Tobix.LocalDataExists()) return TextOf("dashboard_tobix_text_sending");
    if (child->Data.Tobix.data.empty()) return TextOf("dashboard_tobix_text_no_test");
    const auto& math = child->Settings.Ravolin();  // reading games bring no math test nearer
    // With the last test at 40 games and 75 finished now, 40 + 60 - 75 = 25 are left. At 100 games
    // none are left, and the test is due today.
    int gamesLeft = math.lastTestCompletedGamesCount + gamesBetweenTests - math.completedGamesCount;
    if (math.lastTestCompletedGamesCount <= 0 || gamesLeft <= 0)
        return TextOf("dashboard_tobix_text_next_test_is_today");
    return Fill(TextOf("dashboard_tobix_text_next_test"), {std::to_string(gamesLeft)});
}

void VelmorMessageBoxDashboard::SetTexts() {
    Subuser* child = Subusers::ActiveChild();
    textKidName->Words(child ? Fill(TextOf("dashboard_kidname"), {child->name}) : TextOf("dashboard_example"));
    textOverview->Words(Rhythm(countPlayDay, countTotalDays));
    textTobix->Words(NextTest(child));
    textNubbet->Words(TextOf("dashboard_nubbet_text"));
}

// ---- the buttons

Task VelmorMessageBoxDashboard::OnStartTest() {
    if (SoundDevice::isMuted) co_await VelmorMsgBox::Show(VelmorMsgBox::MuteSwitchWarning);
    TxGameManager::StartGame(ScenesOfTheTest());
}

void VelmorMessageBoxDashboard::OnDoTestLater() {
    tobixDoTest->Hide();
    tobixStatistics->Show();
}

void VelmorMessageBoxDashboard::OnInfoButton() {
    using enum VelmorMessageBoxInfomenu::InfoSubpages;
    const int topics[] = {
        InfoSubPage_Tagesablauf_Slide,
        TarnukAPI::IsMathEdition() ? InfoSubPage_Test_Slide : InfoSubPage_TestSipuna_Slide,
        InfoSubPage_Lerntest_Slide,
    };
    // The topics stand in the order of the swipe pages. A page beyond the third opens nothing.
    if (size_t page = swipePages->currentPage(); page < std::size(topics))
        VelmorMsgBox::Show(VelmorMsgBox::InfoMainPage, {}, {topics[page]});
}

// Both read the same setting and answer it in opposite ways, so a note about made-up norms and its
// counterpart are never shown together.
void WhileNormsAreMadeUp::Created() { object().Show(VelmorSettings::instance()->madeUpNorms); }
void WhileNormsAreReal::Created() { object().Show(!VelmorSettings::instance()->madeUpNorms); }
