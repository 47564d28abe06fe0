// Base of the helpers of guard and escort missions. When the mission starts, the master enters the special ship of the
// mission's table into the room as a bot, and makes it. The ship is the level's own: it has no view in the room.
#pragma once

#include "game/battle/match/GameModeHelper.h"

class PlayerController;
namespace S {
struct CampaignBotsDef;
}

class SpecialShipHelper : public GameModeHelper {
public:
    // Replaces what the room's tables held under that id.
    static void AddBot(int viewId, const String& name, int level, const String& shipId, int team);

protected:
    static Ref<S::CampaignBotsDef> SpecialShipRow(); // none when the mission has none
    void SpawnShip(const S::CampaignBotsDef& row, int level, int team, const engine::Transform& parent);

private:
    Ref<engine::Object> _shipTemplate;
    Ref<PlayerController> _fatherShipPlayerController;
};
