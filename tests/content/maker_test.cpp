/*
 * Runs the maker on small sources in a Workplace and checks what it makes of scenes, pictures,
 * text tables and characters. A case writes sources, calls Make, and compares the files made and
 * the Report, which counts what was made and removed and lists faults and names that lead nowhere.
 * Several cases call Make again after a change, because what a later run does depends on what the
 * former one left behind.
 */
#include "workplace.h"
#include <png.h>

namespace {

// A valid picture for cases where its content doesn't matter. The index lists it with size
// [40,20], and its data-border of 3 as the same border on all four sides.
const std::string square =
    R"(<svg xmlns="http://www.w3.org/2000/svg" width="40" height="20" data-border="3"><rect width="9" height="9"/></svg>)";

}  // namespace

TEST_CASE("only what changed is made again, and what lost its source goes") {
    Workplace place;
    place.Write("system/scenes/Menu.scene", "{}");
    place.Write("resourcestxr/txr/gfx/sea.svg", square);
    place.Write("resourcestxr/txr/gfx/old/sun.svg", square);
    place.Write("files/tx/badges/1.svg", square);
    place.Write("texts/menu.csv", "id;de;en;fi;ua\n");
    Report first = place.Make();
    CHECK(first.faults.empty());
    // One for each source written above; the indexes don't count.
    CHECK(first.made == 5);
    CHECK(place.MadeJson("system/index.json").at("scenes").at("Menu") == "scenes/Menu.scene");
    // The entry for old/sun stands before this one, hence index 1.
    CHECK(place.MadeJson("resourcestxr/index.json").at("assets").at(1) ==
          json::parse(
              R"({"type":"picture","name":"txr/gfx/sea","file":"txr/gfx/sea.png","size":[40,20],"border":[3,3,3,3]})"));
    CHECK(place.Has("files/tx/badges/1.png"));

    CHECK(place.Make().made == 0);

    // A blank at the end leaves the picture as it is, but the source has changed, and that is
    // enough to make it again.
    place.Write("resourcestxr/txr/gfx/sea.svg", square + " ");
    place.Remove("resourcestxr/txr/gfx/old/sun.svg");
    // Its source is untouched, so the maker has to notice that the result is gone. Together with
    // the changed sea.svg that makes 2.
    fs::remove(place.options.made / "files/tx/badges/1.png");
    Report next = place.Make();
    CHECK(next.made == 2);
    CHECK(next.removed == 1);
    CHECK(place.Has("files/tx/badges/1.png"));
    // The folder goes with the last file in it.
    CHECK(!place.Has("resourcestxr/txr/gfx/old"));
    CHECK(place.MadeJson("resourcestxr/index.json").at("assets").as_array().size() == 1);
}

TEST_CASE("a fault names file and line, and leaves what was made before") {
    const struct {
        const char *path, *good, *bad, *message;
    } cases[] = {
        {"system/scenes/A.scene", "{}", "{ // one\n\"a\": 1,\n\"a\": 2 }",
         "A.scene:3: \"a\" stands twice in one object"},
        {"system/scenes/A.scene", "{}", "{\n\"a\": [1 2] }\n", "A.scene:2: not valid here"},
        {"system/scenes/A.scene", "{}", "{\n\"a\": [1 }\n", "A.scene:2: not valid here"},
        {"system/scenes/A.scene", "{}", "{\n\"a\": 1", "A.scene:2: ends too early"},
        {"system/scenes/A.scene", "{}", "{}\n\n}", "A.scene:3: not valid here"},
        {"texts/a.csv", "id;de;en;fi;ua\n", "id;de;en;fi;ua\n1;a;b;;d\n", "a.csv:2: no Finnish cell"},
        {"texts/a.csv", "id;de;en;fi;ua\n", "id;de;en;fi;ua\n1;a;b;c\n", "a.csv:2: no Ukrainian cell"},
        {"texts/a.csv", "id;de;en;fi;ua\n", "id;de;en;fi;ua\n1;a;b;c;d;e\n", "a.csv:2: 6 cells"},
        {"texts/a.csv", "id;de;en;fi;ua\n", "id;de;en;fi;ua\n1;a;b;c;d\n///\n1;a;b;c;d\n",
         "a.csv:4: the id 1 stands in texts/a.csv:2"},
        {"tx/a.svg", square.c_str(), "<svg width='1' height='1'>", "a.svg: "},
    };
    for (auto& c : cases) {
        CAPTURE(c.bad);
        Workplace place;
        place.Write(c.path, c.good);
        place.Make();
        // The maker's record has to be the same after the failed run.
        std::string made = place.Made("made.json");
        place.Write(c.path, c.bad);
        Report report = place.Make();
        REQUIRE(report.faults.size() == 1);
        CHECK(report.faults[0].find(c.message) != std::string::npos);
        CHECK(place.Made("made.json") == made);
    }
}

TEST_CASE("what a library finds wrong is told with the file, too") {
    Workplace place;
    place.Write("tx/a.svg", square);
    place.Write("tx/a.character", R"({ "clips": {} })");
    Report report = place.Make();
    REQUIRE(report.faults.size() == 1);
    // Only the file's name is compared, as the rest of the message is the library's.
    CHECK(report.faults[0].find("tx/a.character: ") != std::string::npos);
}

TEST_CASE("comments and last commas go, lines and texts stay") {
    // A last comma becomes a blank and a line break inside a comment is kept, so faults found in
    // the result still have the right line. The // and the escaped quote inside the text must not
    // be taken for a comment or an end.
    CHECK(PlainJson("{ // a\n\"b // \\\" c\": [1, /* d\n */ 2,\n], }", "") == "{\n\"b // \\\" c\": [1, \n 2 \n]  }");
}

TEST_CASE("a picture fills its pixels up to the edges, also where its size leaves half a pixel over") {
    Workplace place;
    // At half a pixel per unit, a width of 21 gives 10.5 pixels. The shape has to fill the last
    // column completely, or its pixels would be partly clear.
    place.Write("tx/a.svg", R"(<svg xmlns="http://www.w3.org/2000/svg" width="21" height="40" viewBox="0 0 21 40"
        data-density=".5"><rect width="21" height="40"/></svg>)");
    place.Make();
    std::string made = place.Made("tx/a.png");
    png_image image{.version = PNG_IMAGE_VERSION};
    REQUIRE(png_image_begin_read_from_memory(&image, made.data(), made.size()));
    // The format is set between the two reading steps: libpng converts to it, and PNG_IMAGE_SIZE
    // below depends on it.
    image.format = PNG_FORMAT_RGBA;
    std::vector<uint8_t> pixels(PNG_IMAGE_SIZE(image));
    REQUIRE(png_image_finish_read(&image, nullptr, pixels.data(), 0, nullptr));
    // Every fourth byte from index 3 on is a pixel's alpha.
    for (size_t i = 3; i < pixels.size(); i += 4) REQUIRE(pixels[i] == 255);
}

TEST_CASE("the text table keeps every cell in its column") {
    Workplace place;
    // Written before a.csv, yet its row comes second in the table. The Finnish cell with one blank
    // is kept as it is; only an empty one would be a fault.
    place.Write("texts/b.csv", "id;de;en;fi;ua\r\n7;Gut\\nso; Good; ;\xd0\x94\r\n\r\n");
    place.Write("texts/a.csv", "id;de;en;fi;ua\n/// menu\n9;a;b;c;d");
    CHECK(place.Make().faults.empty());
    CHECK(place.Made("texts/localization.csv") == "id;de;en;fi;ua\r\n9;a;b;c;d\r\n7;Gut\\nso; Good; ;\xd0\x94\r\n");

    // The plan has no text columns and adds no row. The items begin with those columns, so their
    // row is taken over without its cost.
    place.Write("tx/plan.csv", "game;from\nA;1\n");
    place.Write("tx/items.csv", "id;de;en;fi;ua;cost\nPlant 7;a;b;c;d;20\n");
    CHECK(place.Make().faults.empty());
    CHECK(place.Made("texts/localization.csv").ends_with("\x94\r\nPlant 7;a;b;c;d\r\n"));
}

TEST_CASE("a character's parts are cut out where they are drawn, hidden and nested ones too") {
    Workplace place;
    place.Write(
        "tx/guide.svg",
        R"(<svg xmlns="http://www.w3.org/2000/svg" width="100" height="200" viewBox="0 0 200 400" data-density="2">
        <g id="head"><rect x="40" y="100" width="120" height="40"/><g id="hat"><rect x="60" y="20" width="20" height="20"/></g></g>
        <g id="shut"><rect x="80" y="200" width="40" height="20"/></g>
        <g id="open" style="display:none"><rect x="80" y="300" width="40" height="60"/></g></svg>)");
    // "nap" is another name for "sleep", and "dream" joins two clips: it gets the longer length, 3
    // rather than 1, and the moves of both for the hat.
    place.Write("tx/guide.character", R"({ "parts": [ { "name": "head", "pivot": [100, 400] },
        { "name": "hat", "parent": "head", "pivot": [0, 0] }, { "name": "mouth", "pivot": [1, 1], "shows": ["shut", "open"] } ],
        "clips": { "nap": "sleep", "sleep": { "length": 3, "moves": { "hat": { "turn": [[0, 9]] } } },
            "lifted": { "length": 1, "moves": { "hat": { "at": [[0, 0, 5]] } } }, "dream": ["nap", "lifted"] } })");
    Report report = place.Make();
    REQUIRE(report.faults == std::vector<std::string>());
    auto character = place.MadeJson("tx/guide.character.json");
    // The pivot [100, 400] is the middle of the drawing's lower edge, and this point becomes the
    // origin.
    CHECK(character["parts"].at(0).at("pivot") == json::value{0, 0});
    CHECK(character["clips"].at("nap").at("length") == 3);
    CHECK(character["clips"].at("dream") ==
          json::parse(R"({ "length": 3, "moves": { "hat": { "turn": [[0, 9]], "at": [[0, 0, 5]] } } })"));
    // Places are the pictures' centres, measured upwards from that origin, with two drawing units
    // to one here. The hat's centre (70, 30) gives (70 - 100) / 2 = -15 and (400 - 30) / 2 = 185.
    // Its side of 20 gives 10, and 11 with half a unit of clear edge on both sides.
    const struct {
        int part, picture;
        const char* name;
        json::value at, size;
    } cases[] = {
        {0, 0, "head", {0, 140}, {61, 21}},  // one clear pixel around, at two pixels a unit; the hat isn't in it
        {1, 0, "hat", {-15, 185}, {11, 11}},
        {2, 0, "shut", {0, 95}, {21, 11}},
        {2, 1, "open", {0, 35}, {21, 31}},
    };
    for (auto& c : cases) {
        CAPTURE(c.name);
        auto& picture = character["parts"].at(c.part).at("pictures").at(c.picture);
        CHECK(picture.at("name") == c.name);
        CHECK(picture.at("at") == c.at);
        CHECK(picture.at("size") == c.size);
        CHECK(place.Has("tx/" + std::string(picture.at("file").as_string())));
    }
    // A drawing that belongs to a character isn't also made as one whole picture.
    CHECK(!place.Has("tx/guide.png"));
}

TEST_CASE("characters of a folder share moves, and are made again when those change") {
    Workplace place;
    place.Write("tx/rose.svg", R"(<svg xmlns="http://www.w3.org/2000/svg" width="20" height="20">
        <g id="stem"><rect width="9" height="9"/></g><g id="bud"><rect width="5" height="5"/></g></svg>)");
    place.Write("tx/rose.character", R"({ "parts": [ { "name": "stem", "pivot": [0, 0] },
        { "name": "bud", "parent": "stem", "pivot": [0, 0] } ], "clips": { "grow": "sprout" } })");
    REQUIRE(place.Make().faults.size() == 1);  // nothing is called so
    // The second round changes only the clip, so the character has to be made again although its
    // own source is the same.
    for (int length : {1, 2}) {
        place.Write("tx/sprout.clip",
                    fmt::format(R"({{ "length": {}, "moves": {{ "*": {{ "turn": [[0, 9]] }} }} }} // up)", length));
        REQUIRE(place.Make().faults == std::vector<std::string>());
        // The "*" has reached "bud" but not "stem", which has no parent.
        CHECK(place.MadeJson("tx/rose.character.json")["clips"].at("grow") ==
              json::value{{"length", length}, {"moves", {{"bud", {{"turn", {json::array{0, 9}}}}}}}});
    }
}

TEST_CASE("names in scenes that stand for nothing are told with their line") {
    Workplace place;
    place.Write("texts/a.csv", "id;de;en;fi;ua\n412;a;b;c;d\n");
    // The only file is the one with "_de", yet both "txr/gfx/sea" and "txr/gfx/Sea" have to be
    // found through it.
    place.Write("resourcestxr/txr/gfx/sea_de.svg", square);
    place.Write("files/tx/badges/1.svg", square);
    place.Write("resourcestx/tx/boxes/Tutorial.template", R"({ "picture": "txr/gfx/Sea" })");
    place.Write("system/scenes/A.scene",
                R"({ "a": { "template": "Tutorial", "Text": { "text": "#412", "colour": "#FFF" } },
        "b": { "template": "Nobody", "set": { "x/Text.text": "#7" } }, "path": "txr/gfx/",
        "c": [ "tx/badges/1", "txr/gfx/sea",
               "txr/gfx/see" ] })");
    Report report = place.Make();
    // Names that lead nowhere are no faults. Neither the colour "#FFF" nor the path that ends in a
    // slash is reported, though they look much like a text's id and a picture's name.
    CHECK(report.faults.empty());
    REQUIRE(report.missing.size() == 3);
    CHECK(report.missing[0].ends_with("A.scene:2: there is no \"Nobody\""));
    CHECK(report.missing[1].ends_with("A.scene:2: there is no \"#7\""));
    CHECK(report.missing[2].ends_with("A.scene:4: there is no \"txr/gfx/see\""));
}
