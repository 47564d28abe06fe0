#include "engine/core/Headless.h"
#include "engine/templates/Templates.h"
#include "game/battle/vessels/ZYV_ShipConstructor.h"
#include "game/legacy/catalogues/ZYV_FleetCustomization.h"
#include "game/legacy/catalogues/ZYV_PlayerMissionProgress.h"
#include "game/legacy/catalogues/ZYV_Races.h"
#include "game/legacy/catalogues/ZYV_Ranking.h"
#include "game/legacy/catalogues/ZYV_ResourcesList.h"
#include "tests/ExpectError.h"

#include <gtest/gtest.h>

static Ref<engine::Object> MakeCatalogue(const std::string& components) {
    return engine::Templates::FromText("<object name='Catalogue'>" + components + "</object>")->Copy();
}

TEST(LegacyCatalogues, TheFirstSingleOneStays) {
    engine::Headless app;
    MakeCatalogue(
        R"(<ZYV_Leagues><list field="Parameters"><League Name="Tin"/><League Name="Gold" ReputationMin="90"/></list></ZYV_Leagues>
        <ZYV_Ranking/><ZYV_PlayerMissionProgress><list field="MissionSaveList"><PlayerMissionSave MissionID="m1"/></list></ZYV_PlayerMissionProgress>
        <ZYV_FleetCustomization><list field="FleetCustomizeColorList"><FleetCustomizationFleetColor Name="Red" Price="5"/></list></ZYV_FleetCustomization>)");
    Ref<engine::Object> second = MakeCatalogue("<ZYV_Leagues/>");
    app.Frames(1);
    EXPECT_FALSE(second);

    ZYV_Leagues::instance->Parameters.clear();
    EXPECT_EQ(ZYV_Leagues::instance->GetRankingItem(1).ReputationMin, 90);
    EXPECT_THROW(ZYV_Ranking::instance->GetRankingItem(0), std::out_of_range);
    EXPECT_EQ(ZYV_PlayerMissionProgress::instance->GetSaveMissionList().at(0).MissionID, "m1");
    EXPECT_EQ(ZYV_FleetCustomization::instance->GetFleetCustomizeFleetColor("Red")->Price, 5);
    ExpectError("Can load and found texture!: Red");
    EXPECT_FALSE(ZYV_FleetCustomization::instance->GetFleetCustomizeEmblem("Red"));
}

TEST(LegacyCatalogues, RacesListKnownShipsAndTimeHasAPrice) {
    engine::Headless app;
    app.Make("Singleton/ZYV_ShipConstructor");
    MakeCatalogue(
        R"(<ZYV_Races><list field="racesList"><Race Name="East" shipList="east_t1_1 unknown east_t1_1"/></list></ZYV_Races>
        <ZYV_ResourcesList><list field="ResourcesTypeList"><ZYV_ResoucesType Name="Time"/></list></ZYV_ResourcesList>)");
    ZYV_Races& races = *ZYV_Races::instance;
    EXPECT_EQ(races.GetShipListAfferByRace(races.GetRace("East")).Count(), 2);
    EXPECT_THROW(races.GetShipListAfferByRace(races.GetRace("east")), Error);
    EXPECT_EQ(ZYV_ResourcesList::GetTimeToTestlium(5), 1);
    EXPECT_EQ(ZYV_ResourcesList::GetTimeToTestlium(100), 10);

    MakeCatalogue("<ZYV_ResourcesList/>");
    ExpectError("Not have a res: Time");
    EXPECT_EQ(ZYV_ResourcesList::GetTimeToTestlium(100), 0);
}
