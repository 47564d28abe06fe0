/*
 * Replaces the database file with plain text and checks that the restarted server puts it aside
 * and still takes in a new player.
 */
#include "tests/ExpectError.h"
#include "tests/KeptAside.h"
#include "tests/server/ServerGround.h"

#include <fstream>
#include <gtest/gtest.h>

TEST(ServerDatabase, ADamagedFileIsKeptAside) {
    ExpectError("is damaged");
    ServerGround ground;
    // Both are closed before the file is overwritten, the game first.
    ground.game.reset();
    ground.database.reset();
    std::filesystem::path file = ground.options.data / "server.sqlite";
    std::ofstream(file, std::ios::trunc) << "This was a database once.";
    Log::SetConsole(false);
    ground.Restart();
    Log::SetConsole(true);
    EXPECT_TRUE(ground.game->Known().Exists(ground.NewPlayer()));
    EXPECT_FALSE(KeptAside(file).empty());
}
