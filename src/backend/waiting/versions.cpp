#include "backend/waiting/versions.h"
#include "engine/data/digest.h"
#include <algorithm>

static bool Holds(const std::vector<std::string>& digests, const std::string& text) {
    return std::ranges::count(digests, Sha256Hex(text)) > 0;
}

void Versions::Change(const std::string& to) {
    if (to == now) return;
    if (Wait()) between.push_back(Sha256Hex(now));
    now = to;
}

const std::string& Versions::Send() {
    sent.push_back(Sha256Hex(now));
    return now;
}

void Versions::Confirm(const std::string& arrived) {
    known = arrived;
    between.clear();
    sent.clear();
}

void Versions::Meet(const std::string& theirs, const Rules& rules) {
    bool isOurs = theirs == known || Holds(sent, theirs);
    if (!isOurs) {
        const std::string& common = !MayBeWrittenOver() || rules.Knows(read, known, theirs) ? known : read;
        now = now != common ? rules.Join(common, now, theirs) : theirs;
    }
    Confirm(theirs);
    read = theirs;
}

void Versions::Add(const Versions& earlier, decltype(Rules::Join) join) {
    if (known == earlier.now || Holds(earlier.between, known)) return;  // it had arrived
    between.insert(between.end(), earlier.between.begin(), earlier.between.end());
    for (auto& version : {earlier.now, now}) between.push_back(Sha256Hex(version));
    now = join(earlier.known, earlier.now, now);
}

void Versions::Resume() {
    read = known;
    sent = between;
    if (Wait()) Send();
}
