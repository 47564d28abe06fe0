/*
 * Builds small shops from template text and checks how they look up items, validate the ships in a
 * package and choose the offer for a level. The shop is reached through its static Instance and
 * only one may exist, so an earlier shop has to be gone before a test makes its own. The offer
 * also depends on claims, preferences and owned ships, which the last test changes step by step.
 */
#include "engine/templates/Templates.h"
#include "game/battle/player/PlayerShipSlots.h"
#include "game/battle/vessels/ZYV_ShipConstructor.h"
#include "game/core/PlayerPrefsExtended.h"
#include "game/legacy/premium/ZYV_PremiumShop.h"
#include "game/start/SteppedGame.h"
#include "tests/ExpectError.h"
#include "tests/game/core/GameWorld.h"

#include <gtest/gtest.h>

// Puts the given lists inside a shop object; the copy is what becomes Instance, if there is none
// yet.
static Ref<engine::Object> MakePremiumShop(const std::string& lists) {
    return engine::Templates::FromText("<object name='Shop'><ZYV_PremiumShop>" + lists + "</ZYV_PremiumShop></object>")
        ->Copy();
}

TEST(OlderPremiumShop, FindsByNameAndChecksItsShips) {
    GameWorld world;
    ExpectError("Something wrond with package wrong. Check Ships");
    MakePremiumShop(R"(
        <list field="allItemList"><PremiumShopItem Name="a" CurrencyName="HARD" Count="5" Items="subsystems/AuxWeapon" DebugRealPrice="0.99"/></list>
        <list field="dialyRewards"><PremiumShopItem Name="a"/><PremiumShopItem Name="b" CurrencyName="SOFT"/></list>
        <list field="packagesList"><PremiumPackagesItem Name="wrong"><list field="PackShips">
          <PremiumPackShip shipRef="Ships/east_t1_1" overrideName="east_t2_1"/>
          <PremiumPackShip shipRef="Ships/east_t1_1" overrideEquipmentsList="subsystems/MainWeapon"/>
          <PremiumPackShip shipRef="Ships/east_t1_1" overrideEquipmentsList="subsystems/MainWeapon subsystems/AuxWeapon"/>
        </list></PremiumPackagesItem></list>
        <list field="oneTimeOffers"><PremiumPackagesItem Name="offer"/></list>)");
    // A second shop must destroy itself and leave the first as Instance.
    Ref<engine::Object> second = MakePremiumShop("");
    world.App.Frames();
    EXPECT_FALSE(second);

    const ZYV_PremiumShop& shop = *ZYV_PremiumShop::Instance;
    Ref<PremiumShopItem> item = shop.GetRewardByName("a");
    // "a" is in two lists. Only the one in allItemList has the currency HARD, so the equality
    // shows that this list is searched before the daily rewards.
    EXPECT_EQ(item, shop.GetPremiumShipByCurrencyName("HARD"));
    EXPECT_TRUE(shop.GetRewardByName("b"));
    EXPECT_FALSE(shop.GetRewardByName("A"));
    // "b" has this currency but is a daily reward, and those are found by name only.
    EXPECT_FALSE(shop.GetPremiumShipByCurrencyName("SOFT"));
    EXPECT_TRUE(shop.GetPackageByName("offer"));
    EXPECT_EQ(item->DebugPriceVisual(), "USD 0.99");
    // A clone keeps the items but not the debug price, which goes back to 0.
    EXPECT_EQ(item->Clone()->DebugPriceVisual(), "USD 0");
    EXPECT_EQ(item->Clone()->Items, item->Items);

    const auto& ships = shop.GetPackageByName("wrong")->PackShips;
    EXPECT_EQ(ships[0]->OverrideName(), "Ships/east_t2_1");
    EXPECT_TRUE(ships[1]->OverrideName().IsNull());
    // A ship without its own equipment list passes. One that has a list needs the main and the
    // auxiliary weapon in it, so the second ship fails, and that alone causes the error logged for
    // the package.
    EXPECT_TRUE(ships[0]->Validate());
    EXPECT_FALSE(ships[1]->Validate());
    EXPECT_TRUE(ships[2]->Validate());
}

TEST(OlderPremiumShop, TheOfferFollowsClaimsPremiumAndOwnedShips) {
    SteppedGame game;
    Ref<ZYV_PremiumShop> shipped = game.Get<ZYV_PremiumShop>();
    EXPECT_TRUE(shipped->GetOneTimeOfferByLevel(3));
    // Destroyed at once, since the next shop would otherwise remove itself as a duplicate.
    shipped->Owner().DestroyNow();

    MakePremiumShop(fmt::format(R"(<list field="oneTimeOffers">
        <PremiumPackagesItem Name="first" RequiredLevel="5" IsOneTimeOffer="true" OfferType="NonPremiumOnly"/>
        <PremiumPackagesItem Name="owned" RequiredLevel="5" IsOneTimeOffer="true" OfferType="PremiumOnly">
          <list field="PackShips"><PremiumPackShip shipRef="Ships/{}"/></list></PremiumPackagesItem>
        <PremiumPackagesItem Name="new" RequiredLevel="5" IsOneTimeOffer="true" OfferType="PremiumOnly">
          <list field="PackShips"><PremiumPackShip shipRef="Ships/east_t2_1"/></list></PremiumPackagesItem>
        <PremiumPackagesItem Name="always" RequiredLevel="5" IsUnlimited="true"/>
        <PremiumPackagesItem Name="untyped" RequiredLevel="6" IsOneTimeOffer="true"/></list>)",
                                PlayerShipSlots::Instance()->OwnedShips[0].Ship->Name));
    const ZYV_PremiumShop& shop = *ZYV_PremiumShop::Instance;
    // The first suitable offer in list order wins, so the order in the template is part of the
    // test.
    auto offer = [&] { return shop.GetOneTimeOfferByLevel(5)->Name; };
    EXPECT_EQ(offer(), "first");
    shop.GetPackageByName("first")->SetPackageClaimed(true);
    // An unlimited offer ignores its claim. "owned" and "new" are passed over as well, because the
    // player has no premium yet.
    shop.GetPackageByName("always")->SetPackageClaimed(true);
    EXPECT_EQ(offer(), "always");
    shop.GetPackageByName("first")->SetPackageClaimed(false);
    EXPECT_EQ(offer(), "first");
    // Now the player counts as premium. "first" drops out, "owned" is skipped because its ship is
    // already in a slot, and "new" is next.
    PlayerPrefsExtended::SetInt("PREMIUM_COUNT", 1);
    EXPECT_EQ(offer(), "new");
    // The level must match: the offers for 5 are not shown at 4. At 6 the only offer has no
    // OfferType, and that throws.
    EXPECT_FALSE(shop.GetOneTimeOfferByLevel(4));
    EXPECT_THROW(shop.GetOneTimeOfferByLevel(6), std::invalid_argument);
}
