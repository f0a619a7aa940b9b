/*
 * Loads children's results and hands new ones over for sending. Each load tells the backend the
 * lowest and highest id that a list holds, appends the answer, then sorts by id and drops doubles.
 * `LoadOne` does so for one child, `LoadData` for all on the list. A save goes the other way:
 * summary and tasks become one JSON body, which `UnsentResults` sends under the name of its kind.
 */
#include "backend/children/subusers.h"
#include "backend/results/task_rows.h"
#include "backend/transport/client.h"
#include "backend/waiting/unsent_results.h"
#include <fmt/ranges.h>

// Loading: the backend is told which ids are here, and answers with what lies outside.

template <class T> static std::pair<std::uint64_t, std::uint64_t> HeldIds(const std::vector<T>& records) {
    // An empty list gives 0 and 0.
    if (records.empty()) return {};
    // The ends of the list won't do: `LoadData` leaves played dates in order of date. Ids 7, 3, 9
    // give 3 and 9.
    auto [first, last] = std::ranges::minmax_element(records, {}, &T::id);
    return {first->id, last->id};
}

/// A record may come twice when it was saved meanwhile.
template <class T> static void Sort(std::vector<T>& records) {
    // Stable, so of two records with one id the one that was here first stays: 5, 7 and a new 5
    // become the old 5 and 7.
    std::ranges::stable_sort(records, {}, &T::id);
    auto twice = std::ranges::unique(records, {}, &T::id);
    records.erase(twice.begin(), twice.end());
}

template <class T> static TaskOf<bool> LoadOne(Ref<Subuser> child) {
    auto [first, last] = HeldIds(child->Data.Get<T>());
    auto reply =
        co_await TarnukAPI::Instance().Call(RequestTarnuk::DataLoadRequest<T>({first, last}, child->id, T::identifier));
    // The child may be gone when the answer comes, so its list is looked up only after this.
    if (!reply || !child) co_return false;
    std::vector<T>& records = child->Data.Get<T>();
    if (auto& more = reply.answer.payload) std::ranges::move(*more, std::back_inserter(records));
    Sort(records);
    co_return true;
}

template <class T> TaskOf<bool> DataStore<T>::Load() { return LoadOne<T>(&subuser); }
TaskOf<bool> DataHolder::LoadDates() { return LoadOne<PlayedDate>(&subuser); }

template <class T> TaskOf<bool> Subusers::LoadData() {
    constexpr size_t most = 100;  // at once: an address can't be of any length
    // The inner loop moves `next` on: 250 children go in calls of 100, 100 and 50.
    for (size_t next = 0; next < subusers.size();) {
        std::vector<std::uint64_t> ids, firsts, lasts;
        for (; next < subusers.size() && ids.size() < most; next++) {
            auto [first, last] = HeldIds(subusers[next]->Data.Get<T>());
            ids.push_back(subusers[next]->id), firsts.push_back(first), lasts.push_back(last);
        }
        // The three lists belong together by position: the second id goes with the second lowest
        // and second highest.
        auto text = [](auto& numbers) { return fmt::format("{}", fmt::join(numbers, ",")); };
        auto reply = co_await TarnukAPI::Instance().Call(
            RequestTarnuk::DataLoadAllRequest<T>({text(ids), text(firsts), text(lasts)}, "all", T::identifier));
        if (!reply || IsGone()) co_return false;
        // One answer mixes the children. A record whose child is no longer on the list is dropped.
        for (T& record : reply.answer.payload)
            if (Subuser* child = Find(record.subuserId)) child->Data.Get<T>().push_back(std::move(record));
    }
    for (auto& child : subusers) {
        std::vector<T>& records = child->Data.Get<T>();
        Sort(records);
        // Comes after the sort by id and is stable, so entries of the same date stay in order of
        // id.
        if constexpr (std::is_same_v<T, PlayedDate>) std::ranges::stable_sort(records, {}, &PlayedDate::Date);
    }
    co_return true;
}

// Saving

static std::string Body(const std::string& summary, const std::string& tasks) {
    // Both parts must be JSON already, as they are put in unquoted. `DataHolder::Add` reads the
    // summary back from this shape.
    return R"({"summary":)" + summary + R"(,"data":)" + tasks + "}";
}

template <class T> TaskOf<bool> DataStore<T>::Save(T summary, std::vector<MixedRow> tasks) {
    BeforeSave(summary);
    subuser.NoteChanges();  // the backend never has a result whose coins were lost
    std::string rows = RequestTarnuk::ToCSV(subuser.id, tasks);
    // The rows are one CSV text, so `ToJson` makes a quoted string of them; the math assessment
    // sends its tasks as a JSON object instead.
    return UnsentResults::Send(&subuser, T::identifier, Body(ToJson(summary), ToJson(rows)));
}

TaskOf<bool> TobixMathDataStore::Save(TobixMathSummaryData summary, TobixMathData tasks) {
    return IsTaken(Send(std::move(summary), std::move(tasks), 1 + TarnukConstants::maxTriesForDataSending));
}

TaskOf<Outcome> TobixMathDataStore::Send(TobixMathSummaryData summary, TobixMathData tasks, int tries) {
    BeforeSave(summary);
    return UnsentResults::SendUnkept(&subuser, summary.identifier, Body(ToJson(summary), ToJson(tasks)), tries);
}

// The bodies of these templates stand in this file alone, so other files can link only to the
// kinds named here. A new kind needs its line for the store, and another one for `LoadData`.
template class DataStore<RavolinSummaryData>;
template class DataStore<SipunaSummaryData>;
template class DataStore<NubbetMathSummaryData>;
template class DataStore<TobixMathSummaryData>;
template class DataStore<TobixDeuSummaryData>;
template class DataStore<BreltSummaryData>;
template TaskOf<bool> Subusers::LoadData<RavolinSummaryData>();
template TaskOf<bool> Subusers::LoadData<SipunaSummaryData>();
template TaskOf<bool> Subusers::LoadData<NubbetMathSummaryData>();
template TaskOf<bool> Subusers::LoadData<TobixMathSummaryData>();
template TaskOf<bool> Subusers::LoadData<TobixDeuSummaryData>();
template TaskOf<bool> Subusers::LoadData<PlayedDate>();
