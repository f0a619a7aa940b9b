/// Makes what is new or changed, removes what has no source any more, writes the bundles' indexes.
#pragma once

#include "content.h"

struct Report {
    int made = 0, removed = 0, kept = 0;
    std::vector<std::string> faults;
    std::vector<std::string> missing;  // what scenes name and nobody has made yet
};

/// `progress` is told from time to time how many of how many items are made.
Report MakeContent(const Options& options, const std::function<void(size_t, size_t)>& progress);
