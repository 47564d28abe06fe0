/*
 * Plays the shop through taps on a whole game and compares what the player owns with what was
 * promised. Customer does the comparing: Buy takes stock with Owned, adds the rewards of the item,
 * pays, and takes stock again. The Shop tests cover cards, offers, tabs and the ways in and out;
 * the Purchase tests break a purchase off at different points and restart the game to see what is
 * granted. Some steps change the state behind the game's back, which a server would refuse, so
 * their order and settings matter.
 */
#include "engine/core/Scenes.h"
#include "engine/platform/Files.h"
#include "engine/templates/Templates.h"
#include "game/analytics/GameStatistics.h"
#include "game/services/gameserver/CommandProcessor.h"
#include "game/services/texts/Grouped.h"
#include "game/shop/KeldrathPurchaser.h"
#include "game/start/SteppedGame.h"
#include "game/ui/shop/UiPremiumShopMenu.h"
#include "game/ui/shop/offers/UiSpecialOfferBasePanel.h"
#include "sharedlogic/commands/SharedLogicCommand.h"
#include "sharedlogic/modules/BlueprintModule.h"
#include "sharedlogic/modules/MoneyModule.h"
#include "sharedlogic/modules/PremiumModule.h"
#include "sharedlogic/modules/RuzivevedOpecialOffersModule.h"
#include "sharedlogic/modules/RuzivevedoDailyRewardsModule.h"
#include "sharedlogic/modules/RuzivevedoModule.h"
#include "sharedlogic/modules/SubmarinePremiumShopModule.h"
#include "sharedlogic/modules/SubmarineRouletteModule.h"
#include "sharedlogic/tables/Definitions.h"
#include "tests/ExpectError.h"

#include <gmock/gmock.h>

using testing::HasSubstr;

namespace {

using Goods = std::map<std::string, int>; // by the type of reward; blueprints by tier too

class Customer : public SteppedGame {
public:
    using SteppedGame::SteppedGame;

    int Gold() { return Get<MoneyModule>()->GetAmount(MoneyType::MoneyTypeReal); }
    std::string Text(const String& target) { return App().Print(target).Std(); }

    Goods Owned() {
        DateTime now = Get<SharedTime>()->Now();
        // Keyed like ItemType of the rewards, so that Buy can add them up. The rest of premium is
        // rounded to days by adding 12 hours: three days less ten seconds become 3 days and almost
        // 12 hours, thus 3, where plain Days would give 2. A finish in the past counts as 0.
        Goods goods{{"hard_currency", Gold()},
                    {"soft_currency", Get<MoneyModule>()->GetAmount(MoneyType::MoneyTypeIngame)},
                    {"key_currency", Get<SubmarineRouletteModule>()->Keys()},
                    {"premium", std::max(0, (Get<PremiumModule>()->TimeToFinish(now) + TimeSpan(12, 0, 0)).Days())},
                    {"submarine", Get<RuzivevedoModule>()->GetAllRuzivevedo(false).Count()}};
        using Line = SubmarineBlueprintType;
        // A blueprint reward is checked by its tier alone, so the four lines of a tier are summed
        // into one number.
        for (int tier = 1; tier <= 6; tier++)
            for (Line line : {Line::Hull, Line::Engine, Line::MainWeapon, Line::SecondWeapon})
                goods[fmt::format("bp{}", tier)] += Get<BlueprintModule>()->GetSubmarineBlueprintsAmount(line, tier);
        return goods;
    }

    // Through its card; it must grant what the card says, and leave the player in the shop or in the hangar.
    void Buy(const Ref<PremiumShopItemDef>& item) {
        SCOPED_TRACE(item->Id.Std());
        auto shop = Get<SubmarinePremiumShopModule>();
        SharedLogicCommand::RuzivevedoDailyRewardsModule::ClaimAllAvailableRewards(); // else premium brings them too
        Keldrath::UiPremiumShopMenu::Open(item->TabId);
        App().Frames(3);
        std::string card = Text("Cards/" + item->Id);
        // Taken after the daily rewards are claimed and before the tap, so the purchase alone can
        // explain a difference.
        Goods expected = Owned(), granted;
        for (const Ref<ChestsRewardDef>& reward : shop->GetRewards(item->Id))
            granted[reward->ItemType == "bp" ? fmt::format("bp{}", reward->Tier) : reward->ItemType.Std()] +=
                reward->Amount;
        for (const auto& [type, amount] : granted) {
            EXPECT_THAT(card, HasSubstr(type == "submarine" ? "Speed" : Grouped(amount).Std()));
            expected[type] += amount;
        }
        App().Tap(item->Id + "/Buy");
        // Gold is spent after a question in the game, and expected falls by the price; real money
        // goes through the store's sheet, whose price must be the one on the card.
        if (shop->IsItemIngamePrice(item)) {
            expected["hard_currency"] -= shop->GetItemIngamePrice(item)->CurrencyAmount;
            App().Tap("Buttons/A");
        } else {
            EXPECT_THAT(card, HasSubstr(Text("Sheet/Price")));
            App().Tap("Sheet/Confirm");
        }
        App().Run(1);
        // Compares all counters, so a reward too many fails as well as one that is missing.
        EXPECT_EQ(Owned(), expected);

        EXPECT_EQ(App().Visible("screen MessageBoxScreen"), granted.contains("premium"));
        // The map is sorted and bp comes before the other kinds, so a look at its first key is
        // enough. An item without rewards would leave no first key, so each one sold here must
        // have some.
        bool hasBlueprints = granted.begin()->first.starts_with("bp");
        EXPECT_EQ(App().Visible("screen DiDuzeredaroDuzuvEvaredUdodiz"), hasBlueprints);
        for (int i = 0; i < 2; i++) { // a premium boat announces the design that it opens a little later
            while (auto dialog = Get<Gui>()->TopDialog()) Get<Gui>()->Close(*dialog);
            App().Run(1);
        }
        bool leaves = item->TabId == "Special" || granted.contains("submarine");
        EXPECT_TRUE(App().Visible(leaves ? String("screen UiBoatMenuController") : "Cards/" + item->Id));
    }
};

} // namespace

TEST(Shop, EveryItemGrantsWhatItsCardShows) {
    Customer game({.as = PresetPlayer::veteran});
    for (const auto& item : game.Get<Definitions>()->PremiumShopItemDefs)
        if (item->TabId != "Special" && item->Id != "boat_west_t2_prem") game.Buy(item); // that one is on offer
    EXPECT_EQ(game.Get<RuzivevedoModule>()->GetActiveSubmarine()->ItemId, "east_t4_prem");
}

TEST(Shop, EveryKindOfOfferHasItsCardAndIsSold) {
    Customer game({.as = PresetPlayer::veteran, .groupB = true});
    auto tables = game.Get<Definitions>();
    auto offers = game.Get<RuzivevedOpecialOffersModule>();
    for (const EnumValue& kind : EnumNames<OfferType>()) {
        SCOPED_TRACE(kind.name);
        auto type = static_cast<OfferType>(kind.value);
        if (type == OfferType::Trophy)
            SharedLogicCommand::RuzivevedOpecialOffersModule::AddLagueOffer();
        else if (!offers->HasOffer(type))
            SharedLogicCommand::RuzivevedOpecialOffersModule::UnlockOfferType(String(kind.name));
        SpecialOfferState offer = offers->GetCurrentOffer(type);
        Ref<OfferDef> def = tables->OfferDefDict.At(offer.OfferId);
        // The panel belongs to the hangar, where Buy ends for these items, so the next round finds
        // it again.
        engine::Scenes::Find<Keldrath::UiSpecialOfferBasePanel>()->SetView(offer);
        game.App().Frames();
        EXPECT_THAT(game.Text("Left/Offer"), HasSubstr(game.Get<ILocalization>()->Get(def->Name).Std()));
        game.Buy(tables->PremiumShopItemDefDict.At(def->PremiumItemId));
    }
}

TEST(Shop, TheOffersCardCountsDownAndLeadsToItsTab) {
    Customer game;
    game.App().Run(2);
    EXPECT_THAT(game.Text("Left/Offer"), testing::ContainsRegex("Starter pack\n47:59:..\n3.98 USD\n1.99 USD"));
    // The offer has 48 hours, so 49 are sure to end it while its card is on view.
    game.Play("tap Left/Offer\nwait Cards/offer_starter\nskip 49\nwait gone Cards/offer_starter"); // in the open shop
    game.Play("tap Rail/Keys\ntap Back\nadvance 3");
    EXPECT_FALSE(game.App().Visible("text:\"Starter pack\""));
}

TEST(Shop, TheCardsThatNoOfferUsesShowOneToo) {
    Customer game;
    game.App().Run(1);
    for (const char* kind : {"Emblem", "BoatPremium"}) {
        auto card = engine::Templates::Load(Format("shop/offers/{}", kind))
                        ->Copy({.parent = &game.Get<Gui>()->Canvas().Owner()});
        // Both kinds use this name, so the copy must be gone before the next is looked up by it.
        card->SetName("Spare");
        card->Find<Keldrath::UiSpecialOfferElementBase>()->SetView(
            game.Get<RuzivevedOpecialOffersModule>()->GetCurrentOffer(OfferType::Starter));
        EXPECT_THAT(game.Text("Spare"), testing::AllOf(HasSubstr("Starter pack\n47:"), HasSubstr("1.99 USD")));
        card->DestroyNow();
    }
}

TEST(Shop, NoBoatIsSoldWithoutABerth) {
    // GiveSubmarine changes the state without a command, which a server would reject for its
    // different hash; with UseLocalState none is asked.
    Customer game({.as = PresetPlayer::veteran, .settings = R"({"UseLocalState": true})"});
    auto fleet = game.Get<RuzivevedoModule>();
    while (fleet->GetEmptySlot() != -1 || fleet->SlotAvailableToBuy()) fleet->GiveSubmarine("west_t1_1");
    SharedLogicCommand::RuzivevedOpecialOffersModule::UpdateOffers(); // any command sends the news of those boats
    Keldrath::UiPremiumShopMenu::Open("Boats");
    game.Play("advance 0.1\ntap boat_east_t4_prem/Buy\nadvance 1");
    EXPECT_THAT(game.Text("screen MessageBoxScreen"), HasSubstr(game.Get<ILocalization>()->Get("AllSlot").Std()));
    // Refused before the store opens, so the player cannot pay for a boat that has no room.
    EXPECT_FALSE(game.App().Visible("screen StoreSheet"));
}

TEST(Shop, ABoatOnOfferHasOnePriceEverywhere) {
    Customer game;
    Keldrath::UiPremiumShopMenu::Open("Boats");
    game.App().Frames(3);
    EXPECT_TRUE(game.App().Visible("Cards/boat_east_t4_prem"));
    EXPECT_FALSE(game.App().Visible("Cards/boat_west_t2_prem"));
    game.Play("tap Rail/Special\nadvance 0.2");
    EXPECT_THAT(game.Text("Cards/offer_boat_1"), testing::AllOf(HasSubstr("6.99 USD"), HasSubstr("-30%")));
    game.Play("key Escape\ntap Menu/Tree\nadvance 0.5\ndrag at 1500,500 by -1200,0\nadvance 2");
    EXPECT_THAT(game.Text("west_t2_prem"), HasSubstr("6.99 USD"));
    game.Play("tap west_t2_prem");
    EXPECT_THAT(game.Text("UiBuySubmarineMenuController/Buy"), HasSubstr("6.99 USD"));
}

TEST(Shop, ClosesItselfWhenARebuildFindsNothingToSell) {
    Customer game;
    game.Play("tap Money/Hard\nwait Panel/HardMoney");
    // rows is a handle to the tables' own list, so clearing it empties the shop; Copy makes a
    // separate list to refill it from.
    auto rows = game.Get<Definitions>()->PremiumShopItemDefs, all = rows.Copy();
    rows.Clear();
    game.Get<Purchaser>()->OnProductsLoaded();
    // Put back before another frame runs, so the shop closes by what the rebuild found, not by
    // what is there later.
    rows.AddRange(all);
    game.Play("wait gone screen UiPremiumShopMenu\nwait Corner/Battle");
}

TEST(Shop, EachWayInOpensItsTab) {
    Customer game;
    // With less than 800 gold soft_100000 is too dear, and that is what makes Buttons/A lead to
    // HardMoney.
    ASSERT_LT(game.Gold(), 800);
    game.Play(R"(tap Money/Keys
                 wait Panel/Keys
                 tap Money/Hard
                 wait Panel/HardMoney
                 tap Money/Soft
                 advance 0.1
                 tap soft_100000/Buy
                 tap Buttons/A
                 wait Panel/HardMoney
                 tap Back
                 tap Home/GetPremium
                 advance 0.1
                 tap premium_3/Buy
                 tap Sheet/Confirm
                 tap MessageBoxScreen/Panel/Buttons/A
                 advance 3)");
    if (game.App().Visible("screen UiChestRewardQueueScreen")) game.Play("tap Moment/Button");
    game.Play("tap Back\ntap Home/Premium\nwait screen UiPremiumDescriptionScreen\nadvance 1");
    // Three days were bought and a few seconds have passed, hence 2 days and 23 hours.
    EXPECT_THAT(game.Text("screen UiPremiumDescriptionScreen"), testing::AllOf(HasSubstr("X2"), HasSubstr("2 d 23 h")));
    game.Play("tap Panel/Shop\nwait Panel/PremiumSub");
}

TEST(Shop, AHiddenShopLeavesTheScreensAlone) {
    Customer game({.as = PresetPlayer::veteran});
    game.Play("tap Money/Hard\nwait Panel/HardMoney\ntap Back\ntap UiMainScreenController/Settings\nadvance 1");
    // Started without the shop's card, so the grant arrives while the shop is hidden and must not
    // bring it or the hangar forward.
    game.Get<Purchaser>()->BuyProductID("boat_west_t2_prem");
    game.Play("tap Sheet/Confirm\nadvance 1");
    EXPECT_TRUE(game.App().Visible("screen UISettings"));
}

TEST(Purchase, CancelledOrFailedGrantsNothing) {
    ExpectError("already startet");
    Customer game;
    int gold = game.Gold();
    game.Play("tap Money/Hard\nadvance 0.1\ntap hard_100/Buy\nwait screen StoreSheet");
    EXPECT_THAT(game.Text("screen StoreSheet"), HasSubstr("Nothing is charged"));
    EXPECT_FALSE(game.Get<Purchaser>()->BuyProductID("hard_300"));
    game.Play("key Escape\nadvance 1");
    EXPECT_FALSE(game.Get<Gui>()->AnyVisibleDialog());

    engine::Local::Fail("Store", "PaymentDeclined");
    game.Play("tap hard_100/Buy\nwait screen GenericMessageBoxScreen");
    EXPECT_THAT(game.Text("screen GenericMessageBoxScreen"), HasSubstr("PaymentDeclined"));
    EXPECT_FALSE(game.Get<Purchaser>()->BuyProductID("moon"));
    // A purchase kept for later would be granted at the next start, so the gold is compared after
    // one.
    game.Restart();
    game.App().Run(1);
    EXPECT_EQ(game.Gold(), gold);
}

TEST(Purchase, IsGrantedOnceWheneverTheGameEnds) {
    Customer game;
    auto isRefused = [&] { return game.Get<CommandProcessor>()->BlockedUntilGameRestart; };
    // Each row has a name, a step that prepares the break, and a condition for when the game may
    // be ended. The lambdas look services up when they run, since Restart makes new ones.
    const std::tuple<const char*, std::function<void()>, std::function<bool()>> ends[] = {
        {"the claim was refused", [&] { game.Get<CommandProcessor>()->BlockedUntilGameRestart = true; }, isRefused},
        {"the claim was not saved", [&] { game.Get<CommandProcessor>()->SetSyncAllowed(false); }, [] { return true; }},
        {"it was saved, and the store has not heard", [] {}, [] { return true; }},
        {"the server refused what was saved",
         [&] {
             // The extra boat gives the device another state than the server's, so the next
             // command fails the hash check.
             ExpectError("HASH_CHECK_FAILED");
             game.Get<RuzivevedoModule>()->GiveSubmarine("west_t1_1"); // on this device alone
         },
         isRefused}};
    // The store's file names the product until the purchase is completed.
    auto isOpen = [] { return String(engine::Files::ReadText("store.json").View()).Contains("hard_100"); };
    for (const auto& [when, prepare, hasHappened] : ends) {
        SCOPED_TRACE(when);
        int gold = game.Gold();
        game.Play("tap Money/Hard\nadvance 0.1\ntap hard_100/Buy\nwait Sheet/Confirm");
        // Runs with the sheet already open, so that nothing but the claim meets the trouble.
        prepare();
        game.App().Tap("Sheet/Confirm");
        ASSERT_TRUE(game.Until(isOpen, 1));
        ASSERT_TRUE(game.Until(hasHappened, 5));
        // The first start settles what is still open; the second must add nothing, so gold + 100
        // holds both times.
        for (int start = 0; start < 2; start++) {
            game.Restart();
            game.App().Run(1);
            EXPECT_EQ(game.Gold(), gold + 100);
            EXPECT_FALSE(isOpen());
        }
    }
}

TEST(Purchase, OfAProductWithoutItsRowWaitsForItAndIsCountedOnce) {
    ExpectError("Can't find item with SKU");
    Customer game;
    auto sales = [] { return std::stoi(Keldrath::GameStatistics::Counter("PURCHASES_COUNT").Std()); };
    int gold = game.Gold(), before = sales();
    // Without its row the product can be paid for but not granted. Restart reads the tables again,
    // and with the row back the waiting purchase goes through.
    game.Get<Definitions>()->PremiumShopItemDefs.RemoveAll([](const auto& row) { return row->SkuId == "hard_100"; });
    game.Get<Purchaser>()->BuyProductID("hard_100");
    game.Play("tap Sheet/Confirm\nadvance 1");
    EXPECT_EQ(game.Gold(), gold);
    game.Restart();
    game.App().Run(1);
    EXPECT_EQ(game.Gold(), gold + 100);
    EXPECT_EQ(sales(), before + 1);
}
