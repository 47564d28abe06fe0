#include "sharedlogic/tables/DefinitionsUtils.h"
#include "sharedlogic/tables/PseudoDefinitions.h"
#include "tools/tablecheck/ShippedTables.h"

#include <gtest/gtest.h>

TEST(Definitions, PagesFromTheServerTakeEffectTogetherOrNotAtAll) {
    Definitions tables = *ShippedDefinitions();
    auto update = [&](const char* prices, const char* energy) {
        DefinitionsUtils::UpdateDefinitions({.PageName = {"Prices", "Energy"}, .Json = {prices, energy}, .Version = 2},
                                            tables);
    };
    // Cells may be text, and empty ones are the lowest value.
    update(R"([{"Id": "x", "CurrencyAmount": "1500", "CurrencyType": ""}])",
           R"([{"EnergyType": "EnergyTypePvp", "MaximumEnergy": "7"}, {"EnergyType": 1, "MaximumEnergy": 9}])");
    EXPECT_EQ(tables.PriceDefDict.At("x")->CurrencyAmount, 1500);
    EXPECT_EQ(tables.PriceDefDict.At("x")->TargetType, "");
    EXPECT_EQ(tables.EnergyDefsDict.At(EnergyType::EnergyTypePvp)->MaximumEnergy, 7); // the first row of a key counts
    EXPECT_EQ(tables.SubmarineDefs.Count(), ShippedDefinitions()->SubmarineDefs.Count());

    EXPECT_THROW(update(R"([{"Id": "y"}])", R"([{"MaximumEnergy": "many"}])"), FormatError);
    EXPECT_THROW(update(R"([{"Id": "y"}, {"Id": "y"}])", "[]"), FormatError);
    EXPECT_TRUE(tables.PriceDefDict.Has("x"));
}

TEST(Definitions, ContainersFindTablesByTypeAndPage) {
    Container container;
    ShippedDefinitions()->Register(container);
    EXPECT_TRUE((container.Resolve<Map<String, Ref<SubmarineDef>>>("Vodurivoro").Has("east_t1_1")));
    EXPECT_TRUE(container.Resolve<List<Ref<SurviveModeRewardsDef>>>().IsSame(
        ShippedDefinitions()->SurviveModeRewardsDefs)); // the later field
}

TEST(PseudoDefinitions, IndexIsThePlaceInTheList) {
    PseudoDefinitions tables;
    Map<String, String> pages{{"Ships", R"([{"Id": "a", "_turretWeaponIds": "w, v", "_maxTorqueX": 12}])"},
                              {"Projectiles", R"([{"_id": "p"}, {"_id": "q", "_damage": 5}])"},
                              {"Weapons", R"([{"_id": "w"}])"}};
    tables.ReadPages(pages);
    EXPECT_EQ(tables.GetProjectileIndex("q"), 1);
    EXPECT_EQ(tables.GetProjectileAt(1)->Damage(), 5);
    EXPECT_EQ(tables.GetWeaponIndex("x"), -1);
    EXPECT_FALSE(tables.GetWeaponAt(1));
    EXPECT_EQ(tables.GetShipDef("a")->TurretWeaponIds(), (std::vector<String>{"w", " v"}));
    pages.Set("Weapons", R"([{"_id": "w"}, {"_id": "w"}])");
    EXPECT_THROW(tables.ReadPages(pages), FormatError);
}
