/*
 * Reads the word lists of two reading games, holds each word of a listed category against a
 * pattern for its spelling, and looks for the sound clips that belong to it.
 */
#include "../../framework/hud_test.h"
#include "engine/data/text.h"
#include "framework/loops/task_item.h"
#include <regex>

TEST_CASE("the words of the reading games have their letters just once, and are spoken") {
    // A short i stands before two consonants.
    struct {
        const char *list, *category, *rule;
    } rules[] = {
        {"m4g01", "ie", "[^i]*ie[^i]*"},
        {"m4g01", "i", "([^i]*[^ie])?i[^aeiouäöü]{2}[^i]*"},
        {"m4g02", "stsp", "(?!.*sch)(?!.*s[tp].*s[tp]).*s[tp].*"},
        {"m4g02", "sch", "(?!.*s[tp])(?!.*sch.*sch).*sch.*"},
    };
    HudTest test;
    for (auto& rule : rules) {
        CAPTURE(rule.category);
        int count = 0;
        for (const TaskItem& item :
             TaskItem::Read(TxResource::Load<TextAsset>(std::string("txs/words/") + rule.list)->text)) {
            if (item.itemCategory != rule.category) continue;
            CAPTURE(item.word);
            // The pattern has to cover the whole word: "kind" fits the short i as k, i, nd, while
            // "wiese" fails on its e.
            CHECK(std::regex_match(LowerCase(item.word), std::regex(rule.rule)));
            for (const std::string& clip : {item.word, item.itemAudio})
                CHECK(TxResource::Find<SoundClip>("txs/sfx/items/item_" + clip));
            count++;
        }
        // A category missing from the list would otherwise pass without a single check.
        CHECK(count >= 60);
    }
}
