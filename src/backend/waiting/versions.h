#pragma once
#include <boost/describe.hpp>
#include <string>
#include <vector>

/// A text that lies at the backend and here, and that both may change.
///
/// What was sent may have arrived although no answer came. So every version that stood here since the backend's last
/// known one leaves its digest: if the backend has one of these, nobody else has changed it.
struct Versions {
    std::string known;                 // as the backend last had it
    std::string now;                   // as it is here
    std::vector<std::string> between;  // digests

    bool Wait() const { return now != known; }
    void Change(const std::string& to);
    void Confirm(const std::string& sent);

    using Join = std::string(const std::string& known, const std::string& ours, const std::string& theirs);
    /// The backend has `theirs` now. What is here stays if it is newer; `join` tells what comes of two sides otherwise.
    void Meet(const std::string& theirs, Join* join);
};
BOOST_DESCRIBE_STRUCT(Versions, (), (known, now, between))
