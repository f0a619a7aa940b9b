#pragma once
#include "engine/drawing/text.h"
#include "engine/interface/canvas.h"
#include "engine/interface/press.h"
#include "engine/sound/sound.h"
#include "engine/tweens/tween.h"
#include "rewards/garden/coin_game_item.h"

/// Tells what a purchase cost, or what came back for something that was given away, for some seconds or until the
/// child taps it.
class CoinGameReceipt : public Component, public PressHandler {
public:
    /// `leftRight`: the item stands on the right, so this comes from the left.
    void Show(const CoinGameItem& item, int goldBefore, int goldAfter, bool leftRight);

private:
    void Clicked(const Press&) override { Start(Close()); }
    Task Close(float after = 0);
    TweenHandle Fade(float opacity);

    Ref<Character> icon;
    Ref<Text> txtDialogueUserName, txtDialogueUserCoins, txtDialogueItemName, txtDialogueCalculation;
    Ref<Object> txtDialogueGekauft, txtDialogueVerkauft;  // bought; given back
    std::shared_ptr<const SoundClip> audioCoin;

    SCENE_VALUES(CoinGameReceipt, Component, icon, txtDialogueUserName, txtDialogueUserCoins, txtDialogueItemName,
                 txtDialogueCalculation, txtDialogueGekauft, txtDialogueVerkauft, audioCoin)
};
