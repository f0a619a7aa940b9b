#pragma once
#include "engine/scene/pool.h"
#include "engine/sound/sound.h"
#include "framework/keyboards/stone_keyboard.h"

/// The reward after a block. A chest falls, a key for each right answer circles around it, they all fly in, and coins
/// burst out. The keyboard makes room meanwhile.
class KeyChest : public Component {
public:
    void ChestSpawn(int keys);
    /// Without coins it only shakes.
    void ChestOpen(int coins, bool plusRuby) { opening = Start(coins > 0 ? ChestCoins(coins, plusRuby) : ChestBuzz()); }
    Task ChestKill();
    bool IsOut() const { return bool(m_spawnedChest); }

private:
    void LateFrame() override;
    Task SpawnKeys(int num);
    Task PlaySpawnDelayed();
    Task ChestCoins(int coins, bool plusRuby);
    Task ChestBuzz();
    Task Spill(int coins, bool plusRuby);
    Task FlyRuby();
    void ShowLid(bool open);

    TaskHandle opening;
    Loan m_spawnedChest;
    Ref<Object> m_keyParent;  // the ring
    std::vector<Loan> m_keys;
    bool m_moveInwards = false;  // until then the keys stay upright

    // Seconds: the keys fly in, then the lock is heard, the lid springs open, and the coins come.
    float keysFly = 2, lidAfter = 0, coinsAfter = 1;
    float vanishesAfter = 0;
    Ref<StoneKeyboard> p_script_keyboard;
    std::shared_ptr<const SoundClip> p_audio_chestFall, p_audio_chestOpen, p_audio_chestCoins, p_audio_chestShake,
        p_audio_chestVanish, p_audio_keySpawn, p_audio_keyRotate;

    SCENE_VALUES(KeyChest, Component, keysFly, lidAfter, coinsAfter, vanishesAfter, p_script_keyboard,
                 p_audio_chestFall, p_audio_chestOpen, p_audio_chestCoins, p_audio_chestShake, p_audio_chestVanish,
                 p_audio_keySpawn, p_audio_keyRotate)
};
