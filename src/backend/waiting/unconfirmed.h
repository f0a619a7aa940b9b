#pragma once
#include "backend/waiting/versions.h"
#include "backend/waiting/waiting_file.h"

/// How the backend last had a child. What a damaged answer lacks is as here, not as in a new child.
struct LastKnown {
    std::uint64_t account = 0;
    Version profile, garden;  // empty: nobody knows
};
BOOST_DESCRIBE_STRUCT(LastKnown, (), (account, profile, garden))

/// A child's profile and garden, and what this device has changed in them. From the first change on they lie in a file,
/// so that they outlive the app.
class Unconfirmed {
public:
    Versions profile, garden;

    /// What former runs have left of this child.
    void Open(std::uint64_t child, const LastKnown& lastKnown);
    /// Brings the file in line when something waits, or has waited until now.
    void Keep();
    /// All copies from which the backend reads have caught up: who sets the child back from now on means it.
    void ForgetUnnumbered();
    LastKnown Known(std::uint64_t account) const { return {account, profile.known, garden.known}; }

    bool Wait() const { return profile.Wait() || garden.Wait(); }
    bool IsIn(const WaitingFile& other) const { return file == other; }

private:
    bool Write();  // false: the disk is full

    std::optional<WaitingFile> file;
    std::uint64_t child = 0;
    std::string written;     // in the file
    bool hasWaited = false;  // it told of something that waits

    BOOST_DESCRIBE_CLASS(Unconfirmed, (), (profile, garden), (), ())
};
