#include "backend/children/profile.h"
#include "backend/children/subusers.h"
#include "backend/transport/client.h"
#include "backend/transport/internet_check.h"
#include "backend/transport/under_way.h"
#include "engine/clock.h"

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
    unconfirmed.profile.Make(Profile::Of(Record()), Profile::rules);
    unconfirmed.garden.Make(Data.Garden.data, Garden::rules);
    unconfirmed.Keep();
    schoolSettings.AfterSerializationProcessing(*this);
}

// The profile

bool Subuser::HasUnsaved() const {
    return unconfirmed.Wait() || std::ranges::any_of(WaitingFile::All(), [this](auto& file) {
               return file.child == id && !unconfirmed.IsIn(file);
           });
}

TaskOf<BaseResponse> Subuser::SaveInternal() {
    co_await Until([this] { return MayAsk(); });
    NoteChanges();
    if (!unconfirmed.profile.Wait() && (!unconfirmed.garden.Wait() || gardenSaves)) co_return {.success = true};
    UnderWay call(calls);
    BaseResponse answer = co_await Reload();
    if (answer.success) answer = co_await SendProfile();
    co_return answer;
}

TaskOf<BaseResponse> Subuser::SendProfile() {
    NoteChanges();
    askedAgain = false;
    if (!unconfirmed.profile.Wait()) co_return {.success = true};
    Settings.saves = unconfirmed.profile.Send().saves;
    auto reply = co_await TarnukAPI::Instance().Call(RequestTarnuk::SubuserSaveRequest({ToServerJSON()}, id));
    if (reply) {
        unconfirmed.profile.Confirm();
        unconfirmed.Keep();
        LookAgainSoon();
    }
    co_return reply.answer;
}

/// Another device may have saved in the same moment, and not have seen what this one did. Whenever this one reads the
/// child the next time, it is made good; so it reads it soon.
void Subuser::LookAgainSoon() {
    look.Stop();
    look = Start(LookAgain());
}
Task Subuser::LookAgain() {
    co_await Seconds(15);
    co_await Load();
}

Task Subuser::CatchUp() {
    constexpr double patience = 1;
    if (id == 0 || TxInternetCheck::IsLineLost()) co_return;
    double begun = Clock::RealSeconds();
    TaskHandle load = Start(Load());
    co_await Until([=] { return !load.IsRunning() || Clock::RealSeconds() - begun > patience; });
}

bool Subuser::IsWorthAnotherTry(const BaseResponse& answer) const {
    return answer.errorId.empty() || answer.HasError(ErrorTarnuk::undefined);
}

TaskOf<BaseResponse> Subuser::Reload() {
    TarnukAPI& client = TarnukAPI::Instance();
    auto reply = co_await client.Call(RequestTarnuk::SubuserLoadRequest({}, id));
    // While this device slept, the child may have played on another one.
    if (reply && reply.isOld) reply = co_await client.Call(RequestTarnuk::SubuserLoadRequest({}, id));
    if (reply && (!reply->HasChild() || reply->subusers->front().id != id)) {
        client.SetError("failed to reload subuser");
        co_return client.Error;
    }
    if (reply) {
        NoteChanges();
        std::string before = unconfirmed.profile.now.text;
        SetFromResponse(reply->subusers->front());
        if (unconfirmed.profile.now.text != before) TarnukAPI::Refreshed.Raise();
    }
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

// The garden

/// Nobody empties a garden: an answer without one lacks it.
void Subuser::TakeGarden(const std::string& theirs) {
    Versions& garden = unconfirmed.garden;
    Version there = Garden::Read(theirs);
    if (!there.text.empty() || garden.known.text.empty()) garden.Meet(there, Garden::rules);
    Data.Garden.data = garden.now.text;
    if (garden.Wait() && !gardenSaves) Start(SaveGarden());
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
    UnderWay save(gardenSaves);
    co_await Until([this] { return MayAsk(); });
    NoteChanges();
    if (!unconfirmed.garden.Wait()) co_return true;
    UnderWay call(calls);
    if (BaseResponse answer = co_await Reload(); !answer.success) {
        Save();  // tries it again, and takes the garden along
        co_return false;
    }
    NoteChanges();
    if (!unconfirmed.garden.Wait()) co_return true;

    std::string sent = Garden::Text(unconfirmed.garden.Send());
    auto reply = co_await TarnukAPI::Instance().Call(RequestTarnuk::SubuserSaveGardenRequest({sent}, id));
    if (reply) {
        unconfirmed.garden.Confirm();
        unconfirmed.Keep();
        LookAgainSoon();
    }
    co_return bool(reply);
}
