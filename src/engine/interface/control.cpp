/*
 * Animates a control's face from its press state: Pressed and Released set `held`, and EveryFrame
 * moves the face's scale and opacity towards what that state asks for. Without a face, presses are
 * still tracked but nothing moves.
 */
#include "engine/interface/control.h"
#include <algorithm>
#include <cmath>

void Control::Created() {
    if (!face) face = Part("face");
}

Object* Control::Part(std::string_view name) const {
    Object* part = nullptr;
    VisitTree(object(), Hidden::Included, [&](Object& each) { return each.name == name && (part = &each); });
    return part;
}

void Control::Pressed(const Press& press) {
    held = Works();
    finger = press.pointer;
}

void Control::Released(const Press& press) {
    if (press.pointer == finger) held = false;
}

void Control::Disabled() {
    held = under = false;
    if (face && scale != 1) face->Scale(1);
    scale = 1;
    speed = 0;
}

void Control::EveryFrame() {
    if (!face) return;
    // Groups above can stop the growth under the pointer, but paling follows the control's own
    // `interactable` and waits while a press is held.
    float rest = held ? 0.92f : under && Works() ? 1.03f : 1, paled = interactable || held ? 0 : 1;
    float time = std::min(FrameTime(), 0.1f);

    if (scale != rest || speed != 0) {
        // A spring that swings over a little, in steps small enough to stay calm.
        int steps = std::max(1, int(std::ceil(time * 120)));
        for (int i = 0; i < steps; i++) {
            speed += ((rest - scale) * 900 - speed * 34) * time / steps;
            scale += speed * time / steps;
        }
        // Snapping to rest makes the outer condition false, so a resting face is not scaled again
        // in later frames.
        if (std::abs(scale - rest) < 0.001f && std::abs(speed) < 0.01f) scale = rest, speed = 0;
        face->Scale(scale);
    }
    if (paleness != paled) {
        paleness = paleness < paled ? std::min(paled, paleness + time * 6) : std::max(paled, paleness - time * 6);
        auto* group = face->Get<CanvasGroup>();
        (group ? *group : face->Add<CanvasGroup>()).Opacity(1 - (1 - pale) * paleness);
    }
}
