#pragma once
#include "engine/animation/character.h"
#include "games/reading/shared/gap_word_view.h"

/// The mine: places in the rock that crack open, one for each task, and the chests at the end of a block.
class m4g08_ui : public GapWordView {
public:
    enum class GemMode {
        SpawnGems,  // chooses the places of a block; nothing is seen yet
        HideGems,
        SelectNext,  // and cracks it; chooses new places when none is left
        Crack,
        GetCurrent,      // a gem comes out
        DisableCurrent,  // a hole stays
        KillAll,
    };
    void ControlGems(GemMode mode);

    enum class RewardMode { Show, Hide, Open, Close };
    void ControlReward(RewardMode mode, int rank = 0, int chestId = 0);  // rank 0 is one chest, rank 2 three

    enum Sfx { Win, Fail, Instruction, RewardChests };
    void PlaySfx(Sfx sfx);

private:
    void Started() override;
    void SpawnGems();
    /// The selected place shows these; "" for none.
    void ShowPlace(const std::string& own, const std::string& inner);
    void DropChests(int rank);
    void PutChestsAway();
    Task AnimateEnvironment();
    Task AnimateBats();

    std::vector<std::shared_ptr<const SoundClip>> audioClips;  // by `Sfx`; the instruction is the child's language's
    std::vector<Ref<Object>> allGemPositions;                  // each with a picture, and a child for crack or gem
    std::vector<std::string> gemTextures, holeTextures, crackTextures;
    Ref<Object> panelReward;
    std::vector<Ref<Sprite>> chests;
    std::vector<std::string> chestTextures;  // closed, then each chest open
    Ref<Particles> revealPfx, killPfx;       // hidden, to be copied
    std::vector<Ref<Particles>> dustPfx, sparklePfx, batPfx;
    Ref<Character> miner;

    std::vector<int> livingGems;  // the places of this block that are still to come
    int selectedGemId = 0;

    SCENE_VALUES(m4g08_ui, GapWordView, audioClips, allGemPositions, gemTextures, holeTextures, crackTextures,
                 panelReward, chests, chestTextures, revealPfx, killPfx, dustPfx, sparklePfx, batPfx, miner)
};
