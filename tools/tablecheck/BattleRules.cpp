// Battles, the campaign and the leagues.
#include "tools/tablecheck/Checker.h"

// ---- battles, campaign, leagues

void Checker::CheckBattles() {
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
        Demand(row.Whole("Wave") == ++wave, "SurvivalModeSettings", name, "Wave", "waves count from 1 without a gap");
        for (int tier = row.Whole("MinMmTier"); tier <= row.Whole("MaxMmTier"); ++tier)
            Demand(hasTier(tier), "SurvivalModeSettings", name, "MaxMmTier", fmt::format("no bots of tier {}", tier));
    }
    for (int tier = 1; tier <= 6; ++tier)
        Demand(hasTier(tier), "BotPresets", std::to_string(tier), "boat_mm_tier", "is missing");
    for (const TableRow& bot : Page("BotPresets")) {
        Demand(bot.Number("minPerWeaponAttackDelay") <= bot.Number("maxPerWeaponAttackDelay"), "BotPresets", bot.Id(),
               "minPerWeaponAttackDelay", "is above the maximum");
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

void Checker::CheckCampaign() {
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

void Checker::CheckWaves(std::string_view level, std::string_view mode) {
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
        Demand(isNew || known->second == bot.Number("WaveSpawnProgress"), "CampaignBots", level, "WaveSpawnProgress",
               "differs within a wave");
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
    if (mode == "SP_BOSSFIGHT") Demand(boss, "CampaignBots", level, "IsSpecialShip", "has no boss in a wave from 1 on");
}

void Checker::CheckEvents() {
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
            Demand(DateTime(2023, month, day).AddDays(row.Whole("DayLength")).Year() == 2023, "PeriodicEventsSchedule",
                   row.Id(), "DayLength", "ends in the next year");
        Demand(row.Text("EventId").starts_with("mp_grabpoints_easy_"), "PeriodicEventsSchedule", row.Id(), "EventId",
               "is none of the four grab events");
    }
}

void Checker::CheckLeagues() {
    std::set<int> levels;
    for (const TableRow& league : Page("Leagues")) {
        levels.insert(league.Whole("Level"));
        Demand(league.Number("UpCoeff") + league.Number("DownCoeff") < 1, "Leagues", league.Id(), "UpCoeff",
               "all players would move");
        std::string_view name = league.Text("Name");
        Demand(name == "BronzeLeague" || name == "SilverLeague" || name == "GoldLeague" || name == "PlatinumLeague" ||
                   name == "DiamondLeague" || name == "ChampionLeague",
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
