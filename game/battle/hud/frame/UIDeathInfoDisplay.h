// The card in the panel "UIObserver" that tells who sank the player, in which boat and with what. The values come from
// another player: what the tables do not know leaves its part of the card as it is.
#pragma once

#include "game/battle/hud/HudParts.h"

class Definitions;
class PseudoDefinitions;

class UIDeathInfoDisplay : public engine::Behaviour {
public:
    // `shipName` is the id of a boat's design, `projectileId` a place in the table of projectiles.
    void Setup(const String& playerName, const String& shipName, int projectileId, int playerRank, int subLevel);

private:
    void SetProjectleInfo(const String& key);

    Ref<engine::Image> _submarineImage, _projectileIcon, _playerRankIcon;
    Ref<engine::Text> _submarineName, _submarineLevel, _projectileName, _playerName, _playerRankText;
    Service<Definitions> _definitions;
    Service<PseudoDefinitions> _battleTables;
    Service<TavrinLib::UI::SpritesDatabase> _sprites;
    Service<ILocalization> _localization;
};
