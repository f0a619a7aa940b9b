/*
 * Draws the mine: it picks places in the rock for a block, cracks them open one by one, and drops
 * and opens the chests at the end. livingGems holds the indices of places not yet used and
 * selectedGemId the one in play. SelectNext sets that id, and Crack, GetCurrent and DisableCurrent
 * work on it, so it has to come before them. Two endless tasks, begun in Started, keep dust,
 * sparkles and bats going beside the game.
 */
#include "games/reading/gems/gems_view.h"
#include "app/utility.h"
#include "engine/tweens/tween.h"
#include "framework/levels/reading_level_controller.h"
#include "framework/reading/draws.h"
#include "framework/reading/sounds.h"
#include <numeric>

COMPONENT(m4g08_ui)

using reading::AnyOf;

namespace {

constexpr float chestPositions[] = {-100, 0, -230};  // the heights at which they land
constexpr float aboveTheScreen = 1200;
// Indexed by rank, so a rank must lie between 0 and 2. The numbers are indices into chests and
// chestPositions.
const std::vector<int> chestsOfRank[] = {{0}, {1, 2}, {0, 1, 2}};

}  // namespace

void m4g08_ui::Started() {
    GapWordView::Started();
    ControlGems(GemMode::HideGems);
    PutChestsAway();
    Start(AnimateEnvironment());
    Start(AnimateBats());
    // The slot for the instruction must already exist in audioClips, as at() doesn't add one.
    audioClips.at(Instruction) = reading::AdditionalClip("_instruction2");
}

void m4g08_ui::PlaySfx(Sfx sfx) { TxUtility::PlayClipSafe(audioClips.at(sfx)); }

// ---- gems

void m4g08_ui::ControlGems(GemMode mode) {
    switch (mode) {
    case GemMode::SpawnGems: return SpawnGems();
    case GemMode::KillAll: livingGems.clear(); [[fallthrough]];
    case GemMode::HideGems:
        for (auto& place : allGemPositions) place->Hide();
        return;
    case GemMode::SelectNext:
        // When the places run out, new ones are chosen, and SpawnGems hides the old holes on the
        // way.
        if (livingGems.empty()) SpawnGems();
        selectedGemId = AnyOf(livingGems);
        [[fallthrough]];
    case GemMode::Crack: return ShowPlace("", AnyOf(crackTextures));
    case GemMode::GetCurrent:
        PlayEffect(*revealPfx, *allGemPositions[selectedGemId]);
        ShowPlace(AnyOf(holeTextures), AnyOf(gemTextures));
        // A used place leaves the list, so it isn't drawn again in this block, but its hole stays
        // in sight.
        std::erase(livingGems, selectedGemId);
        miner->Play("happy");
        return PlaySfx(Win);
    case GemMode::DisableCurrent:
        PlayEffect(*killPfx, *allGemPositions[selectedGemId]);
        ShowPlace(AnyOf(holeTextures), "");
        std::erase(livingGems, selectedGemId);
        return PlaySfx(Fail);
    }
}

void m4g08_ui::SpawnGems() {
    ControlGems(GemMode::HideGems);
    livingGems.resize(allGemPositions.size());
    // Numbering all places, shuffling and cutting off gives different places without a repeat:
    // with 12 places and 10 tasks, ten of the twelve remain. With fewer places than tasks all are
    // kept, and SelectNext starts over when they are used up.
    std::iota(livingGems.begin(), livingGems.end(), 0);
    Random().Shuffle(livingGems);
    livingGems.resize(std::min<size_t>(livingGems.size(), TxsBlockController::instance->tasksPerBlock));
}

void m4g08_ui::ShowPlace(const std::string& own, const std::string& inner) {
    Object &place = *allGemPositions[selectedGemId], &inside = *place.Child(0);
    place.Need<Sprite>().Show(own);
    // Without a picture of its own the place is left undrawn rather than hidden, since the crack
    // inside it has to be seen.
    place.Need<Sprite>().drawn = !own.empty();
    inside.Need<Sprite>().Show(inner);
    inside.Show(!inner.empty());
    place.Show();
    Tween(ScaleTo(inside, 1).From(0.2f), {.time = 0.4f, .ease = Ease::BackOut});
}

// ---- chests

void m4g08_ui::ControlReward(RewardMode mode, int rank, int chestId) {
    switch (mode) {
    case RewardMode::Show: return DropChests(rank);
    case RewardMode::Open:
        // Picture 0 is the closed chest, so chest 2 opens with picture 3.
        chests.at(chestId)->Show(chestTextures.at(chestId + 1));
        return chests[chestId]->object().GetBelow<Particles>(Hidden::Included)->Restart();
    case RewardMode::Close:
        for (auto& chest : chests) chest->Show(chestTextures.at(0));
        return;
    case RewardMode::Hide:
        // The panel slides far to the right; PutChestsAway then hides it, brings it back to the
        // middle and closes the chests for the next reward.
        Tween(LocalMoveXTo(*panelReward, 5000),
              {.time = 1, .ease = {Ease::BackIn, 0.7f}, .onEnd = [this] { PutChestsAway(); }});
        return;
    }
}

void m4g08_ui::DropChests(int rank) {
    for (int id : chestsOfRank[rank]) {
        Object& chest = chests.at(id)->object();
        chest.Show();
        // Each chest has its own delay and speed, so they land one by one rather than together.
        Tween(LocalMoveYTo(chest, chestPositions[id]).From(aboveTheScreen),
              {.time = Random().Float(1, 1.5f), .delay = Random().Float(), .ease = Ease::BounceOut});
    }
    PlaySfx(RewardChests);
    panelReward->Show();
    for (auto* sparks : panelReward->AllBelow<Particles>()) sparks->Stop();  // until their chest opens
    miner->Play("happy");
}

void m4g08_ui::PutChestsAway() {
    panelReward->Hide();
    panelReward->Place({0, panelReward->Place().y, 0});
    ControlReward(RewardMode::Close);
    for (auto& chest : chests) chest->object().Hide();
}

// ---- what lives in the mine

Task m4g08_ui::AnimateEnvironment() {
    while (true) {
        // Dust and sparkles are decided separately, so a round may bring both, one or none.
        if (Random().Float() > 0.5f) AnyOf(dustPfx)->Restart();
        if (Random().Float() > 0.5f) AnyOf(sparklePfx)->Restart();
        co_await Seconds(Random().Inclusive(3, 7));
    }
}

Task m4g08_ui::AnimateBats() {
    while (true) {
        AnyOf(batPfx)->Restart();
        co_await Seconds(Random().Inclusive(10, 29));
    }
}
