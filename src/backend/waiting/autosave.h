#pragma once
#include "backend/transport/answers.h"
#include "engine/scene/component.h"

/// Something whose changes go to the backend by and by. Whoever changes it asks for a save and goes on; at most once a
/// second it is sent, as it is by then.
class Autosave : public Component {
public:
    virtual void Save();
    TaskOf<bool> SaveAndWaitForSaveToFinish();  // whether the backend has it now
    bool needToSave = false;                    // asked for, and neither done nor given up

protected:
    explicit Autosave(const char* what) : what(what) {}

    virtual TaskOf<BaseResponse> SaveInternal() = 0;
    bool askedAgain = false;  // since what is sent was put together
    virtual bool IsWorthAnotherTry(const BaseResponse& answer) const = 0;
    virtual void GaveUp() {}

private:
    Task SaveWhileNeeded();

    const char* what;  // for the log
    TaskHandle autosave;
    bool succeeded = true;  // the last one

    SCENE_VALUES(Autosave, Component)
};
