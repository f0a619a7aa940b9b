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
    constexpr int most = 3;
    if (arrived != known && restored < most) former.push_back(known);
    known = arrived;
    between.clear();
    sent.clear();
}

void Versions::Meet(const std::string& theirs, const Rules& rules) {
    if (theirs == known || Holds(sent, theirs)) {
        restored = 0;
        return Confirm(theirs);
    }
    // The newest version from which theirs was made.
    std::string common = known;
    for (; !former.empty() && !rules.Knows(former.back(), common, theirs); former.pop_back()) common = former.back();
    bool wasWrittenOver = common != known;
    now = now != common ? rules.Join(common, now, theirs) : theirs;
    Confirm(theirs);
    former.clear();
    restored = wasWrittenOver ? restored + 1 : 0;
}

void Versions::Add(const Versions& earlier, decltype(Rules::Join) join) {
    if (known == earlier.now || Holds(earlier.between, known)) return;  // it had arrived
    between.insert(between.end(), earlier.between.begin(), earlier.between.end());
    for (auto& version : {earlier.now, now}) between.push_back(Sha256Hex(version));
    now = join(earlier.known, earlier.now, now);
}

void Versions::Resume() {
    sent = between;
    if (Wait()) Send();
}
