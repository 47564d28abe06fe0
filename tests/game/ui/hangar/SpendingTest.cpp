// What a player buys and sells in the hangar's dialogs, by their buttons and against the real server.
#include "game/kit/framework/Gui.h"
#include "game/start/SteppedGame.h"
#include "game/ui/modes/MapScreen.h"
#include "sharedlogic/commands/SharedLogicCommand.h"
#include "sharedlogic/modules/CustomizationModule.h"
#include "sharedlogic/modules/EnergyModule.h"
#include "sharedlogic/modules/MoneyModule.h"
#include "sharedlogic/modules/RuzivevedoModule.h"

#include <gmock/gmock.h>

namespace spendingTest {

using testing::HasSubstr;
namespace Issue = SharedLogicCommand;

class Spending : public testing::Test {
protected:
    void TearDown() override { Game.Play("wander 0"); } // compares the state with the server's

    int Gold() { return Game.Get<MoneyModule>()->GetAmount(MoneyType::MoneyTypeReal); }
    int Silver() { return Game.Get<MoneyModule>()->GetAmount(MoneyType::MoneyTypeIngame); }
    std::string Text(const String& target) { return Game.App().Print(target).Std(); }
    // Taps what asks a question, gives the question, and answers with the first button.
    std::string Confirm(const String& target) {
        Game.Play("tap " + target + "\nwait screen MessageBoxScreen");
        std::string question = Text("screen MessageBoxScreen");
        Game.Play("tap Buttons/A\nadvance 1");
        return question;
    }
    void Tire(int level) {
        while (Fleet->GetActiveSubmarine()->FatigueLevel < level) Issue::RuzivevedoModule::AddFatigue();
        Game.Play("tap UiBoatMenuController/Menu/Boats\nadvance 1");
    }

    SteppedGame Game{{.as = PresetPlayer::veteran}};
    Ref<RuzivevedoModule> Fleet = Game.Get<RuzivevedoModule>();
};

TEST_F(Spending, ATiredBoatIsRepairedForAnAdvertAndThenForGold) {
    const int gold = Gold();
    Tire(2);
    EXPECT_EQ(Text("Boat/Strength/Reward"), "-20%\n");
    EXPECT_THAT(Text("List/View/Content"), HasSubstr("\n-20%\n"));
    Game.Play("tap Boat/Strength/Restore\nwait screen Advert\nwait gone screen Advert\nadvance 1");
    EXPECT_TRUE(Game.App().Visible("Boat/Strength/Rested"));
    EXPECT_THAT(Text("List/View/Content"), testing::Not(HasSubstr("-20%")));
    EXPECT_EQ(Gold(), gold);

    Game.Play("key Escape\nadvance 1");
    Tire(2);
    EXPECT_THAT(Confirm("Boat/Strength/Restore"), HasSubstr(" 5 "));
    EXPECT_EQ(Gold(), gold - 5);
    EXPECT_EQ(Text("Boat/Strength/Reward"), "+0%\n");
}

TEST_F(Spending, ABoatThatRestsWhileThePlayerLooksOnEarnsInFullAgain) {
    Tire(1);
    Game.Play("key Escape\nskip 0.497\ntap UiBoatMenuController/Menu/Boats\nwait Boat/Strength/Restore");
    Game.Play("wait Boat/Strength/Rested 20");
    EXPECT_EQ(Text("Boat/Strength/Reward"), "+0%\n");
}

TEST_F(Spending, TheActiveBoatIsSoldForWhatTheQuestionSays) {
    const int silver = Silver(), boats = Fleet->GetRuzivevedoCount();
    const int32_t sold = Fleet->GetActiveSubmarine()->SerialId;
    Game.Play("tap UiBoatMenuController/Menu/Boats");
    std::string question = Confirm("Boat/Sell");
    EXPECT_THAT(question, HasSubstr(fmt::format(" {} ", Silver() - silver)));
    EXPECT_EQ(Fleet->GetRuzivevedoCount(), boats - 1);
    EXPECT_NE(Fleet->GetActiveSubmarine()->SerialId, sold);
}

TEST_F(Spending, AFullFleetBuysABerthWithTheBoat) {
    while (Fleet->GetEmptySlot() != -1)
        Issue::RuzivevedoModule::BuyAndEquipSubmarine("west_t1_1", Fleet->GetEmptySlot());
    const int gold = Gold(), berths = Fleet->SlotsCount();
    Game.Play("tap UiBoatMenuController/Menu/Tree\ntap east_t1_2");
    std::string question = Confirm("UiBuySubmarineMenuController/Buy");
    EXPECT_THAT(question, HasSubstr(std::to_string(gold - Gold())));
    EXPECT_EQ(Fleet->SlotsCount(), berths + 1);
    EXPECT_EQ(Fleet->GetActiveSubmarine()->ItemId, "east_t1_2");
    EXPECT_TRUE(Game.App().Visible("Corner/Battle"));
}

TEST_F(Spending, ABerthThatAStoredBoatTakesLeadsToTheNextQuestion) {
    while (Fleet->GetEmptySlot() != -1)
        Issue::RuzivevedoModule::BuyAndEquipSubmarine("west_t1_1", Fleet->GetEmptySlot());
    Issue::RuzivevedoModule::BuySubmarine("west_t1_2");
    const int berths = Fleet->SlotsCount();
    Game.Play("tap UiBoatMenuController/Menu/Tree\ntap east_t1_2");
    Confirm("UiBuySubmarineMenuController/Buy");
    EXPECT_THAT(Text("screen MessageBoxScreen"), HasSubstr("Buy a new one for 400 gold?"));
    Game.Play("tap Buttons/A\nadvance 1");
    EXPECT_EQ(Fleet->SlotsCount(), berths + 2);
    EXPECT_EQ(Fleet->GetActiveSubmarine()->ItemId, "east_t1_2");
}

TEST_F(Spending, ADecalComesOffForNothing) {
    Game.Play("tap Menu/Paint\ntap Tabs/Decals\ntap Content/decal_1");
    Confirm("UiCustomizationController/Apply");
    ASSERT_EQ(Game.Get<CustomizationModule>()->GetEquipedDecal(), "decal_1");
    const int gold = Gold();
    Game.Play("tap Content/decal_1");
    Confirm("UiCustomizationController/Apply");
    EXPECT_NE(Game.Get<CustomizationModule>()->GetEquipedDecal(), "decal_1");
    EXPECT_EQ(Gold(), gold);
}

TEST_F(Spending, AnEmptyTankIsFilledForGold) {
    const int gold = Gold();
    Issue::EnergyModule::Spend(EnergyType::EnergyTypeStandard, 5);
    Game.Get<TavrinLib::UI::Gui>()->Show<MapScreen>();
    Game.Play("tap Survival\nwait Energy/Card/Time");
    EXPECT_EQ(Text("Energy/Card/Count"), "0/5\n");
    EXPECT_THAT(Confirm("Energy/Card/Restore"), HasSubstr(" 10 "));
    EXPECT_EQ(Text("Energy/Card/Count"), "5/5\n");
    EXPECT_EQ(Gold(), gold - 10);
}

TEST(PremiumBoat, EachWayToItEndsInTheHubWithThatBoat) {
    for (const char* way :
         {"tap BoatPanel/Offer\ntap UiBuySubmarineMenuController/Offer", "tap Menu/Boats\ntap SlotOffer",
          "tap Menu/Tree\nadvance 0.5\ndrag at 1500,500 by -1200,0\nadvance 2\ntap west_t2_prem\ntap "
          "UiBuySubmarineMenuController/Buy"}) {
        SCOPED_TRACE(way);
        SteppedGame game;
        game.Play(way);
        game.Play("tap Sheet/Confirm\nadvance 4");
        EXPECT_EQ(game.Get<RuzivevedoModule>()->GetActiveSubmarine()->ItemId, "west_t2_prem");
        EXPECT_TRUE(game.App().Visible("Corner/Battle"));
    }
}

} // namespace spendingTest
