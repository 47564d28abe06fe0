#include "game/start/GuestFiles.h"

#include "base/Log.h"
#include "engine/core/App.h"
#include "game/services/gameserver/RequestQueue.h"
#include "server/game/Acquaintance.h"

#include <arpa/inet.h>
#include <fstream>
#include <netdb.h>
#include <nlohmann/json.hpp>

namespace GuestFiles {

namespace Acquaintance = server::Acquaintance;

namespace {

struct Folder {
    std::filesystem::path path;
    std::filesystem::file_time_type usedAt;
    Guid player;
    String device;
};

// From the preferences, where both ids are kept in plain text.
std::optional<Folder> Read(const std::filesystem::path& path) {
    std::filesystem::path file = path / "preferences.json";
    auto settings = nlohmann::json::parse(std::ifstream(file), nullptr, false);
    if (!settings.is_object()) return {};
    auto text = [&](const char* key) {
        auto found = settings.find(key);
        return found != settings.end() && found->is_string() ? String(found->get<std::string>()) : String("");
    };
    Folder folder{.path = path, .device = text("DeviceId")};
    std::error_code ignored;
    folder.usedAt = std::filesystem::last_write_time(file, ignored);
    return Guid::TryParse(text(PlayerPrefKeys::PlayerIdKey).View(), folder.player) ? std::optional(folder)
                                                                                   : std::nullopt;
}

// Those that have a player: first the one that goes by the typed name, then the last used.
std::vector<Folder> FoldersIn(const std::filesystem::path& joined, const std::string& host) {
    std::vector<Folder> folders;
    std::error_code ignored;
    for (const auto& entry : std::filesystem::directory_iterator(joined, ignored))
        if (std::optional<Folder> folder = Read(entry.path())) folders.push_back(*folder);
    std::ranges::sort(folders, std::greater(),
                      [&](const Folder& one) { return std::pair(one.path.filename() == host, one.usedAt); });
    if (folders.size() >= Acquaintance::MostPlayers) folders.resize(Acquaintance::MostPlayers - 1);
    // Games of before kept the player in the folder that --user-dir names, as the one for all hosts and for home.
    if (joined.parent_path() != engine::App::DefaultUserFolder())
        if (std::optional<Folder> earlier = Read(joined.parent_path())) folders.push_back(*earlier);
    return folders;
}

std::string Resolve(const std::string& host) {
    addrinfo hints{.ai_family = AF_INET, .ai_socktype = SOCK_STREAM};
    addrinfo* found = nullptr;
    if (getaddrinfo(host.c_str(), nullptr, &hints, &found) != 0) return "";
    char text[INET_ADDRSTRLEN] = "";
    inet_ntop(AF_INET, &reinterpret_cast<sockaddr_in*>(found->ai_addr)->sin_addr, text, sizeof text);
    freeaddrinfo(found);
    return text;
}

std::filesystem::path FreeFolder(const std::filesystem::path& joined, const std::string& host, auto isTaken) {
    std::filesystem::path free = joined / host;
    for (int i = 2; isTaken(free); i++) free = joined / fmt::format("{}-{}", host, i);
    return free;
}

// As FreeFolder does it.
bool IsNamedAfter(const std::string& host, const std::filesystem::path& folder) {
    std::string name = folder.filename().string();
    return name == host ||
           (name.starts_with(host + "-") && name.find_first_not_of("0123456789", host.size() + 1) == std::string::npos);
}

// The ids in the preferences are enough: the host has the player's state. They would not fit what else lies in a folder.
std::filesystem::path SetApart(const std::filesystem::path& joined, const std::string& host) {
    auto exists = [](const std::filesystem::path& path) { return std::filesystem::exists(path); };
    std::filesystem::path apart = FreeFolder(joined, host, exists);
    std::filesystem::create_directories(apart);
    std::filesystem::copy_file(joined.parent_path() / "preferences.json", apart / "preferences.json");
    return apart;
}

} // namespace

std::optional<std::filesystem::path> Find(const std::filesystem::path& joined, const std::string& host,
                                          const server::Options& ports) {
    std::string address = Resolve(host);
    if (address.empty()) return {};
    std::vector<Folder> folders = FoldersIn(joined, host);
    std::vector<Guid> players;
    for (const Folder& folder : folders) players.push_back(folder.player);
    Bytes number = Guid::NewGuid().ToByteArray();
    std::optional<Acquaintance::Introduction> introduction = Acquaintance::Ask(address, ports, number, players);
    if (!introduction) return {};
    // Behind a router a host does not know at which address it is called. There only the typed name leads back to it.
    bool isItself = server::IsLoopback(address) ||
                    fmt::format(" {} ", introduction->addresses).find(" " + address + " ") != std::string::npos;
    for (int i = 0; i < std::ssize(folders); i++) {
        const Folder& folder = folders[static_cast<size_t>(i)];
        if ((isItself || IsNamedAfter(host, folder.path)) &&
            Acquaintance::Proves(*introduction, i, number, folder.device))
            return folder.path == joined.parent_path() ? SetApart(joined, host) : folder.path;
    }
    std::filesystem::path free = FreeFolder(joined, host, Read);
    bool hasAnswered = introduction->proofs.Count() > 0; // an older game does not, and refuses the login
    if (hasAnswered && free.filename() != host)
        Log::Warning("The game at {} is another one than before, or has lost its players. You begin anew there; what "
                     "you had stays in {}.",
                     host, (joined / host).string());
    return free;
}

} // namespace GuestFiles
