#pragma once
#include "backend/children/subuser.h"
#include "backend/waiting/outcome.h"

/// Results on their way to the backend. Each lies in a file until the backend has it.
namespace UnsentResults {

/// The body as it is sent. Tries it six times, also when who waits for it is gone; then it waits for `SendAgain`.
TaskOf<bool> Send(Ref<Subuser> child, std::string kind, std::string body);
/// The same without a file, for what has files of its own.
TaskOf<Outcome> SendUnkept(Ref<Subuser> child, std::string kind, std::string body, int tries);

/// Tries once what former tries have left. What the backend refuses is tried less and less often, and goes after a long
/// time.
TaskOf<Outcome> SendAgain(Ref<Subuser> child, WaitingFile file);

}  // namespace UnsentResults
