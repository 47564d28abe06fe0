// As long as one of these lives, SQLite finds the disk full whenever it writes, and every other program does not.
#pragma once

#include <cerrno>
#include <sqlite3.h>
#include <unistd.h>

class FullDisk {
public:
    FullDisk() { WriteThrough(&Refuse); }
    ~FullDisk() { WriteThrough(&pwrite); }
    FullDisk(const FullDisk&) = delete;

private:
    using Write = ssize_t (*)(int file, const void* bytes, size_t size, off_t at);
    static ssize_t Refuse(int, const void*, size_t, off_t) {
        errno = ENOSPC;
        return -1;
    }
    static void WriteThrough(Write write) {
        sqlite3_vfs* files = sqlite3_vfs_find(nullptr);
        for (const char* call : {"pwrite", "pwrite64"})
            files->xSetSystemCall(files, call, reinterpret_cast<sqlite3_syscall_ptr>(write));
    }
};
