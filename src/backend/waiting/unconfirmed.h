#pragma once
#include "backend/waiting/versions.h"
#include "backend/waiting/waiting_file.h"

/// A child's profile and garden, and what of them the backend hasn't confirmed. As long as there is something, it lies
/// in a file, so that it outlives the app.
class Unconfirmed {
public:
    Versions profile, garden;

    /// What former runs have left of this child, whose profile the backend last had so; empty: nobody knows.
    void Open(std::uint64_t child, const std::string& lastKnown);
    /// Brings the file in line.
    void Keep();
    /// The backend doesn't want it. After a long time there is no use in keeping it.
    void Refused();

private:
    std::optional<WaitingFile> file;
    std::uint64_t child = 0;
    std::string written;  // in the file

    BOOST_DESCRIBE_CLASS(Unconfirmed, (), (profile, garden), (), ())
};
