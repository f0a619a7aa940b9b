/*
 * Offers statements on one SQLite connection as calls that take values and give copies of what was
 * found. Each call fetches the prepared statement for its text, and a Use binds, steps and finally
 * resets it. These calls don't lock anything themselves; what belongs together, or must not mix
 * with other threads, is wrapped in a Transaction.
 */
#pragma once
#include <cstdint>
#include <filesystem>
#include <mutex>
#include <optional>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

// Named only, so that just store.cpp needs SQLite's header.
struct sqlite3;
struct sqlite3_stmt;

/// The database in the data folder. What was committed is there after the program has been killed.
class Store {
public:
    explicit Store(const std::filesystem::path& file);
    ~Store();
    // A copy would finalize the same statements and close the same connection a second time.
    Store(const Store&) = delete;

    // Statements take their values in the order of their "?". Answers are those of the first row.

    template <class... Values> void Run(std::string_view sql, const Values&... values) {
        Use statement(Prepare(sql), values...);
        // A statement that gives rows isn't finished after its first step; the rows themselves are
        // dropped.
        while (statement.Step()) {}
    }
    template <class... Values> std::optional<std::string> Text(std::string_view sql, const Values&... values) {
        Use statement(Prepare(sql), values...);
        // None means that there was no row. A row with NULL gives an empty text instead.
        if (!statement.Step()) return {};
        return statement.Text(0);
    }
    template <class... Values> std::optional<std::int64_t> Number(std::string_view sql, const Values&... values) {
        Use statement(Prepare(sql), values...);
        // None means that there was no row. A row with NULL gives 0.
        if (!statement.Step()) return {};
        return statement.Number(0);
    }
    // Empty without a row; otherwise one text for each column, numbers included.
    template <class... Values> std::vector<std::string> Row(std::string_view sql, const Values&... values) {
        Use statement(Prepare(sql), values...);
        std::vector<std::string> row;
        if (statement.Step())
            for (int column = 0; column < statement.Columns(); column++) row.push_back(statement.Text(column));
        return row;
    }

    std::int64_t LastId() const;

    /// Callers wait here for each other. What happened meanwhile is forgotten unless it was committed.
    class Transaction {
    public:
        explicit Transaction(Store& store);
        ~Transaction();
        void Commit();

    private:
        Store& store;
        std::unique_lock<std::mutex> turn;
        // Until COMMIT has worked; as long as it is true, the destructor rolls back.
        bool open = true;
    };

private:
    class Use {
    public:
        template <class... Values> explicit Use(sqlite3_stmt* statement, const Values&... values)
            : statement(statement) {
            // SQLite counts places from 1. The comma fold binds from left to right, so the values
            // meet their "?" in order.
            int place = 0;
            (Bind(++place, values), ...);
        }
        ~Use();
        bool Step();
        int Columns() const;
        std::string Text(int column) const;
        std::int64_t Number(int column) const;

    private:
        void Bind(int place, std::int64_t value);
        void Bind(int place, std::string_view value);
        void Bind(int place, const std::string& value) { Bind(place, std::string_view(value)); }
        // Without this overload a literal would be bound as a bool, since C++ prefers that
        // conversion to the one into a string_view.
        void Bind(int place, const char* value) { Bind(place, std::string_view(value)); }
        void Bind(int place, int value) { Bind(place, std::int64_t{value}); }
        void Bind(int place, bool value) { Bind(place, std::int64_t{value}); }

        sqlite3_stmt* statement;
    };

    sqlite3_stmt* Prepare(std::string_view sql);

    sqlite3* database = nullptr;
    std::unordered_map<std::string, sqlite3_stmt*> statements;  // by their text
    // Held by a Transaction for its whole life.
    std::mutex turn;
};
