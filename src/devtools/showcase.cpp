/*
 * Runs a spoken tour that reveals one thing at each mark of the voice, and lets cards be dragged
 * between places. The voice's trigger sets `mark`, on which Tour waits.
 */
#include "devtools/showcase.h"
#include "app/sound/voice.h"
#include "engine/tweens/tween.h"

COMPONENT(Showcase)
COMPONENT(DragCard)
COMPONENT(DropPlace)

void Showcase::Started() {
    LocalizationManager::OnTrigger.Add(this, [this] { mark.Set(); });
    Tell();
}

void Showcase::Tell() {
    // Otherwise an earlier tour would go on beside the new one, waiting for the same marks.
    StopTasks();
    for (auto& thing : things) thing->Hide();
    Start(Tour());
}

Task Showcase::Tour() {
    guide->Fade("talk");
    LocalizationManager::Play("tx/develop/showcase");
    for (auto thing : things) {
        // Drops a mark that came before this wait, so it can't reveal the next thing early.
        mark.Clear();
        co_await mark;
        thing->Show();
        Tween(ScaleTo(*thing, thing->Scale()).From(0), {.time = 0.5f, .ease = Ease::BackOut});
    }
    co_await Until([] { return !LocalizationManager::IsPlayingOrPaused(); });
    Cheer();
}

void Showcase::Cheer() {
    guide->Play("happy");
    guide->Queue("idle");
}

void DragCard::DragBegan(const Press&) {
    Tweens::Stop(object());
    Tween(ScaleTo(object(), 1.1f), {.time = 0.15f});
}

void DragCard::Dragged(const Press& press) { object().Place({press.place.x, press.place.y, object().Place().z}); }

void DragCard::DragEnded(const Press&) {
    Tween(ScaleTo(object(), 1), {.time = 0.15f});
    Tween(LocalMoveTo(object(), home), {.time = 0.5f, .ease = Ease::BackOut});
}

void DropPlace::Dropped(const Press&, Object& piece) {
    // DragEnded sends the card to `home`, so this has to be set before it runs.
    piece.Need<DragCard>().home = {object().Place().x, object().Place().y, piece.Place().z};
    Tween(PunchScale(object(), {0.1f, 0.1f, 0}), {.time = 0.4f});
}
