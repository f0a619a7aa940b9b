#pragma once
#include "engine/animation/character.h"
#include "engine/animation/particles.h"
#include "engine/interface/layout.h"
#include "engine/sound/sound.h"
#include "framework/reading/draws.h"
#include "games/reading/runes/word_slot.h"

/// The temple's wall with a field of words, the runes below it, and Kamila's bags.
///
///       Pferd [   ] [       ]      Auge [   ] [       ]          tops
///                  Bad [   ] [       ]
///
///       (e) (n) (e)      (Wanne) (Schwanz) (Blick)               bottomsLeft, bottomsRight
class m4g18UI : public Component {
public:
    /// What slots and runes know of the word that is being built.
    struct Selection {
        Ref<WordSlot> clickedTopItem;               // chosen by the first rune that goes there
        std::vector<Ref<Rune>> clickedBottomItems;  // held or landed; a wrong one until it is back
        bool waitingToSet = false;                  // no other rune can be picked up
        bool wasIncorrect = false;                  // the solution has completed the word
        std::vector<std::string> lastClickedResponse;

        Rune* Held(bool connectingLetter) const;
    } selection;
    void ResetSelections();  // also ends what is under way

    // ---- the field
    void SetupGameField(std::vector<TaskItem> items);
    void HideAllFields();
    void InputEnabled(bool enabled) { gameCanvas->interactable = enabled; }  // not while a rune flies
    void TakeTouches(bool takes) { gameCanvas->takesPresses = takes; }       // only in a task
    bool WaitsForChild() const { return gameCanvas->interactable && gameCanvas->takesPresses; }
    std::vector<Ref<WordSlot>> OpenWords() const;
    Rune* SecondPartOf(const WordSlot& word) const;  // none once it has landed
    Rune* ConnectingLetterOf(const WordSlot& word) const;

    // ---- judging the selected word
    bool IsLeftWordPartCorrect() const;
    bool IsRightWordPartCorrect() const;
    bool IsLastWordAnswerCorrect() const;
    bool AWordWasFinished();  // since it was last asked
    void ShowSolution() { Start(ShowSolutionRoutine()); }
    Event<> SolutionBegins;
    Task ShowFeedback();

    // ---- for the tutorial
    enum class CursorMode { PointAtScreen, ClickLoop, ClickOnce, Hide, MoveToWord, MoveToRune };
    void ControlCursor(CursorMode mode, const std::string& targetWord = {});
    void ShowWordsOnRunesForTutorial(bool visible);
    void TutorialClickOnRune(const std::string& text);
    void TutorialClickOnTop(const std::string& firstPart);

    // ---- bags and reward
    enum class RunebagMode { InstantOffscreen, ShowLayingBag, HideLayingBag, ShowTopBag, HideTopBag, DropRunes };
    Task ControlRuneBag(RunebagMode mode);
    Task ShowReward();

    enum Sfx {
        RunePickup,
        RuneMove,
        RuneMoveBack,
        RuneDrop,
        RuneWrong,
        WordReveal,
        Swoosh,
        DropRunesFromBag,
        RewardMagic
    };
    void PlaySfx(Sfx sfx, float volume = 1);

private:
    void Created() override;
    std::vector<Ref<Rune>> Runes() const;
    Rune& RuneWith(const std::string& text) const;
    Task ShowSolutionRoutine();
    Task FlyIn(Ref<Rune> rune, Ref<Object> slot);
    Task DropRunes();
    void RefillBag();

    Ref<CanvasGroup> gameCanvas;
    std::vector<Ref<WordSlot>> tops;
    std::vector<Ref<Rune>> bottomsLeft, bottomsRight;  // connecting letters and second parts; one of each for a slot
    Ref<Layout> flowLayoutLeft, flowLayoutRight;
    Vec2 singleWordLayoutPos{0, 0}, singleWordLayoutSize{2150, 365};  // of the second parts' row, …
    Vec2 dualWordLayoutPos{355, 0}, dualWordLayoutSize{1530, 365};    // … and beside connecting letters

    Ref<Object> buttonPlayerStartPosition;  // where the hand asks for a tap
    Ref<Object> runeBagOne, runeBagTwo;     // one lies, the other is emptied from above
    std::vector<Ref<Object>> runesInBag;
    Ref<CanvasGroup> rewardPanel;
    Ref<Object> rewardRing;
    Ref<Particles> rewardPfx;
    Ref<Character> rewardCharacter;
    std::vector<std::string> rewardCharacters;                 // "oskar" is a figure, and says "m4g18_oskar"
    std::vector<std::shared_ptr<const SoundClip>> audioClips;  // by `Sfx`

    bool isDualWord = false;  // the field has connecting letters
    int wordsFinished = 0;
    std::vector<Vec3> runesInBagInitialPositions;
    reading::Bag<std::string> unusedCharacters;

    SCENE_VALUES(m4g18UI, Component, gameCanvas, tops, bottomsLeft, bottomsRight, flowLayoutLeft, flowLayoutRight,
                 buttonPlayerStartPosition, runeBagOne, runeBagTwo, runesInBag, rewardPanel, rewardRing, rewardPfx,
                 rewardCharacter, rewardCharacters, audioClips, ControlRuneBag, ShowReward)
};
BOOST_DESCRIBE_ENUM(m4g18UI::RunebagMode, InstantOffscreen, ShowLayingBag, HideLayingBag, ShowTopBag, HideTopBag,
                    DropRunes)
