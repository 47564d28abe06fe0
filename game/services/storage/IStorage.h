// What this device keeps of the player between runs: the profile, the commands that the game server has not
// acknowledged yet, and a few texts such as the player's id. SQLiteStorage is the one in use; FileSystemStorage reads
// what older versions left.
#pragma once

#include "base/Bytes.h"
#include "base/String.h"

#include <optional>

namespace SaveSystem {

// One executed command.
struct Command {
    int32_t SerialNumber = 0;
    Bytes SerializedCommandData;
    uint32_t SharedLogicCrc = 0;
    uint32_t DefinitionsVersion = 0;
    std::optional<int32_t> Hash; // of the state after it; only the last command of each write has one
    int64_t Timestamp = 0;

    bool operator==(const Command&) const = default;
};

} // namespace SaveSystem

class IStorage : public Referable {
public:
    virtual ~IStorage() = default;

    virtual void BeginTransaction() = 0;
    // Whether everything since the beginning was written. If anything failed, nothing was.
    virtual bool Commit() = 0;

    virtual void AddCommand(const SaveSystem::Command& command) = 0;
    virtual List<SaveSystem::Command> GetCommands(int32_t serialFrom, int32_t serialTo) const = 0; // both included
    virtual bool IsHaveAnyCommands() const = 0;
    virtual int32_t FirstCommandSerial() const = 0; // 0 when there is none
    virtual int32_t LastCommandSerial() const = 0;
    virtual int32_t RemoveCommandsRange(int32_t serialFrom, int32_t serialTo) = 0; // how many went

    virtual Bytes UserProfile() const = 0; // null when there is none
    virtual void SetUserProfile(const Bytes& profile) = 0;
    virtual bool IsStorageEmpty() const = 0; // no profile

    virtual void SetString(const String& key, const String& value) = 0;
    virtual String GetString(const String& key, const String& defaultValue) const = 0;
};
