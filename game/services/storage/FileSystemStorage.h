// The saves of older versions: the profile and the command log as plain files, texts in the preferences. Today it is
// only read, once, by the move to the database; nothing that it finds damaged is deleted.
#pragma once

#include "game/services/storage/IStorage.h"

namespace FileSystemStorage {

class Storage : public IStorage {
public:
    static constexpr const char* CommandsFile = "commands.bin";
    static constexpr const char* ProfileFile = "saveRealtime.bin";
    static constexpr const char* ProfileBackup = "saveRealtime.bin.bak";
    static constexpr const char* SaveCrcKey = "SaveCRC"; // preference: checksum of the profile file, 0 for none

    static void RemoveCachedFiles(); // all of the older versions' saves

    void BeginTransaction() override; // there are none; each write counts by itself
    bool Commit() override;

    // All records of the log up to the first damaged one.
    List<SaveSystem::Command> GetCommands(int32_t serialFrom, int32_t serialTo) const override;
    void AddCommand(const SaveSystem::Command& command) override;
    bool IsHaveAnyCommands() const override;
    int32_t FirstCommandSerial() const override;
    int32_t LastCommandSerial() const override;
    int32_t RemoveCommandsRange(int32_t serialFrom, int32_t serialTo) override;

    Bytes UserProfile() const override; // the backup when the file itself is damaged
    void SetUserProfile(const Bytes& profile) override;
    bool IsStorageEmpty() const override;

    void SetString(const String& key, const String& value) override;
    String GetString(const String& key, const String& defaultValue) const override;

private:
    struct Record {
        List<SaveSystem::Command> commands;
        size_t size; // in the file
    };
    static std::vector<Record> ReadLog();
    static List<SaveSystem::Command> AllCommands();
};

} // namespace FileSystemStorage
