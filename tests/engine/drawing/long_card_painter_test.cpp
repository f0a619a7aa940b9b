/*
 * Draws each scene twice, once with the program's own painter and once with SDL's renderer on a
 * virtual X display, and compares the pixels. UnseenDisplay starts the X server and has to exist
 * before SDL's video begins and until it has ended. Both pictures come from the same loaded scene:
 * Look leaves the first in scene.seen, and a DrawList handed to CardPainter makes the second,
 * which is read back from the window.
 */
#include "engine/drawing/card_painter.h"
#include "engine/drawing/scene_drawing.h"
#include "engine/drawing/sprite.h"
#include "engine/storage/files.h"
#include "picture_test.h"
#include <SDL.h>
#include <csignal>
#include <sys/prctl.h>
#include <sys/wait.h>

namespace {

/// A display that nobody sees. Mesa plays its graphics card.
struct UnseenDisplay {
    pid_t server = 0;

    UnseenDisplay() {
        int ends[2];
        REQUIRE(pipe(ends) == 0);
        // Xvfb picks a free display number by itself and writes it to this end of the pipe.
        std::string tellsNumber = std::to_string(ends[1]);
        server = fork();
        if (server == 0) {
            // The server is told to end when its parent dies, so a crash that skips the destructor
            // doesn't leave it running.
            prctl(PR_SET_PDEATHSIG, SIGTERM);
            execlp("Xvfb", "Xvfb", "-displayfd", tellsNumber.c_str(), "-screen", "0", "800x600x24", "-noreset",
                   nullptr);
            // This is reached only if Xvfb couldn't be started. _exit leaves out the exit
            // handlers, which the child has as copies from the test.
            _exit(1);
        }
        // The parent has to close its copy of the writing end. Otherwise the read below would wait
        // forever when the child ends without writing.
        close(ends[1]);
        std::string name = ":";
        // The number ends with a line break. If the pipe closes first, the name stays ":" and the
        // check below fails.
        for (char digit; read(ends[0], &digit, 1) == 1 && digit != '\n';) name += digit;
        close(ends[0]);
        REQUIRE_MESSAGE(name != ":", "Xvfb doesn't start");
        // SDL reads both variables when its video starts, so they are set before that.
        setenv("DISPLAY", name.c_str(), true);
        setenv("SDL_VIDEODRIVER", "x11", true);
    }
    ~UnseenDisplay() {
        kill(server, SIGTERM);
        // Waiting for the process keeps it from staying behind as a zombie.
        waitpid(server, nullptr, 0);
    }
};

// The greatest difference in red, green or blue; alpha is left out. Pure red and pure blue are 255
// apart.
int Distance(uint32_t a, uint32_t b) {
    int most = 0;
    for (int shift : {0, 8, 16}) most = std::max(most, std::abs(int(a >> shift & 255) - int(b >> shift & 255)));
    return most;
}

/// Two halves, red and blue, that meet in its middle.
std::shared_ptr<const Picture> Halves(int width, int height) {
    Pixels pixels(width, height, 0xffff0000);
    // A picture higher than wide is blue in its lower half as well as its right one, so red
    // remains only at the upper left. That gives it an edge along its long side too.
    for (int y = 0; y < height; y++)
        for (int x = 0; x < width; x++)
            if (x * 2 > width || (height > width && y * 2 > height)) pixels.Line(y)[x] = 0xff0000ff;
    auto picture = std::make_shared<Picture>(Picture{.size = {float(width), float(height)}});
    picture->texture = std::make_shared<Texture>(std::move(pixels));
    return picture;
}

}  // namespace

TEST_CASE("the graphics card draws the same picture as our own painter") {
    UnseenDisplay display;
    PictureTest scene("");
    Assets::Use(Bundle::Open(ProgramFolder() + "content/resourcestx"));  // its letters
    REQUIRE(SDL_InitSubSystem(SDL_INIT_VIDEO) == 0);
    SDL_EventState(SDL_WINDOWEVENT, SDL_IGNORE);  // it is not the screen's own window
    SDL_Window* window = SDL_CreateWindow("", 0, 0, 800, 600, 0);
    // It is an optional so that it can be made anew in between and ended before its window.
    std::optional<CardPainter> card(window);

    struct {
        const char *what, *objects;
    } cases[] = {
        {"stretched, mirrored and made small", R"(
            { "at": [-200, 0], "Sprite": { "picture": "framed", "size": [300, 200] } },
            { "at": [100, 0], "scale": [-3, 2, 1], "Sprite": { "picture": "quarters" } },
            { "at": [300, 0], "scale": 0.25, "Sprite": { "picture": "framed" } })"},
        {"turned", R"({ "angles": 30, "scale": 5, "Sprite": { "picture": "quarters" } })"},
        {"tinted and half seen through", R"(
            { "at": [0, 0, 1], "Sprite": { "picture": "quarters", "size": [400, 400] } },
            { "Sprite": { "picture": "plain", "size": [600, 200], "colour": "#FF800080" } })"},
        {"clipped, and not clipped behind that", R"({ "Canvas": { "reference": [800, 600] }, "children": [
            { "at": [200, 100], "Rectangle": { "size": [100, 100] }, "Clip": {}, "children": [
                { "Rectangle": { "size": [300, 60] }, "Sprite": { "picture": "quarters" } } ] },
            { "at": [-200, 0], "Rectangle": { "size": [100, 100] }, "Sprite": { "colour": "#FF0000" } } ] })"},
        {"text", R"({ "Text": { "text": "Mia 12", "size": 90, "outline": 4, "outlineColour": "#0000FF" } })"},
        {"letters that are new", R"({ "Text": { "text": "Größe 34", "size": 90, "colour": "#FFFF00C0" } })"},
        {"tiles that have moved on", R"(
            { "at": [0, 200], "Sprite": { "picture": "quarters", "mode": "Tiled", "size": [700, 80], "offset": [0.1, 0.7] } },
            { "Sprite": { "picture": "quarters", "mode": "Tiled", "size": [700, 80], "offset": [0.37, 0] } },
            { "at": [0, -200], "Sprite": { "picture": "framed", "mode": "Tiled", "size": [700, 80], "offset": [0.83, 0.3] } })"},
        {"larger than a texture may be", R"({ "name": "wide", "Sprite": {} }, { "name": "high", "Sprite": {} })"},
    };
    for (auto& each : cases) {
        CAPTURE(std::string(each.what));
        // From the second case on, a new painter has to draw pictures and letters that an earlier
        // one may have used already.
        if (&each == &cases[1]) card.emplace(window);  // as after the system has taken the card away for a while
        // Doubled braces stand for single ones in the format; the single pair takes the objects.
        scene.Load("painted",
                   fmt::format(R"({{ "cameras": [ {{ "at": [0, 0, -1000], "height": 600 }} ], "objects": [ {} ] }})",
                               each.objects));
        // Only the last case has these objects. A side of 40,000 pixels is beyond the usual
        // texture limits, so the painter can't use a single texture.
        if (Scenes::Find("wide")) scene.Find<Sprite>("wide").Show(Halves(40'000, 60));
        if (Scenes::Find("high")) scene.Find<Sprite>("high").Show(Halves(60, 40'000));
        scene.Look();
        DrawList list;
        list.isPicture = true;
        list.Clear(800, 600);
        DrawScene(list);
        card->Paint(list);
        // The pixels are read before Show, because the contents of the back buffer can't be relied
        // on once it has been presented.
        Pixels painted(800, 600);
        REQUIRE(SDL_RenderReadPixels(SDL_GetRenderer(window), nullptr, SDL_PIXELFORMAT_ARGB8888, painted.data.data(),
                                     800 * 4) == 0);
        card->Show();

        // Only our own painter softens the edges of turned pictures, and keeps a rim out of what is stretched within.
        int covered = 0, different = 0;
        // Covered pixels are those that our own painter didn't leave black. Small differences up
        // to 12 in a channel are allowed for rounding and smoothing.
        for (size_t i = 0; i < painted.data.size(); i++) {
            covered += (scene.seen.data[i] & 0xffffff) != 0;
            different += Distance(scene.seen.data[i], painted.data[i]) > 12;
        }
        // Two empty pictures would be equal too, so enough has to be drawn. With 120,000 covered
        // pixels, fewer than 6,000 may differ.
        CHECK(covered > 2000);
        CHECK(different < covered * 5 / 100);
        CHECK(scene.log == "");
    }
    // The painter goes before its window, and the window before SDL's video. The display was
    // declared first and is therefore destroyed last.
    card.reset();
    SDL_DestroyWindow(window);
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
}
