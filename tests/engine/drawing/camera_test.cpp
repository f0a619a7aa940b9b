/*
 * Draws small scenes into an 800 by 600 picture or moves objects about, and checks what the
 * cameras show and where. The tests cover the order and layers of several cameras, the way from
 * world to pixels and back, word to objects that leave the view, anchors at its edge, and layers
 * on canvases.
 */
#include "engine/drawing/camera.h"
#include "engine/drawing/sprite.h"
#include "engine/drawing/watched.h"
#include "picture_test.h"

TEST_CASE("a camera shows its layers over what earlier ones drew, and its background over all") {
    PictureTest scene(
        R"(
        { "name": "far", "Sprite": { "picture": "plain", "size": [200, 200], "colour": "#FF0000" } },
        { "name": "hud", "layer": "Hud", "at": [0, 0, 500], "Sprite": { "picture": "plain", "colour": "#00FF00" } })",
        R"(, { "name": "Hud Camera", "at": [0, 0, -1000], "height": 600, "order": 1, "layers": ["Hud"] })");
    auto& main = scene.Find<Camera>("Main Camera");
    // Now each layer has one camera: the main one draws "far", and the Hud Camera, with its higher
    // order, draws "hud" over it.
    main.ShowLayer("Hud", false);
    scene.Look();
    CHECK(scene.At(0, 0) == "00FF00");
    // This place is beside the small green picture but still within the red one.
    CHECK(scene.At(50, 0) == "FF0000");
    CHECK(Camera::For(scene.Find("hud")) == &scene.Find<Camera>("Hud Camera"));
    CHECK(Camera::For(scene.Find("far")) == &main);

    // A background fills the view before the camera's layers are drawn, so it hides all that the
    // main camera drew.
    scene.Find<Camera>("Hud Camera").background = Colour::Bytes(0, 0, 255);
    scene.Look();
    CHECK(scene.At(50, 0) == "0000FF");
    scene.Find<Camera>("Hud Camera").ShowLayer("Hud", false);
    scene.Look();
    CHECK(scene.At(0, 0) == "0000FF");
}

TEST_CASE("the width of a view follows the window, and its places lead to pixels and back") {
    PictureTest scene(R"({ "name": "it", "Sprite": { "picture": "plain" } })");
    auto& camera = scene.Find<Camera>("Main Camera");
    camera.object().Position({600, 450, -1000});
    camera.height = 900;
    Screen::Resize(1280, 720);
    // The height of 900 in a window of 1280 by 720 gives a width of 1600. Around the centre (600,
    // 450) the view therefore begins at (-200, 0).
    CHECK(camera.View() == Rect{-200, 0, 1600, 900});
    CHECK(camera.ToScreen({1400, 900, 50}) == Vec2{1280, 720});
    // 2000 is more than the 1600 that the window would give, so the view is widened.
    camera.smallestWidth = 2000;
    CHECK(camera.View().width == doctest::Approx(2000));

    for (auto kind : {Camera::Kind::Flat, Camera::Kind::Perspective}) {
        camera.kind = kind;
        for (Vec3 angles : {Vec3(0, 0, 0), Vec3(10, -20, 30)}) {
            camera.object().LocalAngles(angles);
            // A pixel stands for a whole line of places, so the depth, here 40, has to be given to
            // get one of them back.
            Vec3 there(700, 300, 40), back = camera.ToWorld(camera.ToScreen(there), 40);
            CHECK((back - there).Length() < 0.1f);
        }
    }
    // In perspective, what is twice as far looks half as large.
    camera.object().LocalAngles({});
    camera.smallestWidth = 0;
    // Both points lie 100 to the right of the camera, at distances 1000 and 2000. At the first,
    // 900 units fill 720 pixels, so 100 units make 80 pixels; at twice the distance, 40. 640 is
    // the middle of the window.
    float near = camera.ToScreen({700, 450, 0}).x - 640, far = camera.ToScreen({700, 450, 1000}).x - 640;
    CHECK(near == doctest::Approx(80));
    CHECK(far == doctest::Approx(40));
    Screen::Resize(1280, 720);
}

struct WatchedCloud : Component, Watched {
    int lost = 0;
    void OutOfView() override { lost++; }
    SCENE_VALUES(WatchedCloud, Component)
};
// With this the scene's JSON can name the component.
COMPONENT(WatchedCloud)

TEST_CASE("an object hears once that it left the view") {
    PictureTest scene(R"({ "name": "cloud", "WatchedCloud": {}, "Sprite": { "picture": "plain" } })");
    auto& cloud = scene.Find<WatchedCloud>("cloud");
    struct {
        float x;
        int lost;
    } cases[] = {{0, 0}, {410, 0}, {430, 1}, {600, 1}, {0, 1}, {-421, 2}};
    // At 410 the cloud still reaches into the view, at 430 it is out. Moving on to 600 counts
    // nothing new; it has to come back to 0 before leaving on the other side counts again.
    for (auto& c : cases) {
        CAPTURE(c.x);
        cloud.object().Position({c.x, 0, 0});
        scene.Frame(2);
        CHECK(cloud.lost == c.lost);
    }
}

TEST_CASE("what is anchored to the view stays at its edge") {
    PictureTest scene(R"({ "name": "group", "at": [100, 50], "children": [
        { "name": "corner", "at": [-90, 90, 5], "CameraAnchor": { "point": [1, 0] } } ] })");
    auto& camera = scene.Find<Camera>("Main Camera");
    camera.object().Position({600, 450, -1000});
    camera.height = 900;
    // The point [1, 0] is the lower right corner. At 1280 pixels the view is 1600 wide and ends at
    // 1400, at 960 it is 1200 wide and ends at 1200. The parent's own place of (100, 50) doesn't
    // shift the result.
    for (auto [width, right] : {std::pair(1280, 1400.0f), std::pair(960, 1200.0f)}) {
        Screen::Resize(width, 720);
        scene.Frame();
        CHECK(scene.Find("corner").Position() == Vec3(right - 90, 90, 5));
    }
}

TEST_CASE("a layer that is left out is not seen on canvases either") {
    // The canvas is tested both without a camera of its own and bound to one.
    for (std::string canvas : {"{}", R"({ "camera": "Main Camera" })"}) {
        CAPTURE(canvas);
        PictureTest scene(R"({ "name": "sheet", "Canvas": )" + canvas + R"(, "children": [
            { "name": "task", "layer": "HideOnPause", "scale": 4, "Sprite": { "picture": "plain" } },
            { "name": "sky", "at": [0, 400], "scale": 4, "Sprite": { "picture": "plain" } } ] })");
        for (bool shown : {false, true}) {
            Camera::Main()->ShowLayer("HideOnPause", shown);
            scene.Frame();
            scene.Look();
            CHECK(scene.At(0, 0) == (shown ? "FFFFFF" : "000000"));
            // The sky is on another layer and has to stay, which shows that only the task was left
            // out and not the whole canvas.
            CHECK(scene.At(0, 117) == "FFFFFF");
        }
    }
}
