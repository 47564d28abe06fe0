// The engine host: one object that owns the whole state of one player and lets it change through commands.
#pragma once

#include "base/Serializer.h"
#include "sharedlogic/commands/Command.h"
#include "sharedlogic/commands/ICommandRunner.h"
#include "sharedlogic/engine/ScheduledAction.h"

struct ModuleType;

// Adds services that only some hosts have, such as the game server's checks, before the modules are made.
class IFeature {
public:
    virtual ~IFeature() = default;
    virtual void Visit(Container& container) = 0;
};

class ISharedLogic : public Referable {
public:
    virtual ~ISharedLogic() = default;

    // The hash of the whole state, without player id, serial number and logic version. The game server compares it.
    virtual int32_t GetStateControlHash() = 0;
    virtual Bytes SerializedState() = 0;

    // Runs a command when it is the next one; one that the state already covers is skipped and leaves the result as it
    // is.
    virtual void Process(const Ref<Command>& command, CommandResult result) = 0;
    template <class T> T Process(const Ref<Command>& command) {
        T result = record::Mark<T>::First();
        Process(command, CommandResult::Into(result));
        return result;
    }
    // Replays consecutive commands. Those before a failing one stay applied.
    virtual void ApplyCommands(const List<Ref<Command>>& commands) = 0;
    // A second host of the same class over another profile, with the same definitions and feature.
    virtual Ref<ISharedLogic> Fork(const Bytes& profile) = 0;

    virtual int32_t CommandSerialNumber() const = 0;
    virtual void SetCommandSerialNumber(int32_t number) = 0;
    virtual uint32_t SharedLogicVersion() const = 0;
    virtual void SetSharedLogicVersion(uint32_t version) = 0;
    virtual DateTime CommandTimestamp() const = 0; // the only time that modules know
    virtual void SetCommandTimestamp(DateTime time) = 0;
    virtual Guid PlayerId() const = 0;
    virtual void SetPlayerId(Guid id) = 0;
    virtual String PlayerName() const = 0;

    virtual ::Container& Container() const = 0;
    // A module, also by the class that it extends, or a design table; empty when there is none.
    template <class T> Handle<T> GetModule() const { return Container().Resolve<T>(); }
    virtual const std::vector<const ModuleType*>& SerializableModules() const = 0;

    virtual ISerializer& Serializer() const = 0;
    virtual void SetSerializer(ISerializer& serializer) = 0;
    virtual void Log(const String& message) const = 0;

    // For reading only.
    virtual String StateInJson() = 0;
    virtual String CommandsInJson(const List<Ref<Command>>& commands) const = 0;
    virtual String GetHumanReadableInfo(const String& format) const = 0;
};
