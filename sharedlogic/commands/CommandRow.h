// How a command is declared. One row gives its record, its layout, its id and its facade method:
//
//     COMMAND(BasesModule, SellBoat, (baseId, String), (serialId, int32_t))
//     COMMAND_RETURNS(bool, BasesModule, FinishMission, (mInfo, S::MissionInProgressInfo), (currentBI, S::BaseInfo))
//     COMMAND_RECORD(Decimal, RandomModule, Random)        // no facade method
//
// Write record types with their namespace, since a command may be named like one.
#pragma once

#include "base/Record.h"
#include "sharedlogic/commands/CommandCode.h"
#include "sharedlogic/commands/ICommandRunner.h"

template <class T>
concept CommandRecord = requires {
    typename T::Described_::Result;
};

template <CommandRecord T> int32_t CommandIdOf() {
    static const int32_t id = CommandCode::CodeByName(T::Described_::Name());
    return id;
}

namespace detail {
Bytes PackCommand(int32_t id, const record::Type& type, const void* command);
void RunPacked(const Bytes& container, CommandResult result);
} // namespace detail

// The serialized CommandContainer around a command's record.
template <CommandRecord T> Bytes PackCommand(const T& command) {
    return detail::PackCommand(CommandIdOf<T>(), record::TypeOf<T>, &command);
}

// Runs a command now, on the processor of the global container. A refused one gives zero or null.
template <CommandRecord T> typename T::Described_::Result RunCommand(const T& command) {
    using Result = typename T::Described_::Result;
    if constexpr (std::is_void_v<Result>)
        detail::RunPacked(PackCommand(command), {});
    else {
        Result result = record::Mark<Result>::First();
        detail::RunPacked(PackCommand(command), CommandResult::Into(result));
        return result;
    }
}

#define COMMAND_MEMBER(name, ...) RECORD_MEMBER(, name, __VA_ARGS__)
#define COMMAND_ROW(name, ...) RECORD_ROW(NextKey, name, __VA_ARGS__)
#define COMMAND_FIELD(name, ...) self.name
#define COMMAND_PARAMETER(name, ...) __VA_ARGS__ name
#define COMMAND_ARGUMENT(name, ...) std::move(name)

#define COMMAND_RECORD(result, module, method, ...)                                                                    \
    namespace S {                                                                                                      \
    struct module##_##method {                                                                                         \
        RECORD_EACH(COMMAND_MEMBER, __VA_ARGS__)                                                                       \
        struct Described_ {                                                                                            \
            using Base = void;                                                                                         \
            using Result = result;                                                                                     \
            static constexpr bool Lenient = false;                                                                     \
            static constexpr const char* Space() { return "S"; }                                                       \
            static constexpr const char* Name() { return #module "_" #method; }                                        \
            template <class Self> struct Rows {                                                                        \
                static constexpr ::record::Field list[] = {RECORD_EACH(COMMAND_ROW, __VA_ARGS__){}};                   \
            };                                                                                                         \
            template <class Self, class Call> static decltype(auto) Apply(Self& self, Call&& call) {                   \
                return call(RECORD_LIST(COMMAND_FIELD, __VA_ARGS__));                                                  \
            }                                                                                                          \
        };                                                                                                             \
    };                                                                                                                 \
    }

// The facade methods are templates, so that those that a file does not use cost it nothing.
#define COMMAND_RETURNS(result, module, method, ...)                                                                   \
    COMMAND_RECORD(result, module, method, __VA_ARGS__)                                                                \
    namespace SharedLogicCommand::module {                                                                             \
    template <class = void> result method(RECORD_LIST(COMMAND_PARAMETER, __VA_ARGS__)) {                               \
        return RunCommand(S::module##_##method{RECORD_LIST(COMMAND_ARGUMENT, __VA_ARGS__)});                           \
    }                                                                                                                  \
    }

#define COMMAND(module, method, ...) COMMAND_RETURNS(void, module, method, __VA_ARGS__)
