/*
 * Decodes a sound clip piece by piece with libsndfile, out of the file's bytes in memory. The
 * constructor gets these bytes, shared with other streams of the same clip file, and opens the
 * decoder on callbacks that receive the stream itself. Seek and Read need an open stream and keep
 * `place` in step with the decoder.
 */
#include "engine/sound/stream.h"
#include "engine/log.h"
#include <algorithm>
#include <cstring>
#include <map>

namespace {

/// The file of a clip as it is, read once for all who play it now.
std::shared_ptr<const std::string> BytesOf(const SoundClip& clip) {
    static std::map<std::string, std::weak_ptr<const std::string>> files;
    // Only weak references are kept, so the bytes go with the last stream that uses them.
    std::weak_ptr<const std::string>& known = files[clip.file];
    std::shared_ptr<const std::string> bytes = known.lock();
    if (!bytes) known = bytes = std::make_shared<const std::string>(Assets::Read(clip.file));
    return bytes;
}

}  // namespace

SoundStream::SoundStream(const SoundClip& clip) {
    static SF_VIRTUAL_IO memory{
        .get_filelen = [](void* self) { return sf_count_t(static_cast<SoundStream*>(self)->bytes->size()); },
        .seek =
            [](sf_count_t offset, int whence, void* self) {
                auto& stream = *static_cast<SoundStream*>(self);
                sf_count_t size = stream.bytes->size();
                sf_count_t base = whence == SEEK_SET ? 0 : whence == SEEK_CUR ? stream.at : size;
                return stream.at = std::clamp<sf_count_t>(base + offset, 0, size);
            },
        .read =
            [](void* to, sf_count_t count, void* self) {
                auto& stream = *static_cast<SoundStream*>(self);
                // The seek callback keeps `at` within the size, so this can't be negative: at 900
                // of 1000 bytes, a request for 300 gets 100.
                count = std::min<sf_count_t>(count, stream.bytes->size() - stream.at);
                std::memcpy(to, stream.bytes->data() + stream.at, count);
                stream.at += count;
                return count;
            },
        .write = [](const void*, sf_count_t, void*) { return sf_count_t(0); },
        .tell = [](void* self) { return static_cast<SoundStream*>(self)->at; },
    };
    try {
        bytes = BytesOf(clip);
        // The decoder keeps `this` for its callbacks, so the stream must stay at its address.
        file = sf_open_virtual(&memory, SFM_READ, &info, this);
        if (!file) throw std::runtime_error(sf_strerror(nullptr));
    } catch (const std::exception& error) {
        LogError("The sound '{}' can't be read: {}", clip.name, error.what());
    }
}

SoundStream::~SoundStream() {
    if (file) sf_close(file);
}

void SoundStream::Seek(sf_count_t frame) {
    if (frame != place)
        place = std::max<sf_count_t>(0, sf_seek(file, std::clamp<sf_count_t>(frame, 0, info.frames), SEEK_SET));
}

std::vector<float> SoundStream::Read(sf_count_t frames) {
    std::vector<float> samples(frames * info.channels);
    // Counted in frames: 1024 of stereo need 2048 floats; if only 300 are left, 600 floats remain.
    sf_count_t got = sf_readf_float(file, samples.data(), frames);
    place += got;
    samples.resize(got * info.channels);
    return samples;
}
