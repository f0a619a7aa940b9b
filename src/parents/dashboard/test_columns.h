#pragma once
#include "engine/data/date_time.h"
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

class Subuser;

/// A child's results as the dashboard's tables tell them. Knows no scene.
namespace dashboard {

enum class StatisticType { TobixTest, TobixDeuTest, Nubbet };  // math assessment, reading assessment, coin hunt

/// One result: a column of its table.
struct TestData {
    struct Summary {
        std::uint64_t id, subuserId;
    };

    DateTime dateTime;                 // of its end; the smallest date stands where there is no result yet
    std::vector<std::string> content;  // a value for each row below the date
    std::optional<Summary> eventData;  // the assessment behind it; without one there is no report
    std::string kidname;
    bool isOnItsWay = false;  // there is no result yet, but there will be
};

/// In the order in which they are stored, and never none. Without a child they are made up.
std::vector<TestData> Columns(StatisticType type, const Subuser* child);

// ---- what the cells show, in rich text

std::string DateCell(const TestData& test);
std::string ValueCell(std::string value, StatisticType type);

std::string WrapTextSize(const std::string& text, int size);
std::string WrapTextColor(const std::string& text, std::string_view colour);
std::string ColorizeTobixTestNumber(const std::string& text);  // "25"
std::string ColorizeCorrectAndWrong(const std::string& text);  // "22 / 2"
std::string ColorizePercent(const std::string& text);          // "90%"

std::string OneDecimal(double value);  // with a point in English, otherwise with a comma

}  // namespace dashboard
