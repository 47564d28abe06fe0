/*
 * Wraps a command's record and id in a serialized container, and passes such containers to the
 * registered command processor; it works on untyped pointers, so the templates of the header share
 * this one copy.
 */
#include "sharedlogic/commands/CommandRow.h"

#include "base/Container.h"
#include "base/Serializer.h"
#include "sharedlogic/commands/Command.h"

namespace detail {

Bytes PackCommand(int32_t id, const record::Type& type, const void* command) {
    return Serializer::Serialize(
        CommandContainer{.CommandId = id, .CommandData = Serializer::Implementation().Serialize(type, command)});
}

void RunPacked(const Bytes& container, CommandResult result) {
    // Resolved anew at each call, so nothing here holds on to a processor between commands.
    Ref<ICommandRunner> runner = ContainerHolder::Get().Resolve<ICommandRunner>();
    if (!runner) throw NullError("There is no command processor to run a command");
    runner->RunCommand(container, result);
}

} // namespace detail
