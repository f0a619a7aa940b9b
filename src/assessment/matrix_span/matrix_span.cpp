/*
 * Tests memory for dots in a grid. InitTasks makes two neighbouring items from every grid, a
 * question and a reproduction, and the parity of the task index decides throughout which one is
 * running. Present shows the dots before a question only; ShowItem then rebuilds the grid, marked
 * or empty, from pooled cells. Clicks reach Give, which keeps one answer until ReadAnswer takes
 * it. The cells lie in _boxes row by row, and patterns, cell numbers and yellow areas all rely on
 * that order.
 */
#include "assessment/matrix_span/matrix_span.h"
#include "assessment/shared/test_voice.h"
#include <algorithm>

COMPONENT(Test_MS)

namespace {

enum Line { Row, Column };

struct Grid {
    const char* id;
    int columns, rows;
    std::vector<int> dots;
    Line line;
    // Counts from 1, while cell indices count from 0. With 3 columns, cell 5 lies in row 5 / 3 + 1
    // = 2 and column 5 % 3 + 1 = 3.
    int yellow;

    /// Of the cell with that index, from 0.
    bool IsYellow(int cell) const { return (line == Row ? cell / columns : cell % columns) + 1 == yellow; }
};

// B1 asks about row 1, where dot 1 lies, so its answer is yes. B2 asks about column 1, but its
// dots 2 and 6 lie in columns 2 and 3, so the answer is no.
const Grid grids[] = {
    // id, columns, rows, the cells with a dot (row by row, from 1), which row or column is asked about
    {"B1", 3, 2, {1, 6}, Row, 1},
    {"B2", 3, 2, {2, 6}, Column, 1},
    {"1", 3, 2, {2, 4}, Column, 2},
    {"2", 3, 3, {3, 9}, Row, 2},
    {"3", 3, 3, {3, 4, 5}, Column, 3},
    {"4", 4, 4, {4, 5, 10}, Row, 3},
    {"5", 4, 4, {1, 4, 10, 16}, Column, 3},
    {"6", 5, 4, {4, 7, 15, 16}, Column, 3},
    {"7", 5, 4, {1, 9, 12, 18, 20}, Row, 4},
    {"8", 5, 5, {1, 4, 7, 15, 18}, Column, 2},
    {"9", 5, 5, {3, 6, 10, 13, 17, 23}, Column, 5},
    {"10", 6, 6, {1, 6, 9, 22, 26, 35}, Row, 3},
    {"11", 6, 6, {6, 8, 16, 19, 24, 27, 36}, Column, 4},
    {"12", 7, 6, {4, 8, 17, 20, 28, 30, 41}, Column, 5},
    {"13", 7, 7, {1, 10, 20, 23, 32, 42, 44}, Row, 7},
    {"14", 7, 7, {2, 7, 11, 16, 26, 29, 42, 45}, Column, 5},
    {"15", 8, 7, {2, 12, 23, 25, 37, 42, 52, 56}, Column, 3},
    {"16", 8, 7, {5, 10, 16, 22, 28, 34, 39, 44, 49}, Row, 6},
};

constexpr float dotsAreShown = 5;
constexpr int mistakesThatEndIt = 3;
constexpr Vec2 largestGrid{1000, 580};
constexpr float cellsOverlap = 5;

// Two items share a grid: 0 and 1 use the first, 2 and 3 the second.
const Grid& GridOf(size_t item) { return grids[item / 2]; }

// The buttons and the expected answers both take their text from here, so they match exactly.
MixedValue Verdict(bool yes) { return yes ? "Area includes Dot" : "Area does not include Dot"; }

bool IsReproduction(const TestProcedure::Item& item) { return item.extra[0] == MixedValue("Reproduce"); }

}  // namespace

Test_MS::Test_MS()
    : TestProcedure({.title = "Matrix Spanne",
                     .introduction = "TestMS",
                     .table = &TobixMathData::msList,
                     .timeLimit = 300,
                     .extraColumns = {"taskType", "rows", "columns"}}) {}

std::vector<TestProcedure::Item> Test_MS::InitTasks() const {
    std::vector<Item> all;
    for (const Grid& grid : grids) {
        std::string pattern(grid.columns * grid.rows, '0');
        // Dots count from 1, the text from 0: B1 with dots 1 and 6 becomes "100001".
        for (int dot : grid.dots) pattern[dot - 1] = '1';
        bool isHit = std::ranges::any_of(grid.dots, [&](int dot) { return grid.IsYellow(dot - 1); });
        // The question must come first, at an even index, because AsksQuestion and GridOf derive
        // everything from the position in this list.
        all.push_back({grid.id, pattern, Verdict(isHit), {"Dot in Area", grid.rows, grid.columns}});
        all.push_back({grid.id, pattern, pattern, {"Reproduce", grid.rows, grid.columns}});
    }
    return all;
}

Task Test_MS::Introduction() {
    // The buttons are connected once, here, and stay so for all items. Give ignores them as long
    // as no answer is awaited.
    buttonYes->Click.Add(this, [this] { Give(Verdict(true)); });
    buttonNo->Click.Add(this, [this] { Give(Verdict(false)); });
    buttonNext->Click.Add(this, [this] { Give(DotPositions()); });

    DisplayDots();
    co_await Say();
    DisplayMark();
    controls1->Show();
    co_await Say();
    PointAt(buttonYes->object().Position() + Vec3(30, -20));
    co_await Say();
    DisplayEmpty();
    controls1->Hide();
    controls2->Show();
    PointAt(Cell(0).Position());
    co_await Say();
    HideGrid();
    co_await AskForStart();
}

// ---- the items

/// The star comes only before new dots.
void Test_MS::WaitBetweenTasks() {
    HideGrid();
    if (AsksQuestion() && !_rerun) TestProcedure::WaitBetweenTasks();
}

Task Test_MS::Present() {
    // A reproduction follows its question without showing the dots again, as that would give the
    // solution away. The same holds when _rerun is set.
    if (AsksQuestion() && !_rerun) {
        co_await Quiet();
        star->Hide();
        DisplayDots();
        Rest(dotsAreShown);
    }
    co_await TestProcedure::Present();
}

void Test_MS::ShowItem(const Item&) {
    if (AsksQuestion()) {
        DisplayMark();
        controls1->Show();
        return;
    }
    DisplayEmpty();
    // Must follow DisplayEmpty, which takes fresh cells from the pool; a cell loses its listeners
    // when it is hidden.
    for (Loan& cell : _boxes) cell->Need<MatrixBox>().Click.Add(this, &Test_MS::BoxClick);
    // Only practice gets the spoken hint. The start time then moves on by the length of the clip,
    // so that listening to it does not count.
    if (!IsPractice()) return;
    assessment::voice::Play("ClickDots", assessment::voice::feedback);
    orvela->StartTalking();
    *_currentStartTime += assessment::voice::Length("ClickDots");
}

void Test_MS::Give(MixedValue answer) {
    // The first answer wins: a second click before ReadAnswer has emptied it changes nothing.
    if (Awaits() == Awaited::Answer && !given) given = std::move(answer);
}

void Test_MS::BoxClick(int cell) {
    if (Awaits() != Awaited::Answer) return;
    Cell(cell).Need<MatrixBox>().SwitchDot();
    // The button for going on shows only while at least one dot is set, and goes again when the
    // last is removed.
    controls2->Show(DotPositions().find('1') != std::string::npos);
}

/// "010100": a digit for each cell, 1 with a dot.
std::string Test_MS::DotPositions() const {
    std::string pattern;
    // Same order and digits as the pattern from InitTasks, so a plain comparison of texts tells
    // whether all dots are right.
    for (const Loan& cell : _boxes) pattern += cell->Need<MatrixBox>().HasDot() ? '1' : '0';
    return pattern;
}

bool Test_MS::BreaksOff() const {
    // Ends up as the length of the latest run of mistakes. Questions in between neither extend nor
    // break it: wrong, wrong, right, wrong leaves 1.
    int mistakesInARow = 0;
    for (const Answer& answer : answers)
        if (IsReproduction(answer.item)) mistakesInARow = answer.isRight ? 0 : mistakesInARow + 1;
    return mistakesInARow >= mistakesThatEndIt;
}

void Test_MS::Clear() {
    TestProcedure::Clear();
    HideGrid();
}

void Test_MS::Score(TobixMathEvaluationRequest& scores) const {
    scores.test8Score = float(RightAnswers(IsReproduction));
}

// ---- the grid

void Test_MS::DisplayEmpty() {
    // Gives back the cells of the previous grid first; otherwise the new ones would be added
    // behind them and Cell would find the old ones.
    HideGrid();
    display->Show();
    const Grid& grid = GridOf(_currentTask);
    // Neighbours overlap by this much, so the step from cell to cell is smaller than a cell.
    Vec2 pitch = matrixBox->Size() - Vec2{cellsOverlap, cellsOverlap};
    Vec2 size{pitch.x * grid.columns, pitch.y * grid.rows};
    for (int index = 0; index < grid.columns * grid.rows; index++) {
        int column = index % grid.columns, row = index / grid.columns;
        Loan cell = Pool::Take("txr/test/MatrixBox");
        cell->Parent(display.Get(), Keep::Local);
        // Centres the grid on its parent, with y pointing up. With 3 columns the cells lie at -1,
        // 0 and 1 steps; with 2 rows at half a step above and below.
        cell->LocalPosition({(column + 0.5f) * pitch.x - size.x / 2, size.y / 2 - (row + 0.5f) * pitch.y});
        cell->Need<MatrixBox>().SetNumber(index);
        _boxes.push_back(cell);
    }
    // One factor for both directions keeps the cells in proportion, and 1 as the upper limit means
    // that small grids are not enlarged. A grid 1250 wide and 580 high is scaled by 1000 / 1250 =
    // 0.8.
    display->Scale(std::min({1.f, largestGrid.x / size.x, largestGrid.y / size.y}));
}

void Test_MS::DisplayDots() {
    DisplayEmpty();
    // The table counts dots from 1, Cell from 0.
    for (int dot : GridOf(_currentTask).dots) Cell(dot - 1).Need<MatrixBox>().ShowDot();
}

void Test_MS::DisplayMark() {
    DisplayEmpty();
    for (size_t index = 0; index < Cells(); index++)
        if (GridOf(_currentTask).IsYellow(int(index))) Cell(index).Need<MatrixBox>().Mark();
}

/// With its buttons.
void Test_MS::HideGrid() {
    // The list is emptied before the cells go back, so none is returned twice. Calling this with
    // no grid shown just hides the rest.
    for (const Loan& cell : std::exchange(_boxes, {})) Pool::Return(cell);
    display->Hide();
    controls1->Hide();
    controls2->Hide();
}
