/*
 * Turns semicolon-separated word lists into task items and finds the sounds that go with them. A
 * table pairs each column name with the member it fills, and the member's type decides whether a
 * cell is read as text, number or list. `Read` takes the rows one by one: `Fill` comes first, then
 * the caller's own test. The first fault ends the work on a row, so one bad row does not cost the
 * rest of the list.
 */
#include "framework/loops/task_item.h"
#include "engine/data/numbers.h"
#include "engine/data/table.h"
#include "engine/data/text.h"
#include "engine/log.h"
#include <algorithm>
#include <variant>

namespace {

using Member = std::variant<std::string TaskItem::*, int TaskItem::*, std::vector<std::string> TaskItem::*>;

// The place of a type in `Member` steers `Fill`: 0 is text, 1 a number, 2 a list. Whoever reorders
// the variant must change the `get_if` indices there too.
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

/// Fills an item from its row. Says what is wrong with that, or nothing.
std::string Fill(TaskItem& item, const TextTable& table, int row) {
    for (auto& [name, member] : columns) {
        size_t place = std::ranges::find(table.Columns(), name) - table.Columns().begin();
        // A list without this column is no fault: the member keeps its default, an empty text or
        // list, or 0.
        if (place == table.Columns().size()) continue;
        // A row that ends too early is one: if the column is the sixth (`place` 5) and the row has
        // five cells, the row is refused.
        if (place >= table.Row(row).size()) return fmt::format("no cell for '{}'", name);
        const std::string& cell = table.Row(row)[place];
        if (auto* text = std::get_if<0>(&member)) item.** text = cell;
        if (auto* list = std::get_if<2>(&member)) item.** list = table.List(row, name);
        if (auto* number = std::get_if<1>(&member)) {
            if (!ReadInt(cell)) return fmt::format("'{}' is no number for '{}'", cell, name);
            item.** number = *ReadInt(cell);
        }
    }
    for (std::string& game : item.linkedGames) game = LowerCase(game);
    return {};
}

}  // namespace

std::vector<TaskItem> TaskItem::Read(std::string_view list, std::string_view name,
                                     const std::function<std::string(const TaskItem&)>& faultOf) {
    TextTable table = TextTable::Semicolons(list);
    std::vector<TaskItem> items;
    for (int row = 0; row < table.RowCount(); row++) {
        TaskItem item;
        std::string fault = Fill(item, table, row);
        // The caller's test sees only items that were filled completely, so it can rely on the
        // numbers having been read.
        if (fault.empty() && faultOf) fault = faultOf(item);
        if (fault.empty()) items.push_back(std::move(item));
        else LogError("{} line {}: {}", name, LineOf(list, row), fault);
    }
    return items;
}

// Looks under the wanted sound type first, then among the `dummyitems`, and last for the common
// "platzhalter". The name is trimmed, since a cell may carry blanks around it.
std::shared_ptr<const SoundClip> TaskItem::GetClip(TxResource::SipunaSoundType soundType, const std::string& fileName) {
    std::string name = Trim(fileName);
    if (auto clip = TxResource::LoadSipunaSfx(soundType, name)) return clip;
    if (auto clip = TxResource::LoadSipunaSfx(TxResource::dummyitems, name)) return clip;
    return TxResource::LoadSipunaSfx(TxResource::items, "platzhalter");
}
