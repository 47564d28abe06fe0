#include "engine/templates/Templates.h"
#include "engine/ui/widgets/Image.h"
#include "engine/ui/widgets/Slider.h"
#include "game/battle/bots/BotBehaviour.h"
#include "game/battle/controls/PlayerMovement.h"
#include "game/battle/hud/controls/UIButtonAbility.h"
#include "game/battle/hud/controls/UIPlayerControls.h"
#include "game/battle/hud/controls/UIPlayerControlsPreset.h"
#include "game/battle/hud/controls/UIShipAbilities.h"
#include "game/battle/hud/controls/UIWeaponSwitchButton.h"
#include "game/battle/hud/ship/UIPlayerShipHud.h"
#include "game/battle/player/PlayerEquipment.h"
#include "game/battle/vessels/ShipHardpoint.h"
#include "game/battle/vessels/ShipHardpointSystem.h"
#include "tests/game/battle/hud/HudBattle.h"

#include <gmock/gmock.h>

namespace {

TEST(HudControls, EveryLayoutSteersAndEndsTheAutopilot) {
    HudBattle battle;
    auto& controls = battle.Part<UIPlayerControls>("Player");
    struct Case {
        PlayerControlsPresetId layout;
        const char *steer, *throttle;
        Vec2 axes;
        float thrust;
    };
    using enum PlayerControlsPresetId;
    const Case cases[] = {
        {Joystick, "finger on Joystick/Stick\nfinger by 200,0", "tap at 372,280", {1, 0}, 1},
        {Classic, "finger on Classic/Dive", "tap Classic/Slower", {0, -1}, -0.5f},
        {Slider, "finger on Sliders/Rudder\nfinger by -120,0", "tap at 372,208", {-1, 0}, 0.5f},
    };
    for (const Case& one : cases) {
        SCOPED_TRACE(one.steer);
        controls.SetPlayerInput({}, battle.me->Movement(), one.layout, AimButtonPresetId::Left);
        battle.Play("tap Autopilot\nadvance 1");
        EXPECT_TRUE(controls.IsAutopilotActive());
        battle.Play(one.steer);
        EXPECT_FALSE(controls.IsAutopilotActive());
        battle.me->Movement()->SetThrusterValue(0);
        battle.Play(one.throttle); // with the other finger
        EXPECT_NEAR(controls.GetHorizontalAxis(), one.axes.x, 0.01);
        EXPECT_NEAR(controls.GetVerticalAxis(), one.axes.y, 0.01);
        EXPECT_EQ(battle.me->Movement()->GetNormalizedShipSpeed(), one.thrust);
        battle.Play("finger off");
    }

    battle.Play("tap Autopilot\nadvance 1"); // the rudder stayed where it was put, and must not end it again
    EXPECT_TRUE(controls.IsAutopilotActive());
    controls.ActivePreset->HideAll();
    EXPECT_FALSE(controls.IsAutopilotActive());
    for (const char* control : {"Rudder", "Lever", "Autopilot", "Aim/Left"}) EXPECT_FALSE(battle.Visible(control));
    controls.ActivePreset->ShowEngineControls();
    EXPECT_TRUE(battle.Visible("Lever"));
}

TEST(HudControls, WhoeverLetsTheAutopilotSteerOnlyHasToFire) {
    HudBattle battle;
    battle.LookTowards(150);
    battle.Play("key T\nadvance 5");
    EXPECT_TRUE(battle.me->CurrentBotBehaviour()->HoldsPosition());
    battle.Play("key MouseLeft\nadvance 2");
    EXPECT_GT(battle.me->GetCustomProperty(CustomProperties::TOTAL_MISSLES_COUNT, nullptr, 0), 0);
}

TEST(HudControls, TheLeverFollowsTheKeysSoThatItsOldStepWorksAgain) {
    HudBattle battle;
    battle.Play("tap at 372,280\nkey S\nkey S");
    EXPECT_EQ(battle.me->Movement()->GetNormalizedShipSpeed(), 0);
    battle.Play("tap at 372,280");
    EXPECT_EQ(battle.me->Movement()->GetNormalizedShipSpeed(), 1);
}

TEST(HudControls, TorpedoesWaitForTheLockAndTheSector) {
    HudBattle battle;
    Ref<ShipSubsystemBase> tubes = battle.Subsystem(battle.me, battle.Tubes);
    battle.LookTowards(-90);
    battle.Run(12);
    battle.Play("key MouseLeft\nwait Abilities/OutOfSector 0");
    EXPECT_LT(battle.Part<engine::Transform>("Player/Abilities/OutOfSector/Side").LocalScale().x, 0);

    battle.LookTowards(0);
    ASSERT_TRUE(battle.game.Until([&] { return battle.me->GetHud()->LockingTarget; }, 3));
    battle.Play("key MouseLeft\nwait Abilities/Locking 0\nadvance 2");
    EXPECT_TRUE(tubes->IsReadyToUse());

    battle.Play("key MouseLeft\nadvance 1");
    EXPECT_FALSE(tubes->IsReadyToUse());
    EXPECT_LT(battle.Part<engine::Image>("Player/Abilities/Fire/Reload").Fill(), 0.3f);
    battle.Play("wait text:\"Torpedo hit\"");

    battle.Play("key G"); // the still battle has held the turret's fire behind the toggle's back
    battle.Play("key G\nwait text:\"Turret hit\"");

    battle.Run(15);
    battle.Play("down MouseLeft\nadvance 1");
    EXPECT_FALSE(tubes->IsReadyToUse());
    battle.Run(20);
    EXPECT_TRUE(tubes->IsReadyToUse()) << "one press is one shot, however long it lasts";
}

TEST(HudControls, EachTorpedoIsMeasuredByItsOwnReach) {
    constexpr float BeyondTheHeavyOne = 590;
    HudBattle battle({.boat = "east_t4_prem", .modules = {"torp_heavy_1"}});
    battle.PutInSight(battle.enemy, {0, 0, BeyondTheHeavyOne});
    battle.Run(12);
    battle.Play("key Q\nwait Abilities/OutOfRange 0");
    battle.Run(15);
    battle.Play("key MouseLeft\nadvance 0.2"); // an ordinary salvo, also while special torpedoes are left
    EXPECT_FALSE(battle.Visible("Abilities/OutOfRange"));
    EXPECT_FALSE(battle.Subsystem(battle.me, battle.Tubes)->IsReadyToUse());
}

TEST(HudControls, AModuleKeepsItsButtonUntilItIsSpent) {
    HudBattle battle;
    auto& panel = battle.Part<UIShipAbilities>("Player/Abilities");
    auto itemOn = [&](const char* button) {
        const auto& hardpoint = battle.Part<UIButtonAbility>(Format("Player/Abilities/{}", button)).GetHardpoint();
        return hardpoint ? hardpoint->ItemId().Std() : "";
    };
    auto fit = [&](const char* first, const char* second) {
        battle.me->Equipment()->SetItemToSlot(first, 1, 2);
        battle.me->Equipment()->SetItemToSlot(second, 1, 3);
        battle.me->Equipment()->SetItemToSlot("torp_heavy_1", 1, 4);
        battle.Run(0.1f);
        panel.UpdatePlayerEquipmentList();
    };
    fit("repair_1", "booster_1");
    fit("booster_1", "repair_1");
    EXPECT_EQ(itemOn("Module1"), "repair_1");
    EXPECT_EQ(itemOn("Module2"), "booster_1");
    EXPECT_EQ(itemOn("Torpedo1"), "torp_heavy_1");

    battle.Run(12);
    battle.Play("key Digit2\nkey Q\nadvance 2");
    EXPECT_EQ(battle.me->GetCustomProperty(CustomProperties::TOTAL_MODULES_COUNT, nullptr, 0), 1);
    EXPECT_EQ(itemOn("Module2"), "");
    EXPECT_EQ(itemOn("Torpedo1"), "");
    EXPECT_NE(itemOn("Fire"), ""); // the tubes outlast the special torpedo
}

TEST(HudControls, WidgetsThatNoLayoutUsesWorkToo) {
    HudBattle battle;
    Ref<engine::Object> made = engine::Templates::FromText(R"(
        <object name="Spare" rect="stretch">
          <UIWeaponSwitchButton icon="#Icon" weaponReloading="#Row" crosshairReloading="#Arc"/>
          <object name="Icon"><Image colour="red" hit="false"/></object>
          <object name="Dial"><Image hit="false"/></object>
          <use template="hud/ship/ReloadArc" name="Arc"/>
          <object name="Row">
            <UIWeaponReloading bulletsContainer="#" separatorsContainer="#../Dial" bulletPrefab="#../Arc/Bullet" separatorPrefab="#../Arc/Separator"/>
          </object>
        </object>)")
                                   ->Copy({.parent = &UIPanelsBehaviour::Instance->Owner()});
    made->Find<UIWeaponSwitchButton>()->Setup(battle.me->HardpointSystem()->GetHardpointById(battle.Tubes), {});
    battle.Run(12);
    EXPECT_FALSE(made->ChildNamed("Row")->IsActive()); // a burst's bar shows only while it reloads
    battle.Play("key MouseLeft\nadvance 1");
    EXPECT_TRUE(made->ChildNamed("Row")->IsActive());
}

} // namespace
