/*
 * Plays one battle in several game processes, lets things happen to players by a script, and
 * reports where the games disagree. The functions and variables at the top live in each game and
 * answer questions with text; the methods of SharedBattle run in the test and ask them. Play leads
 * through it: everybody searches, the script and a comparison each second go on until the match is
 * over, then records, ways home and logs are checked. Findings gather in _found, so an empty
 * result means that nothing was reported.
 */
#include "tests/game/together/SharedBattle.h"

#include "engine/core/Scenes.h"
#include "engine/core/Time.h"
#include "game/battle/launch/ConnectAndJoinRandom.h"
#include "game/battle/match/GameModeBase.h"
#include "game/battle/match/MultiplayerUtilities.h"
#include "game/battle/modes/capture/CapturePoint.h"
#include "game/battle/modes/capture/LevelParameters.h"
#include "game/battle/modes/grab/PointForGrab.h"
#include "game/battle/player/PlayerController.h"
#include "game/battle/player/PlayerStatusController.h"
#include "game/battle/subsystems/ShipSubsystemBase.h"
#include "game/battle/vessels/ShipBase.h"
#include "game/battle/vessels/ShipHardpointSystem.h"
#include "game/battle/weapons/Projectile.h"
#include "game/battle/weapons/Weapon.h"
#include "game/core/Utilities.h"
#include "game/ui/play/QuickBattle.h"
#include "rooms/Wire.h"
#include "sharedlogic/modules/BattleResultsModule.h"

#include <sstream>

namespace sharedBattle { // what each game has, and is asked

// The order matters, since stages are compared with < and >= and travel to the test as numbers.
// Home is never stored in stage; StageNow works it out.
enum Stage { Nowhere, InRoom, Loading, Begun, Fighting, Over, Home };
Stage stage = Nowhere;
std::map<std::string, int> shots; // by vessel and projectile
String record = "", finish = "";
int winsBefore = 0;
bool hasForeignRules = false;

PlayerController& Me() { return *PlayerController::GlobalPlayer; }

// What no comparison shows, since everybody suffers alike.
void NoteRules(const VelkarisPlugin::DataTypes::CapturePointParameters& told) {
    // A level without these parameters has nothing to compare and counts as right.
    auto level = engine::Scenes::Find<CpLevelParameters>();
    hasForeignRules = level && (told.CaptureSpeed != level->CaptureSpeed || told.CapturePoints != level->CapturePoints);
}

void Note(const PhotonServerMessageHandler::Message& message) {
    // No else between these, since one message can carry several parts. The later stage then wins:
    // with BeginMatch and StartMatch together the stage is Fighting.
    if (message.CapturePointParameters) NoteRules(*message.CapturePointParameters);
    if (message.LoadLevel) stage = Loading;
    if (message.BeginMatch) stage = Begun;
    if (message.StartMatch) stage = Fighting;
    if (const auto& end = message.FinishMatch) {
        stage = Over;
        finish = Format("{}:{} {}", end->Team0Score, end->Team1Score, end->BattleEndType);
    }
}

void CountShot(const Ref<PlayerController>& shooter, const Ref<ShipSubsystemBase>& turret, int) {
    // The event names the shooter and the turret but not the projectile, so that is searched for:
    // among this shooter's projectiles of the fitting kind, the nearest to him is taken as the one
    // just fired.
    const Projectile* newest = nullptr;
    float nearest = INFINITY;
    for (const Ref<Projectile>& one : engine::Scenes::All<Projectile>()) {
        if (one->Shooter() != shooter) continue;
        // A torpedo of the same boat may be nearer than the new shell, or the other way round, so
        // the kind has to fit the turret.
        if (one->Def()->IsTorpedo() != (turret->SubsystemType == SubSystemType::LONGRANGEWEAPON)) continue;
        float way = Distance(one->Place().Position(), shooter->Place().Position());
        if (way < nearest) newest = one.TryGet(), nearest = way;
    }
    // A key is the view id, a space and the projectile's id, with "?" if none was found.
    shots[Format("{} {}", shooter->ViewId(), newest ? newest->Def()->Id() : String("?")).Std()]++;
}

String Begin(const String& mode) {
    // Subscribed before the search starts, so that no message or shot is missed.
    Service<PhotonServerMessageHandler>()->OnServerMessage.Subscribe(Service<RoomClient>().TryGet(), &Note);
    Weapon::ProjectileShot.Subscribe(&CountShot);
    // Record later subtracts this to see which wins were added by this match.
    winsBefore = Service<BattleResultsModule>()->BattleWinCount();
    QuickBattle::Start({.what = mode, .boatLevel = 5, .modules = {"torp_heavy_1"}});
    stage = Nowhere;
    return "";
}

String ShotsOf(int viewId) {
    String text = "";
    // The space in the prefix keeps player 1 from getting the shots of player 12.
    for (const auto& [what, count] : shots)
        if (what.starts_with(fmt::format("{} ", viewId)))
            text = text + Format("{} {}, ", what.substr(what.find(' ') + 1), count);
    return text;
}

String StageNow() {
    // No message tells of the room, so it is noticed when somebody asks. Only from Nowhere, or a
    // later stage would fall back.
    if (stage == Nowhere && MultiplayerUtilities::RoomIsReady()) stage = InRoom;
    // The main menu is also there before the battle, so it means home only once the match has
    // begun.
    bool isHome = stage >= Begun && Utilities::IsMainMenu;
    return Format("{}", static_cast<int>(isHome ? Home : stage));
}

// Builds the text that Read takes apart again: on each line the head and the name, a tab, then the
// value. No value may therefore contain a line break.
class Page {
public:
    void Head(const String& head) { _head = head; }
    template <class T> void Add(const char* what, const T& value) {
        _text += Format("{} {}\t{}\n", _head, what, value).Std();
    }
    void Near(const char* what, float value, float tolerance) {
        // Written as "120.00~50", the value and how far another may be from it. Agree understands
        // this form.
        _text += Format("{} {}\t{:.2f}~{}\n", _head, what, value, tolerance).Std();
    }
    String Text() const { return _text; }

private:
    String _head = "";
    std::string _text;
};

void Describe(Page& page, const PlayerController& one) {
    // Lines about a player begin with the digits of his view id, while the other heads begin with
    // a letter. Compare tells them apart by that.
    page.Head(Format("{}", one.ViewId()));
    page.Add("name", one.GetNickName());
    page.Add("team", one.GetTeam());
    page.Add("lives", one.LivesCount());
    page.Add("tally", Format("{} kills, {} assists, {} deaths", one.GetFrags(), one.GetAssists(), one.GetDeaths()));
    page.Add("afloat", !one.IsDead());
    // A sunk boat has none of the lines below. Compare allows for one game having them and the
    // other not.
    if (one.IsDead()) return;
    page.Add("boat", one.Ship()->ShipID);
    // With a HealthMax of 5000, two hulls may differ by 50.
    auto most = static_cast<float>(one.Ship()->Fireable()->HealthMax);
    page.Add("strength", most);
    page.Near("hull", static_cast<float>(one.GetHealth()), most / 100); // a fire or a repair changes it all the time
    Vec3 at = one.Place().Position();
    page.Near("x", at.x, 50);
    page.Near("y", at.y, 30);
    page.Near("z", at.z, 50);
    for (StatusType type :
         {StatusType::Fire, StatusType::Depressurization, StatusType::TurbineMalfunction, StatusType::Invulnerability})
        page.Add(String(EnumText(type)).CStr(), one.PlayerStatusController()->IsActive(type));
    String modules = "";
    // Only modules that count their ammunition are listed, each as its mount's id and what is
    // left.
    for (const Ref<ShipHardpoint>& mount : one.HardpointSystem()->Hardpoints())
        if (auto module = mount->GetCurrentSubsystem(); module && module->UseAmmoCount())
            modules = modules + Format("{}:{} ", mount->ItemId(), module->CurrentAmmo());
    page.Add("charges", modules);
}

String Look() {
    Page page;
    for (const Ref<PlayerController>& one : PlayerController::PlayerList) Describe(page, *one);
    page.Head("shots");
    for (const auto& [what, count] : shots) page.Add(what.c_str(), count);
    for (const Ref<CapturePoint>& zone : CapturePoint::Instances) {
        page.Head(Format("zone {}", zone->PointID()));
        page.Add("owner", zone->OwnerTeam());
        page.Add("contested", zone->IsConflicting());
        page.Near("progress", zone->CaptureProgress(), 0.1f);
    }
    for (const Ref<PointForGrab>& point : PointForGrab::Instances) {
        page.Head(Format("point {}", point->PointID()));
        page.Add("contested", point->IsConflicting());
        page.Near("progress", point->GrabProgress(), 0.1f);
    }
    if (Service<GameModeBase> mode; mode) {
        page.Head("match");
        page.Add("speeds", hasForeignRules ? "foreign" : "the level's");
        // The share of the round that is left times its length gives seconds, which may differ by
        // 1.5. Before the fight the clock is left out.
        if (stage >= Fighting) page.Near("clock", mode->RoundTimeLeftNormalized() * mode->RoundDuration(), 1.5f);
        page.Add("score", Format("{}:{}", mode->GetTeamScore(0), mode->GetTeamScore(1)));
    }
    return page.Text();
}

// The record of this match once the server has completed it, from nobody's side.
String Record() {
    // Empty until a finished result of this very room is found, so it can be asked until it says
    // something. The text is kept in record, and later calls return it even if they find nothing
    // new.
    auto results = Service<BattleResultsModule>();
    if (results->Results())
        for (const Ref<S::BattleResult>& result : results->Results()) {
            if (result->MatchId != ConnectAndJoinRandom::RoomId || !result->Finished) continue;
            Page page;
            int team = -1;
            std::map<int, String> lines;
            for (const Ref<S::PlayerScores>& line : result->PlayerStats) {
                if (line->isLocalPlayer) team = line->team;
                lines[line->id] = Format("{} team {}, {} kills, {} deaths, {} assists, damage {} and {}, level {}",
                                         line->name, line->team, line->kills, line->deaths, line->assists,
                                         line->damageDealt, line->damageTaken, line->submarineLevel);
            }
            page.Head("record");
            int own = result->MyTeamScore, others = result->EnemyTeamScore;
            // Team 0 always comes first. A player of team 1 with 3 against 5 writes "5:3", just as
            // his opponents do.
            page.Add("score", team == 0 ? Format("{}:{}", own, others) : Format("{}:{}", others, own));
            // His own team if he won, -1 for a draw, otherwise the other one of teams 0 and 1.
            page.Add("winner", result->Win ? team : own == others ? -1 : 1 - team);
            page.Add("place", result->MapNameString);
            // Has to be 0. From 4 wins to 5 with a win told gives 5 - 4 - 1 = 0; had the win not
            // been counted, it would be -1.
            page.Add("wins that count beside those that were told",
                     results->BattleWinCount() - winsBefore - (result->Win ? 1 : 0));
            for (const auto& [id, line] : lines) page.Add(Format("{}", id).CStr(), line);
            record = page.Text();
        }
    return record;
}

String SinkOthers() {
    if (stage != Fighting) return "";
    // Walks over a copy, so the list may change while boats sink.
    for (const Ref<PlayerController>& one : PlayerController::PlayerList.Copy()) {
        if (one->IsDead() || one->GetTeam() == Me().GetTeam()) continue;
        // Damage far beyond a hull, dealt in the name of the own player.
        ProjectileDamage hit(1e6f, 0, 0, &Me(), 0, 0, Me().ViewId(), one->Place().Position());
        one->Ship()->Fireable()->Damage(hit, true, true);
    }
    return "";
}

// Nobody is hurt in the moment in which he appears.
String SinkMyself() {
    // Kept between calls and renewed by each that finds the player dead, so he is sunk again only
    // a second after he was last seen dead.
    static float deadAt = 0;
    if (Me().IsDead()) deadAt = engine::Time::Game;
    if (engine::Time::Game - deadAt < 1) return "";
    // The hit needs somebody to come from, so an enemy has to be in the list.
    Ref<PlayerController> foe =
        PlayerController::PlayerList.Find([](const auto& one) { return one->GetTeam() != Me().GetTeam(); });
    ProjectileDamage hit(1e6f, 0, 0, foe, 0, 0, foe->ViewId(), Me().Place().Position());
    Me().Ship()->Fireable()->Damage(hit, true, true);
    return "";
}

} // namespace sharedBattle

using namespace sharedBattle;

SharedBattle::SharedBattle(const std::string& mode, int people, const std::string& script)
    : _mode(mode), _games(people) {
    std::istringstream events(script);
    // Events are parted by commas and have four words, as in "1 freezes in fight"; the third is
    // read and not looked at. An empty script gives no events, and fewer than four words throw.
    // Whether the way and the moment exist shows only when the event is due.
    for (std::string event; std::getline(events, event, ',');) {
        std::istringstream words(event);
        Event next;
        std::string in;
        if (!(words >> next.who >> next.how >> in >> next.when)) throw Error("no event: " + event);
        _script.push_back(next);
    }
}

void SharedBattle::Report(const std::string& what) { _found += fmt::format("{:.0f} s: {}\n", _games.Seconds(), what); }

int SharedBattle::StageOf(int who) const { return std::stoi(_games[who].Ask(StageNow)); }

// Asking costs more than a frame, so not in each.
bool SharedBattle::Until(const std::function<bool()>& test, double seconds) {
    // The question is put about five times in a game second, and frames in between count as a no.
    constexpr double BetweenQuestions = 0.2;
    // Zero lets the first question through at once.
    double next = 0;
    return _games.Until(
        [&] {
            if (_games.Seconds() < next) return false;
            next = _games.Seconds() + BetweenQuestions;
            return test();
        },
        seconds);
}

bool SharedBattle::IsInHangar(int who) const {
    return _games[who].Ask([] { return String(Utilities::IsMainMenu ? "yes" : "no"); }) == "yes";
}

// What a game logs whose room has given its player up: while the battle ran, or when it was over.
static bool IsOfLost(const std::string& errors) {
    // The whole log has to be one of these lines. Anything logged besides makes it an error again.
    return errors == "Reconnect timeout\n" || errors == "Can't show match results - not team ids\n";
}

std::string SharedBattle::Play() {
    constexpr double LongestMatch = 400, Fight = 100, LongestWayHome = 60;
    // The last game runs the servers and stays to the end, so the stage of the battle is read from
    // it.
    int last = _games.Count() - 1;
    for (int who = 0; who <= last; who++) Search(who);
    auto isOver = [&] {
        FollowScript();
        // Between looks, which are a second apart, only the script and the end of the match are
        // attended to.
        if (_games.Seconds() - _lastLook < 1) return StageOf(last) >= Over;
        _lastLook = _games.Seconds();
        Compare();
        // Counts looks, so about seconds, and only while the level is loaded. The comparison with
        // exactly 30 makes it report once.
        if (StageOf(last) == Loading && ++_secondsLoading == 30) Report("everybody waits before the loaded level");
        // Moves along until the fight starts and then stands still, so it marks the start.
        if (StageOf(last) < Fighting) _fightSince = _games.Seconds();
        // When the script is done and the fight has lasted 100 seconds, the last player sinks his
        // enemies at each look, to bring the match to its end.
        if (_next == _script.size() && _games.Seconds() - _fightSince > Fight) _games[last].Ask(SinkOthers);
        return StageOf(last) >= Over;
    };
    if (!Until(isOver, LongestMatch)) Report("the match does not end");
    // Who is in _gone or does not run owes no record. The script must be through as well, since an
    // event may wait for the end of the match.
    auto hasRecords = [&] {
        FollowScript();
        for (int who = 0; who <= last; who++)
            if (!_gone.contains(who) && _games.Runs(who) && (StageOf(who) < Home || _games[who].Ask(Record).empty()))
                return false;
        return _next == _script.size();
    };
    if (!Until(hasRecords, LongestWayHome)) Report("somebody gets no record");
    auto areAllHome = [&] {
        FollowScript();
        // Frozen games are not asked but count as not yet home. With nobody in _comeHome this is
        // true at once.
        return std::ranges::all_of(_comeHome, [&](int who) { return _games.Runs(who) && IsInHangar(who); });
    };
    // A sleeper may wake only after LongestAbsence, so that is added to the time for the way.
    if (!Until(areAllHome, LongestAbsence + LongestWayHome)) Report("somebody does not come home");
    CompareRecords();
    for (int who = 0; who <= last; who++)
        if (_games.Runs(who))
            if (std::string errors = _games[who].Errors();
                !errors.empty() && !(_gone.contains(who) && IsOfLost(errors)))
                Report(fmt::format("player {} logs {}", who, errors));
    return _found;
}

void SharedBattle::Search(int who) {
    _games[who].Play("autopilot on");
    _games[who].Ask([] { return Begin(GameProcess::Argument()); }, _mode);
    // Each has a room before the next one begins to search.
    if (!Until([&] { return StageOf(who) >= InRoom; }, 30)) Report(fmt::format("player {} finds no room", who));
}

// ---- what happens to whom

void SharedBattle::FollowScript() {
    // Comes before the check for the end of the script, as somebody may still be away after the
    // last event.
    for (auto& [who, until] : _away)
        if (!_games.Runs(who) && _games.Seconds() >= until) _games.Thaw(who);
    if (_next == _script.size()) return;
    // At most one event happens per call, in the order of the script. An event that is not yet due
    // holds up those behind it.
    const Event& event = _script[_next];
    if (!IsTime(event)) return;
    Happen(event);
    _next++;
    // Zero means that the next event's waiting has not begun.
    _nextSince = 0;
}

bool SharedBattle::IsTime(const Event& event) {
    // The clock starts at the first call. As it stands behind && below, that is when the stage is
    // first seen: if a fight is first noticed at 50 s, its event comes at 70 s.
    auto lasts = [this](double seconds) {
        if (_nextSince == 0) _nextSince = _games.Seconds();
        return _games.Seconds() - _nextSince >= seconds;
    };
    int stage = StageOf(event.who);
    if (event.when == "search") return true;
    if (event.when == "loading") return stage >= Loading;
    if (event.when == "start") return stage >= Begun && lasts(3);
    if (event.when == "fight") return stage >= Fighting && lasts(20);
    if (event.when == "end") return stage >= Over && lasts(1);
    if (stage < Fighting || !lasts(12)) return false; // none can be hurt before
    if (event.when == "respawn") {
        // He is sunk in the second between 12 and 13, and the event comes at 15, while he is down
        // or just back.
        if (!lasts(13)) _games[event.who].Ask(SinkMyself);
        return lasts(15);
    }
    if (event.when != "out") throw Error("no moment: " + event.when);
    // Sunk at each question until no life is left. _lastLife follows the time as long as he has
    // one, so this is true two seconds after the last was lost.
    _games[event.who].Ask(SinkMyself);
    if (_games[event.who].Ask([] { return Format("{}", Me().LivesCount()); }) != "0") _lastLife = _games.Seconds();
    return _games.Seconds() - _lastLife > 2;
}

void SharedBattle::Happen(const Event& event) {
    int who = event.who;
    // These three fall silent without a farewell, and Compare has to be lenient with hulls for a
    // while after that.
    if (event.how == "dies" || event.how == "freezes" || event.how == "sleeps") _lastSilence = _games.Seconds();
    bool isFound = event.when != "search", isKilled = event.how == "closes" || event.how == "dies";
    // Whoever had found a battle and whose game still runs is expected back in the hangar.
    if (isFound && !isKilled) _comeHome.insert(who);
    if (event.how == "freezes" || event.how == "sleeps") {
        _games.Freeze(who);
        _away[who] = _games.Seconds() + (event.how == "freezes" ? 8 : LongestAbsence);
        // In _gone no record is waited for, and the log of a lost player is allowed. A short
        // freeze in other modes gives no such pardon.
        if (event.how == "sleeps" || _mode == "grab") _gone.insert(who); // those battles go on without who is lost
        return;
    }
    if (event.how == "exits") {
        // The way out depends on the moment: the cancel button while searching, the menu and its
        // question in a fight, and a direct return otherwise.
        if (event.when == "search")
            _games[who].Play("tap Matchmaking2/Cancel");
        else if (event.when == "fight")
            _games[who].Play("key Escape\ntap MessageBoxScreen/Panel/Buttons/A");
        else
            _games[who].Ask([] { return MultiplayerUtilities::BackToHangar(), String(""); });
    } else if (event.how == "closes") {
        _games.Close(who);
    } else if (event.how == "dies") {
        _games.Kill(who);
    } else {
        throw Error("no way: " + event.how);
    }
    _gone.insert(who);
}

// ---- what they see

bool SharedBattle::TakesPart(int who) const {
    // A game that is frozen or gone gets no frames and is not asked.
    if (!_games.Runs(who)) return false;
    return _games[who].Ask([] {
        bool takesPart = stage >= Begun && stage < Over && Utilities::IsBattleScene && PlayerController::GlobalPlayer &&
                         MultiplayerUtilities::RoomIsReady() && !Me().WaitingForReconnect();
        return String(takesPart ? "yes" : "no");
    }) == "yes";
}

SharedBattle::Sheet SharedBattle::Read(const std::string& text) {
    Sheet sheet;
    std::istringstream lines(text);
    for (std::string line; std::getline(lines, line);)
        if (size_t tab = line.find('\t'); tab != line.npos) sheet[line.substr(0, tab)] = line.substr(tab + 1);
    return sheet;
}

bool SharedBattle::Agree(const std::string& one, const std::string& other) {
    if (one == other) return true;
    size_t mark = one.find('~');
    // std::stod stops at the mark, so "120.00~50" and "160.00~50" differ by 40 and agree. The
    // tolerance is that of the first. An empty text agrees with no number, and is caught here
    // because std::stod would throw.
    return mark != one.npos && !other.empty() &&
           std::abs(std::stod(one) - std::stod(other)) <= std::stod(one.substr(mark + 1));
}

void SharedBattle::Compare() {
    std::map<int, Sheet> seen;
    for (int who = 0; who < _games.Count(); who++) {
        if (TakesPart(who))
            seen[who] = Read(_games[who].Ask(Look)), _backSince.try_emplace(who, _games.Seconds());
        else
            _backSince.erase(who);
    }
    if (seen.empty()) return;
    // The highest number that takes part is the measure for all others.
    int last = seen.rbegin()->first;
    Expect(seen[last]);
    for (int who = 0; who < last; who++) {
        if (seen.contains(who))
            Compare(who, seen[who], last, seen[last]);
        else
            std::erase_if(_differences, [who](const auto& one) { return one.first.first == who; });
    }
}

void SharedBattle::Expect(const Sheet& seen) {
    auto once = [this](const std::string& what) {
        // Filed under player -1, which no real player has, so the clean-up of differences leaves
        // it alone and each finding is reported once.
        if (!std::exchange(_differences[{-1, what}].isReported, true)) Report(what);
    };
    if (seen.contains("match speeds") && seen.at("match speeds") == "foreign") once("zones go by foreign speeds");
    double fight = _games.Seconds() - _fightSince;
    // Checked once the teams should be complete. Two seconds are wide enough for a look to fall
    // in, as looks are about one second apart.
    if (_fightSince == 0 || fight < 15 || fight > 17) return;
    int teams[2]{};
    bool hasPoints = false;
    for (const auto& [what, value] : seen) {
        // Adds one to teams[1] for the value "1" and to teams[0] for any other.
        if (what.ends_with(" team")) teams[value == "1"]++;
        hasPoints |= what.starts_with("point ");
    }
    if (teams[0] != 4 || teams[1] != 4) once(fmt::format("the teams are {} and {}", teams[0], teams[1]));
    if (_mode == "grab" && !hasPoints) once("there is nothing to grab");
}

void SharedBattle::Compare(int one, const Sheet& seen, int other, const Sheet& seenByOther) {
    // A difference has to last longer than this before it is reported, since news reaches the
    // games at different times.
    constexpr double Patience = 3;
    std::set<std::string> all;
    for (const Sheet* sheet : {&seen, &seenByOther})
        for (const auto& [what, value] : *sheet) all.insert(what);
    // What both no longer see, as a sunk boat's charges, begins anew with the next boat.
    std::erase_if(_differences,
                  [&](const auto& it) { return it.first.first == one && !all.contains(it.first.second); });
    auto in = [](const Sheet& sheet, const std::string& what) {
        auto found = sheet.find(what);
        return found == sheet.end() ? std::string() : found->second;
    };
    for (const std::string& what : all) {
        std::string here = in(seen, what), there = in(seenByOther, what);
        if (what.starts_with("shots ")) {
            MissedShots& missed = _missedShots[{one, what}];
            // A missing line gives 0, so a kind of shot which only one of them has seen can be
            // compared too.
            int all = std::atoi(there.c_str()), own = std::atoi(here.c_str());
            // After a return the count starts again, since further shots were missed in the
            // meantime.
            if (missed.since < _backSince[one] && _games.Seconds() - _backSince[one] <= Patience)
                missed.since = _backSince[one], missed.isCounted = false;
            // Twice the same, so no shot was on its way. What had queued up for him may still come at first.
            if (!missed.isCounted)
                missed.isCounted = std::exchange(missed.count, all - own) == all - own &&
                                   _games.Seconds() - _backSince[one] > Patience;
            // If the other counts 40 and he 25 at two looks, 15 were missed; later 27 + 15 agrees
            // with 42. Until that is settled the gap is taken over at each look, so nothing
            // differs yet.
            here = std::to_string(own + missed.count), there = std::to_string(all);
        }
        // A fire burns once a second, so one may hear of it after each look. And who falls silent no longer corrects
        // the hulls of his bots, until the room notices and another does.
        auto& [hereBefore, thereBefore] = _hulls[{one, what}];
        // _lastSilence is in seconds and the limit in milliseconds, hence the factor.
        bool isUndecided = (_games.Seconds() - _lastSilence) * 1000 < rooms::SilenceLimit;
        bool isOnItsWay =
            what.ends_with(" hull") && (isUndecided || Agree(hereBefore, there) || Agree(here, thereBefore));
        // Set after the comparison, so that isOnItsWay sees the values of the look before: a hull
        // may match what the other showed then.
        hereBefore = here, thereBefore = there;
        // A line missing on one side means that this game sees the boat as sunk. The name is
        // written even for the sunk, so its absence means that a player is missing altogether, and
        // that does count.
        bool isSunkForOne = std::isdigit(what[0]) && !what.ends_with(" name") && (here.empty() || there.empty());
        if (Agree(here, there) || isOnItsWay || isSunkForOne) { // "afloat" tells that
            // Agreement wipes the record, so the three seconds have to pass without a break.
            _differences.erase({one, what});
            continue;
        }
        // If the difference is known already, its first time stays.
        auto [at, isNew] = _differences.try_emplace({one, what}, Difference{_games.Seconds()});
        if (at->second.isReported || _games.Seconds() - at->second.since <= Patience) continue;
        at->second.isReported = true;
        Report(fmt::format("{}: {} for player {}, {} for player {}", what, here, one, there, other));
    }
}

void SharedBattle::CompareRecords() {
    std::map<int, Sheet> records;
    for (int who = 0; who < _games.Count(); who++)
        if (_games.Runs(who))
            if (std::string text = _games[who].Ask(Record); !text.empty()) records[who] = Read(text);
    if (records.empty()) return;
    const auto& [last, theirs] = *records.rbegin();
    // The last one is compared with himself as well, which finds nothing, but his wins are checked
    // below like those of the others.
    for (const auto& [who, record] : records) {
        for (const auto& [what, value] : record)
            if (auto other = theirs.find(what); other == theirs.end() || other->second != value)
                Report(fmt::format("{}: {} for player {}, {} for player {}", what, value, who,
                                   other == theirs.end() ? "nothing" : other->second, last));
        // The key is the head and the name just as Record writes them. If the wording changes in
        // one place only, at() throws.
        if (record.at("record wins that count beside those that were told") != "0")
            Report(fmt::format("player {} has a win that does not count", who));
    }
}
