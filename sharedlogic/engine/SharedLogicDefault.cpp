/*
 * Runs the state of one player: Build fills the container, makes the modules and gives each its
 * stored or default state, and Process then runs commands on them in the order of their serial
 * numbers. The modules hold the live states; the profile's ModulesDict catches up when the state
 * is serialized. The lists of modules and of their types run in parallel, so an index means the
 * same module in both.
 */
#include "sharedlogic/engine/SharedLogicDefault.h"

#include "base/Json.h"
#include "base/Log.h"
#include "sharedlogic/engine/HashUtils.h"
#include "sharedlogic/engine/ModuleType.h"
#include "sharedlogic/engine/SharedLogicException.h"

#include <algorithm>

SharedLogicHost::SharedLogicHost(Ref<UserProfile> state, Ref<IFeature> feature)
    : _state(std::move(state)), _feature(std::move(feature)), _serializer(&Serializer::Implementation()) {}

SharedLogicHost::~SharedLogicHost() = default;

void SharedLogicHost::Build(const IGameDefinitions& definitions, const std::vector<const ModuleType*>& moduleTypes) {
    _moduleTypes = moduleTypes;
    if (_feature) _feature->Visit(*_container);
    // The container does not keep its own host alive.
    _container->RegisterCustom<ISharedLogic>([this] { return Ref<ISharedLogic>(this); });
    // A ScheduledAction looks this up while its module is being constructed and throws if it finds
    // none, so it must be registered before any module is made.
    _container->RegisterCustom<IScheduledActionCaller>([this] { return Ref<IScheduledActionCaller>(this); });
    definitions.Register(*_container);

    // Every provider is registered before the first maker runs, so a module may ask for one that
    // comes later in the list. Providers keep what they made, so the maker of that later module
    // returns the same object.
    std::vector<ModuleType::Maker> makers;
    for (const ModuleType* type : _moduleTypes) makers.push_back(type->provide(*_container));
    for (size_t i = 0; i < makers.size(); ++i) {
        try {
            _modules.push_back(makers[i]());
        } catch (const std::exception& error) {
            throw CommandException(fmt::format("Can't make {}: {}", _moduleTypes[i]->name, error.what()),
                                   std::current_exception());
        }
    }

    // Sorts indices and not the modules, which keeps both lists in step. Priorities 1, 5, 1 give
    // the order 1, 0, 2: the highest goes first, and equal ones stay in list order.
    std::vector<size_t> order(_modules.size());
    for (size_t i = 0; i < order.size(); ++i) order[i] = i;
    std::stable_sort(order.begin(), order.end(), [this](size_t a, size_t b) {
        return _modules[a]->MakeDefaultStatePriority() > _modules[b]->MakeDefaultStatePriority();
    });
    for (size_t i : order) {
        // A profile saved before a module existed has no entry for it, so that module starts with
        // its default state.
        const Bytes* stored = _state->ModulesDict.Find(_moduleTypes[i]->name);
        if (stored)
            _modules[i]->SetSerializedState(*stored);
        else
            _modules[i]->MakeDefaultState();
    }
    // Comes last, so that a subclass finds every module with its state set.
    OnSharedLogicInitialized();
}

// --- Commands

void SharedLogicHost::Process(const Ref<Command>& command, CommandResult result) {
    // Read ahead of the checks because the message about lost commands names the command's type.
    auto container = _serializer->Deserialize<Ref<CommandContainer>>(command->SerializedCommandData);
    // With the state at 7, a command numbered 7 or less is skipped, 8 runs, and 9 is reported as
    // lost commands.
    if (_state->CommandSerialNumber >= command->SerialNumber) return;
    if (command->SerialNumber != _state->CommandSerialNumber + 1) {
        const CommandBinding* binding = container ? CommandBinding::Find(container->CommandId) : nullptr;
        throw SharedLogicException(
            SharedLogicExceptionType::LOST_COMMANDS,
            fmt::format("Some commands were lost. State command serial number: {} current command serial "
                        "number: {} command type: {}",
                        _state->CommandSerialNumber, command->SerialNumber,
                        binding ? binding->record->FullName() : ""));
    }
    // Number and time are set before the command runs, as modules read the time from the host. A
    // command that throws has still used up its number, and the next one must follow it.
    _state->CommandSerialNumber = command->SerialNumber;
    _commandTimestamp = DateTime(command->Timestamp);
    // A command without a container just moves the number and the time on.
    if (container) ProcessAutoCommand(*container, result);
}

void SharedLogicHost::ProcessAutoCommand(const CommandContainer& container, CommandResult result) {
    const CommandBinding* binding = CommandBinding::Find(container.CommandId);
    if (!binding) throw Error(fmt::format("Wrong command id. dump={}", Json::Write(container)));
    // Some bindings are known by id but have no code to run, such as the one for GiveRank.
    if (!binding->run)
        throw Error(fmt::format("Module {} not found. dump={}", binding->module, Json::Write(container)));

    // The call carries inMethod, which RunBound sets once the data is read and the module found.
    // The handlers below use it to tell a failure of the command itself from one on the way to it.
    CommandCall call{*_container, *_serializer, container.CommandData, result};
    try {
        binding->run(call);
    } catch (const S::ResponseException& refusal) {
        // A refusal goes on to the caller unchanged, and is logged if the method itself raised it.
        if (call.inMethod) ::Log::Error("{} refused: {}", binding->record->name, refusal.what());
        throw;
    } catch (const std::exception& error) {
        // Errors from before the method, such as a module that can't be found, keep their own
        // type; those from inside are wrapped in a CommandException that carries the original.
        if (!call.inMethod) throw;
        throw CommandException(fmt::format("{} failed: {}", binding->record->name, error.what()),
                               std::current_exception());
    }
}

void SharedLogicHost::ApplyCommands(const List<Ref<Command>>& commands) {
    if (commands.IsEmpty()) return;
    // Counts from the packet's own first number; whether that fits the state is for Process to
    // judge. For 5, 6, 8 the first two go to Process, then 8 is refused because 7 was expected.
    int32_t expected = commands[0]->SerialNumber;
    for (const Ref<Command>& command : commands) {
        if (command->SerialNumber != expected)
            throw SharedLogicException(
                SharedLogicExceptionType::WRONG_COMMANDS_ORDER,
                fmt::format("Wrong commands order. Commands in packet: {} 'for loop' index: {} actual serial "
                            "number: {}",
                            commands.Count(), expected, command->SerialNumber));
        Process(command, CommandResult());
        ++expected;
    }
}

// --- Snapshot, hash and views

std::vector<Bytes> SharedLogicHost::ModuleStates() const {
    // One entry per module, by position and without names, so a snapshot fits just a host with the
    // same module list.
    std::vector<Bytes> states;
    for (const Ref<ISharedLogicModule>& module : _modules) states.push_back(module->SerializedState());
    return states;
}

void SharedLogicHost::SetModuleStates(const std::vector<Bytes>& states) {
    // Expects as many states as there are modules. List order will do here, since each module is
    // handed a state and none has to be started from its default.
    for (size_t i = 0; i < _modules.size(); ++i) _modules[i]->SetSerializedState(states[i]);
}

void SharedLogicHost::FoldInStates() {
    // Writes under the names of known modules; entries under other names stay in the profile as
    // they are.
    for (size_t i = 0; i < _modules.size(); ++i)
        _state->ModulesDict.Set(_moduleTypes[i]->name, _modules[i]->SerializedState());
}

Bytes SharedLogicHost::SerializedState() {
    // Without this the profile would go out with the states of the last time it was folded in.
    FoldInStates();
    return _serializer->Serialize(_state);
}

int32_t SharedLogicHost::GetStateControlHash() {
    // Copies the three fields when it is made, before they are blanked, and puts them back on
    // leaving, even if serializing throws.
    struct Restore {
        UserProfile& profile;
        Bytes userId = profile.UserId;
        int32_t serialNumber = profile.CommandSerialNumber;
        uint32_t version = profile.SharedLogicVersion;
        ~Restore() {
            profile.UserId = userId;
            profile.CommandSerialNumber = serialNumber;
            profile.SharedLogicVersion = version;
        }
    } restore{*_state};
    _state->UserId = Guid().ToByteArray();
    _state->CommandSerialNumber = 0;
    _state->SharedLogicVersion = 0;
    // The hash covers the serialized bytes, so a change in how or in what order anything is
    // written changes it too. The folded-in module states remain in the profile afterwards.
    return HashUtils::ComputeHash(SerializedState().Span());
}

// The profile's own copy of the states is left out: it says the same again, secrets included.
String SharedLogicHost::StateInJson() {
    // A copy, so that dropping the states here leaves the real profile whole.
    UserProfile header = *_state;
    header.ModulesDict = nullptr;
    std::string text = "{\n\"header\": " + Json::Write(header, {.indented = true}).Std() + ",\n\"modules\": {";
    for (size_t i = 0; i < _modules.size(); ++i)
        text += fmt::format("{}\n\"{}\": {}", i ? "," : "", _moduleTypes[i]->name, _modules[i]->StateInJson());
    return text + "\n}\n}";
}

String SharedLogicHost::CommandsInJson(const List<Ref<Command>>& commands) const {
    if (commands.IsEmpty()) return "";
    std::string text = "{\r\n";
    for (const Ref<Command>& command : commands) {
        auto container = _serializer->Deserialize<CommandContainer>(command->SerializedCommandData);
        const CommandBinding* binding = CommandBinding::Find(container.CommandId);
        // An unknown id ends the whole text with an error, as there is no binding to name or read
        // the command.
        if (!binding) detail::ThrowNoKey("command", std::to_string(container.CommandId));
        // The opening brace and line break are 3 characters, so a longer text already holds an
        // entry and needs a comma.
        if (text.size() > 3) text += ",\r\n";
        text += fmt::format("\"{}\" : {}", binding->record->FullName(),
                            binding->toJson(*_serializer, container.CommandData));
    }
    return text + "\r\n}";
}
