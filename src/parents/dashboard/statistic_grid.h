#pragma once
#include "backend/results/result_report.h"
#include "engine/drawing/text.h"
#include "parents/dashboard/test_columns.h"

/// The selected child's results of one kind, the newest one first.
///
///     ┌──────────┬─────────────┬──────────────┬─
///     │          │ Today 17:05 │ 02.01. 11:34 │
///     │ heading  │     22      │      10      │
///     │ …        │      …      │       …      │
///     │          │  (report)   │   (report)   │    of assessments only
///     └──────────┴─────────────┴──────────────┴─
class VelmorMessageBoxDashboardStatisticGrid : public Component {
public:
    using StatisticType = dashboard::StatisticType;
    using TestData = dashboard::TestData;

    void ShowGridTobixViaTarnukapi() { ShowResults(StatisticType::TobixTest); }
    void ShowGridTobixDeuViaTarnukapi() { ShowResults(StatisticType::TobixDeuTest); }
    void ShowGridNubbetViaTarnukapi() { ShowResults(StatisticType::Nubbet); }

    void ShowGrid(std::vector<TestData> columns, StatisticType type);  // none changes nothing
    void DeleteOldColumns();

private:
    void ShowResults(StatisticType type);
    void AddHeadings(StatisticType type);
    Object& AddHeading(const std::string& words);
    void AddColumn(const TestData& test, StatisticType type, int testCount);
    static void OnButtonPdf(PdfDefinition report);

    Ref<Text> textTitle;
    Ref<Object> headingsColumn, headingsRowPrefab;  // the model has its words in its first child
    Ref<Object> columnContainer, columnPrefab;      // the model has two children: a cell, and what holds the button

    SCENE_VALUES(VelmorMessageBoxDashboardStatisticGrid, Component, textTitle, headingsColumn, headingsRowPrefab,
                 columnContainer, columnPrefab, ShowGridTobixViaTarnukapi, ShowGridTobixDeuViaTarnukapi,
                 ShowGridNubbetViaTarnukapi)
};
