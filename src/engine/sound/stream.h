#pragma once
#include "engine/assets/assets.h"
#include <sndfile.h>

/// Reads a clip piece by piece while it plays; a minute of speech never has to be decoded at once.
class SoundStream {
public:
    explicit SoundStream(const SoundClip& clip);
    ~SoundStream();
    SoundStream(const SoundStream&) = delete;
    SoundStream& operator=(const SoundStream&) = delete;

    bool IsOpen() const { return file; }
    int Rate() const { return info.samplerate; }
    int Channels() const { return info.channels; }
    sf_count_t Place() const { return place; }
    bool IsOver() const { return place >= info.frames; }
    void Seek(sf_count_t frame);
    /// Up to `frames` frames, fewer at the end.
    std::vector<float> Read(sf_count_t frames);

private:
    std::shared_ptr<const std::string> bytes;
    SNDFILE* file = nullptr;
    SF_INFO info{};
    sf_count_t place = 0, at = 0;  // of the reader, in frames; in the bytes
};
