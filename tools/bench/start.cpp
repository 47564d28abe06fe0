// From the start of the program to the open hangar, for a player who has been here before: the middle one of five runs
// without a window, and with one (drawn off-screen where there is no display). The servers start along.
#include <algorithm>
#include <chrono>
#include <csignal>
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <string>
#include <sys/wait.h>
#include <unistd.h>
#include <vector>

using Clock = std::chrono::steady_clock;

// Starts the game and reads its log up to the line that tells of the hangar. Negative when that never comes.
static double SecondsToHangar(const char* mode, const std::string& userFolder) {
    int log[2];
    if (pipe(log) != 0) return -1;
    auto begin = Clock::now();
    pid_t game = fork();
    if (game == 0) {
        dup2(log[1], STDOUT_FILENO);
        dup2(log[1], STDERR_FILENO);
        close(log[0]);
        alarm(60);
        execl("./keldrath", "keldrath", "--user-dir", userFolder.c_str(), "--as", "trained", "--dev", // which tells
              mode,                                                                                   // none: a window
              nullptr);
        _exit(127);
    }
    close(log[1]);
    FILE* lines = fdopen(log[0], "r");
    char line[4096];
    double seconds = -1;
    while (seconds < 0 && fgets(line, sizeof(line), lines))
        if (std::string(line).find("The hangar is open") != std::string::npos)
            seconds = std::chrono::duration<double>(Clock::now() - begin).count();
    kill(game, SIGKILL);
    waitpid(game, nullptr, 0);
    fclose(lines);
    return seconds;
}

static bool Measure(const char* name, const char* mode, const std::string& userFolder) {
    if (SecondsToHangar(mode, userFolder) < 0) return false; // files come into memory, the player gets a profile
    std::vector<double> runs;
    for (int i = 0; i < 5; i++) runs.push_back(SecondsToHangar(mode, userFolder));
    std::sort(runs.begin(), runs.end());
    if (runs.front() < 0) return false;
    std::printf("%s %.3f s\n", name, runs[runs.size() / 2]);
    return true;
}

int main() {
    std::string folder = (std::filesystem::temp_directory_path() / "keldrath-bench-XXXXXX").string();
    if (!mkdtemp(folder.data())) return 1;
    bool hasDisplay = std::getenv("DISPLAY") || std::getenv("WAYLAND_DISPLAY");
    bool works = Measure("start_headless_s", "--headless", folder) &
                 Measure("start_window_s", hasDisplay ? nullptr : "--offscreen", folder);
    std::filesystem::remove_all(folder);
    return works ? 0 : 1;
}
