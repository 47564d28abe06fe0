// What quests count. Modules and battles report these words; "{0}" stands for a number or a word to fill in.
#pragma once

namespace QuestClass {
inline constexpr const char* Regular = "Regular";
inline constexpr const char* Everyday = "Everyday";
inline constexpr const char* Achievement = "Achievement";
inline constexpr const char* Weekly = "Weekly";
inline constexpr const char* Collection = "Collection";
} // namespace QuestClass

namespace QuestType {
inline constexpr const char* WIN_BATTLE = "win_battle";
inline constexpr const char* EARN_TROPHIES = "earn_trophies";
inline constexpr const char* EARN_EXP = "earn_exp";
inline constexpr const char* REACH_LEVEL = "reach_level";
inline constexpr const char* REACH_LEAGUE = "reach_league_{0}";
inline constexpr const char* OPEN_CHESTS = "open_chests";
inline constexpr const char* COMPLETE_MISSIONS = "complete_missions";
} // namespace QuestType

namespace SubmarineQuestType {
using namespace QuestType;
inline constexpr const char* WIN_BATTLE_WEST = "win_battle_west";
inline constexpr const char* WIN_BATTLE_EAST = "win_battle_east";
inline constexpr const char* WIN_BATTLE_LIGHT = "win_battle_light";
inline constexpr const char* WIN_BATTLE_HEAVY = "win_battle_heavy";
inline constexpr const char* CAPTURE_POINTS_ANY = "capture_points_any";
inline constexpr const char* CAPTURE_POINTS_WEST = "capture_points_west";
inline constexpr const char* CAPTURE_POINTS_EAST = "capture_points_east";
inline constexpr const char* CAPTURE_POINTS_LIGHT = "capture_points_light";
inline constexpr const char* CAPTURE_POINTS_HEAVY = "capture_points_heavy";
inline constexpr const char* KILL_ENEMIES_ANY = "kill_enemies_any";
inline constexpr const char* KILL_ENEMIES_WEST = "kill_enemies_west";
inline constexpr const char* KILL_ENEMIES_EAST = "kill_enemies_east";
inline constexpr const char* KILL_ENEMIES_LIGHT = "kill_enemies_light";
inline constexpr const char* KILL_ENEMIES_HEAVY = "kill_enemies_heavy";
inline constexpr const char* SET_ON_FIRE = "set_on_fire";
inline constexpr const char* IMMOBILIZE = "immobilize";
inline constexpr const char* DECOMPRESS = "decompress";
inline constexpr const char* REPAIR_BOAT_HP = "repair_boat_hp";
inline constexpr const char* REPAIR_BOAT_ENGINE = "repair_boat_engine";
inline constexpr const char* REPAIR_BOAT_FIRE = "repair_boat_fire";
inline constexpr const char* REPAIR_BOAT_DECOMP = "repair_boat_decomp";
inline constexpr const char* KILL_MAIN_TORP = "kill_main_torp";
inline constexpr const char* KILL_SEC_TORP = "kill_sec_torp";
inline constexpr const char* KILL_BOATS_EAST = "kill_boats_east";
inline constexpr const char* KILL_BOATS_WEST = "kill_boats_west";
inline constexpr const char* KILL_BOATS_LIGHT = "kill_boats_light";
inline constexpr const char* KILL_BOATS_HEAVY = "kill_boats_heavy";
inline constexpr const char* ROULLETE_PLAY = "roullete";
inline constexpr const char* ROULLETE_WIN = "roullete_win";
inline constexpr const char* ROULLETE_LOSE = "roullete_lose";
inline constexpr const char* UPGRADE_BOAT = "upgrade_boat";
inline constexpr const char* BOAT_TIER = "boat_tier_{0}";
inline constexpr const char* KILL_BOATS = "kill_boats_{0}";
inline constexpr const char* KILL_ENEMIES = "kill_enemies_{0}";
inline constexpr const char* CAPTURE_POINTS = "capture_points_{0}";
inline constexpr const char* BADGES_POINT_CAPTURE = "earn_badges_point_capture";
inline constexpr const char* BADGES_KILL_ENEMY_IN_CP = "earn_badges_kill_enemy_in_cp";
inline constexpr const char* BADGES_KILL_ENEMY = "earn_badges_kill_enemy";
inline constexpr const char* BADGES_MAIN_HIT = "earn_badges_main_hit";
inline constexpr const char* BADGES_AUX_HIT = "earn_badges_aux_hit";
inline constexpr const char* BADGES_AUX_HIT_EXPLOSIVE = "earn_badges_aux_hit_explosive";
inline constexpr const char* BADGES_AUX_HIT_HEAD = "earn_badges_aux_hit_head";
inline constexpr const char* BADGES_SURVIVE = "earn_badges_survive";
inline constexpr const char* BADGES_MATCH_MAIN_HIT = "match_badges_main_hit";
inline constexpr const char* BADGES_MATCH_AUX_HIT = "match_badges_aux_hit";
inline constexpr const char* BADGES_MATCH_AUX_HIT_HEAD = "match_badges_head_hit";
inline constexpr const char* BADGES_MATCH_SURVIVE = "match_badges_survive";

// What the game counts; a quest of another type could never be finished. "{0}" stands for a number here.
// clang-format off
inline constexpr const char* Counted[] = {
    WIN_BATTLE, EARN_TROPHIES, EARN_EXP, REACH_LEVEL, REACH_LEAGUE, OPEN_CHESTS, COMPLETE_MISSIONS, WIN_BATTLE_WEST,
    WIN_BATTLE_EAST, WIN_BATTLE_LIGHT, WIN_BATTLE_HEAVY, CAPTURE_POINTS_ANY, CAPTURE_POINTS_WEST, CAPTURE_POINTS_EAST,
    CAPTURE_POINTS_LIGHT, CAPTURE_POINTS_HEAVY, KILL_ENEMIES_ANY, KILL_ENEMIES_WEST, KILL_ENEMIES_EAST,
    KILL_ENEMIES_LIGHT, KILL_ENEMIES_HEAVY, SET_ON_FIRE, IMMOBILIZE, DECOMPRESS, REPAIR_BOAT_HP, REPAIR_BOAT_ENGINE,
    REPAIR_BOAT_FIRE, REPAIR_BOAT_DECOMP, KILL_MAIN_TORP, KILL_SEC_TORP, KILL_BOATS_EAST, KILL_BOATS_WEST,
    KILL_BOATS_LIGHT, KILL_BOATS_HEAVY, ROULLETE_PLAY, ROULLETE_WIN, ROULLETE_LOSE, UPGRADE_BOAT, BOAT_TIER,
    BADGES_POINT_CAPTURE, BADGES_KILL_ENEMY_IN_CP, BADGES_KILL_ENEMY, BADGES_MAIN_HIT, BADGES_AUX_HIT,
    BADGES_AUX_HIT_EXPLOSIVE, BADGES_AUX_HIT_HEAD, BADGES_SURVIVE};
// clang-format on
} // namespace SubmarineQuestType
