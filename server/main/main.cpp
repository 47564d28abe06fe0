// The servers as a program of their own, for several clients or machines.
#include "base/Log.h"
#include "server/LocalServers.h"

#include <csignal>
#include <fcntl.h>
#include <map>
#include <sys/file.h>

// Exit codes: 2 for a wrong command line, 1 for a failed start, and 0 once a signal has ended the
// wait at the bottom.
int main(int count, char** arguments) {
    server::Options options;
    std::map<std::string_view, std::function<void(const std::string&)>> settings;
    // Builds the setter for one port. It holds a reference to the field of options itself, so
    // options must outlive the settings map. Text that does not begin with a number makes stoul
    // throw, which ends the program with 1 when the setter runs inside the try below.
    auto port = [](uint16_t& to) {
        return [&to](const std::string& text) { to = static_cast<uint16_t>(std::stoul(text)); };
    };
    settings["--bind"] = [&](const std::string& text) { options.bind = text; };
    settings["--data"] = [&](const std::string& text) { options.data = text; };
    settings["--key"] = [&](const std::string& text) { options.key = text; };
    settings["--chat-key"] = [&](const std::string& text) { options.chatKey = text; };
    settings["--game-port"] = port(options.gamePort);
    settings["--friends-port"] = port(options.friendsPort);
    settings["--chat-port"] = port(options.chatPort);
    settings["--rooms-port"] = port(options.roomsPort);
    // Assets are looked for beside the executable, with links resolved, so the folder the program
    // is started from does not matter.
    options.assets = std::filesystem::canonical("/proc/self/exe").parent_path() / "assets";
    try {
        // Arguments go in pairs of name and value. A name given twice keeps its last value.
        for (int i = 1; i < count; i += 2) {
            auto setting = settings.find(arguments[i]);
            // The second test catches a last name without its value: with "--bind X --data" count
            // is 4, and at i = 3 there is no arguments[4] to read.
            if (setting == settings.end() || i + 1 == count) {
                fmt::print(stderr,
                           "usage: keldrath-server [--bind ADDRESS] [--data FOLDER] [--key KEY] [--chat-key KEY]\n"
                           "       [--game-port N] [--friends-port N] [--chat-port N] [--rooms-port N]\n");
                return 2;
            }
            setting->second(arguments[i + 1]);
        }
        // Each server keeps its players' states in memory, so a folder has one. The game takes the same lock.
        std::filesystem::create_directories(options.data);
        // The descriptor stays open on purpose: the lock lasts as long as it does, and the kernel
        // drops it when the process ends, even by a crash. A lock file left behind therefore
        // blocks nobody. O_CLOEXEC keeps a program started from here from holding the lock on.
        int lock = open((options.data / "lock").c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600);
        // LOCK_NB makes flock answer at once with EWOULDBLOCK when another holds the lock, where
        // it would otherwise wait for that one to end.
        if (lock >= 0 && flock(lock, LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK)
            throw Error(fmt::format("another server or game uses {} already", options.data.string()));
        sigset_t signals;
        sigemptyset(&signals);
        sigaddset(&signals, SIGINT);
        sigaddset(&signals, SIGTERM);
        // sigwait needs the signals blocked in every thread. In a thread that left them open,
        // SIGINT or SIGTERM would take its default action and kill the process before the servers
        // are destroyed.
        pthread_sigmask(SIG_BLOCK, &signals, nullptr); // before the threads, which inherit it
        server::LocalServers servers(options);
        server::Addresses addresses = servers.Start();
        Log::Info("Serving at {}; rooms at {}:{}", addresses.game, addresses.roomsHost, addresses.roomsPort);
        int signal = 0;
        // The main thread sleeps here until one of the two signals comes. Leaving the block then
        // destroys the servers, while options still exists.
        sigwait(&signals, &signal);
    } catch (const std::exception& error) {
        fmt::print(stderr, "{}\n", error.what());
        return 1;
    }
}
