/*
 * Counts every round, but judges the level only when the position in the block is back at its
 * start, by the wins of the last block.
 */
#include "framework/older/block_levels.h"
#include "engine/log.h"

COMPONENT(Blockcontroller_orakel)

void Blockcontroller_orakel::AddRound(bool playerCorrect) {
    CountRound(playerCorrect);
    if (m_blockPosition > 1) return;
    int level = m_level(), wins = m_playerWinsLastBlock;
    // With 12 rounds a block, 10.8 is cut to 10 wins for going up and 8.4 to 8 for going down, so
    // only 9 keeps the level.
    if (wins >= int(float(m_blockSize) * 0.9f)) {
        Log("LEVEL UP! ({}->{})", level + 1, level + 2);
        m_level(level + 1);
    } else if (wins <= int(float(m_blockSize) * 0.7f)) {
        if (level == 0) return Log("Already level 1!");
        Log("LEVEL DOWN! ({}->{})", level + 1, level);
        m_level(level - 1);
    }
}
