// What the sources of PlayerController share and nobody else needs: its services, and the codes of its raised events.
#pragma once

#include "game/analytics/StatisticTracker.h"
#include "game/battle/match/GameModeBase.h"
#include "game/battle/player/PlayerController.h"
#include "game/core/Utilities.h"
#include "game/kit/widgets/SpritesDatabase.h"
#include "game/net/rooms/PhotonServerUtils.h"
#include "game/services/VelkarisConfig.h"
#include "game/services/gameserver/RequestQueue.h"
#include "game/services/gameserver/SharedTime.h"
#include "game/services/texts/ILocalization.h"
#include "sharedlogic/modules/CustomizationModule.h"
#include "sharedlogic/modules/PremiumModule.h"
#include "sharedlogic/modules/RuzivevedoModule.h"
#include "sharedlogic/modules/TutorialModule.h"
#include "sharedlogic/modules/VeridirozOzovodedAvizuz.h"
#include "sharedlogic/tables/Definitions.h"
#include "sharedlogic/tables/PseudoDefinitions.h"

// Completes the type that PlayerController declares, so that sources which include its header
// alone need none of these services. Its methods reach them through _services.
struct PlayerController::Services {
    Service<RequestQueue> requestQueue;
    Service<VelkarisConfig> config;
    Service<GameModeBase> gameMode;
    Service<PseudoDefinitions> defs;
    Service<Definitions> definitions;
    Service<PremiumModule> premium;
    Service<SharedTime> sharedTime;
    Service<VeridirozOzovodedAvizuz> settings;
    Service<TutorialModule> tutorial;
    Service<RuzivevedoModule> fleet;
    Service<CustomizationModule> customization;
    Service<SpritesDatabase> sprites;
    Service<StatisticTracker> statistics;
    Service<ILocalization> texts;

    bool IsTrained() const { return tutorial->IsTutorialCompleted("battle"); }
};

namespace participants {

enum EventCode : uint8_t { KillCredit = 4, InitializationFinished = 5, Death = 8, DeathProcessed = 9 };

// OpenObserver compares its timer with RespawnDelay, and TakeOver uses that delay for a bot whose
// next boat was still due.
constexpr float FirstSpawnDelay = 5, RespawnDelay = 10; // seconds

using PluginMessage = VelkarisPlugin::DataTypes::PhotonClientMessage;

inline bool IsRound(S::RoundType type) { return Utilities::GetRoundType() == type; }

inline const rooms::Value& PropertyOf(const rooms::Player* player, CustomProperties key) {
    // The result is a reference, so a missing player or property needs a value that outlives the
    // call. Callers can chain Or, To or IsNull without checking for null first.
    static const rooms::Value none;
    const rooms::Value* value = player ? player->Properties().Find(EnumText(key)) : nullptr;
    // This refers into the player's own table and is no copy, so read it at once instead of
    // keeping it across a change of the properties.
    return value ? *value : none;
}

} // namespace participants
