/*
 * Joins a garden that two devices have changed, and converts its text between the plain form and
 * the one that carries save entries. The text is cut into pages and places, places are matched by
 * page number and name, and the pieces are put together again. `Read` has to come before a join or
 * a comparison, because a save entry left in the text would be treated as a place.
 */
#include "backend/children/garden.h"
#include "backend/children/subuser.h"
#include "engine/data/numbers.h"
#include "engine/data/text.h"
#include "engine/tasks/run_on.h"
#include <fmt/format.h>

TaskOf<bool> Garden::Load() { return subuser.LoadGarden(); }

TaskOf<bool> Garden::Save() { return RunOn(&subuser, subuser.SaveAndWaitForSaveToFinish()); }

// Two sides

using Pages = std::vector<std::vector<std::string>>;

static Pages PagesOf(const std::string& garden) {
    Pages pages;
    for (auto& page : Split(garden, '#')) pages.push_back(Split(page, ';'));
    return pages;
}

/// A page begins with the colour of its walls, four numbers.
static std::string NameOf(const std::string& place) {
    return place.empty() || !isdigit(place[0]) ? place.substr(0, place.find(',')) : "walls";
}
static bool IsFree(const std::string& place) {
    // "Grass 01,,,,," is free because only commas follow its name; "Grass 23,Plant
    // 301,243,44,0,256" is not. An empty entry counts as free too.
    return place.find_first_not_of(',', NameOf(place).size()) == place.npos;
}

/// Empty when there is none.
static std::string PlaceNamed(const Pages& pages, size_t page, const std::string& name) {
    if (page >= pages.size()) return {};
    auto found = std::ranges::find(pages[page], name, NameOf);
    return found != pages[page].end() ? *found : "";
}

std::string Garden::Join(const std::string& known, const std::string& ours, const std::string& theirs) {
    if (theirs.empty() || theirs == known) return ours;
    Pages before = PagesOf(known), here = PagesOf(ours), there = PagesOf(theirs);
    // Pages that only our side has are taken over whole, so the loops below find nothing to change
    // in them.
    if (here.size() > there.size()) there.insert(there.end(), here.begin() + long(there.size()), here.end());
    std::vector<std::string> joined;
    for (size_t page = 0; page < there.size(); page++) {
        for (std::string& place : there[page]) {
            std::string name = NameOf(place), was = PlaceNamed(before, page, name), is = PlaceNamed(here, page, name);
            // Ours counts where we changed the place and they left it alone or cleared it. If both
            // sides planted on "Grass 01", theirs stays.
            if (!is.empty() && is != was && (place == was || IsFree(place))) place = is;
        }
        for (size_t i = 0; page < here.size() && i < here[page].size(); i++) {
            const std::string &is = here[page][i], name = NameOf(is);
            // The comparison with `before` keeps a place away that they removed and we left as it
            // was; without it the place would come back.
            bool isNew = !IsFree(is) && is != PlaceNamed(before, page, name) && PlaceNamed(there, page, name).empty();
            // The last entry is the empty piece after the closing ";". Inserting before it keeps
            // that ";" at the end of the page.
            if (isNew) there[page].insert(there[page].end() - 1, is);
        }
        joined.push_back(::Join(there[page], ";"));
    }
    return ::Join(joined, "#");
}

std::string Garden::Differing(const std::string& garden, const std::string& other) {
    Pages pages = PagesOf(garden), others = PagesOf(other);
    std::vector<std::string> differing;
    for (size_t page = 0; page < pages.size(); page++) {
        std::erase_if(pages[page], [&](const std::string& place) {
            // Empty entries stay, and so do emptied pages, so that page numbers still match:
            // "A,1;B,2;" against "A,1;B,3;" gives "B,2;".
            return !place.empty() && place == PlaceNamed(others, page, NameOf(place));
        });
        differing.push_back(::Join(pages[page], ";"));
    }
    return ::Join(differing, "#");
}

// To the backend and back

constexpr std::string_view savesBegin = "saves ", digestName = "digest";

Version Garden::Read(std::string text) {
    Version garden;
    // Each round removes one page's entry, until none is left. Where pages disagree about a device
    // or the digest, the later page wins.
    for (size_t begin; (begin = text.find(savesBegin)) != text.npos;) {
        size_t end = std::min(text.find(';', begin), text.size());
        auto words = Split(text.substr(begin, end - begin), ' ');
        for (size_t i = 1; i + 1 < words.size(); i += 2)
            if (words[i] == digestName) garden.digest = words[i + 1];
            else garden.saves[words[i]] = ReadUnsigned64(words[i + 1]).value_or(0);
        text.erase(begin, end + 1 - begin);
    }
    garden.text = std::move(text);
    return garden;
}

std::string Garden::Text(const Version& garden) {
    std::string entry(savesBegin);
    for (auto& [device, number] : garden.saves) entry += fmt::format("{} {} ", device, number);
    entry += fmt::format("{} {};", digestName, garden.digest);
    // The entry closes every page: "A;#B;" becomes "A;saves …;#B;saves …;". Without saves the text
    // stays as it is.
    return garden.saves.empty() ? garden.text : ::Join(Split(garden.text, '#'), entry + "#") + entry;
}
