/*
 * Checks how the config takes overrides from JSON, what the shipped config asset contains, and how
 * the support mail address is put together. The first test merges into one config again and again,
 * so each later check relies on the values that the first merge left.
 */
#include "engine/core/App.h"
#include "engine/core/Headless.h"
#include "engine/platform/Device.h"
#include "engine/templates/Assets.h"
#include "game/services/SendFeedbackUtility.h"
#include "game/services/VelkarisConfig.h"

#include <gtest/gtest.h>

namespace {

TEST(Config, TakesOverridesWholeOrNotAtAll) {
    engine::Headless app;
    Log::SetConsole(false);
    auto config = New<VelkarisConfig>();
    config->OnInjected();
    uint32_t crc = config->SharedConfig->SharedLogicCrc;
    EXPECT_NE(crc, 0u); // from the build

    // Nested objects are merged field by field, so SharedLogicCrc survives a new
    // DefinitionsVersion. A list entry is added behind those already there, with the default port
    // as it names none, and an unknown key is ignored.
    config->MergeWith(
        R"({"CommandsBatchSize": 5, "MatchmakingTime": 12.5, "eeet": "2031-02-03 04:05", "FromTheFuture": {},
                          "SharedConfig": {"DefinitionsVersion": 10}, "PhotonServers": [{"Name": "Asia", "Uri": "asia.example"}]})");
    EXPECT_EQ(config->CommandsBatchSize, 5);
    EXPECT_EQ(config->MatchmakingTime, 12.5f);
    EXPECT_EQ(config->eeet, DateTime(2031, 2, 3, 4, 5));
    EXPECT_EQ(config->SharedConfig->DefinitionsVersion, 10u);
    EXPECT_EQ(config->SharedConfig->SharedLogicCrc, crc);
    ASSERT_EQ(config->PhotonServers.Count(), 3);
    EXPECT_EQ(config->PhotonServers[2]->Uri, "asia.example");
    EXPECT_EQ(config->PhotonServers[2]->Port, 5055);

    // The objects start with a valid 9 and go wrong only later, by a type, within a list or by a
    // missing brace. Finding 5 afterwards shows that nothing is taken over before the whole text
    // has been read.
    for (const char* broken :
         {R"({"CommandsBatchSize": 9, "CommandsSyncTimeout": "soon"})",
          R"({"CommandsBatchSize": 9, "SharedConfig": 3})",
          R"({"CommandsBatchSize": 9, "PhotonServers": [{"Port": "x"}]})", R"({"CommandsBatchSize": 9)", "[]"}) {
        EXPECT_THROW(config->MergeWith(broken), FormatError) << broken;
        EXPECT_EQ(config->CommandsBatchSize, 5) << broken;
    }
}

TEST(Config, ShipsReadyForTheLocalServers) {
    engine::Headless app;
    auto config = engine::Assets::Data<VelkarisConfig>("VelkarisConfig");
    ASSERT_TRUE(config);
    EXPECT_FALSE(config->UseLocalState);
    EXPECT_TRUE(config->EnableOfflineSharedLogic);
    EXPECT_TRUE(config->FriendsServerEnabled);
    // Compared with the clock, so the shipped date has to stay ahead of the day of the run.
    EXPECT_GT(config->eeet, DateTime::UtcNow());
}

TEST(SendFeedbackUtility, CannotBeGivenMoreFieldsByADevice) {
    engine::Headless app;
    auto config = New<Config>();
    config->SupportEmail = "help@keldrath.example";
    ContainerHolder::Get().IgnoreResolveErrors = true;
    ContainerHolder::Get().RegisterInstance<Config>(config);
    String model = std::exchange(engine::Device::Model, "Box&bcc=a@b.c#1");
    std::string address = SendFeedbackUtility::Instance()->Address().Std();
    engine::Device::Model = model;
    EXPECT_EQ(address.find("mailto:help@keldrath.example?subject=support%20request%20for%20"), 0u);
    EXPECT_NE(address.find("&body=%0D%0A%0D%0A%0D%0A%0D%0A%0D%0A------DO%20NOT%20DELETE------%0D%0AUTC%20Time%3A%20"),
              std::string::npos);
    EXPECT_NE(address.find("Device%3A%20Box%26bcc%3Da@b.c%231%0D%0A"), std::string::npos);
    EXPECT_EQ(std::count(address.begin(), address.end(), '&'), 1);
}

} // namespace
