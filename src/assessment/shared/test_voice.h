#pragma once
#include <string>

class SoundSource;

/// The spoken clips of the math assessment, by their names in "txr/test/". A missing one is logged and lasts no time:
/// no test hangs on it, and no result is lost.
namespace assessment::voice {

enum Channel { instructions, feedback };

void Play(const std::string& name, Channel channel = instructions, float delay = 0);
/// Outside the channels: answers count while it is heard.
SoundSource* PlayAside(const std::string& name);
float Length(const std::string& name);

}  // namespace assessment::voice
