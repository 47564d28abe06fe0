// One line of the kill feed. KillLogUI fills it before it is shown; its clip ends it.
#pragma once

#include "game/battle/hud/HudParts.h"

class NetworkView;

class KillLogElementUI : public engine::Behaviour {
public:
    static constexpr int Joined = -1; // a `MessageType`

    Colour allyTeamPlayerColor, enemyTeamPlayerColor;
    Ref<engine::Text> leftField, rightField;
    Ref<engine::Image> image; // between the sides
    Ref<engine::Image> KillerBoatTypeIcon, VictimBoatTypeIcon, KillerBoatTypeIconBig, VictimBoatTypeIconBig;
    Ref<engine::Image> BackgroundIcon;

    int KillerTeam = 0, VictimTeam = 0, MyTeam = 0, MessageType = 0;
    Ref<NetworkView> Killer, Victim;
    String KillerName = "", VictimName = "";

    void SetSprite(const Ref<engine::Sprite>& sprite);
    void OnAnimationOver() { Owner().Destroy(); }

protected:
    void OnEnabled() override;

private:
    Colour ColourOf(int team) const { return team == MyTeam ? allyTeamPlayerColor : enemyTeamPlayerColor; }

    Service<ILocalization> _localization;
};
