// The engine host over any set of design tables. The game runs its subclass SharedLogicCore; feature examples build a
// plain one over a few tables of their own.
#pragma once

#include "sharedlogic/engine/IGameDefinitions.h"
#include "sharedlogic/engine/ISharedLogic.h"
#include "sharedlogic/engine/ISharedLogicModule.h"
#include "sharedlogic/layouts/ProfileRecords.h"

// All that does not depend on the kind of definitions.
class SharedLogicHost : public ISharedLogic, public IScheduledActionCaller {
public:
    Event<String> OnLogMessage;

    ~SharedLogicHost() override;

    int32_t GetStateControlHash() override;
    Bytes SerializedState() override;
    using ISharedLogic::Process;
    void Process(const Ref<Command>& command, CommandResult result) override;
    void ApplyCommands(const List<Ref<Command>>& commands) override;

    int32_t CommandSerialNumber() const override { return _state->CommandSerialNumber; }
    void SetCommandSerialNumber(int32_t number) override { _state->CommandSerialNumber = number; }
    uint32_t SharedLogicVersion() const override { return _state->SharedLogicVersion; }
    void SetSharedLogicVersion(uint32_t version) override { _state->SharedLogicVersion = version; }
    DateTime CommandTimestamp() const override { return _commandTimestamp; }
    void SetCommandTimestamp(DateTime time) override { _commandTimestamp = time; }
    Guid PlayerId() const override { return Guid(_state->UserId); }
    void SetPlayerId(Guid id) override { _state->UserId = id.ToByteArray(); }
    String PlayerName() const override { return ""; }

    ::Container& Container() const override { return *_container; }
    const std::vector<const ModuleType*>& SerializableModules() const override { return _moduleTypes; }
    ISerializer& Serializer() const override { return *_serializer; }
    void SetSerializer(ISerializer& serializer) override { _serializer = &serializer; }
    void Log(const String& message) const override { OnLogMessage(message); }

    String StateInJson() override;
    String CommandsInJson(const List<Ref<Command>>& commands) const override;
    String GetHumanReadableInfo(const String&) const override { return "Not implemented"; }

protected:
    SharedLogicHost(Ref<UserProfile> state, Ref<IFeature> feature);

    // Makes the modules and gives each its state. The constructor of the most derived class calls it once.
    void Build(const IGameDefinitions& definitions, const std::vector<const ModuleType*>& moduleTypes);
    virtual void OnSharedLogicInitialized() {}

    UserProfile& Profile() const { return *_state; }
    std::vector<Bytes> ModuleStates() const;
    void SetModuleStates(const std::vector<Bytes>& states);
    const Ref<IFeature>& Feature() const { return _feature; }

private:
    void ProcessAutoCommand(const CommandContainer& container, CommandResult result);
    void FoldInStates();

    Ref<::Container> _container = New<::Container>();
    Ref<UserProfile> _state;
    Ref<IFeature> _feature;
    ISerializer* _serializer;
    DateTime _commandTimestamp;
    std::vector<const ModuleType*> _moduleTypes;
    std::vector<Ref<ISharedLogicModule>> _modules; // as in _moduleTypes
};

const std::vector<const ModuleType*>& AllModuleTypes(); // the game's, in the order of their events

template <class TDef> class SharedLogicDefault : public SharedLogicHost {
public:
    // The profile stays the host's own and changes with it. Tests may bring modules of their own.
    explicit SharedLogicDefault(Ref<UserProfile> state, Ref<TDef> defs, Ref<IFeature> feature = nullptr,
                                const std::vector<const ModuleType*>& moduleTypes = AllModuleTypes())
        : SharedLogicDefault(ForSubclass(), std::move(state), std::move(defs), std::move(feature)) {
        Build(*Defs, moduleTypes);
    }

    const Ref<TDef> Defs;

    Ref<ISharedLogic> Fork(const Bytes& profile) override {
        return New<SharedLogicDefault>(Serializer().template Deserialize<Ref<UserProfile>>(profile), Defs, Feature(),
                                       SerializableModules());
    }

protected:
    struct ForSubclass {};
    SharedLogicDefault(ForSubclass, Ref<UserProfile> state, Ref<TDef> defs, Ref<IFeature> feature)
        : SharedLogicHost(std::move(state), std::move(feature)), Defs(std::move(defs)) {}
};
