/*
 * Keeps commands, the profile and texts in one SQLite file. Opening it makes or extends the tables
 * that Tables lists, and OpenOrReplace starts a new file when the old one is damaged. Changes go
 * through Write, which logs SQLite's exceptions; inside a transaction a failure also sets _failed,
 * so that later writes are skipped and Commit gives false. Reading commands lets SQLite's
 * exceptions through to the caller, while reading the profile or a text logs them and gives null
 * or the default.
 */
#include "game/services/storage/SQLiteStorage.h"

#include "base/Container.h"
#include "engine/core/Object.h"
#include "engine/platform/Files.h"
#include "game/core/DisposableHandler.h"
#include "game/services/log/ServerLog.h"

#include <SQLiteCpp/SQLiteCpp.h>
#include <filesystem>
#include <sqlite3.h>

namespace SQLiteStorage {

namespace {

struct Column {
    const char* name;
    const char* type;
    bool isKey = false;

    // Serves both the creation of a table and the later addition of a column, so the two can't
    // drift apart.
    std::string Declaration() const {
        return fmt::format("\"{}\" {} {}", name, type, isKey ? "primary key not null " : "");
    }
};
struct Table {
    const char* name;
    std::vector<Column> columns;
    const char* indexed; // none: no index of its own
};
// MakeTables brings a file up to this list. A new column of Command also has to enter
// CommandColumns, the bindings in AddCommand and the reading in GetCommands.
const std::vector<Table>& Tables() {
    static const std::vector<Table> tables = {
        {"Command",
         {{"SerialNumber", "integer", true},
          {"SerializedCommandData", "blob"},
          {"SharedLogicCrc", "bigint"},
          {"DefinitionsVersion", "bigint"},
          {"Hash", "integer"},
          {"Timestamp", "bigint"}},
         "SerialNumber"},
        {"UserProfile", {{"Id", "integer", true}, {"Data", "blob"}}, nullptr},
        {"StringPair", {{"Key", "varchar", true}, {"Value", "varchar"}}, "Key"},
    };
    return tables;
}

// By name: a column that an older file lacked stands at the end there.
constexpr const char* CommandColumns = "\"SerialNumber\", \"SerializedCommandData\", \"SharedLogicCrc\", "
                                       "\"DefinitionsVersion\", \"Hash\", \"Timestamp\"";

// A bind without a value stores null. SQLite takes a null pointer for null as well, so empty bytes
// are bound with a pointer to something and the length 0; otherwise empty would come back as null.
void BindBytes(SQLite::Statement& statement, int index, const Bytes& bytes) {
    if (bytes.IsNull())
        statement.bind(index);
    else
        statement.bind(index, bytes.IsEmpty() ? static_cast<const void*>("") : bytes.Data(),
                       static_cast<int>(bytes.Size()));
}
Bytes BytesOf(const SQLite::Column& column) {
    if (column.isNull()) return nullptr;
    return Bytes(std::span(static_cast<const uint8_t*>(column.getBlob()), static_cast<size_t>(column.getBytes())));
}
void BindText(SQLite::Statement& statement, int index, const String& text) {
    if (text.IsNull())
        statement.bind(index);
    else
        statement.bind(index, text.Std());
}
// Takes the length from SQLite rather than looking for a closing zero, so a text that contains one
// is not cut short.
String TextOf(const SQLite::Column& column) {
    return column.isNull() ? String()
                           : String(std::string_view(column.getText(), static_cast<size_t>(column.getBytes())));
}

// Just these two codes speak of the content of the file. Others, such as a locked database, must
// not count as damage, or OpenOrReplace would put a sound file aside.
bool IsDamage(const SQLite::Exception& error) {
    return error.getErrorCode() == SQLITE_CORRUPT || error.getErrorCode() == SQLITE_NOTADB;
}

} // namespace

// ---- opening

Storage::Storage(const String& path) {
    constexpr int BusyTimeoutMs = 100;
    try {
        _connection =
            std::make_unique<SQLite::Database>(path.Std(), SQLite::OPEN_READWRITE | SQLite::OPEN_CREATE, BusyTimeoutMs);
    } catch (const SQLite::Exception& error) {
        // Becomes an Error, which the handler in OpenOrReplace doesn't catch, so a file that can't
        // be opened at all is not replaced. Damaged content usually shows at the first statement
        // instead, as an SQLite::Exception.
        throw Error(fmt::format("Could not open database file: {} ({})", path, error.getErrorCode()));
    }
    std::error_code notOurs; // like the player's other files; those that SQLite adds follow it
    // With an error code the call doesn't throw, so a file system that knows no such permissions
    // doesn't stop the opening.
    std::filesystem::permissions(path.Std(), std::filesystem::perms(0600), notOurs);
    // A killed game loses nothing that was committed, and a commit need not wait for the disk; nor does an empty store.
    _connection->exec("pragma synchronous = off; pragma journal_mode = wal");
    // One transaction spans the work on the tables, and leaving by an exception rolls it back.
    // SQLite doesn't change `synchronous` inside a transaction, so the setting is restored after
    // the commit.
    SQLite::Transaction making(*_connection);
    MakeTables();
    making.commit();
    _connection->exec("pragma synchronous = normal");
}

Storage::~Storage() = default;
// The object may outlive its connection. Whoever still holds it then gets the Error from Open.
void Storage::Dispose() { _connection.reset(); }

SQLite::Database& Storage::Open() const {
    // This is no SQLite::Exception, so neither Write nor the reading methods swallow it: use after
    // Dispose reaches the caller.
    if (!_connection) throw Error("The local store is closed");
    return *_connection;
}

void Storage::MakeTables() {
    for (const Table& table : Tables()) {
        std::vector<std::string> declarations;
        for (const Column& column : table.columns) declarations.push_back(column.Declaration());
        Open().exec(fmt::format("create table if not exists \"{}\"(\n{})", table.name, fmt::join(declarations, ",\n")));

        std::vector<std::string> there;
        SQLite::Statement info(Open(), fmt::format("pragma table_info(\"{}\")", table.name));
        while (info.executeStep()) there.push_back(info.getColumn(1).getString());
        // Columns are added but not removed or changed in type. SQLite can't add a primary key
        // this way, so a key has to be there from the creation of its table.
        for (const Column& column : table.columns)
            if (std::find(there.begin(), there.end(), column.name) == there.end())
                Open().exec(fmt::format("alter table \"{}\" add column {}", table.name, column.Declaration()));
        // Comes after the columns, as the one to index may just have been added. For Command it is
        // named Command_SerialNumber.
        if (table.indexed)
            Open().exec(fmt::format("create unique index if not exists \"{0}_{1}\" on \"{0}\"(\"{1}\")", table.name,
                                    table.indexed));
    }
}

Ref<Storage> Storage::OpenOrReplace(const String& name) {
    String reason;
    try {
        auto storage = New<Storage>(engine::Files::Path(name));
        // The check stops at its first finding and gives a single row, "ok" for a sound file. Any
        // other text becomes the reason for replacing it.
        SQLite::Statement check(storage->Open(), "pragma quick_check(1)");
        reason = check.executeStep() ? TextOf(check.getColumn(0)) : String("no answer");
        // Otherwise the statement and the store end with this block, which closes the connection
        // before the file is put aside.
        if (reason == "ok") return storage;
    } catch (const SQLite::Exception& error) {
        if (!IsDamage(error)) throw;
        reason = error.what();
    }
    // The new store takes the usual name, while the damaged file is read under the name that it
    // has now.
    String aside = engine::Files::KeepAside(name.View(), reason.View());
    auto fresh = New<Storage>(engine::Files::Path(name));
    try {
        // Only texts are carried over, not commands or the profile. They are copied row by row, so
        // those read before a failure are kept, and the new store is returned in either case.
        SQLite::Database damaged(engine::Files::Path(aside.View()).Std(), SQLite::OPEN_READONLY);
        SQLite::Statement texts(damaged, "select \"Key\", \"Value\" from \"StringPair\"");
        while (texts.executeStep()) fresh->SetString(TextOf(texts.getColumn(0)), TextOf(texts.getColumn(1)));
    } catch (const SQLite::Exception& error) {
        Log::Warning("Not all texts of the damaged store can be read: {}", error.what());
    }
    return fresh;
}

Ref<IStorage> Storage::OpenDefault() {
    // One store is shared by all who come through here, and it is opened at the first request.
    if (!_storage) {
        _storage = OpenOrReplace("database.sqlite");
        Ref<engine::Object> disposer = engine::Object::Create("IStorage");
        disposer->KeepAcrossScenes();
        // Closes the store before letting go of it, so that other holders can't keep the file
        // open. With the pointer null, a later OpenDefault opens the file again.
        disposer->Add<DisposableHandler>()->Content = [] {
            _storage->Dispose();
            _storage = nullptr;
        };
    }
    return _storage;
}

void Storage::TryRegisterDefaultSqLiteStorage() {
    Container& container = ContainerHolder::Get();
    // Passes the function, not a store, so registering opens no file. An IStorage registered
    // earlier stays.
    if (!container.IsRegistred<IStorage>()) container.RegisterCustom<IStorage>(&OpenDefault);
}

// Gives each caller a store of its own, without the check for damage and the replacement. The
// suffix "2" leads to database2.sqlite.
Ref<Storage> Storage::MakeDefaultStorage(const String& pathSuffix) {
    return New<Storage>(engine::Files::Path(Format("database{}.sqlite", pathSuffix).View()));
}

// ---- transactions

template <class Call> void Storage::Write(const char* tag, const char* operation, Call call) {
    // After a failure the transaction is rolled back already, so a further write would go in by
    // itself. Skipping it keeps the rule of all or nothing.
    if (_failed) return;
    try {
        call();
    } catch (const SQLite::Exception& error) {
        Fail(tag, std::string(operation) + error.what());
    }
}

// SQLite cannot be asked whether there was a transaction: with a full disk it has ended it by itself.
void Storage::Fail(const char* tag, const std::string& message) {
    if (_inTransaction) {
        _failed = true;
        // Goes to the C function because it reports by a return value, ignored here, where the
        // wrapper would throw if there was nothing left to roll back.
        sqlite3_exec(Open().getHandle(), "rollback", nullptr, nullptr, nullptr);
    }
    // Outside a transaction a failed write is just logged, and the writes after it are tried as
    // usual.
    ServerLog::LogException(tag, message);
}

void Storage::BeginTransaction() {
    // Transactions don't nest: Commit has to come between two beginnings.
    if (_inTransaction) throw Error("A transaction of the local store is open already");
    _inTransaction = true;
    try {
        // "Immediate" takes the lock for writing now, so a database busy elsewhere fails here and
        // not at some later write.
        Open().exec("begin immediate transaction");
    } catch (const SQLite::Exception& error) {
        _failed = true; // so that its writes don't go in one by one
        ServerLog::LogException("SQLiteStorage.BeginTransaction", error.what());
    }
}

bool Storage::Commit() {
    // Goes through Write, so it does nothing after a failure, and a commit that fails itself is
    // rolled back by Fail. For that, _inTransaction has to stay set until afterwards.
    if (_inTransaction) Write("SQLiteStorage.Commit", "", [&] { Open().exec("commit"); });
    _inTransaction = false;
    // Clears the flag as it reads it. If AddCommand fails and SetUserProfile is then skipped, this
    // gives false once, and the next transaction starts afresh.
    return !std::exchange(_failed, false);
}

// ---- commands

void Storage::AddCommand(const SaveSystem::Command& command) {
    Write("Storage", "AddCommand: ", [&] {
        // A plain insert: a serial number that is already stored breaks the primary key and counts
        // as a failed write, which undoes the whole transaction.
        SQLite::Statement insert(Open(),
                                 fmt::format("insert into \"Command\" ({}) values (?, ?, ?, ?, ?, ?)", CommandColumns));
        insert.bind(1, command.SerialNumber);
        BindBytes(insert, 2, command.SerializedCommandData);
        // Widened to 64 bits, since a checksum such as 4,000,000,000 doesn't fit a signed 32-bit
        // number.
        insert.bind(3, static_cast<int64_t>(command.SharedLogicCrc));
        insert.bind(4, static_cast<int64_t>(command.DefinitionsVersion));
        // A parameter left unbound is null to SQLite, and GetCommands reads that back as no hash.
        if (command.Hash) insert.bind(5, *command.Hash);
        insert.bind(6, command.Timestamp);
        insert.exec();
    });
}

List<SaveSystem::Command> Storage::GetCommands(int32_t serialFrom, int32_t serialTo) const {
    List<SaveSystem::Command> commands;
    SQLite::Statement select(
        Open(),
        fmt::format("select {} from \"Command\" where \"SerialNumber\" between ? and ? order by \"SerialNumber\"",
                    CommandColumns));
    select.bind(1, serialFrom);
    select.bind(2, serialTo);
    while (select.executeStep()) {
        // The numbers of the columns follow the order of CommandColumns, where Hash is 4 and
        // Timestamp 5.
        SaveSystem::Command command{.SerialNumber = select.getColumn(0).getInt(),
                                    .SerializedCommandData = BytesOf(select.getColumn(1)),
                                    .SharedLogicCrc = select.getColumn(2).getUInt(),
                                    .DefinitionsVersion = select.getColumn(3).getUInt(),
                                    .Timestamp = select.getColumn(5).getInt64()};
        if (!select.getColumn(4).isNull()) command.Hash = select.getColumn(4).getInt();
        commands.Add(std::move(command));
    }
    return commands;
}

int32_t Storage::Number(const char* query) const { return Open().execAndGet(query).getInt(); } // null counts as 0
bool Storage::IsHaveAnyCommands() const { return Number("select count(\"SerialNumber\") from \"Command\"") > 0; }
// Over an empty table min and max still give one row, holding null, so the query succeeds and the
// result is 0.
int32_t Storage::FirstCommandSerial() const { return Number("select min(\"SerialNumber\") from \"Command\""); }
int32_t Storage::LastCommandSerial() const { return Number("select max(\"SerialNumber\") from \"Command\""); }

int32_t Storage::RemoveCommandsRange(int32_t serialFrom, int32_t serialTo) {
    int32_t removed = 0;
    // Two zeros are what FirstCommandSerial and LastCommandSerial give for an empty store, so
    // there is nothing to delete.
    if (serialFrom == 0 && serialTo == 0) return removed;
    Write("Storage", "RemoveCommand: ", [&] {
        SQLite::Statement remove(Open(),
                                 "delete from \"Command\" where \"SerialNumber\" >= ? and \"SerialNumber\" <= ?");
        remove.bind(1, serialFrom);
        remove.bind(2, serialTo);
        // Counts the rows that really went: with 5, 6 and 8 stored, the range 5 to 7 gives 2. A
        // skipped or failed write leaves it at 0.
        removed = remove.exec();
    });
    return removed;
}

// ---- profile and texts

Bytes Storage::UserProfile() const {
    try {
        SQLite::Statement select(Open(), "select \"Data\" from \"UserProfile\" where \"Id\" = 1");
        return select.executeStep() ? BytesOf(select.getColumn(0)) : Bytes(nullptr);
    } catch (const SQLite::Exception& error) {
        ServerLog::LogException("Storage", std::string("UserProfile.set") + error.what());
        return nullptr;
    }
}

void Storage::SetUserProfile(const Bytes& profile) {
    Write("Storage", "UserProfile.set", [&] {
        // The fixed Id keeps the table at one row, which the next profile replaces. A null profile
        // leaves the row with null data, and UserProfile gives null for it again.
        SQLite::Statement replace(Open(), "insert or replace into \"UserProfile\" (\"Id\", \"Data\") values (1, ?)");
        BindBytes(replace, 1, profile);
        replace.exec();
    });
}

void Storage::SetString(const String& key, const String& value) {
    // Spares the file a write when the value is the one already stored.
    if (GetString(key, "") == value) return;
    Write("Storage", "SetString", [&] {
        SQLite::Statement replace(Open(), "insert or replace into \"StringPair\" (\"Key\", \"Value\") values (?, ?)");
        BindText(replace, 1, key);
        BindText(replace, 2, value);
        replace.exec();
    });
}

String Storage::GetString(const String& key, const String& defaultValue) const {
    try {
        SQLite::Statement select(Open(), "select \"Value\" from \"StringPair\" where \"Key\" = ?");
        BindText(select, 1, key);
        // The default stands in for an absent row. A row whose value is null gives a null text
        // instead.
        return select.executeStep() ? TextOf(select.getColumn(0)) : defaultValue;
    } catch (const SQLite::Exception& error) {
        ServerLog::LogException("Storage", std::string("GetString") + error.what());
        return defaultValue;
    }
}

} // namespace SQLiteStorage
