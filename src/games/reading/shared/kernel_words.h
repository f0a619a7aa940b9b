#pragma once
#include "framework/loops/task_item.h"
#include <deque>

// The words of the ocean and of the treasure map. One can't hear how their kernel is written, but a relative tells:
// "Hun[d]" by "Hun[d]e", "B[äu]me" by "B[au]m".

namespace reading::kernels {

/// "B[äu]me" is "B", "äu" and "me".
struct WordParts {
    std::string prefix, stem, suffix;

    std::string Full() const { return prefix + stem + suffix; }
    bool operator==(const WordParts&) const = default;
};
/// Only the first pair of brackets counts. Throws without one, and when there is nothing beside it.
WordParts SplitWordParts(const std::string& withDelimiters);

struct Word {
    std::string identifier;  // of its clip, too
    int itemLevel = 0;
    std::string kind;  // as its list says: "item" or "distractor", "1" or "0"
    WordParts word, relative;

    /// It follows the game's rule, and its relative is shown. The others are there so that the rule doesn't always win.
    bool IsTarget() const { return kind == "item" || kind == "1"; }
    std::string WordAudio() const { return "item_" + word.Full(); }
    std::string BasewordAudio() const { return "item_" + relative.Full(); }
    bool operator==(const Word& other) const;  // whatever their kinds
};

struct TrainingsLevel {
    int level = 0;
    std::vector<Word> words;
};

class DataSet {
public:
    enum class Columns { Ocean, TreasureMap };

    /// A fault anywhere in the list throws a `TableError` and leaves everything as it was.
    void Create(std::string_view rawData, Columns columns);
    void WipeData();

    const std::vector<Word>& Words() const { return words; }                       // by their identifiers
    const std::vector<TrainingsLevel>& TrainingsLevels() const { return levels; }  // the lowest first

private:
    std::vector<Word> words;
    std::vector<TrainingsLevel> levels;
};

/// A block of ten: two targets, two others, two targets, two others, two targets. A word comes twice only where the
/// level has too few.
std::deque<TaskItem> CreateNewTaskItems(const TrainingsLevel& level);

}  // namespace reading::kernels
