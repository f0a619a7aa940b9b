/*
 * Fetches a child's garden into `Data.Garden.data` and sends it from there, one call each. Only
 * the save goes through `RunOn` with the child.
 */
#include "backend/garden.h"
#include "backend/client.h"
#include "backend/subuser.h"
#include "engine/tasks/run_on.h"

static TaskOf<bool> LoadGarden(Ref<Subuser> child) {
    auto reply = co_await TarnukAPI::Instance().Call(RequestTarnuk::SubuserLoadGardenRequest(child->id));
    // After a failed call the garden stays as it was.
    if (reply) child->Data.Garden.data = reply->payload;
    co_return bool(reply);
}

static TaskOf<bool> SaveGarden(Ref<Subuser> child) {
    co_return bool(co_await TarnukAPI::Instance().Call(
        RequestTarnuk::SubuserSaveGardenRequest({child->Data.Garden.data}, child->id)));
}

TaskOf<bool> Garden::Load() { return LoadGarden(&subuser); }
TaskOf<bool> Garden::Save() { return RunOn(&subuser, SaveGarden(&subuser)); }
