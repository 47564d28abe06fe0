#include "engine/core/Time.h"
#include "engine/templates/Templates.h"
#include "engine/ui/widgets/Image.h"
#include "engine/ui/widgets/Text.h"
#include "game/battle/hud/frame/DisconnectIndicator.h"
#include "game/battle/hud/frame/TimeController.h"
#include "game/battle/hud/frame/UIExitFromMissionWithMessageBox.h"
#include "game/battle/hud/frame/UIMissionMessages.h"
#include "game/battle/hud/frame/UIObserver.h"
#include "game/battle/hud/frame/UITeamPanel.h"
#include "game/battle/hud/scores/KillLogElementUI.h"
#include "game/battle/hud/scores/KillLogUI.h"
#include "game/battle/hud/scores/MainMenuUiGrabEffect.h"
#include "game/battle/hud/scores/ScoreUiBehaviour.h"
#include "game/battle/hud/scores/UIMiniAchievementsPanel.h"
#include "game/battle/match/IGameMode.h"
#include "game/battle/spawns/JX_SpawnSystem.h"
#include "game/core/Utilities.h"
#include "sharedlogic/commands/SharedLogicCommand.h"
#include "sharedlogic/modules/MoneyModule.h"
#include "sharedlogic/modules/RuzivevedoModule.h"
#include "tests/ExpectError.h"
#include "tests/game/battle/hud/HudBattle.h"
#include "tests/game/core/GameWorld.h"

#include <gmock/gmock.h>

namespace {

using testing::HasSubstr;

class HudTimerListener : public engine::Behaviour {
public:
    std::string heard;
    void OnTimeTick(float left) { heard += fmt::format("{} ", left); }
    void TimeExpired() { heard += "over"; }
};

} // namespace

COMPONENT(HudTimerListener, HANDLER(OnTimeTick), HANDLER(TimeExpired))

namespace {

TEST(MatchHud, AKillShowsInFeedStripAndTableAndCountsAtOnceInTheResult) {
    HudBattle battle;
    battle.Hit(battle.me, battle.enemy, 2);
    battle.Play("wait text:\"Sunk\"");
    auto rows = battle.Part<ScoreUiBehaviour>("Scores").GetAllPlayersScoreForResult();
    EXPECT_EQ(rows.Count(), 8);
    EXPECT_EQ(rows.Find([](const auto& row) { return row->isLocalPlayer; })->kills, 1);

    battle.Run(0.5f);
    std::string names = fmt::format("{}\n{}\n", battle.me->GetNickName(), battle.enemy->GetNickName());
    EXPECT_THAT(battle.Print("KillFeed"), testing::StartsWith(names));
    auto icons = battle.Part<UITeamPanel>("Scores/Strip/Enemies").All<UITeammateIcon>(engine::Down);
    EXPECT_EQ(icons.size(), 4u);
    EXPECT_EQ(std::ranges::count_if(icons, [](const auto& icon) { return icon->_Icon->Colour().a < 1; }), 1);

    battle.Play("down Tab\nadvance 1");
    EXPECT_THAT(battle.Print("Window/Other"), HasSubstr(battle.enemy->GetNickName().Std()));
    battle.Play("up Tab\nwait gone Scores/Table\ntap Scores/Open\nadvance 4\ntap Continue\nwait gone Scores/Table");
    EXPECT_EQ(battle.Print("KillFeed"), "");
}

TEST(MatchHud, TheFeedTrustsNeitherViewsNorNames) {
    HudBattle battle;
    battle.Run(7);
    KillLogUI& feed = *KillLogUI::Instance;
    feed.LogKill({}, battle.enemy->View(), 3);
    feed.LogVisibilityChange(battle.me->View(), {}, KillLogUI::Reason::Collision, -2);
    EXPECT_THROW(feed.LogVisibilityChange(battle.me->View(), battle.enemy->View(), KillLogUI::Reason{9}, -2),
                 std::out_of_range);
    EXPECT_TRUE(feed.All<KillLogElementUI>(engine::Down).empty());

    feed.LogVisibilityChange(battle.enemy->View(), battle.me->View(), KillLogUI::Reason::HitBySonar, -2);
    Ref<KillLogElementUI> line = feed.Find<KillLogElementUI>(engine::Down);
    EXPECT_EQ(line->KillerBoatTypeIcon->Colour(), line->enemyTeamPlayerColor);
    EXPECT_EQ(line->VictimBoatTypeIcon->Colour(), line->allyTeamPlayerColor);
    EXPECT_FALSE(line->leftField->Markup() || line->rightField->Markup());
}

TEST(MatchHud, ARespawnIsPaidOnceAndTheLastDeathLeadsHome) {
    HudBattle battle;
    Ref<MoneyModule> money = battle.game.Get<MoneyModule>();
    Ref<PriceDef> price = battle.game.Get<RuzivevedoModule>()->GetPaidRespawnPriceDef();
    SharedLogicCommand::ChestModule::GiveByRewardId("shop_hard_1500");
    int before = money->GetAmount(price->CurrencyType);

    battle.Hit(battle.enemy, battle.me, 2);
    battle.Play("wait UIObserver/Killer\nadvance 1");
    EXPECT_THAT(battle.Print("UIObserver/Killer"), HasSubstr(battle.enemy->GetNickName().Std()));
    EXPECT_EQ(battle.Print("Lives/Count"), "2/3\n");
    auto& observer = battle.Part<UIObserver>("UIObserver");
    battle.Play("tap UIObserver/Watch\ntap Return/Choose\ntap Return/Next\nadvance 0.1");
    EXPECT_EQ(JX_SpawnSystem::Instance->CurrentSpawnPoint(), 0);          // past the last one
    EXPECT_EQ(battle.Print("Who/Name"), battle.me->GetNickName() + "\n"); // until a mate is picked
    Ref<engine::Transform> chosen = JX_SpawnSystem::Instance->GetSpawnPointById(battle.me->GetTeam(), 0, 0);
    EXPECT_LT(Distance(CameraTargetingControl::Instance->Place().Position(), chosen->Position()), 20);
    observer.OnPaidRespawnClick();
    observer.OnPaidRespawnClick();
    battle.Play("wait Player/Hull 1");
    EXPECT_EQ(battle.me->GetSpawnPoint(), chosen);
    EXPECT_EQ(money->GetAmount(price->CurrencyType), before - price->CurrencyAmount);

    for (const char* then : {"tap UIObserver/Respawn\nwait Player/Hull 1", "wait End/Hangar"}) {
        battle.Run(1);
        battle.Face();
        battle.Hit(battle.enemy, battle.me, 2);
        battle.Play(then);
    }
    EXPECT_FALSE(battle.Visible("UIObserver/Countdown") || battle.Visible("UIObserver/Respawn"));
    battle.Play("tap End/Hangar\nwait screen UiBoatMenuController 30");
}

TEST(MatchHud, PointCaptureWarnsOfTheEndAndTheResultLeavesWhileTimeStandsStill) {
    HudBattle battle({.what = "capture"});
    auto& scores = battle.Part<ScoreUiBehaviour>("Scores");
    for (auto [left, hurry, counts] : {std::tuple(31, false, false), {30, true, false}, {5, false, true}}) {
        scores.SetRoundTime(static_cast<float>(left), false);
        EXPECT_EQ(battle.Part<engine::Text>("Scores/Hurry").Enabled(), hurry) << left;
        EXPECT_EQ(battle.Part<engine::Text>("Scores/LastSeconds").Enabled(), counts) << left;
    }
    for (auto [team, score, warns] : {std::tuple(0, 80, false), {1, 74, false}, {1, 75, true}, {1, 80, false}}) {
        scores.SetTeamScore(team, score);
        EXPECT_EQ(battle.Visible("Scores/EnemyLeads"), warns) << score;
        battle.Run(6.2f);
    }

    battle.Play("key Escape\nwait text:\"Are you sure?\"");
    scores.ShowMatchResults(Keldrath::MatchResult::DRAW);
    EXPECT_EQ(engine::Time::Scale, 0);
    EXPECT_EQ(battle.Print("Scores/Result"), "Draw\n");
    battle.Play("wait screen UiBoatMenuController 30");
    EXPECT_EQ(engine::Time::Scale, 1);
    EXPECT_FALSE(battle.Visible("text:\"Are you sure?\""));
}

TEST(MatchHud, WithoutTheQuestionTheExitButtonLeavesAllTheSame) {
    HudBattle battle;
    ExpectError("no exit!");
    engine::Scenes::Find<UIExitFromMissionWithMessageBox>()->DestroyNow();
    battle.Play("tap IngameCanvas/Exit\nwait screen UiBoatMenuController 30");
}

TEST(MatchHud, APoorConnectionShowsForTwoSecondsMore) {
    GameWorld world;
    auto indicator = world.App.Make("hud/frame/Messages")->Find<DisconnectIndicator>();
    auto showsAfter = [&](int frames, bool problems) {
        for (int i = 0; i < frames; i++, world.App.Frames()) indicator->Follow(problems);
        return indicator->Owner().ChildNamed("Connection")->IsActive();
    };
    EXPECT_FALSE(showsAfter(5, false));
    EXPECT_TRUE(showsAfter(30, true));
    EXPECT_TRUE(showsAfter(55, false));
    EXPECT_FALSE(showsAfter(10, false));
}

TEST(MatchHud, AchievementsAndMessagesTakeTurns) {
    HudBattle battle;
    using enum MiniAchivements;
    for (auto kind : {kill_enemy, survive, kill_enemy, survive, point_capture})
        MiniAchievementsController::GiveAchievement(kind);
    for (const char* badge : {"x2\nEnemy sunk\n", "x2\nSurvivor\n", "Point captured\n"}) {
        battle.Run(0.5f);
        EXPECT_EQ(battle.Print("Player/Achievement"), badge);
        battle.Run(1);
    }
    auto tally = battle.Part<UIMiniAchievementsPanel>("Scores").GetAchievements();
    ASSERT_EQ(tally.Count(), 3);
    EXPECT_EQ(std::pair(tally[1]->enumId, tally[1]->Count), std::pair(4, 2));
    battle.Play("tap Scores/Open\ntap TallyBadge#1\nwait text:\"Sink an enemy boat.\"\ntap Buttons/A\ntap Continue");

    for (const char* term : {"TDMWin", "", "TDMLose"}) UIMissionMessages::instance->Notify(term);
    for (const char* text : {"Victory\n", "Defeat\n"}) {
        battle.Run(3);
        EXPECT_EQ(battle.Print("Messages/Message"), text);
        battle.Run(3.2f);
    }
    EXPECT_FALSE(battle.Visible("Messages/Message"));

    MainMenuUiGrabEffect::Instance->StartEffectGrab(3);
    battle.Play("wait text:\"+3\" 1\nwait gone Grab/Card 6");
}

TEST(MatchHud, TimersTickAndTurnRedNearTheEnd) {
    GameWorld world;
    Ref<engine::Object> made = engine::Templates::FromText(R"(
        <object name="Mission"><Canvas/><HudTimerListener/>
          <TimeController StartOnPlay="true" DurationTime="3" TickCallback="#" OnTimeExpired="#"/>
          <ZYV_TimeController DurationTime="14" TimerDisplayOptions="RedLabelOnCriticalPeriod"/>
          <use template="hud/frame/Messages"/>
        </object>)")
                                   ->Copy();
    Ref<engine::Text> label = made->ChildNamed("Messages/Timer")->Find<engine::Text>();
    world.App.Run(3.5f);
    Ref<TimeController> timer = made->Find<TimeController>();
    EXPECT_EQ(made->Find<HudTimerListener>()->heard, "2 1 over");
    EXPECT_EQ(std::pair(label->GetText(), label->Colour()), std::pair(String("00:11"), Colour()));

    timer->StartTimer(3599, TimeController::TimerOptionsEnum::Increment);
    timer->StrartOnStop = false;
    world.App.Run(3);
    EXPECT_EQ(timer->GetTime(), "00:00"); // one more tick, and hours are dropped
    EXPECT_FALSE(timer->TimerIsGoing);
    EXPECT_EQ(label->Colour(), Colour(1, 0, 0));
}

} // namespace
