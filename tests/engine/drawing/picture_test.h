/*
 * Writes three small pictures and their index into a temporary folder, opens it as the bundle in
 * use, loads a scene over it and reads the captured screen back point by point. The bundle is the
 * first base of PictureTest, so it is open before the scene is set up, and it is closed and
 * deleted after the scene is gone. At and Covered read the copy that the last Look took, so a test
 * calls Look after a change and before it asks for colours.
 */
#pragma once
#include "../scene_test.h"
#include "engine/assets/assets.h"
#include "engine/drawing/screen.h"
#include "engine/drawing/texture.h"
#include <SDL_image.h>
#include <filesystem>
#include <fstream>
#include <unistd.h>

/// A bundle with pictures that show where each of their points goes:
///
///     plain     white, 40 × 40
///     quarters  40 × 40    red   green      framed    60 × 60, the same with a black rim of 10
///                          blue  white
struct TestBundle {
    // Together with the process number this gives each bundle a folder of its own, also when two
    // live at once or tests run side by side.
    static inline int count = 0;
    std::filesystem::path folder =
        std::filesystem::temp_directory_path() / fmt::format("pictures.{}.{}", getpid(), ++count);

    // The text of moreAssets is put right behind the last entry of the list, so it has to begin
    // with a comma.
    explicit TestBundle(const std::string& moreAssets = "", const std::string& figure = "") {
        std::filesystem::create_directories(folder);
        Pixels plain(40, 40, 0xffffffff), framed(60, 60, 0xff000000);
        for (int y = 0; y < 40; y++) {
            for (int x = 0; x < 40; x++) framed.Line(y + 10)[x + 10] = Quarter(x, y);
        }
        Pixels quarters(40, 40);
        for (int y = 0; y < 40; y++) std::copy_n(framed.Line(y + 10) + 10, 40, quarters.Line(y));
        Save("plain.png", plain), Save("quarters.png", quarters), Save("framed.png", framed);
        // The stream is a temporary that closes its file at the end of the statement, so the index
        // is complete before the bundle is opened.
        std::ofstream(folder / "index.json") << R"({ "scenes": {}, "assets": [
            { "type": "picture", "name": "plain", "file": "plain.png", "size": [40, 40], "border": [0, 0, 0, 0] },
            { "type": "picture", "name": "quarters", "file": "quarters.png", "size": [40, 40], "border": [0, 0, 0, 0] },
            { "type": "picture", "name": "framed", "file": "framed.png", "size": [60, 60], "border": [10, 10, 10, 10] })"
                                             << moreAssets << "] }";
        if (!figure.empty()) std::ofstream(folder / "post.json") << figure;
        Assets::Use(Bundle::Open(folder.string()));
    }
    ~TestBundle() {
        Assets::CloseAll();
        std::filesystem::remove_all(folder);
    }

private:
    // Lines count from the top, so (5, 25) lies in the lower left quarter and is blue.
    static uint32_t Quarter(int x, int y) {
        return y < 20 ? (x < 20 ? 0xffff0000 : 0xff00ff00) : (x < 20 ? 0xff0000ff : 0xffffffff);
    }
    void Save(const char* file, Pixels& pixels) {
        // The surface borrows the memory of the pixels, and freeing it leaves them alone.
        SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormatFrom(pixels.data.data(), pixels.width, pixels.height, 32,
                                                                  pixels.width * 4, SDL_PIXELFORMAT_ARGB8888);
        REQUIRE(IMG_SavePNG(surface, (folder / file).c_str()) == 0);
        SDL_FreeSurface(surface);
    }
};

/// A scene with those pictures, seen by a camera around the origin in which a unit is a pixel of an 800 × 600 screen.
class PictureTest : TestBundle, public SceneTest {
public:
    explicit PictureTest(const std::string& objects, const std::string& moreCameras = "",
                         const std::string& moreAssets = "", const std::string& figure = "")
        : TestBundle(moreAssets, figure) {
        Screen::Resize(800, 600);
        // As with the assets, moreCameras follows a finished entry and needs a leading comma.
        Load("pictures", R"({ "cameras": [ { "name": "Main Camera", "at": [0, 0, -1000], "height": 600 })" +
                             moreCameras + "],\n\"objects\": [" + objects + "] }");
        CHECK(log == "");
    }

    void Look() { seen = Screen::Capture()->texture->InMemory(); }
    /// The colour at a place of the scene, RRGGBB.
    std::string At(float x, float y) {
        uint32_t pixel = seen.Line(int(300 - y))[int(400 + x)];
        return fmt::format("{:06X}", pixel & 0xffffff);
    }
    /// Columns and lines that something other than black reaches, as left, bottom, right, top.
    Rect Covered() {
        int left = 800, right = -1, top = 600, bottom = -1;
        for (int y = 0; y < 600; y++) {
            for (int x = 0; x < 800; x++) {
                if ((seen.Line(y)[x] & 0xffffff) == 0) continue;
                left = std::min(left, x), right = std::max(right, x + 1);
                top = std::min(top, y), bottom = std::max(bottom, y + 1);
            }
        }
        return right < 0 ? Rect{} : Rect{left - 400.0f, 300.0f - bottom, float(right - left), float(bottom - top)};
    }

    Pixels seen;
};
