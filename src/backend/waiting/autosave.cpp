/*
 * Sends changes from a single task, which Save starts if none is running and which ends once
 * needToSave is false.
 */
#include "backend/waiting/autosave.h"
#include "engine/log.h"

void Autosave::Save() {
    needToSave = askedAgain = true;
    if (!autosave.IsRunning()) autosave = Start(SaveWhileNeeded());
}

TaskOf<bool> Autosave::SaveAndWaitForSaveToFinish() {
    Save();
    co_await Until([this] { return !needToSave; });
    co_return succeeded;
}

Task Autosave::SaveWhileNeeded() {
    constexpr int mostFailures = 7;
    int failures = 0;
    while (needToSave) {
        co_await EndOfFrame();  // whatever else this frame changes goes along
        // Cleared before the content is put together, so a Save during the call sets it again and
        // brings another round.
        askedAgain = false;
        BaseResponse answer = co_await SaveInternal();
        succeeded = answer.success;
        // Only failures worth another try count, and the seventh in a row ends the attempts.
        bool triesAgain = !succeeded && IsWorthAnotherTry(answer) && ++failures < mostFailures;
        if (!triesAgain) {
            if (failures == mostFailures)
                LogError("Could not save {}, aborting!\nError: {}", what, answer.error.empty() ? "" : answer.error[0]);
            failures = 0;
            needToSave = askedAgain;
            if (!succeeded && !askedAgain) GaveUp();
        }
        co_await Seconds(1);
    }
}
