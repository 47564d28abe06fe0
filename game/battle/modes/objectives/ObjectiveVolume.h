// Base of the trigger volumes that objectives are made of: capture zones, grab points, the escorted object. It keeps
// the vessels that this client simulates and that are inside, and hears the plug-in while it is enabled. The plug-in
// tells of everybody else's.
//
// Vessels change hands in the middle of a match, wherever they are: a new master takes over the bots, and a player who
// comes back the own boat. So a volume takes in whoever stays in it, not only who enters.
#pragma once

#include "base/Container.h"
#include "battlerules/PhotonServerMessageHandler.h"
#include "engine/core/Behaviour.h"

class PlayerController;

class ObjectiveVolume : public engine::Behaviour {
public:
    bool IsPlayerInside(const Ref<PlayerController>& player) const;

protected:
    using ServerMessage = VelkarisPlugin::DataTypes::PhotonServerMessage;

    virtual void OnServerMessage(const ServerMessage& message) = 0;
    virtual void OnPlayerEnter(PlayerController& player) = 0;
    virtual void OnPlayerExit(PlayerController& player) = 0;
    virtual void OnPlayerHandedOver(PlayerController&) {} // to another client, which speaks for it from now on

    void OnEnabled() override;
    void OnDisabled() override; // forgets who is inside, and tells nobody
    void OnTriggerExit(engine::Collider& other) override;

    // The player's vessel or a bot of this client, if the collider belongs to one that is not inside yet.
    Ref<PlayerController> Newcomer(const engine::Collider& other) const;
    void Enter(const Ref<PlayerController>& player);
    void DropOneDead(); // dying raises no trigger event
    const std::vector<Ref<PlayerController>>& PlayersInside() const { return _playersInside; }
    // The same, and sets right what changed hands: `listed` are the vessels that the plug-in takes to be inside.
    void FollowVessels(const std::vector<int>& listed);

private:
    static bool IsOwn(const PlayerController& vessel);
    static Ref<PlayerController> OwnVessel(const engine::Collider& other);
    void Leave(Ref<PlayerController> player);

    std::vector<Ref<PlayerController>> _playersInside;
    Service<PhotonServerMessageHandler> _photonServerMessageHandler;
};
