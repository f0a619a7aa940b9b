#pragma once
#include "backend/assessments/assessment_stores.h"
#include "backend/children/blockbuilder.h"
#include "backend/children/garden.h"
#include "backend/results/game_summaries.h"

using RavolinDataStore = DataStore<RavolinSummaryData>;
using SipunaDataStore = DataStore<SipunaSummaryData>;
using NubbetDataStore = DataStore<NubbetMathSummaryData>;
using BreltDataStore = DataStore<BreltSummaryData>;

/// What a child has done so far, kind by kind.
struct DataHolder {
    explicit DataHolder(Subuser& subuser)
        : subuser(subuser), Tobix(subuser), Ravolin(subuser), Nubbet(subuser), Sipuna(subuser), TobixD(subuser),
          Brelt(subuser), Garden(subuser), Blockbuilder(subuser) {}

    Subuser& subuser;

    std::vector<PlayedDate> playedDates;  // by date; behind them, those of results that were sent since
    TobixMathDataStore Tobix;
    RavolinDataStore Ravolin;
    NubbetDataStore Nubbet;
    SipunaDataStore Sipuna;
    TobixDeuDataStore TobixD;
    BreltDataStore Brelt;
    ::Garden Garden;
    ::Blockbuilder Blockbuilder;

    TaskOf<bool> LoadDates();  // those that aren't here yet
    /// The backend has taken a result of that kind, from the body in which it was sent.
    void Add(const std::string& kind, const std::string& body, std::uint64_t id, const std::optional<PlayedDate>& day);

    /// `Get<RavolinSummaryData>()` and so on; `PlayedDate` is one of the kinds.
    template <class T> std::vector<T>& Get();
    /// Calls `visit` with each list.
    void EachKind(auto visit) {
        visit(playedDates), visit(Ravolin.data), visit(Sipuna.data), visit(Tobix.data), visit(Nubbet.data);
        visit(TobixD.data), visit(Brelt.data);
    }
};

/// The body in which a result is sent, without its rows.
template <class T> struct SentResult {
    T summary;
    BOOST_DESCRIBE_CLASS(SentResult, (), (summary), (), ())
};

template <class T> std::vector<T>& DataHolder::Get() {
    std::vector<T>* found = nullptr;
    EachKind([&](auto& list) {
        if constexpr (std::is_same_v<decltype(list), std::vector<T>&>) found = &list;
    });
    return *found;
}
