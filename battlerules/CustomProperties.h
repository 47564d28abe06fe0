// What players and rooms publish during a battle. The name of each value is its key in the property tables: those of
// players hold their vessel and scores, the room's hold the tables of the bots, by view id.
#pragma once

#include "base/Enum.h"

// clang-format off
ENUM_HERE(CustomProperties,
    SHIP, SHIPUNIEUQECODE, EMBLEM, EQUIPMENT, POINTS_SCORE, FRAG_SCORE, DEATH_SCORE, PLAYER_RANK, TEAM, ASSIST_SCORE,
    BOTS_IDS, BOT_NAMES, BOT_SCORES, BOT_EQUIPMENTS, BOT_PRESETS, BOTS_SHIPS, // the room's
    SHIP_UPGRADE_LEVEL_HULL, SHIP_UPGRADE_LEVEL_WEAPONS, SHIP_UPGRADE_LEVEL_ENGINES, SHIP_UPGRADE_LEVEL_THRUSTERS,
    SHIP_SLOTS_COUNT, TOTAL_DAMAGE_DEALT, TOTAL_DAMAGE_TAKEN, MISSLES_DAMAGE_COUNT, TOTAL_MISSLES_COUNT,
    TIME_CAPTUREPOINT, SLOT, TOTAL_MODULES_COUNT, CONSUMABLE_MISSILES_COUNT, CP_CAPTURED_COUNT, SUBMARINE_LEVEL,
    MINI_ACHIEVEMENTS, PLAYER_SUBMARINE_TIER, PLAYER_PROFILES, COLOR_ID, DECAL_ID)
// clang-format on

namespace CustomPropertiesStrings {
constexpr const char* DISCONNECTED = "DISCONNECTED"; // true: the master simulates this player's views
constexpr const char* COLOR = "COLOR";
constexpr const char* ModuleIdPrefix = "ModuleId"; // followed by the slot, from 0
constexpr const char* ModuleCountPrefix = "ModuleCount";
constexpr const char* PlayerStatePrefix = "PLAYER_STATE_"; // of the room; followed by a view id
constexpr const char* Team = "team";                       // these two are the plug-in's
constexpr const char* SpawnIndex = "spid";
} // namespace CustomPropertiesStrings
