// What the player sees of objectives while a real battle runs.
#include "engine/core/Scenes.h"
#include "engine/core/Tags.h"
#include "engine/physics/Body.h"
#include "engine/platform/Device.h"
#include "engine/ui/layout/UiTransform.h"
#include "engine/ui/widgets/Image.h"
#include "engine/ui/widgets/Slider.h"
#include "engine/ui/widgets/Text.h"
#include "game/battle/hud/modes/UIElementShipLifeIcon.h"
#include "game/battle/hud/modes/UIElementSkirmishWaveIcon.h"
#include "game/battle/hud/scores/MiniAchievementsController.h"
#include "game/battle/match/MultiplayerUtilities.h"
#include "game/battle/modes/capture/CapturePoint.h"
#include "game/battle/modes/grab/GrabPointsController.h"
#include "game/battle/modes/grab/PointForGrab.h"
#include "game/battle/modes/missions/EscortObject.h"
#include "game/battle/modes/missions/MissionBriefing.h"
#include "game/battle/modes/objectives/DamageOverTimeObject.h"
#include "game/battle/modes/survival/SurvivalGameModesWavesSetting.h"
#include "game/battle/modes/survival/SurviveGameMode.h"
#include "game/battle/vessels/ShipBase.h"
#include "game/core/PlayerPrefsExtended.h"
#include "game/ui/play/QuickBattle.h"
#include "tests/game/battle/StillBattle.h"
#include "tests/game/battle/modes/Referee.h"
#include "tests/game/core/GameWorld.h"

#include <gtest/gtest.h>

namespace objectives {

// Brings battles into a chosen state and compares the panels, badges and zones with it. The common
// course is that a Referee starts the mode, Play or PlayUntil repeats a turn that places the
// ships, and the panel is read afterwards. Some tests also hand a server message straight to
// PhotonServerMessageHandler, to try late, repeated or out of range ones. PartOf finds a widget by
// panel and path below the object tagged GameModeUI, and needs both that object and the child to
// exist.
template <class T> Ref<T> PartOf(const char* panel, const char* path) {
    return engine::Tags::First("GameModeUI")->ChildNamed(Format("{}/{}", panel, path))->Find<T>();
}

TEST(Objectives, AZoneIsTakenContestedAndLost) {
    Ref<Referee> battle = New<Referee>("capture");
    engine::Headless& app = battle->Game.App();
    Ref<CapturePoint> zone = CapturePoint::Instances[1];
    Vec3 middle = zone->Place().Position();
    int team = Referee::Player().GetTeam();
    // Builds the turn for PlayUntil. The inner lambda copies its captures, since player and enemy
    // are gone once hold has returned. At 45 units from the middle a ship is inside the zone, at
    // 380 outside.
    auto hold = [&](bool player, bool enemy) {
        return [=] {
            Referee::ClearTheField();
            Referee::Put(Referee::Player(), middle + Vec3(0, 0, player ? -45.f : -380.f));
            if (enemy) Referee::Put(*Referee::Living(1 - team).First(), middle + Vec3(0, 0, 45));
        };
    };

    battle->PlayUntil([&] { return zone->CaptureProgress() > 0.4f; }, hold(true, false), 20);
    EXPECT_TRUE(app.Visible("Info/Bar"));
    EXPECT_FALSE(app.Visible("Bar/Contested"));
    battle->PlayUntil([&] { return zone->IsConflicting(); }, hold(true, true), 3);
    EXPECT_TRUE(app.Visible("Bar/Contested"));

    battle->PlayUntil([&] { return zone->OwnerTeam() == team; }, hold(true, false), 20);
    // Plays an update that arrives after the capture but tells of the time before it: no owner
    // yet, progress 0.98. It must neither leave the bar open nor count a second capture.
    auto late = New<VelkarisPlugin::DataTypes::CapturePointProgressUpdate>(
        {.CapturePointId = 1, .OwnerTeamId = NoTeam, .CapturingTeamId = team, .CaptureProgress = 0.98f});
    battle->Game.Get<PhotonServerMessageHandler>()->OnServerMessage({.CapturePointProgressUpdate = late});
    battle->Play(2, hold(true, false));
    EXPECT_FALSE(app.Visible("Info/Bar"));
    EXPECT_TRUE(app.Visible("Zones/Own/ZoneFlag"));
    EXPECT_EQ(Referee::Player().GetCustomProperty(CustomProperties::CP_CAPTURED_COUNT, nullptr, 0), 1);

    battle->PlayUntil([&] { return app.Visible("Info/Warning"); }, hold(false, true), 3);
    // Index 1 in Instances is the zone the player knows as B.
    EXPECT_EQ(app.Print("Info/Warning").Trim(), "The enemy is taking point B!");
    battle->PlayUntil([&] { return zone->OwnerTeam() == 1 - team; }, hold(false, true), 30);
    EXPECT_TRUE(app.Visible("Zones/Other/ZoneFlag"));
    EXPECT_TRUE(app.Visible("Strip/Other/Number"));
}

TEST(Objectives, AZoneCreditsItsNewOwnersAndWhoeverSinksAnEnemyInIt) {
    StillBattle battle({.what = "capture"});
    const CapturePoint& zone = *CapturePoint::Instances[0];
    battle.me->Rigidbody()->Teleport(zone.Place().Position());
    battle.enemy->Rigidbody()->Teleport(zone.Place().Position() + Vec3(0, 0, 50));
    battle.Run(0.5f);
    auto captures = [&] { return battle.me->GetCustomProperty(CustomProperties::CP_CAPTURED_COUNT, nullptr, 0); };
    int own = battle.me->GetTeam();
    // The enemy's capture comes first: the player sits in the zone both times, yet only the
    // capture by the own team counts, so captures() gives 0, then 1.
    for (int owner : {1 - own, own}) {
        auto taken = New<VelkarisPlugin::DataTypes::CapturePointProgressUpdate>(
            {.CapturePointId = 0, .OwnerTeamId = owner, .CapturingTeamId = owner, .CaptureProgress = 1});
        battle.game.Get<PhotonServerMessageHandler>()->OnServerMessage({.CapturePointProgressUpdate = taken});
        EXPECT_EQ(captures(), owner == own ? 1 : 0);
    }

    // From the top the player looks towards smaller z, so the row of icons is mirrored: C then
    // lies 136 to the left of A instead of to the right.
    bool startsAtTheTop = battle.me->GetSpawnPoint()->Forward().z < 0;
    float fromAToC = PartOf<engine::UiTransform>("CapturePoints", "Zones/C")->AnchoredPosition().x -
                     PartOf<engine::UiTransform>("CapturePoints", "Zones/A")->AnchoredPosition().x;
    EXPECT_EQ(fromAToC, startsAtTheTop ? -136 : 136) << "as they lie ahead";

    std::vector<MiniAchivements> badges;
    int listener = MiniAchievementsController::AchievementRecieved.Subscribe(
        [&](MiniAchivements badge) { badges.push_back(badge); });
    battle.Hit(battle.me, battle.enemy, 1);
    battle.Run(1);
    // This enemy is outside the zone, so it brings the plain badge; the first kill must bring only
    // the one for the zone.
    battle.Hit(battle.me, battle.enemies[1], 1);
    battle.Run(1);
    // The listener holds badges by reference and the event is static, so it must go before badges
    // does.
    MiniAchievementsController::AchievementRecieved.Unsubscribe(listener);
    EXPECT_EQ(std::ranges::count(badges, MiniAchivements::kill_enemy_in_cp), 1);
    EXPECT_EQ(std::ranges::count(badges, MiniAchivements::kill_enemy), 1);
}

TEST(Objectives, GrabPointsComeOnceAWaveAndEndWithTheLevel) {
    Ref<Referee> battle = New<Referee>("grab");
    battle->PlayUntil([] { return PointForGrab::Instances.Count() == 3; }, Referee::ClearTheField, 20);
    EXPECT_FALSE(battle->Game.App().Visible("CapturePoints/Zones"));
    // The wave is told a second time: the ids must stay 1, 2 and 3, with no second set.
    auto repeated = New<VelkarisPlugin::DataTypes::GrabPointsSpawnWave>();
    battle->Game.Get<PhotonServerMessageHandler>()->OnServerMessage({.GrabPointsSpawnWave = repeated});
    EXPECT_EQ(GrabPointsController::PointsForGrab.Values(), (List<int>{1, 2, 3}));

    engine::Device::IsEditor = true; // slots are drawn for designers
    battle->Game.App().Frames();
    // The flag is shared by the whole process, so it goes back at once; the frames above only have
    // to run through.
    engine::Device::IsEditor = false;
    MultiplayerUtilities::BackToHangar();
    ASSERT_TRUE(battle->ReturnsToHangar());
    // The map is static and would otherwise carry ids of points from the old level into the next.
    EXPECT_EQ(GrabPointsController::PointsForGrab.Count(), 0);
}

TEST(Objectives, TheEscortedShipMovesOnlyInCompany) {
    Ref<Referee> battle = New<Referee>("c1_m3_easy");
    engine::Headless& app = battle->Game.App();
    Ref<EscortObject> convoy = EscortObject::Instance;
    auto stayAt = [&](Vec3 offset) {
        // Copies convoy and offset, but reads the position anew on each turn, because the ship
        // moves on meanwhile.
        return [=] {
            Referee::SinkEnemies();
            Referee::Put(Referee::Player(), convoy->Place().Position() + offset);
        };
    };
    battle->Play(20, stayAt({0, 45, 0}));
    EXPECT_FALSE(app.Visible("UIEscortGameModePanel/Warning"));
    EXPECT_FALSE(app.Visible("Strip/Other/Number")) << "the waves have no score";
    EXPECT_NEAR(convoy->TotalProgress(), 0.09, 0.02);
    EXPECT_LT(Distance(Referee::SpecialShip()->Place().Position(), convoy->Place().Position()), 1);
    EXPECT_FLOAT_EQ(PartOf<engine::Slider>("UIEscortGameModePanel", "Progress/Wave2")->Value(), 0.7f);

    // The first three seconds let the ship come to rest; only the next three are measured, and
    // they must add nothing at all.
    battle->Play(3, stayAt({0, 0, -330}));
    float stoppedAt = convoy->TotalProgress();
    battle->Play(3, stayAt({0, 0, -330}));
    EXPECT_EQ(convoy->TotalProgress(), stoppedAt);
    EXPECT_EQ(app.Print("UIEscortGameModePanel/Warning").Trim(), "The ship only moves while you are near.");
}

TEST(Objectives, TheGuardsPanelShowsWavesAndWarnsOfTheShipsHull) {
    Ref<Referee> battle = New<Referee>("c1_m1_easy");
    const char* panel = "UIWaveBasedGameModePanel";
    battle->PlayUntil([] { return !!PlayerController::FindPlayerController(502); }, Referee::SinkEnemies, 30);
    battle->Play(3);
    EXPECT_FLOAT_EQ(PartOf<engine::Slider>(panel, "Progress/Wave1")->Value(), 0.65f / 0.95f);
    EXPECT_EQ(PartOf<engine::Image>(panel, "Progress/Wave1/Handle")->Sprite()->Name(), "escort_3G");
    EXPECT_EQ(PartOf<engine::Image>(panel, "Progress/Wave2/Handle")->Sprite()->Name(), "escort_3R");

    PlayerController& ship = *Referee::SpecialShip();
    Referee::Hurt(ship, static_cast<float>(ship.GetHealth()) * 0.9f);
    battle->Game.App().Run(0.5f);
    EXPECT_NEAR(PartOf<engine::Slider>(panel, "Hull")->Value(), 0.1, 0.03);
    EXPECT_EQ(battle->Game.App().Print("UIWaveBasedGameModePanel/Warning").Trim(), "The ship is badly damaged!");

    battle->PlayUntil([] { return !!PlayerController::FindPlayerController(504); }, Referee::SinkEnemies, 30);
    battle->Play(3); // the last wave is here, and the time goes on
    EXPECT_EQ(battle->Game.App().Print("UIWaveBasedGameModePanel/Goal").Trim(),
              "Hold out until 00:00, or sink the rest");
}

TEST(Objectives, TheSkirmishPanelFollowsTheWavesUpToTheBoss) {
    Ref<Referee> battle = New<Referee>("c1_m4_easy");
    const char* panel = "UISkirmishGameModePanel";
    Ref<engine::Image> bar = PartOf<engine::Image>(panel, "Next/Fill");
    battle->Play(20);
    // 20 of 180 seconds is 0.111 of the match, and the next wave is due at 0.35 of it, so the bar
    // shows 0.111 / 0.35, about 0.32.
    EXPECT_NEAR(bar->Fill(), 20.f / 180 / 0.35f, 0.06);
    EXPECT_TRUE(battle->Game.App().Visible("Wave2/Boss"));
    EXPECT_FALSE(battle->Game.App().Visible("Waves/Wave3"));

    // Sinking the first wave brings the boss before its time; with no wave to follow, the bar is
    // full.
    battle->PlayUntil([] { return !!Referee::SpecialShip(); }, Referee::SinkEnemies, 30);
    battle->Play(3);
    EXPECT_EQ(bar->Fill(), 1);
    EXPECT_EQ(PartOf<engine::Image>(panel, "Waves/Wave1/Wave")->Colour(), Colour(1, 1, 1, 1));
    EXPECT_EQ(PartOf<engine::Image>(panel, "Waves/Wave2/Boss")->Colour(),
              UIElementSkirmishWaveIcon::CURRENT_WAVE_COLOR);
}

TEST(Objectives, ABriefingThatWasReadMayBeSkipped) {
    SteppedGame game;
    PlayerPrefsExtended::SetBool("SkipCampaignBriefing", true);
    QuickBattle::Start({.what = "c1_m0_easy"});
    // Ten seconds pass with the card open and nothing spawns, so this first briefing does not
    // close by itself even with the setting on.
    game.Play("wait Card/Panel/Start 90\nadvance 10");
    EXPECT_FALSE(Referee::Player().IsSpawned());
    EXPECT_EQ(game.App().Print("Card/Panel/Title").Trim(), "First watch");
    game.Play("key Space\nwait gone Card/Panel/Start");
    MultiplayerUtilities::BackToHangar();
    // The briefing has been read by now, and no key is scripted for it this time.
    game.Play("wait screen UiMainScreenController 60\nbattle c1_m0_easy"); // lasts until the vessel has spawned
}

TEST(Objectives, ANewWaveOfSurvivalReplacesTheOneThatIsCountedDown) {
    Ref<Referee> battle = New<Referee>("survival");
    Ref<SurviveGameMode> mode = engine::Scenes::Find<SurviveGameMode>();
    battle->Play(2);
    EXPECT_EQ(mode->CurrentWave(), 1);
    // Two seconds of the countdown are gone and 3 remain; 3 / 5 is the 0.6 expected here.
    EXPECT_NEAR(mode->CurrentWaitTimeNormalized(), 0.6, 0.1);
    EXPECT_EQ(battle->Game.App().Print("WaveCountdown"), "Wave 1\n3\n");

    // The number in the request counts from zero: 98 asks for wave 99, the one looked up below.
    auto beyondTheTable = New<VelkarisPlugin::DataTypes::BotsWaveRequest>({.Wave = 98});
    battle->Game.Get<PhotonServerMessageHandler>()->OnServerMessage({.BotsWaveRequest = beyondTheTable});
    battle->Play(4);
    // Six seconds after the start the first countdown would have run out, so an empty field shows
    // that it was replaced. Two seconds later the new one has ended and four bots are there.
    EXPECT_EQ(Referee::Living(1).Count(), 0);
    battle->Play(2);
    EXPECT_EQ(MultiplayerUtilities::GetBotIds(), (List<int32_t>{500, 501, 502, 503}));
    EXPECT_EQ(mode->SurvivalGameModesWavesSetting()->GetBotsParamsByWave(99).BotsCount, 4);
    EXPECT_FALSE(battle->Game.App().Visible("WaveCountdown/Counter"));
}

TEST(Objectives, AVentHurtsWhoStaysInItAndSparesWhoPassesThrough) {
    Ref<Referee> battle = New<Referee>("team", "LevelCTP03");
    battle->Play(8, Referee::ClearTheField); // until the shield of a new vessel is gone
    battle->Heals = false;
    Vec3 plume = engine::Scenes::Find<DamageOverTimeObject>()->Place().Position() + Vec3(0, 10, 0);
    auto stayAt = [](Vec3 place) {
        return [=] {
            Referee::ClearTheField();
            Referee::Put(Referee::Player(), place);
        };
    };
    int whole = Referee::Player().GetHealth();
    // Two stays of 1.25 seconds put 2.5 seconds in the plume without harm, because leaving it must
    // start the wait for damage anew.
    for (int pass = 0; pass < 2; ++pass) {
        battle->Play(1.25f, stayAt(plume));
        battle->Play(0.5f, stayAt({0, -120, 0}));
    }
    EXPECT_EQ(Referee::Player().GetHealth(), whole);
    battle->PlayUntil([&] { return Referee::Player().GetHealth() < whole; }, stayAt(plume), 3);
    // PlayUntil stops at the first loss, so this is the size of a single hit.
    EXPECT_NEAR(whole - Referee::Player().GetHealth(), 150, 30);
}

TEST(Objectives, ALostLifeSinksOnceAndComesBackWithTheNextBattle) {
    GameWorld world;
    Ref<engine::Object> life = world.App.Make("hud/modes/ShipLifeIcon");
    Ref<UIElementShipLifeIcon> icon = life->Find<UIElementShipLifeIcon>();
    // Each call goes on from the state the one before left, so the four checks below must keep
    // their order.
    auto alphaAfter = [&](auto change) {
        change();
        world.App.Run(0.2f);
        return life->ChildNamed("Boat")->Find<engine::Image>()->Colour().a;
    };
    EXPECT_EQ(alphaAfter([&] { icon->ShowDamagedAnimation(); }), 1); // still flashing
    // A second call after 0.2 seconds must not restart the animation: a fresh start would show
    // alpha 1 again, as above.
    EXPECT_LT(alphaAfter([&] { icon->ShowDamagedAnimation(); }), 0.3);
    EXPECT_LT(alphaAfter([&] { icon->Enable(true); }), 0.3);
    // UpdateState is what lets Enable bring the icon back; Enable alone left it faded.
    EXPECT_EQ(alphaAfter([&] { icon->UpdateState(), icon->Enable(true); }), 1);
}

} // namespace objectives
