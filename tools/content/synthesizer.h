/// Plays a score with a handful of soft instruments.
#pragma once

#include "audio.h"
#include "score.h"

constexpr int soundRate = 44100;

struct Stereo {
    Samples left, right;  // `right` is empty for one channel
};

/// Throws a Fault for an unknown instrument. The end of a loop joins its beginning: what still sounds there is heard
/// at the start.
Stereo Play(const Score& score, const fs::path& file);
