/*
 * Takes one room through its match. Each tick advances the phase the room is in, and the phases
 * only move forward, since many checks compare them by order. Messages that come between ticks
 * either leave what a later tick waits for (levels, bots, the word that the briefing is over) or
 * go on to the rules at once. Plug-in and rules share _match: the rules change scores and set its
 * ending there, and CheckEnd turns that ending into the last message and the results.
 */
#include "server/battle/BattlePlugin.h"

#include "base/Log.h"
#include "battlerules/BotTables.h"
#include "server/battle/Results.h"
#include "server/battle/Rights.h"

namespace server::battle {

namespace {

// Stands for both teams together: PlacePlayers puts the first half of a party in team 0, and
// CreateBots fills each team to half of it.
constexpr int FullRoom = 8;
constexpr int CountdownWithoutProperty = 10; // seconds, as all below
// Used twice: a room closed with more time left than this has its countdown cut to a second, and
// Allows refuses to close a shortened one from here on.
constexpr double ClientsCloseAt = 3;
constexpr double CountdownWhenAllAreHere = 4;
constexpr double WaitForFriends = 12; // who come out of one battle press for the next at their own pace
constexpr double LoadingPatience = 60;
constexpr double LostPatience = 10; // for a player who was lost while the others wait for him
constexpr double BotsPatience = 10;
constexpr double UntilFirstVessels = 5;
constexpr double DesertedAfter = 20;
constexpr double LastFiguresWithin = 1; // the winning kill is booked after its death has ended the match
constexpr int MaxLives = 100;
constexpr int MaxDeathScore = 100'000;
constexpr float MaxCaptureSpeed = 10; // usual is 1
constexpr size_t MaxBotText = 100;

using VelkarisPlugin::DataTypes::BotClientData;
using VelkarisPlugin::DataTypes::LevelLoaded;

// One null or overlong text drops this bot, while TakeBots still keeps the others of the same
// message. Levels need no check here, since ToLevel clamps them.
bool IsSound(const BotClientData& bot) {
    auto isShort = [](const String& text) { return !text.IsNull() && text.Size() <= MaxBotText; };
    return isShort(bot.Name) && isShort(bot.Preset) && isShort(bot.ShipId);
}

// The clamp has to come before the cast: 70000 becomes 1000, where the cast alone would wrap it to
// 4464.
int16_t ToLevel(int level) { return static_cast<int16_t>(std::clamp(level, 1, 1'000)); }

} // namespace

// The rules get a reference to _match, so _match must stay declared before _rules: members are
// built in the order of their declaration, whatever this list says.
BattlePlugin::BattlePlugin(rooms::HostRoom& room, Rulebook rules, MatchResults results, Ashore ashore)
    : _room(room), _match(room), _rules(rules(_match)), _results(std::move(results)), _ashore(std::move(ashore)) {
    _match.isMission = _rules->IsMission();
    // A negative time becomes 0, which loads the level on the first tick with an active player.
    _countdown = std::clamp(_match.Property("matchmakingTime", CountdownWithoutProperty), 0, MaxSeconds);
}

// --- The course of a match

void BattlePlugin::Enter(Phase phase) {
    _phase = phase;
    // Each phase measures its patience from its own start, so a phase must be changed through here
    // and not by setting _phase.
    _inPhase = 0;
}

bool BattlePlugin::IsAnyoneActive() const { return std::ranges::any_of(_room.Players(), &rooms::Player::IsActive); }

// Counts participants and not the room's players, so it is 0 until LoadLevel has filled the list.
int BattlePlugin::PlayersHere() const {
    return static_cast<int>(std::ranges::count_if(_match.participants, [&](auto& p) { return _match.IsHere(p); }));
}

void BattlePlugin::OnTick(double seconds) {
    // Comes before every return, so players who reconnect after the end can be answered again too.
    _repeated.clear();
    // Checked before anybody's presence, so the last results go out even from a room that everyone
    // has left.
    if (_phase >= Phase::Over) return Settle(seconds);
    // While nobody is active, neither the phase nor the match clock moves. Before Begun the room
    // just waits; later the rules settle the match after 20 unbroken seconds, or at once if
    // ArePlayersOut says so.
    if (!IsAnyoneActive()) {
        _deserted += seconds;
        if (_phase < Phase::Begun || (_deserted < DesertedAfter && !_match.ArePlayersOut())) return;
        _rules->OnDeserted();
        return CheckEnd();
    }
    _deserted = 0;
    _inPhase += seconds;
    // Whoever is lost still counts in the total that AwaitLevels waits for, so one broken
    // connection could hold up the others for the whole LoadingPatience.
    if (_phase == Phase::Loading) RemoveLost(seconds);
    switch (_phase) {
    case Phase::Countdown: return CountDown(seconds);
    case Phase::Loading: return AwaitLevels();
    case Phase::Bots: return AwaitBots();
    // The word may have come while the level was still loading; then the briefing lasts a single
    // tick.
    case Phase::Briefing: return _isBriefed ? Begin() : void();
    case Phase::Begun:
        // Vessels are announced already, though the match clock and the rules' ticks stand still
        // until Start.
        TellPlayerInfos();
        if (_inPhase >= UntilFirstVessels) Start();
        return;
    case Phase::Running: return Run(seconds);
    case Phase::Over:
    case Phase::Settled: return;
    }
}

void BattlePlugin::CountDown(double seconds) {
    _countdown -= seconds;
    bool isFull = _room.Players().Count() >= _room.MaxPlayers();
    // The time left drops to a second at most. A room closed at 3 seconds or less just runs out
    // its countdown.
    if (isFull || (!_room.IsOpen() && _countdown > ClientsCloseAt)) _countdown = std::min(_countdown, 1.0);
    // The countdown can only get shorter. With 30 seconds left and one player online it drops to
    // 4, and it stays there even if others come online a moment later.
    if (double longest = LongestWait(); _countdown > longest) {
        _countdown = longest;
        _isShortened = true;
    }
    if (_countdown <= 0) return LoadLevel();
    // Rounds up, so 3.2 seconds show as 4 and a 0 is never told here: LoadLevel tells that one.
    int left = static_cast<int>(std::ceil(_countdown));
    if (left == _toldSecond) return;
    _toldSecond = left;
    _match.stream.Update(&ServerMessage::SetMatchmakingRemainTime, {.Time = left});
}

// Seconds from now, by who may still come.
double BattlePlugin::LongestWait() const {
    // The constructor clamps the countdown to the same limit, so this answer never shortens it.
    constexpr double NoLimit = MaxSeconds;
    int here = _room.Players().Count();
    // For a partySize of 4 with one departed, 3 are expected: with 2 here the countdown runs on,
    // with 3 it drops to 4 seconds.
    if (_room.Properties().Has("roomId")) // a party, which strangers cannot find
        return _match.Property("partySize", FullRoom) - _departed > here ? NoLimit : CountdownWhenAllAreHere;
    if (_room.SearchingOnHost() > 0) return NoLimit;
    // Where nobody supplies this count, the default in Ashore answers 0, which gives the short
    // wait below.
    int online = _ashore.playersOnline();
    bool isForBeginner = _match.Property("C3", 0) != 0; // nobody finds that room
    if (online <= 1 || isForBeginner) return CountdownWhenAllAreHere;
    // With everybody online already here, a second is enough. Otherwise the limit falls with the
    // time spent in the countdown: 12 at first, 7 after 5 seconds, and 4 from 8 seconds on.
    return online <= here ? 1 : std::max(WaitForFriends - _inPhase, CountdownWhenAllAreHere);
}

// A party sails with its leader or not at all.
void BattlePlugin::CallOff() {
    // Comes first, so that nobody joins while the loop below empties the room.
    _room.SetFlags(false, false);
    while (!_room.Players().IsEmpty()) _room.Remove(_room.Players()[0]);
}

void BattlePlugin::LoadLevel() {
    // CountDown returns before it would tell a zero, so the clients get it from here.
    _match.stream.Update(&ServerMessage::SetMatchmakingRemainTime, {.Time = 0});
    _room.SetFlags(false, false);
    // From here on the plug-in goes by this list. Those who leave stay in it, which is why the
    // loops over it ask IsHere.
    for (const rooms::Player& player : _room.Players()) _match.participants.push_back({.player = player});
    Enter(Phase::Loading);
    _match.stream.Tell(&ServerMessage::LoadLevel, {.LevelName = _room.Properties().GetOr("level", "").Or(String(""))});
}

// A match that runs keeps their places much longer: there the master steers their vessels on.
void BattlePlugin::RemoveLost(double seconds) {
    for (Participant& participant : _match.participants) {
        bool isLost = _match.IsHere(participant) && !participant.player.IsActive();
        // Only an unbroken absence counts: a single active tick sets it back to 0.
        participant.lostFor = isLost ? participant.lostFor + seconds : 0;
        if (participant.lostFor >= LostPatience) _room.Remove(participant.player);
    }
}

void BattlePlugin::AwaitLevels() {
    // At least one level is needed whatever the time, since FixLevel picks from _levels and can't
    // do with none. After that, a count of 3 loaded out of 4 waits up to 60 seconds, and 4 of 4
    // goes on at once.
    if (_levels.empty() || (_toldLoaded.first < _toldLoaded.second && _inPhase < LoadingPatience)) return;
    if (_rules->HasBriefing()) return Enter(Phase::Briefing);
    bool wantsBots =
        !_match.isMission && PlayersHere() < FullRoom && !_room.Properties().GetOr("botsDisabled", false).Or(false);
    if (!wantsBots) return Begin();
    Enter(Phase::Bots);
    // Asks the first player in this same tick instead of the next.
    AwaitBots();
}

void BattlePlugin::TellLoaded() {
    int loaded = 0;
    for (const Participant& participant : _match.participants)
        loaded += participant.loaded && _match.IsHere(participant) && participant.player.IsActive();
    // The total includes players who are lost but not yet removed, while the loaded count leaves
    // them out, so the two can't meet until they return or are gone.
    std::pair now(loaded, PlayersHere());
    if (_phase > Phase::Briefing || now == _toldLoaded) return;
    // AwaitLevels reads this pair too, so TellLoaded must run whenever a player loads, leaves or
    // is lost.
    _toldLoaded = now;
    _match.stream.Tell(&ServerMessage::LoadLevelStatus, {.LoadedPlayers = now.first, .TotalPlayers = now.second});
}

// One player after the other makes up bots; without any the match begins all the same.
void BattlePlugin::AwaitBots() {
    if (!_bots.IsEmpty()) return Begin();
    // The patience starts anew with each question: if nobody answers, the second player is asked
    // after 10 seconds and the third after 20.
    if (!_asked.empty() && _inPhase - _askedAt < BotsPatience) return;
    for (const Participant& participant : _match.participants) {
        int actor = participant.player.Actor();
        bool canAnswer = participant.loaded && _match.IsHere(participant) && participant.player.IsActive();
        // Nobody is asked twice, but a player who finishes loading during this phase still gets a
        // turn.
        if (!canAnswer || std::ranges::find(_asked, actor) != _asked.end()) continue;
        _asked.push_back(actor);
        _askedAt = _inPhase;
        return _match.stream.TellOne(participant.player, &ServerMessage::ReportNeedBotMmTier,
                                     {.MmTier = _match.Property("C0", 1)});
    }
    Begin();
}

void BattlePlugin::Begin() {
    // The order matters: CreateBots fills up the teams that PlacePlayers has dealt out, and
    // BeginMatch carries the points that FixLevel has settled.
    FixLevel();
    PlacePlayers();
    CreateBots();
    _rules->OnBegin();
    Enter(Phase::Begun);
    _match.stream.Tell(&ServerMessage::BeginMatch,
                       {.PointsPerKill = _match.pointsPerKill, .RoundDuration = _rules->RoundDuration()});
}

// The level's own figures, as most players report them: no single one can cut the match of the others short. Of equals
// the first counts.
void BattlePlugin::FixLevel() {
    // Counts the reports with the same three figures, this one included. Match times of 600, 300
    // and 600, otherwise alike, count 2, 1 and 2, so 600 wins.
    auto count = [this](const LevelLoaded& level) {
        return std::ranges::count_if(_levels, [&](const LevelLoaded& other) {
            return other.MatchTime == level.MatchTime && other.MissionTime == level.MissionTime &&
                   other.PointsPerKill == level.PointsPerKill;
        });
    };
    const LevelLoaded& level = *std::ranges::max_element(_levels, {}, count);
    _match.matchTime = std::clamp(level.MatchTime, 0, MaxSeconds);
    _match.missionTime = std::clamp(level.MissionTime, 0, MaxSeconds);
    const List<int32_t>& points = level.PointsPerKill;
    // One value out of range discards the whole list, and the match keeps the points it had.
    bool isSound = points && points.Count() >= 3 && points.Count() <= MaxListed &&
                   std::ranges::all_of(points, [](int value) { return value >= 0 && value <= 1'000; });
    if (isSound) _match.pointsPerKill = points;
}

// Parties fight together; all others are dealt out in turn.
void BattlePlugin::PlacePlayers() {
    bool isParty = _room.Properties().Has("roomId");
    int places[2]{};
    for (Participant& participant : _match.participants) {
        if (!_match.IsHere(participant)) continue;
        // Outside parties the smaller team gets the next player and a tie goes to team 0, so four
        // players land in 0, 1, 0, 1. In a mission all of them are in team 0.
        bool isFirst = _match.isMission || (isParty ? places[0] < FullRoom / 2 : places[0] <= places[1]);
        participant.team = isFirst ? 0 : 1;
        // The index is the team's count before this player, so it starts at 0 in each team.
        participant.player.SetProperties({{CustomPropertiesStrings::Team, participant.team},
                                          {CustomPropertiesStrings::SpawnIndex, places[participant.team]++}});
    }
}

// Clients must know a bot's records before its vessel appears, or they take it for a player's.
void BattlePlugin::CreateBots() {
    int places[2]{};
    for (const Participant& participant : _match.participants)
        if (_match.IsHere(participant)) ++places[participant.team];
    std::vector<std::pair<int, int>> created; // vessel, place
    BotTables tables(_room.Properties());
    for (const Ref<BotClientData>& bot : _bots) {
        int team = places[0] <= places[1] ? 0 : 1;
        // The smaller team was chosen, so if it is full, the other is too. With players at 2 to 1,
        // five bots fit, going to teams 1, 0, 1, 0, 1.
        if (places[team] >= FullRoom / 2) break;
        Vessel& vessel = _match.AddBot(FirstRequestedBot + static_cast<int>(created.size()), team);
        vessel.profile = bot->ProfileId;
        vessel.scores.team = static_cast<int16_t>(team);
        vessel.scores.rank = ToLevel(bot->Level);
        vessel.scores.submarineLevel = ToLevel(bot->ShipLevel);
        // The scores must be filled in before this, as the table takes the bot's team, rank and
        // level from them.
        tables.Add(vessel.id, {bot->Name, bot->ShipId, bot->Preset, vessel.scores, bot->ProfileId});
        // Places go on where the players' spawn indexes stopped, so no two in a team share one.
        created.emplace_back(vessel.id, places[team]++);
    }
    if (created.empty()) return;
    _room.SetProperties(tables.Changes());
    for (auto [vessel, place] : created) _match.CreateBotView(_match.vessels[vessel], place);
}

void BattlePlugin::Start() {
    Enter(Phase::Running);
    _match.stream.Tell(&ServerMessage::StartMatch, {});
    // The countdown used the same field. No second of the match equals -1, so the first timer goes
    // out whatever number was left there.
    _toldSecond = -1;
}

void BattlePlugin::Run(double seconds) {
    _match.elapsed += seconds;
    TellPlayerInfos();
    _rules->OnTick(static_cast<float>(seconds));
    // Comes after the rules' tick, so a point made in the last tick still counts before the time
    // is called.
    if (_match.elapsed >= _rules->RoundDuration()) _rules->OnTimeUp();
    // However many ticks fall into a second, it is told once. After an ending, FinishMatch brings
    // the scores instead.
    if (int second = static_cast<int>(_match.elapsed); second != _toldSecond && !_match.ending) {
        _toldSecond = second;
        _match.stream.Update(&ServerMessage::UpdateMatchTimer, {_rules->Clock(), _match.scores[0], _match.scores[1]});
        _rules->OnSecond();
    }
    CheckEnd();
}

void BattlePlugin::CheckEnd() {
    // The phase check keeps the end from being told twice.
    if (!_match.ending || _phase >= Phase::Over) return;
    Enter(Phase::Over);
    _match.stream.Tell(&ServerMessage::FinishMatch, {_match.scores[0], _match.scores[1], _match.ending->how});
    Log::Info("Room {}: {}, {} to {}", _room.Name(), _match.ending->how, _match.scores[0], _match.scores[1]);
    SendResults(_match, _results, false);
}

void BattlePlugin::Settle(double seconds) {
    // OnTick turns off to here before it adds to _inPhase, so the time has to be added here.
    _inPhase += seconds;
    if (_phase == Phase::Settled || _inPhase < LastFiguresWithin) return;
    Enter(Phase::Settled);
    SendResults(_match, _results, true);
}

// --- Players

bool BattlePlugin::Allows(const rooms::Action& action) {
    // Clients close their room in the last seconds. Of a short countdown that would leave nobody the time to join.
    bool closes = action.kind == rooms::Kind::SetFlags && !action.open;
    // Only a countdown cut by LongestWait counts as shortened. One that ran its full length, or
    // was cut because the room was full or closed, may still be closed.
    if (closes && _phase == Phase::Countdown && _isShortened && _countdown <= ClientsCloseAt) return false;
    if (!MayDo(action, _room, _phase >= Phase::Over)) return false;
    bool isRoom = action.kind == rooms::Kind::SetProperties && action.actor == 0;
    // Looked at only after MayDo, so a table that is refused never reaches the results.
    if (const rooms::Value* scores = isRoom ? action.changes.Find("BOT_SCORES") : nullptr) KeepBotScores(*scores);
    return true;
}

// Bots leave the table when they are out, but not the results.
void BattlePlugin::KeepBotScores(const rooms::Value& table) {
    Map<int, BotPlayerScores> scores = nullptr;
    // Still accepted while the phase is Over, so that the last results have the final figures. An
    // unreadable table changes nothing.
    if (_phase == Phase::Settled || !table.To(scores) || scores.IsNull()) return;
    for (const auto& [id, sheet] : scores)
        if (auto vessel = _match.vessels.find(id); vessel != _match.vessels.end()) vessel->second.scores = sheet;
}

void BattlePlugin::OnPlayer(rooms::Player& player, rooms::PlayerChange change) {
    // A new connection may ask for the missed messages again, even within the same tick.
    std::erase(_repeated, player.Actor());
    if (_phase == Phase::Countdown) {
        // During the countdown a lost player isn't waited for, unlike later, when LostPatience
        // applies.
        if (change == rooms::PlayerChange::Inactive) return _room.Remove(player);
        if (change != rooms::PlayerChange::Left) return;
        ++_departed;
        constexpr int Maker = 1;
        // Only during the countdown does the leader's departure end the party's match; once the
        // level loads, the others play on.
        if (player.Actor() == Maker && _room.Properties().Has("roomId")) CallOff();
        return;
    }
    if (change == rooms::PlayerChange::Left && _phase < Phase::Begun) RemoveVesselOf(player);
    if (change != rooms::PlayerChange::Joined) TellLoaded();
}

// Views go with whom they belong to, but the master may have taken this one over. A bot gets its place in the match.
void BattlePlugin::RemoveVesselOf(const rooms::Player& player) {
    // Collected first, since destroying a view while walking through the views could break the
    // loop.
    std::vector<rooms::ViewId> views;
    for (const auto& [id, view] : _room.Views())
        if (view.Creator() == player.Actor()) views.push_back(id);
    for (rooms::ViewId view : views) _room.DestroyView(view);
}

bool BattlePlugin::OnEvent(rooms::Player& from, uint8_t code, const rooms::Value& content) {
    if (code != ClientMessageCode) return false;
    Bytes bytes;
    try {
        if (!content.To(bytes) || bytes.IsNull()) throw FormatError("no bytes");
        Take(MessagePack::Read<ClientMessage>(bytes), from);
    } catch (const FormatError& error) {
        Log::Warning("Room {}: player {} sent no battle message: {}", _room.Name(), from.Actor(), error.what());
    }
    // A broken message is logged and still counts as handled, because its code belongs to the
    // plug-in.
    return true;
}

void BattlePlugin::Take(const ClientMessage& message, const rooms::Player& from) {
    // Stands before the check for the end, because a player who returns then still needs the
    // messages that were missed. Of a message with several parts only the first in this order is
    // taken.
    if (message.Reconnected) return TakeReconnected(*message.Reconnected, from);
    if (_phase >= Phase::Over) return;
    if (message.LevelLoaded) return TakeLevelLoaded(*message.LevelLoaded, from);
    if (message.RequestBots) return TakeBots(*message.RequestBots, from);
    if (message.StartMatch) {
        // Remembered from Loading on, and ignored in any other phase but the briefing.
        _isBriefed |= _phase == Phase::Loading || _phase == Phase::Briefing;
        return;
    }
    if (message.ReportShipSlots) return TakeShipSlots(*message.ReportShipSlots, from);
    if (message.ReportLivesCount) return TakeLives(*message.ReportLivesCount, from);
    if (message.PlayerInfo) return TakePlayerInfo(*message.PlayerInfo, from);
    if (message.ReportDeath) return TakeDeath(*message.ReportDeath, from);
    if (message.ReportSubmarineKillScores) return TakeDeathScore(*message.ReportSubmarineKillScores, from);
    if (message.ReportKill) return TakeKill(*message.ReportKill, from);
    _rules->OnMessage(message, from);
}

// A client starts on the numbered messages only after one without a number. It asks once for each connection; who asks
// on and on gets no more, since the answer can be a thousand times as long as the question.
void BattlePlugin::TakeReconnected(const VelkarisPlugin::DataTypes::Reconnected& message, const rooms::Player& from) {
    if (std::ranges::find(_repeated, from.Actor()) != _repeated.end()) return;
    _repeated.push_back(from.Actor());
    // Either branch sends the message without a number that has to come before Repeat; the phase
    // only decides which clock it shows.
    if (_phase == Phase::Countdown)
        _match.stream.TellOne(from, &ServerMessage::SetMatchmakingRemainTime,
                              {static_cast<int>(std::ceil(_countdown))});
    else
        _match.stream.TellOne(from, &ServerMessage::UpdateMatchTimer,
                              {_rules->Clock(), _match.scores[0], _match.scores[1]});
    _match.stream.Repeat(from, message.LastSeenCommandNo);
    _rules->OnReturned(from);
}

void BattlePlugin::TakeLevelLoaded(const VelkarisPlugin::DataTypes::LevelLoaded& message, const rooms::Player& from) {
    Participant* participant = _match.FindParticipant(from.Actor());
    // Only the first report counts, so each player has one vote in FixLevel. During the countdown
    // there are no participants yet.
    if (!participant || participant->loaded) return;
    participant->loaded = true;
    if (_phase < Phase::Begun) _levels.push_back(message);
    TellLoaded();
}

void BattlePlugin::TakeBots(const VelkarisPlugin::DataTypes::RequestBots& message, const rooms::Player& from) {
    bool wasAsked = std::ranges::find(_asked, from.Actor()) != _asked.end();
    // A late answer from a player asked earlier is still good while no bots have been taken. If
    // all the bots in an answer are unsound, the next answer can count.
    if (_phase != Phase::Bots || !wasAsked || !_bots.IsEmpty() || !message.BotDatas) return;
    for (const Ref<BotClientData>& bot : message.BotDatas)
        if (bot && IsSound(*bot) && _bots.Count() < FullRoom) _bots.Add(bot);
}

void BattlePlugin::TakeShipSlots(const VelkarisPlugin::DataTypes::ReportShipSlots& message, const rooms::Player& from) {
    const Vessel* vessel = _match.Reported(message.PhotonViewId, from);
    Participant* participant = _match.FindParticipant(from.Actor());
    if (!vessel || !participant || participant->vessel != vessel->id) return;
    // The first account accepted stays. A refused one leaves it empty, so the player can report
    // again.
    if (!participant->account.IsEmpty() || !message.PlayerGuid || message.PlayerGuid.Size() != 16) return;
    Guid account(message.PlayerGuid);
    bool isTaken = std::ranges::count(_match.participants, account, &Participant::account) > 0;
    if (isTaken || !_ashore.isFrom(account, _room.AddressOf(from)))
        return Log::Warning("Room {}: player {} names somebody else's account", _room.Name(), from.Actor());
    participant->account = account;
}

void BattlePlugin::TakeLives(const VelkarisPlugin::DataTypes::ReportLivesCount& message, const rooms::Player& from) {
    Vessel* vessel = _match.Reported(message.PhotonViewId, from);
    // Only the first report for a vessel counts, or a later one could give back the lives it has
    // lost.
    if (!vessel || std::exchange(vessel->livesReported, true)) return;
    vessel->lives = std::clamp(message.Lives, 0, MaxLives);
}

// Every client announces every vessel; later only whom it belongs to can change it.
void BattlePlugin::TakePlayerInfo(const VelkarisPlugin::DataTypes::PlayerInfo& message, const rooms::Player& from) {
    Vessel* vessel = _match.Reported(message.Id, from);
    bool isHolder = vessel;
    if (auto known = _match.vessels.find(message.Id); !vessel && known != _match.vessels.end()) vessel = &known->second;
    float speed = message.PointCaptureSpeed;
    // Written as a negation so that a speed that is not a number fails as well.
    if (!vessel || !(speed >= 0 && speed <= MaxCaptureSpeed)) return;
    // The holder's report ends the wait after a death, even with an unchanged speed. Until then
    // TakeDeath ignores further deaths of this vessel.
    if (isHolder) vessel->waitsForShip = false;
    if (vessel->announced && (!isHolder || vessel->captureSpeed == speed)) return;
    vessel->announced = true;
    vessel->captureSpeed = speed;
    _match.infos.AddPlayer(vessel->id, vessel->team, speed);
    _rules->OnPlayerInfo(*vessel);
    // Listed once however often it changes; TellPlayerInfos reads the speed when it sends, so the
    // clients get the latest.
    if (std::ranges::find(_newInfos, vessel->id) == _newInfos.end()) _newInfos.push_back(vessel->id);
}

void BattlePlugin::TellPlayerInfos() {
    for (int id : std::exchange(_newInfos, {})) {
        auto vessel = _match.vessels.find(id);
        if (vessel == _match.vessels.end()) continue; // its player sails another one by now
        _match.stream.Tell(&ServerMessage::PlayerInfo, {id, vessel->second.team, vessel->second.captureSpeed});
    }
}

void BattlePlugin::TakeDeath(const VelkarisPlugin::DataTypes::ReportDeath& message, const rooms::Player& from) {
    Vessel* vessel = _match.Reported(message.PhotonViewId, from);
    // One death counts for each ship: a repeat is ignored until the holder announces the vessel
    // again, and so is any death without lives left.
    if (!vessel || _phase != Phase::Running || vessel->waitsForShip || vessel->lives == 0) return;
    vessel->waitsForShip = true;
    vessel->scoreOpen = true;
    // Taken off before the rules are called, so they see the lives that remain.
    --vessel->lives;
    _rules->OnDeath(*vessel);
}

// The master decides who made a kill, whoever that was.
void BattlePlugin::TakeKill(const VelkarisPlugin::DataTypes::ReportKill& message, const rooms::Player& from) {
    auto killer = _match.vessels.find(message.PhotonViewId);
    if (from == _room.Master() && killer != _match.vessels.end() && _phase == Phase::Running)
        _rules->OnKill(killer->second);
}

// It names only the team, and comes right after the death.
void BattlePlugin::TakeDeathScore(const VelkarisPlugin::DataTypes::ReportSubmarineKillScores& message,
                                  const rooms::Player& from) {
    for (auto& [id, vessel] : _match.vessels) {
        // Goes to the first vessel of that team with an open death that this player may report
        // for. Each message closes one, so two open deaths take two messages.
        if (!vessel.scoreOpen || vessel.team != message.Team || !_match.Reported(id, from)) continue;
        vessel.scoreOpen = false;
        return _rules->OnDeathScore(vessel, std::clamp(message.Scores, 0, MaxDeathScore));
    }
}

} // namespace server::battle
