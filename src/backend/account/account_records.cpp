/*
 * Turns names from the wire into enum values after reading, with a default for a name that no
 * value has, and gender and job back before writing.
 */
#include "backend/account/account_records.h"
#include "engine/data/names.h"

void AccountSettings::AfterReading() {
    UserAccountType = EnumFromName<UserAccountTypes>(accountType).value_or(UserAccountTypes::Default);
    Gender = EnumFromName<GenderTypes>(gender).value_or(GenderTypes::Male);
    Job = EnumFromName<JobTypes>(job).value_or(JobTypes::Sonstige);
}

void AccountSettings::BeforeWriting() {
    gender = EnumName(Gender);
    job = EnumName(Job);
}
