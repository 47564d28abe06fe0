#include "engine/core/Scenes.h"
#include "engine/ui/widgets/InputField.h"
#include "game/ui/profile/LockerUtils.h"
#include "game/ui/profile/UIChangeNamePopupScreen.h"
#include "sharedlogic/modules/MoneyModule.h"
#include "sharedlogic/modules/PlayerIdentity.h"
#include "sharedlogic/tables/Definitions.h"
#include "tests/game/social/Successor.h"

#include <gtest/gtest.h>

namespace profile {

static void TypeName(SteppedGame& game, const char* name) {
    game.Get<Gui>()->Get<UIChangeNamePopupScreen>()->Find<engine::InputField>(engine::Down)->SetText(name);
    game.App().Frames(2);
}

TEST(Profile, WhatThePlayerChoosesIsWhatAnotherSees) {
    auto game = std::make_unique<SteppedGame>(SteppedGame::Options{.as = PresetPlayer::veteran});
    game->Play("tap Home/Player\ntap Line/Edit\nadvance 1");
    TypeName(*game, "Nemo");
    game->Play("tap Panel/Apply\ntap TitleChoice#1\ntap Panel/Close\nwait gone screen UIChangeNamePopupScreen\n"
               "wait text:\"Nemo\"\nwait gone text:\"Sailor\"\n"
               "tap Line/Edit\nadvance 1\ntap TitleChoice#2\nwait text:\"Reach: Silver league\"\n"
               "advance 0.5\ntap at 20,20\ntap TitleChoice#1\ntap Panel/Close\n"
               "tap All/Avatar\nadvance 1\ntap AvatarChoice#2\ntap Panel/Close\n"
               "tap Slot1\nadvance 1\ntap text:\"Sea legs\"\ntap Panel/Close\nwait Slot1/Icon\n"
               "tap Slot1\nadvance 1\ntap text:\"No medal\"\ntap Panel/Close\nwait Slot1/Empty\n"
               "tap Slot3\nadvance 1\ntap text:\"Sea legs\"\ntap Panel/Close\nwait Slot3/Icon\nwait Slot1/Empty\n"
               "wait gone screen UIChooseMedalPopupScreen\nkey Escape\nwait Info/Below/Medal3");
    String avatar = game->Get<PlayerIdentity>()->Avatar()->Id;
    EXPECT_NE(avatar, "avatar_1");

    game = Successor(std::move(game), {});
    game->Play("tap Right/Leagues\ntap text:\"Nemo\"\nwait Slot3/Icon\nwait text:\"Sailor\"");
    EXPECT_EQ(engine::Scenes::FindNamed("UIProfileViewScreen")
                  ->ChildNamed("Panel/Profile/All/Avatar/Picture")
                  ->Find<engine::Image>()
                  ->Sprite()
                  ->Name(),
              avatar);
    EXPECT_FALSE(game->App().Visible("Line/Edit") || game->App().Visible("Who/Experience"));

    game->Play("tap Who/Title\nadvance 0.5"); // everybody has this one, so there is nothing to tell
    EXPECT_FALSE(game->App().Visible("screen UiSmallNotification"));
    String& locker = game->Get<Definitions>()->PlayerTitleDefDict.At("title_sailor")->LockerTagId;
    String shipped = std::exchange(locker, "title_helmsman");
    game->Play("tap Who/Title\nwait text:\"Reach: Silver league\"\nadvance 0.5\ntap at 20,20");
    locker = shipped;
    game->Play("tap Slot3\nwait screen UiSmallNotification\nadvance 0.5\ntap at 20,20\ntap "
               "UIProfileViewScreen/Back\nwait Rail/Division\n"
               "wait UiMainScreenController/Chat");
}

TEST(Profile, NamesAreCheckedAndTheSecondOneCosts) {
    SteppedGame game;
    game.Play("tap Home/Player\ntap Line/Edit\nadvance 1");
    for (auto [name, objection] : {std::pair("Twenty letters, this", "This name is too long\n"),
                                   {"  ", "Please type a name\n"},
                                   {"Big idiot", "This name contains a rude word\n"},
                                   {"<b>Bold", "Please don't use < or >\n"},
                                   {"spam.com", "Please don't use links\n"}}) {
        TypeName(game, name);
        EXPECT_EQ(game.App().Print("Panel/Objection"), objection);
    }
    TypeName(game, "Девятнадцать знаков");
    game.Play("tap Panel/Apply\nwait gone text:\"Only the first change is free\"");
    ASSERT_FALSE(game.Get<MoneyModule>()->EnoughMoney(game.Get<PlayerIdentity>()->GetChangeNamePriceDef()));
    TypeName(game, "Another");
    game.Play("tap Panel/Apply\nwait screen MessageBoxScreen");
    EXPECT_EQ(game.Get<PlayerIdentity>()->PlayerName(), "Девятнадцать знаков");
}

TEST(Profile, ShowsAndChangesWithoutAServer) {
    SteppedGame game({.settings = R"({"UseLocalState": true})"});
    game.Play("tap Home/Player\ntap Line/Edit\nadvance 1");
    TypeName(game, "Nemo");
    game.Play("tap Panel/Apply\ntap Panel/Close\nwait gone screen UIChangeNamePopupScreen");
    EXPECT_EQ(game.App().Print("Who/Line/Name"), "Nemo\n");
    game.Play("tap Rail/Friends\nwait text:\"Friends need a server, and this game runs without one.\"");
}

TEST(Profile, LocksSayWhatOpensThem) {
    SteppedGame game({.as = PresetPlayer::veteran});
    auto lockers = game.Get<Definitions>()->LockerDefs;
    struct {
        S::LockerDef locker;
        const char *description, *progress;
    } cases[] = {
        {{.LockerType = LockerType::Level, .LockValue = 50}, "Reach level 50", "20/50"},
        {{.LockerType = LockerType::Submarine, .LockDefId = "east_t1_1", .LockValue = 9},
         "Bring Minnow to level 9",
         "5/9"},
        {{.LockerType = LockerType::Quest, .LockDefId = "achievement_reach_level_3"},
         "Raise your player level.",
         "20/30"},
        {{.LockerType = LockerType::Chest, .LockDefId = "piratebox_epic"}, "Found in: Epic box", ""},
        {{.LockerType = LockerType::Shop}, "From the shop", ""},
        {{.LockerType = LockerType::League, .LockValue = 10}, "Reach: Gold league", ""},
        {{.LockerType = LockerType::Decal}, "", ""},
    };
    for (auto& one : cases) {
        one.locker.Tag = "tried";
        lockers.Add(New<S::LockerDef>(one.locker));
        EXPECT_EQ(game.Get<LockerUtils>()->GetLockDescription("tried"), one.description);
        EXPECT_EQ("" + game.Get<LockerUtils>()->GetLockProgression("tried").LocalizedText, one.progress);
        lockers.RemoveAt(lockers.Count() - 1);
    }
    game.Play("tap Home/Player\ntap Rail/Medals\nwait text:\"Received\"\nwait text:\"0/50\"");
}

} // namespace profile
