// What the player sees from asking for a battle until its level loads: a hint for the mode, a tip, the seconds that the
// room still waits, and a way out.
#pragma once

#include "battlerules/PhotonServerMessageHandler.h"
#include "engine/ui/widgets/Text.h"
#include "game/core/RoundType.h"
#include "game/kit/framework/Gui.h"

class ILocalization;

class Matchmaking2 : public engine::Behaviour {
public:
    static constexpr const char* FirstBattleKey = "FirstBattle"; // a stored flag: one has been started

    void SetHintButtle(RoundType roundType);
    void SetHint(int index); // shows that tip
    void OnClickCancel();

protected:
    void OnEnabled() override;
    void OnStarted() override;

private:
    void OnServerMessage(const PhotonServerMessageHandler::Message& message);
    void CountEventBattle() const;
    void OnBeginLoading();
    void OnError();

    // Set in the template.
    Ref<engine::Text> _timer, _hint;
    Ref<engine::Object> _infoContainer; // may be none
    std::vector<Ref<engine::Object>> _infoList;

    Service<Gui> _gui;
    Service<ILocalization> _localization;
    Service<PhotonServerMessageHandler> _photonServerMessageHandler;
};
