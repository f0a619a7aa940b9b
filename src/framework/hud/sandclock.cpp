/*
 * Counts seconds down while active, and shows the rest every frame as the length and colour of the
 * bars. Setting a time does not start it. The hourglass is independent of this countdown and
 * changes only when a percentage is passed in.
 */
#include "framework/hud/sandclock.h"
#include <algorithm>

COMPONENT(Sandclock)

void Sandclock::SetTimer(float seconds) {
    m_active = m_timeIsOver = false;
    m_timeTotal = m_time = seconds;
}

void Sandclock::EveryFrame() {
    if (m_active && (m_time -= FrameTime()) <= 0) {
        Sound::PlayOnce(p_audio_timesup, 0.8f);
        TimesUp.Raise();
        m_time = 0;
        m_active = false;
        m_timeIsOver = true;
    }
    ShowTime();
}

void Sandclock::ShowTime() {
    // Green for the first third, then yellow, in the end red.
    constexpr Colour green = Colour::Bytes(0x8F, 0xCB, 0x54), yellow = Colour::Bytes(0xFF, 0xCB, 0x47);
    constexpr Colour red = Colour::Bytes(0xE8, 0x5A, 0x3F);
    auto between = [](Colour a, Colour b, float part) {
        return Colour(std::lerp(a.r, b.r, part), std::lerp(a.g, b.g, part), std::lerp(a.b, b.b, part));
    };
    // A total of 0 shows full bars instead of dividing by it.
    float left = m_timeTotal > 0 ? std::clamp(m_time / m_timeTotal, 0.0f, 1.0f) : 1;
    // Runs from 0 to 3. With 4 of 10 seconds left it is 1.8, which is (1.8 - 1) / 2 = 0.4 of the
    // way from yellow to red.
    float gone = (1 - left) * 3;
    for (auto& fill : fills) {
        fill->Fill(left);
        fill->ColourOf(gone < 1 ? between(green, yellow, gone) : between(yellow, red, (gone - 1) / 2));
    }
}

void Sandclock::SetTimerBarActive(bool shown) {
    for (auto& bar : bars) bar->Show(shown);
}

void Sandclock::SetHourglassPercent(float percentTimeLeft) {
    int pictures = int(m_str_hourglassSpriteNames.size());
    // With ten pictures, 42 percent gives 42 / 10 + 1, so picture 5; 72 percent gives 8, which the
    // next line turns into 5 as well.
    int which = int(percentTimeLeft / (100.0f / pictures) + 1);
    if (which >= 6 && which <= 9) which = 5;
    if (int(percentTimeLeft) == 100) which = pictures - 1;
    if (int(percentTimeLeft) < 5) which = 0;
    p_sprite_sandclock->Show(m_str_hourglassSpriteNames[std::clamp(which, 0, pictures - 1)]);
}
