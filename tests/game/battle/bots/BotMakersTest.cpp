// Bots as the room and other players learn of them: descriptions, names and profiles.
#include "game/battle/match/MultiplayerUtilities.h"
#include "game/social/profiles/ZirazadudiRiviveDiduridIrided.h"
#include "game/start/SteppedGame.h"
#include "sharedlogic/layouts/PluginRecords.h"
#include "sharedlogic/tables/Definitions.h"

#include <gtest/gtest.h>

#include <set>

TEST(BotMakers, BotsFitTheTierThatWasAskedFor) {
    SteppedGame game;
    Ref<Definitions> tables = game.Get<Definitions>();
    // A request above the highest tier is met with the highest: 9 gives 6.
    const std::pair<int, int> askedAndMet[] = {{0, 1}, {1, 1}, {3, 3}, {6, 6}, {9, 6}}; // 0: that of the active boat
    for (auto [asked, met] : askedAndMet) {
        std::set<String> names;
        for (const auto& bot : MultiplayerUtilities::GetRandomBots(8, asked, asked)) {
            // The tier asked for is checked on the preset. The boat's own tier only has to agree
            // with what the bot says about itself.
            EXPECT_EQ(tables->BotPresetDefsDict.At(bot->Preset)->boat_mm_tier, met);
            EXPECT_EQ(tables->SubmarineDefDict.At(bot->ShipId)->Tier, bot->ShipTier);
            EXPECT_FALSE(bot->Name.Contains("Bot"));
            names.insert(bot->Name);
        }
        // A set keeps equal names once, so eight entries mean that no two bots share a name.
        EXPECT_EQ(names.size(), 8u);
    }
}

TEST(BotMakers, TheirProfilesCanBeOpenedLikeThoseOfPlayers) {
    SteppedGame game;
    auto bots = MultiplayerUtilities::GetRandomBots(8, 6, 6);
    game.App().Run(5);

    auto client = game.Get<ZirazadudiRiviveDiduridIrided>();
    List<Guid> ids;
    for (const auto& bot : bots) ids.Add(bot->ProfileId);
    // Null stands for "not answered yet", which an empty list would not tell apart from an answer
    // without profiles.
    List<Ref<DerozuvuzuVudoviDazirev>> profiles = nullptr;
    client->Get(ids, [&](bool, const auto& answer) { profiles = answer; });
    ASSERT_TRUE(game.Until([&] { return !profiles.IsNull(); }, 10));

    int medalsInAll = 0;
    for (int i = 0; i < bots.Count(); ++i) {
        // Profiles are expected in the order of the ids, so one index serves both lists.
        const DerozuvuzuVudoviDazirev& profile = *profiles[i];
        EXPECT_EQ(profile.Nick, bots[i]->Name);
        EXPECT_EQ(profile.MostPlayedBoatClass(), bots[i]->ShipId);
        EXPECT_FALSE(profile.Avatar.IsNullOrEmpty());
        EXPECT_GE(profile.TotalBattlesWon(), 1);
        EXPECT_EQ(profile.TdmBattles() + profile.CtpBattles(), profile.TotalBattles());
        std::set<String> medals;
        for (const auto& medal : profile.Achievements) {
            // Slots count up from 0 without gaps: the set's size before the insertion is the next
            // slot. A medal that appears twice fails on the line below.
            EXPECT_EQ(medal->SlotId, static_cast<int>(medals.size()));
            EXPECT_TRUE(medals.insert(medal->DefId).second);
        }
        medalsInAll += profile.Achievements.Count();
    }
    // Summed over the bots, since a single one may have no medals.
    EXPECT_GT(medalsInAll, 0);

    bool answeredAtOnce = false;
    // Nothing runs the game between the request and the check, so the answer has to come within
    // the call itself.
    client->Get(ids[0], [&](bool success, const auto&) { answeredAtOnce = success; });
    EXPECT_TRUE(answeredAtOnce) << "a bot's profile is remembered";
}
