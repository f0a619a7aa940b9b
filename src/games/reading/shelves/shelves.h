#pragma once
#include "framework/loops/reading_game.h"
#include "games/reading/shelves/shelves_view.h"

/// Scenes "m4g01" and "m4g02". The child hears a word and says on which shelf its book belongs:
///
///     mode      left                                      right
///     M4G01     "ie": a long i, as in "Riese"             "i": a short one, as in "Riss"
///     M4G02     "st" and "sp", as in "Spiel"              "sch", as in "Schaf"
///
/// Each full block repairs something of what the storm has broken in the library.
class m4g01g02 : public TxGameBase {
public:
    enum class Shelf { Left, Right };

    void OnClickItem();  // says the word once more
    void OnClickLeftShelf() { OnClickShelf(Shelf::Left); }
    void OnClickRightShelf() { OnClickShelf(Shelf::Right); }

    Object& Book() const { return ui->currentItem->object(); }
    /// Where the book belongs, or where it doesn't.
    Object& ShelfFor(bool right) const;

private:
    void Created() override;
    Task TutorialSteps() override;
    void ResetTutorialView() override;
    void GenerateTaskBlock() override;
    Task ShowTask() override;
    AnalyzedResponse AnalyzePlayerResponse() override;
    Task ShowFeedback() override;
    Cells AddCustomDataForDataSave() override;
    void CheckForCoachingTrigger() override;
    Task ResetTaskView() override;
    Task ShowRewardSequence() override;

    void OnClickShelf(Shelf shelf);
    Task DelayedSayItem();
    Task DelayedKidResponse(bool happy);
    m4g01g02_shelfcontroller& On(Shelf shelf) const { return shelf == Shelf::Left ? *ui->shelfLeft : *ui->shelfRight; }
    void Glow(Shelf shelf);
    void Beckon(bool on);
    std::string Target(Shelf shelf) const;
    Shelf RightShelf() const { return currentItem.itemCategory == Target(Shelf::Left) ? Shelf::Left : Shelf::Right; }

    M4G01G02Mode mode = M4G01G02Mode::M4G01;
    Ref<m4g01g02_ui> ui;
    std::shared_ptr<const SoundClip> ding, sfxRewardMagic;
    std::shared_ptr<const SoundClip> taskStart, taskLevel5Start;

    Shelf lastClickedShelf = Shelf::Left;
    bool inTutorial = false;                                    // a touch of the book leads on
    bool playInstruction = true, playLevel5Instruction = true;  // before the next task
    int rewardCount = 0;                                        // so many spots are repaired

    SCENE_VALUES(m4g01g02, TxGameBase, mode, ui, ding, sfxRewardMagic, OnClickItem, OnClickLeftShelf, OnClickRightShelf)
};
