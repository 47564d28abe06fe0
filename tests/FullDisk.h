// As long as one of these lives, SQLite finds the disk full whenever it writes, and every other program does not.
#pragma once

#include <cerrno>
#include <filesystem>
#include <sqlite3.h>
#include <unistd.h>

class FullDisk {
public:
    // Only for files in whose path that part occurs.
    explicit FullDisk(const char* part = "") {
        _part = part;
        WriteThrough(&Refuse);
    }
    ~FullDisk() { WriteThrough(&pwrite); }
    FullDisk(const FullDisk&) = delete;

private:
    using Write = ssize_t (*)(int file, const void* bytes, size_t size, off_t at);
    static ssize_t Refuse(int file, const void* bytes, size_t size, off_t at) {
        std::error_code gone;
        std::string path = std::filesystem::read_symlink("/proc/self/fd/" + std::to_string(file), gone);
        if (path.find(_part) == path.npos) return pwrite(file, bytes, size, at);
        errno = ENOSPC;
        return -1;
    }
    static void WriteThrough(Write write) {
        sqlite3_vfs* files = sqlite3_vfs_find(nullptr);
        for (const char* call : {"pwrite", "pwrite64"})
            files->xSetSystemCall(files, call, reinterpret_cast<sqlite3_syscall_ptr>(write));
    }
    static inline const char* _part = "";
};
