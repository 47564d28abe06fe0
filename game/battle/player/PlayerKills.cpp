// Who is credited with a death. The master decides it, once, and each credited participant's owner counts its own. The
// events are cached in the room and come again after a rejoin, so each carries a number.
#include "engine/physics/Collider.h"
#include "game/analytics/GameStatistics.h"
#include "game/battle/hud/scores/KillLogUI.h"
#include "game/battle/hud/scores/MainMenuUiGrabEffect.h"
#include "game/battle/hud/scores/MainMenuUiKillEffect.h"
#include "game/battle/hud/scores/MiniAchievementsController.h"
#include "game/battle/match/MultiplayerBehaviour.h"
#include "game/battle/match/MultiplayerUtilities.h"
#include "game/battle/modes/capture/CapturePoint.h"
#include "game/battle/player/PlayerServices.h"
#include "game/battle/rewards/RewardTracker.h"
#include "game/battle/vessels/ShipBase.h"

using namespace participants;

namespace {

constexpr float ShareForKill = 0.8f, ShareForAssist = 0.1f; // of the hull's maximum
constexpr int WeaponShownForUnknown = 8;

// Only the client that simulates a vessel is told when it enters a zone, so the others' are looked up by place.
bool IsInCaptureZone(const PlayerController& vessel) {
    Vec3 at = vessel.Place().Position();
    return vessel.CurrentCapturePoint() || std::ranges::any_of(CapturePoint::Instances, [at](const auto& zone) {
               return Distance(zone->template Find<engine::Collider>()->Closest(at), at) < 1;
           });
}

} // namespace

// ---- Events

void PlayerController::RaiseEvent(uint8_t code, int& counter, const rooms::PropertyTable& content) {
    content.Set("eid", counter++);
    content.Set("sid", ViewId());
    Room()->Raise(code, content, rooms::Receivers::All, true);
}

void PlayerController::OnEvent(uint8_t eventcode, const rooms::Value& content, int) {
    const char* addressee = eventcode == KillCredit                             ? "kid"
                            : eventcode == InitializationFinished               ? "vid"
                            : eventcode == Death || eventcode == DeathProcessed ? "sid"
                                                                                : nullptr;
    rooms::PropertyTable table = nullptr;
    if (!addressee || !content.To(table) || !table || table.GetOr(addressee, 0).Or(0) != ViewId()) return;
    // Who is just back hears all credits again while the master still has the vessel, and has counted them.
    StartRoutine(OnEventCr(eventcode, table, IsMine()));
}

engine::Routine PlayerController::OnEventCr(uint8_t eventcode, rooms::PropertyTable content, bool wasMine) {
    co_await engine::NextFrame();
    Ref<MultiplayerBehaviour> battle = MultiplayerBehaviour::Instance();
    auto field = [&content](const char* key, auto otherwise) { return content.GetOr(key, nullptr).Or(otherwise); };
    int sender = field("sid", 0), id = field("eid", 0);
    SlotInfo slot = SlotInfo::FromLong(field("si", SlotInfo().ToLong()));

    if (eventcode == KillCredit && !battle->IsAddKillEventRegistered(sender, id)) {
        battle->RegisterAddKillEvent(sender, id);
        if (wasMine)
            AddKill(field("args", Arguments()), field("kt", KillType::UNDEF), field("wid", int16_t{-1}),
                    field("vid", 0), field("pid", int16_t{-1}));
    } else if (eventcode == InitializationFinished) {
        Log::Warning("{} OnEvent: ON_FINISH_INITIALIZATION", Owner().Name());
        if (battle->finishInitEvents.Contains(ViewId())) co_return;
        battle->finishInitEvents.Add(ViewId());
        FinishInitialization(field("team", 0), field("spid", -1));
    } else if (eventcode == Death && !battle->IsKillEventRegistered(sender, id)) {
        battle->RegisterKillEvent(sender, id);
        if (GlobalPlayer) {
            GlobalPlayer->unprocessedKills.Add(sender, {});
            GlobalPlayer->unprocessedKills.At(sender).Add(slot);
        }
        if (IsMaster()) ProcessKill(sender, slot);
    } else if (eventcode == DeathProcessed && !battle->IsDeathEventRegistered(sender, id)) {
        battle->RegisterDeathEvent(sender, id);
        MarkKillProcessed(slot.shipId);
    }
}

// ---- On the master

void PlayerController::ProcessKill(int senderViewId, SlotInfo slotInfo) {
    Ref<PlayerController> dead = FindPlayerController(senderViewId);
    if (!dead) return;
    dead->RaiseEvent(DeathProcessed, MultiplayerBehaviour::Instance()->deathEventId, {{"si", slotInfo.ToLong()}});
    dead->DispatchKillRewards(dead->weaponIdCached, slotInfo.killerViewId, dead->projectileIdCached);
    if (const rooms::Player* player = Room()->FindPlayer(senderViewId / rooms::ViewsPerPlayer))
        MultiplayerUtilities::UpdateSlotInfo(*player, slotInfo);
}

void PlayerController::MarkKillProcessed(int shipId) {
    List<SlotInfo>* pending = GlobalPlayer ? GlobalPlayer->unprocessedKills.Find(ViewId()) : nullptr;
    if (pending) pending->RemoveAll([&](SlotInfo death) { return death.shipId == shipId; });
}

void PlayerController::DispatchKillRewards(int16_t weaponId, int enemyViewID, int16_t projectileId) {
    if (!_ship) return;
    Arguments killedArgs{GetNickName(), _ship->ShipDisplayClass(), IsInCaptureZone(*this)};
    int killer = enemyViewID;
    for (const DamageDealerData& dealer : _ship->Fireable()->GetDamageDealersData()) {
        if (dealer.ViewID == enemyViewID) continue;
        if (dealer.RelativeDamage >= ShareForKill) {
            SendKillEvent(killedArgs, KillType::FINAL_BLOW, enemyViewID, weaponId, projectileId);
            killer = dealer.ViewID;
        } else if (dealer.RelativeDamage >= ShareForAssist) {
            SendKillEvent(killedArgs, KillType::ASSIST, dealer.ViewID, weaponId, projectileId);
        }
    }
    SendKillEvent(killedArgs, KillType::KILL, killer, weaponId, projectileId);
    AddHashtableScore(CustomProperties::DEATH_SCORE, 1);
}

void PlayerController::SendKillEvent(const Arguments& killedArgs, KillType killType, int killerViewId, int16_t weaponId,
                                     int16_t projectileId) {
    if (!_rooms->Find(killerViewId)) return;
    if (IsOffline()) return AddKillReward("", killedArgs[1].As<int>(), killType);
    RaiseEvent(KillCredit, MultiplayerBehaviour::Instance()->addKillEventId,
               {{"args", killedArgs},
                {"kt", killType},
                {"wid", weaponId},
                {"pid", projectileId},
                {"vid", ViewId()},
                {"kid", killerViewId}});
    if (killType == KillType::ASSIST)
        PhotonServerUtils::Send(&PluginMessage::ReportAssist, {.PhotonViewId = killerViewId});
    if (killType != KillType::KILL) return;
    PhotonServerUtils::Send(&PluginMessage::ReportKill, {.PhotonViewId = killerViewId});
    AddBattleLog(killerViewId, ViewId(), weaponId < 0 ? WeaponShownForUnknown : weaponId);
}

// ---- On the owner of who is credited

void PlayerController::AddKill(const Arguments& args, KillType killType, int16_t weaponId, int victimViewId,
                               int16_t projectileId) {
    if (!IsMine()) return;
    Ref<PlayerController> victim = FindPlayerController(victimViewId);
    bool isSuicide = victim.TryGet() == this, hasArgs = args && args.Count() >= 2;
    if (!isSuicide)
        AddKillReward(hasArgs ? args[0].Or(String("")) : "", hasArgs ? args[1].Or(0) : 0, killType);
    else if (!IsRound(S::RoundType::TQ_MISSION))
        CountStatistic("SUICIDES");
    if (!IsGlobalPlayer()) return;

    if (killType == KillType::KILL) {
        Ref<S::ProjectileDef> projectile = _services->defs->GetProjectileAt(projectileId);
        Keldrath::GameStatistics::OnKillSomeone(victim ? victim->GetShipName() : "", _submarineId,
                                                projectile ? projectile->Id() : "", !victim || victim->IsBot());
    }
    if (isSuicide) return;
    bool wasInZone = args && args.Count() >= 3 && args[2].Or(false); // by now the victim has left it
    if (killType == KillType::KILL)
        MiniAchievementsController::GiveAchievement(wasInZone ? MiniAchivements::kill_enemy_in_cp
                                                              : MiniAchivements::kill_enemy);
    IncrementKillQuest(_services->defs->GetWeaponAt(weaponId), victim);
}

// The counters are the local player's: what the master's bots do stays out of them. Offline the victim counts for it.
void PlayerController::CountStatistic(const char* counter) const {
    if ((IsGlobalPlayer() || IsOffline()) && _services->IsTrained())
        _services->statistics->AddStatisticValue(counter, 1);
}

void PlayerController::AddKillReward(const String& victimName, int victimShipClass, KillType killType) {
    if (IsRound(S::RoundType::TQ_MISSION)) return;
    RewardSource source = RewardSource::Undef;
    switch (killType) {
    case KillType::KILL: source = RewardSource::Kill, CountStatistic("KILLS"); break;
    case KillType::FINAL_BLOW: source = RewardSource::FinalBlow, CountStatistic("FINAL_BLOWS"); break;
    case KillType::ASSIST: source = RewardSource::Assist, CountStatistic("ASSIST"); break;
    default: Log::Error("Kill type is undefined!");
    }
    int soft = 0, experience = 0, points = 0;
    if (!IsBot() && !DisconnectedPlayer()) {
        points = _services->gameMode->GetPointsPerKill();
        auto shipClass = static_cast<S::ShipDisplaySizeClass>(victimShipClass);
        if (Ref<RewardItem> reward = RewardTracker::instance->AddShipDestroyReward(source, shipClass, true)) {
            soft = reward->GetRewardValue(CurrencyType::SOFT);
            experience = reward->GetRewardValue(CurrencyType::EXPIRIENCE);
        }
    }
    OnKillEvent(victimName, soft, experience, points, killType);
}

void PlayerController::OnKillEvent(const String&, int rewardSoftValue, int, int ctpRewardValue, KillType killType) {
    if (killType == KillType::KILL) AddHashtableScore(CustomProperties::FRAG_SCORE, 1);
    if (killType == KillType::ASSIST || killType == KillType::FINAL_BLOW)
        AddHashtableScore(CustomProperties::ASSIST_SCORE, 1);
    AddHashtableScore(CustomProperties::POINTS_SCORE, rewardSoftValue);
    if (IsGlobalPlayer() && MainMenuUiKillEffect::Instance)
        MainMenuUiKillEffect::Instance->StartEffect(ctpRewardValue, killType);
}

void PlayerController::PlayGrabEffect(int point) {
    if (IsGlobalPlayer() && MainMenuUiGrabEffect::Instance) MainMenuUiGrabEffect::Instance->StartEffectGrab(point);
}

// ---- The kill log

void PlayerController::AddBattleLog(int actorViewId, int victimViewId, int weaponId) {
    _view->Call("ShowKillMessage", rooms::Receivers::All, Arguments{actorViewId, victimViewId, weaponId}, String(""));
}

void PlayerController::AddVisibilityChangeMessage(const Ref<PlayerController>& attacker,
                                                  const Ref<PlayerController>& target, int reason, int weapon) {
    Arguments ids{attacker ? attacker->ViewId() : ViewId(), target ? target->ViewId() : ViewId(), reason, weapon};
    _view->Call("ShowVisibilityChangeMessage", rooms::Receivers::All, ids, String(""));
}

void PlayerController::ShowKillMessage(const Arguments& ids, const String&) {
    if (!KillLogUI::Instance || !ids || ids.Count() != 3) return;
    KillLogUI::Instance->LogKill(_rooms->Find(ids[0].Or(0)), _rooms->Find(ids[1].Or(0)), ids[2].Or(0));
}

void PlayerController::ShowVisibilityChangeMessage(const Arguments& ids, const String&) {
    if (!KillLogUI::Instance || !ids || ids.Count() != 4) return;
    KillLogUI::Instance->LogVisibilityChange(_rooms->Find(ids[0].Or(0)), _rooms->Find(ids[1].Or(0)),
                                             ids[2].Or(KillLogUI::Reason{}), ids[3].Or(0));
}
