/*
 * Fills in a slip about one change of coins, slides no items itself, and lets it fade in and out.
 * Show starts a Close that waits for the reading time, while a tap starts one without delay. Both
 * fades act on the same CanvasGroup, which also decides whether the slip takes presses.
 */
#include "rewards/garden/coin_game_receipt.h"
#include "app/texts/texts.h"
#include "backend/children/subusers.h"
#include "engine/log.h"
#include "framework/numbers/place_values.h"

COMPONENT(CoinGameReceipt)

static constexpr float isRead = 8;  // seconds

void CoinGameReceipt::Show(const CoinGameItem& item, int goldBefore, int goldAfter, bool leftRight) {
    Sound::PlayOnce(audioCoin);
    // A Close still waiting from the receipt before would hide this one too early.
    StopTasks();
    object().Show();
    Need<CanvasGroup>().takesPresses = true;
    Fade(1);

    auto& rectangle = Need<Rectangle>();
    // The same point serves as anchor and pivot, so the slip lies flush with its edge: 0 is left,
    // 1 is right.
    Vec2 edge{leftRight ? 0.0f : 1.0f, 0.5f};
    rectangle.Anchors(edge, edge);
    rectangle.Pivot(edge);
    constexpr float menuTab = 64;
    object().Place({leftRight ? menuTab : 0, 0});

    // An unchanged sum counts as given back.
    bool bought = goldAfter < goldBefore;
    txtDialogueGekauft->Show(bought);
    txtDialogueVerkauft->Show(!bought);
    auto coloured = [](int number) { return TextToInlineTobixGradient(std::to_string(number)); };
    Subuser* child = Subusers::ActiveChild();
    txtDialogueUserName->Words(child ? child->name : "Tom");
    txtDialogueUserCoins->Words(coloured(std::max(0, goldBefore)));
    txtDialogueItemName->Words(TextOf(item.itemName));
    // From 100 to 80 coins this reads 100 - 20 = 80; the sign comes from the direction, so the
    // middle number is never negative.
    txtDialogueCalculation->Words(coloured(goldBefore) + (bought ? " ^4- " : " ^4+ ") +
                                  coloured(std::abs(goldAfter - goldBefore)) + " ^4= " + coloured(goldAfter));
    item.ShowOn(*icon, item.customColor);
    bool fillsPicture = item.itemType != CoinGameItem::Plant;
    icon->object().Scale(fillsPicture ? 0.75f : 1);
    if (fillsPicture) Log("SMALLER");
    Start(Close(isRead));
}

Task CoinGameReceipt::Close(float after) {
    co_await Seconds(after);
    // Before the fade, so that the vanishing slip takes no more presses.
    Need<CanvasGroup>().takesPresses = false;
    co_await Fade(0);
    object().Hide();
}

TweenHandle CoinGameReceipt::Fade(float opacity) {
    auto& group = Need<CanvasGroup>();
    // An unfinished fade would pull the opacity the other way.
    Tweens::Stop(group);
    return Tween(FadeTo(group, opacity), {.time = 0.66f});
}
