#pragma once
#include "backend/children/subuser.h"
#include "backend/transport/gaps.h"

/// The children of the signed-in account, and who of them plays. A new sign-in begins with none.
class Subusers : public Component {
public:
    /// Who plays: none when nobody is selected or signed in.
    static Subuser* ActiveChild();

    bool IsLoaded() const { return isLoaded; }        // until then nobody knows whether there are any
    bool IsWhole() const { return gaps.WasWhole(); }  // else the backend has left out the list, or a child's id
    /// It is no child of this account, or no more. Nobody knows that as long as the backend leaves out the list.
    bool HasNoMore(std::uint64_t id) const;
    int Count() const { return int(subusers.size()); }
    Subuser& Item(int index) const;  // throws outside of the list
    Subuser* Find(std::uint64_t id) const;
    /// All of the account, also those whose place the demo child has taken.
    std::vector<Subuser*> Known() const;
    Subuser* Active() const { return active.Get(); }
    void SelectActive(int index) { active = &Item(index); }
    void SelectActive(Subuser& child);  // who isn't on the list comes back to it
    void UnselectActive() { active = nullptr; }
    void SelectFakeSubuser();  // the demo child takes the place of all others

    /// All children, also those that this device knows; their selection stays. Who was taken out of the account leaves
    /// the list and loses its PIN, unless it is playing. What it has to save waits here: it may come back.
    TaskOf<bool> Load();
    /// When the answer to a former try was lost, the child may be there already; it isn't made twice.
    TaskOf<bool> CreateSubuser(std::string name, int icon, Subuser::Gender gender);
    /// The child of another account by its code. It can take the place of one that was made here.
    TaskOf<bool> ConnectSubuser(std::string connectCode, std::optional<std::uint64_t> mergeWithSubuserId = {});
    Ref<Subuser> CreatedSubuser;  // the last one created or connected
    void Remove(std::uint64_t id);
    static void ForgetLastKnown();  // the account is deleted

    /// What isn't here yet of all children's results, by their kind: `LoadData<RavolinSummaryData>()`.
    template <class T> TaskOf<bool> LoadData();
    TaskOf<bool> LoadDates() { return LoadData<PlayedDate>(); }

    bool HasQueue() const;  // a child's profile has a save pending; a garden's holds nobody up

    bool LocalDataExists() const;  // a child's assessment waits on this device
    /// Sends what former tries have left, while the app goes on.
    void TransferLocalData();
    /// What the backend has left out of account and children, as long as it does, less and less often.
    void AskForTheRest();

private:
    friend class Subuser;

    void Created() override;
    void Keep();  // how the backend last had the children, before the app rests
    Task Transfer();
    Task SendInTurn();
    struct Waiting;
    std::vector<Waiting> WhatWaits();
    static TaskOf<Outcome> SaveAgain(Ref<Subuser> child);
    void SendSoon();
    Task SendWhatWaits();
    Task AskUntilWhole();
    bool LacksWhatIsKnown(const SubuserLoadAllResponse& answer) const;  // of a child
    bool TakeAll(SubuserLoadAllResponse& answer);                       // false: it lacks too much
    Subuser& Take(const ResponseSubuser& record, const LastKnown& lastKnown = {});
    void Enlist(Subuser& child);
    bool IsPlaying(const Subuser& child) const;
    bool IsPinGivenOn(const Subuser& child) const;

    std::vector<Ref<Subuser>> subusers;
    Ref<Subuser> active;
    bool isLoaded = false;
    Gaps gaps;
    int loads = 0;                                            // of all children, that are under way
    std::optional<std::set<std::uint64_t>> beforeLostAnswer;  // who was there when a child was made, perhaps
    TaskHandle transfer, sending, asking;
    bool isDue = false;  // another round of what waits
    float pause = 0;     // before it

    /// Something that waits; without a number, all of that kind and child; without a child, all of that kind.
    struct Name {
        int kind = 0;
        std::uint64_t child = 0;
        int number = 0;
        auto operator<=>(const Name&) const = default;
    };
    std::map<Name, int> lastFailure;  // the higher, the later
    int failures = 0;

    SCENE_VALUES(Subusers, Component)
};
