/*
 * Keeps track of which vessel belongs to whom and who can still fight. Clients' reports pass
 * through Reported, which checks the sender and registers a vessel on its first report; the
 * questions about who is out then combine those vessels with the participants, some of whom may
 * not have one yet.
 */
#include "server/battle/Match.h"

namespace server::battle {

namespace {
constexpr double LateArrival = 60; // seconds that a team without vessels waits for a player who still loads
}

int Match::Property(std::string_view key, int otherwise) const {
    const rooms::Value* value = room.Properties().Find(key);
    return value ? value->Or(otherwise) : otherwise;
}

Participant* Match::FindParticipant(int actor) {
    auto found = std::ranges::find(participants, actor, [](const Participant& p) { return p.player.Actor(); });
    return found == participants.end() ? nullptr : &*found;
}

Vessel& Match::AddBot(int viewId, int team) {
    // An entry that already has this id is replaced by a fresh one with full default values.
    return vessels[viewId] = Vessel{.id = viewId, .team = team, .isBot = true};
}

Vessel* Match::Reported(int viewId, const rooms::Player& sender) {
    const rooms::Player* holder = room.HolderOf(viewId);
    // Only the present holder of the view speaks for it, and this applies to bots as well as to
    // players' vessels.
    if (!holder || holder->Actor() != sender.Actor()) return nullptr;
    if (auto known = vessels.find(viewId); known != vessels.end()) return &known->second;
    if (viewId == SpecialShip && isMission) return &AddBot(viewId, 0); // the level made it for the players to defend
    // The view id divided by ViewsPerPlayer gives the actor it was made for, who must also be the
    // sender before the vessel counts as the player's own.
    Participant* owner = FindParticipant(viewId / rooms::ViewsPerPlayer);
    if (!owner || owner->player.Actor() != sender.Actor()) return nullptr;
    Vessel vessel{.id = viewId, .team = owner->team};
    if (auto before = vessels.find(owner->vessel); before != vessels.end()) {
        // While the old vessel is still in the room a second one is refused. Once it is gone, the
        // new one takes over its lives, so a new ship does not bring back lives already lost.
        if (room.FindView(owner->vessel)) return nullptr; // a player sails one vessel
        vessel.lives = before->second.lives;
        vessel.livesReported = before->second.livesReported;
        vessels.erase(before);
    }
    owner->vessel = viewId;
    return &(vessels[viewId] = vessel);
}

bool Match::IsAlive(const Vessel& vessel) const {
    // The special ship is judged by its lives alone, even if the room has no view of it.
    return vessel.lives > 0 && (room.FindView(vessel.id) || vessel.id == SpecialShip);
}

bool Match::MayStillSail(const Participant& participant) {
    // A player without a vessel counts as still coming while in the room and within the first 60
    // seconds, and as out after that.
    if (participant.vessel == 0) return IsHere(participant) && elapsed < LateArrival;
    return IsAlive(vessels[participant.vessel]);
}

bool Match::ArePlayersOut() {
    return std::ranges::none_of(participants, [this](const Participant& p) { return MayStillSail(p); });
}

bool Match::IsTeamOut(int team) {
    bool hadAnyone = false; // a lone player may practise without enemies
    for (const auto& [id, vessel] : vessels) {
        // Only bots are judged here; players come below by participant, so that one who is still
        // loading also keeps the team in the match.
        if (vessel.team != team || !vessel.isBot) continue;
        if (IsAlive(vessel)) return false;
        hadAnyone = true;
    }
    for (const Participant& participant : participants) {
        if (participant.team != team) continue;
        if (MayStillSail(participant)) return false;
        hadAnyone = true;
    }
    return hadAnyone;
}

void Match::CreateBotView(const Vessel& vessel, int spawnIndex) {
    room.CreateView(vessel.id, "PlayerVK", {}, {vessel.team, spawnIndex, "bot"});
}

} // namespace server::battle
