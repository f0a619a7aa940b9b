#include "backend/children/garden.h"
#include "backend/children/profile.h"
#include "backend/children/subuser_settings.h"
#include "engine/data/json.h"
#include "engine/data/text.h"
#include <doctest/doctest.h>
#include <random>

// Several devices play at random, on lines that lose, delay and cross what they carry, and are killed at any moment.
// Now and then each is opened once more. Then all that was played must stand there, as if it had been on one device.

namespace {

/// What is played, and the device that does it, which has places of its own.
struct Text {
    const char* name;
    std::string first;
    Versions::Rules rules;
    std::string (*Play)(const std::string& text, int device, int amount);
};

constexpr int mostDevices = 5;

std::string AddNumbers(const std::string& before, const std::string& after, const std::string& theirs) {
    return std::to_string(std::stoi(theirs) + std::stoi(after) - std::stoi(before));
}
std::string Whole(const std::string& text, const std::string&) { return text; }
std::string AddTo(const std::string& text, int, int amount) { return std::to_string(std::stoi(text) + amount); }

/// Coins and games add up; a level goes up and down.
std::string PlayGame(const std::string& profile, int device, int coins) {
    ResponseSubuser mia;
    Profile::Put(profile, mia);
    *mia.gold += coins;
    SubuserSettings settings = SubuserSettings::Of(mia.gameSettings);
    RavolinSettings& math = settings.Ravolin();
    math.completedGamesCount++;
    int* levels[mostDevices] = {&math.game1Level, &math.game2Level, &math.game3Level, &math.game4Level,
                                &math.game5Level};
    *levels[device] = coins;
    mia.gameSettings = settings.Text();
    return Profile::Of(mia);
}

constexpr int placesOfDevice = 4;

std::string EmptyGarden() {
    std::string garden = "143,236,253,256;";
    for (int i = 0; i < mostDevices * placesOfDevice; i++) garden += fmt::format("Grass {},,,,,;", i);
    return garden;
}
std::string MovePlant(const std::string& garden, int device, int amount) {
    std::vector<std::string> places = Split(garden, ';');
    for (int i = 0; i < placesOfDevice; i++) {
        int place = device * placesOfDevice + i;
        places[1 + place] =
            fmt::format("Grass {}{}", place, i == amount % placesOfDevice ? ",Plant 301,9,9,9,9" : ",,,,,");
    }
    return Join(places, ";");
}

const std::vector<Text>& Texts() {
    static const std::vector<Text> texts = {
        {"a number", "100", {AddNumbers, Whole}, AddTo},
        {"a profile", Profile::Of({.name = "Mia", .gold = 100}), Profile::rules, PlayGame},
        {"a garden", EmptyGarden(), Garden::rules, MovePlant},
    };
    return texts;
}

struct Device {
    enum { Idle, Reads, Saves, IsAnswered } state = Idle;
    Version onItsWay;
    Versions versions;

    bool Meet(const Version& theirs, const Text& text) {
        versions.Meet(theirs, text.rules);
        return versions.Wait();
    }
    void Restart() {
        versions = *FromJson<Versions>(ToJson(versions));
        versions.Resume();
        state = Idle;
    }
};

struct Family {
    Family(const Text& text, unsigned seed) : text(text), random(seed) {}

    const Text& text;
    std::mt19937 random;
    Version backend{text.first, {}};
    std::string all = text.first;  // as it has to be
    std::vector<Device> devices{2 + random() % (mostDevices - 2)};
    std::vector<Version> late;  // given up, and still on their way

    bool IsOneIn(unsigned count) { return random() % count == 0; }

    void Play(int number, std::string& now) {
        int amount = 2 + int(random() % 9);
        all = text.Play(all, number, amount);
        now = text.Play(now, number, amount);
    }

    void LiveOn() {
        int number = int(random() % devices.size());
        Device& device = devices[number];
        if (std::string now = device.versions.now.text; IsOneIn(3) && !now.empty()) {
            Play(number, now);
            device.versions.Make(now, text.rules);
        }
        if (device.state == Device::Idle) {
            device.onItsWay = backend;
            device.state = Device::Reads;
        } else if (device.state == Device::Reads) {
            device.state = device.Meet(device.onItsWay, text) ? Device::Saves : Device::Idle;
            if (device.state == Device::Saves) device.onItsWay = device.versions.Send();
        } else if (device.state == Device::Saves) {
            bool isInTime = !IsOneIn(4);
            if (isInTime) backend = device.onItsWay;
            else if (IsOneIn(2)) late.push_back(device.onItsWay);
            device.state = isInTime ? Device::IsAnswered : Device::Idle;
        } else {
            if (!IsOneIn(5)) device.versions.Confirm();
            device.state = Device::Idle;
        }
        if (IsOneIn(20)) device.Restart();
        if (!late.empty() && IsOneIn(10)) {
            backend = late.back();
            late.pop_back();
        }
    }

    void OpenEach() {
        if (!late.empty()) backend = late[0];
        late.clear();
        for (Device& device : devices) {
            device.state = Device::Idle;
            if (!device.Meet(backend, text)) continue;
            backend = device.versions.Send();
            device.versions.Confirm();
        }
    }
};

struct Numbers {
    const Text& text = Texts()[0];
    Version backend{text.first, {}};

    void Read(Device& on) { on.Meet(backend, text); }
    void Play(Device& on) { on.versions.Make(AddTo(on.versions.now.text, 0, 1), text.rules); }
    void Save(Device& on) { backend = on.versions.Send(); }
    void PlayAndSave(Device& on) { Read(on), Play(on), Save(on); }
};

}  // namespace

TEST_CASE("whatever lines and devices do, all that was played on any of them stands there once") {
    for (auto& text : Texts())
        for (unsigned seed = 0; seed < 100; seed++) {
            CAPTURE(text.name);
            CAPTURE(seed);
            Family family(text, seed);
            for (int evening = 0; evening < 3; evening++) {
                for (int i = 0; i < 100; i++) family.LiveOn();
                family.OpenEach();
                REQUIRE(family.backend.text == family.all);
                // The school changes it, too, and hands the numbers on.
                family.Play(int(family.devices.size()), family.backend.text);
            }
        }
}

TEST_CASE("an old version that was on its way takes nothing away, nor what others have done since") {
    Numbers child;
    Device device, other;
    child.PlayAndSave(other);
    Version old = child.backend;
    child.PlayAndSave(other);
    child.PlayAndSave(device);
    child.backend = old;
    child.Read(device);
    CHECK(device.versions.now.text == "103");
    CHECK(device.versions.Wait());
}

TEST_CASE("what a school changes after a save whose answer was lost stands beside what is played since") {
    Numbers child;
    Device device;
    child.PlayAndSave(device);
    child.Play(device);
    child.backend.text = "151";
    child.Read(device);
    CHECK(device.versions.now.text == "152");
}

TEST_CASE("a tablet that goes on with an old copy of another one's files is told apart from it") {
    Numbers child;
    Device device;
    child.PlayAndSave(device);
    Device copy = device;
    copy.Restart();
    child.PlayAndSave(device);
    child.Read(copy);
    for (Device* each : {&copy, &device}) child.Play(*each);
    for (Device* each : {&copy, &device}) child.Save(*each);  // in the same moment
    for (Device* each : {&copy, &device}) child.Read(*each), child.Save(*each);
    CHECK(child.backend.text == "104");
}
