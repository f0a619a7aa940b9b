#pragma once
#include "call.h"

// What the children achieved: summaries, each with its rows, and the days on which they played. A load gives what
// lies outside the range of ids that the device holds already.

std::string SaveSummary(Call& call);
std::string LoadSummaries(Call& call);
std::string LoadAllSummaries(Call& call);
std::string LoadDates(Call& call);
std::string LoadAllDates(Call& call);

/// One that no device has sent. `data`: its rows, or for the math assessment a record of them.
void KeepSummary(Call& call, std::int64_t child, std::string_view kind, const json::object& summary,
                 std::string_view data);
