#include "server/Database.h"

#include "base/Clock.h"
#include "base/KeepAside.h"

#include <sqlite3.h>

namespace server {

// How the file came to be, step by step: its user_version says how many it has taken. A step that players have stays as
// it is; a new table or column is a step behind the last, such as "alter table players add column colour text".
static constexpr const char* Steps[] = {R"(
create table if not exists players (id blob primary key, devices text not null, session integer not null default 0,
    token blob, short_id integer unique, snapshot blob) without rowid;
create table if not exists latest (player blob primary key, state blob not null) without rowid;
create table if not exists session_starts (player blob primary key, time integer not null) without rowid;
create table if not exists commands (player blob not null, serial integer not null, command blob not null,
    primary key (player, serial)) without rowid;
create table if not exists matches (id text not null, player blob not null, message blob not null, result integer not null,
    time integer not null, applied integer not null default 0, primary key (player, id)) without rowid;
create table if not exists profiles (id blob primary key, profile blob not null, expiry integer not null) without rowid;
create table if not exists league_players (player blob primary key, name text, account text, season integer not null,
    level integer not null, division integer not null, score integer not null, best integer not null) without rowid;
create table if not exists season_lengths (first integer primary key, start integer not null, length integer not null);
create table if not exists season_ends (player blob not null, season integer not null, info blob not null,
    claimed integer not null default 0, primary key (player, season)) without rowid;
create table if not exists social (account text primary key, player blob not null) without rowid;
create table if not exists promo_uses (code text not null, player blob not null, redeemed integer not null default 0,
    primary key (code, player)) without rowid;
create table if not exists friends (player blob not null, friend blob not null, primary key (player, friend)) without rowid;
create table if not exists gift_pauses (giver blob not null, player blob not null, until integer not null,
    primary key (giver, player)) without rowid;
create table if not exists friend_invites (id integer primary key autoincrement, player blob not null,
    invited blob not null, expiry integer not null, unique (player, invited));
create table if not exists gifts (id integer primary key autoincrement, giver blob not null, player blob not null,
    kind integer not null);
create table if not exists last_seen (player blob primary key, time integer not null) without rowid;
create table if not exists feedback (player blob not null, time integer not null, email text, caption text, description text);
)"};

// Of a file that can be used: a damaged one is kept aside, and the servers begin anew.
static std::string UsableFile(const std::filesystem::path& folder) {
    std::filesystem::create_directories(folder);
    std::string file = folder / "server.sqlite", reason;
    try {
        SQLite::Database database(file, SQLite::OPEN_READWRITE | SQLite::OPEN_CREATE, 1000);
        std::error_code notOurs;
        std::filesystem::permissions(file, std::filesystem::perms(0600), notOurs); // sessions lie in it
        reason = database.execAndGet("pragma quick_check(1)").getString();
        if (reason == "ok") return file;
    } catch (const SQLite::Exception& error) {
        if (error.getErrorCode() != SQLITE_CORRUPT && error.getErrorCode() != SQLITE_NOTADB) throw;
        reason = error.what();
    }
    KeepAside(file, reason);
    return file;
}

Database::Database(const std::filesystem::path& folder)
    : _file(UsableFile(folder), SQLite::OPEN_READWRITE | SQLite::OPEN_CREATE, 1000) {
    _file.exec("pragma journal_mode = wal; pragma synchronous = normal");
    for (int step = _file.execAndGet("pragma user_version").getInt(); step < static_cast<int>(std::size(Steps)); step++)
        Together([&] { _file.exec(fmt::format("{}; pragma user_version = {}", Steps[step], step + 1)); });
    // A store takes a purchase for delivered once the game server has acknowledged it, so that must outlast a power
    // cut.
    if (!Clock::IsStepped()) _file.exec("pragma synchronous = full");
}

} // namespace server
