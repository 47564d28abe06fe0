#include "tests/game/GameProcess.h"

#include "base/LoggedErrors.h"
#include "engine/core/Frame.h"
#include "engine/core/Headless.h"
#include "engine/core/Scenes.h"
#include "game/start/Launch.h"

#include <csignal>
#include <cstring>
#include <sys/prctl.h>
#include <sys/socket.h>
#include <sys/wait.h>
#include <thread>

namespace gameProcess { // what the forked one has

constexpr size_t LongestPacket = 16384;
std::optional<LoggedErrors> errors;
engine::Headless* app = nullptr;
String argument;

// The driver would run its frames without a pause, and be impatient with the other games and the servers.
String Play() {
    struct Pace : Referable {
    } pace;
    engine::Frame::OnIncoming.Subscribe(&pace, [] { std::this_thread::sleep_for(std::chrono::milliseconds(30)); });
    app->Play(argument);
    return "";
}

} // namespace gameProcess

GameProcess::GameProcess(const std::filesystem::path& home, const char* name) {
    int ends[2];
    if (socketpair(AF_UNIX, SOCK_SEQPACKET, 0, ends) != 0 || (_process = fork()) < 0) throw Error("cannot fork");
    _socket = ends[_process == 0];
    close(ends[_process != 0]);
    if (_process == 0) Run(home, name);
}

GameProcess::~GameProcess() {
    Signal(SIGKILL);
    waitpid(_process, nullptr, 0);
    close(_socket);
}

void GameProcess::Signal(int signal) const { kill(_process, signal); }

void GameProcess::Play(const String& steps) const {
    std::string failure = Call(&gameProcess::Play, steps);
    if (!failure.empty()) throw Error(failure);
}

std::string GameProcess::Print(const String& target) const {
    return Call([] { return gameProcess::app->Print(gameProcess::argument).Trim(); }, target);
}

std::string GameProcess::Errors() const {
    return Ask([] {
        String all = "";
        for (const std::string& error : gameProcess::errors->Take()) all = all + String(error) + "\n";
        return all.Substring(0, 8000);
    });
}

std::string GameProcess::Call(Question question, const String& argument) const {
    std::string packet = std::string(reinterpret_cast<const char*>(&question), sizeof(question)) + argument.Std();
    send(_socket, packet.data(), packet.size(), MSG_NOSIGNAL);
    char answer[gameProcess::LongestPacket];
    ssize_t size = recv(_socket, answer, sizeof(answer), 0);
    if (size <= 0) throw Error("a game has ended");
    return {answer, static_cast<size_t>(size - 1)};
}

void GameProcess::Run(const std::filesystem::path& home, const char* name) {
    prctl(PR_SET_PDEATHSIG, SIGKILL);
    setenv("XDG_DATA_HOME", home.c_str(), 1);
    gameProcess::errors.emplace();
    try {
        engine::Headless app(engine::AppOptions{.mode = engine::AppMode::Headless, .userFolder = home / name});
        gameProcess::app = &app;
        Launch launch({.as = PresetPlayer::veteran}); // beginners get rooms of their own
        engine::Scenes::LoadNow("initScene");
        app.Until([this] { return !Answer(); }, 300);
    } catch (const std::exception& error) {
        Log::Error("{}", error.what());
    }
    _exit(1);
}

// A question that throws is answered with the reason.
bool GameProcess::Answer() const {
    char packet[gameProcess::LongestPacket];
    ssize_t size = recv(_socket, packet, sizeof(packet), MSG_DONTWAIT);
    if (size <= 0) return size != 0;
    Question question;
    std::memcpy(&question, packet, sizeof(question));
    gameProcess::argument = std::string(packet + sizeof(question), packet + size);
    String answer;
    try {
        answer = question();
    } catch (const std::exception& error) {
        answer = error.what();
    }
    send(_socket, answer.CStr(), answer.View().size() + 1, MSG_NOSIGNAL);
    return true;
}

bool Eventually(const std::function<bool()>& test, std::chrono::seconds limit) {
    for (auto end = std::chrono::steady_clock::now() + limit; std::chrono::steady_clock::now() < end;) {
        if (test()) return true;
        std::this_thread::sleep_for(std::chrono::milliseconds(50));
    }
    return false;
}
