/*
 * Decides which role a bot should play now, weighing the team's number of pushers against its hold
 * on the objectives. The first call stores the bot's starting role and the grab points; later
 * calls fall back on that role unless the team needs a pusher or has too many. CountPushers must
 * run before the check for a first pusher, since it sets the flag tested there.
 */
#include "game/battle/bots/roles/BotMovementBehaviourSwitcherBasic.h"

#include "engine/maths/Random.h"
#include "game/battle/bots/BotBehaviour.h"
#include "game/battle/bots/roles/BotObjectives.h"
#include "game/battle/modes/capture/CapturePoint.h"
#include "game/battle/modes/capture/CapturePointsController.h"
#include "game/battle/modes/grab/GrabPointsController.h"
#include "game/battle/modes/grab/PointForGrab.h"
#include "game/battle/player/PlayerController.h"

DATA(BotMovementBehaviourSwitcherBasic, BASE(BotMovementBehaviourSwitcher), FIELD(_becamePusherChance),
     FIELD(_maxPusherCount))

namespace {

using Role = S::BotMovementType;

// How many more of the objectives the team holds than its enemy; nothing when none exists.
template <class Objectives> std::optional<int> Lead(const Objectives& objectives, int team) {
    // Stays empty when no objective exists, which differs from a lead of 0. Two own points, one of
    // the enemy's and one without an owner give 1.
    std::optional<int> lead;
    for (const auto& objective : objectives) {
        if (!objective) continue;
        int owner = objective->OwnerTeam();
        lead = lead.value_or(0) + (owner == NoTeam ? 0 : owner == team ? 1 : -1);
    }
    return lead;
}

// The first of the nearest among those that exist.
template <class Components> Ref<engine::Component> FirstNearest(const Components& components, Vec3 to) {
    Ref<engine::Component> nearest;
    for (const auto& one : components)
        if (one && (!nearest || Distance(one->Place().Position(), to) < Distance(nearest->Place().Position(), to)))
            nearest = one;
    return nearest;
}

} // namespace

S::BotMovementType BotMovementBehaviourSwitcherBasic::GetMovementType(PlayerController& bot) {
    if (!std::exchange(_originalBotMovementTypeSetted, true)) Begin(bot);
    if (bot.IsGlobalPlayer()) return _originalBotMovementType;

    int pushers = CountPushers(bot.GetTeam());
    // When neither a pusher nor a connected human has been seen in the team, this bot takes the
    // role for good, as its original one.
    if (!std::exchange(pusherAppeared, true)) _originalBotMovementType = Role::Pusher;
    if (pushers > _maxPusherCount) return RandomOtherRole();
    if (_originalBotMovementType == Role::Pusher || HoldsItsShare(bot.GetTeam())) return _originalBotMovementType;

    // A bot that already pushes goes on doing so; otherwise the random chance would be drawn
    // afresh on each call and the role would flicker.
    bool pushes = IsImClosest(bot) || engine::Random::Shared().Value() < _becamePusherChance ||
                  bot.CurrentBotBehaviour()->BotMovementType() == Role::Pusher;
    return pushes ? Role::Pusher : _originalBotMovementType;
}

void BotMovementBehaviourSwitcherBasic::Begin(PlayerController& bot) {
    _originalBotMovementType = bot.CurrentBotBehaviour()->BotMovementType();
    for (const auto& point : GrabPointsController::PointsForGrab)
        if (point.key) _grabPoints.push_back(point.key);
    // Overrides the configured limit as soon as there are grab points.
    if (!_grabPoints.empty()) _maxPusherCount = 3;
}

int BotMovementBehaviourSwitcherBasic::CountPushers(int team) {
    int count = 0;
    for (const Ref<PlayerController>& mate : PlayerController::PlayerList) {
        if (mate->GetTeam() != team) continue;
        bool pushes = mate->CurrentBotBehaviour()->BotMovementType() == Role::Pusher;
        // A connected human counts as a pusher having appeared, but only bots count towards the
        // limit.
        if (pushes || (!mate->IsBot() && !mate->DisconnectedPlayer())) pusherAppeared = true;
        if (pushes && mate->IsBot()) ++count;
    }
    return count;
}

bool BotMovementBehaviourSwitcherBasic::HoldsItsShare(int team) const {
    const auto& zones = CapturePointsController::CapturePoints;
    bool zonesAreOn = zones.Any([](const Ref<CapturePoint>& zone) { return BotObjectives::IsOn(zone); }); // not in grab
    // A missing lead reads as -1, so having no objectives is treated as being behind. A draw is
    // enough: one zone each gives 0 and holds.
    return Lead(_grabPoints, team).value_or(-1) >= 0 || (zonesAreOn && Lead(zones, team).value_or(-1) >= 0);
}

bool BotMovementBehaviourSwitcherBasic::IsImClosest(PlayerController& bot) const {
    Vec3 here = bot.Place().Position();
    Ref<engine::Component> objective = FirstNearest(_grabPoints, here);
    if (!objective) objective = FirstNearest(CapturePointsController::CapturePoints, here);
    // The search covers both teams, so an enemy nearer to the objective also makes this false.
    // Without an objective, distances are taken from the origin.
    return FirstNearest(PlayerController::PlayerList, objective ? objective->Place().Position() : Vec3()).TryGet() ==
           &bot;
}

S::BotMovementType BotMovementBehaviourSwitcherBasic::RandomOtherRole() {
    // Pusher is left out, so that the draw does lower the number of pushers; the seven others are
    // equally likely.
    constexpr Role others[] = {Role::Passive, Role::Aggressive,    Role::Killer, Role::CrazyKiller,
                               Role::Escort,  Role::StealthByPath, Role::Guard};
    return others[engine::Random::Shared().Range(0, static_cast<int>(std::size(others)))];
}
