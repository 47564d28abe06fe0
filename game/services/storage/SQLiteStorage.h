// The local store: one SQLite file. A sync writes its commands and the profile in one transaction; when any of it
// fails, all of it is rolled back and `Commit` says so, so that the caller can keep the commands and try again.
#pragma once

#include "game/services/storage/IStorage.h"

#include <memory>

namespace SQLite {
class Database;
}

namespace SQLiteStorage {

class Storage : public IStorage {
public:
    explicit Storage(const String& path); // makes the file when it is missing
    ~Storage() override;
    void Dispose(); // closes the file

    // Makes the container's IStorage, unless it has one: database.sqlite in the player's folder, opened on first use
    // and closed with the application. A damaged file is kept aside; only the short texts, the player's id above all,
    // are taken over from it.
    static void TryRegisterDefaultSqLiteStorage();
    static Ref<IStorage> OpenDefault();                                    // that one
    static Ref<Storage> MakeDefaultStorage(const String& pathSuffix = ""); // database{pathSuffix}.sqlite

    void BeginTransaction() override; // throws when one is open
    bool Commit() override;

    void AddCommand(const SaveSystem::Command& command) override;
    List<SaveSystem::Command> GetCommands(int32_t serialFrom, int32_t serialTo) const override;
    bool IsHaveAnyCommands() const override;
    int32_t FirstCommandSerial() const override;
    int32_t LastCommandSerial() const override;
    int32_t RemoveCommandsRange(int32_t serialFrom, int32_t serialTo) override;

    Bytes UserProfile() const override;
    void SetUserProfile(const Bytes& profile) override;
    bool IsStorageEmpty() const override { return UserProfile().IsNull(); }

    void SetString(const String& key, const String& value) override;
    String GetString(const String& key, const String& defaultValue) const override;

private:
    static Ref<Storage> OpenOrReplace(const String& name);
    SQLite::Database& Open() const;
    void MakeTables();
    // Runs a write. An error is logged and undoes the transaction, whose other writes then do nothing.
    template <class Call> void Write(const char* tag, const char* operation, Call call);
    void Fail(const char* tag, const std::string& message);
    int32_t Number(const char* query) const;

    static inline Ref<Storage> _storage;
    std::unique_ptr<SQLite::Database> _connection;
    bool _inTransaction = false;
    bool _failed = false; // something in the present transaction
};

} // namespace SQLiteStorage
