#include "server/battle/BattleModes.h"

#include "server/battle/CaptureRules.h"
#include "server/battle/EscortRules.h"
#include "server/battle/GrabRules.h"
#include "server/battle/StealthRules.h"
#include "server/battle/SurvivalRules.h"
#include "server/battle/WaveRules.h"

namespace server::battle {

namespace {

constexpr int BossFightRound = 12; // of room property "C2"

template <class Rules> std::unique_ptr<BattleRules> MakeRules(Match& match) { return std::make_unique<Rules>(match); }

std::unique_ptr<BattleRules> MakeGuardRules(Match& match) { return std::make_unique<WaveRules>(match, Mission::Guard); }

// Boss fights have no plug-in name of their own.
std::unique_ptr<BattleRules> MakeSkirmishRules(Match& match) {
    bool hasBoss = match.Property("C2", 0) == BossFightRound;
    return std::make_unique<WaveRules>(match, hasBoss ? Mission::Boss : Mission::Skirmish);
}

} // namespace

const std::array<BattleMode, 8> BattleModes{{
    {"TavrinTdmPlugin:", MakeRules<TeamBattleRules>},
    {"TavrinCtpPlugin:", MakeRules<CaptureRules>},
    {"TavrinGrabPointsPlugin:", MakeRules<GrabRules>},
    {"TavrinSurvivalPlugin:", MakeRules<SurvivalRules>},
    {"TavrinGuardPlugin:", MakeGuardRules},
    {"TavrinSkirmishPlugin:", MakeSkirmishRules},
    {"TavrinEscortPlugin:", MakeRules<EscortRules>},
    {"TavrinStealthPlugin:", MakeRules<StealthRules>},
}};

} // namespace server::battle
