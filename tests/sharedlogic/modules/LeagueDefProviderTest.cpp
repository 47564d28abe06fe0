#include "sharedlogic/modules/LeagueDefProvider.h"

#include <gtest/gtest.h>

TEST(LeagueDefProvider, AnswersFromCompleteTablesOnly) {
    List<Ref<S::LeagueDef>> leagues = {New<S::LeagueDef>({.Level = 1, .UpCoeff = 0.25f, .BotPointsMax = 90}),
                                       New<S::LeagueDef>({.Level = 1, .UpCoeff = 0.75f})};
    Map<String, Ref<S::SettingDef>> settings;
    auto set = [&](const char* key, const char* value) { settings.Set(key, New<S::SettingDef>({key, value})); };
    set("LeagueDivisionSize", "50");
    set("LeaguePreClosureTimeFactor", "0.5");
    set("LeagueDivisionReserveSlots", "0.1");
    LeagueDefProvider incomplete(leagues, settings);
    EXPECT_EQ(incomplete.LeaguesAmount(), 0);
    EXPECT_EQ(incomplete.LeaguePreClosureTimeFactor(), 0.5f);
    EXPECT_TRUE(std::isnan(incomplete.GetDivisionUpCoeff(1)));

    set("LeagueCycleTime", "604800");
    LeagueDefProvider complete(leagues, settings);
    EXPECT_EQ(complete.GetDivisionUpCoeff(1), 0.25f);
    EXPECT_EQ(complete.GetBotMaxPoints(1), 90);
    EXPECT_THROW(complete.GetBotMinPoints(2), RangeError);
    EXPECT_FALSE(LeagueDefProvider(nullptr, settings).IsValid());
}
