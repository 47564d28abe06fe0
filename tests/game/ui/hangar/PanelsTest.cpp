#include "game/ui/hangar/panels/UiChoosePerkPanel.h"
#include "game/ui/hangar/panels/UiPerksPanel.h"
#include "sharedlogic/modules/PerksModule.h"
#include "sharedlogic/modules/RuzivevedoModule.h"
#include "tests/game/ui/hangar/HangarWorld.h"

#include <gtest/gtest.h>

using namespace Keldrath;

namespace {

TEST(Panels, ABoatOfALaterVersionShowsPlainAndRested) {
    HangarWorld world;
    auto boat = New<SubmarineItem>({.FatigueLevel = 2});
    boat->SerialId = 7;
    boat->ItemId = "later";
    auto fleet = New<RuzivevedoModuleState>({.Slots = List<Ref<SubmarineItem>>{boat}});
    world.Get<RuzivevedoModule>()->SetSerializedState(world.Player->Serializer().Serialize(fleet));
    SharedLogicCommand::RuzivevedoModule::UpdateVisual();
    world.App.Frames(2);
    EXPECT_TRUE(world.App.Visible("BoatPanel/Strength/Rested"));
    EXPECT_EQ(world.App.Print("BoatPanel/Strength/Reward"), "+0%\n");
    EXPECT_EQ(world.App.Print("BoatPanel/Window/Figures/Main/Value"), "");

    SharedLogicCommand::LockerModule::UnlockByPremium("west_t2_prem"); // is that boat a premium one, too?
    world.App.Run(2);

    world.App.Tap("UiBoatMenuController/Menu/Boats");
    world.App.Run(0.5f);
    EXPECT_TRUE(world.App.Visible("UiSelectBoatMenuController/Boat/Strength/Rested"));
}

TEST(Panels, TheSignsOfABoatExplainThemselves) {
    HangarWorld world;
    for (auto [sign, words] : {std::pair("Strength/Help", "FatigueBoat"),
                               {"Strength/Bonus", "DailyBonus"},
                               {"Class", "RangerStoreHintHeader"}}) {
        world.App.Play(Format("tap BoatPanel/{}\nwait screen MessageBoxScreen", sign));
        String shown = world.App.Print("MessageBoxScreen");
        EXPECT_TRUE(shown.StartsWith(world.Get<ILocalization>()->Get(words))) << shown.Std();
        world.App.Play("tap Buttons/A\nwait gone screen MessageBoxScreen");
    }
}

TEST(Panels, OneOfThePerksOnOfferStays) {
    HangarWorld world;
    Ref<RuzivevedoModule> fleet = world.Get<RuzivevedoModule>();
    Ref<SubmarineItem> boat = fleet->GetActiveSubmarine();
    SharedLogicCommand::PerksModule::LevelUp(boat, 5);
    List<String> offered = world.Get<PerksModule>()->PerksToChoose(boat->SerialId);
    ASSERT_EQ(offered.Count(), 2);
    auto choose = [&] { return world.Screens->Show<UiChoosePerkPanel>(TavrinLib::UI::GuiScreenType::Dialog); };
    choose()->SetData(boat->SerialId, offered);
    world.App.Run(0.5f);
    world.App.Tap("PerkItem#2");
    world.App.Run(0.5f);
    EXPECT_FALSE(world.Screens->AnyVisibleDialog());
    boat = fleet->GetActiveSubmarine();
    EXPECT_EQ(boat->Perks, (List<String>{offered[1]}));

    Ref<UiPerksPanel> row = world.App.Make("hangar/panels/Perks")->Find<UiPerksPanel>();
    row->UpdatePerks(boat);
    EXPECT_EQ(row->All<UiPerkItem>(engine::Down).size(), 1u);

    choose()->SetData(boat->SerialId, {});
    world.App.Frames(2);
    EXPECT_FALSE(world.Screens->AnyVisibleDialog()) << "nothing to choose from";
}

} // namespace
