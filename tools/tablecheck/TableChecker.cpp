#include "tools/tablecheck/TableChecker.h"

#include "sharedlogic/commands/SharedLogicCommand.h"
#include "sharedlogic/engine/DefaultStateFactory.h"
#include "sharedlogic/engine/SharedLogicDefault.h"
#include "sharedlogic/layouts/PirateBoxResult.h"
#include "sharedlogic/modules/VeridirozOzovodedAvizuz.h"
#include "sharedlogic/tables/DefsParser.h"
#include "tools/tablecheck/Checker.h"

#include <cmath>
#include <nlohmann/json.hpp>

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

} // namespace

std::vector<TableFinding> Checker::Run() {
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

// ---- files, columns and values

template <class Row> void Checker::ReadPage(const std::string& page, List<Ref<Row>>& rows) {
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

bool Checker::ReadAll() {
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

void Checker::CheckIds(const TableView& table) {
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

void Checker::CheckReferences() {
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

// ---- settings

void Checker::CheckSettings() {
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

// ---- money, player, lockers

void Checker::CheckMoney() {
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
    for (const TableRow& row : Page("PlayerAvatar")) defaults += row.Is("IsDefault") && row.Text("LockerTagId").empty();
    Demand(defaults == 1, "PlayerAvatar", "", "IsDefault", "exactly one free default");

    const auto& levels = Page("Experience").rows;
    Demand(levels.size() >= 2, "Experience", "", "", "needs two rows");
    for (size_t i = 0; i < levels.size(); ++i) {
        const TableRow& row = levels[i];
        Demand(row.Whole("Level") == static_cast<int>(i) + 1 && row.Id() == std::to_string(i + 1), "Experience",
               row.Id(), "Level", "rows count from 1");
        Demand(i == 0 ? row.Whole("Experience") == 0 : row.Number("Experience") > levels[i - 1].Number("Experience"),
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

void Checker::DemandPrice(const std::string& id) {
    Demand(Has("Prices", "Id", id), "Prices", id, "", "code needs this row");
}

void Checker::CheckLockers() {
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
        const TableRow *required = Page("Vodurivoro").Find("Id", def), *guarded = Page("Vodurivoro").Find("Id", tag);
        demand(required, "LockDefId", "no such boat");
        if (required && guarded)
            demand(required->Whole("Faction") == guarded->Whole("Faction"), "LockDefId", "a boat of the other faction");
    }
    for (const TableRow& decal : Page("SubmarineDecals")) {
        const TableRow* locker = Page("Lockers").Find("Tag", decal.Id());
        bool waitsForGrant = locker && (locker->Text("LockerType") == "Chest" || locker->Text("LockerType") == "Decal");
        Demand(locker && (!waitsForGrant || Has("ChestRewards", "ItemId", decal.Id())), "SubmarineDecals", decal.Id(),
               "Id", "nobody can own it: it needs a locker that opens, or a reward");
    }
}

// ---- all tables

void Checker::CheckRanges() {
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

void Checker::CheckAssets() {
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
            demandSprite("Modules", id, "Id", id.find("league") != id.npos ? id + "_ui" : id.substr(0, id.size() - 2));
        }
    }
    for (const char* page : {"Quests", "Offers", "PremiumShopItems", "PirateBoxes", "DailyRewards"})
        for (const TableRow& row : Page(page)) demandSprite(page, row.Id(), "Icon", std::string(row.Text("Icon")));
    for (const char* page : {"Achievements", "PlayerTitles"})
        for (const TableRow& row : Page(page)) demandSprite(page, row.Id(), "Sprite", std::string(row.Text("Sprite")));
    if (!_assets.scenes.empty())
        for (const char* page : {"CampaignMissions", "GameModeEvents"})
            for (const TableRow& row : Page(page))
                for (const char* column : {"MainScene", "AddictiveScene", "AdditiveScene"})
                    if (row.Has(column) && !row.Text(column).empty())
                        Demand(_assets.scenes.contains(row.Text(column)), page, row.Id(), column, "no such scene");
}

// Opens every box many times, for a new player and for one of the highest level.
void Checker::CheckBoxes() {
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

std::vector<TableFinding> CheckTables(const Map<String, String>& pages, const AssetNames& assets) {
    return Checker(pages, assets).Run();
}
