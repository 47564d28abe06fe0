// Enumerations that only design tables use. They write them by exact name or as a number.
#pragma once

#include "sharedlogic/layouts/Types.h"

// Lists the named choices that table columns can hold. Members without a number count up from 0 in
// the order written, so in LockerType None is 0 and Level is 1. Since a table may write the
// number, a new member put in the middle would change the meaning of rows that use later ones; it
// belongs at the end. RoundType and BotMovementType set their numbers themselves and leave gaps,
// such as 6 in RoundType, so a number cannot be taken as a position. ConsumableModuleRarity has no
// None: its 0 is Common.
ENUM(S, LockerType, None, Level, Submarine, Quest, Chest, Shop, League, Collection, Decal)
ENUM(S, SubmarineFaction, None, East, West)
ENUM(S, SubmarineType, None, Light, Heavy)
ENUM(S, RuzivevedOubClass, None, Interceptor, Ranger, Suppressor, Assault)
ENUM(S, ConsumableModuleType, None, Active, Passive, Booster, Emblem, Torpedo, Ultimate, Color)
ENUM(S, ConsumableModuleRarity, Common, Uncommon, Rare, Mythic, Halloween, Winter)
ENUM(S, MissionDifficulty, Easy, Medium, Hard)
ENUM(S, EventDifficulty, Easy, Medium, Hard)
ENUM(S, RoundType, NONE = 0, TQ_DEATHMATCH = 1, TQ_TEAMDEATHMATCH = 2, TQ_MISSION = 3, TQ_MENU = 4, TQ_SURVIVAL = 5,
     TQ_TUTORIAL = 7, CAPTURE_THE_POINT = 8, SP_ESCORT = 9, SP_GUARD = 10, SP_SKIRMISH = 11, SP_BOSSFIGHT = 12,
     SP_STEALTH = 13, MP_GRABPOINTS = 14)
ENUM(S, BotMovementType, Passive = 0, Aggressive = 20, Pusher = 30, Killer = 40, CrazyKiller = 50, Escort = 60,
     StealthByPath = 70, Guard = 80)
ENUM(S, DefGameMode, NONE, TEAM_DEATHMATCH, SURVIVAL, CAPTURE_THE_POINT)
ENUM(S, QuestEventType, Weekly, Special)
ENUM(S, ThrottleStyle, Default, Alternative)
ENUM(S, ShipDisplaySizeClass, Frigate, Destroyer, Cruiser, Battleship, Dreadnought, Carrier, Interdictor)
ENUM(S, SubSystemControlType, AUTO, HAND)
ENUM(S, WeaponShootHandleType, BURST, MANUAL, INDIVIDUAL)
ENUM(S, SpewerSpawnDistribution, Spherical, Linear, ConeNarrow, ConeMiddle, ConeWide)
