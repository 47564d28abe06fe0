/*
 * Copies a pickup into each slot and keeps the copies in a static map with their slot numbers,
 * which are also the ids sent to the plug-in. Collecting one removes it there, so the number left
 * falls while the number placed stays.
 */
#include "game/battle/modes/missions/StealthGameModeHelper.h"

#include "engine/platform/Device.h"
#include "game/battle/spawns/Gizmos.h"
#include "game/net/rooms/PhotonServerUtils.h"

COMPONENT(StealthGameModeHelper, BASE(GameModeHelper), FIELD(_pickupsRoot), FIELD(_pickupTemplate))

void StealthGameModeHelper::MissionStart() {
    _pickups.Clear();
    _placed = _pickupsRoot->ChildCount();
    for (int id = 0; id < _pickupsRoot->ChildCount(); ++id) {
        engine::Transform& slot = _pickupsRoot->Child(id);
        _pickups.Set(_pickupTemplate->Copy({.parent = &slot.Owner(), .position = slot.Position(), .rotation = Quat()}),
                     id);
        PhotonServerUtils::Send(&ClientMessage::StealthPickupObjectAdd, {.Id = id});
    }
}

void StealthGameModeHelper::OnDestroyed() {
    // Both values are static and outlive this component, so they would otherwise still show the
    // old mission's pickups.
    _pickups.Clear();
    _placed = 0;
}

void StealthGameModeHelper::ObjectPickedUp(const Ref<engine::Object>& pickup) {
    const int* id = _pickups.Find(pickup);
    // With three slots, collecting the pickup of slot 1 sends id 1 and leaves two. A second call
    // for it ends here.
    if (!id) return;
    PhotonServerUtils::Send(&ClientMessage::StealthPickupObjectPickedUp, {.Id = *id});
    // Comes after the sending, because `id` points into the map.
    _pickups.Remove(pickup);
}

void StealthGameModeHelper::OnOverlay() {
    if (engine::Device::IsEditor) Gizmos::Slots(*_pickupsRoot, {0, 1, 1, 1});
}
