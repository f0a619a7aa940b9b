/*
 * Makes sources audible through OpenAL. `Follow` gives a source its voice when first needed,
 * starts the stream at the source's place and tops up the queue on each call, so it has to come
 * again before the queued pieces run out. `Silence` takes the voice away. Without a context
 * `Follow` does nothing.
 */
#include "engine/sound/speaker.h"
#include "engine/log.h"
#include "engine/sound/stream.h"
#include <AL/al.h>
#include <AL/alc.h>
#include <AL/alext.h>
#include <map>

// One OpenAL source for each sounding `SoundSource`, fed in small pieces a little ahead of what is heard.

namespace {

constexpr float piece = 0.25f;    // seconds in one buffer
constexpr int pieces = 4;         // ahead: a slow frame must not be heard

struct Voice {
    ALuint source = 0, buffers[pieces]{};
    std::shared_ptr<SoundStream> stream;
    sf_count_t begin = 0;         // frame of the clip at which the queue starts
    bool loops = false;
};

ALCdevice* device = nullptr;
ALCcontext* context = nullptr;
// Keyed by address, and `Close` reaches through the keys: a source has to be silenced before it is
// gone.
std::map<SoundSource*, Voice> voices;

bool Fill(Voice& voice, ALuint buffer) {
    // At 44100 Hz a piece is 11025 frames, and four of them last one second.
    std::vector<float> samples = voice.stream->Read(sf_count_t(voice.stream->Rate() * piece));
    // Nothing read means the clip is over. A loop rewinds just once, so an empty clip ends in
    // false and not in an endless loop.
    if (samples.empty() && voice.loops) {
        voice.stream->Seek(0);
        samples = voice.stream->Read(sf_count_t(voice.stream->Rate() * piece));
    }
    if (samples.empty()) return false;
    ALenum format = voice.stream->Channels() == 1 ? AL_FORMAT_MONO_FLOAT32 : AL_FORMAT_STEREO_FLOAT32;
    alBufferData(buffer, format, samples.data(), ALsizei(samples.size() * sizeof(float)), voice.stream->Rate());
    alSourceQueueBuffers(voice.source, 1, &buffer);
    return true;
}

void Refill(Voice& voice) {
    ALint done = 0;
    alGetSourcei(voice.source, AL_BUFFERS_PROCESSED, &done);
    while (done-- > 0) {
        ALuint buffer = 0;
        alSourceUnqueueBuffers(voice.source, 1, &buffer);
        // When a clip without loop is over, the buffer stays out of the queue, which runs dry;
        // `Silence` still deletes it.
        Fill(voice, buffer);
    }
}

void Begin(Voice& voice, float place) {
    alSourceStop(voice.source);
    // Takes off the whole queue, which OpenAL refuses while the source plays; queued buffers can't
    // be filled anew.
    alSourcei(voice.source, AL_BUFFER, 0);
    voice.stream->Seek(sf_count_t(place * voice.stream->Rate()));
    for (ALuint buffer : voice.buffers)
        if (!Fill(voice, buffer)) break;
}

} // namespace

void Speaker::Open() {
    device = alcOpenDevice(nullptr);
    context = device ? alcCreateContext(device, nullptr) : nullptr;
    if (!context || !alcMakeContextCurrent(context)) {
        LogWarning("No sound device: the app runs in silence.");
        Close();
        return;
    }
    alDistanceModel(AL_NONE);
}

void Speaker::Close() {
    while (!voices.empty()) Silence(*voices.begin()->first);
    // A context must not be current when destroyed, and a device closes only once its contexts are
    // gone.
    alcMakeContextCurrent(nullptr);
    if (context) alcDestroyContext(context);
    if (device) alcCloseDevice(device);
    context = nullptr;
    device = nullptr;
}

void Speaker::Pause(bool pause) {
    static auto pauseDevice = reinterpret_cast<LPALCDEVICEPAUSESOFT>(alcGetProcAddress(device, "alcDevicePauseSOFT"));
    static auto resumeDevice = reinterpret_cast<LPALCDEVICERESUMESOFT>(alcGetProcAddress(device, "alcDeviceResumeSOFT"));
    if (device && pauseDevice && resumeDevice) pause ? pauseDevice(device) : resumeDevice(device);
}

void Speaker::Silence(SoundSource& source) {
    auto found = voices.find(&source);
    if (found == voices.end()) return;
    // The source goes first: OpenAL won't delete buffers that are still queued.
    alDeleteSources(1, &found->second.source);
    alDeleteBuffers(pieces, found->second.buffers);
    voices.erase(found);
    source.heard = nullptr;
}

void Speaker::Follow(SoundSource& source, float gain, bool held) {
    if (!context) return;
    Voice& voice = voices[&source];
    // `SoundSource::Place` clears `heard`, so the stream is opened anew while the OpenAL source
    // and buffers are reused.
    if (!source.heard || source.heard != voice.stream) {
        if (!voice.source) {
            alGenSources(1, &voice.source);
            alGenBuffers(pieces, voice.buffers);
        }
        voice.stream = source.heard = std::make_shared<SoundStream>(*source.clip);
        if (voice.stream->IsOpen()) Begin(voice, source.place);
    }
    if (!voice.stream->IsOpen()) return;
    voice.loops = source.loop;
    alSourcef(voice.source, AL_GAIN, gain);
    ALint state = 0;
    alGetSourcei(voice.source, AL_SOURCE_STATE, &state);
    // Pausing keeps the queue, so the sound later goes on where it stood.
    if (held || source.pitch <= 0 || source.state == SoundSource::State::Paused) {
        if (state == AL_PLAYING) alSourcePause(voice.source);
        return;
    }
    alSourcef(voice.source, AL_PITCH, source.pitch);
    Refill(voice);
    // Also restarts a source that ran dry in a slow frame, hence after `Refill`.
    if (state != AL_PLAYING) alSourcePlay(voice.source);
}
