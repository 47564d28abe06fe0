// A file that only one process holds at a time. It is free again as soon as that process ends, however it ends.
#pragma once

#include <filesystem>

class FileLock {
public:
    FileLock() = default;
    ~FileLock();
    FileLock(const FileLock&) = delete;

    // Whether this process holds it now. Where files cannot be locked, everybody does.
    bool Take(const std::filesystem::path& path);

private:
    int _file = -1;
};
