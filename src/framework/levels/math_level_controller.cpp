/*
 * Moves the level of a math game by the latest ten answers. AddRound is the entry: it fills the
 * window, has JudgeRounds raise or lower the level once ten are there, and then counts the answer
 * in its block, which has no influence on the level. Levels run from 0 here; levelModifier is
 * subtracted on loading and added on storing, so the two must stay in step.
 */
#include "framework/levels/math_level_controller.h"
#include "app/settings/build_settings.h"
#include "backend/transport/client.h"
#include "engine/log.h"
#include "engine/scene/scenes.h"
#include "flow/game_catalogue.h"
#include "framework/hud/ui_control.h"

COMPONENT(Blockcontroller)

namespace {

constexpr int roundsToCheck = 10;

int lastLevelSet = 1;  // as it is stored: takes the level to the next scene while nobody is signed in

}  // namespace

void Blockcontroller::Created() {
    game = TxGames::GetCurrentSceneGameDefinition(TxGames::txrGames);
    m_maxLevel = (game ? game->maxLevel : levels) - 1;
    levelModifier = TxGameModuleManager::gameModule() == VelmorSettings::GameModule::Ravolin ? 1 : 0;
    int stored = lastLevelSet;
    if (TarnukAPI::Instance().LoggedIn())
        stored = game && !TarnukAPI::Instance().isParentDemo ? game->GetLevelForUser() : 1;
    // Guards only the lower end: a stored 0 with a modifier of 1 would give -1. A level above
    // m_maxLevel is cut, and stored again, when m_level() is first read.
    _level = std::max(stored - levelModifier, 0);
}

int Blockcontroller::m_level() {
    if (_level > m_maxLevel) {
        _level = m_maxLevel;
        StoreLevel();
    }
    return _level;
}

void Blockcontroller::m_level(int level) {
    _level = std::clamp(level, 0, m_maxLevel);
    lastLevelSet = _level + levelModifier;
    StoreLevel();
}

void Blockcontroller::StoreLevel() {
    if (game && TarnukAPI::Instance().LoggedIn()) game->SetLevelForUser(_level + levelModifier);
}

void Blockcontroller::AddRound(bool playerCorrect) {
    rounds.Add(playerCorrect, roundsToCheck);
    if (rounds.Count() == roundsToCheck) JudgeRounds();
    CountRound(playerCorrect);
}

void Blockcontroller::JudgeRounds() {
    int right = rounds.Right();
    Log("You got {} right in the last {} tasks and therefore ...", right, roundsToCheck);
    if (right == 7) {
        Log(" ... nothing happens.");  // and the next answer is judged with the nine before it
        return;
    }
    // Ten new answers are needed for the next verdict, or one bad series would lower the level
    // again with the very next answer.
    rounds.Clear();
    if (right < 7) {
        SubLevel();
        Log(" ... you level down! :(");
    } else {
        AddLevel();
        // The gem is given at the top level too, where AddLevel changes nothing.
        if (auto* hud = Scenes::First<UIControl>()) hud->p_gems(hud->p_gems() + 1);
        Log(" ... you level up! :)");
    }
}

void Blockcontroller::CountRound(bool playerCorrect) {
    m_playerWinsThisBlock += playerCorrect;
    // With blocks of 3 the position goes 1, 2, 3; the third answer makes it 4, which ends the
    // block.
    if (++m_blockPosition <= m_blockSize) return;
    Log("Block end. You got {} % correct", 100.f * m_playerWinsThisBlock / m_blockSize);
    m_playerWinsLastBlock = std::exchange(m_playerWinsThisBlock, 0);
    m_blockPosition = 1;
    m_blockCounter++;
}

void Blockcontroller::SubLevel() {
    int level = m_level();
    if (level == 0) {
        Log("Already level 1! Not decreasing it :)");
        return;
    }
    Log("LEVEL DOWN! ({}->{})", level + 1, level);
    m_level(level - 1);
}

void Blockcontroller::AddLevel() {
    int level = m_level();
    if (level == m_maxLevel) {
        Log("Already max level! Not increasing it :)");
        return;
    }
    Log("LEVEL UP! ({}->{})", level + 1, level + 2);
    m_level(level + 1);
}
