#include "server/game/GameServer.h"

#include "base/MessagePack.h"
#include "server/game/Acquaintance.h"
#include "server/game/HttpFront.h"
#include "sharedlogic/engine/Calendar.h"
#include "sharedlogic/engine/SharedLogicCrc.h"
#include "sharedlogic/engine/SharedLogicException.h"
#include "sharedlogic/modules/FriendsModule.h"
#include "sharedlogic/modules/LeaguesModule.h"
#include "sharedlogic/modules/SubmarineMessageInboxModule.h"

#include <fstream>
#include <nlohmann/json.hpp>
#include <random>
#include <sqlite3.h>

namespace server {

namespace MessageCoder = TavrinLib::ServerShared::MessageCoder;
using S::ResponseCode;
using S::ResponseException;

namespace {

std::string ReadAll(const std::filesystem::path& path) {
    std::ifstream file(path, std::ios::binary);
    if (!file) throw Error(fmt::format("The servers need {}", path.string()));
    return {std::istreambuf_iterator<char>(file), {}};
}

int32_t Setting(const std::filesystem::path& assets, const char* name) {
    return static_cast<int32_t>(
        nlohmann::json::parse(ReadAll(assets / "config/sharedConfig.json")).at(name).get<uint32_t>());
}

Ref<S::DefsData> ReadPages(const std::filesystem::path& assets, int32_t version) {
    auto pages = New<S::DefsData>({.Version = version});
    for (std::string_view page : Definitions::PageNames()) {
        pages->PageName.Add(String(page));
        pages->Json.Add(String(ReadAll(assets / "tables" / (std::string(page) + ".json"))));
    }
    return pages;
}

Ref<Definitions> ReadDefinitions(const S::DefsData& pages) {
    Map<String, String> texts;
    for (int i = 0; i < pages.PageName.Count(); i++) texts.Set(pages.PageName[i], pages.Json[i]);
    auto definitions = New<Definitions>();
    definitions->ReadPages(texts);
    return definitions;
}

Bytes NewToken() {
    Bytes token;
    std::random_device device;
    for (int i = 0; i < 16; i++) token.Add(static_cast<uint8_t>(device()));
    return token;
}

// The client reads the experiment group from the id: an even first byte is group B.
Guid NewPlayerId(bool groupB) {
    while (true)
        if (Guid id = Guid::NewGuid(); (id.Raw()[0] % 2 == 0) == groupB) return id;
}

// Once there is room on the disk, or whoever else holds the file is done, the same call will do.
bool MayPass(const SQLite::Exception& refusal) {
    constexpr int Passing[] = {SQLITE_FULL, SQLITE_IOERR, SQLITE_READONLY, SQLITE_CANTOPEN, SQLITE_BUSY};
    return std::ranges::count(Passing, refusal.getErrorCode() & 0xFF) > 0;
}

// The record of the call at hand, which its request must bear.
template <class T> const T& Need(const Ref<T>& record) {
    if (!record) throw ResponseException(ResponseCode::WRONG_REQUEST_DATA, "the call's record is missing");
    return *record;
}

} // namespace

GameServer::GameServer(Database& database, const Options& options)
    : _db(database), _key(options.key), _groupB(options.groupB),
      _defsData(ReadPages(options.assets, Setting(options.assets, "DefinitionsVersion"))),
      _definitions(ReadDefinitions(*_defsData)), _players(database), _leagues(database, _definitions),
      _matches(database), _promoCodes(database, options.assets / "tables"), _letters(options.assets / "tables"),
      _hosts(database, options.data, _definitions, _leagues, _matches, _promoCodes),
      _profiles(database, _players, _hosts, _leagues) {
    _leagues.LevelOfNew = [this](const Guid& player) {
        return _hosts.State(player).GetModule<LeaguesModule>()->CurrentLeagueLevel();
    };
}

const std::unordered_map<std::string_view, GameServer::Handler>& GameServer::Handlers() {
    static const std::unordered_map<std::string_view, Handler> handlers = {
        {"InitRequest", &GameServer::InitRequest},
        {"ProcessCommandsBatchRequest", &GameServer::ProcessCommandsBatch},
        {"SyncTime", &GameServer::SyncTime},
        {Acquaintance::Call, &GameServer::FindHost},
        {"DefsRequest", &GameServer::DefsRequest},
        {"GetServerInbox", &GameServer::GetServerInbox},
        {"Promo", &GameServer::Promo},
        {"Feedback", &GameServer::Feedback},
        {"LeagueRegisterRequest", &GameServer::LeagueRegister},
        {"LeagueDivisionRanksRequest", &GameServer::LeagueDivisionRanks},
        {"LeagueTopRequest", &GameServer::LeagueTop},
        {"LeagueGlobalTopRequest", &GameServer::LeagueGlobalTop},
        {"PlayerProfile_Get", &GameServer::GetProfiles},
        {"PlayerProfile_Put", &GameServer::PutProfiles},
        {"SetFacebookId", &GameServer::SetFacebookId},
        {"GetProfileByFacebookId", &GameServer::GetProfileByFacebookId},
    };
    return handlers;
}

Bytes GameServer::Answer(const std::string& name, std::span<const uint8_t> body, const std::string& address) {
    // Nearly every call leaves something on this disk, and anybody may send as many as he likes. A guest who doesn't
    // hear whose host this is would begin anew.
    constexpr int64_t MostPages = 16 << 10; // 64 MB of one other machine a day; a battle takes 10 KB
    if (int32_t today = Calendar::Day(DateTime::UtcNow()); std::exchange(_today, today) != today) _pages.clear();
    if (_pages[address] > MostPages && !IsLoopback(address) && name != Acquaintance::Call) {
        Log::Warning("{} has filled its share of the disk", address);
        throw CannotStore("a full share");
    }
    S::Response response{.ResponseCode = ResponseCode::OK};
    Bytes data = nullptr;
    try {
        auto handler = Handlers().find(name);
        if (!MessageCoder::CheckSignature(body, _key)) throw ResponseException(ResponseCode::BAD_SIGNATURE);
        if (handler == Handlers().end()) throw ResponseException(ResponseCode::COMMAND_NOT_FOUND);
        // Only a player's state and commands are long. What else anybody sends stays on this disk, so it must be short.
        constexpr size_t MostElse = 32 << 10;
        bool isPlaying = name == "InitRequest" || name == "ProcessCommandsBatchRequest";
        if (!isPlaying && body.size() > MostElse) throw ResponseException(ResponseCode::WRONG_REQUEST_DATA);
        auto collection = MessagePack::Read<S::DataCollection>(MessageCoder::GetData(body));
        auto request = MessagePack::Read<S::Request>(collection.Request);
        Call call{request, collection, address, request.UserId.Span().size() == 16 ? Guid(request.UserId) : Guid(),
                  response};
        Run(handler->second, call);
        data = call.data;
    } catch (const ResponseException& refusal) {
        response.ResponseCode = refusal.ResponseCode;
        response.DebugInfo = refusal.DebugMessage;
    } catch (const NewerProfileError& error) {
        response.ResponseCode = ResponseCode::WRONG_CLIENT_VERSION;
        Log::Warning("{} from {}: {}", name, address, error.what());
    } catch (const FormatError& error) {
        response.ResponseCode = ResponseCode::WRONG_REQUEST_DATA;
        Log::Warning("{} from {} cannot be read: {}", name, address, error.what());
    } catch (const std::exception& error) {
        if (auto refusal = dynamic_cast<const SQLite::Exception*>(&error); refusal && MayPass(*refusal)) {
            Log::Warning("{}: {}", name, error.what());
            throw CannotStore(error.what());
        }
        response.ResponseCode = ResponseCode::SERVER_EXCEPTION;
        Log::Error("{}: {}", name, error.what());
    }
    response.Timestamp = DateTime::UtcNow().Ticks();
    return MessagePack::Write(S::DataCollection{.Response = MessagePack::Write(response), .Data = data});
}

void GameServer::Run(Handler handler, Call& call) {
    CheckSender(call);
    _hosts.ForgetIdle();
    StoreResults();
    int64_t pages = _db.Pages();
    try {
        _db.Together([&] { (this->*handler)(call); });
    } catch (...) {
        _hosts.Forget(call.player); // what it holds may not have been stored
        throw;
    }
    _pages[call.address] += _db.Pages() - pages;
    call.response.PlayerId = call.player.ToByteArray();
    int64_t session = _players.Session(call.player);
    if (!call.response.SessionId) call.response.SessionId = call.request.SessionId ? call.request.SessionId : session;
    if (session && call.response.SessionId == session) _players.NoteAddress(call.player, call.address);
    if (call.request.DefsVersion < _defsData->Version) call.response.DefsData = _defsData;
}

// The protocol names a player without proof. From other machines only the player's own devices are believed.
void GameServer::CheckSender(const Call& call) {
    if (IsLoopback(call.address) || call.player.IsEmpty() || !_players.Exists(call.player)) return;
    if (!_players.IsAllowed(call.player, call.request.DeviceUniqueId))
        throw ResponseException(ResponseCode::WRONG_SESSION, "another device's player");
}

const Guid& GameServer::KnownPlayer(const Call& call) {
    if (!_players.Exists(call.player)) throw ResponseException(ResponseCode::WRONG_SESSION);
    return call.player;
}

// ---- state

// Both sides must come to the same states. A client with older tables gets ours with the answer, and goes on with them.
bool GameServer::FitsUs(const S::Request& request) const {
    return request.SharedLogicVersion == static_cast<int32_t>(BuiltSharedLogicCrc) &&
           request.DefsVersion <= _defsData->Version;
}

void GameServer::InitRequest(Call& call) {
    if (!FitsUs(call.request)) throw ResponseException(ResponseCode::WRONG_CLIENT_VERSION);
    if (call.player.IsEmpty()) call.player = NewPlayerId(_groupB);
    if (!_players.Exists(call.player)) {
        _players.Create(call.player, call.request.DeviceUniqueId);
        if (!IsLoopback(call.address)) LimitNewcomers(call);
    }
    // A login that the client has given up on may be served after its second try, and must not end that one's session.
    bool isRepeated =
        _players.HasSessionOn(call.player, call.request.DeviceUniqueId) && !_hosts.HasBatches(call.player);
    // A game of this machine brings its own copy when we know less, as after the loss of our file.
    if (const auto& login = call.request.InitRequest; login && !login->State.IsNullOrEmpty()) {
        bool isTheirs = Guid(MessagePack::Read<S::UserProfile>(login->State).UserId) == call.player;
        if (!isTheirs || !IsLoopback(call.address))
            throw ResponseException(ResponseCode::WRONG_REQUEST_DATA, "another player's state, or one from outside");
        _hosts.Restore(call.player, login->State);
    }
    call.data = _hosts.StartSession(call.player, call.response.DebugInfo);
    if (!isRepeated) _players.StartSession(call.player, NewToken(), call.request.DeviceUniqueId);
    call.response.Token = _players.Token(call.player);
    call.response.SessionId = _players.Session(call.player);
}

// A real game sends commands at once. Players who only log in, one after the other, make place for the next.
void GameServer::LimitNewcomers(const Call& call) {
    constexpr size_t MostUnused = 20;
    std::deque<Guid>& newcomers = _newcomers[call.address];
    newcomers.push_back(call.player);
    if (newcomers.size() <= MostUnused) return;
    if (_players.Exists(newcomers.front())) _hosts.DropUnused(newcomers.front());
    if (!_players.Exists(newcomers.front())) _players.Forget(newcomers.front());
    newcomers.pop_front();
}

void GameServer::ProcessCommandsBatch(Call& call) {
    const auto& announced = Need(call.request.ProcessCommandsBatchRequest);
    if (call.request.SessionId != _players.Session(KnownPlayer(call))) {
        call.response.ResponseCode = ResponseCode::WRONG_SESSION;
        call.response.ActualUserProfile = _hosts.Serialized(call.player);
        return;
    }
    // This server was updated, or replaced by another game's, while the client went on. It keeps its commands and
    // starts anew.
    if (!FitsUs(call.request) || call.request.DefsVersion != _defsData->Version) {
        call.response.ResponseCode = ResponseCode::WRONG_CLIENT_VERSION;
        return;
    }
    auto batch = MessagePack::Read<CommandBatch>(call.body.Data);
    call.response.ResponseCode = _hosts.Run(call.player, batch, announced.CommandCount, call.response.DebugInfo,
                                            call.response.ActualUserProfile);
    if (std::find(_changed.begin(), _changed.end(), call.player) == _changed.end()) _changed.push_back(call.player);
}

void GameServer::FindHost(Call& call) { call.data = Acquaintance::Answer(_players, call.body.Data); }

void GameServer::DefsRequest(Call& call) { call.response.DefsData = _defsData; }

// ---- mail

void GameServer::AddMatchResult(const Guid& player, const S::MatchEnd& end, bool isLast) {
    if (!_players.Exists(player)) return;
    _results.push_back({player, end, isLast});
    StoreResults();
}

// Nobody brings them again, so they wait here while the disk is full.
void GameServer::StoreResults() {
    for (; !_results.empty(); _results.pop_front()) {
        const auto& [player, end, isLast] = _results.front();
        try {
            _matches.Add(player, end, isLast);
        } catch (const SQLite::Exception& refusal) {
            if (MayPass(refusal))
                return Log::Warning("{} results of battles wait to be stored: {}", _results.size(), refusal.what());
            Log::Error("The result of battle {} cannot be stored: {}", end.MatchId, refusal.what());
        }
    }
}

void GameServer::GetServerInbox(Call& call) {
    const S::GetServerMessagesInbox& seen = Need(call.request.GetServerMessagesInbox);
    if (!_players.Exists(call.player)) return;
    S::ServerMessagesInbox inbox{.Messages = _matches.Waiting(call.player)};
    if (seen.GetBroadcasts) {
        auto mail = _hosts.State(call.player).GetModule<SubmarineMessageInboxModule>();
        for (const auto& letter : _letters.For(seen, [&](int64_t id) { return mail->Covers(id); }))
            inbox.Messages.Add(letter);
    }
    if (!inbox.Messages.IsEmpty()) call.data = MessagePack::Write(inbox);
}

void GameServer::Promo(Call& call) {
    const String& code = Need(call.request.UsePromo).Promo;
    call.data = MessagePack::Write(_promoCodes.Use(KnownPlayer(call), code));
}

void GameServer::Feedback(Call& call) {
    const S::SendFeedback& letter = Need(call.request.SendFeedback);
    _db.Run("insert into feedback (player, time, email, caption, description) values (?, ?, ?, ?, ?)", call.player,
            DateTime::UtcNow().Ticks(), letter.email, letter.caption, letter.description);
    _db.Run("delete from feedback where rowid <= (select max(rowid) from feedback) - 1000");
}

// ---- leagues

void GameServer::LeagueRegister(Call& call) {
    const S::LeagueRegisterRequest& request = Need(call.request.LeagueRegister);
    call.data = MessagePack::Write(_leagues.Register(KnownPlayer(call), request.Name, request.FacebookId));
}
void GameServer::LeagueDivisionRanks(Call& call) {
    call.data = MessagePack::Write(_leagues.Division(KnownPlayer(call)));
}
void GameServer::LeagueTop(Call& call) {
    call.data = MessagePack::Write(_leagues.Top(KnownPlayer(call), Need(call.request.LeagueTop).Amount));
}
void GameServer::LeagueGlobalTop(Call& call) {
    call.data = MessagePack::Write(_leagues.GlobalTop(KnownPlayer(call), Need(call.request.LeagueGlobalTop).Amount));
}

// ---- profiles

void GameServer::GetProfiles(Call& call) {
    constexpr size_t MostAtOnce = 101; // a top, and the player below it
    Bytes ids = MessagePack::Read<Bytes>(Need(call.request.PlayerProfile).Data);
    std::span<const uint8_t> left = ids.Span();
    if (left.size() % 16 || left.size() > MostAtOnce * 16) throw FormatError("no list of player ids");
    List<Ref<Profiles::ProfileDTO>> profiles;
    for (; !left.empty(); left = left.subspan(16)) profiles.Add(_profiles.Get(Guid(left.first(16))));
    call.data = MessagePack::Write(profiles);
}
void GameServer::PutProfiles(Call& call) {
    _profiles.Put(MessagePack::Read<List<Ref<Profiles::ProfileDTO>>>(Need(call.request.PlayerProfile).Data),
                  call.player);
}

// ---- friends

bool GameServer::WasGranted(const Guid& player, int64_t gift) {
    return _hosts.State(player).GetModule<FriendsModule>()->WasGranted(gift);
}

// ---- accounts

static std::optional<Guid> PlayerOf(Database& db, const String& account) {
    Rows rows = db.Ask("select player from social where account = ?", account);
    return rows.Next() ? std::optional(rows.Get<Guid>(0)) : std::nullopt;
}

void GameServer::SetFacebookId(Call& call) {
    const S::SetFacebookIdRequest& request = Need(call.request.SetFacebookIdRequest);
    if (request.FacebookId.IsNullOrEmpty()) throw ResponseException(ResponseCode::EMPTY_SOCIAL_ID);
    if (!_players.Exists(call.player)) throw ResponseException(ResponseCode::WRONG_SESSION);
    std::optional<Guid> owner = PlayerOf(_db, request.FacebookId);
    S::SetFacebookIdResponse answer{.Success = !owner || *owner == call.player || request.Forced};
    if (answer.Success) {
        _db.Run("insert or replace into social (account, player) values (?, ?)", request.FacebookId, call.player);
    } else {
        answer.NewPlayerId = owner->ToByteArray();
        _players.Allow(*owner, call.request.DeviceUniqueId); // who holds the account may go on as that player
    }
    call.data = MessagePack::Write(answer);
}

void GameServer::GetProfileByFacebookId(Call& call) {
    const S::GetProfileByFacebookIdRequest& request = Need(call.request.GetProfileByFacebookIdRequest);
    S::GetProfileByFacebookIdResponse answer{.FacebookId = request.FacebookId,
                                             .ResultCode = S::GetProfileByFacebookIdCode::FACEBOOK_ID_NOT_FOUND};
    if (std::optional<Guid> owner = PlayerOf(_db, request.FacebookId)) {
        auto whole = MessagePack::Read<S::UserProfile>(_hosts.Serialized(*owner));
        const Bytes* experience = whole.ModulesDict.Find("ExperienceModule");
        answer.ResultCode =
            experience ? S::GetProfileByFacebookIdCode::OK : S::GetProfileByFacebookIdCode::USER_PROGRESS_NOT_FOUND;
        S::UserProfile shown{.UserId =
                                 owner->ToByteArray()}; // no secrets, only what the choice between two players needs
        if (experience) shown.ModulesDict.Set("ExperienceModule", *experience);
        answer.Profile = MessagePack::Write(shown);
    }
    call.data = MessagePack::Write(answer);
}

} // namespace server
