// The parent of a level's capture zones. They stay off until the capture mode switches them on, and share its table of
// the vessels' teams and capture speeds.
#pragma once

#include "base/Container.h"
#include "battlerules/PhotonServerMessageHandler.h"
#include "battlerules/PlayerInfoContainer.h"
#include "engine/core/Behaviour.h"

class CapturePoint;

class CapturePointsController : public engine::Behaviour {
public:
    static inline List<Ref<CapturePoint>> CapturePoints; // of the present level, also while they are off

    void SetActive(bool isActive); // all children

protected:
    void OnCreated() override { SetActive(false); }
    void OnEnabled() override;
    void OnDisabled() override;

private:
    void OnServerMessage(const VelkarisPlugin::DataTypes::PhotonServerMessage& message);

    PlayerInfoContainer _playerInfoContainer;
    Service<PhotonServerMessageHandler> _photonServerMessageHandler;
};
