#pragma once
#include "backend/waiting/versions.h"
#include "backend/waiting/waiting_file.h"

/// A child's profile and garden, and what this device has changed in them. They lie in a file, so that they outlive the
/// app; and what a damaged answer lacks is as the backend last had it, not as in a new child.
class Unconfirmed {
public:
    Versions profile, garden;

    /// What former runs have left of this child, whose profile the backend last had so; empty: nobody knows.
    void Open(std::uint64_t child, const std::string& lastKnown);
    /// Brings the file in line. Only what waits, or has waited, is written at once: a school has many children.
    void Keep();
    void KeepAll();
    /// The backend doesn't want it. After a long time there is no use in keeping it.
    void Refused();

    bool Wait() const { return profile.Wait() || garden.Wait(); }
    bool IsIn(const WaitingFile& other) const { return file == other; }

private:
    std::optional<WaitingFile> file;
    std::uint64_t child = 0;
    std::string written;     // in the file
    bool hasWaited = false;  // it told of something that waits

    BOOST_DESCRIBE_CLASS(Unconfirmed, (), (profile, garden), (), ())
};
