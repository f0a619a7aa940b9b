#pragma once
#include "backend/results/played_date.h"
#include "engine/data/mixed_value.h"
#include "engine/tasks/task.h"

class Subuser;

/// A child's results of one kind, by their ids: those that this device has loaded or saved.
template <class T> class DataStore {
public:
    explicit DataStore(Subuser& subuser) : subuser(subuser) {}
    DataStore(const DataStore&) = delete;
    virtual ~DataStore() = default;

    std::vector<T> data;

    /// Asks for what isn't here yet.
    TaskOf<bool> Load();
    /// Row 0 of the tasks names the columns. To be started or waited for; it goes on when who waits is gone, and what
    /// the backend doesn't take now, it gets later.
    TaskOf<bool> Save(T summary, std::vector<MixedRow> tasks);

protected:
    virtual void BeforeSave(const T& summary) {}
    Subuser& subuser;
};
