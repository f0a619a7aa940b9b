#include "backend/waiting/versions.h"
#include "engine/data/digest.h"
#include <algorithm>

void Versions::Change(const std::string& to) {
    if (to == now) return;
    if (Wait()) between.push_back(Sha256Hex(now));
    now = to;
}

void Versions::Confirm(const std::string& sent) {
    known = sent;
    between.clear();
}

void Versions::Meet(const std::string& theirs, Join* join) {
    bool isOurs = theirs == known || theirs == now || std::ranges::count(between, Sha256Hex(theirs)) > 0;
    if (!isOurs) now = Wait() ? join(known, now, theirs) : theirs;
    Confirm(theirs);
}
