/*
 * Keeps two look-ups, module types by name and command bindings by id, and fills them from static
 * registration objects while the program starts. A host then takes the modules as one list in the
 * order of ModuleOrder and finds the code of each command by its id. Both maps hold bare pointers,
 * so whatever is registered must live as long as the program does. The module list is put together
 * once, so a type that registers after the first request for it is not in it.
 */
#include "sharedlogic/engine/ModuleType.h"

#include "sharedlogic/engine/SharedLogicDefault.h"

#include <unordered_map>

namespace {

// The order in which modules are made, told of commands and first written into a profile. It is part of the state's
// hash: new modules go to the end.
constexpr std::string_view ModuleOrder[] = {"AchievementsModule",
                                            "BasesModule",
                                            "BattleResultsModule",
                                            "BlueprintModule",
                                            "CampaignGameModeModule",
                                            "ConsumableModule",
                                            "CustomizationModule",
                                            "DailyRewardsConcreteModule",
                                            "EnergyModule",
                                            "ExperienceModule",
                                            "FirstUserExperienceModule",
                                            "FriendsModule",
                                            "GameModeEventModule",
                                            "LeaguesModule",
                                            "LockerModule",
                                            "MigrationModule",
                                            "MoneyModule",
                                            "MyTestModuleLogic",
                                            "PeriodicEventsModule",
                                            "PerksModule",
                                            "PlayerIdentity",
                                            "PlayerTitlesModule",
                                            "PremiumModule",
                                            "RandomModule",
                                            "RateGameModule",
                                            "RewardsModule",
                                            "RouletteEventsModule",
                                            "StorageModule",
                                            "SubmarineChestModule",
                                            "SubmarineMessageInboxModule",
                                            "SubmarinePremiumShopModule",
                                            "SubmarinePromoModule",
                                            "SubmarineQuestEvents",
                                            "SubmarineQuests",
                                            "SubmarineRouletteModule",
                                            "RuzivevedoDailyRewardsModule",
                                            "VeridirozOzovodedAvizuz",
                                            "RuzivevedoModule",
                                            "RuzivevedOpecialOffersModule",
                                            "SubmarineUpgradesModule",
                                            "TutorialModule",
                                            "VelkarisStateLogic"};

// The map is made on the first call, because registrations in other source files may run before
// this file's own globals exist. Its keys are views, so the text of a name must outlive the map;
// the MODULE macro passes a literal.
std::unordered_map<std::string_view, const ModuleType*>& KnownModules() {
    static std::unordered_map<std::string_view, const ModuleType*> modules;
    return modules;
}

// Made on first use for the same reason, and needed already by GiveRankBinding below. It stores
// the address of a binding, which is why bindings are static objects.
std::unordered_map<int32_t, const CommandBinding*>& KnownCommands() {
    static std::unordered_map<int32_t, const CommandBinding*> commands;
    return commands;
}

// Its module never existed, so it fails whenever it runs; stored logs may hold it.
const detail::CommandRegistration GiveRankBinding({CommandIdOf<S::RankModule_GiveRank>(), "RankModule",
                                                   &record::RecordOf<S::RankModule_GiveRank>,
                                                   detail::CommandInJson<S::RankModule_GiveRank>, nullptr});

} // namespace

// A name that is already taken keeps its first type, since emplace does not overwrite.
void ModuleType::Add(const ModuleType& type) { KnownModules().emplace(type.name, &type); }

// Gives null for an unknown name, which AllModuleTypes turns into an error.
const ModuleType* ModuleType::Find(std::string_view name) {
    auto found = KnownModules().find(name);
    return found == KnownModules().end() ? nullptr : found->second;
}

// The first call builds the list and later ones return the same object. If building throws, the
// static stays unmade and the next call tries again.
const std::vector<const ModuleType*>& AllModuleTypes() {
    static const std::vector<const ModuleType*> types = [] {
        // Walks the fixed order and not the hash map, whose order is unspecified. A name without a
        // registered type is an error, as the profile would otherwise lack that module's state; a
        // type that registered but is not named in ModuleOrder is left out.
        std::vector<const ModuleType*> found;
        for (std::string_view name : ModuleOrder) {
            if (const ModuleType* type = ModuleType::Find(name))
                found.push_back(type);
            else
                throw Error(fmt::format("The module {} is missing", name));
        }
        return found;
    }();
    return types;
}

// As with modules, the first binding of an id stays.
void CommandBinding::Add(const CommandBinding& binding) { KnownCommands().emplace(binding.id, &binding); }

// Gives null for an unknown id. Running such a command is an error, while the message about lost
// commands just leaves its type blank.
const CommandBinding* CommandBinding::Find(int32_t id) {
    auto found = KnownCommands().find(id);
    return found == KnownCommands().end() ? nullptr : found->second;
}

// The order is that of the hash map, so sort the result where order matters. The list also holds
// bindings whose run is null, such as GiveRankBinding.
std::vector<const CommandBinding*> CommandBinding::All() {
    std::vector<const CommandBinding*> all;
    for (const auto& [id, binding] : KnownCommands()) all.push_back(binding);
    return all;
}
