#pragma once
#include <climits>
#include <cstdint>
#include <functional>
#include <memory>
#include <vector>

struct SDL_Texture;

/// A rectangle of pixels, the upper line first. Each is 0xAARRGGBB with its colour already multiplied by its alpha.
struct Pixels {
    int width = 0, height = 0;
    std::vector<uint32_t> data;

    Pixels() = default;
    Pixels(int width, int height, uint32_t fill = 0)
        : width(width), height(height), data(size_t(width) * height, fill) {}
    uint32_t* Line(int y) { return data.data() + size_t(y) * width; }
    const uint32_t* Line(int y) const { return data.data() + size_t(y) * width; }
    bool IsEmpty() const { return data.empty(); }
};

/// Half as wide and high, for pictures that are drawn much smaller than they are.
Pixels Halved(const Pixels& source);

/// Pixels as the painters use them: in memory, or on the graphics card once they were drawn by it.
class Texture {
public:
    explicit Texture(Pixels pixels);
    /// `read` gives the pixels when they are first needed, and again should they be needed after they went to the card.
    explicit Texture(std::function<Pixels()> read);
    ~Texture();
    Texture(const Texture&) = delete;

    int Width() const { return width ? width : InMemory().width; }
    int Height() const { return height ? height : InMemory().height; }
    uint32_t Number() const { return number; }  // never given twice
    const Pixels& InMemory() const;

    /// The version for drawing at that scale: itself, or one that was halved as often as it takes to stay smooth, and
    /// to be no wider or higher than `most` pixels.
    const Texture& At(float scale, int most = INT_MAX) const;

    /// A large texture that can be read again doesn't stay in memory or on the card unseen. The screen tells in each
    /// frame which ones are in view, and then has the others given back, and the sizes that are no longer drawn.
    void InView() const { inViewAt = frame; }
    static void GiveBackUnseen(bool atOnce);  // otherwise after a while

    /// Writes over a part; the glyph atlas grows so.
    void Write(int x, int y, const Pixels& part);

    // ---- for the painter that draws with the graphics card
    mutable SDL_Texture* card = nullptr;
    mutable uint32_t renderer = 0;  // the one that made it, and takes it along when it goes
    mutable bool changed = false;   // since it went to the card
    static inline uint32_t rendererNow = 0;
    void FreeMemory() const;  // possible only with `read`

private:
    const Texture& Halving(float scale, int most) const;
    void GiveBack() const;  // this size alone

    static inline uint64_t frame = 0;
    mutable uint64_t inViewAt = 0, drawnAt = 0;  // the first: of any of its sizes

    mutable int width = 0, height = 0;
    uint32_t number;
    std::function<Pixels()> read;
    mutable Pixels pixels;
    mutable std::unique_ptr<Texture> half;
};
