#include "backend/waiting/unconfirmed.h"
#include "app/json_tarnuk.h"
#include "backend/children/garden.h"
#include "backend/children/profile.h"
#include "engine/log.h"

void Unconfirmed::Open(std::uint64_t of, const std::string& lastKnown) {
    child = of;
    if (Profile::IsReadable(lastKnown)) profile.known = profile.now = lastKnown;
    std::vector<WaitingFile> joined;
    for (auto& left : WaitingFile::Left()) {
        if (left.IsResult() || left.child != child) continue;
        std::string content = left.Read().value_or("");
        auto read = JsonTarnuk::FromJson<Unconfirmed>(content);
        if (read && Profile::IsReadable(read->profile.known) && Profile::IsReadable(read->profile.now)) {
            if (file) {  // the older one couldn't be read when the newer one began
                profile.Add(read->profile, Profile::Join);
                garden.Add(read->garden, Garden::Join);
                joined.push_back(left);
                continue;
            }
            profile = read->profile;
            garden = read->garden;
            file = left;
            written = content;
        } else if (left.IsOld()) left.Delete();
        else LogError("What waits of child {} since {} can't be read and is held back", child, left.since);
    }
    profile.Resume();
    garden.Resume();
    if (joined.empty()) return;
    Keep();
    for (auto& other : joined) other.Delete();
}

void Unconfirmed::Keep() {
    std::string content = profile.Wait() || garden.Wait() ? ToJson(*this) : "";
    if (content == written) return;
    written = content;
    if (!file) file = WaitingFile::ForChild(child);
    if (!content.empty()) return file->Write(content);
    file->Delete();
    file.reset();
}

void Unconfirmed::Refused() {
    if (!file || !file->IsOld()) return;
    profile.Confirm(profile.now);
    garden.Confirm(garden.now);
    Keep();
}
