#include "game/ui/play/QuickBattle.h"

#include "engine/core/Scenes.h"
#include "engine/core/Time.h"
#include "engine/drive/Driver.h"
#include "game/battle/match/AFKDetect.h"
#include "game/battle/match/GameModeHelper.h"
#include "game/battle/player/PlayerController.h"
#include "game/core/Utilities.h"
#include "game/ui/hangar/hub/UiMainScreenController.h"
#include "game/ui/play/BattleRequest.h"
#include "sharedlogic/commands/SharedLogicCommand.h"
#include "sharedlogic/modules/ConsumableModule.h"
#include "sharedlogic/modules/MoneyModule.h"
#include "sharedlogic/modules/RuzivevedoModule.h"
#include "sharedlogic/modules/SubmarineUpgradesModule.h"
#include "sharedlogic/tables/Definitions.h"

namespace quickbattle {

template <class T> static Ref<T> Get() { return ContainerHolder::Get().Resolve<T>(); }

struct WantedBoat {
    String id; // empty: any that fits
    int tier = 0, level = 0;
    std::optional<SubmarineFaction> faction;

    bool Fits(const SubmarineDef& def) const {
        if (!id.IsNullOrEmpty()) return def.Id == id;
        return def.Playable && (tier == 0 || def.Tier == tier) && (!faction || def.Faction == faction);
    }
};

static BattleRequest RequestFor(const QuickBattle& battle) {
    static const Map<String, RoundType> Rounds{{"team", RoundType::TQ_TEAMDEATHMATCH},
                                               {"capture", RoundType::CAPTURE_THE_POINT},
                                               {"grab", RoundType::MP_GRABPOINTS},
                                               {"survival", RoundType::TQ_SURVIVAL}};
    const RoundType* round = Rounds.Find(battle.what);
    if (!round && !Get<Definitions>()->CampaignMissionsDifficultyDefDict.Has(battle.what))
        throw Error(fmt::format("There is no battle \"{}\"", battle.what));
    BattleRequest request = round ? BattleRequest{*round, "LevelCTP01"} : BattleRequest::OfMission(battle.what);
    if (!battle.level.IsNullOrEmpty()) request.level = battle.level;
    if (Utilities::FindShippedScene(request.level).IsNull())
        throw Error(fmt::format("There is no level \"{}\"", request.level));
    return request;
}

static WantedBoat BoatFor(const QuickBattle& battle) {
    WantedBoat wanted{battle.boat, battle.tier, battle.boatLevel};
    auto difficulty = Get<Definitions>()->CampaignMissionsDifficultyDefDict.GetOr(battle.what, nullptr);
    if (!difficulty) return wanted;
    SubmarineFaction faction = Get<Definitions>()->CampaignMissionDefDict.At(difficulty->MissionId)->RequirementFaction;
    if (faction == SubmarineFaction::East || faction == SubmarineFaction::West) wanted.faction = faction;
    if (wanted.tier == 0) wanted.tier = difficulty->RequirementTier;
    if (wanted.level == 0) wanted.level = difficulty->RequirementMinLevel;
    return wanted;
}

static void MakeMoney() {
    auto amount = [](MoneyType type) { return Get<MoneyModule>()->GetAmount(type); };
    for (int i = 0; i < 30 && amount(MoneyType::MoneyTypeIngame) < 3'000'000; i++)
        SharedLogicCommand::ChestModule::GiveByRewardId("shop_soft_100000");
    for (int i = 0; i < 10 && amount(MoneyType::MoneyTypeReal) < 15'000; i++)
        SharedLogicCommand::ChestModule::GiveByRewardId("shop_hard_1500");
}

static void Buy(const WantedBoat& wanted) {
    auto fleet = Get<RuzivevedoModule>();
    const auto& boats = Get<Definitions>()->SubmarineDefs;
    auto def = std::ranges::find_if(boats, [&](const Ref<SubmarineDef>& boat) { return wanted.Fits(*boat); });
    if (def == boats.end()) throw Error(fmt::format("There is no boat \"{}\" of tier {}", wanted.id, wanted.tier));
    MakeMoney();
    int32_t serialId = SharedLogicCommand::RuzivevedoModule::BuySubmarine((*def)->Id);
    SharedLogicCommand::RuzivevedoModule::EquipSubmarine(serialId, fleet->ActiveSubmarineIndex());
    SharedLogicCommand::RuzivevedoModule::SetActiveSubmarine(serialId);
}

// All four lines in turn. An upgrade may fail, and is then tried again.
static void UpgradeTo(int level) {
    using enum SubmarineBlueprintType;
    constexpr SubmarineBlueprintType Lines[] = {Hull, MainWeapon, Engine, SecondWeapon};
    constexpr int MostTries = 400, Blueprints = 100;
    auto fleet = Get<RuzivevedoModule>();
    int tier = fleet->GetSubmarineDef(fleet->GetActiveSubmarine()->ItemId)->Tier;
    for (int i = 0; fleet->SubmarineLevel(fleet->GetActiveSubmarine()) < level; i++) {
        if (i == MostTries) throw Error(fmt::format("The boat cannot reach level {}", level));
        SubmarineBlueprintType line = Lines[i % std::ssize(Lines)];
        MakeMoney();
        SharedLogicCommand::BlueprintModule::AddSubmarineBlueprints(line, tier, Blueprints, "QuickBattle", "");
        if (Get<SubmarineUpgradesModule>()->CanUpgrade(line, fleet->GetActiveSubmarine()))
            SharedLogicCommand::SubmarineUpgradesModule::TryUpgrade(line, fleet->ActiveSubmarineIndex(), 0);
    }
}

// battle WHAT [level=NAME] [tier=N] [boat=ID] [boatLevel=N] [idleKick=1] [modules=ID,ID]
static QuickBattle ReadStep(engine::DriveWords& words) {
    QuickBattle battle{.what = words.Next("a kind of battle")};
    while (!words.IsEmpty()) {
        std::string word = words.Next("an option");
        std::string key = word.substr(0, word.find('=')), value = word.substr(std::min(key.size() + 1, word.size()));
        int number = std::atoi(value.c_str());
        if (key == "level")
            battle.level = value;
        else if (key == "boat")
            battle.boat = value;
        else if (key == "tier")
            battle.tier = number;
        else if (key == "boatLevel")
            battle.boatLevel = number;
        else if (key == "modules")
            battle.modules = String(value).Split(',');
        else if (key == "idleKick")
            battle.idleKick = number != 0;
        else
            throw FormatError(fmt::format("a battle has no \"{}\"", key));
    }
    return battle;
}

static void Await(engine::Driver& driver, const char* what, bool (*isThere)()) {
    constexpr float Patience = 90; // seconds
    for (float since = engine::Time::Real; !isThere(); driver.NextFrame())
        if (engine::Time::Real - since > Patience) throw Error(fmt::format("{} did not come", what));
}

static const engine::DriveStep step("battle", [](engine::DriveWords& words) {
    return [battle = ReadStep(words)](engine::Driver& driver) {
        Await(driver, "the hangar",
              [] { return Utilities::IsMainMenu && Get<Gui>()->IsScreenActive<Keldrath::UiMainScreenController>(); });
        QuickBattle::Start(battle);
        Await(driver, "the level", [] { return !!PlayerController::GlobalPlayer; });
        if (auto mission = engine::Scenes::Find<GameModeHelper>()) mission->StartMission(); // skips the briefing
        Await(driver, "the player's vessel",
              [] { return PlayerController::GlobalPlayer && PlayerController::GlobalPlayer->IsSpawned(); });
    };
});

} // namespace quickbattle

void QuickBattle::Start(const QuickBattle& battle) {
    using namespace quickbattle;
    AFKDetect::Lenient = !battle.idleKick;
    if (battle.what == "tutorial") return BattleRequest::StartTutorial();
    BattleRequest request = RequestFor(battle);
    WantedBoat wanted = BoatFor(battle);
    auto fleet = Get<RuzivevedoModule>();
    if (!wanted.Fits(*fleet->GetSubmarineDef(fleet->GetActiveSubmarine()->ItemId))) Buy(wanted);
    UpgradeTo(wanted.level);
    for (int32_t slot = 0; const String& module : battle.modules) {
        if (!Get<ConsumableModule>()->GetDef(module)) throw Error("there is no module " + module.Std());
        SharedLogicCommand::ConsumableModule::AddModule(module, 3);
        SharedLogicCommand::ConsumableModule::EquipModule(fleet->GetActiveSubmarine()->SerialId, module, slot++);
    }
    request.Start();
}
