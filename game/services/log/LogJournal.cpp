/*
 * Keeps recent log entries in memory with their call stacks, for filtering and paging. The free
 * `Record` functions fill in time, frame and stack and pass the entry to the one journal.
 * `FilterLogs` copies the matches to `_current`, from which `GetRange` serves pages, so it has to
 * run first.
 */
#include "game/services/log/LogJournal.h"

#include "engine/core/Time.h"

#include <execinfo.h>

namespace Log {

static String CurrentStack() {
    void* frames[32];
    int count = backtrace(frames, std::size(frames));
    std::unique_ptr<char*[], void (*)(void*)> names(backtrace_symbols(frames, count), std::free);
    std::string stack;
    // Starts at 1 to leave out this function itself. The names lie in one block, freed as a whole,
    // and if it could not be made the stack stays empty.
    for (int i = 1; names && i < count; i++) stack.append(names[static_cast<size_t>(i)]).append("\n");
    return stack;
}

String LogMessage::ToCSV() const {
    // A double quote inside the text would end the quoted CSV field early.
    auto sanitize = [](const String& text) { return text.Replace("\"", "'"); };
    return Format("{:.2f},{},{},{},\"{}\",\"{}\"", time, frame, EnumText(category), EnumText(level), sanitize(message),
                  sanitize(stack));
}

Journal& Instance() {
    static Journal journal;
    return journal;
}

void Journal::Record(LogMessage entry) {
    if (_useConsole) return Info(entry.message);
    // Only the latest entry is compared, so A, A, B, A gives three entries, the first counted as a
    // repeat.
    bool isRepeat = !_messages.empty() && _messages.back().message == entry.message &&
                    _messages.back().stack == entry.stack && _messages.back().category == entry.category &&
                    _messages.back().level == entry.level;
    if (isRepeat)
        _messages.back().occurances++;
    else {
        _messages.push_back(std::move(entry));
        if (_messages.size() <= messageQueueSize) return;
        _messages.erase(_messages.begin());
    }
    if (_action) _action();
}

size_t Journal::FilterLogs(Category categories, Level level, const String& keyword, size_t lockedAt) {
    String wanted = keyword.IsNull() ? String("") : keyword.ToLower();
    // A lock keeps the view to the first `lockedAt` entries; 0 means no lock.
    size_t count = lockedAt > 0 ? std::min(lockedAt, _messages.size()) : _messages.size();
    _current.clear();
    // Runs backwards, so the newest match comes first. Counting down inside the condition also
    // keeps the unsigned index from wrapping when there are no entries.
    for (size_t i = count; i-- > 0;) {
        const LogMessage& entry = _messages[i];
        // Categories are tested as bits, so a caller can ask for several at once.
        bool isOfCategory = static_cast<int>(entry.category) & static_cast<int>(categories);
        if (isOfCategory && entry.level >= level && entry.message.ToLower().Contains(wanted.View()))
            _current.push_back(entry);
    }
    return _current.size();
}

std::span<const LogMessage> Journal::GetRange(size_t position, size_t pageSize) const {
    if (pageSize >= _current.size()) return _current;
    // The start is pulled back so that the last page is full: of 100 matches with 20 to a page,
    // position 95 gives 80 to 99. The span points into `_current` and is valid only until the next
    // `FilterLogs`.
    return std::span(_current).subspan(std::min(position, _current.size() - pageSize), pageSize);
}

void Record(Category category, Level level, const String& message) { Record(category, level, message, CurrentStack()); }
void Record(Category category, Level level, const String& message, const String& stack) {
    Instance().Record({engine::Time::Game, engine::Time::FrameNumber, category, level,
                       message.IsNull() ? String("") : message, stack.IsNull() ? String("") : stack});
}
void RecordNoTime(Category category, Level level, const String& message) {
    // Time and frame are 0 because this variant does not read the engine's clock.
    Instance().Record({0, 0, category, level, message.IsNull() ? String("") : message, CurrentStack()});
}

} // namespace Log

void LogUtils::LogCat(const String& message, Log::Category category, Log::Level) {
    Log::Info("[{}] {}", EnumText(category), message);
}
void LogUtils::LogCat(const String& message, Log::Level level) {
    Log::Record(Log::Category::Console, level, message);
    LogCat(message, Log::Category::Console, level);
}
