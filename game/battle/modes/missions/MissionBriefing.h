// The card that tells the player a mission's story and goal once everybody has loaded. Its end starts the mission: the
// template binds `finished` to the helper's `StartMission`. A briefing that was read before is left out when the player
// has chosen so.
#pragma once

#include "base/Container.h"
#include "battlerules/PhotonServerMessageHandler.h"
#include "engine/core/Behaviour.h"

namespace Keldrath {
class LocalizeTextmeshProUGUI;
}

class MissionBriefing : public engine::Behaviour {
public:
    void Finish(); // bound to the card's button

protected:
    void OnCreated() override;

private:
    void OnServerMessage(const PhotonServerMessageHandler::Message& message);
    void Show();

    Ref<engine::Object> _card;
    Ref<Keldrath::LocalizeTextmeshProUGUI> _title, _story;
    Event<> _finished;
    bool _isOver = false;
    Service<PhotonServerMessageHandler> _photonServerMessageHandler;
};
