/*
 * Plays in the garden by scripted touches and compares the screen with the text that the service
 * keeps. That text holds several pages parted by "#", each with the colour of the walls first and
 * then one entry per place. The fixture tells the service how to behave before the scene is
 * loaded, opens the gate and leaves the garden ready for buying. Gold is read from the screen and
 * Kept from the service, so a test can tell what is shown from what is saved.
 */
#include "app/scenes/scene_loader.h"
#include "app/texts/texts.h"
#include "engine/data/text.h"
#include "engine/drawing/text.h"
#include "reward_test.h"
#include "rewards/garden/coin_game_icon.h"
#include "rewards/garden/garden_items.h"
#include "rewards/garden/garden_text.h"
#include "rewards/garden/garden_visitor.h"

TEST_CASE("a garden's text has at least three pages, and says what stands where in which colour") {
    // Missing pages are filled up to three. More are kept, even empty ones: "a##c#d#" has two
    // among its five.
    struct {
        std::string garden;
        size_t pages;
    } cases[] = {{"", 3}, {" \n", 3}, {"1,2,3,4;", 3}, {"a#b", 4}, {"a#b#c", 3}, {"a##c#d#", 5}};
    for (auto& c : cases) {
        CAPTURE(c.garden);
        CHECK(GardenPages(c.garden).size() == c.pages);
    }

    // The walls come first, then place, item and four numbers out of 256 for each entry. An empty
    // place keeps its commas.
    std::string text = "143,236,253,256;Grass 23,Plant 301,243,44,0,256;Grass 01,,,,,;";
    // Of the entries added here, the one for Grass 02 has too few numbers and is dropped. Sky 03
    // is kept: "red" and "-" are read as 0, and 128 as a half.
    GardenPage page = GardenPage::Read(text + "Grass 02,Plant 301,1;;Sky 03,wall,red,-,128,256;");
    CHECK(page.walls == Colour(143 / 256.f, 236 / 256.f, 253 / 256.f));
    REQUIRE(page.spots.size() == 2);  // those that are taken, and that it understands
    CHECK(page.spots[1].colour == Colour(0, 0, 0.5f));
    // A spot with a name and no item is written as an empty place, which gives back the text from
    // above.
    page.spots = {page.spots[0], {"Grass 01"}};
    CHECK(page.Write() == text);
    // A page that begins with a place has no colour for its walls, which is not the same as black.
    CHECK(!GardenPage::Read("Grass 01,,,,,;").walls);
}

// An open garden, past the gate, with the child's gold and whatever already stands there.
struct GardenTest : RewardTest {
    explicit GardenTest(const std::string& garden = "", const boost::json::value& behaviour = boost::json::array(),
                        int gold = 100)
        : RewardTest(garden, gold) {
        // Has to come before the scene is loaded, so that its very first requests meet this
        // behaviour. The empty array lets the service answer as usual.
        Ask("PUT", "/test/behaviour", behaviour);
        Scenes::Load("CoinGame");
        for (auto* butterfly : Scenes::All<GardenVisitor>()) butterfly->object().Hide();  // one could fly into a tap
        Play("tap start");
        Run(5);
    }
    std::string Gold() { return Find<Text>("gold").PlainWords(); }
    std::string KeptText() { return std::string(Stored(account, 0).at("garden").as_string()); }
    /// What the service has on a page, as "place item, place item".
    std::string Kept(int page) {
        std::string kept;
        // Empty places aren't among the spots, so they don't show up here. A page that isn't there
        // ends the test by an exception.
        for (auto& spot : GardenPage::Read(GardenPages(KeptText()).at(page)).spots)
            kept += (kept.empty() ? "" : ", ") + spot.name + " " + spot.item;
        return kept;
    }
};

TEST_CASE("one Tobix stands at the gate, and he comes into the garden when the gate is gone") {
    // Not a GardenTest, as that one has the opening of the gate behind it, which is the very
    // moment to watch here.
    RewardTest test;
    Scenes::Load("CoinGame");
    test.Run(4);
    test.Play("tap start");
    // Goes frame by frame, so that two figures, or none, are noticed even if that lasts a single
    // frame.
    for (int frame = 0; frame < 5 * 64; frame++) {
        test.Frame();
        auto figures = Scenes::All<Character>();
        CHECK(std::ranges::count(figures, "guide", [](Character* each) { return each->object().name; }) == 1);
    }
}

TEST_CASE("what a child buys is kept and costs its price; given back, it returns all of it") {
    GardenTest garden;
    CHECK(garden.Gold() == "100");
    auto receipt = [&] {
        return garden.Find<Text>("calculation").PlainWords() +
               (garden.Find("bought").IsShown() ? " bought" : " given back");
    };
    garden.Play("tap offer Plant 304");
    CHECK(garden.Gold() == "80");
    CHECK(receipt() == "100 - 20 = 80 bought");
    // A new garden isn't empty: these four things stand in it before anything is bought. The
    // places are kept in order, so Grass 01 comes in front.
    std::string former = "Grass 20 Plant 301, Grass 23 Plant 301, Sky 03 wall_010_stone, Sky 08 roof_016_stone";
    CHECK(garden.Kept(0) == "Grass 01 Plant 304, " + former);
    // What was just bought is still chosen, so it is this that goes back.
    garden.Play("tap trash");
    CHECK(receipt() == "80 + 20 = 100 given back");
    CHECK(garden.Gold() == "100");
    CHECK(garden.Kept(0) == former);
    CHECK(garden.Stored(garden.account, 0).at("gold") == 100);
}

TEST_CASE(
    "a plant gets the colour in which it was offered; then the shop is open again, and what is too dear stays there") {
    GardenTest garden;
    // Read before buying, to have something to compare both the plant and the next offer with.
    Colour offered = Scenes::Find("offer Plant 304")->Need<CoinGameIcon>().colorizer;
    garden.Play("tap offer Plant 304");
    CHECK(Scenes::Find("Plant 304")->Need<CoinGameItem>().customColor == offered);
    garden.Play("tap shop");
    CHECK(Scenes::Find("offer Plant 304")->Need<CoinGameIcon>().colorizer == offered);
    // Costs 40, so 80 become 40, and the same plant can be had once more below, down to exactly 0.
    garden.Play("tap offer Plant 305");
    CHECK(garden.Gold() == "40");
    garden.Play("tap shop\ntap offer Plant 303");  // costs 50
    CHECK(garden.Gold() == "40");
    garden.Play("tap offer Plant 305");  // all that is left
    CHECK(garden.Gold() == "0");
    // Gives back the second Plant 305, so 60 remain spent.
    garden.Play("tap trash");
    CHECK(garden.Kept(0).starts_with("Grass 01 Plant 304, Grass 02 Plant 305, Grass 20"));

    // Everywhere else one sees all that was earned.
    garden.Play("tap receipt\ntap buttons/home");
    garden.Until([&] { return garden.IsAtMenu(); });
    // Spent gold is subtracted only inside the garden: the card still shows 100, and so does the
    // chest at the gate.
    CHECK(garden.Find("Mia").Child("sheet/earned/coins/number")->Need<Text>().Words() == "100");
    garden.client().Subusers->SelectActive(0);
    Scenes::Load("CoinGame");
    garden.Run(1);
    CHECK(garden.Find("chest").Child("coins")->Need<Text>().PlainWords() == "100");

    // A scene is waiting in line, and still leaving the garden leads to the menu and not there.
    TxSceneLoader::instance().PopulateScenes({"Treasure"});
    garden.Play("tap leave");
    garden.Frame(2);
    CHECK(Scenes::ActiveName() == "TxMainMenu");
}

TEST_CASE("a receipt goes when it is tapped itself, or after some seconds") {
    GardenTest garden;
    // Neither another tap nor a key takes the receipt away.
    garden.Play("tap offer Plant 304\ntap shop\nkey Space\nsleep 1");
    CHECK(garden.Find("receipt").IsShown());
    garden.Play("tap receipt\nsleep 1");
    CHECK_FALSE(garden.Find("receipt").IsShown());
    // It is still there after 6 seconds and gone after 10.
    garden.Play("tap offer Plant 305\nsleep 6");
    CHECK(garden.Find("receipt").IsShown());
    garden.Play("sleep 4");
    CHECK_FALSE(garden.Find("receipt").IsShown());
}

TEST_CASE("dragging buys nothing; along the menu it scrolls") {
    GardenTest garden;
    // The first drag leads off the menu to a place in the grass, the second along the menu. Only
    // the second may scroll, and neither may buy.
    garden.Play("drag offer Plant 307 -> Grass 09\ndrag offer Plant 307 -> offer Plant 304");
    CHECK(garden.Gold() == "100");
    CHECK(garden.Find<ScrollView>("view").Place().x > 0);
}

TEST_CASE("a menu opens where the child left it") {
    GardenTest garden;
    auto& view = garden.Find<ScrollView>("view");
    CHECK(!garden.Find("shelf").Child("back")->IsShown());  // there is nothing to the left
    garden.Play("tap shelf/on");
    CHECK(garden.Find("shelf").Child("back")->IsShown());
    float left = view.Place().x;
    CHECK(left > 0);
    // The sky has a menu of its own, which starts at its left end; the one for the grass is found
    // again where it was.
    garden.Play("tap Sky 07");
    CHECK(view.Place().x == 0);
    garden.Play("tap Grass 02");
    CHECK(view.Place().x == doctest::Approx(left));
}

TEST_CASE("a plant takes a colour of its own, the whole house shares one") {
    GardenTest garden;
    std::string red = "232,87,63,256", sky = "143,236,253,256";
    // Only makes sense while the menu shows colours, that is after buying or when a taken place
    // was tapped; otherwise the first icon is an offer.
    auto tapFirstColour = [&] {
        Scenes::First<CoinGameIcon>()->Need<Button>().Click();
        garden.Run(2);  // by then it is saved
    };
    garden.Play("tap offer Plant 304");
    tapFirstColour();
    CHECK(garden.KeptText().starts_with(sky));
    CHECK(garden.KeptText().find("Grass 01,Plant 304," + red) != std::string::npos);
    garden.Play("tap Sky 03");
    tapFirstColour();
    CHECK(garden.KeptText().starts_with(red));
    // The colour of a wall goes to the front of the page, for the whole house, and not into the
    // entry of the tapped place.
    CHECK(garden.KeptText().find("Sky 03,wall_010_stone," + red) == std::string::npos);
}

TEST_CASE("all that is offered has a name and a price, grows and moves, and takes a colour") {
    GardenTest garden;
    auto items = garden.Find("items").AllBelow<CoinGameItem>(Hidden::Included);
    CHECK(items.size() == GardenItems::All().size());
    for (CoinGameItem* item : items) {
        CAPTURE(item->itemName);
        CHECK(item->cost > 0);
        auto isSame = [&](auto* other) { return GardenItems::AreSame(other->itemName, item->itemName); };
        // Each item is the same as itself, so 1 means that no other has its kind and number.
        CHECK(std::ranges::count_if(items, isSame) == 1);
        CHECK(TextOf(item->itemName) != "text missing");
        auto& figure = item->Need<Character>().Shown();
        REQUIRE(figure);
        // The inner parentheses are needed, since CHECK can't take apart an expression with &&.
        CHECK((figure->ClipNamed("grow") && figure->ClipNamed("idle")));
        // Only parts with such a name can take on a colour; without one, choosing a colour would
        // change nothing to be seen.
        CHECK(std::ranges::any_of(figure->parts, [](auto& part) { return part.name.starts_with("color_"); }));
    }
}

TEST_CASE("nobody is led to build in the air or on a roof; what stands there all the same is carried by a cloud") {
    GardenTest garden(
        "9,9,9,256;Sky 01,wall_010_stone,1,2,3,256;Sky 02,wall_010_stone,1,2,3,256;Sky 07,roof_016_stone,1,2,3,256;"
        "Sky 12,wall_010_stone,1,2,3,256;Sky 20,wall_010_stone,1,2,3,256;");
    garden.Play("tap Sky 03");
    // A free place may invite, a taken one may need a cloud. Sky 01 is taken and carried, so it
    // has neither; Sky 08 is free, but nothing there could be built upon.
    struct {
        const char* place;
        bool invites, hasCloud;
    } cases[] = {
        {"Sky 01", false, false}, {"Sky 04", true, false}, {"Sky 06", true, false}, {"Sky 07", false, false},
        {"Sky 08", false, false}, {"Sky 12", false, true}, {"Sky 17", true, false}, {"Sky 20", false, true},
    };
    for (auto& c : cases) {
        CAPTURE(c.place);
        CHECK(garden.Find(c.place).Child("Free")->IsShown() == c.invites);
        CHECK(garden.Find(c.place).Child("Cloud")->IsShown() == c.hasCloud);
    }
}

TEST_CASE("colours lead back to the shop as long as there is a free place, a full garden to the next one") {
    std::string full = "9,9,9,256;";
    // 36 places in the grass and 20 in the sky fill a page. Numbers below ten get a leading zero,
    // as in the names of the places.
    for (int i = 1; i <= 36; i++) full += fmt::format("Grass {:02},Plant 304,1,2,3,256;", i);
    for (int i = 1; i <= 20; i++) full += fmt::format("Sky {:02},wall_010_stone,1,2,3,256;", i);
    const std::pair<std::string, const char*> cases[] = {
        {full + "#9,9,9,256;#9,9,9,256;", "full"},
        {full + "#" + full + "#" + full, "all full"},
    };
    for (auto& [gardens, hint] : cases) {
        CAPTURE(hint);
        // What stands in the gardens has its price: 108 plants at 20 alone come to 2160, far more
        // than the usual 100.
        constexpr int rich = 99999;
        GardenTest garden(gardens, boost::json::array(), rich);
        CHECK_FALSE(garden.Find("shop").IsShown());
        CHECK(garden.Find("hints").Child(hint)->IsActive());
        // The trash frees one place. Grass 02 is still taken, so its colours are shown, now with a
        // way back to the shop.
        garden.Play("tap trash\ntap Grass 02");
        CHECK(garden.Find("shop").IsShown());
        CHECK(garden.Find("hints").Child("colour")->IsActive());
    }
}

TEST_CASE("behind the last place of the garden comes the first") {
    GardenTest garden;
    garden.Play("tap former page");
    CHECK(garden.Find("winter").IsActive());
    garden.Play("tap next page");
    CHECK(garden.Find("morning").IsActive());
}

TEST_CASE(
    "nothing in a garden is lost: neither what this app doesn't know, nor what stands where something is bought") {
    // Neither Plant 999 nor Tower 7 is known to the app; both must still be in the text after it
    // was saved again.
    std::string unknown = "Grass 09 Plant 999, Tower 7 Plant 304";
    GardenTest garden("9,9,9,256;Grass 09,Plant 999,1,2,3,256;Tower 7,Plant 304,1,2,3,256;#9,9,9,256;Grass 01,Plant "
                      "307,1,2,3,256;#9,9,9,256;");
    garden.Play("tap next page\ntap offer Plant 304");
    // Grass 01 is taken on this page, so the new plant has to go somewhere else.
    CHECK(garden.Kept(1).find("Grass 01 Plant 307") != std::string::npos);
    CHECK(garden.Kept(1).find("Plant 304") != std::string::npos);
    garden.Play("tap former page\ntap offer Plant 304");
    CHECK(garden.Kept(0) == "Grass 02 Plant 304, " + unknown);
}

TEST_CASE(
    "kind and number say what stands in a garden; it keeps its name, and its place when this app doesn't have it") {
    // Names differ in their endings, in capitals and in leading zeros: Wall_10 and wall_010_stone
    // are the same thing. They must be written back just as they came.
    GardenTest garden(
        "9,9,9,256;Grass 01,roof_025_window,1,2,3,256;Sky 01,wall_025_brick,1,2,3,256;Sky 02,Wall_10,1,2,3,256;"
        "Sky 06,roof_016,1,2,3,256;#9,9,9,256;#9,9,9,256;");
    CHECK(garden.Gold() == "130");  // of 360
    // The roof in the grass isn't replaced: the plant goes to the next free place, Grass 02.
    garden.Play("tap Grass 01\ntap offer Plant 304\ntap Sky 01");
    Scenes::First<CoinGameIcon>()->Need<Button>().Click();
    garden.Run(2);
    // wall_025_brick counts as part of the house, so its colour becomes that of the walls.
    CHECK(garden.KeptText().starts_with("232,87,63,256"));
    CHECK(garden.Kept(0) == "Grass 01 roof_025_window, Grass 02 Plant 304, Sky 01 wall_025_brick, Sky 02 Wall_10, "
                            "Sky 06 roof_016");
}

TEST_CASE("a silent service keeps no child from its garden") {
    // Only reading a child is held up, by three seconds; the garden has to open and sell without
    // waiting for it.
    GardenTest garden("", {{"path", "/prod_v5/subuser/*"}, {"method", "GET"}, {"seconds", 3}});
    CHECK(Scenes::Find("offer Plant 304"));
    garden.Play("tap offer Plant 304");
    garden.Ask("PUT", "/test/behaviour", boost::json::array());
    // What was bought in the meantime has to reach the service afterwards, without another touch.
    garden.Until([&] { return garden.Kept(0).starts_with("Grass 01 Plant 304, "); });
}

TEST_CASE("what is planted on another device while the garden is open stays there") {
    GardenTest garden;
    garden.Play("tap offer Plant 304");
    // Empty places are written out as well, so there is an entry for Grass 12 that can be filled
    // as another device would.
    std::string theirs = Replace(garden.KeptText(), "Grass 12,,,,,;", "Grass 12,Plant 307,1,2,3,256;");
    garden.Ask("PUT", "/test/child/1", {{"garden", theirs}});
    // Gives the app time to hear of it. The next purchase writes the whole garden and would
    // otherwise wipe out the foreign plant.
    garden.Run(20);
    garden.Play("tap shop\ntap offer Plant 305");
    CHECK(garden.Kept(0).starts_with("Grass 01 Plant 304, Grass 02 Plant 305, Grass 12 Plant 307"));
}

TEST_CASE("the demo child's garden concerns nobody else") {
    RewardTest test;
    test.client().Subusers->SelectFakeSubuser();
    Scenes::Load("CoinGame");
    test.Play("tap start\ntap offer Plant 304");
    CHECK(test.Requests("/garden").empty());
    // Nothing may be left to be sent later either; the demo child would show up here with the
    // number 0.
    for (auto& file : WaitingFile::All()) CHECK(file.child != 0);
}
