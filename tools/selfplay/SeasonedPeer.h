// The game server's own logic with its leagues, whose clock follows the player's.
#pragma once

#include "base/Clock.h"
#include "base/MessagePack.h"
#include "server/game/Hosts.h"
#include "server/game/Players.h"
#include "tools/selfplay/SelfPlayer.h"

class SeasonedPeer : public SelfPlayer::Peer {
public:
    SeasonedPeer(const std::filesystem::path& folder, Ref<Definitions> definitions)
        : _db(folder), _players(_db), _leagues(_db, definitions), _matches(_db), _promoCodes(_db, "assets/tables"),
          _hosts(_db, folder, definitions, _leagues, _matches, _promoCodes) {}

    Bytes Login(const Bytes& state) override {
        if (_player.IsEmpty()) {
            _player = Guid(MessagePack::Read<S::UserProfile>(state).UserId);
            _players.Create(_player, "device");
            _hosts.Restore(_player, state);
        }
        String keptAside;
        return _hosts.StartSession(_player, keptAside);
    }
    void Replay(const CommandBatch& batch) override {
        Clock::Skip(DateTime(batch.commandsList.Last()->Timestamp) - Clock::UtcNow());
        String info;
        Bytes profile;
        S::ResponseCode code{};
        _db.Together([&] { code = _hosts.Run(_player, batch, batch.commandsList.Count(), info, profile); });
        if (code != S::ResponseCode::OK) throw Error(fmt::format("{} {}", EnumText(code), info));
    }
    void OnMatchEnded(const S::MatchEnd& end) override { _matches.Add(_player, end, true); }
    bool KnowsSeasons() const override { return true; }
    Ref<S::LeaguePlayerInfo> JoinLeague(DateTime now) override {
        Clock::Skip(now - Clock::UtcNow());
        return _leagues.Register(_player, "Marlin", "")->PlayerInfo;
    }

private:
    server::Database _db;
    server::Players _players;
    server::Leagues _leagues;
    server::Matches _matches;
    server::PromoCodes _promoCodes;
    server::Hosts _hosts;
    Guid _player;
};
