#pragma once
#include "backend/children/subuser_records.h"
#include "backend/waiting/versions.h"

/// What a save of a child can change, as one text that is the same for the same values, whoever has written them: what
/// is as in a new child is left out, and members stand in the order of their names.
///
///     {"gold":112,"name":"Mia","ravolin":{"game1Level":6},"story0":[0,5]}
namespace Profile {

/// What the record lacks, and what of it can't be read, is as in `known`; without one, as in a new child.
std::string Of(const ResponseSubuser& record, const std::string& known = "");
void Put(const std::string& profile, ResponseSubuser& record);  // throws unless it is readable
bool IsReadable(const std::string& profile);

/// Both this device and somebody else have changed a child since `known`. What only one of them changed is taken from
/// there; for the rest, nothing that the child has earned is lost.
std::string Join(const std::string& known, const std::string& ours, const std::string& theirs);
std::string Differing(const std::string& profile, const std::string& other);
constexpr Versions::Rules rules{Join, Differing};

}  // namespace Profile
