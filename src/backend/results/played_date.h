#pragma once
#include "engine/data/date_time.h"
#include "engine/data/names.h"
#include <cstdint>

/// A day on which a child played a game or test, in the calendar that the backend keeps.
struct PlayedDate {
    enum class TxType { None, Ravolin, Sipuna, TobixMathTest, GoldnubbetMath };

    std::uint64_t id = 0, subuserId = 0;
    int day = 0;              // training day
    std::string playedDate;   // as it travels, and so is
    std::string description;  // "Ravolin;Game_12;2": type, game, and which game of the day

    DateTime Date;  // local
    TxType Type = TxType::None;
    std::string GameDescriptor;  // empty: none
    int GameOfDay = -1;          // -1: not told

    void AfterReading();

    static constexpr const char* identifier = "dates";
};
BOOST_DESCRIBE_ENUM(PlayedDate::TxType, None, Ravolin, Sipuna, TobixMathTest, GoldnubbetMath)
BOOST_DESCRIBE_STRUCT(PlayedDate, (), (id, subuserId, day, playedDate, description))
