/// An SVG file, of which the whole page or single groups can be drawn.
#pragma once

#include "content.h"

#include <array>

typedef struct _RsvgHandle RsvgHandle;

struct Box {
    double x = 0, y = 0, width = 0, height = 0;
};

class Drawing {
public:
    Drawing(const Source& source, const std::string& svg);
    ~Drawing();

    double Width() const { return size[0]; }  // units
    double Height() const { return size[1]; }
    double Density() const { return density; }  // the file's own wish, in pixels a unit
    /// Left, bottom, right, top: what keeps its size when the picture is stretched.
    std::array<double, 4> Border() const { return border; }

    /// A point in the file's user units, in units from the page's lower middle, y up.
    std::array<double, 2> FromFeet(double x, double y) const;

    /// The page as a PNG.
    std::string Page(double density) const;

    /// Only the group of that id, cut out tightly, even if it is hidden on the page. Groups of `others` inside it stay
    /// away. `place` becomes the picture's middle and size, in units from the page's lower middle, y up.
    std::string Group(const std::string& id, const std::vector<std::string>& others, double density, Box& place) const;
    bool Has(const std::string& id) const;

private:
    fs::path file;
    RsvgHandle* handle = nullptr;
    std::array<double, 2> size{};
    std::array<double, 4> border{};
    double density = 1;
    std::array<double, 2> origin{}, scale{1, 1};  // of the file's user units
};
