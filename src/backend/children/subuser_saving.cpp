#include "backend/children/profile.h"
#include "backend/children/subusers.h"
#include "backend/transport/client.h"
#include "backend/transport/under_way.h"
#include "engine/app.h"

void Subuser::Created() {
    App::CameBack.Add(this, [this] { isOld = true; });
}

bool Subuser::MayAsk() const {
    auto& children = TarnukAPI::Instance().Subusers;
    return !calls && children && !children->loads;
}

// What was asked for

void Subuser::Save() {
    if (id == 0) return;
    changed = true;
    Autosave::Save();
}

void Subuser::LateFrame() {
    if (changed) NoteChanges();
}

/// From here on they outlive the app.
void Subuser::NoteChanges() {
    changed = false;
    if (id == 0) return;
    unconfirmed.profile.Change(Profile::Of(Record()));
    unconfirmed.garden.Change(Data.Garden.data);
    unconfirmed.Keep();
    schoolSettings.AfterSerializationProcessing(*this);
}

// The profile

TaskOf<BaseResponse> Subuser::SaveInternal() {
    co_await Until([this] { return MayAsk(); });
    UnderWay call(calls);
    if (isOld)
        if (BaseResponse answer = co_await Reload(); !answer.success) co_return answer;
    NoteChanges();
    askedAgain = false;
    std::string sent = unconfirmed.profile.now;
    auto reply = co_await TarnukAPI::Instance().Call(RequestTarnuk::SubuserSaveRequest({ToServerJSON()}, id));
    if (reply) {
        unconfirmed.profile.Confirm(sent);
        unconfirmed.Keep();
    } else if (!IsWorthAnotherTry(reply.answer)) unconfirmed.Refused();
    co_return reply.answer;
}

bool Subuser::IsWorthAnotherTry(const BaseResponse& answer) const {
    return answer.errorId.empty() || answer.HasError(ErrorTarnuk::undefined);
}

TaskOf<BaseResponse> Subuser::Reload() {
    TarnukAPI& client = TarnukAPI::Instance();
    auto reply = co_await client.Call(RequestTarnuk::SubuserLoadRequest({}, id));
    if (reply && reply->subusers.empty()) {
        client.SetError("failed to reload subuser");
        co_return client.Error;
    }
    if (reply) SetFromResponse(reply->subusers[0]);
    co_return reply.answer;
}

TaskOf<bool> Subuser::Load() {
    co_await Until([this] { return MayAsk(); });
    UnderWay call(calls);
    BaseResponse answer = co_await Reload();
    co_return answer.success;
}

TaskOf<bool> Subuser::Delete() {
    TarnukAPI& client = TarnukAPI::Instance();
    if (!co_await client.Call(RequestTarnuk::SubuserDeleteRequest(id))) co_return false;
    client.Subusers->Remove(id);
    co_return true;
}

// The garden. Whoever has changed it last elsewhere is right, unless it is newer here.

void Subuser::TakeGarden(const std::string& theirs) {
    Versions& garden = unconfirmed.garden;
    garden.Meet(theirs, [](auto&, auto&, const std::string& theirs) { return theirs; });
    Data.Garden.data = garden.now;
    if (garden.Wait()) Start(SaveGarden());
}

TaskOf<bool> Subuser::LoadGarden() {
    if (id == 0) co_return true;
    co_await Until([this] { return MayAsk(); });
    UnderWay call(calls);
    auto reply = co_await TarnukAPI::Instance().Call(RequestTarnuk::SubuserLoadGardenRequest(id));
    if (!reply) co_return false;
    NoteChanges();
    TakeGarden(reply->payload);
    unconfirmed.Keep();
    co_return true;
}

TaskOf<bool> Subuser::SaveGarden() {
    if (id == 0) co_return true;
    co_await Until([this] { return MayAsk(); });
    UnderWay call(calls);
    if (isOld)
        if (BaseResponse answer = co_await Reload(); !answer.success) co_return false;
    NoteChanges();
    if (!unconfirmed.garden.Wait()) co_return true;

    std::string sent = unconfirmed.garden.now;
    auto reply = co_await TarnukAPI::Instance().Call(RequestTarnuk::SubuserSaveGardenRequest({sent}, id));
    if (reply) {
        unconfirmed.garden.Confirm(sent);
        unconfirmed.Keep();
    }
    co_return bool(reply);
}
