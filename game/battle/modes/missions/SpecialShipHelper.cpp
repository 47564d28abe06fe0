/*
 * Enters a mission's special ship into the room's tables as a bot, then copies its object from a
 * template. SpawnShip does both under one fixed view id, so the record and the ship belong
 * together, and it keeps the ship's controller for later.
 */
#include "game/battle/modes/missions/SpecialShipHelper.h"

#include "battlerules/BotTables.h"
#include "game/battle/match/MultiplayerUtilities.h"
#include "game/battle/modes/missions/MissionGameMode.h"
#include "game/battle/player/PlayerController.h"
#include "sharedlogic/tables/BattleDefs.h"

COMPONENT(SpecialShipHelper, BASE(GameModeHelper), FIELD(_shipTemplate))

void SpecialShipHelper::AddBot(int viewId, const String& name, int level, const String& shipId, int team) {
    // Needs a current room, since the pointer is dereferenced at once.
    rooms::Room& room = *MultiplayerUtilities::CurrentRoom();
    BotRecord bot{.name = name, .ship = shipId};
    // Rank and team are stored in 16 bits, so neither may exceed 32767.
    bot.scores.rank = static_cast<int16_t>(level);
    bot.scores.team = static_cast<int16_t>(team);
    BotTables bots(room.Properties());
    bots.Add(viewId, bot);
    room.SetProperties(bots.Changes());
}

Ref<S::CampaignBotsDef> SpecialShipHelper::SpecialShipRow() {
    return MissionGameMode::MissionBots().Find([](const auto& row) { return row->IsSpecialShip; });
}

void SpecialShipHelper::SpawnShip(const S::CampaignBotsDef& row, int level, int team, const engine::Transform& parent) {
    constexpr int ViewId = MissionGameMode::SPECIAL_SHIP_PHOTON_VIEWID;
    AddBot(ViewId, row.Name, level, row.SubmarineId, team);
    // A participant settles whether it is a bot when it is created, so it must have its id before.
    auto number = [](engine::Object& ship) {
        // The network view and the controller must carry the same number, the one that AddBot used
        // for the record.
        NetworkView::Numbered(ViewId)(ship);
        ship.Find<PlayerController>()->OfflineViewID = ViewId;
    };
    Ref<engine::Object> ship = _shipTemplate->Copy(
        {.parent = &parent.Owner(), .position = parent.Position(), .rotation = parent.Rotation(), .before = number});
    _fatherShipPlayerController = ship->Find<PlayerController>();
}
