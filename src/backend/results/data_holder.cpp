/*
 * Puts a result that the backend has taken into the list of its kind, and its day into the played
 * dates.
 */
#include "backend/results/data_holder.h"
#include "backend/children/subuser.h"
#include "engine/data/json.h"

void DataHolder::Add(const std::string& kind, const std::string& body, std::uint64_t id,
                     const std::optional<PlayedDate>& day) {
    EachKind([&]<class T>(std::vector<T>& results) {
        if constexpr (!std::is_same_v<T, PlayedDate>) {
            // An id that is here already isn't added again. Played dates have no summary in a
            // body, so they are handled apart.
            if (kind != T::identifier || std::ranges::count(results, id, &T::id)) return;
            T& added = results.emplace_back(FromJson<SentResult<T>>(body)->summary);
            added.id = id;
            added.subuserId = subuser.id;
        }
    });
    if (day && !std::ranges::count(playedDates, day->id, &PlayedDate::id)) playedDates.push_back(*day);
}
