// A player buys the Tern, and something befalls the files before the next start.
#include "base/MessagePack.h"
#include "engine/core/Scenes.h"
#include "engine/platform/Device.h"
#include "game/core/PlayerPrefsExtended.h"
#include "game/core/Utilities.h"
#include "game/services/storage/IStorage.h"
#include "game/start/SteppedGame.h"
#include "sharedlogic/commands/SharedLogicCommand.h"
#include "sharedlogic/layouts/ServerRecords.h"
#include "sharedlogic/modules/MoneyModule.h"
#include "sharedlogic/modules/RuzivevedoModule.h"
#include "tests/ExpectError.h"
#include "tests/FullDisk.h"
#include "tests/game/GameProcess.h"

#include <SQLiteCpp/SQLiteCpp.h>
#include <fstream>
#include <gtest/gtest.h>
#include <regex>
#include <sys/wait.h>
#include <unistd.h>

namespace mishaps {

namespace fs = std::filesystem;

void BuyTheTern() { SharedLogicCommand::RuzivevedoModule::BuyAndEquipSubmarine("west_t1_1", 1); }

// The shipped assets, but for the Tern's price.
void UpdateThePrice(const fs::path& folder, int price) {
    fs::path shipped = engine::App::AssetFolder(), updated = folder / "updated assets";
    fs::create_directories(updated);
    for (const auto& entry : fs::directory_iterator(shipped))
        if (entry.path().filename() != "tables") fs::create_symlink(entry.path(), updated / entry.path().filename());
    fs::copy(shipped / "tables/", updated / "tables", fs::copy_options::recursive);
    std::ifstream file(shipped / "tables/Prices.json");
    std::string prices(std::istreambuf_iterator<char>(file), {});
    std::ofstream(updated / "tables/Prices.json")
        << std::regex_replace(prices, std::regex("(\"west_t1_1\".*Amount\":) 1500"), fmt::format("$1 {}", price));
    engine::App::SetAssetFolder(updated);
}

void Spoil(const fs::path& file) { std::ofstream(file) << "This was a database once."; }

// Changes every copy of the profile, on the device and on the server.
void ChangeProfiles(const fs::path& folder, const std::function<Bytes(const Bytes&)>& change) {
    for (auto [file, table, column] : {std::tuple("database.sqlite", "UserProfile", "Data"),
                                       {"server/server.sqlite", "players", "snapshot"},
                                       {"server/server.sqlite", "latest", "state"}}) {
        if (!fs::exists(folder / file)) continue;
        SQLite::Database database(folder / file, SQLite::OPEN_READWRITE);
        SQLite::Statement stored(database, fmt::format("select {} from {}", column, table));
        if (!stored.executeStep()) continue;
        Bytes changed = change(Bytes(stored.getColumn(0).getString()));
        stored.reset();
        SQLite::Statement update(database, fmt::format("update {} set {} = ?", table, column));
        update.bind(1, changed.Data(), static_cast<int>(changed.Size()));
        update.exec();
    }
}

void LeaveTablesOfAnotherServer(const fs::path& folder) {
    S::DefsData tables{.PageName = {"Prices"}, .Json = {"[]"}, .Version = 1'000'000};
    std::ofstream(folder / "definitions_mp.bin") << MessagePack::Write(tables).Text();
}

struct Case {
    const char* name;
    bool reachesTheServer; // before the game ends
    std::function<void(const fs::path& folder)> befall;
};
const Case cases[] = {
    {"TheBoatCostsMoreThanThereWas", true, [](const fs::path& folder) { UpdateThePrice(folder, 2500); }},
    {"TheBoatCostsMore", true, [](const fs::path& folder) { UpdateThePrice(folder, 1800); }},
    {"AnUnsentPurchaseCostsMoreThanThereWas", false, [](const fs::path& folder) { UpdateThePrice(folder, 2500); }},
    {"AnUnsentPurchaseCostsMore", false, [](const fs::path& folder) { UpdateThePrice(folder, 1800); }},
    {"TheServersFileIsGone", true, [](const fs::path& folder) { fs::remove_all(folder / "server"); }},
    {"TheServersFileIsSpoilt", true, [](const fs::path& folder) { Spoil(folder / "server/server.sqlite"); }},
    {"TheServersStateIsUnreadable", true,
     [](const fs::path& folder) {
         SQLite::Database(folder / "server/server.sqlite", SQLite::OPEN_READWRITE)
             .exec("update players set snapshot = x'c1c1'; update latest set state = x'c1c1'");
     }},
    {"TheDevicesFileIsSpoilt", true, [](const fs::path& folder) { Spoil(folder / "database.sqlite"); }},
    {"ThePreferencesAreGone", true, [](const fs::path& folder) { fs::remove(folder / "preferences.json"); }},
    {"TablesOfAnotherServerAreLeft", true, &LeaveTablesOfAnotherServer},
};

class Mishap : public testing::TestWithParam<Case> {
    void TearDown() override { engine::App::SetAssetFolder({}); }
};

TEST_P(Mishap, CostsThePlayerNothing) {
    ExpectError("is damaged");
    SteppedGame game;
    game.App().Run(1);
    ExpectError("Connection error."); // the friends' client
    if (!GetParam().reachesTheServer) game.StopServers();
    BuyTheTern();
    game.App().Run(1);
    String device = engine::Device::Id; // servers let nobody else act for the player
    game.Restart([&] { GetParam().befall(game.Folder()); });
    EXPECT_EQ(engine::Device::Id, device);
    for (int starts = 0; starts < 2; starts++) {
        game.App().Run(1); // the server checks the hash meanwhile
        EXPECT_TRUE(game.Get<RuzivevedoModule>()->HasSubmarine("west_t1_1"));
        EXPECT_EQ(game.Get<MoneyModule>()->GetAmount(MoneyType::MoneyTypeIngame), 500);
        if (starts == 0) game.Restart();
    }
}

INSTANTIATE_TEST_SUITE_P(, Mishap, testing::ValuesIn(cases), [](const auto& info) { return info.param.name; });

class FullDisks : public testing::TestWithParam<const char*> {};

TEST_P(FullDisks, AreToldToThePlayerWhoGoesOnOnceThereIsRoom) {
    ExpectError("disk is full");
    SteppedGame game;
    game.App().Run(1);
    {
        FullDisk full(GetParam());
        BuyTheTern();
        game.Play("wait text:\"Nothing can be saved\"\ntap text:\"OK\"\nadvance 5");
        EXPECT_FALSE(game.App().Visible("text:\"Nothing can be saved\"")) << "once is enough";
    }
    game.App().Run(2);
    EXPECT_FALSE(game.Get<IStorage>()->IsHaveAnyCommands()) << "the server has them";
    game.Restart();
    EXPECT_TRUE(game.Get<RuzivevedoModule>()->HasSubmarine("west_t1_1"));
}

// Everything, or the own server's file alone: the device's copy may just have fitted.
INSTANTIATE_TEST_SUITE_P(, FullDisks, testing::Values("", "server.sqlite"),
                         [](const auto& info) { return *info.param ? "Server" : "All"; });

// Starts that this version cannot play, and what must be so before the player can go on.
struct Refusal {
    const char* name;
    const char* settings;
    int32_t profileVersion;
};
const Refusal refusals[] = {
    {"ANewerProfile", nullptr, 1000},
    {"AServerOfAnotherLogic", R"({"SharedConfig": {"SharedLogicCrc": 5}})", 4},
    {"AnOlderServer", R"({"SharedConfig": {"DefinitionsVersion": 1000000}})", 4},
};
class OtherVersions : public testing::TestWithParam<Refusal> {};

TEST_P(OtherVersions, AreToldAndTouchNothing) {
    ExpectError("WRONG_CLIENT_VERSION");
    SteppedGame game;
    game.App().Run(1);
    BuyTheTern();
    game.App().Run(1);
    auto setVersion = [&](int32_t version) {
        ChangeProfiles(game.Folder(), [version](const Bytes& bytes) {
            auto profile = MessagePack::Read<S::UserProfile>(bytes);
            profile.Version = version;
            return MessagePack::Write(profile);
        });
    };
    game.NextStart().settings = GetParam().settings;
    EXPECT_THROW(game.Restart([&] { setVersion(GetParam().profileVersion); }), Error);
    game.Play("wait text:\"Versions don't match\"");
    game.NextStart().settings = nullptr;
    game.Restart([&] { setVersion(3); });
    EXPECT_TRUE(game.Get<RuzivevedoModule>()->HasSubmarine("west_t1_1"));
}

INSTANTIATE_TEST_SUITE_P(, OtherVersions, testing::ValuesIn(refusals),
                         [](const auto& info) { return info.param.name; });

TEST(Mishaps, ANewerServerLendsItsTables) {
    SteppedGame game;
    game.App().Run(1);
    game.NextStart().settings = R"({"SharedConfig": {"DefinitionsVersion": 1}})";
    for (bool isFirstTime : {true, false}) {
        game.Restart();
        if (isFirstTime) BuyTheTern();
        game.App().Run(2);
        EXPECT_FALSE(game.Get<IStorage>()->IsHaveAnyCommands()) << "the server takes them";
        EXPECT_TRUE(game.Get<RuzivevedoModule>()->HasSubmarine("west_t1_1"));
    }
}

TEST(Mishaps, ABoatThatOlderTablesLackWaitsWhileAnotherSails) {
    SteppedGame game({.as = PresetPlayer::veteran});
    game.App().Run(1);
    auto fleet = [&] { return game.Get<RuzivevedoModule>(); };
    const std::string known = fleet()->GetActiveSubmarine()->ItemId.Std(), unknown = "x" + known.substr(1);
    auto rename = [&](const std::string& from, const std::string& to) {
        ChangeProfiles(game.Folder(), [&](const Bytes& bytes) {
            std::string text(bytes.Text());
            for (size_t at = 0; (at = text.find(from, at)) != text.npos;) text.replace(at, from.size(), to);
            return Bytes(text);
        });
    };
    Ref<S::SubmarineItem> sister = fleet()->GetActiveSubmarine();
    sister->SerialId = 1000;
    SharedLogicCommand::BasesModule::AttachBoatToBase(sister, "BaseName1");
    game.App().Run(1);
    game.Restart([&] { rename(known, unknown); });
    game.App().Run(1);
    ASSERT_TRUE(fleet()->HasSubmarine(unknown));
    EXPECT_NE(fleet()->GetActiveSubmarine()->ItemId, unknown);

    game.Play("tap text:\"Fleet\"\nadvance 1\ntap text:\"Unknown boat\"\nadvance 1\nwait gone "
              "text:\"Sell\" 0\nkey Escape\nadvance 1");
    for (const char* screen : {"Workshop", "Modules", "Paint", "Boat tree", "Quests", "Leagues", "Bases"})
        game.Play(Format("tap text:\"{}\"\nadvance 1\nkey Escape\nadvance 1", screen));
    game.Play("tap text:\"Bases\"\ntap Bases/BaseName1\nadvance 1\ntap Card/Boats\nadvance 1");
    EXPECT_TRUE(game.App().Visible("text:\"Unknown boat\""));
    game.Play("battle team");

    game.Restart([&] { rename(unknown, known); });
    game.App().Run(1);
    EXPECT_TRUE(fleet()->HasSubmarine(known));
}

class Unreadable : public testing::TestWithParam<bool> {};

TEST_P(Unreadable, ProfilesAreKeptAndCanComeBack) {
    SteppedGame game({.settings = GetParam() ? nullptr : R"({"UseLocalState": true})"});
    game.App().Run(1);
    BuyTheTern();
    game.App().Run(1);
    game.Restart([&] {
        ChangeProfiles(game.Folder(), [](const Bytes& bytes) { return Bytes("\xc1" + std::string(bytes.Text())); });
    });
    game.Play("tap text:\"OK\"");
    EXPECT_FALSE(game.Get<RuzivevedoModule>()->HasSubmarine("west_t1_1"));
    game.App().Run(1);

    fs::path kept;
    for (const auto& file : fs::directory_iterator(game.Folder()))
        if (file.path().filename().string().starts_with("profile-")) kept = file.path();
    std::ifstream file(kept, std::ios::binary);
    std::string bytes(std::istreambuf_iterator<char>(file), {});
    ASSERT_FALSE(bytes.empty());
    std::ofstream(kept, std::ios::binary) << bytes.substr(1); // as if a later version could read it
    game.NextStart().restore = kept.filename().string();
    for (int starts = 0; starts < 2; starts++) { // by the same line of the shell's history
        game.Restart();
        game.App().Run(1);
        EXPECT_TRUE(game.Get<RuzivevedoModule>()->HasSubmarine("west_t1_1"));
        EXPECT_EQ(PlayerPrefsExtended::GetInt("FIGHTS_COUNT"), starts) << "what was earned since stays";
        PlayerPrefsExtended::SetInt("FIGHTS_COUNT", 1);
    }
}

INSTANTIATE_TEST_SUITE_P(, Unreadable, testing::Bool(),
                         [](const auto& info) { return info.param ? "WithServers" : "WithoutServers"; });

// The game ends as if it were killed, as soon as it logs that.
void PlayUntil(const char* lastWords, const std::function<void()>& play) {
    pid_t process = fork();
    if (process == 0) {
        Log::AddSink([=](LogKind, const String& text, const String&) {
            if (text.Contains(lastWords)) _exit(0);
        });
        play();
        _exit(1);
    }
    int status = 0;
    waitpid(process, &status, 0);
    EXPECT_EQ(status, 0) << "it never came to \"" << lastWords << "\"";
}

TEST(Mishaps, ARestoreThatWasCutOffCanBeRepeated) {
    for (const char* lastWords : {"is kept as profile-", "The game goes on from"}) {
        engine::TemporaryFolder folder;
        PlayUntil("That was all", [&] {
            SteppedGame game({.folder = folder.Path()});
            game.App().Run(1);
            std::ofstream(folder.Path() / "old.bin", std::ios::binary) << game.Get<IStorage>()->UserProfile().Text();
            BuyTheTern();
            game.App().Run(1);
            Log::Info("That was all");
        });
        SteppedGame::Options again{.restore = "old.bin", .folder = folder.Path()};
        PlayUntil(lastWords, [&] { SteppedGame game(again); });
        EXPECT_FALSE(SteppedGame(again).Get<RuzivevedoModule>()->HasSubmarine("west_t1_1")) << lastWords;
    }
}

String InHangar() { return Utilities::IsMainMenu && !engine::Scenes::FindNamed("UiEmpty") ? "yes" : "no"; }
String Buy() { return BuyTheTern(), ""; }
String IsSent() { return Service<IStorage>()->IsHaveAnyCommands() ? "no" : "yes"; }
String HasTheTern() { return Service<RuzivevedoModule>()->HasSubmarine("west_t1_1") ? "yes" : "no"; }

TEST(Mishaps, TwoGamesKeepTheirPlayersWhenTheirServersFileIsLost) {
    engine::TemporaryFolder home;
    for (bool isFirstTime : {true, false}) {
        GameProcess first(home.Path(), "first"); // runs the servers
        ASSERT_TRUE(Eventually([&] { return first.Ask(InHangar) == "yes"; }));
        GameProcess second(home.Path(), "second");
        ASSERT_TRUE(Eventually([&] { return second.Ask(InHangar) == "yes"; }));
        for (const GameProcess* game : {&first, &second}) {
            if (isFirstTime) game->Ask(Buy);
            EXPECT_TRUE(Eventually([&] { return game->Ask(IsSent) == "yes"; }));
            EXPECT_EQ(game->Ask(HasTheTern), "yes");
        }
        fs::path files = home.Path() / "keldrath/server";
        for (std::error_code busy; isFirstTime && fs::exists(files);) fs::remove_all(files, busy); // they still write
    }
}

} // namespace mishaps
