// A player buys the Tern, and something befalls the files before the next start.
#include "game/start/SteppedGame.h"
#include "sharedlogic/commands/SharedLogicCommand.h"
#include "sharedlogic/modules/MoneyModule.h"
#include "sharedlogic/modules/RuzivevedoModule.h"
#include "tests/ExpectError.h"

#include <SQLiteCpp/SQLiteCpp.h>
#include <fstream>
#include <gtest/gtest.h>
#include <regex>

namespace mishaps {

namespace fs = std::filesystem;

void BuyTheTern() { SharedLogicCommand::RuzivevedoModule::BuyAndEquipSubmarine("west_t1_1", 1); }

// The shipped assets, but for the price of first boats.
void UpdateThePrice(const fs::path& folder, int price) {
    fs::path shipped = engine::App::AssetFolder(), updated = folder / "updated assets";
    fs::create_directories(updated);
    for (const auto& entry : fs::directory_iterator(shipped))
        if (entry.path().filename() != "tables") fs::create_symlink(entry.path(), updated / entry.path().filename());
    fs::copy(shipped / "tables/", updated / "tables", fs::copy_options::recursive);
    std::ifstream file(shipped / "tables/Prices.json");
    std::string prices(std::istreambuf_iterator<char>(file), {});
    std::ofstream(updated / "tables/Prices.json")
        << std::regex_replace(prices, std::regex("(\"boat_t1\".*Amount\":) 1500"), fmt::format("$1 {}", price));
    engine::App::SetAssetFolder(updated);
}

void Spoil(const fs::path& file) { std::ofstream(file) << "This was a database once."; }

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
    game.Restart([&] { GetParam().befall(game.Folder()); });
    for (int starts = 0; starts < 2; starts++) {
        game.App().Run(1); // the server checks the hash meanwhile
        EXPECT_TRUE(game.Get<RuzivevedoModule>()->HasSubmarine("west_t1_1"));
        EXPECT_EQ(game.Get<MoneyModule>()->GetAmount(MoneyType::MoneyTypeIngame), 500);
        if (starts == 0) game.Restart();
    }
}

INSTANTIATE_TEST_SUITE_P(, Mishap, testing::ValuesIn(cases), [](const auto& info) { return info.param.name; });

TEST(Mishaps, AStoreThatTakesNothingIsToldToThePlayer) {
    ExpectError("database is locked");
    SteppedGame game;
    game.App().Run(1);
    SQLite::Database blocker(game.Folder() / "database.sqlite", SQLite::OPEN_READWRITE);
    blocker.exec("begin immediate");
    BuyTheTern();
    game.Play("wait text:\"Nothing can be saved\"");
    blocker.exec("rollback");
    game.App().Run(2);
    game.Restart();
    EXPECT_TRUE(game.Get<RuzivevedoModule>()->HasSubmarine("west_t1_1"));
}

} // namespace mishaps
