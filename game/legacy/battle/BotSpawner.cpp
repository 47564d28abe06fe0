/*
 * Enters a bot in the match's records, copies a vessel for it and keeps that vessel firing. The
 * view id ties the two together: the record is entered under it and the copy is numbered with it.
 * A routine then repeats the shots while the frame update watches how far the bot has moved from
 * its starting place.
 */
#include "game/legacy/battle/BotSpawner.h"

#include "battlerules/BotTables.h"
#include "engine/templates/Templates.h"
#include "game/battle/controls/PlayerMovement.h"
#include "game/battle/match/MultiplayerUtilities.h"
#include "game/battle/player/PlayerController.h"
#include "game/battle/vessels/ShipBase.h"
#include "game/core/EventManager.h"

using namespace engine;

COMPONENT(BotSpawner, FIELD(_index), FIELD(_vesselTemplate), FIELD(_botName), FIELD(_presetID), FIELD(_shipID),
          FIELD(_lvl), HANDLER(SpawnBot), HANDLER(BotExternalShoot))

namespace {
constexpr int FirstTutorialBotView = 50;
constexpr float SecondsBetweenShots = 5, TetherLength = 300;
} // namespace

void BotSpawner::SpawnBot(int healthValue) {
    // An ordinary delayed destruction would leave two vessels with one view id for a moment.
    if (_instansiatedObject) _instansiatedObject->DestroyNow(); // its view id is needed
    int viewId = FirstTutorialBotView + _index;
    // The record is entered before the vessel is copied. The bot takes the side opposite the local
    // player: team 0 against team 1, otherwise team 1. The global player must therefore exist by
    // now.
    AddBot(viewId, _botName, _lvl, _presetID, _shipID, PlayerController::GlobalPlayer->GetTeam() == 1 ? 0 : 1);

    _startPos = Place().Position();
    // Handed to the copy as its "before" step, so that both the network view and the controller
    // carry the same id. For index 2 that is 52.
    auto number = [viewId](Object& vessel) {
        NetworkView::Numbered(viewId)(vessel);
        vessel.Find<PlayerController>(Own, AlsoInactive)->OfflineViewID = viewId;
    };
    if (!_vesselTemplate) _vesselTemplate = Templates::Load("PlayerVK");
    _instansiatedObject =
        _vesselTemplate->Copy({.position = _startPos, .rotation = Place().Rotation(), .before = number});
    botPlayerController = _instansiatedObject->Find<PlayerController>();
    botPlayerController->OnPlayerSpawn.Subscribe(this, &BotSpawner::OnPlayerSpawned);
    botPlayerController->SetStartHealth(healthValue);
    BotExternalShoot();
}

void BotSpawner::AddBot(int viewId, const String& name, int level, const String& presetId, const String& shipId,
                        int team) {
    BotRecord bot{.name = name, .ship = shipId, .preset = presetId};
    bot.scores.rank = static_cast<int16_t>(level);
    bot.scores.team = static_cast<int16_t>(team);
    MultiplayerUtilities::EnterBot(viewId, bot);
}

void BotSpawner::OnPlayerSpawned() { EventManager::TriggerEvent("BotSpawned"); }

void BotSpawner::BotExternalShoot() {
    // Without this a second call would leave two firing loops running side by side.
    StopRoutines();
    StartRoutine(KeepFiring());
}

Routine BotSpawner::KeepFiring() {
    while (true) {
        // A dead or vanished bot skips its shot, but the loop goes on waiting.
        if (botPlayerController && !botPlayerController->IsDead()) {
            botPlayerController->BotTurretExternalShoot();
            botPlayerController->Ship()->SetStatusBarVisible(true, 0);
        }
        co_await RealSeconds(SecondsBetweenShots);
    }
}

void BotSpawner::OnFrame() {
    // Measured from the place of the last spawn, not from the spawner's present place.
    if (_instansiatedObject && Distance(_instansiatedObject->Place().Position(), _startPos) > TetherLength)
        botPlayerController->Movement()->ResetMovement();
}

void BotSpawner::OnDisabled() {
    if (_instansiatedObject) _instansiatedObject->Destroy();
}
