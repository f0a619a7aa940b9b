#pragma once
#include <string>

class Subuser;

/// Its first garden is worth so many coins; nobody has to earn them.
constexpr int worthOfFirstGarden = 260;

/// What all that stands in a garden has cost.
int WorthOf(const std::string& garden);

/// What the child can still spend: all that it has ever earned, less what it has bought for its garden.
int CoinsLeft(const Subuser& child);
