#pragma once
#include "engine/interface/press.h"
#include "framework/loops/reading_game.h"
#include "games/reading/shelves/shelves_view.h"

/// The child hears a word and says on which shelf its book belongs:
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
    void OnClickLeftShelf() { Sort(Shelf::Left); }
    void OnClickRightShelf() { Sort(Shelf::Right); }

    /// From the first sound of the word on.
    bool CanBeSorted() const { return isCalledOut || (IsWaitingForInput() && !inTutorial); }
    void Sort(Shelf shelf);

    /// What the child should touch now, or what would be wrong.
    Object* Answer(bool right) const;

    Ref<m4g01g02_ui> ui;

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

    Task CallOut();
    Task AskAgain();
    void StopAsking();
    Task Explain();
    Task DelayedSayItem();
    std::shared_ptr<const SoundClip> SayItem();
    Task DelayedKidResponse(bool happy);
    Task Heard(std::shared_ptr<const SoundClip> clip, float pause = 0);  // which has just begun
    m4g01g02_shelfcontroller& On(Shelf shelf) const { return shelf == Shelf::Left ? *ui->shelfLeft : *ui->shelfRight; }
    void Glow(Shelf shelf);
    void Beckon(bool on);
    static void Rattle(Object& touched);
    std::string Target(Shelf shelf) const;
    Shelf RightShelf() const { return currentItem.itemCategory == Target(Shelf::Left) ? Shelf::Left : Shelf::Right; }
    int ShownLevel() const { return TxsBlockController::instance->CurrentLevel() + 1; }

    M4G01G02Mode mode = M4G01G02Mode::M4G01;
    std::shared_ptr<const SoundClip> ding, sfxRewardMagic;
    std::shared_ptr<const SoundClip> taskStart, taskLevel5Start;

    Shelf lastClickedShelf = Shelf::Left;
    bool isCalledOut = false;                                   // the word, just now
    bool isSortedEarly = false;                                 // meanwhile
    bool inTutorial = false;                                    // a touch of the book leads on
    int repeatItemCount = 0;                                    // in this task
    bool playInstruction = true, playLevel5Instruction = true;  // before the next task
    int rewardCount = 0;                                        // so many spots are repaired

    SCENE_VALUES(m4g01g02, TxGameBase, mode, ui, ding, sfxRewardMagic, OnClickItem, OnClickLeftShelf, OnClickRightShelf)
};

/// Where a new book waits. The child can also pull it to a shelf from there.
class m4g01g02_place : public Component, public PressHandler {
private:
    bool TakesDrag() const override { return game->CanBeSorted(); }
    void DragBegan(const Press&) override;
    void Dragged(const Press& press) override;
    void DragEnded(const Press& press) override;

    Ref<m4g01g02> game;
    Ref<Object> book;
    Vec3 start;

    SCENE_VALUES(m4g01g02_place, Component, game)
};
