/*
 * Turns the text of a garden into pages and a page into spots, and back again. GardenPages splits
 * the whole, or makes up a new garden from NewPage; GardenPage::Read and Write then deal with one
 * page at a time. Read drops free spots, so a page that is read and written again names only the
 * taken ones, unless the caller adds the others.
 */
#include "rewards/garden/garden_text.h"
#include "engine/data/numbers.h"
#include "engine/data/text.h"
#include <algorithm>
#include <fmt/format.h>

// ---- a page

static constexpr float whole = 256;  // of a colour's part

// Needs four fields from `first` on. A part that can't be read becomes 0; 64 becomes 0.25.
static Colour ReadColour(const std::vector<std::string>& fields, size_t first) {
    auto part = [&](size_t i) { return ReadFloat(fields[first + i]).value_or(0) / whole; };
    return {part(0), part(1), part(2), part(3)};
}

// The cast cuts off fractions, but whole 256ths come back unchanged, because a float holds them
// exactly.
static std::string ColourFields(Colour colour) {
    return fmt::format("{},{},{},{}", int(colour.r * whole), int(colour.g * whole), int(colour.b * whole),
                       int(colour.a * whole));
}

GardenPage GardenPage::Read(std::string_view text) {
    GardenPage page;
    std::vector<std::string> entries = Split(text, ';');
    // Four fields tell the walls from a spot, which has six. Without them `walls` stays empty.
    if (auto first = Split(entries[0], ','); first.size() == 4) page.walls = ReadColour(first, 0);
    for (const std::string& entry : entries) {
        auto fields = Split(entry, ',');
        // Name, item and four parts of a colour make six. A free spot has as many commas, so only
        // its empty item tells it apart.
        if (fields.size() == 6 && !fields[1].empty())
            page.spots.push_back({fields[0], fields[1], ReadColour(fields, 2)});
    }
    return page;
}

std::string GardenPage::Write() const {
    // The colour of the walls must come first, as Read looks for it only there; missing walls are
    // written as white.
    std::string text = ColourFields(walls.value_or(Colour::white)) + ";";
    for (const Spot& spot : spots)
        text += spot.item.empty() ? spot.name + ",,,,,;"
                                  : fmt::format("{},{},{};", spot.name, spot.item, ColourFields(spot.colour));
    return text;
}

// The pointer leads into `spots` and holds only until that list changes. After Read, null can mean
// a free spot as well as an unknown one.
const GardenPage::Spot* GardenPage::SpotNamed(std::string_view name) const {
    auto found = std::ranges::find(spots, name, &Spot::name);
    return found == spots.end() ? nullptr : &*found;
}

// ---- the whole garden

/// The first page of a new garden, or with `planted` off an empty one.
static std::string NewPage(bool planted) {
    constexpr int grass[] = {3,  36, 15, 25, 24, 4,  22, 21, 10, 23, 1, 26, 32, 29, 28, 6,  7, 34,
                             19, 14, 17, 27, 18, 31, 8,  20, 33, 13, 2, 9,  35, 12, 16, 11, 5, 30};
    constexpr int sky[] = {18, 3, 7, 17, 10, 20, 12, 19, 6, 13, 2, 16, 8, 1, 5, 4, 11, 15, 9, 14};
    auto colour = [](int red, int green, int blue) { return Colour(red / whole, green / whole, blue / whole); };
    // Each name here must also be made from the numbers above, since the result of the search
    // below is used without a check.
    const GardenPage::Spot first[] = {{"Grass 23", "Plant 301", colour(243, 44, 0)},
                                      {"Grass 20", "Plant 301", colour(243, 44, 0)},
                                      {"Sky 03", "wall_010_stone", colour(91, 189, 188)},
                                      {"Sky 08", "roof_016_stone", colour(11, 112, 183)}};

    GardenPage page{.walls = colour(143, 236, 253)};
    // Two digits, so that 3 becomes "03" and matches names such as "Sky 03".
    for (int number : grass) page.spots.push_back({"Grass " + TwoDigits(number)});
    for (int number : sky) page.spots.push_back({"Sky " + TwoDigits(number)});
    if (planted)
        for (auto& item : first) *std::ranges::find(page.spots, item.name, &GardenPage::Spot::name) = item;
    return page.Write();
}

std::vector<std::string> GardenPages(const std::string& garden) {
    // Mere white space counts as no garden too.
    if (Trim(garden).empty()) return {NewPage(true), NewPage(false), NewPage(false)};
    std::vector<std::string> pages = Split(garden, '#');
    // One page becomes three, and two become four, so callers can count on at least three.
    if (pages.size() < 3) pages.insert(pages.end(), 2, NewPage(false));
    return pages;
}
