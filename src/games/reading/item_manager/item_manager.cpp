/*
 * Reads a word list with one item per line, its fields parted by semicolons, and sorts the items
 * into three lists by level. An item holds no sound or picture; it loads them by name when asked.
 */
#include "games/reading/item_manager/item_manager.h"
#include "app/resources/resource.h"
#include "engine/data/numbers.h"
#include "engine/data/text.h"
#include "engine/log.h"

COMPONENT(TxsM1G04ItemManager)

static std::string SpelledOut(std::string word) {
    // File names are built from this spelling: "Füße" becomes "Fuesse", and its sound is looked up
    // as "fuesse".
    constexpr std::pair<const char*, const char*> spellings[] = {{"ß", "ss"}, {"ä", "ae"}, {"ö", "oe"}, {"ü", "ue"},
                                                                 {"Ä", "Ae"}, {"Ö", "Oe"}, {"Ü", "Ue"}};
    for (auto [letter, spelling] : spellings) word = Replace(word, letter, spelling);
    return word;
}

void TxsM1G04ItemManager::LoadItems() {
    std::vector<Item>* levels[] = {&itemsLevel01, &itemsLevel02, &itemsLevel03};
    for (auto* items : levels) items->clear();
    auto list = TxResource::Load<TextAsset>(itemlist);
    if (!list) return;
    for (const std::string& line : Lines(list->text)) {
        std::vector<std::string> fields = Split(line, ';');
        if (fields.size() < 4) continue;
        auto level = ReadInt(fields[3]);
        // A level that is no number ends the loading, and the items read so far stay. Short lines
        // and levels outside 1 to 3 are merely skipped.
        if (!level) return LogError("{}: the level of '{}' is no number", itemlist, line);
        if (*level < 1 || *level > int(std::size(levels))) continue;
        levels[*level - 1]->push_back({SpelledOut(fields[0]), fields[1], Split(fields[2], ','), *level});
    }
}

std::shared_ptr<const SoundClip> TxsM1G04ItemManager::Item::audioFullWord() const {
    return TxResource::LoadSipunaSfx(TxResource::items, LowerCase(word));
}

std::shared_ptr<const SoundClip> TxsM1G04ItemManager::Item::letterAudio() const {
    return TxResource::LoadSipunaSfx(TxResource::laute, letters);
}

std::shared_ptr<const Picture> TxsM1G04ItemManager::Item::image() const {
    return TxResource::LoadSipunaItemSprite(LowerCase(word));
}
