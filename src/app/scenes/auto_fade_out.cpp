/*
 * Survives scene changes and, once a scene other than "TxStartup" has loaded, stops taking
 * presses, fades out over timeToFade and destroys its own object.
 */
#include "app/scenes/auto_fade_out.h"
#include "engine/interface/canvas.h"
#include "engine/scene/scenes.h"
#include "engine/tweens/tween.h"

COMPONENT(TxAutoFadeOut)

void TxAutoFadeOut::Started() {
    object().KeepAcrossScenes();
    Scenes::Loaded.Add(this, [this](const std::string& scene) {
        if (scene == "TxStartup") return;
        auto& group = Need<CanvasGroup>();
        group.takesPresses = false;
        Tween(FadeTo(group, 0), {.time = timeToFade, .ease = Ease::Linear, .onEnd = [this] { Destroy(&object()); }});
    });
}
