/*
 * Opens small bundles in a folder, some with extra entries and files, and looks assets up by type
 * and path. A bundle's own Load falls back to the last part of a path, while Assets::Find is
 * stricter, so the two are tested apart. The rest covers freeing unused assets and errors on
 * opening.
 */
#include "../drawing/picture_test.h"

TEST_CASE("a bundle finds assets by type and path, then by their last part, ignoring case where nothing fits exactly") {
    TestBundle bundle(R"(
        , { "type": "text", "name": "a/Word", "file": "1.txt" }, { "type": "text", "name": "b/word", "file": "2.txt" },
        { "type": "text", "name": "word", "file": "3.txt" }, { "type": "text", "name": "b/quarters", "file": "4.txt" })");
    // Each file starts with a byte order mark and ends in an "a" with a separate diaeresis. The
    // loaded text has to lack the mark and hold the single letter "ä".
    for (int i = 1; i <= 4; i++)
        std::ofstream(bundle.folder / (std::to_string(i) + ".txt")) << "\xEF\xBB\xBF" << i << "a\u0308";
    struct {
        const char* path;
        const char* found;
    } cases[] = {
        {"a/Word", "1"}, {"A/WORD", "1"},   {"b/word", "2"}, {"word", "3"}, {"WORD", "3"}, {"x/y/Word", "1"},
        {"x/word", "2"}, {"Quarters", "4"}, {"plain", ""},   {"a/", ""},    {"", ""},
    };
    // The whole path goes before the last part: "WORD" finds "word" (3), not "a/Word". In the last
    // part exact case goes first, so "x/word" skips "a/Word" and finds "b/word" (2). "plain" finds
    // nothing, as it is a picture and not a text.
    for (auto& c : cases) {
        CAPTURE(c.path);
        auto asset = Assets::Bundles()[0]->Load<TextAsset>(c.path);
        CHECK((asset ? asset->text : "") == (*c.found ? std::string(c.found) + "ä" : ""));
    }
    CHECK(Assets::Bundles()[0]->Load<Picture>("x/QUARTERS")->size == Vec2{40, 40});
}

TEST_CASE("a scene's path is never shortened, and its short name must be one of a kind") {
    TestBundle bundle(R"(
        , { "type": "text", "name": "a/card", "file": "1.txt" }, { "type": "text", "name": "b/Card", "file": "1.txt" },
        { "type": "text", "name": "b/key", "file": "1.txt" })");
    std::ofstream(bundle.folder / "1.txt") << "text";
    for (const char* found : {"a/card", "b/card", "key", "Key"}) CHECK(Assets::Find<TextAsset>(found));
    // "a/key" isn't cut down to "key", and "card" fits both "a/card" and "b/Card".
    for (const char* missing : {"a/key", "c/card", "card"}) CHECK_FALSE(Assets::Find<TextAsset>(missing));
}

TEST_CASE("a trim frees what nothing refers to") {
    TestBundle bundle;
    // A weak pointer watches the picture without keeping it alive, while the shared one below does
    // keep its own.
    std::weak_ptr<const Picture> unused = Assets::Find<Picture>("plain");
    auto used = Assets::Find<Picture>("framed");
    Assets::Trim();
    CHECK(unused.expired());
    CHECK(Assets::Find<Picture>("framed") == used);
    CHECK(Assets::Find<Picture>("plain"));
}

TEST_CASE("a bundle that can't be read says why") {
    TestBundle bundle;
    Assets::CloseAll();
    std::ofstream(bundle.folder / "index.json") << "{ \"scenes\": ";
    CHECK_THROWS_WITH(Bundle::Open(bundle.folder.string()), doctest::Contains("index"));
    CHECK_THROWS_WITH(Bundle::Open((bundle.folder / "none").string()), doctest::Contains("none"));
    CHECK_THROWS(Assets::Read("/none"));
}
