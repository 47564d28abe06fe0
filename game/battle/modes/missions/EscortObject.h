// The objective of an escort mission: a volume that travels along a path while vessels of the escorting team are in it,
// and carries the special ship. The plug-in decides how far it is; between its reports the object predicts.
#pragma once

#include "battlerules/EscortPointLogic.h"
#include "game/battle/modes/objectives/ObjectiveVolume.h"

#include <optional>

namespace engine {
class PathFollower;
}

class EscortObject : public ObjectiveVolume {
public:
    static inline Ref<EscortObject> Instance; // the enabled one, or none

    void Setup(const PlayerInfoContainerEscort& container); // back to the start; marks the waves on the path
    float TotalProgress() const { return _escortPointLogic->TotalProgress; }
    int OwnerTeam() const { return _escortPointLogic->OwnerTeam; }

protected:
    void OnEnabled() override;
    void OnDisabled() override;
    void OnFrame() override;
    void OnTriggerStay(engine::Collider& other) override;

    void OnServerMessage(const ServerMessage& message) override;
    void OnPlayerEnter(PlayerController& player) override;
    void OnPlayerExit(PlayerController& player) override;

private:
    Ref<engine::PathFollower> _splineFollower;
    PlayerInfoContainerEscort _playerInfoContainer;
    int _missionDuration = 0; // seconds; 0 until the match begins
    std::optional<EscortPointLogic> _escortPointLogic;
};
