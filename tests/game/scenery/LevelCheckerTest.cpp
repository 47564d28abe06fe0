// The level checker: every level and mission that the game can ask for is there, and can be played.
#include "engine/core/Scenes.h"
#include "engine/maths/Random.h"
#include "engine/render/Sprite.h"
#include "engine/terrain/Terrain.h"
#include "game/battle/match/GameModeHelper.h"
#include "game/battle/modes/missions/EscortGameModeHelper.h"
#include "game/battle/modes/missions/GuardGameModeHelper.h"
#include "game/battle/modes/missions/StealthGameModeHelper.h"
#include "game/battle/player/PlayerController.h"
#include "game/battle/spawns/JX_SpawnSystem.h"
#include "game/core/RuzivevedoAddressables.h"
#include "game/scenery/terrain/RandomizeHeights.h"
#include "game/start/SteppedGame.h"
#include "sharedlogic/tables/Definitions.h"
#include "tests/game/scenery/CheckedLevel.h"

#include <gtest/gtest.h>

#include <set>

namespace levelChecker {

using S::RoundType;
constexpr const char* Lesson = "Level_Tutorial";

// The mask 31 has its five lowest bits set, which is why the first test expects five names.
std::vector<String> BattleLevels() { return RuzivevedoAddressables::ConvertLoadedLevelFromMask(Levels{31}); }

// Throws instead of returning null, so a bare call is already a check that the current scene has a
// layout for the round.
Ref<JX_SpawnSystemMatchType> LayoutOf(RoundType round) {
    for (const auto& layout : JX_SpawnSystem::Instance->GameTypes)
        if (layout->_gameType == round) return layout;
    throw Error(fmt::format("{} has no layout for {}", engine::Scenes::Active().Name(), EnumText(round)));
}

bool HasHelperFor(RoundType round) {
    switch (round) {
    case RoundType::SP_ESCORT: return !!engine::Scenes::Find<EscortGameModeHelper>();
    case RoundType::SP_GUARD: return !!engine::Scenes::Find<GuardGameModeHelper>();
    case RoundType::SP_STEALTH: return !!engine::Scenes::Find<StealthGameModeHelper>();
    // Every round without a helper of its own in the cases above has to find the common one.
    default: return !!engine::Scenes::Find<GameModeHelper>();
    }
}

} // namespace levelChecker

TEST(LevelChecker, EverySceneExistsAndEveryLevelHasItsMap) {
    SteppedGame game;
    std::vector<String> levels = levelChecker::BattleLevels(), missions;
    ASSERT_EQ(levels.size(), 5u);
    levels.push_back(levelChecker::Lesson);
    for (const auto& mission : game.Get<Definitions>()->CampaignMissionDefs) {
        levels.push_back(mission->MainScene);
        missions.push_back(mission->AddictiveScene);
    }
    for (const auto& event : game.Get<Definitions>()->GameModeEventDefs) {
        // An event may do without an additional scene, so only names that are filled in are
        // checked.
        levels.push_back(event->MainScene);
        if (!event->AdditiveScene.IsNullOrEmpty()) missions.push_back(event->AdditiveScene);
    }
    // A level needs a sprite with the same name as its scene; a mission's scene only has to exist.
    for (const String& level : levels)
        EXPECT_TRUE(engine::Scenes::Exists(level) && engine::Sprite::Named(level)) << level.Std();
    for (const String& mission : missions) EXPECT_TRUE(engine::Scenes::Exists(mission)) << mission.Std();
}

TEST(LevelChecker, BattleLevelsAreOpenFairAndGiveCover) {
    using namespace levelChecker;
    SteppedGame game;
    for (const String& name : BattleLevels()) {
        // Loading replaces the scene of the round before, so each level is checked by itself.
        CheckedLevel level(name);
        level.CheckMarks();
        level.CheckCameras();
        level.CheckFairness();
        level.CheckCover();
        for (RoundType round : {RoundType::TQ_TEAMDEATHMATCH, RoundType::CAPTURE_THE_POINT, RoundType::MP_GRABPOINTS}) {
            // Setup comes first because the spawn points are then read from the layout it
            // prepared: four for each of the two teams.
            LayoutOf(round)->Setup(1);
            for (int team : {0, 1}) EXPECT_EQ(LayoutOf(round)->GetSpawnPoints(team, 0).Count(), 4) << name.Std();
        }
        // Called for its exception alone; no spawn points are counted for this round.
        LayoutOf(RoundType::TQ_SURVIVAL);
    }
}

TEST(LevelChecker, TheLessonCanBeSailed) {
    SteppedGame game;
    CheckedLevel level(levelChecker::Lesson);
    level.CheckMarks();
    level.CheckCameras();
    // Throws if the lesson's scene has no layout for its round.
    levelChecker::LayoutOf(S::RoundType::TQ_TUTORIAL);
}

TEST(LevelChecker, NoSeedHarmsIceRoof) {
    SteppedGame game;
    CheckedLevel level("levelCTP04");
    std::set<int> checked;
    // Four draws with two outcomes each give 16 patterns. Seeds are tried upwards until each
    // pattern has been seen once, however many seeds that takes.
    for (int32_t seed = 0; checked.size() < 16; seed++) {
        // A separate generator with the same seed foretells the first draws that UseSeabed will
        // cause, without building the seabed.
        engine::Random random(seed);
        int seabed = 0; // the four shifts of its noise
        // The draws are packed as binary digits: 1, 0, 1, 1 becomes 1, 2, 5 and finally 11.
        for (int i = 0; i < 4; i++) seabed = seabed * 2 + random.Range(0, 2);
        // The insertion fails for a pattern already checked, which spares the costly rebuild and
        // the checks after it.
        if (!checked.insert(seabed).second) continue;
        SCOPED_TRACE(fmt::format("seed {}", seed));
        level.UseSeabed(seed);
        const engine::Terrain& terrain = *engine::Terrain::Active();
        // Even the highest point of the seabed has to stay more than 25 units below the -140 at
        // which CheckCover looks for rock, so the floor itself is not taken for cover.
        EXPECT_LT(terrain.Position().y + std::ranges::max(terrain.Heights()) * terrain.Size().y, -165);
        level.CheckMarks();
        level.CheckFairness();
        level.CheckCover();
    }
}

TEST(LevelChecker, MissionsFitTheirLevelsAndStartRight) {
    using namespace levelChecker;
    // The list is copied, as this first game ends with the statement; each mission then gets a
    // fresh game of its own.
    const auto missions = SteppedGame().Get<Definitions>()->CampaignMissionDefs;
    for (const auto& mission : missions) {
        SCOPED_TRACE(mission->Id.Std());
        SteppedGame game({.as = PresetPlayer::veteran});
        game.Play(Format("battle {}_easy", mission->Id));
        const Vec3 start = engine::Scenes::FindNamed("Mission/Stations/Start")->Place().Position();
        // The player has to begin within 5 units of the mission's start.
        EXPECT_LT(Distance(PlayerController::GlobalPlayer->Place().Position(), start), 5);

        // Created only once the battle runs, because this constructor takes over the active scene
        // and ends the thread that searches ways for the bots.
        CheckedLevel level;
        level.CheckMarks();
        level.CheckMission();
        EXPECT_TRUE(HasHelperFor(mission->GameMode));
        Ref<Definitions> tables = game.Get<Definitions>();
        // A bot names only its difficulty, and the difficulty names the mission, so the table
        // between them picks out the bots of this one.
        for (const auto& bot : tables->CampaignBotsDefs)
            if (tables->CampaignMissionsDifficultyDefDict.At(bot->MissionDifficultyId)->MissionId == mission->Id) {
                // The wave has to be a valid index into the spawn points: with three points, waves
                // 0 to 2 are allowed.
                EXPECT_LT(bot->Wave, LayoutOf(mission->GameMode)->IndexedSpawnPoints.Count());
            }
    }
}
