#pragma once
#include "engine/drawing/sprite.h"
#include "engine/sound/sound.h"

/// The task's clock: two bars that burn down towards the hourglass between them. The hourglass tells how much of the
/// game is left.
class Sandclock : public Component {
public:
    Event<> TimesUp;

    void SetTimer(float seconds);  // stops, and forgets that time was up
    void StartTimer() { m_active = true; }
    void StopTimer() { m_active = false; }
    float GetTimer() const { return m_time; }

    void SetTimerBarActive(bool shown);
    void SetHourglassPercent(float percentTimeLeft);

    float m_timeTotal = 10, m_time = 10;  // seconds; m_time is what is left
    bool m_active = false;
    bool m_timeIsOver = false;

private:
    void EveryFrame() override;
    void ShowTime();

    std::vector<Ref<Object>> bars;  // left and right, each with its fill
    std::vector<Ref<Sprite>> fills;
    Ref<Sprite> p_sprite_sandclock;
    std::vector<std::string> m_str_hourglassSpriteNames;  // from empty to full
    std::shared_ptr<const SoundClip> p_audio_timesup;

    SCENE_VALUES(Sandclock, Component, bars, fills, p_sprite_sandclock, m_str_hourglassSpriteNames, p_audio_timesup,
                 m_timeTotal, m_time, m_active, m_timeIsOver)
};
