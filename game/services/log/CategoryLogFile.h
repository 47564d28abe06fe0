// Collects text for one category and writes it to a file of its own: Logs/CATEGORY/CATEGORY_240131_120000.txt.
#pragma once

#include "base/String.h"

// Text that waits to be written.
class LogData {
public:
    void Write(std::string_view text) { _data.append(text); }
    void WriteLine(std::string_view text) { _data.append(text).append("\n"); }
    void AddHeader(std::string_view header) { _data.insert(0, "\n").insert(0, header); }
    const std::string& GetData() const { return _data; }
    void Clear() { _data.clear(); }
    bool IsEmpty() const { return _data.empty(); }

private:
    std::string _data;
};

class CategoryLogFile {
public:
    static constexpr const char* Separator = "-----------|------------|------------";

    explicit CategoryLogFile(String category) : _logCategory(std::move(category)) {}

    LogData& Data() { return _logData; }
    void Message(const String&) {} // switched off: only what is written to `Data` is kept
    String GetPathToLogFolder() const;
    void Dump(); // the text stays collected only when the folder cannot be made

private:
    String _logCategory;
    LogData _logData;
};
