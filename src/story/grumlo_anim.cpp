#include "story/grumlo_anim.h"
#include "engine/input/input.h"

COMPONENT(grumlo_anim)

// Of several keys the last one in the table wins. Most go over softly from the clip before.
static constexpr struct {
    Key key;
    const char* clip;
    bool softly = true;
} clips[] = {
    {Key::W, "dragon_sleep_idle", false},
    {Key::Q, "dragon_sleep_amulett_idle", false},
    {Key::E, "dragon_angry_idle"},
    {Key::L, "dragon_fly_talk"},
    {Key::K, "dragon_fly_idle"},
    {Key::P, "dragon_angry_scream2"},
    {Key::O, "dragon_angry_scream"},
    {Key::I, "dragon_normal_idle"},
    {Key::U, "dragon_angry_idle2"},
    {Key::Z, "dragon_angry_talk"},
    {Key::T, "dragon_bow"},
    {Key::R, "dragon_bow_idle"},
    {Key::J, "dragon_weak_idle"},
    {Key::H, "dragon_weak_talk"},
};

void grumlo_anim::EveryFrame() {
    for (auto& each : clips) {
        if (!Input::WentDown(each.key)) continue;
        if (each.softly) grumlo_Anim_Data->Fade(each.clip);
        else grumlo_Anim_Data->Play(each.clip);
    }
}
