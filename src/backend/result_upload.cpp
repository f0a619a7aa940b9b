/*
 * Sends one result, again after a failure, and files it with the child's results once the backend
 * has taken it.
 */
#include "backend/result_upload.h"
#include "backend/client.h"
#include "engine/tasks/run_on.h"

static TaskOf<bool> TryOften(Ref<Subuser> child, std::string kind, std::string body) {
    // The `<=` leaves the first try out of the maximum: 5 repeats make six tries, with a pause
    // before each but the first.
    for (int tries = 0; tries <= TarnukConstants::maxTriesForDataSending; tries++) {
        if (tries > 0) co_await Seconds(5);
        auto reply = co_await TarnukAPI::Instance().Call(RequestTarnuk::DataSaveRequest({body}, child->id, kind));
        if (reply) {
            child->Data.Add(kind, body, reply->payload, reply->payload2);
            co_return true;
        }
    }
    co_return false;
}

TaskOf<bool> UploadResult(Ref<Subuser> child, std::string kind, std::string body) {
    return RunOn(child, TryOften(child, std::move(kind), std::move(body)));
}
