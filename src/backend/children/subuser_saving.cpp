#include "backend/children/profile.h"
#include "backend/children/subusers.h"
#include "backend/transport/client.h"
#include "backend/transport/internet_check.h"
#include "backend/transport/under_way.h"
#include "engine/tasks/run_on.h"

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

/// Profile and garden, each right after a look of its own: what others have changed by then is in it. When the backend
/// refuses one of them, the other is sent all the same; when it doesn't take one now, the next save begins with the
/// other.
TaskOf<BaseResponse> Subuser::SaveInternal() {
    co_await Until([this] { return MayAsk(); });
    UnderWay call(calls);
    NoteChanges();
    askedAgain = false;
    BaseResponse outcome{.success = true};
    std::vector<Versions*> untried = {&unconfirmed.profile, &unconfirmed.garden};
    if (beginsWithGarden) std::ranges::reverse(untried);
    // A look may show that something has to be sent again.
    auto next = [&] { return std::ranges::find_if(untried, &Versions::Wait); };
    for (auto found = next(); found != untried.end(); found = next()) {
        Versions& part = **found;
        untried.erase(found);
        BaseResponse look = co_await Reload();
        if (!look.success) co_return look;
        NoteChanges();
        if (!part.Wait()) continue;
        auto reply = co_await TarnukAPI::Instance().Call(RequestToSave(part));
        if (reply) {
            part.Confirm();
            unconfirmed.Keep();
            LookAgainSoon();
            continue;
        }
        outcome = reply.answer;
        beginsWithGarden = !reply.refused && &part == &unconfirmed.profile;
        if (!reply.refused) break;
    }
    co_return outcome;
}

RequestFor<BaseResponse> Subuser::RequestToSave(Versions& part) {
    const Version& sent = part.Send();
    if (&part == &unconfirmed.garden) return RequestTarnuk::SubuserSaveGardenRequest({Garden::Text(sent)}, id);
    Settings.saves = sent.saves;
    Settings.digest = sent.digest;
    return RequestTarnuk::SubuserSaveRequest({ToServerJSON()}, id);
}

/// After a look that belongs to no save.
void Subuser::SaveWhatWaits() {
    // Somebody has saved it for the first time: for a moment it may still come as it was before.
    const Versions& profile = unconfirmed.profile;
    bool hasFirstNumbers = !profile.known.saves.empty() && !profile.unnumbered.empty();
    if (unconfirmed.Wait()) Save();
    else if (hasFirstNumbers && !look.IsRunning()) LookAgainSoon();
}

/// Another device may have saved in the same moment, and not have seen what this one did. Whenever this one reads the
/// child the next time, it is made good; so it reads it soon.
void Subuser::LookAgainSoon() {
    look.Stop();
    look = Start(LookAgain());
}
Task Subuser::LookAgain() {
    constexpr float longest = 40;
    co_await Seconds(untilLook);
    if (!co_await Load()) co_return;
    if (!unconfirmed.Wait()) unconfirmed.ForgetUnnumbered();
    untilLook = unconfirmed.Wait() ? std::min(2 * untilLook, longest) : soon;  // a backend may say yes and keep nothing
}

Task Subuser::CatchUp() {
    constexpr double patience = 1;
    if (id == 0 || TxInternetCheck::IsLineLost()) co_return;
    co_await Until(IsOver(Start(Load()), patience));
}

bool Subuser::IsWorthAnotherTry(const BaseResponse& answer) const {
    return answer.errorId.empty() || answer.HasError(ErrorTarnuk::undefined);
}

TaskOf<BaseResponse> Subuser::Reload() {
    TarnukAPI& client = TarnukAPI::Instance();
    auto reply = co_await client.Call(RequestTarnuk::SubuserLoadRequest({}, id));
    // While this device slept, the child may have played on another one. What the answer lacks may have changed, too.
    bool isWhole = !reply->HasChild() || IsWhole(reply->subusers->front());
    if (reply && (reply.isOld || !isWhole)) reply = co_await client.Call(RequestTarnuk::SubuserLoadRequest({}, id));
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
    if (answer.success) SaveWhatWaits();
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
    SaveWhatWaits();
    co_return true;
}
