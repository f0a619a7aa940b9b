#pragma once
#include "engine/math.h"
#include <optional>
#include <string>
#include <string_view>
#include <vector>

/// A garden is kept as one text. "#" stands between its pages; each begins with the colour of its walls, then comes
/// every spot, a free one without item and colour:
///
///     143,236,253,256;Grass 23,Plant 301,243,44,0,256;Grass 01,,,,,;#143,236,253,256;Grass 23,,,,,;
///
/// A colour is red, green, blue and alpha, each as a whole number of 256ths.
struct GardenPage {
    struct Spot {
        std::string name, item = "";  // no item: free
        Colour colour = {};           // the item's own one
    };

    std::optional<Colour> walls;
    std::vector<Spot> spots;  // free ones are left out when it is read

    /// Leaves out what it doesn't understand.
    static GardenPage Read(std::string_view text);
    std::string Write() const;

    const Spot* SpotNamed(std::string_view name) const;
};

/// The pages of a garden. A child without one gets three, with a small house and two poppies on the first; a garden
/// with fewer than three pages gets two more.
std::vector<std::string> GardenPages(const std::string& garden);
