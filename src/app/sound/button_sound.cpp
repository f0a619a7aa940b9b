/*
 * Plays a click with a slightly random pitch, between 0.85 and 1.15, and lets it outlast both a
 * stopped clock and a change of scene.
 */
#include "app/sound/button_sound.h"
#include "app/resources/resource.h"
#include "engine/interface/control.h"
#include "engine/random.h"

COMPONENT(TxUniversalButtonSound)

void TxUniversalButtonSound::OnPointerUp() {
    constexpr float pitchVariation = 0.15f;
    if (auto* control = Get<Control>(); control && !control->Works()) return;
    auto clip = customClickSound ? customClickSound : TxResource::Load<SoundClip>("tx/sfx/shared_click");
    SoundSource* click = Sound::PlayOnce(clip, 1, 1 + Random().Float(-pitchVariation, pitchVariation));
    // No source means that there is nothing to set up.
    if (!click) return;
    click->object().RunWithoutTimeScale();
    click->object().KeepAcrossScenes();
}
