/*
 * Follows a scene from its list of things to draw to the pixels of a window. The tests compare two
 * lists for the areas that changed, check a window painted over many frames against a picture
 * painted at once, and feed the painter corners that are no numbers. Others cover the size of the
 * window, the canvas over the scene and the time for which a texture keeps its pixels. Those that
 * open a window choose SDL's dummy driver first, so they need no display.
 */
#include "engine/drawing/scene_drawing.h"
#include "engine/drawing/software_painter.h"
#include "engine/drawing/sprite.h"
#include "engine/interface/canvas.h"
#include "picture_test.h"
#include <SDL.h>

TEST_CASE("only what changed is drawn anew, in areas of their own") {
    PictureTest scene(R"(
        { "name": "first", "at": [-200, 0], "Sprite": { "picture": "plain" } },
        { "name": "still", "Sprite": { "picture": "plain" } },
        { "name": "last", "at": [200, 0], "Sprite": { "picture": "plain" } })");
    DrawList before, now;
    // Each call draws the scene into one list and compares it with the list of the call before, so
    // it also sets the base for the next comparison. The two lists swap roles, which is why the
    // older one has to be cleared before it is filled again.
    auto changed = [&] {
        std::swap(before, now);
        now.Clear(800, 600);
        DrawScene(now);
        return now.Difference(before);
    };
    using Boxes = std::vector<DrawList::Box>;
    // Twenty units to each side of its place, and a pixel more for a softened edge.
    Boxes first{{179, 279, 222, 322}}, last{{579, 279, 632, 322}};
    // This one compares with an empty list and merely sets the base, so its result is dropped.
    changed();
    CHECK(changed() == Boxes());
    // The box has to hold the old place as well as the new one, or the old picture would stay on
    // the screen: it reaches from 579, left of where the picture was, to 632, right of where it is
    // now.
    scene.Find("last").Position({210, 0, 0});
    CHECK(changed() == last);
    scene.Find("first").Hide();
    CHECK(changed() == first);
    scene.Find("first").Show();
    // Fading moves nothing and still counts as a change. The two changes lie far apart and stay
    // two boxes, so the picture between them isn't touched. The right one starts at 589 now, since
    // its picture has stood at 210 since the last call.
    scene.Find<Sprite>("last").Alpha(0.5f);
    CHECK(changed() == Boxes{first[0], {589, 279, 632, 322}});
    CHECK(changed() == Boxes());
}

TEST_CASE("a window that is drawn anew in parts shows the same as a picture drawn at once") {
    PictureTest scene(R"(
        { "name": "behind", "at": [2.6, 2.7, 5], "Sprite": { "picture": "quarters", "size": [500, 400] } },
        { "name": "moving", "Sprite": { "picture": "framed" } },
        { "name": "before", "at": [150, 30, -5], "angles": 20, "Sprite": { "picture": "quarters", "size": [300, 90], "colour": "#FFFFFF80" } })");
    setenv("SDL_VIDEODRIVER", "dummy", true);
    Screen::Open("a window that nobody sees", 800, 600, false);
    SDL_Window* window = nullptr;
    // SDL numbers its windows from 1 and gives null for a number without a window. The search ends
    // at the first window there is, so one has to be open or it would go on without end.
    for (uint32_t number = 1; !window; number++) window = SDL_GetWindowFromID(number);
    for (int frame = 0; frame < 20; frame++) {
        // The steps of 40.5 put the picture on half pixels in every second frame, so its softened
        // edges change along with its place.
        scene.Find("moving").Position({frame * 40.5f - 400, frame * 7.0f, 0});
        // The left edge goes from column 152.6 to 153.4. Both round to 153, so a comparison of
        // rounded places would miss the change.
        if (frame == 10) scene.Find("behind").Position({3.4f, 2.7f, 5});  // less than a pixel
        if (frame == 15) scene.Find("before").Hide();
        scene.Frame();
        // The same state of the scene is drawn once more into a fresh list and painted as one area
        // of the full size. It knows nothing of earlier frames, so it shows what the window should
        // have arrived at.
        DrawList list;
        list.Clear(800, 600);
        DrawScene(list);
        Pixels whole(800, 600);
        SoftwarePainter().Paint(list, {{0, 0, 800, 600}}, {whole.data.data(), 800, 600, 800});
        SDL_Surface* shown = SDL_GetWindowSurface(window);
        int different = 0;
        for (int y = 0; y < 600; y++)
            for (int x = 0; x < 800; x++) {
                // Lines of the window's surface may be longer than its pixels, so its address goes
                // by pitch, which counts bytes.
                uint8_t *a = static_cast<uint8_t*>(shown->pixels) + y * shown->pitch + x * 4,
                        *b = reinterpret_cast<uint8_t*>(whole.Line(y) + x);
                // The three bytes of colour are compared and the fourth is left out. A difference
                // of up to 2 passes as rounding. The count is of bytes, so one wrong pixel can add
                // up to 3.
                for (int part : {0, 1, 2}) different += std::abs(a[part] - b[part]) > 2;
            }
        CAPTURE(frame);
        CHECK(different == 0);
    }
}

TEST_CASE("a window is no larger than the display has room for, and keeps its shape") {
    SceneTest scene;
    setenv("SDL_VIDEODRIVER", "dummy", true);
    // The window asked for is 1280 × 720, and the tighter side of the room sets the scale for
    // both. With 1024 × 768 the width decides: 1024 · 720 / 1280 = 576. With 1302 × 700 it is the
    // height: 700 · 1280 / 720 = 1244.4, cut to 1244.
    struct {
        const char* room;  // left, top, width, height
        Vec2 size;
    } cases[] = {
        {"0,0,1920,1080", {1280, 720}}, {"0,0,1024,768", {1024, 576}}, {"64,27,1302,700", {1244, 700}},
        {"0,0,800,600", {800, 450}},    {"0,0,768,1366", {768, 432}},
    };
    for (auto& each : cases) {
        CAPTURE(std::string(each.room));
        // The hint has to be set before the window is opened, because its size is settled there.
        SDL_SetHint(SDL_HINT_DISPLAY_USABLE_BOUNDS, each.room);
        Screen::Open("a window that nobody sees", 1280, 720, false);
        CHECK(Screen::Size() == each.size);
        Screen::Close();
    }
    // Hints hold for the whole process, so this one is taken back for the tests that follow.
    SDL_SetHint(SDL_HINT_DISPLAY_USABLE_BOUNDS, nullptr);
}

TEST_CASE("a canvas lies over the scene, faded by its groups and cut by its clips") {
    // The blue picture stands 100 units before the camera, nearer than the rest, and the canvas
    // still covers it. Half of white over blue gives 8080FF. The clip reaches from 150 to 250,
    // while the red strip in it would reach from 50 to 350, so 149 and 251 stay blue.
    PictureTest scene(R"(
        { "name": "scene", "at": [0, 0, -900], "Sprite": { "picture": "plain", "size": [800, 600], "colour": "#0000FF" } },
        { "name": "sheet", "Canvas": { "reference": [800, 600] }, "children": [
            { "name": "group", "Rectangle": { "size": [200, 200] }, "CanvasGroup": { "opacity": 0.5 }, "children": [
                { "name": "faded", "at": [-100, 0], "Rectangle": { "size": [40, 40] }, "Sprite": { "picture": "plain" } } ] },
            { "name": "window", "at": [200, 0], "Rectangle": { "size": [100, 100] }, "Clip": {}, "children": [
                { "name": "wide", "Rectangle": { "size": [300, 20] }, "Sprite": { "colour": "#FF0000" } } ] } ] })");
    scene.Look();
    CHECK(scene.At(0, 0) == "0000FF");
    CHECK(scene.At(-100, 0) == "8080FF");
    CHECK(scene.At(200, 0) == "FF0000");
    CHECK(scene.At(251, 0) == "0000FF");
    CHECK(scene.At(149, 0) == "0000FF");
}

TEST_CASE("what has no place or no pixels isn't drawn") {
    // Without the second pair of parentheses, empty would be declared as a function and not as a
    // texture.
    Texture red(Pixels(8, 8, 0xffff0000)), empty((Pixels()));
    struct {
        const char* what;
        float right, inTexture;
        const Texture& texture;
        int drawn;  // pixels
    } cases[] = {
        {"all is well", 20, 1, red, 400},
        {"a place divided by 0", NAN, 1, red, 0},
        {"its place in the texture, too", 20, NAN, red, 0},
        {"an empty picture", 20, 1, empty, 0},
    };
    for (auto& each : cases) {
        CAPTURE(std::string(each.what));
        Quad quad{.texture = &each.texture};
        SDL_Color white{255, 255, 255, 255};
        // The corners go round the place, and each holds a point on the screen, a colour and a
        // point in the texture, where 1 is the far side. With right = 20 the place is 20 × 20 of
        // the 40 × 20 pixels, hence the 400.
        quad.corners[0] = {{0, 0}, white, {0, 0}};
        quad.corners[1] = {{each.right, 0}, white, {each.inTexture, 0}};
        quad.corners[2] = {{each.right, 20}, white, {each.inTexture, 1}};
        quad.corners[3] = {{0, 20}, white, {0, 1}};
        DrawList list;
        list.Clear(40, 20);
        list.Add(quad);
        Pixels painted(40, 20);
        SoftwarePainter().Paint(list, {{0, 0, 40, 20}}, {painted.data.data(), 40, 20, 40});
        CHECK(std::ranges::count(painted.data, 0xffff0000) == each.drawn);
    }
}

TEST_CASE("a large picture stays in memory only while it is in view, and only in the size that is drawn") {
    PictureTest scene(R"({ "name": "shown", "Sprite": {} })");
    // Counts how often the texture asks for its pixels. The count also goes into their colour, so
    // each reading gives a different picture.
    int reads = 0;
    auto picture = std::make_shared<Picture>(Picture{.size = {400, 400}});
    picture->texture = std::make_shared<Texture>([&] { return Pixels(400, 400, 0xff000000 + ++reads); });
    Sprite& sprite = scene.Find<Sprite>("shown");
    sprite.Show(picture);
    setenv("SDL_VIDEODRIVER", "dummy", true);
    Screen::Open("a window that nobody sees", 800, 600, false);
    // The cases build on each other, as the scene and the count go on from one to the next. At x =
    // 2000 the picture is far outside the view. A second away costs nothing, but after three the
    // next look needs a new reading. At a scale of 0.2 no reading is needed, not even to move;
    // going back to full size after five seconds costs one.
    struct {
        std::string what;
        float scale, x, seconds;
        int reads;
    } cases[] = {
        {"it stands still", 1, 0, 5, 1},  {"it leaves the view for a moment", 1, 2000, 1, 1},
        {"it is back", 1, 0, 1, 1},       {"it leaves for long", 1, 2000, 3, 1},
        {"it is read again", 1, 0, 1, 2}, {"it is small for long", 0.2f, 0, 5, 2},
        {"it moves", 0.2f, 10, 1, 2},     {"its full size is read again", 1, 0, 1, 3},
    };
    for (auto& each : cases) {
        CAPTURE(each.what);
        sprite.object().Scale(each.scale);
        sprite.object().Position({each.x, 0, 0});
        scene.Run(each.seconds);
        CHECK(reads == each.reads);
    }
}
