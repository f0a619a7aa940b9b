/*
 * Brings back what former runs have left of a child's profile and garden, and keeps one file in
 * line with it from then on. `Open` has to come first: it sets the child's number, which names the
 * file, and merges several files into one. After that, `Keep` and `ForgetUnnumbered` go through
 * `Write`, which compares with `written`, so that an unchanged state costs no writing. `hasWaited`
 * tells it when a new wait begins and the file needs a new date.
 */
#include "backend/waiting/unconfirmed.h"
#include "app/json_tarnuk.h"
#include "backend/children/garden.h"
#include "backend/children/profile.h"
#include "backend/waiting/kept_file.h"
#include "engine/log.h"

namespace {

/// As former versions of the app have written them.
struct FormerTexts {
    std::string known, now;
    std::vector<std::string> between;
};
BOOST_DESCRIBE_STRUCT(FormerTexts, (), (known, now, between))
struct FormerFile {
    FormerTexts profile, garden;
};
BOOST_DESCRIBE_STRUCT(FormerFile, (), (profile, garden))

}  // namespace

// Both sides start from what the backend had, and `Make` turns the difference to `former.now` into
// one numbered change. Equal texts give no change, so nothing waits.
static Versions From(const FormerTexts& former, const Versions::Rules& rules) {
    Versions versions;
    versions.known.text = versions.now.text = former.known;
    versions.Make(former.now, rules);
    versions.between = former.between;
    return versions;
}

/// None when it is damaged.
static std::optional<Unconfirmed> Read(const std::string& content) {
    // In the former format `known` is a plain string, in the present one an object with text and
    // numbers.
    auto former = JsonTarnuk::FromJson<FormerFile>(content);
    if (former && Profile::IsReadable(former->profile.known) && Profile::IsReadable(former->profile.now)) {
        Unconfirmed child;
        child.profile = From(former->profile, Profile::rules);
        child.garden = From(former->garden, Garden::rules);
        return child;
    }
    auto read = JsonTarnuk::FromJson<Unconfirmed>(content);
    if (read && Profile::IsReadable(read->profile.known.text) && Profile::IsReadable(read->profile.now.text))
        return read;
    return {};
}

// Only when nothing waits, and then on both sides, so that still nothing waits. With known numbers
// {a: 5}, a version with {a: 7} is taken, one with {a: 4} isn't.
static void TakeNewer(Versions& versions, const Version& lastKnown) {
    if (!versions.Wait() && lastKnown.HoldsAllOf(versions.known)) versions.known = versions.now = lastKnown;
}

void Unconfirmed::Open(std::uint64_t of, const LastKnown& lastKnown) {
    child = of;
    std::vector<WaitingFile> others;
    for (auto& left : WaitingFile::All()) {
        // `Take` comes last, because it claims the file: those of other children and results stay
        // free for others.
        if (left.IsResult() || left.child != child || !left.Take()) continue;
        std::string content = left.Read().value_or("");
        if (auto read = Read(content); read && !file) {
            profile = read->profile;
            garden = read->garden;
            file = left;
            written = content;
            hasWaited = Wait();
        } else if (read) {  // one of them couldn't be read when the other began
            profile.Add(read->profile);
            garden.Add(read->garden);
            others.push_back(left);
        } else if (left.IsOld()) left.Delete();
        else LogError("What waits of child {} since {} can't be read and is held back", child, left.since);
    }
    if (Profile::IsReadable(lastKnown.profile.text)) TakeNewer(profile, lastKnown.profile);
    if (!lastKnown.garden.text.empty()) TakeNewer(garden, lastKnown.garden);
    // Only after `TakeNewer`, since `Resume` copies `now` as the text last sent, which isn't in
    // the file.
    profile.Resume(Profile::rules);
    garden.Resume(Garden::rules);
    // Another run may go on with the same file: each counts as another device, with a file of its own.
    const bool isShared = file && KeptFile::AreForAll();
    if (isShared) {
        for (Versions* each : {&profile, &garden}) each->device = Versions::NewDevice();
        others.push_back(*std::exchange(file, {}));
        written.clear();
    }
    // The merged files go only once their changes stand in ours.
    if (!others.empty() && (Write() || isShared))
        for (auto& other : others) other.Delete();
}

// After the last confirmation one more write is needed, or the file would still tell of a change
// that waits.
void Unconfirmed::Keep() {
    if (Wait() || hasWaited) Write();
}

void Unconfirmed::ForgetUnnumbered() {
    profile.unnumbered.clear();
    if (file) Write();
}

bool Unconfirmed::Write() {
    std::string content = ToJson(*this);
    if (content == written) return true;
    written = content;

    std::optional<WaitingFile> former = file;
    // With a file of March 1 and the first new change on March 5, a file of March 5 takes over; on
    // the same day the old one stays.
    if (!file || (Wait() && !hasWaited)) {  // its name tells since when something waits
        WaitingFile today = WaitingFile::ForChild(child);
        if (!file || file->since != today.since) file = today;
    }
    // Only now, since the choice of the name above needs the former value.
    hasWaited = Wait();
    bool stands = file->Write(content);
    if (stands && former && former != file) former->Delete();
    if (stands || !former || former == file) return stands;
    // The disk is full: what lies there stays until there is room for more.
    file->Delete();
    file = former;
    return file->Write(content);
}
