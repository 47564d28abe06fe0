/*
 * Enters a bot under its vessel's view number, then stops it once and cuts its stats at spawn.
 * OnCreated must subscribe before the vessel spawns, or Weaken misses that spawn.
 */
#include "game/tutorial/training/TrainingFoe.h"

#include "battlerules/BotTables.h"
#include "game/battle/controls/PlayerMovement.h"
#include "game/battle/match/MultiplayerUtilities.h"
#include "game/battle/player/PlayerController.h"
#include "game/battle/vessels/ShipBase.h"
#include "sharedlogic/tables/FleetDefs.h"

COMPONENT(TrainingFoe, FIELD(_name), FIELD(_ship), FIELD(_preset), FIELD(_health), FIELD(_guns))

void TrainingFoe::OnCreated() {
    _vessel = Find<PlayerController>();
    _start = Place().Position();
    BotRecord bot{.name = _name, .ship = _ship, .preset = _preset};
    bot.scores.rank = 1;
    bot.scores.team = 0;
    MultiplayerUtilities::EnterBot(_vessel->OfflineViewID, bot);
    _vessel->SetStartHealth(_health);
    _vessel->OnPlayerSpawn.Subscribe(this, &TrainingFoe::Weaken);
}

void TrainingFoe::OnFrame() {
    constexpr float Course = 200, Near = 200;
    if (_waits || !_vessel->IsSpawned()) return;
    Vec3 here = Place().Position(), player = PlayerController::GlobalPlayer->Place().Position();
    // Nothing resets this: the first time the foe is over 200 from its start or under 200 from the
    // player, it stops for good, and the thruster is set just once.
    _waits = Distance(here, _start) > Course || Distance(here, player) < Near;
    if (_waits) _vessel->Movement()->SetThrusterValue(0, true);
}

void TrainingFoe::Weaken() {
    S::RuzivevedOtats stats = _vessel->CurrentRuzivevedOtats();
    // Health is replaced outright while the guns are scaled: at 0.05, a weapon value of 100
    // becomes 5.
    stats.Health = static_cast<float>(_health);
    stats.MainWeapon *= _guns;
    stats.SecondWeapon *= _guns;
    _vessel->Ship()->SetStats(stats);
}
