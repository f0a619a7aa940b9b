#pragma once
#include "engine/scene/component.h"
#include <string>
#include <vector>

/// Numbers from 0 to 9999 as words and as speech: in German for German children, else in English. It speaks through the
/// sound source beside it; clips and their names: `txr/sfx/numbers/numbers.voices`.
class NumToStringAndAudioNew : public Component {
public:
    static std::string GetNumber(int number);  // "einundzwanzig", "twenty-one"; nothing for 0
    static int GetNumberLength(int number) { return int(std::to_string(number).size()); }  // in digits

    /// Begins to speak, in place of what it was saying, and gives the seconds that it takes.
    float PlayNumberAsAudio(int number);
    float PlayCalculationAsAudio(const std::string& calculation);  // "4 + 2 = 6"
    void Stop();
    bool playAudioFinished = true;

private:
    static std::vector<std::string> ClipsOf(int number);
    float Play(const std::vector<std::string>& clips);
    Task Speak(std::vector<std::string> clips);

    SCENE_VALUES(NumToStringAndAudioNew, Component)
};
