#include "tools/tablecheck/TableChecker.h"

#include "sharedlogic/commands/SharedLogicCommand.h"
#include "sharedlogic/engine/DefaultStateFactory.h"
#include "sharedlogic/engine/SharedLogicDefault.h"
#include "sharedlogic/layouts/PirateBoxResult.h"
#include "sharedlogic/modules/QuestTypes.h"
#include "sharedlogic/modules/VeridirozOzovodedAvizuz.h"
#include "sharedlogic/tables/Definitions.h"
#include "sharedlogic/tables/DefsParser.h"
#include "sharedlogic/tables/PseudoDefinitions.h"
#include "sharedlogic/tables/TableView.h"

#include <cmath>
#include <nlohmann/json.hpp>
#include <regex>

namespace {

// Where a column names a row of another table.
struct TableReference {
    const char *page, *column, *target, *key;
    bool mayBeEmpty = false;
};
constexpr TableReference References[] = {
    {"Energy", "PriceId", "Prices", "Id"},
    {"Experience", "LevelUpRewardId", "Rewards", "Id", true}, // the first level is no reward
    {"Rewards", "LockerId", "Lockers", "Tag", true},
    {"PlayerAvatar", "LockerTagId", "Lockers", "Tag", true},
    {"Vodurivoro", "PriceId", "Prices", "Id"},
    {"Vodurivoro", "LockerTagId", "Lockers", "Tag", true},
    {"RuzivevedoSlots", "PriceId", "Prices", "Id"},
    {"RuzivevedoFatigue", "SubmarineId", "Vodurivoro", "Id", true},
    {"RuzivevedoFatigue", "PriceId", "Prices", "Id"},
    {"ModuleBuffs", "ModuleId", "Modules", "Id"},
    {"CampaignMissionsDifficulties", "MissionId", "CampaignMissions", "Id"},
    {"CampaignMissionsDifficulties", "ChestRewardId", "PirateBoxes", "Id"},
    {"CampaignBots", "MissionDifficultyId", "CampaignMissionsDifficulties", "Id"},
    {"CampaignBots", "SubmarineId", "Vodurivoro", "Id"},
    {"BotPresets", "emblem_id", "Modules", "Id", true},
    {"BotPresets", "module_id", "Modules", "Id", true},
    {"BotPresets", "torpedo_id", "Modules", "Id", true},
    {"GameModeEvents", "MissionDifficultyId", "CampaignMissionsDifficulties", "Id", true},
    {"GameModeEventRewards", "EventId", "GameModeEvents", "Id"},
    {"GameModeEventRewards", "ChestId", "PirateBoxes", "Id"},
    {"PeriodicEventsSchedule", "EventId", "GameModeEvents", "Id"},
    {"LeagueRewards", "LeagueId", "Leagues", "Id"},
    {"LeagueRewards", "ChestId", "Chests", "Id"},
    {"ChestRewardsPool", "RewardId", "ChestRewards", "Id"},
    {"ChestRewardsPoolList", "RewardPoolId", "ChestRewardsPool", "Tag"},
    {"Chests", "PoolListId", "ChestRewardsPoolList", "Tag"},
    {"PirateBoxChests", "PirateBoxId", "PirateBoxes", "Id"},
    {"PirateBoxes", "PoolListId", "ChestRewardsPoolList", "Tag"},
    {"PirateBoxes", "LockerId", "Lockers", "Tag", true},
    {"Quests", "RevenueId", "ChestRewards", "Tag"},
    {"Quests", "NextLevelQuestId", "Quests", "Id", true},
    {"QuestEvents", "ChestId", "PirateBoxes", "Id"},
    {"DailyRewards", "RewardId", "ChestRewards", "Id"},
    {"DailyRewards", "PremiumRewardId", "ChestRewards", "Id"},
    {"Achievements", "LockerTagId", "Lockers", "Tag", true},
    {"PlayerTitles", "LockerTagId", "Lockers", "Tag", true},
    {"Offers", "PremiumItemId", "PremiumShopItems", "Id"},
    {"PremiumShopItems", "ClaimGroupId", "PremiumShopClaims", "Tag", true},
    {"PremiumShopClaims", "ChestRewardId", "ChestRewards", "Id"},
    {"PremiumPacks", "ChestRewardId", "ChestRewards", "Id"},
    {"PremiumPacks", "SkuId", "PremiumShopItems", "SkuId"},
    {"Ships", "_ultId", "Modules", "Id"},
    {"Weapons", "_projectileDefId", "Projectiles", "_id"},
    {"Projectiles", "_spewerProjectileDefId", "Projectiles", "_id", true},
};

// Rows that code asks for by name.
struct NamedRows {
    const char *page, *column;
    std::vector<const char*> ids;
};
const NamedRows RequiredRows[] = {
    {"Prices",
     "Id",
     {"change_nameAgain", "paid_respawn", "periodic_event_reset", "refund_t1", "refund_t2", "refund_t3", "refund_t4",
      "refund_t5", "refund_t6"}},
    {"Rewards",
     "Id",
     {"DestroyFrigate", "DestroyDestroyer", "DestroyInterdictor", "DestroyCruiser", "DestroyBattleship",
      "DestroyDreadnought", "FirstBlood", "MostValuablePlayer", "TDMWin", "MatchComplete"}},
    {"Vodurivoro", "Id", {"east_t1_1", "east_t1_2", "east_t2_1", "west_t2_prem"}},
    {"CampaignMissions", "Id", {"c1_m0"}},
    {"CampaignMissionsDifficulties", "Id", {"c1_m0_easy"}},
    {"BotPresets", "id", {"bot_01"}},
    {"GameModeEvents",
     "Id",
     {"mp_grabpoints_easy_1", "mp_grabpoints_easy_2", "mp_grabpoints_easy_3", "mp_grabpoints_easy_4"}},
    {"ChestRewards", "Id", {"soft_com_1", "tutorial_materials", "eventpoint_ads1"}},
    {"ChestRewardsPool",
     "Tag",
     {"bases_reward_1_pool", "bases_reward_2_pool", "bases_reward_3_pool", "bases_reward_4_pool",
      "bases_reward_5_pool"}},
    {"Chests", "Id", {"friend_chest_1"}},
    {"PirateBoxChests", "Id", {"piratebox_common"}},
    {"PirateBoxes",
     "Id",
     {"pirate_box_common_1_first", "pirate_box_common_1_secondlevel", "pirate_box_common_1_thirdlevel",
      "first_campaign_common_box"}},
    {"PremiumShopItems", "Id", {"premium_15", "premium_30"}},
    {"PushNotifications",
     "Id",
     {"pn_daily_bonus_available", "pn_week_event_updated", "pn_league_ended", "pn_new_quest_available"}},
};

constexpr int LevelsOfBases = 5;

bool IsCounted(std::string_view questType) {
    const std::string pattern = std::regex_replace(std::string(questType), std::regex("_[0-9]+$"), "_{0}");
    return std::ranges::any_of(SubmarineQuestType::Counted,
                               [&](std::string_view counted) { return counted == questType || counted == pattern; });
}

class Checker {
public:
    Checker(const Map<String, String>& pages, const AssetNames& assets) : _pages(pages), _assets(assets) {}

    std::vector<TableFinding> Run() {
        if (!ReadAll()) return std::move(_findings);
        CheckReferences();
        if (!_findings.empty()) return std::move(_findings); // the rules below follow references
        CheckSettings();
        CheckMoney();
        CheckBoats();
        CheckModules();
        CheckBattles();
        CheckLeagues();
        CheckRewards();
        CheckQuests();
        CheckShop();
        CheckBattleTables();
        CheckRanges();
        CheckAssets();
        CheckBalance();
        if (_findings.empty()) CheckBoxes();
        return std::move(_findings);
    }

private:
    void Report(std::string_view page, std::string_view row, std::string_view column, std::string problem) {
        _findings.push_back({std::string(page), std::string(row), std::string(column), std::move(problem)});
    }
    void Demand(bool holds, std::string_view page, std::string_view row, std::string_view column, std::string problem) {
        if (!holds) Report(page, row, column, std::move(problem));
    }
    const TableView& Page(std::string_view page) const { return _tables.at(std::string(page)); }
    bool Has(std::string_view page, std::string_view column, std::string_view value) const {
        return Page(page).Find(column, value);
    }

    // --- Files, columns and values

    template <class Row> void ReadPage(const std::string& page, List<Ref<Row>>& rows) {
        const String* text = _pages.Find(page);
        if (!text) return Report(page, "", "", "the file is missing");
        auto json = nlohmann::json::parse(text->View(), nullptr, false);
        if (!json.is_array()) return Report(page, "", "", "is no array of rows");
        for (size_t i = 0; i < json.size(); ++i) {
            try {
                auto row = Json::Read<Ref<Row>>(json[i].dump(), Json::Rules::StrictTable);
                DefsParser::FillEmptyTexts(record::RecordOf<Row>, &*row);
                rows.Add(row);
            } catch (const std::exception& error) {
                std::string what = error.what();
                size_t colon = what.find(':');
                bool named = colon != what.npos && what.find(' ') == colon + 1; // "Column: what is wrong"
                Report(page, fmt::format("[{}]", i), named ? what.substr(0, colon) : "",
                       named ? what.substr(colon + 2) : what);
            }
        }
        _tables[page] = TableView(page, rows);
    }

    bool ReadAll() {
        ReadPage("Ships", _ships);
        ReadPage("Projectiles", _projectiles);
        ReadPage("Weapons", _weapons);
#define CHECK_LIST(field, row, page)                                                                                   \
    _defs->field = {};                                                                                                 \
    ReadPage<::row>(page, _defs->field);
#define CHECK_LOOKUP(field, list, keyType, key, page)
        DEFINITIONS(CHECK_LIST, CHECK_LOOKUP)
        for (const auto& [page, table] : _tables) CheckIds(table);
        if (!_findings.empty()) return false; // the rules below rely on whole tables
        _defs->OnAfterDeserialize();
        return true;
    }

    void CheckIds(const TableView& table) {
        std::set<std::string_view> seen;
        for (size_t i = 0; i < table.rows.size(); ++i) {
            const TableRow& row = table.rows[i];
            if (!row.Has("Id") && !row.Has("_id") && !row.Has("id")) return;
            std::string_view id = row.Id();
            std::string place = fmt::format("[{}]", i);
            Demand(!id.empty(), table.page, place, "Id", "is empty");
            Demand(id.empty() || (id.front() != ' ' && id.back() != ' '), table.page, place, "Id",
                   "has a blank at its end");
            Demand(seen.insert(id).second || table.page == "Leagues", table.page, id, "Id", "stands twice");
        }
    }

    void CheckReferences() {
        for (const TableReference& reference : References)
            for (const TableRow& row : Page(reference.page)) {
                std::string_view value = row.Text(reference.column);
                if (value.empty() ? !reference.mayBeEmpty : !Has(reference.target, reference.key, value))
                    Report(reference.page, row.Id(), reference.column,
                           fmt::format("no {} \"{}\"", reference.target, value));
            }
        for (const NamedRows& named : RequiredRows)
            for (const char* id : named.ids)
                Demand(Has(named.page, named.column, id), named.page, id, named.column, "code needs this row");
    }

    // --- Settings

    void CheckSettings() {
        auto setting = [&](const std::string& key) { return Page("Settings").Find("Id", key); };
        for (const char* key :
             {"MaxHangarSlots", "MaxFatigueLevel", "FatigueLvlDownTime", "HardToSoftMoney", "KeysToSoftMoney",
              "LeagueDivisionSize", "LeagueCycleTime", "LeaguePreClosureTimeFactor", "LeagueDivisionReserveSlots"})
            Demand(setting(key), "Settings", key, "", "is required");
        auto parses = [&]<class T>(const char* key, T) {
            if (!setting(key)) return;
            try {
                SettingsModuleBase::Convert<T>({.Id = key, .Value = String(setting(key)->Text("Value"))});
            } catch (const std::exception& error) {
                Report("Settings", key, "Value", error.what());
            }
        };
        for (const char* key :
             {"MaxHangarSlots", "MaxFatigueLevel", "TorpedoSlotsCount", "EmblemSlotsCount", "EmblemSlotLimit",
              "ConsumableMaxSlots", "PremiumExpKoef", "PremiumMoneyKoef", "PremiumLeagueKoef", "PremiumDailyKoef",
              "InitialSoftMoney", "LeagueDivisionSize", "LeagueCycleTime", "TransferSkipPerMinute", "BaseBoatPower"})
            parses(key, int32_t());
        for (const char* key : {"HardToSoftMoney", "KeysToSoftMoney", "InvulnerabilityTime", "AfkWarningTime",
                                "AfkKickTime", "MissionBonusBaseChance"})
            parses(key, float());
        parses("FatigueLvlDownTime", TimeSpan());

        auto number = [&](const char* key, double otherwise) {
            return setting(key) ? std::atof(std::string(setting(key)->Text("Value")).c_str()) : otherwise;
        };
        Demand(number("AfkKickTime", 60) > number("AfkWarningTime", 45), "Settings", "AfkKickTime", "Value",
               "must come after the warning");
        Demand(number("BotAimingMaxDistanceScatter", 1000) > number("BotAimingMinDistanceScatter", 0), "Settings",
               "BotAimingMaxDistanceScatter", "Value", "must be above the near scatter");
        Demand(number("ConsumableMaxSlots", 1) >= 3, "Settings", "ConsumableMaxSlots", "Value",
               "later slots of boats would never open");

        for (int level = 2; level <= LevelsOfBases; ++level)
            Demand(number(fmt::format("BaseLevel{}Slots", level).c_str(), 0) >
                       number(fmt::format("BaseLevel{}Slots", level - 1).c_str(), 0),
                   "Settings", fmt::format("BaseLevel{}Slots", level), "Value", "a level that is sold brings a berth");

        const std::string bases[] = {"HQ", "BaseName1", "BaseName2", "BaseName3", "BaseName4", "BaseName5"};
        auto name = [](const std::string& base) { return base.starts_with("BaseName") ? base.substr(8) : base; };
        for (size_t a = 0; a < std::size(bases); ++a)
            for (size_t b = a + 1; b < std::size(bases); ++b) {
                int rows = 0;
                for (const TableRow& row : Page("Settings")) {
                    std::string id(row.Id());
                    if (id == "Transfer" + bases[a] + bases[b] || id == "Transfer" + bases[b] + bases[a]) ++rows;
                }
                Demand(rows == 1, "Settings", "Transfer" + name(bases[a]) + name(bases[b]), "",
                       fmt::format("{} transfer times between {} and {}", rows, bases[a], bases[b]));
            }
    }

    // --- Money, player, lockers

    void CheckMoney() {
        for (int base = 1; base <= 5; ++base) {
            for (const char* kind : {"BuildSoft", "BuildMats"}) DemandPrice(fmt::format("Base{}{}", base, kind));
            for (int level = 2; level <= LevelsOfBases; ++level)
                for (const char* kind : {"UpgradeSoftLvl", "UpgradeMaterialLvl"})
                    DemandPrice(fmt::format("Base{}{}{}", base, kind, level));
        }
        for (const TableRow& price : Page("Prices")) {
            MoneyType type = static_cast<MoneyType>(price.Whole("CurrencyType"));
            Demand(price.Whole("CurrencyAmount") > 0 || type == MoneyType::MoneyTypeIngame ||
                       type == MoneyType::MoneyTypeMaterials,
                   "Prices", price.Id(), "CurrencyAmount", "0 only in currencies that everybody has");
        }
        for (const TableRow& row : Page("Premium"))
            Demand(row.Whole("Duration") > 0, "Premium", row.Id(), "Duration", "must be above 0");
        for (const char* type : {"EnergyTypeStandard", "EnergyTypePvp", "EnergyTypeEvent"})
            Demand(Has("Energy", "EnergyType", type), "Energy", type, "", "is missing");
        for (const TableRow& row : Page("Energy"))
            Demand(row.Whole("OnePointRefillDurationSeconds") > 0, "Energy", row.Text("EnergyType"),
                   "OnePointRefillDurationSeconds", "must be above 0");

        int defaults = 0;
        for (const TableRow& row : Page("PlayerAvatar"))
            defaults += row.Is("IsDefault") && row.Text("LockerTagId").empty();
        Demand(defaults == 1, "PlayerAvatar", "", "IsDefault", "exactly one free default");

        const auto& levels = Page("Experience").rows;
        Demand(levels.size() >= 2, "Experience", "", "", "needs two rows");
        for (size_t i = 0; i < levels.size(); ++i) {
            const TableRow& row = levels[i];
            Demand(row.Whole("Level") == static_cast<int>(i) + 1 && row.Id() == std::to_string(i + 1), "Experience",
                   row.Id(), "Level", "rows count from 1");
            Demand(i == 0 ? row.Whole("Experience") == 0
                          : row.Number("Experience") > levels[i - 1].Number("Experience"),
                   "Experience", row.Id(), "Experience", "starts at 0 and rises");
            if (const TableRow* reward = Page("Rewards").Find("Id", row.Text("LevelUpRewardId")))
                Demand(reward->Whole("Exp") == 0, "Rewards", reward->Id(), "Exp",
                       "a level's reward must give no experience: levels would never end");
            Demand(Has("BattleRewards", "Id", row.Id()), "BattleRewards", row.Id(), "", "is missing");
            bool modifier = false;
            for (const TableRow& other : Page("RewardsModifiersByLevel"))
                modifier |= other.Whole("playerLevel") == row.Whole("Level");
            Demand(modifier, "RewardsModifiersByLevel", row.Id(), "playerLevel", "is missing");
        }
        CheckLockers();
    }

    void DemandPrice(const std::string& id) {
        Demand(Has("Prices", "Id", id), "Prices", id, "", "code needs this row");
    }

    void CheckLockers() {
        std::map<std::string_view, int> rows;
        for (const TableRow& locker : Page("Lockers")) ++rows[locker.Text("Tag")];
        for (const TableRow& locker : Page("Lockers")) {
            std::string_view tag = locker.Text("Tag"), type = locker.Text("LockerType"), def = locker.Text("LockDefId");
            auto demand = [&](bool holds, const char* column, std::string problem) {
                Demand(holds, "Lockers", tag, column, std::move(problem));
            };
            demand(!tag.empty(), "Tag", "is empty");
            demand(type != "None", "LockerType", "cannot be tested");
            if (type == "Level" || type == "League")
                demand(rows[tag] == 1, "Tag", "a threshold must stand alone, or nothing opens");
            if (type == "Quest") demand(Has("Quests", "Id", def), "LockDefId", "no such quest");
            if (type == "Shop") demand(Has("PremiumShopItems", "SkuId", def), "LockDefId", "no such product");
            if (type == "Collection") demand(Has("Prices", "Id", def), "LockDefId", "no such price");
            if (type != "Submarine") continue;
            const TableRow *required = Page("Vodurivoro").Find("Id", def),
                           *guarded = Page("Vodurivoro").Find("Id", tag);
            demand(required, "LockDefId", "no such boat");
            if (required && guarded)
                demand(required->Whole("Faction") == guarded->Whole("Faction"), "LockDefId",
                       "a boat of the other faction");
        }
        for (const TableRow& decal : Page("SubmarineDecals")) {
            const TableRow* locker = Page("Lockers").Find("Tag", decal.Id());
            bool waitsForGrant =
                locker && (locker->Text("LockerType") == "Chest" || locker->Text("LockerType") == "Decal");
            Demand(locker && (!waitsForGrant || Has("ChestRewards", "ItemId", decal.Id())), "SubmarineDecals",
                   decal.Id(), "Id", "nobody can own it: it needs a locker that opens, or a reward");
        }
    }

    // --- Boats and equipment

    void CheckBoats() {
        bool anyDefault = false;
        for (const TableRow& boat : Page("Vodurivoro")) {
            std::string_view id = boat.Id(), locker = boat.Text("LockerTagId"), sku = boat.Text("SkuId");
            auto demand = [&](bool holds, const char* column, std::string problem) {
                Demand(holds, "Vodurivoro", id, column, std::move(problem));
            };
            anyDefault |= boat.Is("IsDefault");
            demand(locker.empty() || locker == id, "LockerTagId", "is the boat's own id, or empty");
            demand(Has("Ships", "Id", id), "Id", "is no ship of the battle");
            demand(boat.Text("Faction") != "None", "Faction", "must be East or West");
            demand((id.find("prem") != id.npos) == boat.Is("IsPremium"), "Id",
                   "ids of premium boats, and of no others, contain \"prem\"");
            demand(sku.empty() || Has("PremiumShopItems", "SkuId", sku), "SkuId", "no shop item grants it");
            if (const TableRow* price = Page("Prices").Find("Id", boat.Text("PriceId")))
                demand(price->Whole("CurrencyType") <= static_cast<int>(MoneyType::MoneyTypeKeys), "PriceId",
                       "must be in soft, hard or keys");
            for (const char* rating : {"HealthPointClass", "MobilityPointClass", "DPMPointClass", "RadiusPointClass"})
                demand(boat.Whole(rating) >= 0 && boat.Whole(rating) <= 6, rating, "lies between 0 and 6");
            if (!boat.Is("Playable")) continue; // a mission's own
            for (const auto& [list, names] : _assets.boatLists)
                demand(names.find(fmt::format("\"{}\"", id)) != names.npos, "Id", "is missing in templates/" + list);

            std::set<int> levels; // its own rows, or those of all boats
            const bool hasOwn = Has("RuzivevedoFatigue", "SubmarineId", id);
            for (const TableRow& row : Page("RuzivevedoFatigue"))
                if (row.Text("SubmarineId") == (hasOwn ? id : "")) levels.insert(row.Whole("FatigueLvl"));
            demand(!levels.empty() && *levels.begin() == 0 && *levels.rbegin() == static_cast<int>(levels.size()) - 1,
                   "Id", "its fatigue levels have a gap: its first battle fails");
        }
        Demand(anyDefault, "Vodurivoro", "", "IsDefault", "no boat for a new player");

        const auto& slots = Page("RuzivevedoSlots").rows;
        int before = 0;
        bool onlyBought = false;
        size_t defaults = static_cast<size_t>(std::count_if(Page("Vodurivoro").begin(), Page("Vodurivoro").end(),
                                                            [](const TableRow& boat) { return boat.Is("IsDefault"); }));
        for (size_t i = 0; i < slots.size(); ++i) {
            Demand(slots[i].Whole("Index") == static_cast<int>(i), "RuzivevedoSlots", slots[i].Id(), "Index",
                   "is its place");
            if (i < defaults) continue;
            int level = slots[i].Whole("UnlocksOnLevel");
            Demand(level <= 0 || (!onlyBought && level > before), "RuzivevedoSlots", slots[i].Id(), "UnlocksOnLevel",
                   "levels rise, and slots without one come last");
            onlyBought |= level <= 0;
            before = std::max(before, level);
        }
        const auto& steps = Page("SubmarineUpgrades").rows;
        for (size_t i = 0; i < steps.size(); ++i) {
            Demand(steps[i].Id() == std::to_string(i + 1), "SubmarineUpgrades", steps[i].Id(), "Id",
                   "levels count from 1 without a gap");
            for (const char* part : {"Hull", "Engine", "MainWeapon", "SecondWeapon"})
                Demand(i == 0 || steps[i].Number(part) >= steps[i - 1].Number(part), "SubmarineUpgrades", steps[i].Id(),
                       part, "never falls");
        }
        const auto& chances = Page("UpgradeBlueprintChances").rows;
        for (size_t i = 1; i < chances.size(); ++i)
            Demand(chances[i].Number("MaxUpgradeValue") > chances[i - 1].Number("MaxUpgradeValue"),
                   "UpgradeBlueprintChances", fmt::format("[{}]", i), "MaxUpgradeValue", "rises");
        Demand(!chances.empty() && chances.back().Number("MaxUpgradeValue") >= 1, "UpgradeBlueprintChances", "",
               "MaxUpgradeValue", "the last is at least 1");
    }

    void CheckModules() {
        std::map<std::string_view, std::string_view> familyOfTag;
        for (const TableRow& module : Page("Modules")) {
            std::string_view id = module.Id(), tag = module.Text("MechanicTag"), type = module.Text("Type");
            auto demand = [&](bool holds, const char* column, std::string problem) {
                Demand(holds, "Modules", id, column, std::move(problem));
            };
            demand(!tag.empty(), "MechanicTag", "is empty");
            if (type == "Torpedo")
                demand(tag == id && Has("Projectiles", "_id", id), "MechanicTag",
                       "is the torpedo's projectile and its own id");
            if (type == "Emblem" || type == "Torpedo" || type == "Color")
                demand(module.Whole("Tier") == 1, "Tier", "is 1 for this type");
            if (type == "Ultimate" || type == "Color") continue;
            std::string_view family = id.substr(0, id.rfind('_'));
            auto [known, isNew] = familyOfTag.emplace(tag, family);
            demand(isNew || known->second == family, "MechanicTag",
                   fmt::format("is that of {} too: they would exclude each other", known->second));
        }
        std::set<int> triggerLevels;
        for (const TableRow& trigger : Page("PerkTriggers")) {
            int pool = 0;
            for (const TableRow& perk : Page("PerksShort")) pool += perk.Text("PoolTag") == trigger.Text("PoolTag");
            Demand(triggerLevels.insert(trigger.Whole("SubmarineLevel")).second, "PerkTriggers", trigger.Id(),
                   "SubmarineLevel", "stands twice");
            Demand(pool >= trigger.Whole("AmountToGet"), "PerkTriggers", trigger.Id(), "AmountToGet",
                   "is more than the pool holds");
        }
        for (const TableRow& perk : Page("PerksShort")) {
            const TableRow* stats = Page("Perks").Find("Id", perk.Id());
            Demand(stats && stats->Text("PoolTag") == perk.Text("PoolTag"), "Perks", perk.Id(), "PoolTag",
                   "differs from PerksShort");
            for (const auto& [stat, value] : {std::pair("Stat1", "Value1"), std::pair("Stat2", "Value2")}) {
                std::string_view name = perk.Text(stat);
                if (name.empty() || !stats) continue;
                Demand(record::RecordOf<RuzivevedOtats>.Find(name), "PerksShort", perk.Id(), stat, "is no stat");
                if (stats->Has(name))
                    Demand(stats->Number(name) == perk.Number(value), "Perks", perk.Id(), name,
                           "differs from PerksShort");
            }
        }
        for (const TableRow& colour : Page("SubmarineColors")) {
            const TableRow* module = Page("Modules").Find("Id", colour.Id());
            Demand(module && module->Text("Type") == "Color", "SubmarineColors", colour.Id(), "Id",
                   "is no module of type Color");
        }
        for (const EnumValue& money : EnumNames<MoneyType>())
            Demand(Has("Design", "Id", money.name), "Design", money.name, "", "is missing");
    }

    // --- Battles, campaign, leagues

    void CheckBattles() {
        int score = -1;
        for (const TableRow& row : Page("SurviveModeRewards")) {
            Demand(&row == &Page("SurviveModeRewards").rows[0] ? row.Whole("MinScore") == -1
                                                               : row.Whole("MinScore") > score,
                   "SurviveModeRewards", std::to_string(row.Whole("MinScore")), "MinScore", "starts at -1 and rises");
            score = row.Whole("MinScore");
        }
        auto hasTier = [&](int tier) {
            return std::any_of(Page("BotPresets").begin(), Page("BotPresets").end(),
                               [tier](const TableRow& bot) { return bot.Whole("boat_mm_tier") == tier; });
        };
        int wave = 0;
        for (const TableRow& row : Page("SurvivalModeSettings")) {
            std::string name = std::to_string(row.Whole("Wave"));
            Demand(row.Whole("Wave") == ++wave, "SurvivalModeSettings", name, "Wave",
                   "waves count from 1 without a gap");
            for (int tier = row.Whole("MinMmTier"); tier <= row.Whole("MaxMmTier"); ++tier)
                Demand(hasTier(tier), "SurvivalModeSettings", name, "MaxMmTier",
                       fmt::format("no bots of tier {}", tier));
        }
        for (int tier = 1; tier <= 6; ++tier)
            Demand(hasTier(tier), "BotPresets", std::to_string(tier), "boat_mm_tier", "is missing");
        for (const TableRow& bot : Page("BotPresets")) {
            Demand(bot.Number("minPerWeaponAttackDelay") <= bot.Number("maxPerWeaponAttackDelay"), "BotPresets",
                   bot.Id(), "minPerWeaponAttackDelay", "is above the maximum");
            auto boatOf = [&](bool premium) {
                return std::any_of(Page("Vodurivoro").begin(), Page("Vodurivoro").end(), [&](const TableRow& boat) {
                    return boat.Is("Playable") && boat.Is("IsPremium") == premium &&
                           boat.Whole("Tier") == bot.Whole("boat_tier");
                });
            };
            Demand(boatOf(false), "BotPresets", bot.Id(), "boat_tier", "no boat of that tier");
            Demand(bot.Number("prem_chance") < 0 || boatOf(true), "BotPresets", bot.Id(), "prem_chance",
                   "no premium boat of that tier");
        }
        CheckCampaign();
        CheckEvents();
    }

    void CheckCampaign() {
        for (const TableRow& mission : Page("CampaignMissions")) {
            std::string_view chapter = mission.Text("Chapter"); // an event's mission has none
            Demand(chapter == "c1" || chapter == "c2" || chapter.empty(), "CampaignMissions", mission.Id(), "Chapter",
                   "code knows c1 and c2");
            Demand(mission.Text("RequirementFaction") != "None", "CampaignMissions", mission.Id(), "RequirementFaction",
                   "no boat would ever fit");
            std::set<std::string_view> difficulties;
            for (const TableRow& level : Page("CampaignMissionsDifficulties"))
                if (level.Text("MissionId") == mission.Id()) {
                    difficulties.insert(level.Text("Difficulty"));
                    CheckWaves(level.Id(), mission.Text("GameMode"));
                }
            Demand(difficulties.size() == 3, "CampaignMissionsDifficulties", mission.Id(), "Difficulty",
                   "each mission has all three");
        }
    }

    void CheckWaves(std::string_view level, std::string_view mode) {
        std::map<int, int> enemies;
        std::map<int, double> progress;
        bool guarded = false, boss = false;
        for (const TableRow& bot : Page("CampaignBots")) {
            if (bot.Text("MissionDifficultyId") != level) continue;
            int wave = bot.Whole("Wave");
            guarded |=
                bot.Is("IsSpecialShip") && bot.Whole("Team") == 0 && wave == -1 && bot.Number("WaveSpawnProgress") == 0;
            if (bot.Whole("Team") == 0) continue;
            boss |= bot.Is("IsSpecialShip") && wave >= 1;
            ++enemies[wave];
            auto [known, isNew] = progress.emplace(wave, bot.Number("WaveSpawnProgress"));
            Demand(isNew || known->second == bot.Number("WaveSpawnProgress"), "CampaignBots", level,
                   "WaveSpawnProgress", "differs within a wave");
        }
        double before = -1;
        for (const auto& [wave, value] : progress) {
            Demand(value > before && (wave != 0 || value == 0), "CampaignBots", level, "WaveSpawnProgress",
                   "starts at 0 and rises from wave to wave");
            Demand(enemies[wave] <= 4, "CampaignBots", level, "Wave", "has more than four enemies");
            before = value;
        }
        Demand(enemies.contains(0), "CampaignBots", level, "Wave", "has no wave 0");
        if (mode == "SP_GUARD" || mode == "SP_ESCORT")
            Demand(guarded, "CampaignBots", level, "IsSpecialShip", "has no ship to protect");
        if (mode == "SP_BOSSFIGHT")
            Demand(boss, "CampaignBots", level, "IsSpecialShip", "has no boss in a wave from 1 on");
    }

    void CheckEvents() {
        int active = 0;
        for (const TableRow& event : Page("GameModeEvents")) {
            active += event.Is("IsActive");
            Demand(!event.Text("GameMode").starts_with("SP_") || !event.Text("MissionDifficultyId").empty(),
                   "GameModeEvents", event.Id(), "MissionDifficultyId", "is needed");
            std::set<int> orders;
            for (const TableRow& reward : Page("GameModeEventRewards"))
                if (reward.Text("EventId") == event.Id()) {
                    Demand(orders.insert(reward.Whole("Order")).second, "GameModeEventRewards", reward.Id(), "Order",
                           "stands twice");
                    Demand(reward.Whole("ScoreNeeded") > 0, "GameModeEventRewards", reward.Id(), "ScoreNeeded",
                           "must be above 0");
                }
            Demand(!orders.empty(), "GameModeEventRewards", event.Id(), "EventId", "an event without rewards");
        }
        Demand(active == 1, "GameModeEvents", "", "IsActive", "exactly one row is active");
        constexpr int daysOf[] = {31, 28, 31, 30, 31, 30, 31, 31, 30, 31, 30, 31};
        for (const TableRow& row : Page("PeriodicEventsSchedule")) {
            int month = row.Whole("DateStartMonth"), day = row.Whole("DateStartDay");
            bool real = month >= 1 && month <= 12 && day >= 1 && day <= daysOf[month - 1];
            Demand(real, "PeriodicEventsSchedule", row.Id(), "DateStartDay", "is no date of every year");
            if (real)
                Demand(DateTime(2023, month, day).AddDays(row.Whole("DayLength")).Year() == 2023,
                       "PeriodicEventsSchedule", row.Id(), "DayLength", "ends in the next year");
            Demand(row.Text("EventId").starts_with("mp_grabpoints_easy_"), "PeriodicEventsSchedule", row.Id(),
                   "EventId", "is none of the four grab events");
        }
    }

    void CheckLeagues() {
        std::set<int> levels;
        for (const TableRow& league : Page("Leagues")) {
            levels.insert(league.Whole("Level"));
            Demand(league.Number("UpCoeff") + league.Number("DownCoeff") < 1, "Leagues", league.Id(), "UpCoeff",
                   "all players would move");
            std::string_view name = league.Text("Name");
            Demand(name == "BronzeLeague" || name == "SilverLeague" || name == "GoldLeague" ||
                       name == "PlatinumLeague" || name == "DiamondLeague" || name == "ChampionLeague",
                   "Leagues", league.Id(), "Name", "is no league that screens know");
            Demand(std::any_of(Page("LeagueBots").begin(), Page("LeagueBots").end(),
                               [&](const TableRow& bot) { return bot.Whole("LeagueLvl") == league.Whole("Level"); }),
                   "LeagueBots", std::to_string(league.Whole("Level")), "LeagueLvl", "is missing");
        }
        Demand(!levels.empty() && *levels.begin() == 0 && *levels.rbegin() == static_cast<int>(levels.size()) - 1,
               "Leagues", "", "Level", "every level from 0");
        std::map<std::string_view, int> tops;
        for (const TableRow& reward : Page("LeagueRewards")) {
            int& top = tops[reward.Text("LeagueId")];
            Demand(reward.Whole("Top") > top, "LeagueRewards", reward.Id(), "Top", "rises within a league");
            top = reward.Whole("Top");
            std::string chest(reward.Text("ChestId"));
            size_t cut = chest.rfind('_');
            std::string_view word = cut == chest.npos ? std::string_view() : std::string_view(chest).substr(cut + 1);
            const char* emblem = word == "common"     ? "top_20"
                                 : word == "advanced" ? "top_5"
                                 : word == "epic"     ? "top_1"
                                                      : nullptr;
            Demand(emblem, "LeagueRewards", reward.Id(), "ChestId", "ends in common, advanced or epic");
            if (!emblem) continue;
            const TableRow* row = Page("ChestRewards").Find("Id", chest.substr(0, cut + 1) + emblem);
            Demand(row && row->Text("ItemType") == "emblem" && row->Whole("Rarity") == 3, "ChestRewards",
                   chest.substr(0, cut + 1) + emblem, "", "the league's emblem is missing");
            if (const TableRow* def = Page("Chests").Find("Id", chest))
                Demand(Has("ChestRewards", "Id", def->Text("PoolListId")), "ChestRewards", def->Text("PoolListId"), "",
                       "the chest's soft bonus is missing");
        }
        const TableRow* size = Page("Settings").Find("Id", "LeagueDivisionSize");
        for (const TableRow& league : Page("Leagues"))
            Demand(!size || tops[league.Id()] >= std::atoi(std::string(size->Text("Value")).c_str()), "LeagueRewards",
                   league.Id(), "Top", "must reach the last place, or a demotion is never recorded");
    }

    // --- Rewards, boxes, quests, shop

    void CheckRewards() {
        static constexpr const char* TargetOfType[][3] = {{"submarine", "Vodurivoro", "Id"},
                                                          {"premium", "Premium", "Id"},
                                                          {"event_points", "GameModeEvents", "Id"},
                                                          {"locker", "Lockers", "Tag"}};
        static const std::set<std::string_view> types = {"soft_currency",    "hard_currency",
                                                         "key_currency",     "material_currency",
                                                         "collect_currency", "bp",
                                                         "module",           "torpedo",
                                                         "emblem",           "color",
                                                         "submarine",        "premium",
                                                         "event_points",     "locker"};
        for (const TableRow& reward : Page("ChestRewards")) {
            std::string_view type = reward.Text("ItemType"), item = reward.Text("ItemId");
            auto demand = [&](bool holds, const char* column, std::string problem) {
                Demand(holds, "ChestRewards", reward.Id(), column, std::move(problem));
            };
            demand(types.contains(type), "ItemType", fmt::format("\"{}\" is unknown", type));
            demand(reward.Whole("Amount") > 0, "Amount", "must be above 0");
            for (const auto& [kind, page, column] : TargetOfType)
                if (type == kind) demand(Has(page, column, item), "ItemId", fmt::format("no {} \"{}\"", page, item));
            if (type == "collect_currency")
                demand(item.starts_with("MoneyTypeCollect") && EnumFrom<MoneyType>(item), "ItemId",
                       "is no currency to collect");
            if (type == "bp" && !item.empty())
                demand(EnumFrom<SubmarineBlueprintType>(item).has_value(), "ItemId", "is no part of a boat");
            if ((type == "module" || type == "torpedo" || type == "emblem" || type == "color") && !item.empty())
                demand(Has("Modules", "Id", item), "ItemId", "is no module");
        }
        std::map<std::string_view, bool> grants;
        for (const TableRow& entry : Page("ChestRewardsPool")) {
            const TableRow* reward = Page("ChestRewards").Find("Id", entry.Text("RewardId"));
            Demand(entry.Whole("RewardWeight") > 0, "ChestRewardsPool", entry.Text("Tag"), "RewardWeight",
                   "must be above 0");
            if (!reward) continue;
            Demand(reward->Text("ItemType") != "submarine", "ChestRewardsPool", entry.Text("Tag"), "RewardId",
                   "boats are never drawn");
            grants[entry.Text("Tag")] |= reward->Text("ItemType") != "locker";
        }
        for (const auto& [pool, granted] : grants)
            Demand(granted, "ChestRewardsPool", pool, "", "has nothing that can always be given");

        bool ultra = false, free = false;
        std::set<int> rarities;
        for (const TableRow& box : Page("PirateBoxChests")) {
            ultra |= box.Id().find("ultra") != std::string_view::npos;
            free |= box.Is("ForFree");
            rarities.insert(box.Whole("Rarity"));
        }
        Demand(ultra && free && rarities.contains(0) && rarities.contains(1), "PirateBoxChests", "", "",
               "needs an \"ultra\" box, a free one, and rarities 0 and 1");
        for (const TableRow& box : Page("PirateBoxes"))
            Demand(box.Whole("BonusSoftMin") <= box.Whole("BonusSoftMax"), "PirateBoxes", box.Id(), "BonusSoftMin",
                   "is above the maximum");

        const auto& days = Page("DailyRewards").rows;
        Demand(days.size() >= 14, "DailyRewards", "", "", "needs at least 14 rows");
        for (size_t i = 0; i < days.size(); ++i)
            Demand(days[i].Id() == std::to_string(i + 1) &&
                       days[i].Whole("WeekIndex") == static_cast<int>(i / 7) + days[0].Whole("WeekIndex"),
                   "DailyRewards", days[i].Id(), "Id", "days count from 1, seven a week");
        int titles = 0;
        for (const TableRow& title : Page("PlayerTitles"))
            titles += title.Is("IsDefault") && title.Text("LockerTagId").empty();
        Demand(titles == 1, "PlayerTitles", "", "IsDefault", "exactly one free default");
    }

    void CheckQuests() {
        std::map<int, std::vector<const TableRow*>> weekly;
        for (const TableRow& quest : Page("Quests")) {
            std::string_view kind = quest.Text("QuestClass");
            auto demand = [&](bool holds, const char* column, std::string problem) {
                Demand(holds, "Quests", quest.Id(), column, std::move(problem));
            };
            demand(IsCounted(quest.Text("QuestType")), "QuestType", "nothing counts that deed");
            if (kind == "Regular") demand(quest.Whole("CooldownTime") > 0, "CooldownTime", "must be above 0");
            if (kind == "Everyday")
                demand(quest.Is("AddToDefaultState") && quest.Is("KeepInState"), "KeepInState", "daily quests stay");
            if (kind == "Weekly") {
                weekly[quest.Whole("QuestGroupIndex")].push_back(&quest);
                demand(quest.Is("KeepInState") && !quest.Is("AddToDefaultState") && !quest.Is("CanBeGivenByRandom"),
                       "KeepInState", "weekly quests come with their event alone");
            }
            std::set<std::string_view> chain{quest.Id()};
            for (const TableRow* next = &quest; next && !next->Text("NextLevelQuestId").empty();) {
                next = Page("Quests").Find("Id", next->Text("NextLevelQuestId"));
                if (next && !chain.insert(next->Id()).second) {
                    demand(false, "NextLevelQuestId", "the chain loops");
                    break;
                }
            }
        }
        int group = 0;
        for (const auto& [index, quests] : weekly) {
            std::string name = std::to_string(index);
            auto most = [&quests = quests](const TableRow* at) { // of a level at which one of them begins
                int level = at->Whole("MinLevel");
                return std::ranges::count_if(quests, [level](const TableRow* quest) {
                           return quest->Whole("MinLevel") <= level && level <= quest->Whole("MaxLevel");
                       }) <= 3;
            };
            Demand(index == group++ && std::ranges::all_of(quests, most), "Quests", name, "QuestGroupIndex",
                   "weekly groups count from 0, three quests each for any level");
            Demand(std::any_of(Page("QuestEvents").begin(), Page("QuestEvents").end(),
                               [index = index](const TableRow& event) { return event.Whole("EventIndex") == index; }),
                   "QuestEvents", name, "EventIndex", "a weekly group without its event");
        }
    }

    void CheckShop() {
        std::set<std::string_view> skus, offered;
        for (const TableRow& item : Page("PremiumShopItems")) {
            std::string_view sku = item.Text("SkuId");
            Demand(skus.insert(sku).second, "PremiumShopItems", item.Id(), "SkuId", "stands twice");
            Demand(sku.find("group_b_") == sku.npos &&
                       (!Has("Premium", "Id", sku) || item.Id().starts_with("premium_")),
                   "PremiumShopItems", item.Id(), "SkuId", "must not be a Premium id, nor contain \"group_b_\"");
            if (!_assets.products.empty() && !Has("Prices", "Id", sku))
                Demand(_assets.products.contains(sku), "PremiumShopItems", item.Id(), "SkuId",
                       "has neither a price nor a product in the store");
        }
        int trophies = 0;
        for (const TableRow& offer : Page("Offers")) {
            trophies += offer.Text("OfferType") == "Trophy";
            Demand(offered.insert(offer.Text("PremiumItemId")).second, "Offers", offer.Id(), "PremiumItemId",
                   "serves two offers");
            const TableRow* item = Page("PremiumShopItems").Find("Id", offer.Text("PremiumItemId"));
            if (!item) continue;
            Demand(Has("PremiumPacks", "SkuId", item->Text("SkuId")) && !Has("Prices", "Id", item->Text("SkuId")),
                   "Offers", offer.Id(), "PremiumItemId", "needs a pack, and no price");
        }
        Demand(trophies >= 1, "Offers", "", "OfferType", "no Trophy offer");
        CheckDiscounts(offered);
        Demand(Page("PushNotifications").rows.size() <= 100, "PushNotifications", "", "", "at most 100 rows");
    }

    // --- Discounts: what is taken off must be taken off the ordinary price of the same goods

    struct Sale {
        std::map<std::string, int> goods;
        double money = 0, gold = 0; // its price, in one of them
    };

    // Blueprints are sold by the set, so their kind is their tier.
    Sale SaleOf(const TableRow& item) const {
        Sale sale;
        auto add = [&](const TableRow& row) {
            const TableRow& reward = *Page("ChestRewards").Find("Id", row.Text("ChestRewardId"));
            std::string type(reward.Text("ItemType"));
            sale.goods[type == "submarine" ? fmt::format("{} {}", type, reward.Text("ItemId"))
                                           : fmt::format("{} {}", type, reward.Whole("Tier"))] +=
                reward.Whole("Amount");
        };
        for (const TableRow& row : Page("PremiumShopClaims"))
            if (row.Text("Tag") == item.Text("ClaimGroupId")) add(row);
        for (const TableRow& row : Page("PremiumPacks"))
            if (row.Text("SkuId") == item.Text("SkuId")) add(row);
        if (const TableRow* price = Page("Prices").Find("Id", item.Text("SkuId")))
            sale.gold = price->Number("CurrencyAmount");
        else if (auto product = _assets.products.find(item.Text("SkuId")); product != _assets.products.end())
            sale.money = product->second;
        return sale;
    }

    // The cheapest way to buy at least so much of one kind, in money or in gold; 0 when nobody sells it.
    static double Cheapest(const std::vector<Sale>& sales, const std::string& kind, int amount, double Sale::*price) {
        std::vector<double> best(static_cast<size_t>(amount) + 1, INFINITY);
        best[0] = 0;
        for (size_t i = 1; i < best.size(); ++i)
            for (const Sale& sale : sales)
                if (auto goods = sale.goods.find(kind); goods != sale.goods.end() && sale.*price > 0)
                    best[i] =
                        std::min(best[i], best[i - std::min(i, static_cast<size_t>(goods->second))] + sale.*price);
        return std::isfinite(best.back()) ? best.back() : 0;
    }

    // An offer is compared with all that the shop sells every day, and that with its smallest packs.
    void CheckDiscounts(const std::set<std::string_view>& offered) {
        const std::string gold = "hard_currency 0";
        std::vector<Sale> daily, plain;
        for (const TableRow& item : Page("PremiumShopItems")) {
            if (offered.contains(item.Id())) continue;
            daily.push_back(SaleOf(item));
            if (item.Whole("Discount") == 0) plain.push_back(daily.back());
        }
        for (const TableRow& item : Page("PremiumShopItems")) {
            const std::vector<Sale>& others = offered.contains(item.Id()) ? daily : plain;
            Sale sale = SaleOf(item), ordinary;
            for (const auto& [kind, amount] : sale.goods)
                if (double money = kind == gold ? 0 : Cheapest(others, kind, amount, &Sale::money); money > 0)
                    ordinary.money += money;
                else
                    ordinary.gold += kind == gold ? amount : Cheapest(others, kind, amount, &Sale::gold);
            double here = sale.gold, there = ordinary.gold;
            if (sale.gold == 0) {
                here = sale.money;
                there = ordinary.money + Cheapest(others, gold, static_cast<int>(ordinary.gold), &Sale::money);
            }
            if (here == 0) continue; // the store's prices are not known
            std::string prices = fmt::format("{:.2f} here, {:.2f} for the same goods elsewhere", here, there);
            Demand(item.Whole("Discount") <= std::round(100 * (1 - here / there)), "PremiumShopItems", item.Id(),
                   "Discount", prices);
            if (const TableRow* offer =
                    Page("Offers").Find("PremiumItemId", item.Id())) // whose struck-out price it makes
                Demand(here * (1 + offer->Number("Discount") / 100) <= there * 1.01, "Offers", offer->Id(), "Discount",
                       prices);
        }
    }

    // --- Ships, projectiles, weapons

    void CheckOrder(const char* page, const std::vector<std::string>& published) {
        const auto& rows = Page(page).rows;
        for (size_t i = 0; i < published.size(); ++i)
            Demand(i < rows.size() && rows[i].Id() == published[i], page, published[i], "_id",
                   fmt::format("must stay at place {}: battle messages count on it", i));
    }

    void CheckBattleTables() {
        CheckOrder("Weapons", _assets.publishedWeapons);
        CheckOrder("Projectiles", _assets.publishedProjectiles);
        static const std::set<std::string_view> statuses = {
            "", "Depressurization", "Fire", "TurbineMalfunction", "Invulnerability", "Random"};
        for (const TableRow& shot : Page("Projectiles")) {
            auto demand = [&](bool holds, const char* column, std::string problem) {
                Demand(holds, "Projectiles", shot.Id(), column, std::move(problem));
            };
            demand(shot.Number("_speed") > 0 && shot.Number("_fireRange") / shot.Number("_speed") <= 20, "_fireRange",
                   "is over 20 s away");
            demand(shot.Number("_launchGuidanceAngularTime") > 0 || shot.Number("_launchGuidanceAngularSpeed") == 0,
                   "_launchGuidanceAngularTime", "must be above 0");
            demand(statuses.contains(shot.Text("_statusId")), "_statusId", "is unknown");
            demand(shot.Text("_statusId").empty() || shot.Number("_statusDuration") > 0, "_statusDuration",
                   "must be above 0");
            if (!_assets.speedCurves.empty())
                demand(_assets.speedCurves.contains(shot.Text("_startSpeedCurveID")), "_startSpeedCurveID",
                       "is unknown");
            std::set<std::string_view> chain;
            for (const TableRow* part = &shot; part;
                 part = Page("Projectiles").Find("_id", part->Text("_spewerProjectileDefId")))
                if (!chain.insert(part->Id()).second) {
                    demand(false, "_spewerProjectileDefId", "bursts for ever");
                    break;
                }
        }
        for (const TableRow& weapon : Page("Weapons")) {
            auto demand = [&](bool holds, const char* column, std::string problem) {
                Demand(holds, "Weapons", weapon.Id(), column, std::move(problem));
            };
            demand(weapon.Whole("_pjlInBurst") > 0, "_pjlInBurst", "must be above 0");
            demand(weapon.Number("_reloadTime") > 0, "_reloadTime", "must be above 0");
            if (const TableRow* shot = Page("Projectiles").Find("_id", weapon.Text("_projectileDefId"))) {
                demand(std::abs(shot->Number("_switchDuration") - weapon.Number("_reloadTime")) < 0.001, "_reloadTime",
                       "differs from the projectile's _switchDuration");
                double turn = shot->Number("_launchGuidanceAngularTime") * shot->Number("_launchGuidanceAngularSpeed") *
                              180 / 3.14159265;
                demand(turn >= weapon.Number("_firingSectorAngle") / 2 - 0.01, "_firingSectorAngle",
                       "is wider than the launch can turn");
            }
        }
        for (const TableRow& ship : Page("Ships")) {
            auto demand = [&](bool holds, const char* column, std::string problem) {
                Demand(holds, "Ships", ship.Id(), column, std::move(problem));
            };
            for (const char* column : {"_shipMass", "_baseDrag", "_baseAngDrag", "_minDrag", "_maxDrag"})
                demand(ship.Number(column) > 0, column, "must be above 0");
            demand(ship.Number("_baseAngDrag") * ship.Number("_idleInertiaScale") * 6.5 / 60 < 1, "_baseAngDrag",
                   "the boat could not begin to turn");
            const TableRow* ultimate = Page("Modules").Find("Id", ship.Text("_ultId"));
            demand(ultimate && ultimate->Text("Type") == "Ultimate", "_ultId", "is no Ultimate");
            std::vector<String> turrets = String(ship.Text("_turretWeaponIds")).Split(',');
            const TableRow* main = Page("Weapons").Find("_id", turrets[0]);
            const TableRow* second = turrets.size() > 1 ? Page("Weapons").Find("_id", turrets[1]) : nullptr;
            demand(main && main->Text("_controlType") == "HAND" && second && second->Text("_controlType") == "AUTO" &&
                       second->Is("_useSecondaryFirePoints"),
                   "_turretWeaponIds", "begins with a main weapon and a turret");
        }
    }

    // --- All tables

    void CheckRanges() {
        for (const auto& [page, table] : _tables)
            for (const TableRow& row : table)
                for (int i = 0; i < row.Type().count; ++i) {
                    const record::Field& field = row.Type().fields[i];
                    if (field.type->kind != record::Kind::Float && field.type->kind != record::Kind::Double) continue;
                    std::string_view name = field.name;
                    double value = row.Number(name);
                    std::string shown = row.Id().empty() ? std::string("?") : std::string(row.Id());
                    Demand(std::isfinite(value), page, shown, name, "is no finite number");
                    bool chance = name.ends_with("Chance") || name.ends_with("_chance");
                    if (chance && name != "SonarDetectionChance")
                        Demand((value >= 0 && value <= 1) || (name == "prem_chance" && value == -1), page, shown, name,
                               "a chance lies between 0 and 1");
                    if (name.ends_with("Duration") || name.ends_with("Time"))
                        Demand(value >= 0, page, shown, name, "is negative");
                }
        for (const TableRow& row : Page("RewardsModifiersByLevel"))
            for (const auto& [low, high] :
                 {std::pair("moduleTierMin", "moduleTierMax"), std::pair("torpTierMin", "torpTierMax"),
                  std::pair("emblemTierMin", "emblemTierMax")})
                Demand(row.Whole(low) <= row.Whole(high), "RewardsModifiersByLevel",
                       std::to_string(row.Whole("playerLevel")), low, "is above the maximum");
    }

    void CheckAssets() {
        auto demandText = [&](const char* page, std::string_view row, const char* column, const std::string& key) {
            if (!_assets.texts.empty() && !key.empty())
                Demand(_assets.texts.contains(key), page, row, column, fmt::format("no text \"{}\"", key));
        };
        auto demandSprite = [&](const char* page, std::string_view row, const char* column, const std::string& name) {
            if (!_assets.sprites.empty() && !name.empty())
                Demand(_assets.sprites.contains(name), page, row, column, fmt::format("no sprite \"{}\"", name));
        };
        for (const char* page : {"CampaignMissions", "Quests", "QuestEvents", "PremiumShopItems", "Offers", "Leagues",
                                 "PirateBoxChests", "PushNotifications", "Premium"})
            for (const TableRow& row : Page(page))
                for (const char* column : {"Name", "Title", "Description", "Caption"})
                    if (row.Has(column)) demandText(page, row.Id(), column, std::string(row.Text(column)));
        for (const TableRow& boat : Page("Vodurivoro")) {
            std::string id(boat.Id()), icon(boat.Text("Icon"));
            demandText("Vodurivoro", id, "Id", "Ships/" + id);
            if (boat.Is("Playable")) demandText("Vodurivoro", id, "Id", "Ships/" + id + "_description");
            demandSprite("Vodurivoro", id, "Icon", icon);
            demandSprite("Vodurivoro", id, "Icon", icon + "_full");
        }
        for (const TableRow& module : Page("Modules")) {
            std::string id(module.Id()), type(module.Text("Type"));
            if (type == "Color") continue;
            if (type != "Ultimate") {
                demandText("Modules", id, "Id", id);
                demandText("Modules", id, "Id", id + "_description");
                demandSprite("Modules", id, "Id",
                             id.find("league") != id.npos ? id + "_ui" : id.substr(0, id.size() - 2));
            }
        }
        for (const char* page : {"Quests", "Offers", "PremiumShopItems", "PirateBoxes", "DailyRewards"})
            for (const TableRow& row : Page(page)) demandSprite(page, row.Id(), "Icon", std::string(row.Text("Icon")));
        for (const char* page : {"Achievements", "PlayerTitles"})
            for (const TableRow& row : Page(page))
                demandSprite(page, row.Id(), "Sprite", std::string(row.Text("Sprite")));
        if (!_assets.scenes.empty())
            for (const char* page : {"CampaignMissions", "GameModeEvents"})
                for (const TableRow& row : Page(page))
                    for (const char* column : {"MainScene", "AddictiveScene", "AdditiveScene"})
                        if (row.Has(column) && !row.Text(column).empty())
                            Demand(_assets.scenes.contains(row.Text(column)), page, row.Id(), column, "no such scene");
    }

    // Hull × damage a second stays within a tenth of the tier's mean; a dearer tier costs more.
    void CheckBalance() {
        std::map<int, std::vector<std::pair<std::string_view, double>>> tiers;
        std::map<int, double> prices;
        for (const TableRow& boat : Page("Vodurivoro")) {
            if (!boat.Is("Playable")) continue;
            const TableRow* ship = Page("Ships").Find("Id", boat.Id());
            if (!ship) continue; // reported above
            double damage = 0;
            for (const String& id : String(ship->Text("_turretWeaponIds")).Split(',')) {
                const TableRow* weapon = Page("Weapons").Find("_id", id);
                if (weapon)
                    damage +=
                        weapon->Number("_damage") * weapon->Number("_damageMultiplier") / weapon->Number("_reloadTime");
            }
            tiers[boat.Whole("Tier")].emplace_back(boat.Id(), boat.Number("Health") * damage);
            if (!boat.Is("IsPremium"))
                prices[boat.Whole("Tier")] = Page("Prices").Find("Id", boat.Text("PriceId"))->Number("CurrencyAmount");
        }
        for (const auto& [tier, boats] : tiers) {
            double mean = 0;
            for (const auto& [id, power] : boats) mean += power / static_cast<double>(boats.size());
            for (const auto& [id, power] : boats)
                Demand(
                    std::abs(power / mean - 1) <= 0.1, "Vodurivoro", id, "Health",
                    fmt::format("hull × damage is {:+.0f} % off the mean of tier {}", (power / mean - 1) * 100, tier));
        }
        double before = 0;
        for (const auto& [tier, price] : prices) {
            Demand(price > before, "Prices", fmt::format("tier {}", tier), "CurrencyAmount",
                   "is not above the tier before");
            before = price;
        }
    }

    // Opens every box many times, for a new player and for one of the highest level.
    void CheckBoxes() {
        for (int level : {1, static_cast<int>(Page("Experience").rows.size()) - 1}) {
            auto host = New<SharedLogicDefault<Definitions>>(DefaultStateFactory::MakeDefaultState(Guid()), _defs);
            int32_t serial = 0;
            auto run = [&](const auto& command, CommandResult result) {
                host->Process(New<Command>({.Timestamp = DateTime(2025, 1, 1).Ticks() + serial,
                                            .SerialNumber = ++serial,
                                            .SerializedCommandData = PackCommand(command)}),
                              result);
            };
            run(S::ExperienceModule_SetLevel{level}, {});
            for (const TableRow& box : Page("PirateBoxes"))
                for (int i = 0; i < 200; ++i) {
                    Ref<PirateBoxResult> result;
                    try {
                        run(S::SubmarineRouletteModule_OpenBoxQuest{String(box.Id())}, CommandResult::Into(result));
                    } catch (const std::exception& error) {
                        Report("PirateBoxes", box.Id(), "", error.what());
                        break;
                    }
                    if (result && !result->RewardIndices.IsEmpty()) continue;
                    Report("PirateBoxes", box.Id(), "", fmt::format("gives nothing at level {}", level));
                    break;
                }
        }
    }

    const Map<String, String>& _pages;
    const AssetNames& _assets;
    List<Ref<ShipDef>> _ships;
    List<Ref<ProjectileDef>> _projectiles;
    List<Ref<WeaponDef>> _weapons;
    Ref<Definitions> _defs = New<Definitions>();
    std::map<std::string, TableView, std::less<>> _tables;
    std::vector<TableFinding> _findings;
};

} // namespace

std::vector<TableFinding> CheckTables(const Map<String, String>& pages, const AssetNames& assets) {
    return Checker(pages, assets).Run();
}
