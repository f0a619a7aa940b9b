#include "engine/scene/ref.h"
#include <cxxabi.h>
#include <deque>
#include <fmt/format.h>
#include <memory>
#include <unordered_map>
#include <vector>

// A slot's life, by its generation (slot 0 stands for "none" and is never given away):
//
//     1        2            3        4            5
//     free  →  first owner  →  free  →  second owner  →  free …
//
// A reference remembers the generation of its target, so it fits that owner alone.

namespace {

struct Table {
    std::vector<uint32_t> generations{1};
    std::vector<std::string> names{""};  // of the last owner that went
    std::deque<uint32_t> free;           // reused oldest first, so that names stay as long as possible
    std::unordered_map<uint32_t, References::Copy> copies;
};
Table& table() {
    static Table* const all = new Table;  // never freed: references in statics are read until the very end
    return *all;
}

}  // namespace

size_t References::Count() { return table().generations.size() - 1 - table().free.size(); }

uint32_t References::Reserve() {
    Table& all = table();
    uint32_t slot;
    if (all.free.empty()) {
        slot = uint32_t(all.generations.size());
        all.generations.push_back(1);
        all.names.emplace_back();
        generations = all.generations.data();
    } else {
        slot = all.free.front();
        all.free.pop_front();
    }
    generations[slot]++;
    return slot;
}

void References::Register(Referable& target) { target.slot = Reserve(); }
void References::Register(Referable& target, uint32_t reserved) { target.slot = reserved; }

void References::Drop(Referable& target, std::string name) {
    if (!target.slot) return;
    Table& all = table();
    drops++;
    generations[target.slot]++;
    all.names[target.slot] = std::move(name);
    all.free.push_back(target.slot);
    target.slot = 0;
}

std::string ReadableName(const std::type_info& type) {
    std::unique_ptr<char, void (*)(void*)> readable(abi::__cxa_demangle(type.name(), nullptr, nullptr, nullptr), free);
    return readable ? readable.get() : type.name();
}

void References::ThrowMissing(uint32_t slot, uint32_t generation, const std::type_info& type) {
    std::string what = ReadableName(type);
    if (slot == 0) throw MissingReference(fmt::format("{} was never set", what));
    bool nameIsKept = generations[slot] <= generation + 2;  // nobody else has gone from this slot since
    throw MissingReference(nameIsKept ? fmt::format("{} '{}' was destroyed", what, table().names[slot])
                                      : fmt::format("{} was destroyed", what));
}

void References::BeginCopying(uint32_t source, Copy copy) {
    table().copies[source] = copy;
    copying = true;
}
void References::EndCopying() {
    table().copies.clear();
    copying = false;
}
const References::Copy* References::CopyOf(uint32_t slot, uint32_t generation) {
    if (generations[slot] != generation) return nullptr;
    auto found = table().copies.find(slot);
    return found == table().copies.end() ? nullptr : &found->second;
}
