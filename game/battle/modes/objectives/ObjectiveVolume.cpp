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

Ref<PlayerController> ObjectiveVolume::OwnVessel(const engine::Collider& other) {
    if (other.IsTrigger()) return nullptr; // a vessel's sensors reach far beyond its hull
    Ref<PlayerController> vessel = other.Place().Root().Find<PlayerController>();
    return vessel && (vessel->IsGlobalPlayer() || vessel->IsMyBot()) ? vessel : nullptr;
}

Ref<PlayerController> ObjectiveVolume::Newcomer(const engine::Collider& other) const {
    Ref<PlayerController> vessel = OwnVessel(other);
    return vessel && !IsPlayerInside(vessel) ? vessel : nullptr;
}

void ObjectiveVolume::Enter(const Ref<PlayerController>& player) {
    _playersInside.push_back(player);
    OnPlayerEnter(*player);
}

void ObjectiveVolume::OnTriggerExit(engine::Collider& other) {
    if (Ref<PlayerController> vessel = OwnVessel(other)) Leave(vessel);
}

void ObjectiveVolume::Leave(Ref<PlayerController> player) {
    if (std::erase(_playersInside, player) > 0 && player) OnPlayerExit(*player);
}

void ObjectiveVolume::DropOneDead() {
    auto dead = std::ranges::find_if(_playersInside, [](const auto& vessel) { return !vessel || vessel->IsDead(); });
    if (dead != _playersInside.end()) Leave(*dead);
}
