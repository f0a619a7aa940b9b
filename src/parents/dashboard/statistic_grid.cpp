/*
 * Builds one table of results by copying model objects: a column of headings first, then a column
 * for each result, the newest in front. The values come from `dashboard::Columns` for the active
 * child, and `DateCell` and `ValueCell` turn them into rich text. Values meet their headings only
 * by position, so the ids listed here must keep the order in which `ValuesOf` lists the values.
 * Every filling removes the earlier copies before it adds new ones.
 */
#include "parents/dashboard/statistic_grid.h"
#include "app/sound/voice.h"
#include "app/texts/texts.h"
#include "backend/children/subusers.h"
#include "engine/drawing/sprite.h"
#include "engine/interface/widgets.h"
#include <algorithm>

COMPONENT(VelmorMessageBoxDashboardStatisticGrid)

namespace {

const struct Table {
    std::string title;
    std::vector<std::string> headings;  // ids, after "dashboard_column_"
} tables[] = {
    // in the order of `StatisticType`
    {"dashboard_tobix", {"total", "basal", "komplex", "calculate", "workmem"}},
    {"dashboard_sipuna_title", {"lesen", "schreiben", "vorlaeufer"}},
    {"dashboard_nubbet", {"coins", "addition", "subtraction", "row", "percent", "reactiontime"}},
};

Object& ShownCopy(const Object& model, Object& parent) {
    Object& copy = Copy(model, &parent);
    copy.Show();
    return copy;
}

}  // namespace

void VelmorMessageBoxDashboardStatisticGrid::ShowResults(StatisticType type) {
    ShowGrid(dashboard::Columns(type, Subusers::ActiveChild()), type);
}

void VelmorMessageBoxDashboardStatisticGrid::ShowGrid(std::vector<TestData> columns, StatisticType type) {
    if (columns.empty()) return;
    textTitle->Words(TextOf(tables[int(type)].title));
    DeleteOldColumns();
    AddHeadings(type);
    // Sorted from old to new, a column's place counted from 1 is its test number. The loop runs
    // backwards, so three tests are added as 3, 2, 1. Being stable, the sort leaves tests with
    // equal dates in their stored order.
    std::ranges::stable_sort(columns, {}, &TestData::dateTime);
    for (int count = int(columns.size()); count > 0; count--) AddColumn(columns[count - 1], type, count);
}

void VelmorMessageBoxDashboardStatisticGrid::DeleteOldColumns() {
    for (Object* holder : {headingsColumn.Get(), columnContainer.Get()})
        while (!holder->Children().empty()) DestroyNow(holder->Child(0));
}

void VelmorMessageBoxDashboardStatisticGrid::AddHeadings(StatisticType type) {
    // An empty cell stands beside the dates, so that the first heading is level with the first
    // value.
    Object& besideDates = AddHeading("");
    for (Sprite* picture : besideDates.AllBelow<Sprite>(Hidden::Included))
        picture->SwitchOn(picture->object().name == "Image Bg");
    for (auto& id : tables[int(type)].headings) AddHeading(TextOf("dashboard_column_" + id));
    if (type != StatisticType::Nubbet) AddHeading("").Child(0)->Hide();  // beside the buttons
}

Object& VelmorMessageBoxDashboardStatisticGrid::AddHeading(const std::string& words) {
    Object& row = ShownCopy(*headingsRowPrefab, *headingsColumn);
    row.GetBelow<Text>(Hidden::Included)->Words(words);
    return row;
}

/// `testCount`: which of the child's tests it was, from 1.
void VelmorMessageBoxDashboardStatisticGrid::AddColumn(const TestData& test, StatisticType type, int testCount) {
    Object& column = ShownCopy(*columnPrefab, *columnContainer);
    Object &model = *column.Child(0), &buttonHolder = *column.Child(1);
    auto addCell = [&](std::string words) { ShownCopy(model, column).GetBelow<Text>(Hidden::Included)->Words(words); };
    addCell(dashboard::DateCell(test));
    for (auto& value : test.content) addCell(dashboard::ValueCell(value, type));

    // The cells were added behind the button's holder; this moves it past them, so that it ends
    // the column.
    buttonHolder.ToFront();
    if (type == StatisticType::Nubbet) return buttonHolder.Hide();
    Button& button = *buttonHolder.GetBelow<Button>(Hidden::Included);
    button.interactable = test.eventData.has_value();
    // Placeholders and made-up columns have no ids to report on: their button stays, but can't be
    // pressed.
    if (!test.eventData) return;
    auto [id, child] = *test.eventData;
    PdfDefinition report = TxrTobixResultPdf(id, child, test.kidname, test.dateTime, testCount);
    if (type == StatisticType::TobixDeuTest)
        report = TxsTobixResultPdf(id, child, test.kidname, test.dateTime, testCount);
    // The handler holds its own copy of the report, because `test` belongs to the list that
    // `ShowGrid` drops when it returns.
    button.clicked.Add(this, [report] { OnButtonPdf(report); });
}

void VelmorMessageBoxDashboardStatisticGrid::OnButtonPdf(PdfDefinition report) {
    // Chosen at the press and not when the table is built, so a change of language in between
    // counts.
    report.language = LocalizationManager::Language() == "DE" ? PdfDefinition::de : PdfDefinition::en;
    PdfTarnuk::OpenPdfInBrowser(report);
}
