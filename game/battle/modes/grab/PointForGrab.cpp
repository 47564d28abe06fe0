/*
 * Keeps one grab point in step with the plug-in. A vessel that enters or leaves changes the local
 * logic at once and is reported; the logic then runs on each frame, and the vessels are matched to
 * its player ids. Messages from the plug-in replace those ids and the progress, and the pick-up
 * message ends the point. Setup has to come first, since it gives the id by which messages are
 * recognised.
 */
#include "game/battle/modes/grab/PointForGrab.h"

#include "base/Json.h"
#include "engine/core/Time.h"
#include "engine/templates/Pool.h"
#include "game/battle/modes/grab/GrabPointsController.h"
#include "game/battle/player/PlayerController.h"
#include "game/net/rooms/PhotonServerUtils.h"

DATA(GrabPointAppearanceOption, FIELD(relatedEventId), FIELD(activatedObject))
COMPONENT(PointForGrab, FIELD(_point), FIELD(_time), FIELD(_disablingObjects), FIELD(_explosionSfx),
          FIELD(appearanceOptions))

void PointForGrab::Setup(const PlayerInfoContainer& container, int id) {
    // A new logic object drops old progress and players, so the parameters and the container have
    // to be set after it.
    _grabPointLogic = GrabPointLogic();
    _grabPointLogic.SetGrabParameters(_time, _point);
    _grabPointLogic.SetPlayerInfoContainer(container);
    _pointID = id;
}

bool PointForGrab::SetupAppearance(const String& id) {
    auto chosen = appearanceOptions.Find([&](const auto& option) { return option->relatedEventId == id; });
    // All looks are switched off before the chosen one is switched on. In the other order, an
    // object shared by two options could end up hidden.
    for (const Ref<GrabPointAppearanceOption>& option : appearanceOptions) option->activatedObject->SetActive(false);
    if (chosen) chosen->activatedObject->SetActive(true);
    return !!chosen;
}

void PointForGrab::OnEnabled() {
    Instances.Add(this);
    ObjectiveVolume::OnEnabled();
}

void PointForGrab::OnDisabled() {
    Instances.Remove(this);
    // A vessel whose current point is already another one keeps it.
    for (const Ref<PlayerController>& vessel : PlayersInside()) // it was grabbed under them
        if (vessel && vessel->CurrentGrabPoint().TryGet() == this) vessel->SetCurrentGrabPoint(nullptr);
    ObjectiveVolume::OnDisabled();
}

void PointForGrab::OnFrame() {
    _grabPointLogic.Update(engine::Time::Delta);
    FollowVessels(_grabPointLogic.GetPlayerIds());
}

void PointForGrab::OnTriggerStay(engine::Collider& other) {
    if (Ref<PlayerController> vessel = Newcomer(other)) Enter(vessel);
}

void PointForGrab::OnPlayerEnter(PlayerController& player) {
    player.SetCurrentGrabPoint(this);
    _grabPointLogic.AddPlayer(player.ViewId());
    Report(player.ViewId(), true);
}

void PointForGrab::OnPlayerExit(PlayerController& player) {
    player.SetCurrentGrabPoint(nullptr);
    _grabPointLogic.RemovePlayer(player.ViewId());
    Report(player.ViewId(), false);
}

// Unlike OnPlayerExit, this neither removes the player from the logic nor reports an exit; only
// the vessel's link to the point is cleared.
void PointForGrab::OnPlayerHandedOver(PlayerController& player) { player.SetCurrentGrabPoint(nullptr); }

void PointForGrab::Report(int playerId, bool didEnter) const {
    PhotonServerUtils::Send(&ClientMessage::GrabPointPlayerEvent,
                            {.GrabPointId = _pointID, .PlayerId = playerId, .DidEnter = didEnter});
    Log::Info("{} {}   {}", didEnter ? "Player entered!" : "Player exit!", _pointID, playerId);
}

void PointForGrab::OnServerMessage(const ServerMessage& message) {
    // Records that name another point's id are passed over, and only those for this point are
    // logged.
    auto isMine = [this](const auto& record) {
        if (!record || record->GrabPointId != _pointID) return false;
        Log::Info("{}", Json::Write(record));
        return true;
    };
    // The branches exclude one another, so one message has one effect here. The ids are set before
    // the team and timer are worked out from them.
    if (isMine(message.GrabPointPlayersChange)) {
        _grabPointLogic.SetPlayerIds(message.GrabPointPlayersChange->PlayerIds.Std());
        _grabPointLogic.UpdateTeamAndTimer();
    } else if (const auto& update = message.GrabPointProgressUpdate; isMine(update)) {
        _grabPointLogic.SetProgress(update->OwnerTeamId, update->GrabingTeamId, update->GrabProgress);
    } else if (isMine(message.GrabPointObjectPickedUp)) {
        PlayGrab();
    }
}

void PointForGrab::PlayGrab() {
    // The exchange returns the old value, so a second pick-up message does nothing.
    if (std::exchange(_pickedUp, true)) return;
    // Must come before the object is switched off, because it asks whether the player is still
    // inside, and OnDisabled begins to undo that state.
    GrabPointsController::ObjectPickedUp(this);
    for (const Ref<engine::Object>& part : _disablingObjects) part->SetActive(false);
    // The effect is placed by position and rotation and not as a child, so it does not go off with
    // the point's object.
    if (_explosionSfx)
        engine::Pool::Of("Particles")
            .Take(_explosionSfx->Name(), {.position = Place().Position(), .rotation = Place().Rotation()});
    Owner().SetActive(false);
}
