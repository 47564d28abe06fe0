// Through this the commands of SharedLogicCommand reach the client's command processor, which registers itself in the
// global container.
#pragma once

#include "base/Bytes.h"

// A place for the result of a command: a value of exactly one type, or nothing for those who drop it.
struct CommandResult {
    const void* type = nullptr;
    void* value = nullptr;

    template <class T> static CommandResult Into(T& value) { return {&detail::TypeTag<T>::Id, &value}; }
    template <class T> void Put(T&& result) const {
        if (!value) return;
        if (type != &detail::TypeTag<T>::Id)
            throw Error("The result of a command is of another type than was asked for");
        *static_cast<T*>(value) = std::move(result);
    }
};

class ICommandRunner {
public:
    virtual ~ICommandRunner() = default;
    // Takes a serialized CommandContainer. A refused command leaves the result as it was.
    virtual void RunCommand(const Bytes& container, CommandResult result) = 0;
};
