#include "backend/children/garden.h"
#include "backend/children/profile.h"
#include "backend/children/subuser_settings.h"
#include "engine/data/json.h"
#include "engine/data/text.h"
#include <doctest/doctest.h>
#include <random>

// Several devices play at random, on lines that lose, delay and cross what they carry, and are killed at any moment.
// The backend reads from copies that lag behind. On one more tablet is the former app, which knows no numbers: it loads
// once a day, and then sends whatever it has over all else. Now and then each device is opened once more. Then all that
// was played must stand there, as if it had been on one device.

namespace {

/// What is played, and the device that does it, which has places of its own.
struct Text {
    const char* name;
    std::string first;
    Versions::Rules rules;
    std::string (*Play)(const std::string& text, int device, int amount);
};

constexpr int mostDevices = 6;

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
    int* levels[mostDevices] = {&math.game1Level, &math.game2Level, &math.game3Level,
                                &math.game4Level, &math.game5Level, &math.game6Level};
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
    void Restart(const Text& text) {
        versions = *FromJson<Versions>(ToJson(versions));
        versions.Resume(text.rules);
        state = Idle;
    }
};

struct Family {
    Family(const Text& text, unsigned seed) : text(text), random(seed) {
        for (Device& device : devices) device.Meet(backend.back(), text);
    }

    const Text& text;
    std::mt19937 random;
    std::vector<Version> backend{{text.first, {}}};  // the last one is what it has
    std::string all = text.first;                    // as it has to be
    std::vector<Device> devices{2 + random() % (mostDevices - 3)};
    std::vector<Version> late;  // given up, and still on their way
    Version former;             // on the tablet with the former app

    bool IsOneIn(unsigned count) { return random() % count == 0; }

    void Play(int number, std::string& now) {
        int amount = 2 + int(random() % 9);
        all = text.Play(all, number, amount);
        now = text.Play(now, number, amount);
    }

    Version Read() {
        constexpr size_t mostBehind = 3;
        size_t behind = IsOneIn(3) ? random() % std::min(backend.size(), mostBehind + 1) : 0;
        return backend[backend.size() - 1 - behind];
    }

    void LiveOn() {
        int number = int(random() % devices.size());
        Device& device = devices[number];
        if (std::string now = device.versions.now.text; IsOneIn(3)) {
            Play(number, now);
            device.versions.Make(now, text.rules);
        }
        if (device.state == Device::Idle) {
            device.onItsWay = Read();
            device.state = Device::Reads;
        } else if (device.state == Device::Reads) {
            device.state = device.Meet(device.onItsWay, text) ? Device::Saves : Device::Idle;
            if (device.state == Device::Saves) device.onItsWay = device.versions.Send();
        } else if (device.state == Device::Saves) {
            bool isInTime = !IsOneIn(4);
            if (isInTime) backend.push_back(device.onItsWay);
            else if (IsOneIn(2)) late.push_back(device.onItsWay);
            device.state = isInTime ? Device::IsAnswered : Device::Idle;
        } else {
            if (!IsOneIn(5)) device.versions.Confirm();
            device.state = Device::Idle;
        }
        if (IsOneIn(20)) device.Restart(text);
        if (!late.empty() && IsOneIn(10)) {
            backend.push_back(late.back());
            late.pop_back();
        }
    }

    void PlayOnFormerApp() {
        do Play(int(devices.size()) + 1, former.text);
        while (!former.IsTouched());  // a plant that it sets back to just where it was may come again
        if (IsOneIn(2)) backend.push_back(former);
    }

    /// Nothing is on its way any more, and all copies have caught up.
    void Rest() {
        if (!late.empty()) backend.push_back(late[0]);
        late.clear();
        backend = {backend.back()};
        for (Device& device : devices) device.state = Device::Idle;
    }

    /// Whether any of them had something to save.
    bool OpenEach() {
        Rest();
        bool areBusy = false;
        for (Device& device : devices) {
            if (!device.Meet(backend.back(), text)) continue;
            areBusy = true;
            backend = {device.versions.Send()};
            device.versions.Confirm();
        }
        return areBusy;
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
                bool hasFormerApp = evening > 0;  // what that has loaded before the first numbers came is lost
                for (int i = 0; i < 100; i++) {
                    family.LiveOn();
                    if (hasFormerApp && family.IsOneIn(10)) family.PlayOnFormerApp();
                }
                if (hasFormerApp) {
                    family.Rest();
                    family.backend.push_back(family.former);
                    family.Rest();
                    for (int i = 0; i < 50; i++) family.LiveOn();
                }
                family.OpenEach();
                REQUIRE(family.backend.back().text == family.all);
                family.OpenEach();
                REQUIRE_FALSE(family.OpenEach());
                // The school changes it, too, and hands the numbers on.
                family.Play(int(family.devices.size()), family.backend.back().text);
                family.former = family.backend.back();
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

TEST_CASE("a new tablet takes a child as it comes, whatever its numbers are") {
    Numbers child;
    child.backend.saves = {{"a", 0}};
    Device device;
    child.Read(device);
    CHECK(device.versions.now.text == "100");
}

TEST_CASE("a tablet that goes on with an old copy of another one's files is told apart from it") {
    Numbers child;
    Device device;
    child.PlayAndSave(device);
    Device copy = device;
    copy.Restart(child.text);
    child.PlayAndSave(device);
    child.Read(copy);
    for (Device* each : {&copy, &device}) child.Play(*each);
    for (Device* each : {&copy, &device}) child.Save(*each);  // in the same moment
    for (Device* each : {&copy, &device}) child.Read(*each), child.Save(*each);
    CHECK(child.backend.text == "104");
}
