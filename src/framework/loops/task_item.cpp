#include "framework/loops/task_item.h"
#include "engine/data/table.h"
#include "engine/data/text.h"
#include <variant>

namespace {

using Member = std::variant<std::string TaskItem::*, int TaskItem::*, std::vector<std::string> TaskItem::*>;

const std::pair<const char*, Member> columns[]{
    {"itemType", &TaskItem::itemType},
    {"word", &TaskItem::word},
    {"letter", &TaskItem::letter},
    {"phonemes", &TaskItem::phonemes},
    {"itemLevel", &TaskItem::itemLevel},
    {"syllableCount", &TaskItem::syllableCount},
    {"disallowedDistractorLetters", &TaskItem::disallowedDistractorLetters},
    {"distractorWords", &TaskItem::distractorWords},
    {"disallowedDistractorWords", &TaskItem::disallowedDistractorWords},
    {"syllables", &TaskItem::syllables},
    {"wordGroup", &TaskItem::wordGroup},
    {"itemCategory", &TaskItem::itemCategory},
    {"wordStem", &TaskItem::wordStem},
    {"itemAudio", &TaskItem::itemAudio},
    {"itemVariantOne", &TaskItem::itemVariantA},
    {"itemVariantTwo", &TaskItem::itemVariantB},
    {"wordStemAudio", &TaskItem::wordStemAudio},
    {"wordMarkup", &TaskItem::wordMarkup},
    {"wordPrefix", &TaskItem::wordPrefix},
    {"wordSuffix", &TaskItem::wordSuffix},
    {"sentence", &TaskItem::sentence},
    {"sentenceName", &TaskItem::sentenceName},
    {"taskGroup", &TaskItem::taskGroup},
    {"linkedGames", &TaskItem::linkedGames},
};

}  // namespace

std::vector<TaskItem> TaskItem::Read(std::string_view list) {
    TextTable table = TextTable::Semicolons(list);
    std::vector<TaskItem> items(table.RowCount());
    for (auto& [name, member] : columns) {
        if (!table.HasColumn(name)) continue;
        for (int i = 0; i < table.RowCount(); i++) {
            if (auto* text = std::get_if<0>(&member)) items[i].** text = table.Text(i, name);
            if (auto* number = std::get_if<1>(&member)) items[i].** number = table.Int(i, name);
            if (auto* list = std::get_if<2>(&member)) items[i].** list = table.List(i, name);
        }
    }
    for (TaskItem& item : items)
        for (std::string& game : item.linkedGames) game = LowerCase(game);
    return items;
}

std::shared_ptr<const SoundClip> TaskItem::GetClip(TxResource::SipunaSoundType soundType, const std::string& fileName) {
    std::string name = Trim(fileName);
    if (auto clip = TxResource::LoadSipunaSfx(soundType, name)) return clip;
    if (auto clip = TxResource::LoadSipunaSfx(TxResource::dummyitems, name)) return clip;
    return TxResource::LoadSipunaSfx(TxResource::items, "platzhalter");
}
