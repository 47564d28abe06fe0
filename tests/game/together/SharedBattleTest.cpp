// What several people see of one battle, and what each takes home. `tools/together` plays hundreds of them.
#include "tests/game/together/SharedBattle.h"

#include <gtest/gtest.h>
#include <sstream>

namespace sharedBattles {

// Gives one string for each battle, either the lines of BATTLES or, when it is unset, the four
// below. A variable that is set but empty gives no battle at all.
std::vector<std::string> Battles() {
    const char* given = std::getenv("BATTLES"); // one a line
    std::istringstream lines(given ? given
                                   : "team 2 0 exits in fight\n"
                                     "capture 4 0 closes in loading, 1 freezes in fight\n"
                                     "grab 3 0 closes in respawn, 1 exits in out\n"
                                     "capture 3 1 sleeps in start, 0 exits in fight\n");
    std::vector<std::string> battles;
    for (std::string line; std::getline(lines, line);) battles.push_back(line);
    return battles;
}

class SharedBattles : public testing::TestWithParam<std::string> {};

TEST_P(SharedBattles, AreTheSameForAll) {
    std::istringstream words(GetParam());
    std::string mode, script;
    int people = 0;
    words >> mode >> people;
    // What the two extractions left over becomes the script, blanks and commas included: "team 2 0
    // exits in fight" gives the mode "team", 2 people and the script " 0 exits in fight".
    std::getline(words, script);
    EXPECT_EQ(SharedBattle(mode, people, script).Play(), "");
}

INSTANTIATE_TEST_SUITE_P(Given, SharedBattles, testing::ValuesIn(Battles()));

} // namespace sharedBattles
