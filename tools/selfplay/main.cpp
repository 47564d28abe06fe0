// selfplay [COMMANDS] [SEED]: lets a player play by itself and prints how the first hours go without real money, and
// what a base gives to small and large fleets. Fails when a command does.
// selfplay live [DAYS] [SEEDS]: lets so many players come and go for two years, or DAYS. Fails when something that was
// earned is not paid once.
#include "tools/selfplay/SeasonedPeer.h"
#include "tools/tablecheck/ShippedTables.h"

#include <chrono>
#include <cstdio>
#include <unistd.h>

static int Live(int days, uint32_t seeds) {
    int failures = 0;
    Clock::BeginSteps(DateTime(2025, 3, 3));
    const auto folder = std::filesystem::temp_directory_path() / fmt::format("keldrath-selfplay-{}", getpid());
    for (uint32_t seed = 1; seed <= seeds; ++seed) {
        std::filesystem::remove_all(folder);
        SelfPlayer player(ShippedDefinitions(), seed, std::make_unique<SeasonedPeer>(folder, ShippedDefinitions()));
        try {
            player.Live(days);
            std::printf("seed %u: %d commands\n", seed, player.Commands());
        } catch (const std::exception& error) {
            std::printf("seed %u: after %d commands: %s\n", seed, player.Commands(), error.what());
            ++failures;
        }
    }
    std::filesystem::remove_all(folder);
    return failures ? 1 : 0;
}

int main(int argc, char** argv) {
    if (argc > 1 && std::string_view(argv[1]) == "live") {
        Log::SetConsole(false);
        return Live(argc > 2 ? std::atoi(argv[2]) : 730, argc > 3 ? static_cast<uint32_t>(std::atoi(argv[3])) : 10);
    }
    int commands = argc > 1 ? std::atoi(argv[1]) : 20000;
    Log::SetConsole(false);
    try {
        SelfPlayer player(ShippedDefinitions(), argc > 2 ? static_cast<uint32_t>(std::atoi(argv[2])) : 1);
        player.PaysRealMoney = false;
        auto start = std::chrono::steady_clock::now();
        player.Play(commands);
        double seconds = std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
        std::printf("hours level boats tier battles boxes     soft  hard keys materials\n");
        for (const SelfPlayer::Progress& hour : player.Report())
            if (hour.hours <= 10 || hour.hours % 10 == 0)
                std::printf("%5d %5d %5d %4d %7d %5d %8d %5d %4d %9d\n", hour.hours, hour.level, hour.boats,
                            hour.highestTier, hour.battles, hour.boxes, hour.soft, hour.hard, hour.keys,
                            hour.materials);
        for (int tier = 2; tier <= 6; tier++)
            if (auto hour = std::ranges::find(player.Report(), tier, &SelfPlayer::Progress::highestTier);
                hour != player.Report().end())
                std::printf("tier_%d_hours %d h\n", tier, hour->hours);
        for (const auto& [name, boats, upgrades] : std::initializer_list<std::tuple<const char*, List<String>, int>>{
                 {"one_boat", {"east_t1_1"}, 0},
                 {"middling", {"east_t3_1", "west_t3_1", "east_t4_1"}, 8},
                 {"best", {"east_t6_2", "east_t6_2", "west_t6_1", "west_t6_1", "east_t5_1", "west_t5_1"}, 40}}) {
            SelfPlayer keeper(ShippedDefinitions(), argc > 2 ? static_cast<uint32_t>(std::atoi(argv[2])) : 1);
            SelfPlayer::BaseLog log = keeper.SailFromBase(boats, upgrades, 60);
            std::printf("base_missions_%s %.1f missions/day\nbase_visits_in_vain_%s %d visits\n", name,
                        log.missionsADay, name, log.visitsInVain);
        }
        std::printf("replay_commands_per_s %.0f commands/s\n", player.Commands() / seconds);
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}
