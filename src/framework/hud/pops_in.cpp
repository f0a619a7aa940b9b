/*
 * Enabling starts the scale at 0.7 and overshoots before settling at 1.
 */
#include "framework/hud/pops_in.h"
#include "engine/tweens/tween.h"

COMPONENT(PopsIn)

void PopsIn::Enabled() { Tween(ScaleTo(object(), 1).From(0.7f), {.time = 0.35f, .ease = Ease::BackOut}); }
