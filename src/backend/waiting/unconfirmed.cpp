#include "backend/waiting/unconfirmed.h"
#include "app/json_tarnuk.h"
#include "backend/children/profile.h"
#include "engine/log.h"

void Unconfirmed::Open(std::uint64_t of) {
    child = of;
    for (auto& left : WaitingFile::All()) {
        if (left.number || left.child != child) continue;
        std::string content = left.Read().value_or("");
        auto read = JsonTarnuk::FromJson<Unconfirmed>(content);
        if (read && Profile::IsReadable(read->profile.known) && Profile::IsReadable(read->profile.now)) {
            profile = read->profile;
            garden = read->garden;
            file = left;
            written = content;
        } else if (left.IsOld()) left.Delete();
        else LogError("What waits of child {} since {} can't be read and is held back", child, left.since);
    }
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
