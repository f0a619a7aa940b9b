#pragma once
#include <boost/describe.hpp>
#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <vector>

/// A text as it stands somewhere, and whose changes it holds: each device's up to that number.
struct Version {
    std::string text;
    std::map<std::string, std::uint64_t> saves;
    /// Travels beside the numbers: of the text that they were given to. Without numbers it is that of what came, where
    /// the text has been completed.
    std::string digest = {};

    /// Somebody who knows no numbers has changed the text since, and handed them on, such as the former app.
    bool IsTouched() const;
    std::uint64_t SavesOf(const std::string& device) const;
    bool HoldsAllOf(const Version& other) const;
    /// However they came: else a touched one would be saved for ever.
    bool operator==(const Version& other) const { return text == other.text && saves == other.saves; }
};
BOOST_DESCRIBE_STRUCT(Version, (), (text, saves))

/// A text that lies at the backend, and that several devices change. Each reads it, adds its own changes, and sends the
/// whole back. So one may write over what another has just sent, and a slow line may bring back what was long replaced.
///
/// Nothing is lost by that, and nothing counts twice: a device keeps its latest changes, and makes those again that a
/// version from the backend lacks.
struct Versions {
    struct Change {
        std::string device;  // this one, or another run on the same folder
        std::uint64_t number = 0;
        std::string before, after;  // what differs
    };
    struct Rules {
        /// What comes of `theirs` when the change from `before` to `after` is made there, too.
        std::string (*Join)(const std::string& before, const std::string& after, const std::string& theirs);
        /// As much of a text as `Join` needs to know of a change to or from the other one.
        std::string (*Differing)(const std::string& text, const std::string& other);
        /// It may become again what it was, as a garden does when a plant is taken out.
        bool mayReturn = false;
    };

    Version known;                     // as the backend last had it
    Version now;                       // as it is here
    std::string device = NewDevice();  // whoever loses its file counts as another one
    std::vector<Change> changes;       // the oldest first
    Version forgotten;                 // tells by its numbers which ones are no more among them
    std::uint64_t last = 0;            // the number that this device has given
    std::string unnumbered;            // digest of the last text that came without numbers
    std::vector<std::string> between;  // digests of what a former version of the app may have sent

    bool Wait() const { return now != known; }
    void Make(const std::string& text, const Rules& rules);
    const Version& Send();  // from then on it may be there, whatever is answered
    void Confirm();         // it is there
    void Meet(const Version& theirs, const Rules& rules);
    /// What another run on the same folder has changed: the next `Meet` makes it here, too.
    void Add(const Versions& other);
    /// As a former run left it, which can't tell what it has sent.
    void Resume(const Rules& rules);
    static std::string NewDevice();

private:
    void GiveNumber();
    void ForgetOldest();

    std::optional<std::string> begun;  // the text before the last change, as long as that can grow
    Version sent;                      // the last one
};
BOOST_DESCRIBE_STRUCT(Versions::Change, (), (device, number, before, after))
BOOST_DESCRIBE_STRUCT(Versions, (), (known, now, device, changes, forgotten, last, unnumbered, between))
