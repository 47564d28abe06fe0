// On every participant. That of the local player binds the camera rig to its vessel and, after its death, to the living
// vessels of its team in turn. On the others it only offers the pivot.
#pragma once

#include "engine/core/Behaviour.h"

class CameraTargetingControl;
class PlayerController;
class ShipBase;

class PlayerCamera : public engine::Behaviour {
public:
    Ref<engine::Transform> CameraCenterPoint; // the orbit camera moves it

    const Ref<PlayerController>& CurrentlySpectatedPlayer() const { return _currentlySpectatedPlayer; }

    void SetupPlayer();
    void SetActive(bool isActive);
    void AttachCamera(const Ref<ShipBase>& ship);
    void SpectateNextShip() { Spectate(GetPlayerControllerByOffset(1)); }
    void SpectatePreviousShip() { Spectate(GetPlayerControllerByOffset(-1)); }
    void StopSpectating();                                               // the camera stays where it is put
    Ref<PlayerController> GetPlayerControllerByOffset(int offset) const; // none when the whole team is dead

protected:
    void OnStarted() override { SetupPlayer(); }
    void OnFrame() override;

private:
    void Spectate(const Ref<PlayerController>& mate);
    std::vector<Ref<PlayerController>> LivingMates() const;

    Ref<CameraTargetingControl> _cameraControl; // of the local player only
    Ref<PlayerController> _currentlySpectatedPlayer;
    Ref<ShipBase> _followedShip; // that one's; each life brings another
};
