/*
 * Takes the sound output through a missing device, one that appears, one that fails while playing
 * and one that stops taking data. The first three use OpenAL's wave writer, whose file is then
 * read back; for the last, a pipe that nobody reads stands in its place, and closing is timed.
 */
#include "clips.h"
#include "engine/sound/sound_device.h"
#include "scene_test.h"
#include <chrono>
#include <csignal>
#include <cstdlib>
#include <fcntl.h>
#include <sys/ioctl.h>
#include <sys/resource.h>
#include <sys/stat.h>
#include <thread>

// A process of its own, since OpenAL reads only once which devices there are: here one that writes to a file. Without
// the file's folder it can't be opened; when the disk is full, it has gone.

static void LimitFiles(rlim_t bytes) {
    rlimit limit{};
    getrlimit(RLIMIT_FSIZE, &limit);
    // Only the soft limit changes, as a process may raise that again. RLIM_INFINITY is cut down to
    // the hard limit.
    limit.rlim_cur = std::min(bytes, limit.rlim_max);
    setrlimit(RLIMIT_FSIZE, &limit);
}

TEST_CASE("a sound device may come late, go and come back: what plays is heard from its place on") {
    Clips clips;
    std::filesystem::path device = clips.folder / "plug" / "device";
    std::ofstream(clips.folder / "alsoft.conf")
        << "[general]\ndrivers = wave\n[wave]\nfile = " << device.string() << "\n";
    setenv("ALSOFT_CONF", (clips.folder / "alsoft.conf").c_str(), true);
    // Writing beyond the limit would end the process by this signal. Ignored, it makes the write
    // fail instead.
    signal(SIGXFSZ, SIG_IGN);
    {
        SceneTest test(R"({ "objects": [ { "name": "voice", "SoundSource": {} } ] })");
        auto until = [&](bool isMuted) {
            for (int frames = 0; SoundDevice::isMuted != isMuted; frames++) {
                // 1,280 frames with 5 ms of sleep each give the change at least 6.4 seconds.
                REQUIRE(frames < 64 * 20);
                test.Frame();
                std::this_thread::sleep_for(std::chrono::milliseconds(5));
            }
        };
        auto& voice = test.Find<SoundSource>("voice");
        voice.Play(clips.rising);
        voice.Place(1);
        // At a thousandth of the speed, ten seconds of waiting move the clip on by a hundredth of
        // a second, so its place hardly depends on how long the steps take.
        voice.pitch = 0.001f;
        Sound::Open();
        until(true);
        test.Run(10);
        // The log must be exactly this line, so later attempts may not repeat it.
        CHECK(test.log == "No sound device: the app runs in silence.\n");

        std::filesystem::create_directory(device.parent_path());
        until(false);
        // With one byte allowed the file can't grow, as on a full disk.
        LimitFiles(1);
        until(true);
        LimitFiles(RLIM_INFINITY);
        until(false);
        for (int i = 0; i < 20; i++) {
            test.Frame();
            std::this_thread::sleep_for(std::chrono::milliseconds(15));
        }
        SoundDevice::Mute();  // although there is a device
        test.Frame();
        CHECK(SoundDevice::isMuted);
    }
    // Read only after the block has ended the scene that wrote it.
    Recording recording(device);
    REQUIRE(recording.heard.size() > 10000);
    CHECK(*std::ranges::max_element(recording.heard) > 0.2f);
    CHECK(*std::ranges::max_element(recording.heard) < 0.6f);

    // Somebody who stops reading is like a sound server that no longer answers.
    signal(SIGPIPE, SIG_IGN);
    std::filesystem::remove(device);
    REQUIRE(mkfifo(device.c_str(), 0600) == 0);
    // Without O_NONBLOCK this would wait for a writer, and none is there yet.
    int reader = open(device.c_str(), O_RDONLY | O_NONBLOCK);
    SceneTest test("{}");
    Sound::Open();
    // A pipe on Linux holds 65,536 bytes by default. Once it is nearly full, the writer soon gets
    // stuck.
    for (int filled = 0; filled < 60000; std::this_thread::sleep_for(std::chrono::milliseconds(5))) {
        test.Frame();
        ioctl(reader, FIONREAD, &filled);
    }
    auto begin = std::chrono::steady_clock::now();
    // Closing the reader frees a stuck writer after five seconds. So a `Close` that waits for it
    // fails the check of four seconds and doesn't hang.
    std::thread readsOn([&] {
        std::this_thread::sleep_for(std::chrono::seconds(5));
        close(reader);
    });
    Sound::Background(true);
    Sound::Close();
    CHECK(std::chrono::steady_clock::now() - begin < std::chrono::seconds(4));
    readsOn.join();
}
