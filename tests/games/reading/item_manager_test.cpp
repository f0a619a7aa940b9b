/*
 * Loads one small word list through TxsM1G04ItemManager and checks which lines arrive at which
 * level, with their letters and clips.
 */
#include "../../app/app_test.h"
#include "games/reading/item_manager/item_manager.h"

TEST_CASE("the item manager sorts a list by level, up to a line that it can't read") {
    AppTest test;
    test.Clip("resourcestxs", "txs/sfx/items/item_tuer", 1);
    test.Clip("resourcestxs", "txs/sfx/laute/laut_T01", 1);
    // Eis has no level and Uhr an unknown one, so both are passed over. The word "one" ends the
    // reading, so Rad never reaches level 3.
    test.Text("resourcestxs", "txs/letters",
              "Tür;T01;T,ü,r;2;more\r\n\nEis;ei;Ei,s\nUhr;u;U;4\nFuß;f;F;1\nÖl;ö;Ö;1\nHut;h;H;one\nRad;r;R;3");
    test.Open();
    auto& manager = MakeObject("items").Add<TxsM1G04ItemManager>();
    manager.itemlist = "txs/letters";
    // Loading twice must not double the words.
    for (int i = 0; i < 2; i++) manager.LoadItems();

    REQUIRE(manager.itemsLevel01.size() == 2);
    CHECK(manager.itemsLevel01[0].word + manager.itemsLevel01[1].word == "FussOel");
    CHECK(manager.itemsLevel03.empty());
    CHECK(test.log.find("Hut;h;H;one") != test.log.npos);
    REQUIRE(manager.itemsLevel02.size() == 1);
    auto& door = manager.itemsLevel02[0];
    CHECK(door.wordInLetters == std::vector<std::string>{"T", "ü", "r"});
    CHECK(door.audioFullWord()->name == "item_tuer");
    CHECK(door.letterAudio()->name == "laut_T01");
}
