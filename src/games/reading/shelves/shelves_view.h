#pragma once
#include "engine/animation/character.h"
#include "engine/animation/particles.h"
#include "engine/drawing/text.h"
#include "engine/interface/rectangle.h"
#include "engine/sound/sound.h"

enum class M4G01G02Mode { M4G01, M4G02 };
BOOST_DESCRIBE_ENUM(M4G01G02Mode, M4G01, M4G02)

/// A book that calls out a word. Its cover shows the word only once one knows where it belongs.
class m4g01g02_shelfitem : public Component {
public:
    std::string itemText;
    void ShowText(bool show, bool highlightImportantLetters = false);
    /// Moves the coloured letters to the middle, as far as the word stays on its label: those of all books on a shelf
    /// stand one above the other.
    void AlignTextToWordPart();

    void SetGlow(bool glow);
    /// Stars are for a book that stands where it belongs; on its way to the wrong shelf there is only dust.
    void ShowHideSparkles(bool show, bool onlyDust = false);
    /// The ear is there while a touch lets the book call out its word.
    void ShowHideEar(bool show) { ear->Show(show); }

private:
    void Created() override;

    M4G01G02Mode mode = M4G01G02Mode::M4G01;
    Ref<Text> textShownOnItem;
    std::vector<std::string> randomBackgroundImages;  // never the same one twice in a row
    Ref<Sprite> randomBackgroundImage, glowAnimation;
    Ref<Particles> sparkles;
    std::shared_ptr<const Picture> sparkle, dust;
    Ref<Object> ear;

    SCENE_VALUES(m4g01g02_shelfitem, Component, mode, textShownOnItem, randomBackgroundImages, randomBackgroundImage,
                 glowAnimation, sparkles, sparkle, dust, ear)
};

/// A shelf at the left or right edge, with a label that says what belongs there. Every book gets onto the same board
/// near the top, then all boards go down by one:
///
///     label         label
///     [     ]  ◄─   [     ]
///     [     ]       [book ]
///     [book ]       [book ]
class m4g01g02_shelfcontroller : public Component {
public:
    void ResetShelfContent();
    void ShowHide(bool show, bool instant = false);
    void ShowHideLabel(bool show) { label->Show(show); }
    void ShowHideLabelGlow(bool show);
    void Beckon(bool on);  // while it waits for a touch
    /// A false move only shows where the child wanted the book to be.
    Task MoveItem(Ref<m4g01g02_shelfitem> item, bool falseMove = false);

    Ref<Object> label;

private:
    void Started() override;
    void FitScreen();
    float BoardsAt() const;
    float SideAt(bool shown) const;
    Task ScrollDownByOneShelf();
    void SpawnNewUnoccupiedShelf();

    Ref<Rectangle> shelfBackground;       // moves with all boards
    Ref<Object> shelfBoardPrefab;         // hidden
    std::vector<std::string> oldBooks;    // pictures of what stands on the boards that no new book comes to
    Ref<Sprite> glow;                     // of the label
    std::vector<Ref<Object>> allShelfes;  // from below
    size_t nextShelf = 0;
    bool isShown = false;
    std::shared_ptr<const SoundClip> sfxScrollDownSound, sfxMoveItem, sfxMoveItemWrong, sfxMoveItemWobble;

    SCENE_VALUES(m4g01g02_shelfcontroller, Component, label, shelfBackground, shelfBoardPrefab, oldBooks, glow,
                 sfxScrollDownSound, sfxMoveItem, sfxMoveItemWrong, sfxMoveItemWobble)
};

/// The library after the storm: two shelves that slide in for the tasks, the book that is to be sorted, and what is
/// broken in the room behind them.
class m4g01g02_ui : public Component {
public:
    Ref<m4g01g02_shelfcontroller> shelfLeft, shelfRight;
    Ref<m4g01g02_shelfitem> currentItem;
    Ref<Object> invitation;  // says what to do while the tutorial waits for a touch

    /// As before the first task, with the shelves out of sight.
    void ResetUi();
    void ShowHideShelfes(bool show, bool instant = false);
    bool shelfesHidden = false;
    void ShowHideLabels(bool show);
    void ResetShelfsToEmtpy();
    void SpawnNewShelfItem(const std::string& word);

    void ShowHideStorm(bool show);
    /// So many spots are whole again.
    void ShowHideDestroyedBackground(int repairedSpots, float seconds);

private:
    void Started() override;
    void FitScreen();
    static float CloseBookScale();

    Ref<m4g01g02_shelfitem> shelfItemPrefab;  // hidden
    Ref<Object> spawnLocation;
    std::vector<Ref<Sprite>> backgroundDestroyed;       // in the order in which they are repaired
    std::vector<Ref<Particles>> particlesRewardRepair;  // likewise
    std::vector<Ref<Particles>> particlesStorm;
    Ref<SoundSource> sfxStorm;
    std::shared_ptr<const SoundClip> sfxShowHideShelfes;
    Ref<Character> cat;  // is glad about what is whole again

    SCENE_VALUES(m4g01g02_ui, Component, shelfLeft, shelfRight, invitation, shelfItemPrefab, spawnLocation,
                 backgroundDestroyed, particlesRewardRepair, particlesStorm, sfxStorm, sfxShowHideShelfes, cat)
};
