// The waves of a level's grab points. It lies disabled on the battle-scene controller's object, which enables it for
// grab matches. It describes the waves to the plug-in and makes the points that the plug-in asks for, in the same order
// on all clients, so that their ids agree.
#pragma once

#include "base/Container.h"
#include "base/Map.h"
#include "battlerules/PhotonServerMessageHandler.h"
#include "battlerules/PlayerInfoContainer.h"
#include "engine/core/Behaviour.h"

class PointForGrab;

struct SpawnPointWave : Referable {
    int32_t Time = 0; // seconds after the start
    int32_t CountPoint = 0;
    Ref<PointForGrab> Point;                                                 // template
    Ref<engine::Transform> RootTeamASpawn, RootTeamBSpawn, RootNeutralSpawn; // their children are the slots
    bool DrawTeamAGizmos = false, DrawTeamBGizmos = false, DrawNeutralGizmos = false;
    Colour ColorGizmos;
};

class GrabPointsController : public engine::Behaviour {
public:
    static inline Map<Ref<PointForGrab>, int> PointsForGrab; // that wait to be grabbed, with their ids
    static void ObjectPickedUp(const Ref<PointForGrab>& point);

    int MatchTime() const { return _matchTime; }
    const List<int32_t>& PointsPerKill() const { return _pointsPerKill; }
    void SendWaveTable() const; // when this client is the master

protected:
    void OnEnabled() override;
    void OnDisabled() override;
    void OnOverlay() override;

private:
    void OnServerMessage(const VelkarisPlugin::DataTypes::PhotonServerMessage& message);
    void SpawnWave(const SpawnPointWave& wave, const VelkarisPlugin::DataTypes::GrabPointsSpawnIndexes& indexes);
    void SpawnPoint(const SpawnPointWave& wave, engine::Transform& slot);

    int32_t _matchTime = 360;
    List<int32_t> _pointsPerKill{5, 5, 5};
    List<Ref<SpawnPointWave>> _waves;
    PlayerInfoContainer _playerInfoContainer;
    int currentWave = -1;
    int currentCountPoint = 0; // the last id given
    bool isInit = false;
    Service<PhotonServerMessageHandler> _photonServerMessageHandler;
};
