#include "game/start/RunLog.h"

#include "base/DateTime.h"
#include "base/Guid.h"
#include "base/Log.h"

#include <fstream>
#include <mutex>

namespace RunLog {

namespace {

std::mutex mutex;
std::filesystem::path folder;
std::ofstream file;

void Open() {
    file.close();
    std::error_code none; // there may be no log yet, or no room for one
    std::filesystem::rename(folder / "log.txt", folder / "log-before.txt", none);
    file.open(folder / "log.txt");
    std::filesystem::permissions(folder / "log.txt", std::filesystem::perms(0600), none);
}

// Ids let a game sign in as that player, and logs are passed on: their first eight digits have to do.
std::string WithoutIds(std::string text) {
    Guid id;
    for (size_t at = 0; (at = text.find('-', at)) != text.npos; at++)
        if (at >= 8 && Guid::TryParse(std::string_view(text).substr(at - 8, Guid::TextLength), id))
            text.erase(at, Guid::TextLength - 8);
    return text;
}

void Write(LogKind kind, const String& text, const String& stack) {
    constexpr std::streamoff MostBytes = 5'000'000; // a game that stays open for weeks keeps its last ones
    std::lock_guard lock(mutex);
    if (file.tellp() > MostBytes) Open();
    file << DateTime::FromUnixSeconds(DateTime::UtcNow().UnixSeconds()).ToString().View() << ' ' << EnumText(kind)[0]
         << ' ' << WithoutIds(text.Std() + (stack.IsNullOrEmpty() ? "" : "\n" + stack.Std())) << std::endl;
}

} // namespace

void Begin(const std::filesystem::path& userFolder) {
    std::lock_guard lock(mutex);
    if (std::exchange(folder, userFolder) == userFolder) return; // the same run, started anew
    static const int sink = Log::AddSink(Write);
    (void)sink;
    Open();
}

} // namespace RunLog
