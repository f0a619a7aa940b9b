/*
 * Checks how scenes, texts, sounds and pictures are found in asset bundles and among plain files,
 * and what happens when they are missing. What belongs into a bundle is registered with AppTest
 * before Open, while plain files are written into the test's folder after it. Then the loaders of
 * TxAssetBundle and TxResource are called, and their result is compared or the test's log is read.
 */
#include "app/neighbours.h"
#include "app/resources/resource.h"
#include "app_test.h"
#include "engine/drawing/screen.h"

TEST_CASE("scenes come from the bundles; one that can't be had leaves the running one") {
    AppTest test;
    test.Scene("system", "TxMainMenu");
    test.Scene("cutscenes", "CS_07_In");
    test.Scene("ravolin", "Game_13");
    test.Scene("sipuna", "m4g19");
    test.Open();
    for (const char* scene : {"TxMainMenu", "CS_07_In", "Game_13", "m4g19"}) {
        TxAssetBundle::LoadScene(scene);
        test.Frame();
        CHECK(Scenes::ActiveName() == scene);
    }
    // Three ways to fail: no bundle is known for the scene, its bundle is known but absent, or the
    // bundle is there without the scene. The active scene stays m4g19 in all three, so it is the
    // log that tells them apart.
    struct {
        const char *scene, *told;
    } missing[] = {
        {"Game_99", "Scene (Game_99) not found in asset bundle map"},
        {"CoinGame", "Scene (CoinGame) found in map but asset bundle is NULL"},
        {"CS_30_Out", "Scene (CS_30_Out) missing in bundle(cutscenes)"},
    };
    for (auto& each : missing) {
        test.log.clear();
        TxAssetBundle::LoadScene(each.scene);
        test.Frame(2);
        CHECK(Scenes::ActiveName() == "m4g19");
        CHECK(test.log.find(each.told) != test.log.npos);
    }
}

TEST_CASE("a resource comes from its edition's bundle, in the child's language or else in English") {
    AppTest test;
    test.Text("resourcestx", "tx/a", "plain");
    test.Text("resourcestx", "tx/b_de", "deutsch");
    test.Text("resourcestx", "tx/b_en", "english");
    test.Text("resourcestx", "tx/c_en", "english");
    test.Text("resourcestxs", "txs/a", "reading");
    test.Text("resourcestx", "txr/a", "math, shared");  // its own bundle is missing
    test.Open();
    // A missing asset comes back as null and is turned into "none", so that found and missing ones
    // can be compared in the same way.
    auto load = [](const char* name) {
        auto asset = TxResource::Load<TextAsset>(name);
        return asset ? asset->text : "none";
    };
    CHECK(load("tx/a") == "plain");
    // tx/b lies there with both endings and the German one wins; tx/c has nothing but _en and
    // falls back to it. The caller names neither ending.
    CHECK(load("tx/b") == "deutsch");
    CHECK(load("tx/c") == "english");
    CHECK(load("txs/a") == "reading");
    CHECK(load("txr/a") == "math, shared");
    test.log.clear();
    CHECK(load("tx/missing") == "none");
    CHECK(test.log == "RESOURCE UNAVAILABLE: tx/missing(TextAsset / False)\n");
}

TEST_CASE("pictures that lie as plain files are found with and without their ending") {
    AppTest test;
    test.Open();
    Screen::Save((test.folder / "screen.png").string());
    // One screenshot is the content of all three files, so each loader below has the same number
    // of pixels to start from.
    for (auto file : {"tx/badges/7.png", "txs/gfx/items/item_hut.png", "tx/photo.JPG"})
        WriteFile(test.folder / "files" / file, ReadFile(test.folder / "screen.png").value());
    // No picture counts as width 0, so a failed load shows up as a wrong number and not as an
    // access through null.
    auto width = [](const std::shared_ptr<const Picture>& picture) { return picture ? picture->size.x : 0; };
    float pixels = Screen::Size().x;
    // This loader and the next give a hundredth of the pixels as width, the item sprites give the
    // pixels themselves: 800 pixels would come as 8 and as 800.
    CHECK(width(TxResource::LoadBadgeCardFromSA("7")) == doctest::Approx(pixels / 100));
    CHECK(width(TxResource::GetSpriteFromImageInStreamingAssets("tx/photo.JPG")) == doctest::Approx(pixels / 100));
    for (auto name : {"hut", "item_hut"}) CHECK(width(TxResource::LoadSipunaItemSprite(name)) == pixels);
    test.log.clear();
    CHECK(TxResource::LoadBadgeIconFromSA("7") == nullptr);
    CHECK(test.log == "StreamingAssets file missing:\ntx/badges/icons/7\n");
    WriteFile(test.folder / "files/tx/photo.txt", "a description");
    // The text file with the same stem must not be taken for the picture. The name is asked for
    // with a capital P although the file has a small one, so case doesn't matter here.
    CHECK(TxResource::EndingOf("tx/Photo") == ".JPG");
    CHECK(TxResource::EndingOf("tx/badges/icons/7") == "");
}

TEST_CASE("what nobody uses any more is let go by and by") {
    AppTest test;
    test.Text("resourcestx", "tx/a", "plain");
    test.Open();
    // The weak pointer keeps nothing alive. After this line the text lives just as long as the
    // resource code holds on to it, which it still does at first and no longer does after 31 s.
    std::weak_ptr<const TextAsset> text = TxResource::Load<TextAsset>("tx/a");
    CHECK_FALSE(text.expired());
    test.Run(31);
    CHECK(text.expired());
}

TEST_CASE("reading sounds lie in a folder for each kind, their beginning may be given or not") {
    AppTest test;
    const char* clips[] = {"ambient/m1g01",  "games/m1g01_tutorial", "items/item_hut",       "laute/laut_a",
                           "vokale/vokal_a", "zahlen/lega_3",        "items/dummy/item_hut", "sentences/sentence_4"};
    for (const char* clip : clips) test.Clip("resourcestxs", std::string("txs/sfx/") + clip, 1);
    test.Open();
    // The type chooses the folder, and the beginning of the name is added where it is missing:
    // "hut" and "item_hut" both lead to items/item_hut, and "3" among zahlen leads to lega_3.
    struct {
        TxResource::SipunaSoundType type;
        const char *name, *clip;
    } cases[] = {
        {TxResource::ambient, "m1g01", "m1g01"},     {TxResource::gametutorial, "m1g01_tutorial", "m1g01_tutorial"},
        {TxResource::items, "hut", "item_hut"},      {TxResource::items, "item_hut", "item_hut"},
        {TxResource::laute, "a", "laut_a"},          {TxResource::vokale, "vokal_a", "vokal_a"},
        {TxResource::zahlen, "3", "lega_3"},         {TxResource::dummyitems, "hut", "item_hut"},
        {TxResource::senctences, "4", "sentence_4"},
    };
    for (auto& each : cases) {
        CAPTURE(each.clip);
        auto clip = TxResource::LoadSipunaSfx(each.type, each.name);
        REQUIRE(clip);
        CHECK(clip->name == each.clip);
    }
    // Both clips are called item_hut, so the names compared above can't show a mix-up of the two
    // folders; their files can.
    CHECK(TxResource::LoadSipunaSfx(TxResource::items, "hut")->file !=
          TxResource::LoadSipunaSfx(TxResource::dummyitems, "hut")->file);
}

TEST_CASE("a child's animal has two digits; one without a picture gets the empty one") {
    AppTest test;
    for (const char* name : {"icon_01", "icon_07", "icon_none"})
        test.Picture("resourcestx", std::string("tx/gfx/usericons/") + name);
    test.Open();
    int icon = 7;
    CHECK(TxResource::LoadCurrentUserIconSprite()->name == "icon_01");
    // neighbours is shared by all tests and the new function refers to the local icon, so the
    // usual one has to be put back before this test ends.
    auto usual = std::exchange(neighbours.childIcon, [&] { return icon; });
    CHECK(TxResource::LoadCurrentUserIconSprite()->name == "icon_07");
    // Padding alone wouldn't do: 7 becomes "07", which has a picture, while 12 has two digits
    // already but no icon_12 in the bundle, so icon_none stands in.
    icon = 12;
    CHECK(TxResource::LoadCurrentUserIconSprite()->name == "icon_none");
    CHECK(TxResource::LoadUserIconSprite(icon)->name == "icon_none");  // that of a card
    neighbours.childIcon = usual;
}
