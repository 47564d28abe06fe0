// GameStatistics: the events of a battle. What is missing, such as the local player after the scene has gone, counts
// as 0.
#include "engine/core/Frame.h"
#include "engine/core/Time.h"
#include "engine/platform/Analytics.h"
#include "engine/render/Screen.h"
#include "game/analytics/BrawlStatsHolder.h"
#include "game/analytics/GameStatistics.h"
#include "game/battle/launch/ConnectAndJoinRandom.h"
#include "game/battle/match/GameModeBase.h"
#include "game/battle/match/MultiplayerBehaviour.h"
#include "game/battle/match/MultiplayerUtilities.h"
#include "game/battle/player/PlayerController.h"
#include "game/battle/player/PlayerStatusController.h"
#include "game/battle/vessels/ShipBase.h"
#include "game/services/gameserver/SharedTime.h"
#include "sharedlogic/modules/ConsumableModule.h"
#include "sharedlogic/modules/ExperienceModule.h"
#include "sharedlogic/modules/PremiumModule.h"
#include "sharedlogic/modules/RuzivevedoModule.h"
#include "sharedlogic/modules/TutorialModule.h"

namespace Keldrath {

namespace battlefacts {

// OnFireButton stamps this and BattleRookieStatus reads it to tell fighting from cruising. The
// function handed to the part below sets it back to 0, the value that stands for no shot yet.
static float lastFireTime = 0; // real time; 0: never
static const engine::AppPart part("battle statistics", nullptr, [] { lastFireTime = 0; });

// Asked anew at each use and not kept: GameModeBase registers itself when it starts and
// unregisters when it is destroyed, so a reference held here would outlast its battle. For that
// type the callers also test the answer for null.
template <class T> static Ref<T> Get() { return ContainerHolder::Get().Resolve<T>(); }
static const Ref<PlayerController>& Me() { return PlayerController::GlobalPlayer; }
static String Whole(int value) { return Format("{}", value); }
// Two spellings of a bool are in use, and each key has to stay with its own: IS_PREMIUM goes out
// as Yes or No through the function below, the flags of the fight and the autopilot as True or
// False.
static String Flag(bool value) { return value ? "True" : "False"; }
static String YesOrNo(bool value) { return value ? "Yes" : "No"; }

// The fallback serves two cases alike: there is no room, or the room has no "level" property.
// Callers choose it by what the event should show: "" where the text is joined to another, "not
// found" in the rookie status.
static String Level(const String& otherwise = nullptr) {
    rooms::Room* room = MultiplayerUtilities::CurrentRoom();
    const rooms::Value* level = room ? room->Properties().Find("level") : nullptr;
    return level ? level->Or(otherwise) : otherwise;
}

// The fallback is used only when there is no battle object; otherwise the text is the name of the
// round type, which Score compares with "TQ_SURVIVAL".
static String Mode(const String& otherwise = "") {
    Ref<MultiplayerBehaviour> battle = MultiplayerBehaviour::Instance();
    return battle ? String(EnumText(battle->GameMode)) : otherwise;
}

// A level "Bay" in a round of CAPTURE_THE_POINT gives "Bay_CAPTURE_THE_POINT". Without room and
// battle just the underscore is left.
static String LevelAndMode() { return Format("{}_{}", Level(""), Mode()); }

// Survival reports 0 for both teams, whatever the mode itself counts, and so does a battle whose
// mode is not registered. Team 0 goes out as the player's own side and team 1 as the enemy.
static int Score(int team) {
    Ref<GameModeBase> mode = Get<GameModeBase>();
    return mode && Mode() != "TQ_SURVIVAL" ? mode->GetTeamScore(team) : 0;
}

// The cast cuts the fraction off, so 149.9 becomes 149. A 0 can therefore mean a target closer
// than one unit as well as a missing own vessel.
static int DistanceTo(const engine::Component& other) {
    return Me() ? static_cast<int>(Distance(Me()->Place().Position(), other.Place().Position())) : 0;
}

// Null without a local player, so each use has to test it before reading a figure.
static Ref<BrawlStatsHolder> Shots() { return Me() ? Me()->BrawlStatsHolder() : nullptr; }

// Counts slots, not ammunition: two slots with the same torpedo module give 2. Slots that are
// null, that hold no module id or whose module has no definition are passed over, and a boat
// without a slot list gives 0.
static int TorpedoSlots() {
    Ref<SubmarineItem> boat = Get<RuzivevedoModule>()->GetActiveSubmarine();
    if (boat->ModulesContexts.IsNull()) return 0;
    return static_cast<int>(std::ranges::count_if(boat->ModulesContexts, [](const Ref<ModuleSlotContext>& slot) {
        auto def = slot && !slot->ModuleId.IsNullOrEmpty() ? Get<ConsumableModule>()->GetDef(slot->ModuleId) : nullptr;
        return def && def->Type == ConsumableModuleType::Torpedo;
    }));
}

// ---- what many events carry

using Fact = Map<String, String>::Entry;

// These helpers read the live objects at the moment of the call. An event that must agree with
// another one therefore has to take the entry once and pass it on, as OnBattleFinished does.
static Fact MapId() { return {"MAP_ID", Level()}; }
static Fact RoundMode() { return {"GAME_MODE", Mode()}; }
static Fact MatchTime() { return {"MATCH_TIME", Whole(GameStatistics::GetMatchTime())}; }
static Fact MatchId() { return {"MATCH_ID", ConnectAndJoinRandom::RoomId}; }
static Fact OwnScore() { return {"PLAYER_TEAM_SCORE", Whole(Score(0))}; }
static Fact EnemyScore() { return {"ENEMY_TEAM_SCORE", Whole(Score(1))}; }
static Fact ShipRemains() { return {"SHIP_REMAINS", Whole(Me() ? Me()->LivesCount() : 0)}; }
static Fact KillsTotal() { return {"KILLS_TOTAL", Whole(Me() ? Me()->GetFrags() : 0)}; }
static Fact DamageDealt() { return {"DAMAGE_DEALT", GameStatistics::Text(Me() ? Me()->GetTotalDamageDealt() : 0)}; }
static Fact DamageTaken() { return {"DAMAGE_TAKEN", GameStatistics::Text(Me() ? Me()->GetTotalDamageTaken() : 0)}; }
static Fact AccuracyMain() { return {"ACCURACY_MAIN", GameStatistics::Text(Shots() ? Shots()->AccuracyMain() : 0)}; }
static Fact AccuracyAux() { return {"ACCURACY_AUX", GameStatistics::Text(Shots() ? Shots()->AccuracyAUX() : 0)}; }

} // namespace battlefacts

// Without a battle object the round is taken to be CAPTURE_THE_POINT, so the check passes and the
// registered mode, if there is one, still gives its time.
int GameStatistics::GetMatchTime() {
    Ref<MultiplayerBehaviour> battle = MultiplayerBehaviour::Instance();
    RoundType round = battle ? battle->GameMode : RoundType::CAPTURE_THE_POINT;
    // The range test leans on the order of the enumerators: whatever stands between
    // CAPTURE_THE_POINT and MP_GRABPOINTS counts as a mode with a round time. A new round type
    // placed outside it, and not named here, logs the error and yields 0.
    bool hasMode = round == RoundType::TQ_TEAMDEATHMATCH || round == RoundType::TQ_SURVIVAL ||
                   (round >= RoundType::CAPTURE_THE_POINT && round <= RoundType::MP_GRABPOINTS);
    if (!hasMode) Log::Error("No game mode!!");
    Ref<GameModeBase> mode = battlefacts::Get<GameModeBase>();
    return hasMode && mode ? mode->RoundTime() : 0;
}

int GameStatistics::GetBotsPercentInMatch() {
    const List<Ref<PlayerController>>& all = PlayerController::PlayerList;
    // Without this the share would be 0 divided by 0, which has no whole number to convert to.
    if (all.IsEmpty()) return 0;
    auto bots = std::ranges::count_if(all, [](const Ref<PlayerController>& vessel) { return vessel->IsBot(); });
    // With the usual rounding mode, halves go to the even neighbour: 5 bots among 8 vessels are
    // 62.5 and give 62, while 3 among 8 are 37.5 and give 38.
    return static_cast<int>(std::nearbyint(static_cast<float>(bots) * 100 / static_cast<float>(all.Count())));
}

// ---- the beginning and the end

void GameStatistics::OnBattleStarted(int countFriend) {
    using namespace battlefacts;
    // Raised before the two counters below go up, so its shared values are read while this battle
    // is still uncounted. The mode has its own fallback here and names CAPTURE_THE_POINT when
    // there is no battle object, where RoundMode would send an empty text.
    Raise("ON_BATTLE_START", {MapId(),
                              Shared("SESSION_NUMBER"),
                              {"BOTS_PERCENT", Whole(GetBotsPercentInMatch())},
                              Shared("PLAYER_LEVEL"),
                              Shared("MATCHES_TOTAL"),
                              {"IS_PREMIUM", YesOrNo(Get<PremiumModule>()->IsPremiumActive(Get<SharedTime>()->Now()))},
                              {"GAME_MODE", Mode("CAPTURE_THE_POINT")},
                              Shared("EXPERIMENT_GROUP"),
                              {"KEY_COUNT_FRIEND_BATTLE", Whole(countFriend)}});
    CountUp("MATCH_NUMBER_PER_SESSION");
    CountUp("MATCHES_TOTAL");
}

// Sends the end of the battle, counts a win, and for a player's first battles goes on to the two
// rookie events. The order matters to the last step, which reads the counter that OnBattleStarted
// raised for this same battle.
void GameStatistics::OnBattleFinished(const String& result, const String& battleEndType) {
    using namespace battlefacts;
    constexpr int RookieBattles = 3;
    // Taken once and kept, so that the end event and the rookie event below show the same time and
    // kills even if the battle's objects change in between.
    Parameter matchTime = MatchTime(), kills = KillsTotal();
    // The score is the lead of the own team: 3 against 5 gives -2. It is 0 for a draw and also in
    // survival, where Score gives 0 for both sides.
    Raise("ON_BATTLE_END", {{"BATTLE_RESULT", result},
                            matchTime,
                            {"MATCH_SCORE", Whole(Score(0) - Score(1))},
                            ShipRemains(),
                            kills,
                            {"BATTLE_END_TYPE", battleEndType},
                            RoundMode(),
                            Shared("SESSION_NUMBER"),
                            Shared("EXPERIMENT_GROUP")});
    // The text must match exactly; any other result, a draw included, raises no win counter.
    if (result == "Victory") {
        CountUp("WINS_PER_SESSION");
        CountUp("WINS_TOTAL");
    }
    // The present battle is already in the count, so 3 still sends the rookie events and 4 returns
    // here. A text that holds no number reads as 0 and sends them too.
    if (std::atoi(Counter("MATCHES_TOTAL").CStr()) > RookieBattles) return;
    OnBattleRookieEnd(result, matchTime.value, kills.value);
    OnBattleRookieEndTech();
}

// Time and kills arrive as finished texts from OnBattleFinished, while damage, hits and accuracy
// are read here from the local player and are 0 when it has gone.
void GameStatistics::OnBattleRookieEnd(const String& result, const String& matchTime, const String& killsTotal) {
    using namespace battlefacts;
    Raise("BATTLE_ROOKIE_END", {{"BATTLE_RESULT", result},
                                Shared("MATCHES_TOTAL"),
                                MapId(),
                                {"MATCH_TIME", matchTime},
                                DamageDealt(),
                                {"KILLS_TOTAL", killsTotal},
                                {"PROJECTILE_HITS_TOTAL", Whole(Shots() ? Shots()->ProjectileHitTotal() : 0)},
                                AccuracyMain(),
                                AccuracyAux()});
}

// Carries how the device and the connection coped, not how the player fought: frame rate figures
// from the monitor, the ping and the quality level.
void GameStatistics::OnBattleRookieEndTech() {
    using namespace battlefacts;
    const engine::EconomySink& monitor = engine::EconomySink::Instance();
    Raise("BATTLE_ROOKIE_END_TECH", {Shared("MATCHES_TOTAL"),
                                     {"CRITICAL_AVERAGE_FPS", Text(monitor.AverageRate())},
                                     {"CRITICAL_FPS_COUNT", Whole(monitor.CriticalCount())},
                                     {"SERVER_PING", Text(MultiplayerBehaviour::PingToPhoton())},
                                     {"GRAPHICS", Whole(engine::Quality::Level)},
                                     {"CRITICAL_FPS_MAX_TIME", Text(monitor.LongestInterval())}});
}

void GameStatistics::OnBattleLeave(const String& source) {
    using namespace battlefacts;
    // The two scores go out separately here, where the regular end sends only their difference.
    Raise("ON_BATTLE_LEAVE", {Shared("SESSION_TIME"),
                              MatchTime(),
                              ShipRemains(),
                              OwnScore(),
                              EnemyScore(),
                              Shared("PLAYER_LEVEL"),
                              RoundMode(),
                              AccuracyMain(),
                              AccuracyAux(),
                              {"SOURCE_ID", source}});
}

void GameStatistics::OnDisconnect(const String& cause) {
    Raise("ON_DISCONNECT", {{"REASON", cause}, {"SOURCE_ID", "Battle"}});
}

void GameStatistics::OnReciveRewardForBattle(const String& rewardMoney, const String& rewardPts,
                                             const String& rewardExp, bool isPremium, bool win, const String& matchId) {
    using namespace battlefacts;
    auto experience = Get<ExperienceModule>();
    // The experience still needed is worked out at the moment of the call: 500 for the next level
    // with 420 in hand gives 80. Whether this battle's reward is already in it depends on when the
    // caller reports. The match id is passed in, so the event does not rely on the room last
    // joined.
    Raise("ON_RECEIVE_REWARD_FOR_BATTLE", {Shared("MATCH_NUMBER_PER_SESSION"),
                                           Shared("PLAYER_LEVEL"),
                                           {"SOFT_GAINED", rewardMoney},
                                           {"PTS_GAINED", rewardPts},
                                           {"EXP_GAINED", rewardExp},
                                           {"EXP_TO_LEVEL_UP", Whole(experience->NextLevelExp() - experience->Exp())},
                                           {"MATCH_ID", matchId},
                                           {"BATTLE_RESULT", win ? "Victory" : "Defeat"},
                                           {"IS_PREMIUM", YesOrNo(isPremium)}});
}

// ---- the fight

void GameStatistics::OnShipSpawn() {
    using namespace battlefacts;
    // MAP_ID holds level and mode joined here and in ON_SHIP_DESTROYED, but the bare level in the
    // events that use MapId(). Whoever compares the key across events has to allow for that.
    Raise("ON_SHIP_SPAWN", {Shared("SHIP_ID"),
                            {"MAP_ID", LevelAndMode()},
                            RoundMode(),
                            Shared("SHIP_LEVEL"),
                            {"EMBLEM_ID", Get<ConsumableModule>()->GetCurrentEmblemID()},
                            {"TORPEDOS_COUNT", Whole(TorpedoSlots())},
                            Shared("SESSION_NUMBER"),
                            MatchTime(),
                            Shared("MATCHES_TOTAL"),
                            Shared("EXPERIMENT_GROUP")});
}

void GameStatistics::OnBrawlEnd(float accuracyMain, float accuracyAux) {
    using namespace battlefacts;
    // Fights during the battle tutorial are left out until it is completed.
    if (!Get<TutorialModule>()->IsTutorialCompleted(TutorialType::battle)) return;
    // The two accuracies come from the caller and are written by TwoDecimals, unlike the
    // AccuracyMain and AccuracyAux entries, which read the local player's own record.
    Raise("ON_BRAWL_END", {Shared("SESSION_NUMBER"),
                           MatchTime(),
                           DamageDealt(),
                           DamageTaken(),
                           Shared("AUTOPILOT_TIME"),
                           Shared("AIM_TIME"),
                           {"ACCURACY_MAIN", TwoDecimals(accuracyMain)},
                           {"ACCURACY_AUX", TwoDecimals(accuracyAux)},
                           Shared("EXPERIMENT_GROUP")});
}

void GameStatistics::OnModuleUsedInBattle(const String& moduleId, int ammoRemaining) {
    using namespace battlefacts;
    // The health is multiplied by 100, so 0.5 from the vessel goes out as 50. Without a local
    // player the status is False and the health 0.
    Raise("ON_MODULE_USED_IN_BATTLE", {{"MODULE_ID", moduleId},
                                       {"MODULES_REMAINING", Whole(ammoRemaining)},
                                       MapId(),
                                       Shared("SHIP_ID"),
                                       Shared("SHIP_LEVEL"),
                                       MatchTime(),
                                       {"SHIP_HAS_STATUS", Flag(Me() && Me()->PlayerStatusController()->HasStatus())},
                                       {"HP_PERCENT", Text(Me() ? Me()->GetHealthProcent() * 100 : 0)},
                                       Shared("EXPERIMENT_GROUP")});
}

void GameStatistics::OnShipDestroyed(const String& playerShipId) {
    using namespace battlefacts;
    Raise("ON_SHIP_DESTROYED", {{"SHIP_ID", playerShipId},
                                Shared("SHIP_LEVEL"),
                                {"MAP_ID", LevelAndMode()},
                                MatchTime(),
                                KillsTotal(),
                                DamageDealt(),
                                Shared("MATCHES_TOTAL"),
                                Shared("SESSION_NUMBER"),
                                Shared("EXPERIMENT_GROUP")});
}

void GameStatistics::OnKillSomeone(const String& killedShipId, const String& playerShipId, const String& projectileId,
                                   bool) {
    using namespace battlefacts;
    const List<Ref<PlayerController>>& all = PlayerController::PlayerList;
    // The victim is known only by its ship id. Vessels without a ship are passed over, and if
    // several carry the same id the first in the list gives the distance.
    auto victim = std::ranges::find_if(all, [&](const Ref<PlayerController>& vessel) {
        return vessel->Ship() && vessel->Ship()->ShipID == killedShipId;
    });
    // A victim no longer in the list gives distance 0 instead of holding back the event.
    Raise("ON_KILL_SOMEONE", {{"SHIP_ID", playerShipId},
                              Shared("SHIP_LEVEL"),
                              {"PROJECTILE_ID", projectileId},
                              MapId(),
                              {"DISTANCE_TO_TARGET", Whole(victim == all.end() ? 0 : DistanceTo(**victim))},
                              {"VICTIM_SHIP_ID", killedShipId},
                              Shared("SESSION_NUMBER"),
                              Shared("EXPERIMENT_GROUP"),
                              MatchId()});
}

void GameStatistics::OnPointCaptured(const String& shipId) {
    using namespace battlefacts;
    Raise("ON_POINT_CAPTURED", {MapId(),
                                {"SHIP_ID", shipId},
                                Shared("SESSION_NUMBER"),
                                MatchTime(),
                                OwnScore(),
                                EnemyScore(),
                                MatchId(),
                                Shared("EXPERIMENT_GROUP")});
}

void GameStatistics::OnAutopilotButton(bool isOnCapturePoint, bool isOnSpawnPoint, bool autopilotState) {
    using namespace battlefacts;
    Raise("ON_AUTOPILOT_BUTTON", {MatchTime(),
                                  {"IS_ON_CAPTURE_POINT", Flag(isOnCapturePoint)},
                                  {"IS_ON_SPAWN_POINT", Flag(isOnSpawnPoint)},
                                  {"AUTOPILOT_ON", Flag(autopilotState)},
                                  Shared("EXPERIMENT_GROUP"),
                                  Shared("PLAYER_LEVEL")});
}

void GameStatistics::OnFireButton(const String& playerShipId, const String& weaponType, bool IsInFiringSector, bool,
                                  bool) {
    using namespace battlefacts;
    // A target needs both a local player and a ship under it; without either, or with nothing
    // targeted, the distance below is 0.
    Ref<ShipBase> target = Me() && Me()->Ship() ? Me()->Ship()->Target : nullptr;
    // Starts the ten seconds in which BattleRookieStatus reports "InBattle"; each further shot
    // starts them again.
    lastFireTime = engine::Time::Real;
    Raise("ON_FIRE_BUTTON", {{"WEAPON_TYPE", weaponType},
                             {"IS_IN_FIRING_SECTOR", Flag(IsInFiringSector)},
                             {"IS_AIMING", Flag(Me() && Me()->IsAimMode())},
                             {"DISTANCE_TO_TARGET", Whole(target ? DistanceTo(*target) : 0)},
                             {"SHIP_ID", playerShipId},
                             MatchTime(),
                             Shared("EXPERIMENT_GROUP"),
                             Shared("SESSION_NUMBER"),
                             RoundMode()});
}

void GameStatistics::BattleRookieStatus(const String& sessionTime, const String& matchesTotal,
                                        const String& accuracyMain, const String& acuraxyAUX, const String& speed,
                                        const String& distanceToClosestEnemy) {
    using namespace battlefacts;
    // A shot at second 100 counts as fighting at 109 and no longer at 110. The first test is
    // needed because 0 means no shot: without it, a status sent 4 seconds after the clock began
    // would say "InBattle".
    bool isFighting = lastFireTime > 0 && engine::Time::Real - lastFireTime < 10;
    // Level and health say "not found" when there is no room or vessel, so a missing value is not
    // taken for a real 0. The figures the caller passes go out as they are.
    Raise("BATTLE_ROOKIE_STATUS", {{"SESSION_TIME", sessionTime},
                                   {"MATCHES_TOTAL", matchesTotal},
                                   {"ACCURACY_MAIN", accuracyMain},
                                   {"MAP_ID", Level("not found")},
                                   {"HP_PERCENT", Me() ? Text(Me()->GetHealthProcent()) : String("not found")},
                                   {"SPEED", speed},
                                   {"BRAWL_STATUS", isFighting ? "InBattle" : "Cruising"},
                                   {"ACCURACY_AUX", acuraxyAUX},
                                   {"DISTANCE_TO_CLOSEST_ENEMY", distanceToClosestEnemy}});
}

} // namespace Keldrath
