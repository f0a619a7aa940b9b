/*
 * Loads and saves the block text of one child through the backend. The coroutines hold the child
 * by a Ref and reach the text through it, so saving sends the text as it stands when the request
 * is built.
 */
#include "backend/children/blockbuilder.h"
#include "backend/children/subuser.h"
#include "backend/transport/client.h"
#include "engine/tasks/run_on.h"

static TaskOf<bool> LoadBlocks(Ref<Subuser> child) {
    auto reply = co_await TarnukAPI::Instance().Call(RequestTarnuk::SubuserLoadBlockbuilderRequest(child->id));
    // An answer without a payload leaves the present text alone and still counts as loaded.
    if (reply && reply->payload) child->Data.Blockbuilder.data = *reply->payload;
    co_return bool(reply);
}

static TaskOf<bool> SaveBlocks(Ref<Subuser> child) {
    co_return bool(co_await TarnukAPI::Instance().Call(
        RequestTarnuk::SubuserSaveBlockbuilderRequest({child->Data.Blockbuilder.data}, child->id)));
}

TaskOf<bool> Blockbuilder::Load() { return LoadBlocks(&subuser); }
TaskOf<bool> Blockbuilder::Save() { return RunOn(&subuser, SaveBlocks(&subuser)); }
