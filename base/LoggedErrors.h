// Collects the errors that are logged while it lives, from any thread. The game goes on after an error, so tests and
// the driver ask this whether one happened. Errors that a test provokes are declared beforehand.
#pragma once

#include "base/String.h"

#include <mutex>
#include <vector>

class LoggedErrors {
public:
    LoggedErrors();
    ~LoggedErrors();
    LoggedErrors(const LoggedErrors&) = delete;

    void Allow(std::string_view part); // from now on, errors that hold this text do not count
    std::vector<std::string> Take();   // those that count, since the last call

private:
    std::mutex _mutex;
    std::vector<std::string> _allowed, _errors;
    int _sink;
};
