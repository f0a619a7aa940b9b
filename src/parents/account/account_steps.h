#pragma once
#include "engine/scene/component.h"
#include <string>

/// What several boxes do with the account.
namespace account {

/// Gives the account this e-mail address. After a failure it has its former one.
TaskOf<bool> SaveAddress(std::string address, bool wantsNews);

/// Asks every so many seconds whether the link in the mail was opened, for as long as the request stands. True: the
/// device is signed in, with an account that isn't loaded yet.
TaskOf<bool> WaitForMailLogin(float pause);

/// What follows every sign-in: the account, its children and their results.
TaskOf<bool> LoadEverything();

/// The call that has just failed was not refused: no answer came, or only that the backend can't just now.
bool HadNoAnswer();

/// For who has to wait longer than a moment, a box says so until the task is done.
void ShowWhileRunning(Component& content, const TaskHandle& task);

}  // namespace account
