// A whole game in a forked process. Games of one `home` share their servers, which the first of them runs. It has the
// test program's code at the same addresses, so the test sends it plain functions, which it runs between two frames.
//
// It runs by the real clock, or in stepped time: then it stands still until it is told to go on. See GamesTogether.
#pragma once

#include "base/String.h"

#include <chrono>
#include <filesystem>
#include <functional>

class GameProcess {
public:
    using Question = String (*)();

    // With `meanwhile` the game runs in stepped time, and calls this before each frame of the steps that it plays.
    GameProcess(const std::filesystem::path& home, const char* name, std::function<void()> meanwhile = {});
    ~GameProcess();
    GameProcess(const GameProcess&) = delete;

    void Frame(double seconds) const; // in stepped time
    void Close() const;               // as by its window's button
    void Signal(int signal) const;
    std::string Ask(Question question, const String& argument = "") const { return Call(question, argument); }
    static const String& Argument();      // of the question that is being answered
    void Play(const String& steps) const; // those of a driver file; throws what the driver would report
    std::string Print(const String& target) const;
    std::string Errors() const; // logged since the last call

private:
    std::string Call(Question question, const String& argument) const;
    [[noreturn]] void Run(const std::filesystem::path& home, const char* name);
    bool Answer() const;

    std::function<void()> _meanwhile;
    int _process, _socket;
};

bool Eventually(const std::function<bool()>& test, std::chrono::seconds limit = std::chrono::seconds(40));
