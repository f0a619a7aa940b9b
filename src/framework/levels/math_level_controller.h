#pragma once
#include "engine/scene/component.h"
#include "framework/levels/answer_window.h"

struct TxGamesDefinition;

/// The level of a math game, one in each of their scenes. The latest ten answers decide: with fewer than seven right it
/// falls, with eight or more it rises, and the child gets a gem.
class Blockcontroller : public Component {
public:
    /// Once for every answered task.
    void AddRound(bool playerCorrect);

    /// From 0. What is set is kept within the game's levels and stored for the child.
    int m_level();
    void m_level(int level);

    int m_blockSize = 1;      // tasks in a block
    int m_blockPosition = 1;  // of the next task in its block
    int m_blockCounter = 1;   // blocks, the running one included
    int m_playerWinsThisBlock = 0, m_playerWinsLastBlock = 0;

protected:
    void CountRound(bool playerCorrect);  // in its block

private:
    void Created() override;
    void JudgeRounds();
    void SubLevel();
    void AddLevel();
    void StoreLevel();

    const TxGamesDefinition* game = nullptr;
    int levels = 1;         // of a scene that the catalogue does not have
    int m_maxLevel = 0;     // the top one, from 0
    int levelModifier = 0;  // a level is stored as so much more
    int _level = 0;
    AnswerWindow rounds;

    SCENE_VALUES(Blockcontroller, Component, m_blockSize, levels)
};
