#pragma once
#include "engine/assets/assets.h"
#include "engine/sound/sound.h"

/// Sorts a list of words by their three levels, for a scene that asks for letters. The list has no header:
///
///     Tür;t01;T,ü,r;2        word; the sound of its letters; its letters; level
class TxsM1G04ItemManager : public Component {
public:
    struct Item {
        std::string word;  // umlauts and "ß" spelled out
        std::string letters;
        std::vector<std::string> wordInLetters;
        int wordlevel = 0;

        std::shared_ptr<const SoundClip> audioFullWord() const;
        std::shared_ptr<const SoundClip> letterAudio() const;
        std::shared_ptr<const Picture> image() const;
    };

    /// Fills the three lists anew. A level that is no number ends that with an error; what was read stays.
    void LoadItems();

    std::string itemlist;  // the name of a text asset
    std::vector<Item> itemsLevel01, itemsLevel02, itemsLevel03;

    SCENE_VALUES(TxsM1G04ItemManager, Component, itemlist, LoadItems)
};
