/*
 * Draws sprites in small scenes and checks the colours at chosen points, the extent of what is
 * covered, and which of two pictures is seen. Most tests are tables: each case loads or changes a
 * scene, looks at it and compares. Places are scene units from the middle of the screen, which are
 * pixels here, and black stands for nothing drawn. The last test draws nothing and asks the sprite
 * itself about its picture.
 */
#include "engine/drawing/sprite.h"
#include "picture_test.h"

TEST_CASE("pictures fill their place in every mode") {
    // A point of the scene and the colour expected there. Points keep some distance from edges, so
    // that softening doesn't spoil an exact comparison.
    struct Look {
        float x, y;
        const char* colour;
    };
    const char red[] = "FF0000", green[] = "00FF00", blue[] = "0000FF", white[] = "FFFFFF", none[] = "000000";
    // The 40 × 40 picture in a place of 200 × 100 becomes 100 × 100 when it keeps its ratio, so
    // -60 is bare. When it covers, it becomes 200 × 200 and reaches beyond its place. Tiles begin
    // at the left: in 100 units they start at -50, -10 and 30, and the last is cut in half. Within
    // a black rim of 10 they start at -40 and 0.
    struct {
        // Further cases in numbers: clipped to 0.25, ten of the 40 units remain, from -20 to -10.
        // An offset of 0.5 moves the picture by half its width and lets it come in again at the
        // other side, so red and green change places. The colour #80FF0080 makes white 80FF00, and
        // its half alpha over black leaves 408000.
        const char* sprite;
        std::vector<Look> looks;
    } cases[] = {
        {R"("picture": "quarters")",
         {{-10, 10, red}, {10, 10, green}, {-10, -10, blue}, {10, -10, white}, {-22, 0, none}}},
        {R"("picture": "quarters", "size": [200, 100])",
         {{-90, 40, red}, {90, 40, green}, {-90, -40, blue}, {102, 0, none}}},
        {R"("picture": "quarters", "size": [200, 100], "keepRatio": true)", {{-40, 40, red}, {-60, 0, none}}},
        {R"("picture": "quarters", "size": [200, 100], "covers": true)",
         {{-90, 90, red}, {90, -90, white}, {0, 102, none}}},
        {R"("picture": "quarters", "pivot": [0, 1])", {{10, -10, red}, {30, -30, white}, {-2, 2, none}}},
        // The rim keeps its width; it is cut from the quarters' side, so the colours begin right behind it.
        {R"("picture": "framed", "size": [200, 100])",
         {{-95, 0, none}, {-88, 38, red}, {88, 38, green}, {-88, -38, blue}, {95, 0, none}}},
        {R"("picture": "quarters", "mode": "Tiled", "size": [100, 40])",
         {{-45, 10, red}, {-25, 10, green}, {-5, 10, red}, {35, 10, red}, {45, 10, red}}},
        {R"("picture": "framed", "mode": "Tiled", "size": [100, 60])",
         {{-35, 10, red}, {-15, 10, green}, {5, 10, red}, {25, 10, green}, {45, 10, none}}},
        {R"("picture": "quarters", "mode": "Clipped", "fill": 0.25)", {{-15, 10, red}, {-5, 10, none}, {10, 10, none}}},
        {R"("picture": "quarters", "mode": "Clipped", "fill": 0.25, "fromBelow": true)",
         {{-10, -15, blue}, {10, -15, white}, {0, -5, none}}},
        {R"("picture": "quarters", "mode": "Radial", "fill": 0.5)",
         {{5, 15, green}, {15, -10, white}, {-5, 15, none}, {-10, -10, none}}},
        {R"("picture": "quarters", "offset": [0.5, 0])", {{-10, 10, green}, {10, 10, red}, {-10, -10, white}}},
        {R"("picture": "quarters", "colour": "#80FF0080")", {{10, -10, "408000"}, {-10, 10, "400000"}}},
    };
    for (auto& c : cases) {
        CAPTURE(c.sprite);
        // A fresh scene for each case, so no setting of one reaches the next.
        PictureTest scene(std::string(R"({ "name": "it", "Sprite": {)") + c.sprite + "} }");
        scene.Look();
        for (auto& look : c.looks) {
            CAPTURE(look.x);
            CAPTURE(look.y);
            CHECK(scene.At(look.x, look.y) == look.colour);
        }
    }
}

TEST_CASE("a turned picture is foreshortened, and its pieces leave neither gap nor seam") {
    PictureTest scene(R"({ "name": "it", "Sprite": { "picture": "plain", "size": [200, 100] } })");
    // A side shrinks by the cosine of its turn: at 60 degrees 200 units become 100, or 100 become
    // 50. A quarter turn in the plane swaps the sides, and at 180 degrees the picture is seen from
    // behind in full size.
    struct {
        Vec3 angles;
        Vec2 size;
    } cases[] = {{{0, 0, 0}, {200, 100}},
                 {{0, 60, 0}, {100, 100}},
                 {{60, 0, 0}, {200, 50}},
                 {{0, 0, 90}, {100, 200}},
                 {{0, 180, 0}, {200, 100}}};
    for (auto& c : cases) {
        CAPTURE(c.angles.x);
        CAPTURE(c.angles.y);
        CAPTURE(c.angles.z);
        scene.Find("it").LocalAngles(c.angles);
        scene.Look();
        CHECK(std::abs(scene.Covered().width - c.size.x) <= 2);
        CHECK(std::abs(scene.Covered().height - c.size.y) <= 2);
    }

    // The picture is half transparent so that faults between tiles show: one layer of white over
    // black gives 808080, a gap would be darker and an overlap brighter.
    PictureTest pieces(
        R"({ "name": "it", "angles": 17, "Sprite": { "picture": "plain", "mode": "Tiled", "size": [400, 400], "colour": "#FFFFFF80" } })");
    pieces.Look();
    int others = 0;
    // The corners of this area are about 184 units from the middle, less than the 200 from there
    // to the nearest edge of the picture, so its own border stays out of the count at any angle.
    for (int y = -130; y < 130; y++)
        for (int x = -130; x < 130; x++) others += pieces.At(float(x), float(y)) != "808080";
    CHECK(others == 0);
}

TEST_CASE("a picture can be turned over: nearly edge-on it is a thin line, then nothing") {
    PictureTest scene(R"({ "name": "it", "angles": 30, "Sprite": { "picture": "plain", "size": [400, 400] } })");
    // At 1e-2 the picture is still 4 pixels wide and covers the middle fully. At 1e-3 it is 0.4
    // pixels wide and can't give full white any more. The smaller values approach 0 from both
    // sides, and -1 shows the whole picture mirrored.
    for (float width : {1.0f, 1e-2f, 1e-3f, 1e-5f, 1e-6f, 3e-7f, 1e-7f, 0.0f, -2e-7f, -1.0f}) {
        CAPTURE(width);
        scene.Find("it").Scale({width, 1, 1});
        scene.Look();
        CHECK((scene.At(0, 0) == "FFFFFF") == (std::abs(width) == 1 || width == 1e-2f));
        // The picture ends about 231 units above the middle, so a point near the top of the screen
        // stays black unless a nearly flat shape is drawn as a long spike.
        CHECK(scene.At(0, 300 - 1) == "000000");
    }
}

TEST_CASE("nearer things cover farther ones; equal depth goes by order, then by the tree") {
    // The colour is also the name, so the tests below can find a picture by its colour.
    auto sprite = [](const char* colour, float z, int order) {
        return fmt::format(
            R"({{ "name": "{0}", "at": [0, 0, {1}], "Sprite": {{ "picture": "plain", "colour": "{0}", "order": {2} }} }})",
            colour, z, order);
    };
    // The camera is at -1000, so a smaller z is nearer. The cases are ranked: -1 before 0 wins
    // although the other has order 5, order decides at equal depth, and if that is equal too, the
    // later one in the tree is on top.
    struct {
        std::string first, second;
        const char* seen;
    } cases[] = {
        {sprite("#FF0000", 0, 0), sprite("#0000FF", 0, 0), "0000FF"},
        {sprite("#FF0000", 0, 1), sprite("#0000FF", 0, 0), "FF0000"},
        {sprite("#FF0000", -1, 0), sprite("#0000FF", 0, 5), "FF0000"},
        {sprite("#FF0000", 900, 0), sprite("#0000FF", -950, 0), "0000FF"},
    };
    for (auto& c : cases) {
        PictureTest scene(c.first + "," + c.second);
        scene.Look();
        CHECK(scene.At(0, 0) == c.seen);
    }

    PictureTest scene(sprite("#FF0000", 0, 0) + "," + sprite("#0000FF", 0, 0));
    scene.Look();
    // Both have the same depth and order, so a new place among the siblings is enough to change
    // what is seen.
    scene.Find("#FF0000").ToFront();
    scene.Look();
    CHECK(scene.At(0, 0) == "FF0000");
    scene.Find<Sprite>("#FF0000").drawn = false;
    scene.Look();
    CHECK(scene.At(0, 0) == "0000FF");
}

TEST_CASE("another picture stands in until it is taken away") {
    PictureTest scene(R"({ "name": "it", "Sprite": { "picture": "plain" } })");
    auto& sprite = scene.Find<Sprite>("it");
    sprite.Override(Assets::Find<Picture>("framed"));
    CHECK(sprite.PictureName() == "framed");
    // The sprite has no size of its own, so its bounds follow the picture that stands in: 60 × 60
    // around the middle.
    CHECK(sprite.Bounds() == Rect{-30, -30, 60, 60});
    sprite.Override(nullptr);
    CHECK(sprite.PictureName() == "plain");
    // An unknown name is logged and leaves the sprite without a picture; the one before doesn't
    // stay.
    sprite.Show("no such picture");
    CHECK(scene.log.find("no such picture") != std::string::npos);
    CHECK(sprite.PictureName() == "");
}
