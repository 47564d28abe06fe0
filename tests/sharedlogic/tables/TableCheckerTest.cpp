#include "tools/tablecheck/ShippedAssets.h"

#include <gmock/gmock.h>

namespace {

std::vector<std::string> Findings(const Map<String, String>& pages) {
    std::vector<std::string> lines;
    for (const TableFinding& finding : CheckTables(pages, ReadAssetNames("assets")))
        lines.push_back(finding.ToString());
    return lines;
}

} // namespace

TEST(TableChecker, ShippedTablesKeepEveryRule) { EXPECT_THAT(Findings(ReadTableTexts("assets")), testing::IsEmpty()); }

TEST(TableChecker, NamesPageRowAndColumn) {
    struct Case {
        const char *page, *from, *to, *finding;
    };
    const Case cases[] = {
        {"Prices", "\"Id\": \"paid_respawn\"", "\"Id\": \"paid_respwan\"",
         "Prices paid_respawn.Id: code needs this row"},
        {"Prices", "\"Id\": \"east_t2_1\"", "\"Id\": \"east_t1_1\"", "Prices east_t1_1.Id: stands twice"},
        {"Energy", "\"MaximumEnergy\": 5", "\"MaximumEnergy\": \"five\"", "Energy [0].MaximumEnergy"},
        {"Energy", "\"MaximumEnergy\"", "\"MaximalEnergy\"", "Energy [0].MaximalEnergy"},
        {"Vodurivoro", "\"PriceId\": \"east_t3_1\"", "\"PriceId\": \"east_t3_3\"", ".PriceId: no Prices \"east_t3_3\""},
        {"RuzivevedoFatigue", "\"FatigueLvl\": 2", "\"FatigueLvl\": 7", ".Id: its fatigue levels have a gap"},
        {"Rewards", "\"Id\": \"level_2\"", "\"Id\": \"level_2\", \"Exp\": 100",
         "Rewards level_2.Exp: a level's reward must give no experience"},
        {"Weapons", "\"_id\": \"Main_Ranger_t1\"", "\"_id\": \"Main_Ranger_t0\"",
         "Weapons Main_Ranger_t1._id: must stay at place"},
        {"Lockers", "\"decal_3\"", "\"decal_33\"", "SubmarineDecals decal_3.Id: nobody can own it"},
        {"LeagueRewards", "\"Top\": 50", "\"Top\": 20", "LeagueRewards league_bronze.Top: must reach the last place"},
        {"ChestRewards", "\"Amount\": 120, \"ItemId\": \"MoneyTypeKeys\"",
         "\"Amount\": 30, \"ItemId\": \"MoneyTypeKeys\"",
         "PremiumShopItems offer_roulette.Discount: 1.99 here, 1.98 for the same goods elsewhere"},
        {"Settings", "\"BaseLevel5Slots\", \"Value\": \"6\"", "\"BaseLevel5Slots\", \"Value\": \"5\"",
         "Settings BaseLevel5Slots.Value: a level that is sold brings a berth"},
        {"Ships", "\"Id\": \"west_t2_1\"", "\"Id\": \"west_t2_9\"",
         "Vodurivoro west_t2_1.Id: is no ship of the battle"},
        {"Quests", "\"QuestType\": \"win_battle\"", "\"QuestType\": \"win_batle\"",
         ".QuestType: nothing counts that deed"},
        {"Quests", "\"QuestGroupIndex\": 2", "\"QuestGroupIndex\": 3",
         "Quests 2.QuestGroupIndex: weekly groups count from 0, three quests each for any level"},
        {"DailyRewards", "[", "nothing", "DailyRewards : is no array of rows"},
    };
    for (const Case& test : cases) {
        Map<String, String> pages = ReadTableTexts("assets");
        std::string text = pages.At(test.page).Std();
        size_t at = text.find(test.from);
        ASSERT_NE(at, text.npos) << test.page << ": " << test.from;
        pages.Set(test.page, String(text.replace(at, std::strlen(test.from), test.to)));
        EXPECT_THAT(Findings(pages), testing::Contains(testing::HasSubstr(test.finding)));
    }
}
