// What can go wrong while commands run.
#pragma once

#include "sharedlogic/layouts/Types.h"

#include <exception>

enum class SharedLogicExceptionType { WRONG_COMMANDS_ORDER, LOST_COMMANDS, PROMO_CODE_ERROR };

class SharedLogicException : public Error {
public:
    SharedLogicException(SharedLogicExceptionType type, const std::string& message)
        : Error(message), ExceptionType(type) {}
    const SharedLogicExceptionType ExceptionType;
};

// A module method failed. The error that it threw is inside.
class CommandException : public Error {
public:
    CommandException(const std::string& message, std::exception_ptr inner) : Error(message), Inner(std::move(inner)) {}
    const std::exception_ptr Inner;
};

// A newer version of the game has saved the profile. This one would drop what it does not know.
class NewerProfileError : public Error {
public:
    using Error::Error;
};

namespace S {

// With this a module refuses a command; the caller gets it unchanged.
class ResponseException : public Error {
public:
    explicit ResponseException(S::ResponseCode code, String debugMessage = nullptr)
        : Error(fmt::format("{} {}", EnumText(code), debugMessage)), ResponseCode(code),
          DebugMessage(std::move(debugMessage)) {}
    const S::ResponseCode ResponseCode;
    const String DebugMessage;
};

} // namespace S
