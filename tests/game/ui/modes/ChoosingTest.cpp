// The choice of a battle in the whole game: what is open when, who owns the play button, and what it starts.
#include "base/Clock.h"
#include "engine/core/Scenes.h"
#include "engine/templates/Templates.h"
#include "game/battle/launch/ConnectAndJoinRandom.h"
#include "game/core/PlayerPrefsExtended.h"
#include "game/kit/effects/UIParticlesHelper.h"
#include "game/kit/framework/Gui.h"
#include "game/net/friends/model/PartyFriends.h"
#include "game/services/gameserver/SharedTime.h"
#include "game/start/Peer.h"
#include "game/start/SteppedGame.h"
#include "game/ui/modes/MapScreen.h"
#include "game/ui/modes/PeriodicEventsDebugging.h"
#include "game/ui/modes/UIGameModeScreen.h"
#include "game/ui/quests/UiQuestEventItem.h"
#include "sharedlogic/commands/SharedLogicCommand.h"
#include "sharedlogic/modules/CampaignGameModeModule.h"
#include "sharedlogic/modules/GameModeEventModule.h"
#include "sharedlogic/modules/MoneyModule.h"
#include "sharedlogic/modules/PeriodicEventsModule.h"
#include "sharedlogic/modules/QuestModule.h"
#include "sharedlogic/modules/RuzivevedoModule.h"
#include "sharedlogic/tables/Definitions.h"
#include "tests/game/TemplateField.h"

#include <gmock/gmock.h>

namespace choosing {

using testing::HasSubstr, testing::Not;
namespace Issue = SharedLogicCommand;

// A day of a year to come. Green pearls run from 10 to 20 January, blue ones in February.
static DateTime On(int month, int day, int hour = 12, int minute = 0) { return {2031, month, day, hour, minute}; }

struct Chooser {
    explicit Chooser(PresetPlayer as = PresetPlayer::veteran, const String& settings = {})
        : Game({.as = as, .settings = settings}) {
        Game.App().Run(1); // an answer still under way would set the clock back after a skip
    }

    void SkipTo(DateTime time) { Clock::Skip(time - Game.Get<SharedTime>()->Now()); }
    void Open() { // anew
        if (Game.Get<Gui>()->IsScreenActive<MapScreen>()) Game.Play("tap UiMainScreenController/Back");
        Game.Get<Gui>()->Show<MapScreen>();
        Game.App().Run(0.5f);
    }
    void ComeHome() {
        Game.Get<Gui>()->CloseScreens();
        engine::Scenes::Load("hangar");
        Game.App().Run(2);
    }
    void Play(const String& steps) { Game.Play(steps + "\nadvance 0.5"); }
    std::string Text(const String& target) { return Game.App().Print(target).Std(); }
    bool Shows(const String& target) { return Game.App().Visible(target); }
    std::string Answer(const String& button) { // of the message box that it brings
        Play("tap " + button);
        std::string text = Text("screen MessageBoxScreen");
        Play("tap Buttons/A");
        return text;
    }
    std::string Started() {
        Play("tap Content/Fight\nwait screen Matchmaking2");
        std::string request = fmt::format("{} {} {}", EnumText(MapScreen::SelectedGameMode()),
                                          ConnectAndJoinRandom::GameModeDefId, ConnectAndJoinRandom::CampaignMissionId);
        Play("key Escape\nwait gone screen Matchmaking2");
        return request;
    }
    void Win(const String& level) {
        Issue::BattleResultsModule::RegisterResult(
            New<S::BattleResult>({.MatchId = level, .Win = true, .submarineId = "east_t1_1", .CampaignDefId = level}));
    }
    void PlayEventBattles(int32_t count) {
        Issue::PeriodicEventsModule::SetLastEventPlayTimestamp(Game.Get<SharedTime>()->Now().Ticks());
        Issue::PeriodicEventsModule::SetEventDailyCounter(count);
    }
    void SailTier(int32_t tier) {
        auto fleet = Game.Get<RuzivevedoModule>();
        int32_t berth = 0;
        while (!fleet->GetSubmarine(berth) || fleet->GetSubmarineDef(fleet->GetSubmarine(berth)->ItemId)->Tier != tier)
            berth++;
        Issue::RuzivevedoModule::SetActiveSubmarine(fleet->GetSubmarine(berth)->SerialId);
    }
    Ref<engine::Object> Put(const std::string& xml) {
        return engine::Templates::FromText(xml)->Copy({.parent = &Game.Get<Gui>()->Canvas().Owner()});
    }
    int32_t Gold() { return Game.Get<MoneyModule>()->GetAmount(MoneyType::MoneyTypeReal); }

    SteppedGame Game;
};

TEST(Choosing, ALockedTileSaysWhatOpensItAndOpensWithTheLevel) {
    Chooser player(PresetPlayer::trained);
    player.SkipTo(On(1, 12));
    player.Open();
    EXPECT_EQ(player.Text("Body/Rail"),
              "Campaign\nTeam battle\nLevel 2 needed\nPoint capture\nLevel 5 needed\nSurvival\n"
              "Green pearl season\nLevel 2 needed\nConvoy\nLevel 2 needed\n");
    player.Play("tap Rail/Team");
    EXPECT_TRUE(player.Shows("Content/Campaign"));
    Issue::ExperienceModule::SetLevel(2);
    player.Game.App().Run(0.5f);
    EXPECT_EQ(player.Text("Rail/Team"), "Team battle\n");
    EXPECT_EQ(player.Text("Rail/Capture"), "Point capture\nLevel 5 needed\n");
}

TEST(Choosing, AHintLiesOnItsTileAndThenOnTheButton) {
    Chooser player(PresetPlayer::trained);
    auto glows = [&](const char* hint) {
        auto place = player.Game.Get<Gui>()->Get<MapScreen>()->Owner().ChildNamed(Format("Body/{}", hint));
        return place->Find<Keldrath::UIParticlesHelper>(engine::Own, engine::AlsoInactive)->IsPlayed();
    };
    Issue::FirstUserExperienceModule::ShowHints();
    player.Win("c1_m0_easy");
    player.Open();
    EXPECT_TRUE(glows("Content/Hints/Claim") && !glows("Rail/Campaign/Hint"));
    player.Play("tap Rail/Survival");
    EXPECT_TRUE(!glows("Content/Hints/Claim") && glows("Rail/Campaign/Hint"));

    Issue::CampaignGameModeModule::ClaimMissionReward("c1_m0_easy", "Test");
    Issue::ExperienceModule::SetLevel(2);
    player.Play("tap Level/Button\ntap Left/Close\nadvance 1");
    player.Open();
    EXPECT_TRUE(glows("Rail/Team/Hint") && !glows("Content/Hints/Battle"));
    player.Play("tap Rail/Team");
    EXPECT_TRUE(!glows("Rail/Team/Hint") && glows("Content/Hints/Battle"));
}

TEST(Choosing, ThePearlTileFollowsTheCalendar) {
    const std::pair<DateTime, const char*> days[] = {
        {On(1, 8, 1), "Green pearl season\nOpens in 1 d\n"},
        {On(1, 9, 0, 10), "Green pearl season\nOpens in 23 h\n"},
        {On(1, 9, 23, 30), "Green pearl season\nOpens in 1 h\n"},
        {On(1, 19, 23), "Green pearl season\nBattles left today: 3\n"},
        {On(1, 20, 1), "Blue pearl season\nOpens in 20 d\n"},
        {On(3, 15), "Red pearl season\nBattles left today: 3\n"},
        {On(4, 15), "Yellow pearl season\nBattles left today: 3\n"},
    };
    Chooser player;
    for (const auto& [time, tile] : days) {
        player.SkipTo(time);
        player.Open();
        EXPECT_THAT(player.Text("Body/Rail"), HasSubstr(fmt::format("Survival\n{}Convoy", tile)));
    }
    PeriodicEventsDebugging::SelectMode(2);
    player.Play("tap Rail/Pearls2");
    EXPECT_EQ(player.Started(), "MP_GRABPOINTS mp_grabpoints_easy_2 ");
}

TEST(Choosing, ABoxThatWasEarnedOutlastsItsSeasonAndTheDaysBattles) {
    for (DateTime day : {On(1, 19), On(1, 25), On(2, 15)}) {
        Chooser player;
        player.SkipTo(On(1, 19));
        Issue::GameModeEventModule::AddScore("mp_grabpoints_easy_1", 60, "Battle", "");
        player.PlayEventBattles(3);
        player.SkipTo(day);
        player.Open();
        EXPECT_FALSE(player.Shows("Rail/Pearls2")) << "there is room for one of them";
        player.Play("tap Rail/Pearls1\ntap Pearls1/Claim\nwait gone Body/Rail\ntap Left/Close");
        EXPECT_FALSE(player.Game.Get<GameModeEventModule>()->HasAnyUnclaimedReward());
        EXPECT_EQ(player.Shows("Rail/Pearls1"), day == On(1, 19));
        EXPECT_EQ(player.Shows("Rail/Pearls2"), day != On(1, 19));
    }
}

// There an earlier season's box waits, which else comes first.
TEST(Choosing, AGuestFightsInThePartysSeason) {
    Chooser player;
    player.SkipTo(On(1, 19));
    Issue::GameModeEventModule::AddScore("mp_grabpoints_easy_1", 60, "Battle", "");
    player.SkipTo(On(2, 15));
    Peer ann(player.Game);
    ann.Befriend();
    ann.client->Lobby()->CreateRoom({}, R"({"Mode":4,"PhotonRoomId":null})", nullptr);
    ann.Settle();
    ann.Room()->CanInvite().First()->Invite(nullptr);
    player.Play("wait screen MessageBoxScreen\ntap Buttons/A\nwait Party/Members\nadvance 1");
    EXPECT_EQ(player.Game.Get<Gui>()->Get<MapScreen>()->SelectedItem()->PeriodicEventId(), "mp_grabpoints_easy_2");
}

TEST(Choosing, EachTileStartsItsOwnBattleWhateverWasSelectedBefore) {
    Chooser player;
    player.SkipTo(On(1, 12));
    player.SailTier(2);
    const std::pair<const char*, const char*> choices[] = {
        {"tap Rail/Team", "TQ_TEAMDEATHMATCH  "},
        {"tap Rail/Convoy", "SP_ESCORT event_escort_easy convoy_easy"},
        {"tap Difficulty/Hard", "SP_ESCORT event_escort_hard convoy_hard"},
        {"tap Rail/Pearls1", "MP_GRABPOINTS mp_grabpoints_easy_1 "},
        {"tap Rail/Survival", "TQ_SURVIVAL  "},
        {"tap Rail/Convoy\ntap Rail/Capture", "CAPTURE_THE_POINT  "},
    };
    for (const auto& [taps, request] : choices) {
        player.Open();
        player.Play(taps);
        EXPECT_EQ(player.Started(), request);
    }
    player.SailTier(1);
    player.Open();
    player.Play("tap Rail/Campaign\ntap Text/Difficulty");
    EXPECT_EQ(player.Started(), "SP_SKIRMISH c1_m0_medium c1_m0_medium");
}

TEST(Choosing, TheDaysLimitEndsWithGoldOrWithTime) {
    Chooser player;
    player.SkipTo(On(1, 12));
    player.Open();
    player.PlayEventBattles(3);
    player.Play("advance 0.1");
    int32_t gold = player.Gold();
    EXPECT_THAT(player.Answer("Rail/Pearls1"), HasSubstr("New ones come a day after the last. Play on for 20 gold?"));
    EXPECT_EQ(player.Gold(), gold - 20);
    EXPECT_THAT(player.Text("Rail/Pearls1"), HasSubstr("left today: 3"));

    player.PlayEventBattles(3);
    player.Game.Get<Gui>()->Get<MapScreen>()->SelectItem(GameTypeMode::EVENT, true);
    EXPECT_EQ(player.Text("Content/Fight"), "Opens in 24 h\n");
    player.Answer("Content/Fight");
    EXPECT_EQ(player.Text("Content/Fight"), "BATTLE\n");

    const std::tuple<int32_t, int, const char*> waits[] = {{2, 1, "1"}, {2, 13, "3"}, {3, 13, "0"}, {3, 25, "3"}};
    for (int day = 12; const auto& [played, hours, left] : waits) {
        player.SkipTo(On(1, ++day, 12));
        player.PlayEventBattles(played);
        player.SkipTo(On(1, day).AddHours(hours));
        player.Open();
        EXPECT_THAT(player.Text("Rail/Pearls1"), HasSubstr(fmt::format("left today: {}", left)))
            << played << " " << hours;
    }
    while (player.Gold() >= 20) Issue::PeriodicEventsModule::BuyResetEventDailyCount(MoneyType::MoneyTypeReal, 20);
    player.PlayEventBattles(3);
    player.Answer("Rail/Pearls1");
    EXPECT_TRUE(player.Shows("Panel/HardMoney"));
    player.Play("tap UiMainScreenController/Back");

    player.SkipTo(On(1, 21));
    player.Open();
    player.Play("tap Rail/Pearls2");
    EXPECT_FALSE(player.Shows("screen MessageBoxScreen")) << "nothing is sold while no event runs";
}

TEST(Choosing, VideosFillThePearlsBoxAndTheSeasonEndsBeforeThePlayersEyes) {
    Chooser player;
    auto watches = [&](DateTime time) {
        player.SkipTo(time);
        player.Open();
        player.Play("tap Rail/Pearls1");
        if (!player.Shows("Text/Video")) return false;
        player.Play("tap Text/Video\nwait gone Text/Video 30\nadvance 3");
        return true;
    };
    DateTime morning = On(1, 12, 8).ToUniversalTime();
    EXPECT_TRUE(watches(morning));
    EXPECT_EQ(player.Text("Text/Progress"), "Points for the next box\n25/50\nTime left: 7 d\n");
    EXPECT_FALSE(watches(morning.AddMinutes(50)));
    EXPECT_TRUE(watches(morning.AddHours(2)));
    EXPECT_TRUE(watches(morning.AddHours(4)));
    EXPECT_FALSE(watches(morning.AddHours(6)));
    EXPECT_TRUE(watches(morning.AddHours(24)));

    EXPECT_FALSE(player.Shows("Content/Fight"));
    player.Play("tap Pearls1/Claim\nwait gone Body/Rail\ntap Left/Close\nwait Content/Fight");
    EXPECT_EQ(player.Text("Progress/Count"), "50/100\n");

    player.SkipTo(On(1, 19, 23, 59));
    player.Open();
    EXPECT_THAT(player.Text("Progress/Time"), HasSubstr("Time left: 0:00:5"));
    player.Game.App().Run(61);
    EXPECT_THAT(player.Answer("Content/Fight"), HasSubstr("The event is over"));
    player.Play("tap Rail/Team");
    EXPECT_EQ(player.Text("Content/Fight"), "BATTLE\n");
}

TEST(Choosing, TheConvoyWantsItsTierAndEnds) {
    Chooser player;
    player.SkipTo(On(1, 12));
    player.Open();
    player.Play("tap Rail/Pearls1\ntap Rail/Convoy");
    EXPECT_THAT(player.Answer("Content/Fight"), HasSubstr("Only tier II boats"));
    EXPECT_THAT(player.Text("Body/Content"), Not(HasSubstr("Time left")));
    player.Play("tap Text/Briefing\ntap Rail/Campaign");
    EXPECT_TRUE(player.Shows("Briefing/Box/Mark"));
    EXPECT_TRUE(PlayerPrefsExtended::GetBool("SkipCampaignBriefing"));

    Issue::GameModeEventModule::AddScore("event_escort_medium", 60, "Test", "");
    player.SkipTo(DateTime(2035, 1, 2));
    player.Play("tap Rail/Convoy");
    EXPECT_EQ(player.Text("Content/Fight"), "The event is over\n");
    player.Play("tap Difficulty/Medium\ntap Convoy/Claim\ntap Left/Close\nwait Content/Fight");
    EXPECT_THAT(player.Answer("Content/Fight"), HasSubstr("The event is over"));
    EXPECT_FALSE(player.Shows("Text/Briefing"));
}

TEST(Choosing, AWonConvoyWinsNoMission) {
    Chooser player;
    player.SailTier(2);
    player.Win(player.Game.Get<Definitions>()->GameModeEventDefDict.At("event_escort_easy")->MissionDifficultyId);
    auto campaign = player.Game.Get<CampaignGameModeModule>();
    EXPECT_FALSE(campaign->IsDoneStep("c1_m3"));
    EXPECT_EQ(campaign->GetChapters().Count(), 2);
}

TEST(Choosing, TheCampaignLeadsFromMissionToMissionAndSaysWhatIsMissing) {
    Chooser player(PresetPlayer::trained);
    player.Open();
    EXPECT_EQ(player.Text("Campaign/Text/Name"), "First watch\n");
    EXPECT_TRUE(player.Shows("Content/Fight"));
    player.Play("tap text:\"4\"\ntap Text/Difficulty\ntap Text/Difficulty\ntap text:\"5\"");
    EXPECT_EQ(player.Text("Text/Difficulty"), "Hard\n");
    EXPECT_THAT(player.Answer("Campaign/Locked"),
                HasSubstr("Complete the mission before it. Choose a boat of this side: West. "
                          "Choose a boat of tier 2 or higher. Bring the boat to level 9."));
    player.Play("tap Text/Difficulty\ntap text:\"Chapter II\"");
    EXPECT_EQ(player.Text("Campaign/Text/Name"), "Not a sound\n");
    EXPECT_THAT(player.Answer("Campaign/Locked"), HasSubstr("Not ready yet\nChoose a boat of tier 3 or higher."));

    player.Win("c1_m0_easy");
    player.Play("tap text:\"Chapter I\"");
    EXPECT_FALSE(player.Shows("Content/Fight"));
    player.Play("wait Step/New\ntap Campaign/Claim\ntap Left/Close\nwait Reward/Allowance\nwait gone Step/New");
    player.Play("tap text:\"Training\"\nwait Campaign/Training\nwait gone Content/Fight");
    player.Play("tap Rail/Survival\nwait Content/Fight\ntap Rail/Campaign\nwait gone Content/Fight\ntap text:\"2\"#1");
    EXPECT_THAT(player.Answer("Text/Rules"), HasSubstr("Keep the ship afloat"));
    EXPECT_EQ(player.Started(), "SP_GUARD c1_m1_easy c1_m1_easy");
}

TEST(Choosing, EveryLevelOfTheCampaignShowsItsNeedsAndOneButton) {
    Chooser player;
    auto campaign = player.Game.Get<CampaignGameModeModule>();
    player.Open();
    player.Play("tap Rail/Campaign"); // a veteran is offered point capture
    for (const char* chapter : {"c1", "c2"}) {
        if (chapter[1] == '2') player.Play("tap text:\"Chapter II\"");
        for (int number = 1; const auto& mission : campaign->GetSteps(chapter)) {
            player.Play(Format("tap text:\"{}\"#1", number++));
            for (const auto& level : campaign->GetLevels(mission->Id)) {
                EXPECT_EQ(player.Text("Needs/Level"), fmt::format("Boat level: {}\n", level->RequirementMinLevel));
                EXPECT_THAT(player.Text("Text/Enemies"), Not(HasSubstr("Ships/"))) << level->Id.Std();
                EXPECT_NE(player.Shows("Content/Fight"), player.Shows("Campaign/Locked")) << level->Id.Std();
                player.Game.Play("tap Text/Difficulty");
            }
        }
    }
}

TEST(Choosing, TheAllowanceCountsDownOnceItIsUsedUpAndComesBack) {
    Chooser player(PresetPlayer::trained);
    player.Win("c1_m0_easy");
    Issue::CampaignGameModeModule::ClaimMissionReward("c1_m0_easy", "Test");
    player.Open();
    auto campaign = player.Game.Get<CampaignGameModeModule>();
    Issue::BattleResultsModule::RegisterResult(New<S::BattleResult>({.MatchId = "rich",
                                                                     .Win = true,
                                                                     .Money = campaign->MaxMoneyLimitInDay(),
                                                                     .submarineId = "east_t1_1",
                                                                     .CampaignDefId = "c1_m0_easy"}));
    Issue::BattleResultsModule::ClaimReward("rich");
    player.Play("tap text:\"1\"#1");
    EXPECT_THAT(player.Text("Reward/Renewal"), HasSubstr("23:59:"));
    player.Play("skip 24\nadvance 1");
    EXPECT_EQ(player.Text("Allowance/Won"), fmt::format("0/{}\n", campaign->MaxMoneyLimitInDay()));
}

TEST(Choosing, ANewEventIsAnnouncedOnceAndItsButtonLeadsToIt) {
    Chooser player;
    player.SkipTo(On(2, 11));
    Issue::RuzivevedoDailyRewardsModule::SetClaimTime(static_cast<int32_t>(On(2, 11).Ticks() / TimeSpan::TicksPerDay));
    player.ComeHome();
    player.Play("wait screen UIEventNotificationPopup");
    EXPECT_THAT(player.Text("screen UIEventNotificationPopup"), HasSubstr("Blue pearl season\nNew event!"));
    player.Play("tap Panel/Go\nwait Pearls2/Text/Progress\ntap UiMainScreenController/Back\nwait Corner/Battle");
    player.ComeHome();
    EXPECT_FALSE(player.Shows("screen UIEventNotificationPopup"));
}

TEST(Choosing, EscapeWhileABoxOpensLeavesTheModesWhole) {
    Chooser player(PresetPlayer::trained);
    player.Win("c1_m0_easy");
    player.Open();
    player.Play("tap Campaign/Claim\nadvance 1\nkey Escape\nadvance 8");
    if (player.Shows("Left/Close")) player.Play("tap Left/Close");
    player.Open();
    player.Play("wait Content/Fight\ntap UiMainScreenController/Back\nwait Corner/Battle");
}

TEST(Choosing, TheTrainingCanBePlayedAgain) {
    Chooser player;
    player.Open();
    player.Play("tap Rail/Campaign\ntap text:\"Training\"\ntap Campaign/Training\nwait RiseHint 60");
}

TEST(Choosing, AWeeklyQuestLeadsToItsModeUnlessThatIsLocked) {
    const std::tuple<PresetPlayer, const char*, RoundType> quests[] = {
        {PresetPlayer::veteran, "weekly_win_battle_1", RoundType::TQ_TEAMDEATHMATCH},
        {PresetPlayer::trained, "weekly_win_battle_1", RoundType::SP_SKIRMISH}};
    for (auto [as, id, round] : quests) {
        SCOPED_TRACE(id);
        Chooser player(as, R"({"UseLocalState": true})"); // no command adds a quest
        auto quest = player.Game.Get<Definitions>()->QuestDefDict.At(id);
        player.Game.Get<QuestModule>()->AddQuest(New<QuestState>({.Id = quest->Id}));
        auto row = player.Put(R"(<use template="quests/EventRow" rect="centre 1300x140"/>)");
        row->Find<TavrinLib::Quests::Quest>(engine::Own, engine::AlsoInactive)->Init(quest);
        row->SetActive(true);
        player.Game.App().Frames();
        player.Play("tap Active/Go");
        EXPECT_EQ(MapScreen::SelectedGameMode(), round);
        EXPECT_EQ(player.Shows("Content/Teams"), as == PresetPlayer::veteran);
    }
}

TEST(Choosing, DevelopersForceAnEvent) {
    Chooser player;
    player.Put(R"(<use template="widgets/DropDown" name="Events"><PeriodicEventsDebugging dropdown="#"/></use>)");
    player.Play("tap Events\ntap text:\"Force event 3\"");
    EXPECT_EQ(PeriodicEventsDebugging::ActiveEventId(), "mp_grabpoints_easy_3");
}

TEST(Choosing, TheDevelopersModeScreenGoesByTheSameRules) {
    Chooser player;
    player.SkipTo(On(1, 12));
    player.Play(
        "open UIGameModeScreen\ntap Rail/Team\ntap Rail/Pearls\nwait Text/Buy\ntap UiMainScreenController/Back");
    player.PlayEventBattles(3);
    player.Play("open UIGameModeScreen\nwait Content/Campaign\ntap Rail/Pearls\ntap Buttons/B");
    player.Play("tap UiMainScreenController/Back\nwait Corner/Battle");
    player.SkipTo(On(1, 21));
    player.Play("open UIGameModeScreen\ntap Rail/Pearls");
    EXPECT_FALSE(player.Shows("screen MessageBoxScreen"));
}

TEST(Choosing, TheDevelopersModeScreenHintsOnceItIsAskedTo) {
    Chooser player(PresetPlayer::trained);
    Issue::FirstUserExperienceModule::ShowHints();
    player.Win("c1_m0_easy");
    player.Play("open UIGameModeScreen");
    auto screen = engine::Scenes::Find<UIGameModeScreen>();
    auto hint = [&](const char* field) {
        return TemplateField<Ref<Keldrath::UIParticlesHelper>>(*screen, field) =
                   engine::Object::Create(field)->Add<Keldrath::UIParticlesHelper>();
    };
    auto claim = hint("hintClaim"), team = hint("hintTDM"); // the others stay absent
    screen->StartRoutine(screen->UpdateHint());
    player.Game.App().Run(0.5f);
    EXPECT_TRUE(claim->IsPlayed() && !team->IsPlayed());
    Issue::CampaignGameModeModule::ClaimMissionReward("c1_m0_easy", "Test");
    Issue::ExperienceModule::SetLevel(2);
    player.Game.App().Run(0.5f);
    EXPECT_TRUE(!claim->IsPlayed() && team->IsPlayed());
}

} // namespace choosing
