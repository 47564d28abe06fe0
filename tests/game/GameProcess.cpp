/*
 * Runs a game in a forked child and talks to it over a socket pair. Call sends a function's
 * address with its argument; the child's Answer runs the function between frames and sends back a
 * string. While a stepped game plays a driver file, it also asks before each frame, and Call lets
 * the other side catch up through _meanwhile before it replies. Everything in gameProcess is set
 * in the child alone.
 */
#include "tests/game/GameProcess.h"

#include "base/Clock.h"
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

// A packet that is longer loses its end in recv, so a question with its argument, or an answer
// with its final zero, has to fit.
constexpr size_t LongestPacket = 16384;
// Call knows it by the first byte, so no real answer may begin with it.
constexpr char AsksForFrame = '\1'; // in place of an answer
std::optional<LoggedErrors> errors;
engine::Headless* app = nullptr;
String argument;
int parent = -1;
bool closes = false;

// The driver runs its frames without a pause, and would be impatient with the other games and the servers.
void AwaitOthers() {
    if (!Clock::IsStepped()) return std::this_thread::sleep_for(std::chrono::milliseconds(30));
    char word = AsksForFrame;
    // Blocks until Call has run _meanwhile and sent the byte back. If the test has gone, the game
    // ends here.
    if (send(parent, &word, 1, MSG_NOSIGNAL) != 1 || recv(parent, &word, 1, 0) != 1) _exit(1);
}

String Play() {
    struct Pace : Referable {
    } pace;
    // An exception from the driver passes through to Answer, which returns its text;
    // GameProcess::Play throws that again in the test.
    engine::Frame::OnIncoming.Subscribe(&pace, &AwaitOthers);
    app->Play(argument);
    return "";
}

String Frame() {
    engine::Frame::Run(std::atof(argument.CStr()));
    return "";
}

} // namespace gameProcess

GameProcess::GameProcess(const std::filesystem::path& home, const char* name, std::function<void()> meanwhile)
    : _meanwhile(std::move(meanwhile)) {
    int ends[2];
    if (socketpair(AF_UNIX, SOCK_SEQPACKET, 0, ends) != 0 || (_process = fork()) < 0) throw Error("cannot fork");
    // The parent keeps the first end and the child the second. Each closes the other's, or recv
    // would not notice that the other process has ended.
    _socket = ends[_process == 0];
    close(ends[_process != 0]);
    // Does not return, so the child never goes on with the test.
    if (_process == 0) Run(home, name);
}

GameProcess::~GameProcess() {
    Signal(SIGKILL);
    waitpid(_process, nullptr, 0);
    close(_socket);
}

const String& GameProcess::Argument() { return gameProcess::argument; }

void GameProcess::Signal(int signal) const { kill(_process, signal); }

void GameProcess::Frame(double seconds) const { Call(&gameProcess::Frame, Format("{}", seconds)); }

void GameProcess::Close() const {
    Ask([] {
        gameProcess::closes = true;
        return String("");
    });
    siginfo_t ended;
    // WNOWAIT waits for the end but leaves the process to be collected. Its number thus stays
    // taken until the destructor has sent its signal and called waitpid.
    waitid(P_PID, static_cast<id_t>(_process), &ended, WEXITED | WNOWAIT);
}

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
    for (;;) {
        ssize_t size = recv(_socket, answer, sizeof(answer), 0);
        if (size <= 0) throw Error("a game has ended");
        // The zero at the end is cut off: "ok" arrives as three bytes, an empty answer as one.
        if (answer[0] != gameProcess::AsksForFrame) return {answer, static_cast<size_t>(size - 1)};
        _meanwhile();
        send(_socket, answer, 1, MSG_NOSIGNAL);
    }
}

void GameProcess::Run(const std::filesystem::path& home, const char* name) {
    // The game does not outlive the test, even if that crashes and no destructor runs.
    prctl(PR_SET_PDEATHSIG, SIGKILL);
    setenv("XDG_DATA_HOME", home.c_str(), 1);
    gameProcess::errors.emplace();
    gameProcess::parent = _socket;
    try {
        engine::AppOptions options{.mode = engine::AppMode::Headless, .userFolder = home / name};
        if (_meanwhile) { // such a game has servers of its own, unless another's are in their place
            options.stepped = true;
            // Taken from the name, so games of different names differ while each gets its own seed
            // again in the next run.
            options.seed = static_cast<int32_t>(std::hash<std::string_view>()(name));
            std::filesystem::create_directories(home / "server");
            std::filesystem::create_directories(options.userFolder);
            if (!std::filesystem::exists(options.userFolder / "server"))
                std::filesystem::create_directory_symlink(home / "server", options.userFolder / "server");
        }
        auto app = std::make_unique<engine::Headless>(options);
        gameProcess::app = app.get();
        auto launch =
            std::make_unique<Launch>(LaunchOptions{.as = PresetPlayer::veteran}); // beginners get rooms of their own
        engine::Scenes::LoadNow("initScene");
        // Answer comes first, so the question that sets `closes` is still answered. In stepped
        // time it blocks, and the game moves only by what the questions run, hence the empty loop.
        // By the real clock Until asks between frames.
        auto isOver = [this] { return !Answer() || gameProcess::closes; };
        if (_meanwhile)
            while (!isOver()) {
            }
        else
            app->Until(isOver, 300);
        app.reset();
    } catch (const std::exception& error) {
        Log::Error("{}", error.what());
    }
    // Skips the exit handlers and static destructors that the fork has copied from the test
    // program.
    _exit(1);
}

// A question that throws is answered with the reason.
bool GameProcess::Answer() const {
    char packet[gameProcess::LongestPacket];
    ssize_t size = recv(_socket, packet, sizeof(packet), _meanwhile ? 0 : MSG_DONTWAIT);
    // Zero means that the test has closed its end, and the game is over. A negative size is
    // usually just that no question is waiting, so the game goes on.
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
    // The extra byte keeps an empty answer from being an empty packet, which Call would take for
    // the end of the game.
    send(_socket, answer.CStr(), answer.View().size() + 1, MSG_NOSIGNAL);
    return true;
}

// Asks every 50 milliseconds. The time is checked before the test, so a limit of zero gives false
// without asking.
bool Eventually(const std::function<bool()>& test, std::chrono::seconds limit) {
    for (auto end = std::chrono::steady_clock::now() + limit; std::chrono::steady_clock::now() < end;) {
        if (test()) return true;
        std::this_thread::sleep_for(std::chrono::milliseconds(50));
    }
    return false;
}
