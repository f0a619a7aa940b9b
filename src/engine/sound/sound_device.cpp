#include "engine/sound/sound_device.h"
#include "engine/clock.h"
#include "engine/log.h"
#include "engine/sound/stream.h"
#define AL_ALEXT_PROTOTYPES
#include <AL/al.h>
#include <AL/alc.h>
#include <AL/alext.h>
#include <alsa/asoundlib.h>
#include <cstdlib>
#include <functional>
#include <future>
#include <map>
#include <thread>

// One OpenAL source for each sounding `SoundSource`, fed in small pieces a little ahead of what is heard. Whoever
// pauses loses it, and gets a new one that begins at the source's place. So does everybody when the device has gone.

namespace {

constexpr int pieces = 4;                                   // ahead: a slow frame must not be heard
constexpr float piece = SoundDevice::ahead / (pieces - 1);  // seconds in one buffer; one of them is half heard

struct Voice {
    ALuint source = 0, buffers[pieces]{};
    std::shared_ptr<SoundStream> stream;
    sf_count_t begin = 0;  // frame of the clip at which the queue starts
    bool loops = false;
};

/// Where the sound goes: speakers, headphones, or a file.
struct Output {
    ALCdevice* device = nullptr;
    ALCcontext* context = nullptr;  // there as long as the device
};
Output output;
bool keepsOutput = false;     // a file needs no other
std::future<Output> opening;  // the next one
double nextOpening = 0;       // in real time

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
    // A wave that begins in its middle would click; behind an offset OpenAL fades it in.
    if (place > 0) alSourcei(voice.source, AL_SAMPLE_OFFSET, 1);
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
    alcRenderSamplesSOFT(output.device, samples.data(), ALCsizei(samples.size() / 2));
    sf_writef_float(recording, samples.data(), sf_count_t(samples.size() / 2));
}

void CloseOutput(Output& output) {
    if (output.context) alcDestroyContext(output.context);
    if (output.device) alcCloseDevice(output.device);
    output = {};
}

/// The device that the system chooses now, or none.
Output OpenOutput(Output former) {
    CloseOutput(former);
    snd_config_update_free_global();  // else ALSA never learns of a sound server that has begun after the app
    Output found{.device = alcOpenDevice(nullptr)};
    if (found.device) found.context = alcCreateContext(found.device, nullptr);
    if (!found.context) CloseOutput(found);
    return found;
}

void IgnoreError(const char*, int, const char*, int, const char*, ...) {}

bool IsConnected() {
    ALCint connected = 0;
    if (output.device) alcGetIntegerv(output.device, ALC_CONNECTED, 1, &connected);
    return connected;
}

constexpr std::chrono::seconds patience(1);

/// For what a sound server has to answer: whoever waits longer, up to half a minute, is left to it.
void WithPatience(std::function<void()> work) {
    std::packaged_task<void()> task(std::move(work));
    auto done = task.get_future();
    std::thread(std::move(task)).detach();
    done.wait_for(patience);
}

/// No frame waits for it: it takes up to a tenth of a second, and much longer while a sound server is busy.
void BeginOpening() {
    voices.clear();  // what they have of OpenAL goes with the device
    leaving.clear();
    alcMakeContextCurrent(nullptr);
    std::packaged_task<Output()> task([former = std::exchange(output, {})] { return OpenOutput(former); });
    opening = task.get_future();
    std::thread(std::move(task)).detach();
}

void UseOutput() {
    alcMakeContextCurrent(output.context);
    alDistanceModel(AL_NONE);
}

/// Headphones are taken off, sound servers begin late or anew: without a device another one is looked for. Not at once,
/// since OpenAL may crash with a server that ends while it is asked.
void KeepOutput() {
    constexpr double pause = 1;
    if (opening.valid()) {
        if (opening.wait_for(std::chrono::seconds(0)) != std::future_status::ready) return;
        output = opening.get();
        UseOutput();
        nextOpening = Clock::RealSeconds() + pause;
    }
    bool wasMuted = std::exchange(SoundDevice::isMuted, !IsConnected());
    if (!SoundDevice::isMuted) {
        if (wasMuted) Log("There is a sound device again.");
    } else if (!wasMuted) {
        LogWarning("No sound device: the app runs in silence.");
        nextOpening = Clock::RealSeconds() + pause;
    } else if (Clock::RealSeconds() >= nextOpening) {
        BeginOpening();
    }
}

}  // namespace

void SoundDevice::Open(const std::string& record) {
    if (record.empty()) {
        // We log ourselves that there is no device, and not at each try.
        setenv("ALSOFT_LOGLEVEL", "0", false);
        snd_lib_error_set_handler(IgnoreError);
        keepsOutput = true;
        return BeginOpening();
    }
    SF_INFO info{.samplerate = recordRate, .channels = 2, .format = SF_FORMAT_WAV | SF_FORMAT_FLOAT};
    recording = sf_open(record.c_str(), SFM_WRITE, &info);
    if (!recording) return LogError("Can't record to {}: {}", record, sf_strerror(nullptr));
    const ALCint asRecorded[] = {
        ALC_FREQUENCY, recordRate, ALC_FORMAT_CHANNELS_SOFT, ALC_STEREO_SOFT, ALC_FORMAT_TYPE_SOFT, ALC_FLOAT_SOFT, 0};
    output.device = alcLoopbackOpenDeviceSOFT(nullptr);
    output.context = alcCreateContext(output.device, asRecorded);
    UseOutput();
}

void SoundDevice::Close() {
    if (opening.valid() && opening.wait_for(patience) == std::future_status::ready) output = opening.get();
    opening = {};
    keepsOutput = isMuted = false;
    while (!voices.empty()) Silence(*voices.begin()->first);
    for (auto& [voice, seconds] : leaving) Delete(voice);
    leaving.clear();
    alcMakeContextCurrent(nullptr);
    WithPatience([former = std::exchange(output, {})]() mutable { CloseOutput(former); });
    if (recording) sf_close(recording);
    recording = nullptr;
}

void SoundDevice::Mute() {
    isMuted = true;
    keepsOutput = false;
}

void SoundDevice::Pause(bool pause) {
    static auto pauseDevice = reinterpret_cast<LPALCDEVICEPAUSESOFT>(alcGetProcAddress(nullptr, "alcDevicePauseSOFT"));
    static auto resumeDevice =
        reinterpret_cast<LPALCDEVICERESUMESOFT>(alcGetProcAddress(nullptr, "alcDeviceResumeSOFT"));
    if (output.device && pauseDevice && resumeDevice)
        WithPatience([change = pause ? pauseDevice : resumeDevice, device = output.device] { change(device); });
}

void SoundDevice::Step(float time) {
    if (recording) Record(time);
    if (keepsOutput) KeepOutput();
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
    if (!output.device) return;
    if (held || source.pitch <= 0 || source.IsPaused()) return Silence(source);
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
    alSourcef(voice.source, AL_GAIN, gain);
    alSourcef(voice.source, AL_PITCH, source.pitch);
    ALint state = 0;
    alGetSourcei(voice.source, AL_SOURCE_STATE, &state);
    bool hasStarved = state == AL_STOPPED && (voice.loops || !voice.stream->IsOver());
    if (hasStarved) Begin(voice, source.place);
    Refill(voice);
    if (state != AL_PLAYING) alSourcePlay(voice.source);
}
