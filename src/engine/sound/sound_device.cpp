#include "engine/sound/sound_device.h"
#include "engine/log.h"
#include "engine/sound/stream.h"
#define AL_ALEXT_PROTOTYPES
#include <AL/al.h>
#include <AL/alc.h>
#include <AL/alext.h>
#include <map>

// One OpenAL source for each sounding `SoundSource`, fed in small pieces a little ahead of what is heard.

namespace {

constexpr int pieces = 4;                                   // ahead: a slow frame must not be heard
constexpr float piece = SoundDevice::ahead / (pieces - 1);  // seconds in one buffer; one of them is half heard

struct Voice {
    ALuint source = 0, buffers[pieces]{};
    std::shared_ptr<SoundStream> stream;
    sf_count_t begin = 0;  // frame of the clip at which the queue starts
    bool loops = false;
};

ALCdevice* device = nullptr;
ALCcontext* context = nullptr;
std::map<SoundSource*, Voice> voices;
std::vector<std::pair<Voice, float>> leaving;  // without their source, and how many seconds they may still sound

constexpr int recordRate = 48000;
SNDFILE* recording = nullptr;
double unrecorded = 0;  // frames that are due

bool Fill(Voice& voice, ALuint buffer) {
    std::vector<float> samples = voice.stream->Read(sf_count_t(voice.stream->Rate() * piece));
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
        Fill(voice, buffer);
    }
}

void Begin(Voice& voice, float place) {
    alSourceRewind(voice.source);  // once stopped, it would take its new buffers for played ones
    alSourcei(voice.source, AL_BUFFER, 0);
    voice.stream->Seek(sf_count_t(place * voice.stream->Rate()));
    for (ALuint buffer : voice.buffers)
        if (!Fill(voice, buffer)) break;
}

void Delete(Voice& voice) {
    alDeleteSources(1, &voice.source);
    alDeleteBuffers(pieces, voice.buffers);
}

void Leave(std::map<SoundSource*, Voice>::iterator voice, float seconds) {
    leaving.emplace_back(std::move(voice->second), seconds);
    voices.erase(voice);
}

void Record(float time) {
    unrecorded += time * recordRate;
    std::vector<float> samples(size_t(unrecorded) * 2);
    unrecorded -= double(samples.size() / 2);
    alcRenderSamplesSOFT(device, samples.data(), ALCsizei(samples.size() / 2));
    sf_writef_float(recording, samples.data(), sf_count_t(samples.size() / 2));
}

}  // namespace

void SoundDevice::Open(const std::string& record) {
    const ALCint asRecorded[] = {
        ALC_FREQUENCY, recordRate, ALC_FORMAT_CHANNELS_SOFT, ALC_STEREO_SOFT, ALC_FORMAT_TYPE_SOFT, ALC_FLOAT_SOFT, 0};
    if (!record.empty()) {
        SF_INFO info{.samplerate = recordRate, .channels = 2, .format = SF_FORMAT_WAV | SF_FORMAT_FLOAT};
        recording = sf_open(record.c_str(), SFM_WRITE, &info);
        if (!recording) return LogError("Can't record to {}: {}", record, sf_strerror(nullptr));
    }
    device = recording ? alcLoopbackOpenDeviceSOFT(nullptr) : alcOpenDevice(nullptr);
    context = device ? alcCreateContext(device, recording ? asRecorded : nullptr) : nullptr;
    if (!context || !alcMakeContextCurrent(context)) {
        LogWarning("No sound device: the app runs in silence.");
        Close();
        isMuted = true;
        return;
    }
    alDistanceModel(AL_NONE);
}

void SoundDevice::Close() {
    isMuted = false;
    while (!voices.empty()) Silence(*voices.begin()->first);
    for (auto& [voice, seconds] : leaving) Delete(voice);
    leaving.clear();
    alcMakeContextCurrent(nullptr);
    if (context) alcDestroyContext(context);
    if (device) alcCloseDevice(device);
    if (recording) sf_close(recording);
    context = nullptr;
    device = nullptr;
    recording = nullptr;
}

void SoundDevice::Pause(bool pause) {
    static auto pauseDevice = reinterpret_cast<LPALCDEVICEPAUSESOFT>(alcGetProcAddress(device, "alcDevicePauseSOFT"));
    static auto resumeDevice =
        reinterpret_cast<LPALCDEVICERESUMESOFT>(alcGetProcAddress(device, "alcDeviceResumeSOFT"));
    if (device && pauseDevice && resumeDevice) pause ? pauseDevice(device) : resumeDevice(device);
}

void SoundDevice::Step(float time) {
    if (recording) Record(time);
    std::erase_if(leaving, [&](auto& one) {
        auto& [voice, seconds] = one;
        ALint state = 0;
        alGetSourcei(voice.source, AL_SOURCE_STATE, &state);
        if (state == AL_PLAYING && (seconds -= time) > 0) return false;
        Delete(voice);
        return true;
    });
}

void SoundDevice::Silence(SoundSource& source) {
    auto voice = voices.find(&source);
    if (voice == voices.end()) return;
    alSourcef(voice->second.source, AL_GAIN, 0);  // the device fades to it: a wave that is cut off would click
    Leave(voice, 0.1f);
    source.heard = nullptr;
}

void SoundDevice::LetRing(SoundSource& source) {
    auto voice = voices.find(&source);
    if (voice != voices.end()) Leave(voice, piece * pieces);
    source.heard = nullptr;
}

void SoundDevice::Follow(SoundSource& source, float gain, bool held) {
    if (!context) return;
    Voice& voice = voices[&source];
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
    bool stands = held || source.pitch <= 0 || source.state == SoundSource::State::Paused;
    ALfloat former = 0;
    alGetSourcef(voice.source, AL_GAIN, &former);
    alSourcef(voice.source, AL_GAIN, stands ? 0 : gain);
    ALint state = 0;
    alGetSourcei(voice.source, AL_SOURCE_STATE, &state);
    if (stands) {
        if (state == AL_PLAYING && former == 0) alSourcePause(voice.source);  // once it has faded
        return;
    }
    alSourcef(voice.source, AL_PITCH, source.pitch);
    bool hasStarved = state == AL_STOPPED && (voice.loops || !voice.stream->IsOver());
    if (hasStarved) Begin(voice, source.place);
    Refill(voice);
    if (state != AL_PLAYING) alSourcePlay(voice.source);
}
