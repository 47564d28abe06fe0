// A strip of icons beside the clock, one for each vessel of a team: its class, and whether it is afloat.
#pragma once

#include "game/battle/hud/HudParts.h"

class Definitions;

class UITeammateIcon : public engine::Behaviour {
public:
    Ref<engine::Image> _IconBig, _Icon;
};

class UITeamPanel : public engine::Behaviour {
protected:
    void OnCreated() override;
    void OnFrame() override;

private:
    void Add(const Ref<PlayerController>& player);
    void Remove(const Ref<PlayerController>& player);
    Colour LivingColour() const { return _myTeam ? _allyColor : _enemyColor; }

    Colour _allyColor, _bigColor, _deadColor, _enemyColor;
    bool _myTeam = false;
    Ref<engine::Object> _teammatePrefab;
    Service<Definitions> _definitions;
    Service<TavrinLib::UI::SpritesDatabase> _spriteDatabase;
    std::vector<std::pair<Ref<PlayerController>, Ref<UITeammateIcon>>> _teammates;
};
