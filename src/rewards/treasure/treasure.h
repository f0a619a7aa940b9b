#pragma once
#include "engine/animation/character.h"
#include "engine/physics/body.h"
#include "framework/boxes/number_box.h"
#include "framework/buttons/generic_mouse_down_event.h"
#include "rewards/treasure/scroll.h"

/// After each game: the child unlocks the chest, its coins rain into it, and everybody is glad. The coins are the
/// child's already; this only shows them.
///
///     card and key ─ tap ─ the lid opens ─ coins ─ scroll with praise ─ applause ─ next scene
class Treasure2 : public Component {
private:
    void Started() override;
    void Destroyed() override { ResetPhysics(); }
    Task Play();
    Task SceneScript();
    Task ShowKey();
    Task OpenChest();
    Task SpawnCoins();
    void ResetPhysics();
    void FillCard();

    Ref<Sprite> slicedBox;  // the child's card
    Ref<Text> name, coins, day;
    Ref<Object> earned;
    Ref<Text> txtMainCounter;
    Ref<Text> more;          // behind the coins from before: those that fall now
    Ref<boxClass> boxGame1;  // counts, too

    Ref<Object> goChest, lidOutside, lidInside, shine;
    std::string coinTemplate;
    Ref<GenericMouseDownEvent> keyMouseDown;
    Ref<Scroll> scriptScroll;
    std::vector<Ref<Character>> friends;  // they cheer

    std::shared_ptr<const SoundClip> audioBGM, audioUnlock, audioChestOpen, audioApplause;
    std::vector<std::string> praises;  // spoken, without their language ending; the texts have the ids from 227 on

    Signal pressedKey;
    std::optional<Vec2> usualGravity;  // while coins fall

    SCENE_VALUES(Treasure2, Component, slicedBox, name, coins, day, earned, txtMainCounter, more, boxGame1, goChest,
                 lidOutside, lidInside, shine, coinTemplate, keyMouseDown, scriptScroll, friends, audioBGM, audioUnlock,
                 audioChestOpen, audioApplause, praises)
};

/// A coin that falls into the chest, and rests there after a while.
class CoinPhysics : public Component {
private:
    void EveryFrame() override;
    void TriggerEntered(Object& other) override;

    float timeUntilPhysicsEnds = 5;  // seconds
    bool playedPling = false;
    std::vector<std::shared_ptr<const SoundClip>> p_audioclips_coins;

    SCENE_VALUES(CoinPhysics, Component, timeUntilPhysicsEnds, p_audioclips_coins)
};
