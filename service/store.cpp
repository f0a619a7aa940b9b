/*
 * Keeps the service's records in an SQLite file and runs statements on one connection. The
 * constructor makes the tables in a new file. Prepare compiles a statement's text once and keeps
 * it; a Use then binds values to it, steps through its rows and leaves it reset for the next
 * caller. Failures of opening, preparing, binding and stepping become exceptions through Check.
 */
#include "store.h"
#include <fmt/core.h>
#include <sqlite3.h>
#include <stdexcept>

// Members of the wire's records keep their names as columns. Records that are only handed through stay JSON texts.
constexpr const char* tables = R"(
CREATE TABLE keys (name TEXT PRIMARY KEY, value TEXT NOT NULL) WITHOUT ROWID;

CREATE TABLE account (
    id INTEGER PRIMARY KEY AUTOINCREMENT,
    settings TEXT NOT NULL,
    notification TEXT NOT NULL,
    school TEXT NOT NULL DEFAULT '{"trainAtHome":false}',
    accepted INTEGER NOT NULL DEFAULT 0,
    terms TEXT NOT NULL DEFAULT '[]',
    password TEXT NOT NULL DEFAULT ''
);
CREATE UNIQUE INDEX account_email ON account (nullif(lower(notification ->> 'email'), ''));

-- What signs in: a device with its secret, the code on a printed card, a login at another service.
CREATE TABLE device (
    token TEXT PRIMARY KEY,
    secret TEXT NOT NULL,
    account INTEGER NOT NULL REFERENCES account ON DELETE CASCADE,
    name TEXT NOT NULL
) WITHOUT ROWID;
CREATE INDEX device_account ON device (account);
CREATE TABLE access (
    service TEXT NOT NULL,
    token TEXT NOT NULL,
    account INTEGER NOT NULL REFERENCES account ON DELETE CASCADE,
    PRIMARY KEY (service, token)
) WITHOUT ROWID;
CREATE INDEX access_account ON access (account);

-- Mails with a link that somebody has to open.
CREATE TABLE mail (
    id TEXT PRIMARY KEY,
    kind TEXT NOT NULL,
    email TEXT NOT NULL,
    sent INTEGER NOT NULL,
    opened INTEGER NOT NULL DEFAULT 0,
    account INTEGER REFERENCES account ON DELETE CASCADE,
    token TEXT NOT NULL DEFAULT ''
) WITHOUT ROWID;
CREATE INDEX mail_account ON mail (account);

CREATE TABLE child (
    id INTEGER PRIMARY KEY AUTOINCREMENT,
    account INTEGER NOT NULL REFERENCES account ON DELETE CASCADE,
    name TEXT NOT NULL,
    icon INTEGER NOT NULL,
    gender INTEGER NOT NULL,
    day INTEGER NOT NULL DEFAULT 1,
    gold INTEGER NOT NULL DEFAULT 0,
    playedGamesCount INTEGER NOT NULL DEFAULT 0,
    gameSettings TEXT NOT NULL DEFAULT '',
    lastPlayedDate TEXT NOT NULL DEFAULT '',
    developer INTEGER NOT NULL DEFAULT 0,
    badgeList TEXT NOT NULL DEFAULT '[]',
    garden TEXT NOT NULL DEFAULT '',
    blockbuilder TEXT NOT NULL DEFAULT '',
    product TEXT NOT NULL,
    dynamicTrainingScore INTEGER NOT NULL DEFAULT 0,
    dayStartDynamicTrainingScore INTEGER NOT NULL DEFAULT 0,
    accumulatedTrainingScore INTEGER NOT NULL DEFAULT 0,
    pin TEXT NOT NULL DEFAULT '',
    school TEXT NOT NULL DEFAULT '{"focusTraining":[],"focusTrainingUntil":"","focusTrainingProduct":"","tobix24m":"","tobixlm":"","tobix14d":"","brelt":"","doFocusTraining":false,"doTobix24M":false,"doTobixLM":false,"doTobix14D":false,"isStoryActive":false,"isBreltEnabled":false,"unlimitedPlay":true,"tobix24mGrade":-1,"tobix14dGrade":-1,"isQuendaStudie2020Participant":false,"use2019StudyTraininsplan":false}',
    tobixStoryData TEXT NOT NULL DEFAULT '',
    connectCode TEXT NOT NULL DEFAULT ''
);
CREATE INDEX child_account ON child (account);

-- A school's child that its parents see at home.
CREATE TABLE link (
    account INTEGER NOT NULL REFERENCES account ON DELETE CASCADE,
    child INTEGER NOT NULL REFERENCES child ON DELETE CASCADE,
    PRIMARY KEY (account, child)
) WITHOUT ROWID;
CREATE INDEX link_child ON link (child);

CREATE VIEW seen AS
    SELECT account AS viewer, id AS child, 0 AS linked FROM child
    UNION ALL SELECT account, child, 1 FROM link;

CREATE TABLE summary (
    id INTEGER PRIMARY KEY AUTOINCREMENT,
    child INTEGER NOT NULL REFERENCES child ON DELETE CASCADE,
    kind TEXT NOT NULL,
    summary TEXT NOT NULL,
    data TEXT NOT NULL
);
CREATE INDEX summary_child ON summary (child, kind);

CREATE TABLE playedDate (
    id INTEGER PRIMARY KEY AUTOINCREMENT,
    child INTEGER NOT NULL REFERENCES child ON DELETE CASCADE,
    day INTEGER NOT NULL,
    playedDate TEXT NOT NULL,
    description TEXT NOT NULL
);
CREATE INDEX playedDate_child ON playedDate (child);

CREATE TABLE event (id INTEGER PRIMARY KEY, name TEXT NOT NULL, event TEXT NOT NULL);
CREATE TABLE ticket (id INTEGER PRIMARY KEY, subject TEXT NOT NULL, body TEXT NOT NULL);

PRAGMA user_version = 1;
)";

// SQLITE_ROW and SQLITE_DONE are the good results of a step. The message is that of the
// connection's latest failure, so the result has to be checked before anything else is called on
// it.
static void Check(sqlite3* database, int result) {
    if (result != SQLITE_OK && result != SQLITE_ROW && result != SQLITE_DONE)
        throw std::runtime_error(fmt::format("database: {}", sqlite3_errmsg(database)));
}

Store::Store(const std::filesystem::path& file) {
    Check(database, sqlite3_open(file.c_str(), &database));
    // sqlite3_exec runs all statements of a text, which the creation of the tables needs; Prepare
    // compiles only the first.
    auto run = [&](const char* sql) { Check(database, sqlite3_exec(database, sql, nullptr, nullptr, nullptr)); };
    // SQLite keeps foreign_keys per connection, so it must be set at each start; the cascading
    // deletes depend on it. The last value lets a statement wait up to five seconds for a lock.
    run("PRAGMA synchronous = OFF; PRAGMA journal_mode = WAL; PRAGMA foreign_keys = ON; PRAGMA busy_timeout = 5000;");
    // A new file has version 0, and the last statement of `tables` makes it 1 within the same
    // transaction. A creation that was cut off is thus undone and repeated at the next start. A
    // file with version 1 doesn't notice later changes of `tables`.
    if (Number("PRAGMA user_version") == 0) {
        run("BEGIN IMMEDIATE");
        run(tables);
        run("COMMIT");
    }
    // The log of changes outlives a killed program. Only a power cut could cost the last moments.
    run("PRAGMA synchronous = NORMAL");
}

Store::~Store() {
    // Statements go first: sqlite3_close refuses to close a connection that still has some.
    for (auto& [sql, statement] : statements) sqlite3_finalize(statement);
    sqlite3_close(database);
}

sqlite3_stmt* Store::Prepare(std::string_view sql) {
    // A reference into the map, so that compiling fills the entry itself. After a failure the
    // entry stays null and the next call tries again.
    sqlite3_stmt*& statement = statements[std::string(sql)];
    if (!statement) Check(database, sqlite3_prepare_v2(database, sql.data(), sql.size(), &statement, nullptr));
    return statement;
}

// Speaks of the connection's latest insert, whoever made it, so ask before the next one. Inserts
// into tables WITHOUT ROWID, such as device and access, don't count.
std::int64_t Store::LastId() const { return sqlite3_last_insert_rowid(database); }

// The lock is taken before BEGIN, because a connection can't have two transactions at once. A
// thread that holds one must not start another: it would wait for itself.
Store::Transaction::Transaction(Store& store) : store(store), turn(store.turn) { store.Run("BEGIN"); }

Store::Transaction::~Transaction() {
    // The lock is released only after this body, so the next caller begins after the rollback.
    if (open) store.Run("ROLLBACK");
}

void Store::Transaction::Commit() {
    store.Run("COMMIT");
    // Reached only when COMMIT worked; otherwise the destructor still rolls back.
    open = false;
}

Store::Use::~Use() {
    // Makes the kept statement usable again and ends its reading. The bindings must go too, as
    // they point to texts of the caller that won't live on.
    sqlite3_reset(statement);
    sqlite3_clear_bindings(statement);
}

// True when a row can be read, false when the statement is finished.
bool Store::Use::Step() {
    int result = sqlite3_step(statement);
    Check(sqlite3_db_handle(statement), result);
    return result == SQLITE_ROW;
}

int Store::Use::Columns() const { return sqlite3_column_count(statement); }

std::string Store::Use::Text(int column) const {
    // NULL becomes an empty text. The text is asked for before its length, as that call may
    // convert the value; the length keeps zero bytes inside the text.
    auto text = reinterpret_cast<const char*>(sqlite3_column_text(statement, column));
    return {text ? text : "", static_cast<std::size_t>(sqlite3_column_bytes(statement, column))};
}

// NULL gives 0, so a caller can't tell the two apart.
std::int64_t Store::Use::Number(int column) const { return sqlite3_column_int64(statement, column); }

void Store::Use::Bind(int place, std::int64_t value) {
    Check(sqlite3_db_handle(statement), sqlite3_bind_int64(statement, place, value));
}

void Store::Use::Bind(int place, std::string_view value) {
    // SQLITE_STATIC means that the text isn't copied: it has to live until the Use is gone. A null
    // pointer would bind NULL, which the NOT NULL columns refuse, hence the "".
    Check(sqlite3_db_handle(statement), sqlite3_bind_text64(statement, place, value.data() ? value.data() : "",
                                                            value.size(), SQLITE_STATIC, SQLITE_UTF8));
}
