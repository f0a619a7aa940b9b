#pragma once
#include <boost/describe.hpp>
#include <string>
#include <vector>

/// A text that lies at the backend and here, and that both may change.
///
/// What was sent may have arrived although no answer came. So it leaves its digest: if the backend has one of these,
/// nobody else has changed it. A killed run can't tell what it has sent; it may have been any version that stood here
/// since the backend's last known one.
///
/// Two devices that save in the same moment don't see each other, and the later one writes over the other's version.
/// Whoever was written over finds that out by the next version from the backend, and joins it with its own.
struct Versions {
    std::string known;                 // as the backend last had it
    std::string now;                   // as it is here
    std::vector<std::string> between;  // digests of what stood here since
    std::vector<std::string> sent;     // digests
    std::vector<std::string> former;   // as the backend had it before this device wrote `known`, the oldest first
    int restored = 0;                  // how often in a row `now` got back what was written over: that must end

    bool Wait() const { return now != known; }
    bool MayBeWrittenOver() const { return !former.empty(); }
    void Change(const std::string& to);
    const std::string& Send();  // gives what is on its way then
    void Confirm(const std::string& arrived);

    struct Rules {
        /// What comes of two sides that both have changed `known`.
        std::string (*Join)(const std::string& known, const std::string& ours, const std::string& theirs);
        /// Whether `theirs` was made from `ours`, and not from what stood there before.
        bool (*Knows)(const std::string& before, const std::string& ours, const std::string& theirs);
    };
    /// The backend has `theirs` now. What is here stays if it is newer.
    void Meet(const std::string& theirs, const Rules& rules);
    /// What was changed earlier, apart from this.
    void Add(const Versions& earlier, decltype(Rules::Join) join);
    /// As a former run left it.
    void Resume();
};
BOOST_DESCRIBE_STRUCT(Versions, (), (known, now, between))
