#pragma once
#include "engine/animation/character.h"
#include "engine/drawing/text.h"
#include "engine/interface/widgets.h"
#include "engine/sound/sound.h"
#include "games/reading/shared/universe.h"

/// The night sky of the star signs.
///
///         (lamp)   (lamp)   (lamp)           ★     The frame hangs from above: three slots, or the whole word.
///       [  ge   ][  les  ][       ]          ★     At the side the bar of the stars that were collected in this block.
///                                            ☆
///         ge ★───────★ les        ★ en       ☆     Connectors follow the finger from star to star.
class m4g19_ui : public Component {
public:
    static constexpr int parts = 3;  // prefix, stem, suffix
    using Parts = std::array<std::string, parts>;
    using Places = std::array<Vec2, parts>;
    using Flags = std::array<bool, parts>;

    // ---- a word
    /// An empty part has no star. Without places they are drawn.
    void InitializeStars(const Parts& wordParts, const std::string& word, bool showLabels,
                         std::optional<Places> places = {});
    void Reset();
    void MarkErrors();
    void ShowFeedback(bool right);  // a right answer adds a star to the bar
    Object& Star(int index) const { return stars.at(index)->object(); }
    Object& FieldCentre() const { return starFieldBoundaries->object(); }

    // ---- the frame
    void ToggleFrameTop(bool visible, bool animate);
    void SlideFrame(bool in) { ToggleFrameTop(in, true); }
    void ToggleFrameTopButton(bool works);
    Object& Hook() const { return *hook; }  // from which it hangs, also while it is away
    bool frameTopActive = false;            // shown, or on its way in
    void SetFrameText(std::initializer_list<int> shownParts);
    void SetFrameSolutionText(const std::string& solution);  // in the place of the slots
    void HideFrameSolutionText() { ShowSlots(true); }
    void ToggleLamps(Flags lit);
    void ToggleStartLight();
    void ToggleGlow(Flags lit);
    void ToggleDarkFields();  // over the slots that the word does not use; without a word over none
    void ToggleFullscreenButton(bool shown) { fullscreenButton->Show(shown); }

    // ---- connectors
    void ConnectStarToFrame(Flags connected);  // each to its own slot
    /// A star is reached: the open connector ends there, its label fills that slot, and the next connector begins.
    void SetConnectorStart(int slot, int star);
    void ClearConnection(bool lightStartLamp);
    int currentConnector = -1;               // the one whose end is free
    bool animateConnection = true;           // that end follows the finger, …
    bool animateConnectionTutorial = false;  // … or the tutorial's hand

    // ---- the drag; one at a time
    bool userInputEnabled = false;  // one may begin
    Event<> Answered;               // it has ended with as many stars as the word has parts
    void PointerDown(int star, int pointer);
    void PointerEntered(int star);
    void PointerUp(int pointer);
    void CancelDrag();  // whichever finger it is
    void EndSelection();
    void ClearSelection() { selection.clear(); }
    Parts GetSelection() const;  // the labels, in the order in which they were reached
    std::string GetWord() const;
    std::optional<Vec2> DragPixels() const;  // where the finger is, during a drag

    // ---- rewards
    int StarsCollected() const { return starsCollected; }
    void CollectStar();
    void ResetStarsCollected();
    void ToggleZodiacSign(bool show);
    void StarTravel();

    enum Sfx { Dock, Wrong, StarSign, BonusStar, Swoosh };
    void PlaySfx(Sfx sfx);

    /// An animal of the story, and where the stars of the bar go to draw it.
    struct ZodiacSign {
        std::string figure;
        std::vector<Vec2> positions;
    };

private:
    void Created() override;
    void EveryFrame() override;
    Places DrawPlaces() const;
    void DrawConnector(int index, Vec2 from, Vec2 to);
    void ShowSlots(bool shown);
    bool IsInWord(int part) const { return part >= wordPartsStart && part <= wordPartsEnd; }
    void Select(int star);
    void UpdateStarsCollected();
    void ShowZodiacSign();

    Ref<Rectangle> starField;
    Ref<Rectangle> starFieldBoundaries;  // the stars lie on the ellipse that fills it
    std::vector<Ref<Rectangle>> stars, connectors;
    std::vector<Ref<Text>> starTexts;
    std::vector<Ref<Object>> starGlow;

    Ref<Rectangle> frameTop;
    Ref<Object> hook;
    Ref<Button> frameTopButton;
    Ref<Object> ear;  // while that works
    std::vector<Ref<Object>> field, darkFields, lamps;
    std::vector<Ref<Object>> tfield;  // where connectors meet the frame
    std::vector<Ref<Text>> fieldText;
    Ref<Text> wordText;
    Ref<Object> fullscreenButton;

    std::vector<Ref<Sprite>> barStars;                 // each with its particles as a child
    std::vector<std::vector<ZodiacSign>> zodiacSigns;  // for one star, for two, …
    Ref<CanvasGroup> signPicture;
    Ref<Universe> universe;
    std::vector<std::shared_ptr<const SoundClip>> audioClips;  // by `Sfx`

    Parts currentItemWordParts;
    int wordPartsStart = -1, wordPartsEnd = -1;
    Vec2 lastPosition;  // where the open connector begins
    std::vector<int> selection;
    std::optional<int> currentPointerId;  // during a drag
    int starsCollected = 0, lastZodiacSign = 0;

    SCENE_VALUES(m4g19_ui, Component, starField, starFieldBoundaries, stars, connectors, starTexts, starGlow, frameTop,
                 hook, frameTopButton, ear, field, darkFields, lamps, tfield, fieldText, wordText, fullscreenButton,
                 barStars, zodiacSigns, signPicture, universe, audioClips, SlideFrame, ToggleFrameTopButton,
                 CollectStar, ResetStarsCollected, ToggleZodiacSign)
};
BOOST_DESCRIBE_STRUCT(m4g19_ui::ZodiacSign, (), (figure, positions))

/// On each star: tells the view what the finger does there.
class m4g19_drag : public Component, public PressHandler {
    bool FillsRectangle() const override { return true; }
    void Pressed(const Press& press) override { uiController->PointerDown(part, press.pointer); }
    void PointerEntered(const Press&) override { uiController->PointerEntered(part); }
    void Released(const Press& press) override { uiController->PointerUp(press.pointer); }
    void Cancelled() override { uiController->CancelDrag(); }

    Ref<m4g19_ui> uiController;
    int part = 0;

    SCENE_VALUES(m4g19_drag, Component, uiController, part)
};
