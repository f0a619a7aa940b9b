#include "backend/children/subuser.h"
#include "engine/tasks/run_on.h"

TaskOf<bool> Garden::Load() { return subuser.LoadGarden(); }

TaskOf<bool> Garden::Save() {
    subuser.changed = true;
    return RunOn(&subuser, subuser.SaveGarden());
}
