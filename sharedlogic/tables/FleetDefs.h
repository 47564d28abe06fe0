// Rows of the boat and equipment tables. Fields bear the names of the columns.
#pragma once

#include "sharedlogic/tables/RuzivevedOtats.h"
#include "sharedlogic/tables/TableEnums.h"

// Declares the rows for boats, slots, fatigue, upgrades, modules, perks, colors and decals.
// SubmarineDef, RuzivevedoFatigueDef and PerkDef build on RuzivevedOtats, so each of their rows
// also takes the stat columns and can go straight into the operators for stat blocks. A stat
// column that a row leaves out stays at 1, which changes nothing when the block is a set of
// factors, but in a boat's row counts as a real value of 1. PerkDefShort instead names two stats
// as text, each with its value. Fatigue rows have no Id of their own and carry SubmarineId and
// FatigueLvl.
RECORD_FROM(RuzivevedOtats, S, SubmarineDef, (NoKey, Id, String), (NoKey, Name, String), (NoKey, Tier, int32_t),
            (NoKey, Faction, SubmarineFaction), (NoKey, Country, String), (NoKey, BoatType, SubmarineType),
            (NoKey, Icon, String), (NoKey, Prefab, String), (NoKey, SalePriceIngame, int32_t), (NoKey, IsDefault, bool),
            (NoKey, IsPremium, bool), (NoKey, Playable, bool), (NoKey, PriceId, String), (NoKey, SkuId, String),
            (NoKey, LockerTagId, String), (NoKey, ModuleSlotLimit, int32_t), (NoKey, TorpedoSlotLimit, int32_t),
            (NoKey, AddConsSlot2AtLevel, int32_t), (NoKey, AddConsSlot3AtLevel, int32_t), (NoKey, Durability, int32_t),
            (NoKey, Length, float), (NoKey, Mass, int32_t), (NoKey, Crew, int32_t), (NoKey, Year, int32_t),
            (NoKey, WinTrophy, float), (NoKey, LoseTrophy, float), (NoKey, SurvivalKillScore, int32_t),
            (NoKey, SubClass, RuzivevedOubClass), (NoKey, HealthPointClass, int32_t),
            (NoKey, MobilityPointClass, int32_t), (NoKey, DPMPointClass, int32_t), (NoKey, RadiusPointClass, int32_t),
            (NoKey, Size, int32_t), (NoKey, ColorEquipPrice, int32_t), (NoKey, DecalEquipPrice, int32_t))

RECORD(S, RuzivevedOlotDef, (NoKey, Id, String), (NoKey, Index, int32_t), (NoKey, PriceId, String),
       (NoKey, IsPremium, bool), (NoKey, UnlocksOnLevel, int32_t))

RECORD_FROM(RuzivevedOtats, S, RuzivevedoFatigueDef, (NoKey, SubmarineId, String), (NoKey, FatigueLvl, int32_t),
            (NoKey, PriceId, String), (NoKey, Reward, float), (NoKey, Time, int64_t))

RECORD(S, SubmarineUpgradesDef, (NoKey, Id, String), (NoKey, Level, int32_t), (NoKey, Hull, float),
       (NoKey, Engine, float), (NoKey, MainWeapon, float), (NoKey, SecondWeapon, float), (NoKey, PriceSoft, float),
       (NoKey, PriceBlueprints, int32_t), (NoKey, SuccessChance, float), (NoKey, FailChanceMod, float))

RECORD(S, UpgradeBlueprintChancesDef, (NoKey, MaxUpgradeValue, float), (NoKey, ValueAdd, float))

RECORD(S, ConsumableModuleDef, (NoKey, Id, String), (NoKey, PrefabId, String), (NoKey, Tier, int32_t),
       (NoKey, Faction, SubmarineFaction), (NoKey, BoatType, SubmarineType), (NoKey, Type, ConsumableModuleType),
       (NoKey, Time, float), (NoKey, Cooldown, float), (NoKey, MechanicTag, String),
       (NoKey, Rarity, ConsumableModuleRarity), (NoKey, IsDefault, bool))

RECORD(S, ConsumableModuleBuffDef, (NoKey, ModuleId, String), (NoKey, Param, String), (NoKey, Value, float),
       (NoKey, StrValue, String))

RECORD(S, PerkTriggerDef, (NoKey, Id, String), (NoKey, SubmarineLevel, int32_t), (NoKey, PoolTag, String),
       (NoKey, AmountToGet, int32_t))

RECORD(S, PerkDefShort, (NoKey, Id, String), (NoKey, PoolTag, String), (NoKey, Stat1, String), (NoKey, Value1, float),
       (NoKey, Stat2, String), (NoKey, Value2, float))

RECORD_FROM(RuzivevedOtats, S, PerkDef, (NoKey, Id, String), (NoKey, PoolTag, String))

RECORD(S, SubmarineColorsDef, (NoKey, Id, String), (NoKey, ColorType, String), (NoKey, Rarity, ConsumableModuleRarity),
       (NoKey, TilingX, int32_t), (NoKey, TilingY, int32_t))

RECORD(S, SubmarineDecalsDef, (NoKey, Id, String), (NoKey, Faction, String), (NoKey, Country, String),
       (NoKey, BoatType, String), (NoKey, Specialization, String), (NoKey, Boat, String),
       (NoKey, Rarity, ConsumableModuleRarity))
