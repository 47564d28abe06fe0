#include "server/game/Hosts.h"

#include "base/KeepAside.h"
#include "base/MessagePack.h"
#include "sharedlogic/commands/CommandCode.h"
#include "sharedlogic/commands/SharedLogicCommand.h"
#include "sharedlogic/engine/DefaultStateFactory.h"
#include "sharedlogic/engine/ModuleType.h"
#include "sharedlogic/engine/SharedLogicException.h"
#include "sharedlogic/modules/BattleResultsModule.h"
#include "sharedlogic/modules/LeaguesModule.h"
#include "sharedlogic/modules/PromoModule.h"

#include <fstream>

namespace server {

namespace {

// The checks that modules find on the server only.
struct ServerMatchInfo : IMatchInfo {
    ServerMatchInfo(Matches& matches, Guid player) : matches(matches), player(player) {}
    bool Validate(const String& matchId, MatchResult result, const String&) override {
        return matches.Has(player, matchId, result);
    }
    Matches& matches;
    Guid player;
};
struct ServerLeagues : ILeagueServerModuleApi {
    ServerLeagues(Leagues& leagues, Guid player, std::shared_ptr<Hosts::Reports> reports)
        : leagues(leagues), player(player), reports(std::move(reports)) {}
    Ref<S::SeasonEndInfo> PullSeasonEndInfo(const Guid&, int32_t season) override {
        reports->claimedSeasons.push_back(season);
        return leagues.SeasonEnd(player, season);
    }
    void Score(const Guid&, int64_t score) override { reports->leaguePoints.push_back(score); }
    Leagues& leagues;
    Guid player;
    std::shared_ptr<Hosts::Reports> reports;
};
struct ServerPromoValidator : IPromoValidator {
    ServerPromoValidator(PromoCodes& codes, Guid player, std::shared_ptr<Hosts::Reports> reports)
        : codes(codes), player(player), reports(std::move(reports)) {}
    bool Validate(const String& code, const String& function, const String& parameter, const Guid&) override {
        if (!codes.IsGiven(player, code, function, parameter)) return false;
        reports->redeemedCodes.push_back(code);
        return true;
    }
    PromoCodes& codes;
    Guid player;
    std::shared_ptr<Hosts::Reports> reports;
};
struct ServerFeature : IFeature {
    explicit ServerFeature(std::function<void(Container&)> visit) : visit(std::move(visit)) {}
    void Visit(Container& container) override { visit(container); }
    std::function<void(Container&)> visit;
};

bool IsSupported(const Ref<Command>& command) {
    constexpr size_t MostBytes = 64 << 10; // the longest real one, a battle's result, has some 2 KB
    if (command->SerializedCommandData.Span().size() > MostBytes) return false;
    try {
        auto container = MessagePack::Read<Ref<CommandContainer>>(command->SerializedCommandData);
        return container && CommandBinding::Find(container->CommandId);
    } catch (const FormatError&) {
        return false;
    }
}

constexpr Sql SnapshotOf = "select snapshot from players where id = ?"; // when the session began
constexpr Sql LatestOf = "select state from latest where player = ?";   // after the last accepted batch

} // namespace

Hosts::Host Hosts::Build(const Guid& player, const Bytes& snapshot) {
    Host host{.reports = std::make_shared<Reports>()};
    auto addServices = [this, player, reports = host.reports](Container& container) {
        container.RegisterInstance<IMatchInfo>(New<ServerMatchInfo>(_matches, player));
        container.RegisterInstance<ILeagueServerModuleApi>(New<ServerLeagues>(_leagues, player, reports));
        container.RegisterInstance<IPromoValidator>(New<ServerPromoValidator>(_promoCodes, player, reports));
    };
    Ref<UserProfile> profile = snapshot.Span().empty() ? DefaultStateFactory::MakeDefaultState(player)
                                                       : MessagePack::Read<Ref<UserProfile>>(snapshot);
    host.logic = New<SharedLogicCore>(profile, _definitions, New<ServerFeature>(addServices));
    return host;
}

List<Ref<Command>> Hosts::StoredCommands(const Guid& player) {
    List<Ref<Command>> commands;
    for (Rows rows = _db.Ask("select command from commands where player = ? order by serial", player); rows.Next();)
        commands.Add(MessagePack::Read<Ref<Command>>(rows.Get<Bytes>(0)));
    return commands;
}

Hosts::Host Hosts::Replay(const Guid& player) {
    Host host = Build(player, Stored(SnapshotOf, player));
    host.logic->ApplyCommands(StoredCommands(player));
    host.logic->OnExecuteScheduled();
    *host.reports = {}; // took effect when the commands came
    return host;
}

Bytes Hosts::Stored(Sql query, const Guid& player) {
    Rows rows = _db.Ask(query, player);
    return rows.Next() ? rows.Get<Bytes>(0) : nullptr;
}

std::optional<Hosts::Host> Hosts::TryBuild(const Guid& player, const Bytes& state) {
    if (state.IsNullOrEmpty()) return {};
    try {
        return Build(player, state);
    } catch (const NewerProfileError&) {
        throw; // nothing is wrong with it
    } catch (const std::exception& error) {
        Log::Warning("A stored state of {} cannot be read: {}", player, error.what());
        return {};
    }
}

// Who has nothing readable left begins anew; the device then sees that the server knows less than it does.
Hosts::Host Hosts::Load(const Guid& player) {
    try {
        return Replay(player);
    } catch (const SQLite::Exception&) {
        throw; // the file is busy or the disk full, which says nothing about the state
    } catch (const NewerProfileError&) {
        throw;
    } catch (const std::exception& error) {
        Log::Warning("The last session of {} cannot be replayed: {}", player, error.what());
    }
    for (Sql query : {LatestOf, SnapshotOf})
        if (std::optional<Host> host = TryBuild(player, Stored(query, player))) return std::move(*host);
    Host host = Build(player, nullptr);
    host.isInPlaceOfOld = true;
    return host;
}

String Hosts::KeepAside(const Guid& player) {
    std::filesystem::path path;
    for (Sql query : {SnapshotOf, LatestOf}) {
        Bytes state = Stored(query, player);
        if (state.IsNullOrEmpty()) continue;
        path = DatedPath(_folder, "profile", ".bin");
        std::ofstream file(path, std::ios::binary);
        std::filesystem::permissions(path, std::filesystem::perms(0600));
        if (!(file << state.Text()).flush()) throw Error("cannot write " + path.string());
        Log::Warning("What is stored of {} cannot be read, and is kept as {}", player, path.string());
    }
    return path.empty() ? String() : String((_folder.filename() / path.filename()).string());
}

Hosts::Host& Hosts::Get(const Guid& player) {
    auto found = _hosts.find(player);
    if (found == _hosts.end()) found = _hosts.emplace(player, Load(player)).first;
    found->second.usedAt = DateTime::UtcNow();
    return found->second;
}

void Hosts::ForgetIdle() {
    constexpr TimeSpan LongestRest(0, 10, 0);
    DateTime now = DateTime::UtcNow();
    std::erase_if(_hosts, [&](const auto& entry) { return now - entry.second.usedAt > LongestRest; });
    constexpr size_t MostInMemory = 100;
    while (_hosts.size() > MostInMemory)
        _hosts.erase(std::ranges::min_element(_hosts, {}, [](const auto& entry) { return entry.second.usedAt; }));
}

bool Hosts::HasBatches(const Guid& player) { return _db.Ask("select 1 from commands where player = ?", player).Next(); }

void Hosts::Restore(const Guid& player, const Bytes& state) {
    Host host = Build(player, state);
    host.usedAt = DateTime::UtcNow();
    _db.Run("update players set snapshot = ? where id = ?", state, player);
    _db.Run("delete from commands where player = ?", player);
    _db.Run("delete from latest where player = ?", player);
    _hosts[player] = std::move(host);
}

void Hosts::DropUnused(const Guid& player) {
    if (Get(player).logic->CommandSerialNumber() != 0) return;
    Forget(player);
    _db.Run("delete from players where id = ?", player);
    _db.Run("delete from latest where player = ?", player);
    _db.Run("delete from session_starts where player = ?", player);
    _db.Run("delete from league_players where player = ?", player);
    _db.Run("delete from friend_invites where player = ?", player);
}

Bytes Hosts::StartSession(const Guid& player, String& keptAside) {
    Bytes state = Stored(LatestOf, player);
    if (!TryBuild(player, state)) {
        Host& host = Get(player);
        if (host.isInPlaceOfOld) keptAside = KeepAside(player);
        state = host.logic->SerializedState();
    }
    Restore(player, state);
    _db.Run("insert or replace into session_starts (player, time) values (?, ?)", player, DateTime::UtcNow().Ticks());
    return state;
}

S::ResponseCode Hosts::Run(const Guid& player, const CommandBatch& batch, int announced, String& debugInfo,
                           Bytes& actualProfile) {
    Host& host = Get(player);
    auto refuse = [&](S::ResponseCode code, const std::string& reason) {
        Log::Warning("Commands of {} are refused: {} {}", player, EnumText(code), reason);
        Forget(player); // it may have run some of them
        actualProfile = Get(player).logic->SerializedState();
        return code;
    };

    int32_t present = host.logic->CommandSerialNumber();
    List<Ref<Command>> fresh;
    if (!batch.commandsList || batch.commandsList.Count() < announced ||
        std::ranges::any_of(batch.commandsList, std::logical_not()))
        return refuse(S::ResponseCode::LOST_COMMANDS, "fewer than announced");
    int32_t expected = batch.commandsList.IsEmpty() ? 0 : batch.commandsList[0]->SerialNumber;
    for (const Ref<Command>& command : batch.commandsList) {
        if (command->SerialNumber != expected++) return refuse(S::ResponseCode::LOST_COMMANDS, "a gap between them");
        if (command->SerialNumber > present) fresh.Add(command);
    }
    if (fresh.IsEmpty()) return S::ResponseCode::OK; // a batch whose answer got lost
    if (fresh[0]->SerialNumber != present + 1)
        return refuse(S::ResponseCode::LOST_COMMANDS,
                      fmt::format("the state is at {}, they begin at {}", present, fresh[0]->SerialNumber));
    if (!std::ranges::all_of(fresh, IsSupported)) return refuse(S::ResponseCode::UNSUPPORTED_COMMANDS, "");

    *host.reports = {};
    try {
        host.logic->ApplyCommands(fresh);
        host.logic->OnExecuteScheduled();
    } catch (const std::exception& error) {
        debugInfo = error.what();
        return refuse(S::ResponseCode::HASH_CHECK_FAILED, error.what());
    }
    // A session's first batch may be of the last run, with a hash that the client took before it loaded its state anew.
    bool isOfLastRun = false;
    int64_t sent = fresh[fresh.Count() - 1]->Timestamp; // after now when the clock was ahead then
    if (Rows start = _db.Ask("select time from session_starts where player = ?", player); start.Next())
        isOfLastRun = sent < start.Get<int64_t>(0) || sent > DateTime::UtcNow().Ticks();
    if (!isOfLastRun && host.logic->GetStateControlHash() != batch.controlHash) {
        // As text they are for whoever looks into it. What a changed client sends may become hundreds of times as long.
        constexpr size_t MostCommands = 16 << 10, MostState = 128 << 10;
        size_t size = 0;
        for (const Ref<Command>& command : fresh) size += command->SerializedCommandData.Span().size();
        if (size <= MostCommands && host.logic->SerializedState().Size() <= MostState)
            debugInfo = Json::Write(HashMismatchInfo{.Commands = host.logic->CommandsInJson(fresh),
                                                     .Client = Format("{}", batch.controlHash),
                                                     .Server = host.logic->StateInJson()});
        return refuse(S::ResponseCode::HASH_CHECK_FAILED, "the states differ");
    }
    _db.Run("delete from session_starts where player = ?", player);
    Accept(player, fresh, *host.reports);
    _db.Run("insert or replace into latest (player, state) values (?, ?)", player, host.logic->SerializedState());
    return S::ResponseCode::OK;
}

void Hosts::Accept(const Guid& player, const List<Ref<Command>>& commands, const Reports& reports) {
    static const int32_t matchEnd = CommandCode::CodeByName("BattleResultsModule_MatchEnd");
    for (const Ref<Command>& command : commands) {
        _db.Run("insert into commands (player, serial, command) values (?, ?, ?)", player, command->SerialNumber,
                MessagePack::Write(command));
        auto container = MessagePack::Read<CommandContainer>(command->SerializedCommandData);
        if (container.CommandId != matchEnd) continue;
        auto end = MessagePack::Read<S::BattleResultsModule_MatchEnd>(container.CommandData).matchEnd;
        if (end) _matches.MarkApplied(player, end->MatchId);
    }
    for (int64_t points : reports.leaguePoints) _leagues.Score(player, points);
    for (int32_t season : reports.claimedSeasons) _leagues.MarkClaimed(player, season);
    for (const String& code : reports.redeemedCodes) _promoCodes.MarkRedeemed(player, code);
}

} // namespace server
