#include "backend/children/garden.h"
#include "backend/children/subuser.h"
#include "engine/data/text.h"
#include "engine/tasks/run_on.h"

TaskOf<bool> Garden::Load() { return subuser.LoadGarden(); }

TaskOf<bool> Garden::Save() {
    subuser.changed = true;
    return RunOn(&subuser, subuser.SaveGarden());
}

// Two sides

using Pages = std::vector<std::vector<std::string>>;

static Pages PagesOf(const std::string& garden) {
    Pages pages;
    for (auto& page : Split(garden, '#')) pages.push_back(Split(page, ';'));
    return pages;
}

static std::string NameOf(const std::string& place) { return place.substr(0, place.find(',')); }
static bool IsFree(const std::string& place) {
    return place.find_first_not_of(',', NameOf(place).size()) == place.npos;
}

/// Empty when there is none.
static std::string PlaceNamed(const Pages& pages, size_t page, const std::string& name) {
    if (page >= pages.size()) return {};
    auto found = std::ranges::find(pages[page], name, NameOf);
    return found != pages[page].end() ? *found : "";
}

std::string Garden::Join(const std::string& known, const std::string& ours, const std::string& theirs) {
    Pages before = PagesOf(known), here = PagesOf(ours), there = PagesOf(theirs);
    if (here.size() > there.size()) there.insert(there.end(), here.begin() + long(there.size()), here.end());
    std::vector<std::string> joined;
    for (size_t page = 0; page < there.size(); page++) {
        for (std::string& place : there[page]) {
            std::string name = NameOf(place), was = PlaceNamed(before, page, name), is = PlaceNamed(here, page, name);
            if (!is.empty() && is != was && (place == was || IsFree(place))) place = is;
        }
        joined.push_back(::Join(there[page], ";"));
    }
    return ::Join(joined, "#");
}

bool Garden::Knows(const std::string& before, const std::string& ours, const std::string& theirs) {
    return Join(before, ours, theirs) == theirs;
}
