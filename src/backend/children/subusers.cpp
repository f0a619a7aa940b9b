#include "backend/children/subusers.h"
#include "backend/children/child_rules.h"
#include "backend/transport/client.h"
#include "backend/transport/internet_check.h"
#include "backend/transport/under_way.h"
#include "backend/waiting/kept_file.h"
#include "backend/waiting/unsent_results.h"
#include "engine/app.h"
#include "engine/clock.h"
#include "engine/data/text.h"
#include "engine/log.h"
#include "engine/storage/files.h"
#include "engine/tasks/run_on.h"

COMPONENT(Subusers)

// The list

Subuser* Subusers::ActiveChild() {
    auto* client = TarnukAPI::IfThere();
    return client && client->Subusers ? client->Subusers->Active() : nullptr;
}

Subuser& Subusers::Item(int index) const { return *subusers.at(size_t(index)); }

Subuser* Subusers::Find(std::uint64_t id) const {
    auto found = std::ranges::find_if(subusers, [&](auto& child) { return child->id == id; });
    return found != subusers.end() ? found->Get() : nullptr;
}

std::vector<Subuser*> Subusers::Known() const {
    std::vector<Subuser*> children = object().AllBelow<Subuser>();
    std::erase_if(children, &Subuser::hasLeft);
    return children;
}

bool Subusers::HasNoMore(std::uint64_t id) const { return IsWhole() && !std::ranges::count(Known(), id, &Subuser::id); }

void Subusers::SelectFakeSubuser() {
    active = &TarnukApiExtensions::fakeSubuser();
    subusers = {active};
}

void Subusers::SelectActive(Subuser& child) {
    active = &child;
    Enlist(child);
}

void Subusers::Enlist(Subuser& child) {
    child.hasLeft = false;
    if (!std::ranges::count(subusers, Ref(&child))) subusers.push_back(&child);
}

void Subusers::Remove(std::uint64_t id) {
    for (Subuser* child : object().AllBelow<Subuser>())
        if (child->id == id) {
            std::erase(subusers, Ref(child));
            if (active == child) active = nullptr;
            Destroy(&child->object());
        }
    TobixMathDataStore::DeleteLocalData(id);
    for (auto& file : WaitingFile::All())
        if (file.child == id) file.Delete();
}

bool Subusers::HasQueue() const {
    return std::ranges::any_of(object().AllBelow<Subuser>(), [](Subuser* child) {
        return child->needToSave && (child->changed || child->unconfirmed.profile.Wait());
    });
}

void Subusers::Created() {
    for (auto* event : {&App::WentToBackground, &App::Quits}) event->Add(this, &Subusers::Keep);
    TxInternetCheck::LineIsBack.Add(this, &Subusers::SendSoon);
}

/// One file for all: a school has many children.
static std::filesystem::path LastKnownFile() { return PersistentFolder() / "last_known"; }
using AllLastKnown = std::map<std::string, LastKnown>;

void Subusers::Keep() {
    AllLastKnown all;
    std::uint64_t account = TarnukAPI::Instance().User ? TarnukAPI::Instance().User->id : 0;
    for (Subuser* child : Known())
        if (child->id != 0) all[std::to_string(child->id)] = child->unconfirmed.Known(account);
    if (IsWhole() && account) KeptFile::Write(LastKnownFile(), ToJson(all));
    KeptFile::WriteAgain();
}

void Subusers::ForgetLastKnown() { KeptFile::Delete(LastKnownFile()); }

// From the backend. Who signs in meanwhile has other children: what comes then is of no use.

/// Children that left the list for the demo child are still there, with what they have to save.
Subuser& Subusers::Take(const ResponseSubuser& record, const LastKnown& lastKnown) {
    auto known = object().AllBelow<Subuser>();
    auto found = std::ranges::find(known, record.id, &Subuser::id);
    Subuser& child = found != known.end() ? **found : MakeObject("child", &object()).Add<Subuser>();
    child.SetFromResponse(record, lastKnown);
    child.SaveWhatWaits();
    Enlist(child);
    return child;
}

bool Subusers::LacksWhatIsKnown(const SubuserLoadAllResponse& answer) const {
    auto known = object().AllBelow<Subuser>();
    auto isWhole = [&](const ResponseSubuser& record) {
        auto child = std::ranges::find(known, record.id, &Subuser::id);
        return child == known.end() || (*child)->IsWhole(record);
    };
    return answer.subusers && !std::ranges::all_of(*answer.subusers, isWhole);
}

bool Subusers::TakeAll(SubuserLoadAllResponse& answer) {
    TarnukAPI& client = TarnukAPI::Instance();
    auto lastKnown = JsonTarnuk::FromJson<AllLastKnown>(KeptFile::Read(LastKnownFile()).value_or(""), true);
    auto isOurs = [&](auto& child) { return child.second.account == client.User->id; };
    bool isNew = Known().empty() && client.User->id && std::ranges::none_of(*lastKnown, isOurs) &&
                 !std::ranges::count(WaitingFile::All(), client.User->id, &WaitingFile::account);
    if (!answer.subusers && isNew) answer.subusers.emplace();
    if (!gaps.MayBeTaken(answer.IsWhole())) {
        client.SetError("The answer holds no children");
        return false;
    }
    std::erase_if(subusers, [this](auto& child) { return child->id == 0 && child != active; });
    for (auto& record : answer.subusers.value_or(std::vector<ResponseSubuser>()))
        if (record.id) Take(record, (*lastKnown)[std::to_string(record.id)]);
    isLoaded = true;
    return true;
}

/// At the menu somebody may still be selected whose results were looked at.
bool Subusers::IsPlaying(const Subuser& child) const {
    return active == &child && Scenes::ActiveName() != "TxMainMenu";
}

bool Subusers::IsPinGivenOn(const Subuser& child) const {
    return std::ranges::any_of(Known(),
                               [&](Subuser* other) { return other != &child && Trim(other->pin) == Trim(child.pin); });
}

/// What the first list lacks may have changed, too. Without another one it counts all the same: it has the PINs, and a
/// child may be waiting at the school's door.
static TaskOf<SubuserLoadAllResponse> AskAgain(Ref<Subusers> children, SubuserLoadAllResponse first) {
    constexpr double patience = 5;
    TarnukAPI& client = TarnukAPI::Instance();
    auto second = std::make_shared<std::optional<Reply<SubuserLoadAllResponse>>>();
    TaskHandle look = children->Start(KeepResult(client.Call(RequestTarnuk::SubusersLoadAllRequest({})), second));
    co_await Until(IsOver(look, patience));
    look.Stop();
    client.ClearError();
    bool hasCome = *second && **second && (*second)->answer.IsWhole();
    co_return hasCome ? (*second)->answer : first;
}

TaskOf<bool> Subusers::Load() {
    std::vector<Ref<Subuser>> missing;  // in all answers
    for (Subuser* child : Known()) missing.emplace_back(child);
    UnderWay load(loads);  // no save begins, and those that are under way end first
    co_await Until([this] { return std::ranges::none_of(object().AllBelow<Subuser>(), &Subuser::calls); });
    co_await TarnukConstants::SyncTimeOffset();
    // The backend may read from copies that lag behind, and don't know yet who was made just now.
    constexpr int mostLooks = 4;
    for (int looks = 0; looks == 0 || (!missing.empty() && looks < mostLooks); looks++) {
        if (looks > 0) co_await Seconds(1);
        auto reply = co_await TarnukAPI::Instance().Call(RequestTarnuk::SubusersLoadAllRequest({}));
        if (reply && !IsGone() && LacksWhatIsKnown(reply.answer))
            reply.answer = co_await AskAgain(this, std::move(reply.answer));
        if (!reply || IsGone() || !TakeAll(reply.answer)) co_return false;
        std::erase_if(missing, [&](auto& child) {
            return !child || child->hasLeft || IsPlaying(*child) || !reply->LacksChild(child->id);
        });
        for (auto& child : missing)
            if (IsPinGivenOn(*child)) child->pin.clear();
    }
    for (auto& child : missing) {
        child->hasLeft = true;
        child->pin.clear();
        std::erase(subusers, child);
    }
    if (!missing.empty()) TarnukAPI::Refreshed.Raise();
    co_return true;
}

TaskOf<bool> Subusers::CreateSubuser(std::string name, int icon, Subuser::Gender gender) {
    if (beforeLostAnswer && !co_await Load()) co_return false;
    auto isMade = [&](auto& child) {
        return beforeLostAnswer && child->name == name && !beforeLostAnswer->contains(child->id);
    };
    if (auto made = std::ranges::find_if(subusers, isMade); made != subusers.end()) {
        CreatedSubuser = *made;
        beforeLostAnswer.reset();
        co_return true;
    }
    beforeLostAnswer.emplace();  // also when who waits for it goes away
    for (auto& child : subusers) beforeLostAnswer->insert(child->id);
    TarnukAPI& client = TarnukAPI::Instance();
    auto reply =
        co_await client.Call(RequestTarnuk::SubuserCreateRequest({.name = name, .icon = icon, .gender = gender}));
    if (reply->HasChild() || reply.refused) beforeLostAnswer.reset();
    if (reply && !reply->HasChild()) client.SetError("failed to create subuser");
    if (!reply || !reply->HasChild() || IsGone()) co_return false;
    CreatedSubuser = &Take(reply->subusers->front());
    co_return true;
}

TaskOf<bool> Subusers::ConnectSubuser(std::string connectCode, std::optional<std::uint64_t> mergeWithSubuserId) {
    TarnukAPI& client = TarnukAPI::Instance();
    if (mergeWithSubuserId) {
        // The backend hands on what it has of the child that goes, so it has to have everything.
        Ref<Subuser> goes = Find(*mergeWithSubuserId);
        if (goes) co_await goes->Data.Tobix.EvaluateAndSaveFromFile();
        if (goes) co_await goes->SaveAndWaitForSaveToFinish();
        co_await Until([this] { return !transfer.IsRunning(); });  // it may be sending one of them
        for (auto& file : WaitingFile::All())
            if (goes && file.child == goes->id) co_await UnsentResults::SendAgain(goes, file);
        if (goes && (goes->Data.Tobix.LocalDataExists() || goes->HasUnsaved())) {
            client.SetError("failed to save subuser");
            co_return false;
        }
    }
    std::string replaced = mergeWithSubuserId ? std::to_string(*mergeWithSubuserId) : "";
    auto reply = co_await client.Call(
        RequestTarnuk::SubuserConnectRequest({.connectCode = connectCode, .oldSubuser = replaced}));
    if (!reply || !reply->HasChild() || IsGone()) co_return bool(reply);
    if (mergeWithSubuserId) Remove(*mergeWithSubuserId);
    CreatedSubuser = &Take(reply->subusers->front());
    co_return true;
}

// What former tries have left

constexpr float shortestPause = 5;

bool Subusers::LocalDataExists() const {
    return std::ranges::any_of(subusers, [](auto& child) { return child->Data.Tobix.LocalDataExists(); });
}

void Subusers::TransferLocalData() {
    if (!transfer.IsRunning()) transfer = Start(Transfer());
}

struct Subusers::Waiting {
    Name name;
    Ref<Subuser> child;
    TaskOf<Outcome> sending;  // begins when it is waited for
};

std::vector<Subusers::Waiting> Subusers::WhatWaits() {
    enum Kind { Profile, Test, Result };
    std::map<std::uint64_t, Subuser*> children;
    for (Subuser* child : Known()) children[child->id] = child;
    std::vector<Waiting> all;
    for (auto& [id, child] : children)
        if (child->unconfirmed.Wait()) all.push_back({{Profile, id}, child, SaveAgain(child)});
    for (auto [id, number] : TobixMathDataStore::Waiting())
        if (Subuser* child = children[id])
            all.push_back({{Test, id, number}, child, child->Data.Tobix.SendAgain(number)});
    for (auto& file : WaitingFile::All()) {
        Subuser* child = children[file.child];
        if (child && file.IsResult())
            all.push_back({{Result, child->id, file.number}, child, UnsentResults::SendAgain(child, file)});
        if (!child && HasNoMore(file.child) && file.IsOld() && file.Take()) file.Delete();
    }
    return all;
}

TaskOf<Outcome> Subusers::SaveAgain(Ref<Subuser> child) {
    if (child->needToSave) co_return Outcome::Unclear;  // it is being tried
    BaseResponse answer = co_await child->SaveInternal();
    if (answer.success) co_return Outcome::Taken;
    co_return answer.IsRefusal() ? Outcome::HeldBack : Outcome::Failed;
}

/// Its own work, which ends also when the child is deleted.
static TaskOf<Outcome> Work(Ref<Subuser> child, TaskOf<Outcome> work) {
    auto outcome = std::make_shared<std::optional<Outcome>>();
    TaskHandle own = child->Start(KeepResult(std::move(work), outcome));
    co_await Until([=] { return !own.IsRunning(); });
    co_return outcome->value_or(Outcome::HeldBack);
}

/// One round. It ends once more calls have failed than things have arrived: a backend that can't is asked once, and a
/// weak line holds up little. What has failed comes last from then on: its kind, among these its child, and of this
/// child it itself. So what fails for ever holds up nothing.
Task Subusers::SendInTurn() {
    std::vector<Waiting> all = WhatWaits();
    std::ranges::stable_sort(all, {}, [this](const Waiting& each) {
        auto [kind, child, number] = each.name;
        return std::array{lastFailure[{kind}], lastFailure[{kind, child}], lastFailure[each.name]};
    });
    int before = failures, arrived = 0;
    for (Waiting& each : all) {
        auto [kind, child, number] = each.name;
        bool wasUnclear = lastFailure[{kind, child}] > before;  // the same question would get the same answer
        if (!each.child || wasUnclear) continue;
        Outcome outcome = co_await Work(each.child, std::move(each.sending));
        if (outcome == Outcome::Taken) {
            pause = shortestPause;
            arrived++;
        }
        if (outcome == Outcome::Taken || outcome == Outcome::HeldBack) continue;
        lastFailure[{kind}] = lastFailure[{kind, child}] = lastFailure[each.name] = ++failures;
        SendSoon();
        if (outcome == Outcome::Failed && --arrived < 0) co_return;
    }
}

Task Subusers::Transfer() {
    bool areTests = LocalDataExists();
    Stopwatch watch;
    watch.Start();
    if (areTests) Log("LocalDataExists! Sending ...");
    co_await SendInTurn();
    if (areTests)
        Log("Done! ({}ms). Result: {}", Clock::Milliseconds(watch.Seconds()),
            LocalDataExists() ? "FAILED! LocalData still exists" : "Success");
    TobixMathDataStore::DeleteOldLocalData(*this);
}

void Subusers::SendSoon() {
    isDue = true;
    if (isLoaded && !sending.IsRunning()) sending = Start(SendWhatWaits());
}

/// Whatever was given up, some seconds later. The backend may be away all the same, or refuse one thing again and
/// again: as long as nothing arrives, the pauses grow.
Task Subusers::SendWhatWaits() {
    constexpr float longest = 40;
    pause = shortestPause;
    while (std::exchange(isDue, false)) {
        co_await Seconds(std::exchange(pause, std::min(2 * pause, longest)));
        TransferLocalData();
        co_await transfer;
        co_await Until([this] { return !TxInternetCheck::IsLineLost() && !HasQueue(); });
    }
}

void Subusers::AskForTheRest() {
    if (!asking.IsRunning()) asking = Start(AskUntilWhole());
}

Task Subusers::AskUntilWhole() {
    constexpr float shortest = 5, longest = 600;
    TarnukAPI& client = TarnukAPI::Instance();
    auto isWhole = [&] { return IsWhole() && client.User->IsWhole(); };
    for (float pause = shortest; !isWhole(); pause = std::min(2 * pause, longest)) {
        co_await Seconds(pause);
        if (co_await client.Refresh() && isWhole()) TarnukAPI::Refreshed.Raise();
    }
}
