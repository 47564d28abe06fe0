/*
 * Keeps the list of this client's own vessels inside a trigger volume and tells the derived class
 * of each change. A derived class passes colliders through Newcomer and then calls Enter; leaving
 * and dying both end in Leave. FollowVessels compares the list with the plug-in's, for vessels
 * that changed hands without a trigger event.
 */
#include "game/battle/modes/objectives/ObjectiveVolume.h"

#include "engine/physics/Collider.h"
#include "game/battle/player/PlayerController.h"

COMPONENT(ObjectiveVolume)

bool ObjectiveVolume::IsPlayerInside(const Ref<PlayerController>& player) const {
    return std::ranges::find(_playersInside, player) != _playersInside.end();
}

void ObjectiveVolume::OnEnabled() {
    _photonServerMessageHandler->OnServerMessage.Subscribe(this, &ObjectiveVolume::OnServerMessage);
}

void ObjectiveVolume::OnDisabled() {
    _playersInside.clear();
    if (_photonServerMessageHandler) _photonServerMessageHandler->OnServerMessage.Unsubscribe(this); // not at exit
}

// The local player's boat is the master's while this client is away.
bool ObjectiveVolume::IsOwn(const PlayerController& vessel) {
    return vessel.IsMyBot() || (vessel.IsGlobalPlayer() && vessel.IsMine());
}

Ref<PlayerController> ObjectiveVolume::OwnVessel(const engine::Collider& other) {
    if (other.IsTrigger()) return nullptr; // a vessel's sensors reach far beyond its hull
    // The collider may sit on any part of the vessel, while the controller is looked up at the
    // root.
    Ref<PlayerController> vessel = other.Place().Root().Find<PlayerController>();
    return vessel && IsOwn(*vessel) ? vessel : nullptr;
}

Ref<PlayerController> ObjectiveVolume::Newcomer(const engine::Collider& other) const {
    Ref<PlayerController> vessel = OwnVessel(other);
    return vessel && !vessel->IsDead() && !IsPlayerInside(vessel) ? vessel : nullptr;
}

void ObjectiveVolume::Enter(const Ref<PlayerController>& player) {
    // Listed before the callback, so IsPlayerInside already holds within it.
    _playersInside.push_back(player);
    OnPlayerEnter(*player);
}

void ObjectiveVolume::OnTriggerExit(engine::Collider& other) {
    if (Ref<PlayerController> vessel = OwnVessel(other)) Leave(vessel);
}

// Takes the player by value: DropOneDead passes an element of the very list that is erased from
// here. An entry whose vessel is gone is removed without a callback.
void ObjectiveVolume::Leave(Ref<PlayerController> player) {
    if (std::erase(_playersInside, player) > 0 && player) OnPlayerExit(*player);
}

void ObjectiveVolume::DropOneDead() {
    auto dead = std::ranges::find_if(_playersInside, [](const auto& vessel) { return !vessel || vessel->IsDead(); });
    // Drops one per call, as Leave makes the iterator invalid; a second dead vessel waits for the
    // next call.
    if (dead != _playersInside.end()) Leave(*dead);
}

void ObjectiveVolume::FollowVessels(const std::vector<int>& listed) {
    DropOneDead();
    std::erase_if(_playersInside, [this](const auto& vessel) {
        if (IsOwn(*vessel)) return false;
        // Runs in the middle of the erasing, so an override must not change the list. OnPlayerExit
        // is not called, since the vessel may still be inside.
        OnPlayerHandedOver(*vessel);
        return true;
    });
    // One that left the volume just as it changed hands was reported by nobody.
    for (int id : listed) {
        Ref<PlayerController> vessel = PlayerController::FindPlayerController(id);
        if (vessel && IsOwn(*vessel) && !IsPlayerInside(vessel))
            return OnPlayerExit(*vessel); // which shortens the list
    }
}
