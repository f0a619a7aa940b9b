#include "backend/waiting/unconfirmed.h"
#include "app/json_tarnuk.h"

void Unconfirmed::Open(std::uint64_t of) {
    child = of;
    for (auto& left : WaitingFile::All()) {
        if (left.number || left.child != child) continue;
        std::string content = left.Read().value_or("");
        if (auto read = JsonTarnuk::FromJson<Unconfirmed>(content)) {
            profile = read->profile;
            garden = read->garden;
            file = left;
            written = content;
        } else if (left.IsOld()) left.Delete();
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
