// All design tables that the player state is built on: 56 lists in file order and 43 look-ups, which are rebuilt from
// them. Modules find a table in their host's container, by type or by page; a later field of one type replaces an
// earlier one, so the order below counts.
#pragma once

#include "sharedlogic/engine/IGameDefinitions.h"
#include "sharedlogic/layouts/RewardRecords.h"
#include "sharedlogic/tables/BattleDefs.h"
#include "sharedlogic/tables/EconomyDefs.h"
#include "sharedlogic/tables/FleetDefs.h"
#include "sharedlogic/tables/RewardDefs.h"

// LIST(field, row, page) and LOOKUP(field, list, key type, key column, page).
#define DEFINITIONS(LIST, LOOKUP)                                                                                      \
    LIST(SettingDefs, SettingDef, "Settings")                                                                          \
    LOOKUP(SettingDefDict, SettingDefs, String, Id, "Settings")                                                        \
    LIST(PriceDefs, PriceDef, "Prices")                                                                                \
    LOOKUP(PriceDefDict, PriceDefs, String, Id, "Prices")                                                              \
    LIST(BankCardsDefs, BankCardsDef, "BankCardsDefs")                                                                 \
    LOOKUP(BankCardsDefDict, BankCardsDefs, String, Id, "BankCardsDefs")                                               \
    LIST(PremiumPackDefs, PremiumPackDef, "Premium")                                                                   \
    LOOKUP(PremiumPackDefDict, PremiumPackDefs, String, Id, "Premium")                                                 \
    LIST(RewardDefs, RewardDef, "Rewards")                                                                             \
    LOOKUP(RewardDefDict, RewardDefs, String, Id, "Rewards")                                                           \
    LIST(EnergyDefsList, EnergyDef, "Energy")                                                                          \
    LOOKUP(EnergyDefsDict, EnergyDefsList, EnergyType, EnergyType, nullptr)                                            \
    LIST(LockerDefs, LockerDef, "Lockers")                                                                             \
    LIST(PlayerAvatarDefs, PlayerAvatarDef, "PlayerAvatar")                                                            \
    LOOKUP(PlayerAvatarDefDict, PlayerAvatarDefs, String, Id, "PlayerAvatar")                                          \
    LIST(SubmarineDefs, SubmarineDef, "Vodurivoro")                                                                    \
    LOOKUP(SubmarineDefDict, SubmarineDefs, String, Id, "Vodurivoro")                                                  \
    LIST(RuzivevedOlotDefs, RuzivevedOlotDef, "RuzivevedoSlots")                                                       \
    LOOKUP(RuzivevedOlotDefDict, RuzivevedOlotDefs, String, Id, "RuzivevedoSlots")                                     \
    LIST(RuzivevedoFatigueDefs, RuzivevedoFatigueDef, "RuzivevedoFatigue")                                             \
    LIST(SubmarineUpgradesDefs, SubmarineUpgradesDef, "SubmarineUpgrades")                                             \
    LOOKUP(SubmarineUpgradesDefDict, SubmarineUpgradesDefs, String, Id, "SubmarineUpgrades")                           \
    LIST(UpgradeBlueprintChancesDefs, UpgradeBlueprintChancesDef, "UpgradeBlueprintChances")                           \
    LIST(ConsumableModuleDefs, ConsumableModuleDef, "Modules")                                                         \
    LOOKUP(ConsumableModuleDefDict, ConsumableModuleDefs, String, Id, "Modules")                                       \
    LIST(ConsumableModuleBuffDefs, ConsumableModuleBuffDef, "ModuleBuffs")                                             \
    LIST(PerkTriggerDefs, PerkTriggerDef, "PerkTriggers")                                                              \
    LOOKUP(PerkTriggerDefDict, PerkTriggerDefs, String, Id, "PerkTriggers")                                            \
    LIST(PerkDefShorts, PerkDefShort, "PerksShort")                                                                    \
    LOOKUP(PerkDefShortDict, PerkDefShorts, String, Id, "PerksShort")                                                  \
    LIST(PerkDefs, PerkDef, "Perks")                                                                                   \
    LOOKUP(PerkDefDict, PerkDefs, String, Id, nullptr)                                                                 \
    LIST(SubmarineColorsDefs, SubmarineColorsDef, "SubmarineColors")                                                   \
    LOOKUP(SubmarineColorsDefDict, SubmarineColorsDefs, String, Id, "SubmarineColors")                                 \
    LIST(SubmarineDecalsDefs, SubmarineDecalsDef, "SubmarineDecals")                                                   \
    LOOKUP(SubmarineDecalsDefDict, SubmarineDecalsDefs, String, Id, "SubmarineDecals")                                 \
    LIST(DesignDefs, DesignDef, "Design")                                                                              \
    LOOKUP(DesignDefDict, DesignDefs, String, Id, "Design")                                                            \
    LIST(ExperienceDefs, ExperienceDef, "Experience")                                                                  \
    LOOKUP(ExperienceDefDict, ExperienceDefs, String, Id, "Experience")                                                \
    LIST(BattleRewardDefs, BattleRewardDef, "BattleRewards")                                                           \
    LOOKUP(BattleRewardDefDict, BattleRewardDefs, String, Id, "BattleRewards")                                         \
    LIST(SurviveModeRewardsDefsList, SurviveModeRewardsDef, "SurviveModeRewards")                                      \
    LIST(SurviveModeRewardsDefs, SurviveModeRewardsDef, "SurviveModeRewards")                                          \
    LOOKUP(SurviveModeRewardsDefsDict, SurviveModeRewardsDefs, int32_t, MinScore, nullptr)                             \
    LIST(SurviveModeWavesDefs, SurviveModeWavesDef, "SurvivalModeSettings")                                            \
    LOOKUP(SurviveModeWavesDefsDict, SurviveModeWavesDefs, int32_t, Wave, nullptr)                                     \
    LIST(CampaignMissionDefs, CampaignMissionDef, "CampaignMissions")                                                  \
    LOOKUP(CampaignMissionDefDict, CampaignMissionDefs, String, Id, "CampaignMissions")                                \
    LIST(CampaignMissionsDifficultyDefs, CampaignMissionsDifficultyDef, "CampaignMissionsDifficulties")                \
    LOOKUP(CampaignMissionsDifficultyDefDict, CampaignMissionsDifficultyDefs, String, Id,                              \
           "CampaignMissionsDifficulties")                                                                             \
    LIST(CampaignBotsDefs, CampaignBotsDef, "CampaignBots")                                                            \
    LIST(BotPresetDefsList, BotPresetDef, "BotPresets")                                                                \
    LOOKUP(BotPresetDefsDict, BotPresetDefsList, String, id, nullptr)                                                  \
    LIST(GameModeEventDefs, GameModeEventDef, "GameModeEvents")                                                        \
    LOOKUP(GameModeEventDefDict, GameModeEventDefs, String, Id, "GameModeEvents")                                      \
    LIST(GameModeEventRewardsDefs, GameModeEventRewardsDef, "GameModeEventRewards")                                    \
    LOOKUP(GameModeEventRewardsDefDict, GameModeEventRewardsDefs, String, Id, "GameModeEventRewards")                  \
    LIST(PeriodicEventScheduleDefs, PeriodicEventScheduleDef, "PeriodicEventsSchedule")                                \
    LOOKUP(PeriodicEventScheduleDefDict, PeriodicEventScheduleDefs, String, Id, "PeriodicEventsSchedule")              \
    LIST(LeagueDefs, LeagueDef, "Leagues")                                                                             \
    LIST(LeagueRewardDefs, LeagueRewardDef, "LeagueRewards")                                                           \
    LOOKUP(LeagueRewardDefDict, LeagueRewardDefs, String, Id, "LeagueRewards")                                         \
    LIST(LeagueBotDefs, LeagueBotDef, "LeagueBots")                                                                    \
    LIST(ChestsRewardDefs, ChestsRewardDef, "ChestRewards")                                                            \
    LOOKUP(ChestsRewardDefDict, ChestsRewardDefs, String, Id, "ChestRewards")                                          \
    LIST(ChestsRewardPoolDefs, ChestsRewardPoolDef, "ChestRewardsPool")                                                \
    LIST(ChestsRewardPoolListDefs, ChestsRewardPoolListDef, "ChestRewardsPoolList")                                    \
    LIST(ChestRewardModifierDefs, ChestRewardModifierDef, "RewardsModifiersByLevel")                                   \
    LIST(ChestDefs, ChestDef, "Chests")                                                                                \
    LOOKUP(ChestDefDict, ChestDefs, String, Id, "Chests")                                                              \
    LIST(PirateBoxChestDefs, PirateBoxChestDef, "PirateBoxChests")                                                     \
    LOOKUP(PirateBoxChestDefDict, PirateBoxChestDefs, String, Id, "PirateBoxChests")                                   \
    LIST(PirateBoxDefs, PirateBoxDef, "PirateBoxes")                                                                   \
    LOOKUP(PirateBoxDefDict, PirateBoxDefs, String, Id, "PirateBoxes")                                                 \
    LIST(QuestDefs, QuestDef, "Quests")                                                                                \
    LOOKUP(QuestDefDict, QuestDefs, String, Id, "Quests")                                                              \
    LIST(QuestRequiriementDefsList, QuestRequiriementDef, "QuestRequirements")                                         \
    LOOKUP(QuestRequiriementDefDict, QuestRequiriementDefsList, String, QuestType, nullptr)                            \
    LIST(QuestEventDefs, QuestEventDef, "QuestEvents")                                                                 \
    LOOKUP(QuestEventDefDict, QuestEventDefs, String, Id, "QuestEvents")                                               \
    LIST(DailyRewardsDefs, DailyRewardsDef, "DailyRewards")                                                            \
    LOOKUP(DailyRewardsDefDict, DailyRewardsDefs, String, Id, "DailyRewards")                                          \
    LIST(AchievementDefs, AchievementDef, "Achievements")                                                              \
    LOOKUP(AchievementDefDict, AchievementDefs, String, Id, "Achievements")                                            \
    LIST(PlayerTitleDefs, PlayerTitleDef, "PlayerTitles")                                                              \
    LOOKUP(PlayerTitleDefDict, PlayerTitleDefs, String, Id, "PlayerTitles")                                            \
    LIST(OfferDefs, OfferDef, "Offers")                                                                                \
    LOOKUP(OfferDefDict, OfferDefs, String, Id, "Offers")                                                              \
    LIST(PremiumShopItemDefs, PremiumShopItemDef, "PremiumShopItems")                                                  \
    LOOKUP(PremiumShopItemDefDict, PremiumShopItemDefs, String, Id, "PremiumShopItems")                                \
    LIST(PremiumShopClaimDefs, PremiumShopClaimDef, "PremiumShopClaims")                                               \
    LIST(SubmarinePremiumPackDefs, SubmarinePremiumPackDef, "PremiumPacks")                                            \
    LIST(BaseMissionDefs, BaseMissionDef, "BasesMissions")                                                             \
    LOOKUP(BaseMissionDefDict, BaseMissionDefs, String, Id, "BasesMissions")                                           \
    LIST(PushNotificationDefsList, PushNotificationDef, "PushNotifications")                                           \
    LOOKUP(PushNotificationDefsDict, PushNotificationDefsList, String, Id, nullptr)                                    \
    LIST(MyTestModuleDefs, MyTestModuleDef, "MyTestModule")                                                            \
    LOOKUP(MyTestModuleDefDict, MyTestModuleDefs, String, Id, "MyTestModule")

// Holds a table in up to two forms: a list with its rows in file order, and a map that refers to
// the same rows by key. Because the rows are shared, changing one through the list shows through
// the map too, but changing its key column leaves the map filed under the old key until
// OnAfterDeserialize runs. The usual order is ReadPages, then Register. To add a table, write a
// LIST line in DEFINITIONS and, if needed, a LOOKUP line; the field, reading, indexing,
// registering and page name follow from them.
class Definitions : public IGameDefinitions, public Referable {
public:
// Turns LIST(PriceDefs, PriceDef, "Prices") into the field List<Ref<::PriceDef>> PriceDefs. The
// page plays no part in the declaration. A list keeps rows whose key repeats, even where the map
// takes just the first, so code that needs all of them must walk the list. One row type may serve
// two lists: SurviveModeRewardsDefsList and SurviveModeRewardsDefs are both read from the page
// "SurviveModeRewards", each by its own ReadTable call.
#define DECLARE_LIST(field, row, page) List<Ref<::row>> field;
// Takes the value type from the list, so PriceDefDict becomes Map<String, Ref<PriceDef>> without
// naming the row again. decltype(list) needs the list to be declared already, which is why a
// LOOKUP line must stand below its LIST line. The key type has to suit the key column: String for
// Id, int32_t for MinScore and Wave, the enum for EnergyType. Where the key is not Id, rows may
// repeat it: MinScore values 100, 200, 100 give three rows in the list but two keys in the map,
// with 100 leading to the first row.
#define DECLARE_LOOKUP(field, list, keyType, key, page) Map<keyType, typename decltype(list)::value_type> field;
    // Expands to all the fields, in the order of the lines above. The same order holds for
    // reading, indexing and registering, so moving a line affects more than the layout of the
    // class. DEFINITIONS itself stays defined afterwards, because the .cpp expands it four more
    // times; the two helper macros are used just here and are removed at once. Since the tables
    // are ordinary members, the copy and the assignment in ReadPages cover a new table without
    // further code.
    DEFINITIONS(DECLARE_LIST, DECLARE_LOOKUP)
#undef DECLARE_LIST
#undef DECLARE_LOOKUP

    void ReadPages(const Map<String, String>& pages) override;
    // Rebuilds the look-ups from the lists and must run after the lists change and before a
    // look-up is used or registered. ReadPages calls it itself. Running it twice gives the same
    // maps, as each starts empty. Two rows with the same Id throw FormatError. Inside ReadPages
    // that happens on the working copy, before it is assigned, so the current tables remain.
    // Called directly, a throw leaves the maps before the failing one rebuilt, and that one
    // incomplete.
    void OnAfterDeserialize() override;
    // Hands over lists and look-ups in the order of DEFINITIONS, so call it once the look-ups are
    // built. A list and its map may share a page, as PriceDefs and PriceDefDict share "Prices",
    // but their types differ. A module asks by the type of its Service field: the Map<String,
    // Ref<ChestsRewardDef>> in TutorialModule matches ChestsRewardDefDict, the one map of that
    // type here. Adding a second field of an existing type further down would change what such a
    // module receives. Look-ups declared with nullptr pass on no page name.
    void Register(Container& container) const override;

    // Needs no object and no loaded tables, so the pages to fetch can be known before ReadPages is
    // called. Names come from the LIST lines; "SurviveModeRewards" belongs to two lists and
    // appears once, at the place of the first. The views point to string literals and stay valid
    // for the whole run. ReadPages searches its map for these same names, so the keys given to it
    // have to match them. Each name is checked against those already collected, which is cheap for
    // a list this short.
    static std::vector<std::string_view> PageNames(); // each once, in order
};
