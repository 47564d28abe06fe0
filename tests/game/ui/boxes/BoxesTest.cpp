#include "engine/drive/Sight.h"
#include "engine/platform/Seam.h"
#include "engine/templates/Templates.h"
#include "game/net/friends/EngineFriendsClient.h"
#include "game/start/SteppedGame.h"
#include "game/ui/boxes/UiLevelUpScreen.h"
#include "game/ui/boxes/UiRouletteHelper.h"
#include "game/ui/hangar/stage/HangarStateViewSwitcher.h"
#include "sharedlogic/commands/SharedLogicCommand.h"
#include "sharedlogic/modules/BlueprintModule.h"
#include "sharedlogic/modules/ConsumableModule.h"
#include "sharedlogic/modules/ExperienceModule.h"
#include "sharedlogic/modules/MoneyModule.h"
#include "sharedlogic/modules/RouletteModule.h"
#include "sharedlogic/modules/SubmarineQuests.h"
#include "sharedlogic/tables/Definitions.h"

#include <gtest/gtest.h>

namespace boxes {

using namespace engine;

struct Hangar : SteppedGame {
    using SteppedGame::SteppedGame;
    int Silver() { return Get<MoneyModule>()->GetAmount(MoneyType::MoneyTypeIngame); }
    int Keys() { return Get<RouletteModule>()->Keys(); }
    int Opened() { return Get<SubmarineQuests>()->GetCompletedByType("open_chests").second; }
    int Number(const String& target) { return std::stoi(App().Print(target).Std()); }
    void SetKeys(int keys) { SharedLogicCommand::RouletteModule::AddKeys(keys - Keys(), "", ""); }
    // How many the player has of a thing; none for kinds that are not counted.
    std::optional<int> Stock(const ChestsRewardDef& thing) {
        const String& type = thing.ItemType;
        if (type == "soft_currency") return Silver();
        if (type == "key_currency") return Keys();
        if (type == "hard_currency") return Get<MoneyModule>()->GetAmount(MoneyType::MoneyTypeReal);
        if (type == "module" || type == "torpedo" || type == "emblem")
            return Get<ConsumableModule>()->GetConsumableAmount(thing.ItemId);
        if (type != "bp") return {};
        return Get<BlueprintModule>()->GetSubmarineBlueprintsAmount(*EnumFrom<SubmarineBlueprintType>(thing.ItemId),
                                                                    thing.Tier);
    }
};

// A card that remembers what it shows.
class TellingCard : public ChestsRewardDrawer {
public:
    void Draw(const Ref<ChestsRewardDef>& reward) override { Shown = reward; }
    Ref<ChestsRewardDef> Shown;
};
COMPONENT(TellingCard, BASE(ChestsRewardDrawer))

static Ref<Object> OnCanvas(Hangar& game, const std::string& xml) {
    return Templates::FromText(xml)->Copy({.parent = &game.Get<Gui>()->Canvas().Owner()});
}

static Ref<ChestsRewardDef> UnderTheCursor(const Object& roulette) {
    for (const Ref<TellingCard>& card : roulette.All<TellingCard>(Down))
        if (std::abs(UiTransform::Of(*card).BoundsIn(UiTransform::Of(roulette)).x + 176 / 2) < 5) return card->Shown;
    return nullptr;
}

TEST(Roulette, TheStripStopsOnWhatWasWonSpunOrSkipped) {
    Hangar game({.as = PresetPlayer::veteran});
    Ref<Object> widget = OnCanvas(game, R"(<use template="shared/Roulette">
        <object name="Card" rect="centre 176x176" active="false"><TellingCard/></object>
        <object name="Stage"><object name="Strip"><UiSubmarineChestRewardItemsScroll rewardItem="#/Card"/></object></object></use>)");
    Ref<UiSubmarineRouletteMechanic> roulette = widget->Find<UiSubmarineRouletteMechanic>();
    int withLures = 0;
    for (const Ref<PirateBoxDef>& box : game.Get<Definitions>()->PirateBoxDefs)
        for (int draw = 0; draw < 24; draw++) {
            SCOPED_TRACE(fmt::format("{} {}", box->Id, draw));
            Ref<PirateBoxResult> result = SharedLogicCommand::SubmarineRouletteModule::OpenBoxQuest(box->Id);
            withLures += !result->BaitRewards.IsEmpty();
            roulette->Open(result, box->Id, "Test", {.waitsForNext = true});
            for (int index : result->RewardIndices) {
                bool isSpun = draw % 6 == 0;
                game.App().Frames(isSpun ? 3 * 30 : 2 + draw * draw / 6);
                ASSERT_TRUE(game.App().Visible("Left/Skip"));
                if (!isSpun) roulette->ShowInstantResult();
                ASSERT_TRUE(game.Until([&] { return !game.App().Visible("Left/Skip"); }, 2)); // 3 to 5 seconds
                game.App().Frames(2);
                ASSERT_EQ(UnderTheCursor(*widget), result->PossibleRewards[index]);
                roulette->OnContinue();
            }
        }
    EXPECT_GT(withLures, 10);
}

TEST(Roulette, ThePlainWidgetFindsTheRewardByMeasuring) {
    Hangar game;
    Ref<Object> widget = OnCanvas(game, R"(<object name="Plain" rect="stretch">
        <UiRouletteMechanic itemsScroll="#Strip" centralCursor="#Cursor" finalReward="#Prize" finalRewardCloseButton="#Close" instantResultButton="#Skip"/>
        <object name="Card" rect="centre 176x176" active="false"><TellingCard/></object>
        <object name="Prize" rect="top-left 176x176"><TellingCard/></object><object name="Cursor"/>
        <use template="widgets/Button" name="Close"/><use template="widgets/Button" name="Skip"/>
        <use template="gamewidgets/CarouselStrip" name="Strip" rect="centre 1104x176">
          <ChestRewardItemsScroll rewardItemsContainer="#" scrollRect="#" rewardItem="#/Card"/>
          <object name="View"><object name="Content" at="-180,0"/></object></use></object>)");
    Ref<UiRouletteMechanic> roulette = widget->Find<UiRouletteMechanic>();
    for (auto [count, seconds] : {std::pair{1, 15}, {4, 15}, {10, 15}, {10, 1}, {23, 3}}) {
        auto result = New<PirateBoxResult>();
        for (int i = 0; i < count; i++) result->PossibleRewards.Add(New<ChestsRewardDef>());
        result->RewardIndices.Add(count - 1);
        roulette->SetState(ChestShopState::Rolling);
        roulette->Play(result);
        game.App().Run(static_cast<float>(seconds));
        roulette->ShowInstantResult();
        game.App().Frames(2);
        EXPECT_EQ(UnderTheCursor(*widget), result->PossibleRewards.Last()) << count;
        EXPECT_EQ(widget->ChildNamed("Prize")->Find<TellingCard>()->Shown, result->PossibleRewards.Last());
    }
}

TEST(Roulette, LeavingInMidSpinGivesTheHangarBack) {
    Hangar game;
    Ref<Object> panel = OnCanvas(game, R"(<object name="Claims" rect="stretch">
        <UiRouletteHelper roulettePrefab="shared/Roulette" rouletteContainer="#"/></object>)");
    std::vector<ChestShopState> states;
    auto result = SharedLogicCommand::SubmarineRouletteModule::OpenBoxQuest("pirate_box_common_1_secondlevel");
    panel->Find<UiRouletteHelper>()->OpenBox(result, "ny_box_common", "Test",
                                             [&](auto state) { states.push_back(state); });
    game.Play("advance 1\nwait text:\"Holiday box\"\nwait gone screen UiMainScreenController");
    EXPECT_TRUE(game.Get<EngineFriendsClient>()->MuteBattleInvitations());
    EXPECT_EQ(game.Opened(), 1);

    panel->SetActive(false);
    game.Play("wait screen UiMainScreenController");
    EXPECT_FALSE(game.Get<EngineFriendsClient>()->MuteBattleInvitations());
    EXPECT_EQ(HangarStateViewSwitcher::CurrentState, HangarStateView::State::MainHangar);
    panel->SetActive(true);
    EXPECT_EQ(states, (std::vector{ChestShopState::Rolling, ChestShopState::ChestsTab}));
}

TEST(Boxes, ThePlayerGainsExactlyWhatIsShown) {
    Hangar game({.as = PresetPlayer::veteran});
    game.SetKeys(5000);
    game.Play("tap Boxes\ntap piratebox_advanced/Open\ntap Left/Skip");
    Ref<ChestsRewardDef> won;
    Scenes::Find<UiSubmarineRouletteMechanic>()->ScrollFinished().Subscribe([&](const auto& reward) { won = reward; });
    std::map<std::string, int> known; // stocks, once a thing has been won
    int compared = 0;
    for (int i = 0; i < 40; i++) {
        int silver = game.Silver(), keys = game.Keys();
        game.Play("tap Right/One\ntap Left/Skip\nadvance 1");
        int shown = won->ItemType == "premium" ? 0 : game.Number("Prize/Card/chest_reward_new/Amount");
        EXPECT_EQ(game.Silver() - silver, game.Number("Bonus/Price") + (won->ItemType == "soft_currency" ? shown : 0));
        EXPECT_EQ(game.Keys() - keys, -15 + (won->ItemType == "key_currency" ? shown : 0));
        std::optional<int> stock = game.Stock(*won);
        if (!stock || won->ItemType == "soft_currency" || won->ItemType == "key_currency") continue;
        auto [before, isFirst] = known.try_emplace(fmt::format("{} {}", won->ItemId, won->Tier), *stock);
        if (isFirst) continue;
        EXPECT_EQ(*stock - std::exchange(before->second, *stock), shown) << before->first;
        compared++;
    }
    EXPECT_GT(compared, 3);
}

TEST(Boxes, TenAtOnceAndTooFewKeys) {
    Hangar game;
    game.SetKeys(5);
    game.Play("tap Boxes");
    EXPECT_TRUE(game.App().Print("piratebox_advanced/Open").Contains("Keys needed"));
    game.Play("tap piratebox_advanced/Open\ntap text:\"Cancel\"\ntap piratebox_advanced/Open\ntap text:\"Cancel\"");
    game.Play("wait gone text:\"Cancel\"\nadvance 1\ntap piratebox_common/Open\nadvance 0.2");
    game.SetKeys(100);
    game.Play("key Escape");
    int silver = game.Silver();
    game.Play("tap Right/Ten\nadvance 2\nwait Grid/roulette_pack_item#10\nwait screen UiMainScreenController");
    EXPECT_EQ(game.Opened(), 11);
    EXPECT_GE(game.Silver() - silver, game.Number("Pack/Bonus"));

    game.SetKeys(49); // the button does not know
    game.Play("tap Pack/More\nwait text:\"Keys are sold in the shop.\"");
    EXPECT_EQ(game.Keys(), 49);
}

TEST(Boxes, AVideoOpensOneEveryFourHours) {
    Hangar game;
    game.Play("wait Boxes/New\ntap Boxes");
    Local::Fail("Adverts", "no network");
    game.Play("tap piratebox_common/Free\nadvance 3");
    EXPECT_EQ(game.Opened(), 0);
    for (int opened : {1, 2}) {
        game.Play(
            "tap piratebox_common/Free\ntap Left/Skip\nadvance 0.1\ntap at 174,68"); // the second tap closes nothing
        game.Play("advance 1\nwait Prize/Card\ntap Left/Close\nadvance 1");
        EXPECT_EQ(game.Opened(), opened);
        EXPECT_TRUE(game.App().Print("piratebox_common/Free").StartsWith("3:59:"));
        game.Play("skip 4\nadvance 2");
    }
}

TEST(Boxes, ABoxWithTwoRewardsWaitsForNext) {
    Hangar game({.as = PresetPlayer::veteran, .settings = R"({"UseLocalState": true})"}); // a server would object
    Ref<PirateBoxChestDef> box = game.Get<Definitions>()->PirateBoxChestDefs[1];
    String content = std::exchange(box->PirateBoxId, "pirate_box_common_1_secondlevel");
    Ref<PirateBoxDef> twofold =
        game.Get<Definitions>()->PirateBoxDefs.Find([&](const auto& def) { return def->Id == box->PirateBoxId; });
    twofold->BonusSoftMin = twofold->BonusSoftMax = 100;
    game.Play("tap Boxes\ntap piratebox_advanced/Open");
    twofold->BonusSoftMin = twofold->BonusSoftMax = 0;
    box->PirateBoxId = content;
    for (int reward = 0; reward < 2; reward++) {
        game.Play("tap Left/Skip\nadvance 6");
        EXPECT_FALSE(game.App().Visible("Left/Close") || game.App().Visible("Left/Skip"));
        EXPECT_EQ(game.App().Visible("Prize/Bonus"), reward == 0); // it is paid once
        game.Play("tap Left/Next");
    }
    game.Play("wait piratebox_common/Open\nwait screen UiMainScreenController");
}

TEST(LevelUp, EachLevelWaitsUntilItsBoxIsOpenAndAVideoBringsAnother) {
    Hangar game;
    auto waiting = [&] { return game.Get<ExperienceModule>()->GetLevelsToClaim().Count(); };
    while (game.Get<ExperienceModule>()->Level() < 3) SharedLogicCommand::ExperienceModule::AddExperience(10);
    game.Play("wait screen UiLevelUpScreen\nadvance 1");
    game.Restart();
    game.Play("advance 1");
    EXPECT_EQ(game.Number("Level/New"), 2);
    game.Play("tap Level/Button\nwait Left/Close\nadvance 2"); // the first of two rewards stays to be seen
    EXPECT_TRUE(game.App().Visible("Prize/Card") && !game.App().Visible("Left/Skip"));
    game.Play("wait Left/Skip 1\nwait gone Left/Skip");
    EXPECT_EQ(waiting(), 1);
    game.Play("tap Right/Video\ntap Left/Skip\nadvance 1");
    EXPECT_FALSE(game.App().Visible("Right/Video"));
    game.Play("tap Left/Close\nadvance 1");
    EXPECT_EQ(game.Number("Level/New"), 3);

    game.Play("tap Level/Button\ntap Left/Skip");
    Local::Fail("Adverts", "no network");
    game.Play("tap Right/Video\nwait gone screen UiLevelUpScreen\ntap Boxes\nkey Escape\nwait Home/Player");
    EXPECT_EQ(waiting(), 0);
    EXPECT_EQ(game.Opened(), 3);
}

TEST(LevelUp, ItsBoxEndsALessonWhosePageItCloses) {
    Hangar game;
    game.Play("tap Menu/Modules\ntap Title/Help\nwait Coach/Slots");
    while (game.Get<ExperienceModule>()->Level() < 2) SharedLogicCommand::ExperienceModule::AddExperience(10);
    game.Play("tap Level/Button\ntap Left/Skip\ntap Left/Close\ntap Menu/Workshop");
}

TEST(LevelUp, WithoutABoxTheLevelStaysUnclaimedAndNoneFollowsIntoABattle) {
    Hangar game;
    while (game.Get<ExperienceModule>()->Level() < 3) SharedLogicCommand::ExperienceModule::AddExperience(10);
    game.Get<NotificationGui>()->GetQueued<UiLevelUpScreen>().back()->SetData(2, nullptr);
    game.Play("tap Level/Button\nadvance 1\nbattle team");
    EXPECT_FALSE(game.App().Visible("screen UiLevelUpScreen"));
    EXPECT_EQ(game.Get<ExperienceModule>()->GetLevelsToClaim().Count(), 2);
}

} // namespace boxes
