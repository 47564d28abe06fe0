// A participant's score sheet, which lies in its player's properties or in the room's table of bots, and the local
// player's quest counters.
#include "engine/maths/Maths.h"
#include "game/analytics/GameStatistics.h"
#include "game/battle/hud/scores/MiniAchievementsController.h"
#include "game/battle/match/MultiplayerUtilities.h"
#include "game/battle/player/PlayerServices.h"
#include "game/battle/vessels/ShipBase.h"
#include "sharedlogic/commands/SharedLogicCommand.h"
#include "sharedlogic/modules/QuestTypes.h"

using namespace participants;
using namespace SubmarineQuestType;

// ---- Reading

rooms::Value PlayerController::FindScore(CustomProperties property, const rooms::Player* player) const {
    // A null player stands for the local one here, while a bot's score comes from its sheet in the
    // room's table.
    if (!KeepsBotScores()) return PropertyOf(player ? player : MultiplayerUtilities::LocalPlayer(), property);
    std::optional<BotPlayerScores> sheet = MultiplayerUtilities::GetBotPlayerScores(ViewId());
    std::optional<float> score = sheet ? sheet->Get(property) : std::nullopt;
    // A bot without a sheet, or a sheet without this score, gives a null value, so the caller's
    // default applies.
    if (!score) return nullptr;
    // 3.0 goes out as the int 3, while 2.5 stays a float. The bound keeps the cast within the
    // range of int; NaN and infinity fail the comparison and stay floats.
    bool isWhole = std::abs(*score) < 1e9f && *score == std::trunc(*score); // then it reads as either kind of number
    return isWhole ? rooms::Value(static_cast<int>(*score)) : rooms::Value(*score);
}

float PlayerController::ScoreOf(CustomProperties property) const {
    float score = FindScore(property, Captain()).Or(0.f);
    // The comparison is false for NaN too, so NaN, infinity and huge numbers all read as 0. The
    // getters below rely on this when they cast to int.
    return std::abs(score) < 1e9f ? score : 0; // written by another client
}

int PlayerController::GetFrags() const { return static_cast<int>(ScoreOf(CustomProperties::FRAG_SCORE)); }
int PlayerController::GetDeaths() const { return static_cast<int>(ScoreOf(CustomProperties::DEATH_SCORE)); }
int PlayerController::GetAssists() const { return static_cast<int>(ScoreOf(CustomProperties::ASSIST_SCORE)); }
float PlayerController::GetTotalDamageDealt() const { return ScoreOf(CustomProperties::TOTAL_DAMAGE_DEALT); }
float PlayerController::GetTotalDamageTaken() const { return ScoreOf(CustomProperties::TOTAL_DAMAGE_TAKEN); }
float PlayerController::GetTimeCapturePoint() const { return ScoreOf(CustomProperties::TIME_CAPTUREPOINT); }

float PlayerController::GetAccuracy() const {
    float shots = ScoreOf(CustomProperties::TOTAL_MISSLES_COUNT);
    // Hits divided by shots, so 3 hits in 4 shots give 0.75. A count that rounds to 0 gives 0
    // instead of a division by zero.
    return engine::RoundToInt(shots) == 0 ? 0 : ScoreOf(CustomProperties::MISSLES_DAMAGE_COUNT) / shots;
}

int PlayerController::GetRank() const {
    // -1 marks a rank that is not known yet.
    if (_cachedRank != -1) return _cachedRank;
    if (KeepsBotScores()) {
        // A bot's rank is taken from its sheet as it stands; a player's is clamped, so 250 would
        // show as 99.
        if (auto sheet = MultiplayerUtilities::GetBotPlayerScores(ViewId())) return _cachedRank = sheet->rank;
    } else if (int rank; PropertyOf(Captain(), CustomProperties::PLAYER_RANK).To(rank)) {
        return _cachedRank = std::clamp(rank, 1, 99);
    }
    // This fallback is not cached, so the next call looks again once the rank has been published.
    return 1;
}

// A copy that is asked without a player answers for its own captain: the answer is kept.
int PlayerController::GetSubmarineLevel(const rooms::Player* player) const {
    if (_cachedSubmarineLevel == -1)
        _cachedSubmarineLevel = GetCustomProperty(CustomProperties::SUBMARINE_LEVEL, player ? player : Captain(), -1);
    // A failed lookup leaves -1 in the cache: the caller gets 1 for now, and the next call
    // searches again.
    return _cachedSubmarineLevel == -1 ? 1 : _cachedSubmarineLevel;
}

const String& PlayerController::GetNickName() const {
    // An empty name does not count as cached, so a name that arrives late is still picked up.
    if (!_cachedShipName.IsNullOrEmpty()) return _cachedShipName;
    if (KeepsBotScores()) {
        String name = IsOffline() ? "" : MultiplayerUtilities::GetBotName(ViewId());
        bool isPreset = IsRound(S::RoundType::TQ_SURVIVAL); // whose id is a text's key
        return _cachedShipName = isPreset ? _services->texts->Get(name) : name;
    }
    return _cachedShipName = Captain() ? Captain()->Name() + "" : "";
}

String PlayerController::GetShipName() const {
    // Null and empty differ here: a published name wins even when empty, and null alone falls back
    // to the vessel at hand.
    String published = KeepsBotScores() ? nullptr : PropertyOf(Captain(), CustomProperties::SHIP).Or(String());
    return !published.IsNull() ? published : _ship ? _ship->ShipID : "";
}

const String& PlayerController::GetShipID() const {
    // The first ID that is not empty is kept; until then each call asks the room again.
    if (!_cachedSubmarineId.IsNullOrEmpty()) return _cachedSubmarineId;
    if (KeepsBotScores()) return _cachedSubmarineId = MultiplayerUtilities::GetBotShip(ViewId());
    return _cachedSubmarineId = PropertyOf(Captain(), CustomProperties::SHIP).Or(String()) + "";
}

bool PlayerController::SlotsInitialized(const rooms::Player& player) {
    // The mere presence of the count matters: a published 0 counts as initialized too.
    return !PropertyOf(&player, CustomProperties::SHIP_SLOTS_COUNT).IsNull();
}

bool PlayerController::IsCustomPropertiesInited() const { return IsOffline() || Captain(); }

SlotInfo PlayerController::GetCurrentSlotInfo() const {
    // The slot travels packed into one number. Without the property a default SlotInfo is packed
    // and unpacked again, so the caller gets a valid slot either way.
    return SlotInfo::FromLong(PropertyOf(Captain(), CustomProperties::SLOT).Or(SlotInfo().ToLong()));
}

// ---- Writing

template <class T, class Combine> void PlayerController::ModifyHashtableScore(CustomProperties property, T value,
                                                                              Combine modFunc,
                                                                              const rooms::Player* player) {
    if (IsOffline() || !MultiplayerUtilities::RoomIsReady()) return; // while away, the old value is not known
    if (KeepsBotScores()) {
        std::optional<BotPlayerScores> sheet = MultiplayerUtilities::GetBotPlayerScores(ViewId());
        if (!sheet) return;
        // Each score write of a bot also brings its time on the point up to date. With 40 s in the
        // sheet and 25 s on this client's stopwatch, 40 stays: a client that took the bot over
        // later cannot lower it.
        sheet->timeCapturepoint = std::max(sheet->timeCapturepoint, _pointStopwatch.TotalSeconds());
        sheet->Modify<T>(property, [&](T old) { return modFunc(old, value); });
        // The sheet is written back whole, not just the changed score.
        return MultiplayerUtilities::SetBotPlayerScores(ViewId(), *sheet);
    }
    if (!player) player = Captain();
    // A player whom the room no longer lists gets no write.
    if (!player || !Room()->FindPlayer(player->Actor())) return;
    T old;
    // Without an old value that reads as T, the new value is stored as it is: adding 1 to nothing
    // gives 1, adding 1 to 4 gives 5. Since old has no initial value, it may be used only when To
    // succeeds.
    rooms::PropertyTable changes{
        {EnumText(property), PropertyOf(player, property).To(old) ? modFunc(old, value) : value}};
    // The local player's time on the point rides along with each of its score writes, as the
    // stopwatch's total and not as an increment.
    if (IsGlobalPlayer()) changes.Set(EnumText(CustomProperties::TIME_CAPTUREPOINT), _pointStopwatch.TotalSeconds());
    MultiplayerUtilities::SetPlayerProperties(*player, changes);
}

// The type of the argument picks the overload, and with it the type the old value is read as.
// LoadHashtables starts counts at 0 and amounts at 0.f accordingly.
void PlayerController::AddHashtableScore(CustomProperties property, int value, const rooms::Player* player) {
    ModifyHashtableScore(property, value, std::plus<int>(), player);
}

void PlayerController::AddHashtableScore(CustomProperties property, float value, const rooms::Player* player) {
    ModifyHashtableScore(property, value, std::plus<float>(), player);
}

// Replaces the old value but passes the same checks as an addition, so it also works on a bot's
// sheet and is dropped while the room is not ready.
void PlayerController::SetHashtableValue(CustomProperties property, int value, const rooms::Player* player) {
    ModifyHashtableScore(
        property, value, [](int, int replacement) { return replacement; }, player);
}

// Writes to the local player whichever participant it is called on, without the readiness check of
// ModifyHashtableScore. There must be a local player.
void PlayerController::SetHashtableScore(CustomProperties propery, const rooms::Value& value) {
    MultiplayerUtilities::SetPlayerProperties(*MultiplayerUtilities::LocalPlayer(), {{EnumText(propery), value}});
}

void PlayerController::LoadHashtables() {
    // Bots keep their scores in the room's table, and the sheet of a player who is away must not
    // be reset by whoever steers the vessel meanwhile.
    if (!IsMine() || IsBot() || DisconnectedPlayer()) return;
    using enum CustomProperties;
    const RuzivevedoModule& fleet = *_services->fleet;
    rooms::PropertyTable sheet{
        {EnumText(PLAYER_RANK), Utilities::GetPlayerLevel()},
        {EnumText(PLAYER_SUBMARINE_TIER), fleet.GetSubmarineDef(fleet.GetActiveSubmarine()->ItemId)->Tier},
        {EnumText(PLAYER_PROFILES), _services->requestQueue->PlayerId().ToString()}};
    // Explicit zeros replace whatever the player's properties held before.
    for (auto count : {POINTS_SCORE, FRAG_SCORE, ASSIST_SCORE, DEATH_SCORE, MISSLES_DAMAGE_COUNT, TOTAL_MISSLES_COUNT,
                       TOTAL_MODULES_COUNT, CONSUMABLE_MISSILES_COUNT, CP_CAPTURED_COUNT})
        sheet.Set(EnumText(count), 0);
    for (auto amount : {TOTAL_DAMAGE_DEALT, TOTAL_DAMAGE_TAKEN, TIME_CAPTUREPOINT}) sheet.Set(EnumText(amount), 0.f);
    MultiplayerUtilities::SetPlayerProperties(*MultiplayerUtilities::LocalPlayer(), sheet);
}

void PlayerController::SetCurrentControlPoint(const Ref<CapturePoint>& capturePoint) {
    _currentCapturePoint = capturePoint;
    // The stopwatch runs while there is a point and halts on null; ModifyHashtableScore publishes
    // its total.
    _pointStopwatch.Run(!!capturePoint);
}

void PlayerController::SetCurrentGrabPoint(const Ref<PointForGrab>& grabPoint) {
    _currentGrabPoint = grabPoint;
    _pointForGrabStopwatch.Run(!!grabPoint);
}

// ---- Quests

void PlayerController::IncrementQuestPool(const String& questId, int increment) {
    // Increments add up per quest until SendQuestPoolToSL hands them over.
    _incrementedQuestsPool.Set(questId, _incrementedQuestsPool.GetOr(questId, 0) + increment);
}

// One counter for the boat's weight, and one for its side.
void PlayerController::IncrementBoatQuests(const String& prefix, const String& shipId) {
    Ref<S::SubmarineDef> def = _services->definitions->SubmarineDefDict.GetOr(shipId, nullptr);
    if (!def) return;
    // A boat whose type or side is "None" raises just the other counter.
    for (std::string_view kind : {EnumText(def->BoatType), EnumText(def->Faction)})
        if (kind != "None") IncrementQuestPool(prefix + String(kind).ToLower(), 1);
}

// One kill raises up to six counters: any kill, the kind of torpedo, two for the victim's boat and
// two for the killer's own. Both vessels must still exist, as their ShipIDs name the last four.
void PlayerController::IncrementKillQuest(const Ref<S::WeaponDef>& weaponDef,
                                          const Ref<PlayerController>& victimPlayer) {
    if (!weaponDef || !victimPlayer || !victimPlayer->_ship || !_ship) return;
    IncrementQuestPool(KILL_ENEMIES_ANY, 1);
    IncrementQuestPool(weaponDef->UseSecondaryFirePoints() ? KILL_SEC_TORP : KILL_MAIN_TORP, 1);
    IncrementBoatQuests("kill_boats_", victimPlayer->_ship->ShipID);
    IncrementBoatQuests("kill_enemies_", _ship->ShipID);
}

void PlayerController::IncrementCpQuest() {
    if (!IsGlobalPlayer()) return;
    MiniAchievementsController::GiveAchievement(MiniAchivements::point_capture);
    Keldrath::GameStatistics::OnPointCaptured(_submarineId);
    // This write is dropped offline, while the quest counters below still grow.
    AddHashtableScore(CustomProperties::CP_CAPTURED_COUNT, 1);
    IncrementQuestPool(CAPTURE_POINTS_ANY, 1);
    IncrementBoatQuests("capture_points_", _submarineId);
}

void PlayerController::IncrementMiniAchievementQuest(MiniAchivements achievementId) {
    using enum MiniAchivements;
    // Pairs and not a map, because one achievement may feed several quests: aux_torpedo_hit_head
    // stands here twice, and the loop below runs on after a match to raise both.
    static constexpr std::pair<MiniAchivements, const char*> Quests[] = {
        {point_capture, BADGES_POINT_CAPTURE},  {kill_enemy_in_cp, BADGES_KILL_ENEMY_IN_CP},
        {kill_enemy, BADGES_KILL_ENEMY},        {survive, BADGES_SURVIVE},
        {main_torpedo_hit, BADGES_MAIN_HIT},    {aux_torpedo_hit_explosive, BADGES_AUX_HIT_EXPLOSIVE},
        {aux_torpedo_hit_head, BADGES_AUX_HIT}, {aux_torpedo_hit_head, BADGES_AUX_HIT_HEAD},
        {aux_torpedo_hit_body, BADGES_AUX_HIT}};
    if (!IsGlobalPlayer()) return;
    for (auto [achievement, quest] : Quests)
        if (achievement == achievementId) IncrementQuestPool(quest, 1);
}

// With apply set the status was inflicted on somebody, otherwise it was repaired. Other statuses
// have no quest.
void PlayerController::IncrementStatusQuest(StatusType statusType, bool apply) {
    switch (statusType) {
    case StatusType::Depressurization: return IncrementQuestPool(apply ? DECOMPRESS : REPAIR_BOAT_DECOMP, 1);
    case StatusType::Fire: return IncrementQuestPool(apply ? SET_ON_FIRE : REPAIR_BOAT_FIRE, 1);
    case StatusType::TurbineMalfunction: return IncrementQuestPool(apply ? IMMOBILIZE : REPAIR_BOAT_ENGINE, 1);
    default: return;
    }
}

// Called for whoever inflicted the status. Quest counters live on that player's own client, so for
// another player's copy the word goes out through CountStatus.
void PlayerController::CreditStatus(StatusType inflicted) {
    if (IsGlobalPlayer()) return IncrementStatusQuest(inflicted, true);
    if (!IsBot() && !IsOffline()) _view->Call("CountStatus", rooms::Receivers::Others, inflicted);
}

void PlayerController::CountStatus(int inflicted) {
    // The call reaches clients for which this participant is a mere copy; they ignore it.
    if (IsGlobalPlayer()) IncrementStatusQuest(static_cast<StatusType>(inflicted), true);
}

void PlayerController::SendQuestPoolToSL() {
    if (GlobalPlayer.TryGet() != this) return;
    // The pool is emptied before the first command goes out, so a second call does not send the
    // same increments again.
    for (const auto& [questType, increment] : std::exchange(_incrementedQuestsPool, {}))
        SharedLogicCommand::QuestModule::IncrementQuestByTypeSL(questType, increment);
}
