#pragma once
#include "games/reading/shared/kernel_game.h"
#include "games/reading/treasure_map/treasure_map_view.h"

/// Scene "m4g06". Ä sounds like e, and äu like eu; a relative with a or au tells which it is: "Bäume", "Baum". Captain
/// Pelle's zeppelin flies on from word to word, and after a block it brings a postcard.
class m4g06 : public KernelGame {
public:
    int GetCurrentItemIdInTaskBlock() const { return TxsBlockController::instance->TaskCount(); }
    auto GetCurrentItemWordAudioClip() const { return reading::WordClip(currentItem.itemAudio); }
    auto GetCurrentItemBasewordAudioClip() const { return reading::WordClip(activeWord.relative.Full()); }

private:
    KernelView& View() const override { return *view; }
    reading::kernels::DataSet::Columns ListColumns() const override {
        return reading::kernels::DataSet::Columns::TreasureMap;
    }

    void Created() override;
    Task TutorialSteps() override;
    void ResetTutorialView() override;
    Task PostTutorialSteps() override;
    void GenerateTaskBlock() override;
    Task ShowTask() override;
    Task ShowFeedback() override;
    Cells AddCustomDataForDataSave() override;
    void CheckForCoachingTrigger() override { Coach(Trigger::i_txs_vokalischeableitung); }
    Task ShowRewardSequence() override;

    void TakeExample(const std::string& itemName, const std::string& word, const std::string& baseword);
    Task SolveExample();

    Ref<m4g06_view> view;
    Ref<m4g06_ZeppelinController> zeppelin;

    SCENE_VALUES(m4g06, KernelGame, view, zeppelin)
};
