/*
 * Turns an SVG into PNG pictures, either the whole page or one group cut to what it draws. The
 * constructor takes size, view box and data attributes from the text of the root tag, then gives
 * the whole text to librsvg; the other drawing methods work from that one handle. Page and Group
 * render onto a Cairo surface, and Pixels converts the result for libpng. Positions are counted
 * from the middle of the page's bottom edge, with y going up.
 */
#include "drawing.h"

#include <fmt/format.h>
#include <librsvg/rsvg.h>
#include <png.h>

#include <algorithm>
#include <cmath>
#include <cstring>
#include <memory>
#include <optional>
#include <regex>

namespace {

using Surface = std::unique_ptr<cairo_surface_t, decltype(&cairo_surface_destroy)>;
using Pen = std::unique_ptr<cairo_t, decltype(&cairo_destroy)>;

/// The value of an attribute in the text of a tag.
std::optional<std::string> Attribute(const std::string& tag, const char* name) {
    std::smatch found;
    // The blank in front of the name keeps "width" from matching inside "stroke-width".
    if (!std::regex_search(tag, found, std::regex(fmt::format(R"re([\s]{}\s*=\s*["']([^"']*)["'])re", name))))
        return {};
    return found[1];
}

std::vector<double> Numbers(const std::string& text) {
    std::vector<double> numbers;
    const char* at = text.c_str();
    for (char* end; at += std::strspn(at, " ,\t\r\n"), *at; at = end) {
        numbers.push_back(std::strtod(at, &end));
        // One part that isn't a number spoils the whole list: "100%" gives 100, fails at the
        // percent sign and comes back empty, as if the attribute were missing.
        if (end == at) return {};
        if (!std::strncmp(end, "px", 2)) end += 2;
    }
    return numbers;
}

/// Four bytes a pixel: red, green, blue, and an alpha that the colours aren't multiplied with.
struct Pixels {
    int width, height;
    std::vector<uint8_t> bytes;

    Pixels(cairo_surface_t* surface, int left, int top, int width, int height)
        : width(width), height(height), bytes(size_t(width) * height * 4) {
        cairo_surface_flush(surface);
        const uint8_t* source = cairo_image_surface_get_data(surface);
        int stride = cairo_image_surface_get_stride(surface);
        uint8_t* to = bytes.data();
        for (int y = 0; y < height; ++y) {
            // The stride counts bytes, the columns count whole pixels, so left is added only after
            // the cast.
            auto* from = reinterpret_cast<const uint32_t*>(source + size_t(y + top) * stride) + left;
            for (int x = 0; x < width; ++x, to += 4) {
                uint32_t pixel = from[x], alpha = pixel >> 24;
                // Clear pixels stay zero here, which also avoids dividing by their alpha.
                if (!alpha) continue;
                // Cairo stores colours multiplied with alpha, so this divides them again, rounded:
                // a stored 64 at alpha 128 gives (64 * 255 + 64) / 128 = 128.
                for (int i = 0; i < 3; ++i)
                    to[i] = uint8_t(std::min(255u, ((pixel >> (16 - 8 * i) & 255) * 255 + alpha / 2) / alpha));
                to[3] = uint8_t(alpha);
            }
        }
        SpreadColour();
    }

    /// Clear pixels take the colour of their neighbours: a turned or scaled picture would else get a dark rim.
    void SpreadColour() {
        for (int y = 0; y < height; ++y)
            for (int x = 0; x < width; ++x) {
                uint8_t* pixel = &bytes[(size_t(y) * width + x) * 4];
                // Alpha stays 0 in what is filled, and only neighbours with alpha are read, so the
                // colour spreads by one pixel and the order of the loops doesn't matter.
                if (pixel[3]) continue;
                int sum[3] = {}, count = 0;
                for (int v = std::max(y - 1, 0); v <= std::min(y + 1, height - 1); ++v)
                    for (int u = std::max(x - 1, 0); u <= std::min(x + 1, width - 1); ++u) {
                        const uint8_t* other = &bytes[(size_t(v) * width + u) * 4];
                        if (!other[3]) continue;
                        ++count;
                        for (int i = 0; i < 3; ++i) sum[i] += other[i];
                    }
                for (int i = 0; i < 3 && count; ++i) pixel[i] = uint8_t(sum[i] / count);
            }
    }

    std::string Png() const {
        png_image image{};
        image.version = PNG_IMAGE_VERSION;
        image.width = png_uint_32(width), image.height = png_uint_32(height);
        image.format = PNG_FORMAT_RGBA;
        image.flags = PNG_IMAGE_FLAG_FAST;
        // Room for the largest possible result, so that one call is enough; the rest is cut off
        // below.
        std::string png(PNG_IMAGE_PNG_SIZE_MAX(image), '\0');
        png_alloc_size_t size = png.size();
        if (!png_image_write_to_memory(&image, png.data(), &size, 0, bytes.data(), 0, nullptr))
            throw std::runtime_error(image.message);
        png.resize(size);
        return png;
    }
};

}  // namespace

Drawing::Drawing(const Source& source, const std::string& svg) : file(source.file) {
    size_t begin = std::min(svg.find("<svg"), svg.size());
    std::string root = svg.substr(begin, svg.find('>', begin) - begin);
    auto numbers = [&](const char* name) { return Numbers(Attribute(root, name).value_or("")); };
    auto width = numbers("width"), height = numbers("height"), view = numbers("viewBox");
    // A view box that isn't four numbers counts as none. Width and height win over it, and its own
    // size serves only when they aren't both plain numbers.
    if (view.size() != 4) view.clear();
    if (width.size() == 1 && height.size() == 1) size = {width[0], height[0]};
    else if (!view.empty()) size = {view[2], view[3]};
    if (size[0] < 1 || size[1] < 1 || size[0] > 8192 || size[1] > 8192)
        throw Fault(file, 0, "the svg needs a width and a height in plain numbers, from 1 to 8192");
    if (!view.empty()) {
        origin = {view[0], view[1]};
        // Page units for one unit of the view box: a width of 200 over a view box 400 wide gives
        // 0.5. The two directions may differ by one percent, which leaves room for rounded sizes.
        scale = {size[0] / view[2], size[1] / view[3]};
        if (std::abs(scale[0] / scale[1] - 1) > 0.01)
            throw Fault(file, 0, "width and height have other proportions than the viewBox");
    }
    // One number serves all four sides. A missing attribute leaves the border as it was, while one
    // that is there but unreadable is a fault.
    if (auto rim = numbers("data-border"); rim.size() == 1) border.fill(rim[0]);
    else if (rim.size() == 4) std::ranges::copy(rim, border.begin());
    else if (Attribute(root, "data-border")) throw Fault(file, 0, "data-border takes one number or four");
    if (auto wish = numbers("data-density"); wish.size() == 1 && wish[0] > 0) density = wish[0];

    GError* error = nullptr;
    // Comes last because the destructor doesn't run when a constructor throws: the faults above
    // leave no handle behind.
    handle = rsvg_handle_new_from_data(reinterpret_cast<const guint8*>(svg.data()), svg.size(), &error);
    if (!handle) {
        // The message is copied into the fault before the error that owns it is freed.
        Fault fault(file, 0, error->message);
        g_error_free(error);
        throw fault;
    }
}

Drawing::~Drawing() {
    if (handle) g_object_unref(handle);
}

std::array<double, 2> Drawing::FromFeet(double x, double y) const {
    // For a view box "0 0 400 200" on a page of 200 by 100, the point (200, 200) gives (0, 0) and
    // the point (0, 0) gives (-100, 100).
    return {(x - origin[0]) * scale[0] - Width() / 2, Height() - (y - origin[1]) * scale[1]};
}

std::string Drawing::Page(double density) const {
    int width = int(std::lround(Width() * density)), height = int(std::lround(Height() * density));
    Surface surface(cairo_image_surface_create(CAIRO_FORMAT_ARGB32, width, height), cairo_surface_destroy);
    Pen pen(cairo_create(surface.get()), cairo_destroy);
    // Scaled by the rounded size and not by density: a width of 33 at 1.5 gives 50 pixels, so the
    // scale is 50 / 33.
    cairo_scale(pen.get(), width / Width(),
                height / Height());  // up to the edges, also where half a pixel is left over
    RsvgRectangle page{0, 0, Width(), Height()};
    if (!rsvg_handle_render_document(handle, pen.get(), &page, nullptr)) throw Fault(file, 0, "can't be drawn");
    return Pixels(surface.get(), 0, 0, width, height).Png();
}

bool Drawing::Has(const std::string& id) const { return rsvg_handle_has_sub(handle, ("#" + id).c_str()); }

std::string Drawing::Group(const std::string& id, const std::vector<std::string>& others, double density,
                           Box& place) const {
    // Shows the group even if the drawing hides it, and hides the other groups that lie inside it,
    // so that they don't appear in its picture as well. The stylesheet stays on the handle, from
    // which Page draws too.
    std::string style = fmt::format("[id=\"{}\"] {{ display: inline !important }}", id);
    for (auto& other : others)
        if (other != id) style += fmt::format(" [id=\"{}\"] [id=\"{}\"] {{ display: none !important }}", id, other);
    if (!rsvg_handle_set_stylesheet(handle, reinterpret_cast<const guint8*>(style.data()), style.size(), nullptr))
        throw Fault(file, 0, fmt::format("\"{}\" can't name a group", id));

    int width = int(std::lround(Width() * density)), height = int(std::lround(Height() * density));
    Surface surface(cairo_image_surface_create(CAIRO_FORMAT_ARGB32, width, height), cairo_surface_destroy);
    Pen pen(cairo_create(surface.get()), cairo_destroy);
    // The page is given in pixels here, as the pen isn't scaled. The group keeps its place on the
    // page, from which the box is worked out below.
    RsvgRectangle page{0, 0, double(width), double(height)};
    if (!rsvg_handle_render_layer(handle, pen.get(), ("#" + id).c_str(), &page, nullptr))
        throw Fault(file, 0, fmt::format("the group \"{}\" can't be drawn", id));

    // One clear pixel stays around the drawn ones, so that the edge is soft when the part turns.
    cairo_surface_flush(surface.get());
    const uint8_t* bytes = cairo_image_surface_get_data(surface.get());
    int stride = cairo_image_surface_get_stride(surface.get());
    // Starts inside out, so that the first drawn pixel sets all four edges; a right edge still at
    // -1 means that nothing was drawn.
    int left = width, top = height, right = -1, bottom = -1;
    for (int y = 0; y < height; ++y)
        for (int x = 0; x < width; ++x)
            if (bytes[size_t(y) * stride + x * 4 + 3]) {
                left = std::min(left, x), right = std::max(right, x);
                top = std::min(top, y), bottom = y;
            }
    if (right < 0) throw Fault(file, 0, fmt::format("the group \"{}\" draws nothing on the page", id));
    // At the edge of the page there is no room for the clear pixel, and the cut stays inside the
    // surface.
    left = std::max(left - 1, 0), top = std::max(top - 1, 0);
    right = std::min(right + 1, width - 1), bottom = std::min(bottom + 1, height - 1);
    // Centre and size in page units. On a page 100 wide at density 2, columns 49 to 90 have their
    // centre at 140 / 2 / 2 - 50 = -15 and a width of 42 / 2 = 21. The 1 is added because both
    // edge pixels belong to the cut.
    place = {(left + right + 1) / 2.0 / density - Width() / 2, Height() - (top + bottom + 1) / 2.0 / density,
             (right - left + 1) / density, (bottom - top + 1) / density};
    return Pixels(surface.get(), left, top, right - left + 1, bottom - top + 1).Png();
}
