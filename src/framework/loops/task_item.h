#pragma once
#include "app/resources/resource.h"
#include <functional>
#include <string>
#include <vector>

/// One row of a reading game's word lists. What a column means is the game's matter; fields without one stay empty.
struct TaskItem {
    std::string itemType, word, letter, itemCategory, wordStem, itemAudio, wordStemAudio, wordMarkup, wordPrefix,
        wordSuffix, sentence, sentenceName, taskGroup;
    std::string itemVariantA, itemVariantB;  // columns "itemVariantOne" and "itemVariantTwo"
    int itemLevel = 0, syllableCount = 0, wordGroup = 0;
    std::vector<std::string> phonemes, syllables, distractorWords, disallowedDistractorWords,
        disallowedDistractorLetters;
    std::vector<std::string> linkedGames;  // scenes, in small letters

    /// The rows of a list, in their order. Those that lack a cell or a number, or in which `faultOf` finds a fault, are
    /// logged with the list's name and their line, and left out.
    static std::vector<TaskItem> Read(std::string_view list, std::string_view name = "word list",
                                      const std::function<std::string(const TaskItem&)>& faultOf = nullptr);

    /// The sound of that name, or what stands in for it while it is missing.
    static std::shared_ptr<const SoundClip> GetClip(TxResource::SipunaSoundType soundType, const std::string& fileName);
};
