/*
 * Reads, writes and removes files in the player's folder. Names pass through Inside, which refuses
 * those that lead out of it. Write fills a fresh file beside the old one and renames it, so that a
 * reader finds either the old content or the new, while Append changes the file in place. Failures
 * throw an Error, but a file that is not there is an ordinary answer to Read and Delete.
 */
#include "engine/platform/Files.h"

#include "base/KeepAside.h"
#include "engine/core/App.h"

#include <atomic>
#include <fcntl.h>
#include <filesystem>
#include <sys/stat.h>
#include <unistd.h>

namespace engine::Files {

namespace fs = std::filesystem;

namespace {

fs::path Inside(std::string_view name) {
    fs::path path(name);
    bool leaves = name.empty() || name.find('\0') != std::string_view::npos || path.is_absolute();
    // Compares whole parts of the path: "a/../b" is refused, "a..b" is a fair name.
    for (const fs::path& part : path) leaves |= part == "..";
    if (leaves) throw Error(fmt::format("\"{}\" is no name inside of the player's folder", name));
    return App::UserFolder() / path;
}

// Reads errno, so nothing that may change it can come between the failed call and this one.
[[noreturn]] void ThrowFailed(const char* what, const fs::path& path) {
    throw Error(fmt::format("cannot {} {}: {}", what, path.string(), std::strerror(errno)));
}

// An open file that closes itself.
struct OpenFile {
    int number;
    // Programs started from here do not inherit the file, and a newly made one is open to its
    // owner only. A failed open leaves a negative number, which callers check.
    OpenFile(const fs::path& path, int flags) : number(open(path.c_str(), flags | O_CLOEXEC, 0600)) {}
    ~OpenFile() {
        if (number >= 0) close(number);
    }
    // A copy would close the same number twice.
    OpenFile(const OpenFile&) = delete;

    bool WriteAll(std::span<const uint8_t> bytes) const {
        // One write may take only a part: of 1000 bytes 600 may go, and the next round offers the
        // other 400. A signal merely means another try.
        while (!bytes.empty()) {
            ssize_t written = write(number, bytes.data(), bytes.size());
            if (written < 0 && errno == EINTR) continue;
            if (written < 0) return false;
            bytes = bytes.subspan(static_cast<size_t>(written));
        }
        return true;
    }
};

std::span<const uint8_t> AsBytes(std::string_view text) {
    return {reinterpret_cast<const uint8_t*>(text.data()), text.size()};
}

void MakeParent(const fs::path& path) {
    std::error_code error;
    fs::create_directories(path.parent_path(), error);
    if (error) throw Error(fmt::format("cannot make the folder {}: {}", path.parent_path().string(), error.message()));
}

} // namespace

String Path(std::string_view name) {
    fs::path path = Inside(name);
    // The folder is made here, so the caller can create the file at once.
    MakeParent(path);
    return path.string();
}

Bytes Read(std::string_view name) {
    fs::path path = Inside(name);
    OpenFile file(path, O_RDONLY);
    if (file.number < 0) {
        // ENOTDIR means that a folder in the name is really a file, so nothing can be there
        // either.
        if (errno == ENOENT || errno == ENOTDIR) return nullptr;
        ThrowFailed("read", path);
    }
    struct stat facts {};
    // Opening a folder for reading succeeds, so the kind is checked here.
    if (fstat(file.number, &facts) != 0 || !S_ISREG(facts.st_mode))
        throw Error("cannot read " + path.string() + ": it is no file");
    std::vector<uint8_t> bytes(static_cast<size_t>(facts.st_size));
    size_t filled = 0;
    while (filled < bytes.size()) {
        ssize_t got = read(file.number, bytes.data() + filled, bytes.size() - filled);
        if (got < 0 && errno == EINTR) continue;
        if (got < 0) ThrowFailed("read", path);
        // The file became shorter since its size was asked; the resize below cuts off the unfilled
        // rest.
        if (got == 0) break;
        filled += static_cast<size_t>(got);
    }
    bytes.resize(filled);
    return Bytes(std::span<const uint8_t>(bytes));
}

String ReadText(std::string_view name) {
    Bytes bytes = Read(name);
    return bytes.IsNull() ? String() : String(bytes.Text());
}

void Write(std::string_view name, std::span<const uint8_t> bytes, bool wait) {
    fs::path path = Inside(name);
    MakeParent(path);
    static std::atomic<unsigned> count = 0; // threads may write the same file at once
    fs::path fresh = path;
    // Process number and count keep writers apart, as in "save.4711-3.new". Being in the same
    // folder, it can be renamed without crossing file systems.
    fresh += fmt::format(".{}-{}.new", getpid(), ++count);
    {
        OpenFile file(fresh, O_WRONLY | O_CREAT | O_TRUNC);
        if (file.number < 0) ThrowFailed("write", path);
        // With `wait` the content is on the disk before the name points to it; a power cut then
        // cannot leave the name with half a file.
        if (!file.WriteAll(bytes) || (wait && fdatasync(file.number) != 0)) {
            // unlink may change errno, and the message needs the first reason.
            int reason = errno;
            unlink(fresh.c_str());
            errno = reason;
            ThrowFailed("write", path);
        }
    }
    if (rename(fresh.c_str(), path.c_str()) != 0) {
        int reason = errno;
        unlink(fresh.c_str());
        errno = reason;
        ThrowFailed("replace", path);
    }
}

void Write(std::string_view name, std::string_view text, bool wait) { Write(name, AsBytes(text), wait); }

void Append(std::string_view name, std::span<const uint8_t> bytes) {
    fs::path path = Inside(name);
    MakeParent(path);
    // O_APPEND puts each write at the present end, even if others have added to the file
    // meanwhile.
    OpenFile file(path, O_WRONLY | O_CREAT | O_APPEND);
    if (file.number < 0 || !file.WriteAll(bytes)) ThrowFailed("append to", path);
}

void Append(std::string_view name, std::string_view text) { Append(name, AsBytes(text)); }

void Copy(std::string_view from, std::string_view to) {
    Bytes bytes = Read(from);
    // Checked before Write, so a missing source leaves the target as it was.
    if (bytes.IsNull()) throw Error(fmt::format("cannot copy \"{}\": there is no such file", from));
    Write(to, bytes.Span());
}

bool Delete(std::string_view name) {
    fs::path path = Inside(name);
    if (unlink(path.c_str()) == 0) return true;
    if (errno == ENOENT || errno == ENOTDIR) return false;
    ThrowFailed("delete", path);
}

bool Exists(std::string_view name) {
    std::error_code error;
    // A folder, or a path that cannot be examined, gives false; a name that leads outside still
    // throws.
    return fs::is_regular_file(Inside(name), error);
}

String KeepAside(std::string_view name, std::string_view reason) { return ::KeepAside(Inside(name), reason); }

} // namespace engine::Files
