#include "backend/waiting/versions.h"
#include "backend/transport/constants.h"
#include "engine/data/digest.h"
#include <algorithm>
#include <fmt/format.h>
#include <random>

constexpr size_t mostChanges = 300;  // a week

static std::string DigestOf(const Version& version) {
    return version.digest.empty() ? Sha256Hex(version.text) : version.digest;
}

bool Version::IsTouched() const { return !saves.empty() && DigestOf(*this) != Sha256Hex(text); }

std::uint64_t Version::SavesOf(const std::string& device) const {
    auto found = saves.find(device);
    return found != saves.end() ? found->second : 0;
}

bool Version::HoldsAllOf(const Version& other) const {
    return std::ranges::all_of(other.saves, [this](auto& save) { return SavesOf(save.first) >= save.second; });
}

std::string Versions::NewDevice() { return fmt::format("{:x}", std::random_device()()); }

/// At least the clock's seconds: not even a file that couldn't be written, or was restored, lets one come twice.
void Versions::GiveNumber() {
    double seconds = InSeconds(TarnukConstants::UtcNow() - DateTime::FromUnixTime(0));
    last = std::max({last + 1, now.SavesOf(device) + 1, std::uint64_t(std::max(seconds, 0.0))});
    now.saves[device] = last;
}

void Versions::Make(const std::string& text, const Rules& rules) {
    if (text == now.text) return;
    if (!begun) {
        begun = now.text;
        GiveNumber();
        changes.emplace_back();
    }
    changes.back() = {device, last, rules.Differing(*begun, text), rules.Differing(text, *begun)};
    now.text = text;
}

const Version& Versions::Send() {
    begun.reset();
    now.digest = Sha256Hex(now.text);
    return sent = now;
}

void Versions::Confirm() {
    known = sent;
    ForgetOldest();
}

void Versions::Resume(const Rules& rules) {
    sent = now;
    if (rules.mayReturn) unnumbered.clear();
}

void Versions::Meet(const Version& theirs, const Rules& rules) {
    begun.reset();
    if (theirs.SavesOf(device) > std::max(last, now.SavesOf(device))) device = NewDevice();  // our file is an old copy

    // A save may have arrived although its answer was lost.
    bool isNumbered = !theirs.saves.empty();
    bool isSent = isNumbered ? theirs.saves == sent.saves : theirs.text == sent.text;
    if (isSent && !known.HoldsAllOf(sent)) known = sent;
    if (!between.empty() && std::ranges::count(between, Sha256Hex(theirs.text))) known = theirs;
    between.clear();

    // The backend may read from a copy that lags behind.
    bool isOlder = !isNumbered && theirs.text != known.text && DigestOf(theirs) == unnumbered;
    if (!isNumbered) unnumbered = DigestOf(theirs);
    else if (rules.mayReturn) unnumbered.clear();

    // Nobody could make good what a text lacks of the changes that are forgotten here.
    bool isTooOld = isNumbered && !theirs.HoldsAllOf(forgotten);
    bool isTouched = theirs.IsTouched() && !isTooOld;
    if (isTouched) now = theirs;  // its numbers may be old, but the text isn't
    else if (isNumbered && theirs.saves != known.saves) {
        if ((now.text.empty() || !now.HoldsAllOf(theirs)) && !isTooOld) now = theirs;
    } else if (!isOlder) {
        // Whoever knows nothing of numbers, such as a school, may also drop them.
        if (now.text == known.text) now.text = theirs.text;
        else if (theirs.text != known.text) now.text = rules.Join(known.text, now.text, theirs.text);
    }
    if (isNumbered || theirs.text != known.text) known = theirs;

    // What it lacks of ours.
    for (auto& change : changes) {
        if (change.number <= now.SavesOf(change.device)) continue;
        now.text = rules.Join(change.before, change.after, now.text);
        now.saves[change.device] = change.number;
    }
    // With these numbers another text was sent before.
    if ((isTouched || !isNumbered) && Wait()) GiveNumber();
    ForgetOldest();
}

void Versions::Add(const Versions& other) {
    changes.insert(changes.end(), other.changes.begin(), other.changes.end());
    std::ranges::stable_sort(changes, {}, &Change::number);
}

/// Also what the backend has may still be written over, by a save that is under way somewhere, or by a former app that
/// was without a line for some days.
void Versions::ForgetOldest() {
    while (changes.size() > mostChanges && changes[0].number <= known.SavesOf(changes[0].device)) {
        std::uint64_t& last = forgotten.saves[changes[0].device];
        last = std::max(last, changes[0].number);
        changes.erase(changes.begin());
    }
}
