// spar: plays whole matches with the player's boat on autopilot, and prints one line for each. It is how bots, levels
// and missions are tuned. Ends with 1 after a logged error or a match that did not end.
#include "engine/core/Types.h"
#include "tools/spar/Sparring.h"

#include <set>

namespace {

constexpr const char* Usage =
    R"(usage: spar WHAT [--level NAME] [--tier N] [--seeds 1-20] [--as WHO] [--novice] [--plain] [--details] [--log]
  WHAT       team, capture, grab, survival, or a mission such as c1_m0_easy
  --as       veteran, or trained (so in missions): a newcomer, whose mates fight better than the enemy
  --novice   a newcomer's slow hand and wide aim at mouse and keys, instead of the autopilot
  --plain    the veteran's boat as bought; else it is fitted like an average bot's
  --details  also scores, shots, objectives, how much the boats move, and who was stuck where
  --log      the game's log as well
)";

struct Arguments {
    QuickBattle battle;
    PresetPlayer player = PresetPlayer::veteran;
    int firstSeed = 1, lastSeed = 1;
    bool novice = false, plain = false, details = false, log = false;
};

// From tier 2 on bots sail boats of levels 1 to 25, most of them with modules. A boat as bought is the weakest of the
// eight, and its side would lose three team battles in five.
void FitLikeABot(QuickBattle& battle) {
    if (battle.tier == 1) return;
    battle.boatLevel = 13;
    battle.modules = {"repair_1", "torp_heavy_1"};
}

Arguments ReadArguments(std::span<char*> words) {
    if (words.empty() || words[0][0] == '-') throw FormatError("which battle?");
    Arguments read{.battle = {.what = words[0]}};
    bool isMission = read.battle.what.Contains("_");
    if (isMission) read.player = PresetPlayer::trained; // in a boat without extras
    auto number = engine::TextForm<int>::Read;
    for (size_t i = 1; i < words.size(); ++i) {
        std::string_view option = words[i];
        auto value = [&]() -> std::string_view {
            if (++i == words.size()) throw FormatError(fmt::format("{} needs a value", option));
            return words[i];
        };
        if (option == "--level") {
            read.battle.level = value();
        } else if (option == "--tier") {
            read.battle.tier = number(value());
        } else if (option == "--seeds") {
            std::string_view range = value();
            read.firstSeed = number(range.substr(0, range.find('-')));
            read.lastSeed = number(range.substr(range.find('-') + 1)); // all of it, without a dash
        } else if (option == "--as") {
            read.player = engine::TextForm<PresetPlayer>::Read(value());
        } else if (option == "--novice") {
            read.novice = true;
        } else if (option == "--plain") {
            read.plain = true;
        } else if (option == "--details") {
            read.details = true;
        } else if (option == "--log") {
            read.log = true;
        } else {
            throw FormatError(fmt::format("unknown option {}", option));
        }
    }
    if (!read.plain && !isMission && read.player == PresetPlayer::veteran) FitLikeABot(read.battle);
    return read;
}

} // namespace

int main(int count, char** words) try {
    Arguments arguments = ReadArguments({words + 1, words + count});
    Log::SetConsole(arguments.log);
    bool allWell = true;
    for (int seed = arguments.firstSeed; seed <= arguments.lastSeed; ++seed) {
        Ref<Sparring> match = New<Sparring>(arguments.battle, arguments.player, seed, arguments.novice);
        allWell &= match->Play();
        fmt::print("{}{}\n", match->Summary(), arguments.details ? " " + match->Details() : String(""));
        std::fflush(stdout);
        for (const std::string& error : std::set(match->Errors().begin(), match->Errors().end()))
            fmt::print(stderr, "  {}\n", error);
    }
    return allWell ? 0 : 1;
} catch (const FormatError& error) {
    fmt::print(stderr, "spar: {}\n{}", error.what(), Usage);
    return 2;
} catch (const std::exception& error) {
    fmt::print(stderr, "spar: {}\n", error.what());
    return 1;
}
