/*
 * Works out the typed fields of a date from the texts that were read.
 */
#include "backend/results/played_date.h"
#include "backend/transport/constants.h"
#include "engine/data/numbers.h"
#include "engine/data/text.h"

void PlayedDate::AfterReading() {
    Date = TarnukConstants::ReadDate(playedDate);
    std::vector<std::string> parts = Split(description, ';', EmptyParts::Drop);
    // Makes all three places exist: "Ravolin" alone leaves the descriptor empty.
    parts.resize(3);
    Type = EnumFromName<TxType>(parts[0]).value_or(TxType::None);
    GameDescriptor = parts[1];
    GameOfDay = ReadInt(parts[2]).value_or(-1);
}
