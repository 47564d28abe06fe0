// A journal of categorized messages in memory, for game code and debug tools: repeats are counted, views filtered and
// paged, single values watched. It is apart from the log proper, which `base/Log.h` writes.
//
//     Log::Important("joined", Log::Category::Network);
//     Log::Instance().FilterLogs(Log::Category::Network, Log::Level::Normal, "join");
#pragma once

#include "base/List.h"
#include "base/Log.h"
#include "base/Map.h"

#include <span>

namespace Log {

ENUM_HERE(Level, Trivial, Minor, Normal, Important, Critical)
ENUM_HERE(Category, Console = 1, System = 2, GUI = 4, AI = 8, Network = 16, Physics = 32, General = 64, Animation = 128,
          Sound = 256, Camera = 512)
inline Category operator|(Category a, Category b) {
    return static_cast<Category>(static_cast<int>(a) | static_cast<int>(b));
}

struct LogMessage {
    float time = 0; // of the game
    int frame = 0;
    Category category = Category::Console;
    Level level = Level::Normal;
    String message = "";
    String stack = "";
    int occurances = 1; // in a row

    String ToCSV() const;
};

class Journal {
public:
    static constexpr size_t messageQueueSize = 8196;

    void Record(LogMessage entry);
    size_t Count() const { return _messages.size(); }
    size_t TotalLogCount() const { return Count(); }
    void Clear() { _messages.clear(); }
    const std::vector<LogMessage>& GetAllLogs() const { return _messages; } // oldest first

    // Makes a view of the entries, newest first, and gives its size. `lockedAt` above 0 looks only at that many.
    size_t FilterLogs(Category categories, Level level, const String& keyword = "", size_t lockedAt = 0);
    std::span<const LogMessage> GetRange(size_t position, size_t pageSize) const; // of that view

    void SetListener(std::function<void()> action) { _action = std::move(action); } // hears of repeats and overflow
    void SetConsole(bool on) { _useConsole = on; } // entries go to the log proper instead
    bool IsConsoleOn() const { return _useConsole; }
    void SetIntercept(bool on) { _interceptOn = on; } // a mark for those who feed the journal
    bool IsInterceptOn() const { return _interceptOn; }

    void Watch(const String& key, const String& value) {
        _watches.Set(key.ToUpper(), value.IsNull() ? String("<null>") : value);
    }
    const Map<String, String>& GetAllWatches() const { return _watches; }

private:
    std::vector<LogMessage> _messages, _current;
    std::function<void()> _action;
    Map<String, String> _watches;
    bool _useConsole = false;
    bool _interceptOn = true;
};
Journal& Instance();

// Without a stack they take the callers' own, one a line, as addresses that addr2line reads.
void Record(Category category, Level level, const String& message);
void Record(Category category, Level level, const String& message, const String& stack);
void RecordNoTime(Category category, Level level, const String& message);
inline void Trivial(const String& message, Category category = Category::Console) {
    Record(category, Level::Trivial, message);
}
inline void Minor(const String& message, Category category = Category::Console) {
    Record(category, Level::Minor, message);
}
inline void Normal(const String& message, Category category = Category::Console) {
    Record(category, Level::Normal, message);
}
inline void Important(const String& message, Category category = Category::Console) {
    Record(category, Level::Important, message);
}
inline void Critical(const String& message, Category category = Category::Console) {
    Record(category, Level::Critical, message);
}

} // namespace Log

namespace LogUtils {
void LogCat(const String& message, Log::Category category, Log::Level level); // only to the log proper
void LogCat(const String& message, Log::Level level);                         // to both
inline void LogCatNoTime(const String& message, Log::Category category, Log::Level level) {
    LogCat(message, category, level);
}
} // namespace LogUtils

namespace PhotonDebugLog {
inline constexpr const char* CONNECTION = "PhotonConnection";
inline void Log(const String& tag, const String& message) { ::Log::Info("{}: {}", tag, message); }
} // namespace PhotonDebugLog
