#pragma once
#include "engine/scene/pool.h"
#include "engine/sound/sound.h"

/// The chest on the sea floor, on which food heaps up, and the fish that comes for it.
class FishFeeding : public Component {
public:
    int Crumbs() const { return int(food.size()); }
    Task SpawnFoodToChest(Vec2 from);  // a crumb flies onto the heap
    Task FeedFishAllTheFoods();

private:
    std::vector<Loan> food;
    Ref<Object> m_go_foodTarget;  // the chest
    std::shared_ptr<const SoundClip> p_audio_munch, p_audio_foodMove, p_audio_foodSpawn, p_audio_fischswim;

    SCENE_VALUES(FishFeeding, Component, m_go_foodTarget, p_audio_munch, p_audio_foodMove, p_audio_foodSpawn,
                 p_audio_fischswim)
};
