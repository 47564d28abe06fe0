// A whole game in a forked process, running by the real clock. Games of one `home` share their servers, which the first
// of them runs. It has the test program's code at the same addresses, so the test sends it plain functions, which it
// runs between two frames.
#pragma once

#include "base/String.h"

#include <chrono>
#include <filesystem>
#include <functional>

class GameProcess {
public:
    using Question = String (*)();

    GameProcess(const std::filesystem::path& home, const char* name);
    ~GameProcess();
    GameProcess(const GameProcess&) = delete;

    void Signal(int signal) const;
    std::string Ask(Question question) const { return Call(question, ""); }
    void Play(const String& steps) const; // those of a driver file; throws what the driver would report
    std::string Print(const String& target) const;
    std::string Errors() const; // logged since the last call

private:
    std::string Call(Question question, const String& argument) const;
    [[noreturn]] void Run(const std::filesystem::path& home, const char* name);
    bool Answer() const;

    int _process, _socket;
};

bool Eventually(const std::function<bool()>& test, std::chrono::seconds limit = std::chrono::seconds(40));
