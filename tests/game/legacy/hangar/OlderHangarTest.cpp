#include "engine/core/Scenes.h"
#include "engine/templates/Templates.h"
#include "game/battle/player/PlayerShipSlots.h"
#include "game/battle/vessels/ShipBase.h"
#include "game/battle/vessels/visuals/ShipEngine.h"
#include "game/core/Utilities.h"
#include "game/legacy/battle/ShipHangarBay.h"
#include "game/legacy/hangar/HangarCameraSwitcher.h"
#include "game/legacy/hangar/PartsShopItemDetailsShip.h"
#include "game/legacy/hangar/ShipDisplaySizeEqualityComparer.h"
#include "game/legacy/store/UiRuzivevedOtoreMenuController.h"
#include "game/start/SteppedGame.h"
#include "game/ui/hangar/fleet/UiSubmarineTreeMenuController.h"
#include "game/ui/hangar/fleet/UiTreeItemCollectablePanel.h"
#include "game/ui/hangar/stage/SubmarineCustomizationBehaviour.h"
#include "sharedlogic/commands/SharedLogicCommand.h"

#include <gtest/gtest.h>
#include <unordered_set>

namespace olderHangar {

using namespace Keldrath;
using engine::Down, engine::Scenes, engine::Templates, TavrinLib::UI::IGui;

static std::vector<Ref<engine::Image>> Links(const engine::Component& screen, std::string_view kind) {
    auto images = screen.All<engine::Image>(Down);
    std::erase_if(images, [&](const auto& image) { return image->Owner().Name() != kind; });
    return images;
}

static Ref<UiSubmarineItem> CardOf(const engine::Component& screen, std::string_view boat) {
    for (const Ref<UiSubmarineItem>& card : screen.All<UiSubmarineItem>(Down))
        if (card->Def()->Id == boat) return card;
    return {};
}

TEST(FactionStore, ShowsOneFactionWithItsLinksAndSellsABoat) {
    SteppedGame game;
    Ref<IGui> gui = game.Get<IGui>();
    Ref<UiRuzivevedOtoreMenuController> store = gui->Show<UiRuzivevedOtoreMenuController>();
    game.App().Run(0.5f);
    Ref<RuzivevedoModule> fleet = game.Get<RuzivevedoModule>();
    EXPECT_TRUE(CardOf(*store, fleet->GetActiveSubmarine()->ItemId.View()));

    game.Play("tap Factions/West\nadvance 0.1\ntap Factions/East\nadvance 0.1");
    EXPECT_EQ(store->All<UiSubmarineItem>(Down).size(), 12);
    EXPECT_EQ(store->All<UiTierGroupItem>(Down).size(), 6) << "no boat has tier 0";
    EXPECT_FALSE(CardOf(*store, "west_t1_1"));
    Vec3 first = CardOf(*store, "east_t1_1")->Place().Position(),
         next = CardOf(*store, "east_t2_1")->Place().Position();
    EXPECT_GT(CardOf(*store, "east_t1_2")->Place().Position().y, first.y) << "later boats stand before earlier ones";
    auto level = Links(*store, "LinkHorizontal"), slanted = Links(*store, "LinkDiagonal");
    ASSERT_EQ(level.size(), 8);
    ASSERT_EQ(slanted.size(), 1);
    EXPECT_LT((level[0]->Place().Position() - (first + next) / 2.f).Length(), (next - first).Length() / 100);
    EXPECT_NE(level[0]->Sprite(), level[1]->Sprite()) << "the second lies between two locked boats";
    EXPECT_LT(slanted[0]->Place().Right().y, 0);

    game.Play("tap Factions/West\nadvance 0.1");
    CardOf(*store, "west_t1_2")->Find<engine::Button>()->Press();
    game.App().Run(0.5f);
    EXPECT_EQ(game.Get<SubmarineCustomizationBehaviour>()->GetActiveShipBase()->ShipID, "west_t1_2");
    game.Play("tap UiBuySubmarineMenuController/Buy\nadvance 1");
    EXPECT_EQ(fleet->GetActiveSubmarine()->ItemId, "west_t1_2");
    EXPECT_FALSE(store);
}

TEST(FactionStore, AStarterStandsATierLowerAndALinkWithinATierIsUpright) {
    SteppedGame game;
    Ref<Definitions> tables = game.Get<Definitions>();
    // The store gets tables of its own, since no shipped boat is like these two.
    auto changed = New<Definitions>(*tables);
    auto starter = New<SubmarineDef>(*tables->SubmarineDefDict.At("east_t1_2"));
    auto follower = New<SubmarineDef>(*tables->SubmarineDefDict.At("east_t2_1"));
    starter->Id = "east_t0_1";
    follower->Tier = 1;
    changed->SubmarineDefs = {starter, tables->SubmarineDefDict.At("east_t1_1"), follower};
    ContainerHolder::Get().RegisterInstance<Definitions>(changed);

    auto store = game.Get<IGui>()->Show<UiRuzivevedOtoreMenuController>();
    game.Play("tap Factions/East\nadvance 0.1");
    EXPECT_EQ(CardOf(*store, "east_t0_1")->Find<UiTierGroupItem>(engine::Up), store->All<UiTierGroupItem>(Down).at(0));
    EXPECT_EQ(store->All<UiTierGroupItem>(Down).size(), 2);
    Vec3 below = CardOf(*store, "east_t1_1")->Place().Position(),
         above = CardOf(*store, "east_t2_1")->Place().Position();
    Vec3 link = Links(*store, "LinkVertical").at(0)->Place().Position();
    EXPECT_NEAR(link.x, below.x, 0.01);
    EXPECT_TRUE(below.y < link.y && link.y < above.y);
}

TEST(FactionStore, TheTreeCanDrawLinksToo) {
    SteppedGame game({.as = PresetPlayer::veteran});
    auto tree = game.Get<IGui>()->Show<UiSubmarineTreeMenuController>();
    for (int i = 0; i < 2; i++) {
        tree->StartRoutine(tree->UpdateLockers());
        game.App().Frames(3);
    }
    auto links = Links(*tree, "LinkHorizontal");
    EXPECT_GE(links.size() + Links(*tree, "LinkDiagonal").size(), 18); // more with every new boat
    auto isOpen = [](const Ref<engine::Image>& link) { return link->Colour() == Colour(0, 1, 0); };
    EXPECT_TRUE(std::ranges::any_of(links, isOpen));
    EXPECT_FALSE(std::ranges::all_of(links, isOpen));
}

TEST(OlderHangar, TheSwitchersFadeCutAndBringTheBoatIn) {
    SteppedGame game;
    Ref<engine::Object> rig = Templates::FromText(R"(<object name="Rig">
        <HangarCameraSwitcher mainCamera="#Eye" fadePanel="#Screen/Fade" timeToFade="0.5"><list field="presets">
          <HangarCameraPreset shipName="a" fov="30" slotPosition="1,2,3"/>
          <HangarCameraPreset shipName="b" fov="40" slotPosition="4,5,6" cameraPosition="0,9,0"/></list></HangarCameraSwitcher>
        <HangarCameraSwitcherNew mainCamera="#Eye"/>
        <object name="Eye"><Camera enabled="false"/></object>
        <object name="Gate" pos="0,0,30"><object name="Spawn" tags="ShipSpawnLoc" pos="0,0,90"/></object>
        <object name="Screen"><Canvas/><object name="Fade" rect="stretch" active="false"><Image/></object></object></object>)")
                                  ->Copy();
    auto switcher = rig->Find<HangarCameraSwitcher>();
    auto eye = rig->Find<engine::Camera>(Down);
    auto fade = rig->Find<engine::Image>(Down, engine::AlsoInactive);
    auto loader = game.Get<SubmarineCustomizationBehaviour>();
    switcher->GeneratePresets();
    game.App().Run(2); // the boat has glided in

    switcher->StartRoutine(switcher->ChangeCameraTo("a", true));
    EXPECT_EQ(eye->fieldOfView, 30);
    EXPECT_FALSE(fade->Owner().IsActive());
    switcher->StartRoutine(switcher->ChangeCameraTo("b", false));
    game.App().Run(0.25f);
    EXPECT_NEAR(fade->Colour().a, 0.5f, 0.1f);
    EXPECT_EQ(switcher->CurrentPresetName(), "a") << "the cut waits for the dark";
    game.App().Run(0.5f);
    EXPECT_EQ(eye->fieldOfView, 40);
    EXPECT_EQ(loader->Place().Position(), Vec3(4, 5, 6));
    switcher->StartRoutine(switcher->FadeOut());

    Ref<ShipBase> boat = loader->GetActiveShipBase();
    switcher->MoveShipToSlot(boat);
    EXPECT_NEAR(boat->Place().Position().z, 60, 1) << "a small boat starts at a third of the way";
    EXPECT_EQ(boat->ShipEngine->shipSpeedFactor, 1);
    game.App().Run(6);
    EXPECT_LE((boat->Place().Position() - Vec3(4, 5, 6)).Length(), 0.1f);
    EXPECT_LT(boat->ShipEngine->shipSpeedFactor, 0.02f);
    EXPECT_FALSE(fade->Owner().IsActive());

    HangarCameraPresetNew recorded;
    recorded.SaveData("b", *eye, loader->Place());
    rig->Find<HangarCameraSwitcherNew>()->ChangeCameraTo(*Scenes::FindNamed("a"));
    EXPECT_EQ(eye->fieldOfView, 30);
    recorded.ApplyData(*eye, rig->Place());
    EXPECT_EQ(eye->fieldOfView, 40);
    EXPECT_EQ(rig->Place().Position(), Vec3(4, 5, 6));
}

TEST(OlderHangar, ThePartsShopComparesFirepower) {
    SteppedGame game;
    auto row = Templates::FromText(R"(<object name="Row"><Canvas/><Image/><Button/>
        <PartsShopItemDetailsShip newDPS="#New" cannotBeInstall="#No" dpsIcon="#Icon" shipIcon="#Boat" button="#"/>
        <object name="New"><Text/></object><object name="No"><Text text="No"/></object>
        <object name="Icon"><Image/></object><object name="Boat"><Image/></object></object>)")
                   ->Copy();
    List<String> weapons = PlayerShipSlots::Instance()->OwnedShips[0].EquipmentList;
    auto [weak, strong] = std::ranges::minmax(weapons, {}, Utilities::CalculateShipFirepowerForItem);
    const struct {
        String has, offered;
        bool isLocked;
        Colour colour;
    } cases[] = {{weak, strong, false, {0, 1, 0}}, {strong, weak, false, {1, 0, 0}}, {weak, weak, true, {}}};
    for (const auto& c : cases) {
        row->Find<PartsShopItemDetailsShip>()->LoadItem({.EquipmentList = {c.has}}, {c.offered}, c.isLocked);
        EXPECT_EQ(row->Find<engine::Text>(Down)->Colour(), c.colour);
        EXPECT_EQ(game.App().Print("Row"), Format("{}\n", Utilities::CalculateShipFirepowerForItem(c.offered)));
        EXPECT_EQ(row->Find<engine::Button>()->Interactable(), !c.isLocked);
    }
    row->Find<PartsShopItemDetailsShip>()->LoadItem({}, {strong}, false);
    EXPECT_EQ(game.App().Print("Row"), "No\n");
    EXPECT_FALSE(row->Find<engine::Button>()->Interactable());

    using Sizes = ShipDisplaySizeEqualityComparer;
    std::unordered_set<Sizes::Size, Sizes, Sizes> sizes{Sizes::Size::Cruiser, Sizes::Size::Carrier,
                                                        Sizes::Size::Cruiser};
    EXPECT_EQ(sizes.size(), 2);
}

TEST(OlderHangar, APricesProgressFollowsThePurse) {
    SteppedGame game;
    auto panel = game.App().Make("hangar/fleet/ItemCollectable")->Find<UiTreeItemCollectablePanel>();
    panel->SetDefId("west_t2_1");
    panel->SetDefId("no such boat");
    EXPECT_EQ(panel->Def()->Id, "west_t2_1");
    int32_t held = game.Get<MoneyModule>()->GetAmount(MoneyType::MoneyTypeIngame);
    PriceDef price;
    price.CurrencyType = MoneyType::MoneyTypeIngame;
    price.CurrencyAmount = 2 * held;
    panel->SetCollectDef(price);
    EXPECT_EQ(panel->Find<engine::Text>(Down)->GetText(), Format("{} / {}", held, 2 * held));
}

TEST(OlderHangar, ABuildingOpensForFiveSecondsAndTakesItsBaysInTurn) {
    engine::Headless app;
    auto hangar = Templates::FromText(R"(<object name="Building"><EffectControl shake="true"/><ShipHangarBay>
        <list field="shipBay"><ShipBay/><ShipBay/></list>
        <list field="shipClassBuildAllowed"><ShipBayClass allowedShipSize="Frigate"/></list></ShipHangarBay></object>)")
                      ->Copy()
                      ->Find<ShipHangarBay>();
    Ref<ShipBay> first = hangar->GetAnyShipBay();
    EXPECT_NE(hangar->GetAnyShipBay(), first);
    EXPECT_EQ(hangar->GetAnyShipBay(), first);
    EXPECT_TRUE(hangar->IsHangarAllowedToBuild(ShipBase::ShipSizeClass::Frigate));
    EXPECT_FALSE(hangar->IsHangarAllowedToBuild(ShipBase::ShipSizeClass::Building));
    for (bool staysOpen : {true, false}) { // asking again does not prolong it
        hangar->OpenHangarOnSeconds();
        app.Run(3);
        EXPECT_EQ(hangar->IsOpened(), staysOpen);
    }
}

} // namespace olderHangar
