// Boats, blueprints and consumable modules that a player owns, and the states of the modules that keep them.
#pragma once

#include "sharedlogic/layouts/Types.h"

// Anything owned that has a serial number. Always one of the three records below.
RECORD(S, Item, (0, SerialId, int32_t), (1, ItemClass, ::TavrinLib::SharedLogic::Modules::ItemClass),
       (2, ItemId, String))

// The colour and the decal of one boat.
RECORD(TavrinLib::SharedLogic::Modules, EquippedCustomization, (1, BoatId, String), (2, EquippedColorId, String),
       (3, EquippedDecalId, String))

// What one module slot of a boat holds.
RECORD(S, ModuleSlotContext, (0, ModuleId, String), (1, Amount, int32_t))

RECORD_FROM(Item, S, ConsumableModuleItem)

// One owned boat. Modules and ModuleSlots are the older form of ModulesContexts, where null is an empty slot.
RECORD_FROM(Item, S, SubmarineItem, (3, NoFatigueBattles, int32_t), (4, FatigueLevel, int32_t),
            (5, LastFatigueLvlUpTimestamp, int64_t), (6, HullLevel, int32_t), (7, EngineLevel, int32_t),
            (8, MainWeaponLevel, int32_t), (9, SecondWeaponLevel, int32_t), (10, UpgradeChanceAdd, float),
            (11, Perks, List<String>), (12, Modules, List<Ref<ConsumableModuleItem>>), (13, ModuleSlots, List<String>),
            (14, DailyBonusTime, int64_t), (15, ModulesContexts, List<Ref<ModuleSlotContext>>),
            (16, EqCustomization, EquippedCustomization), (17, TransferTime, int64_t), (18, PreviousBaseId, String))

RECORD_FROM(Item, S, SubmarineBlueprintItem, (3, Type, SubmarineBlueprintType), (4, Tier, int32_t))

UNION(S::Item, S::SubmarineItem, S::SubmarineBlueprintItem, S::ConsumableModuleItem)

// A stack of equal items.
RECORD(S, GrouppedItem, (0, Template, Ref<Item>), (1, Amount, int32_t))

RECORD(TavrinLib::SharedLogic::Modules, StorageModuleState, (0, Items, Made<List<Ref<Item>>>), (1, SerialId, int32_t),
       (2, GrouppedItems, List<Ref<GrouppedItem>>))

// The hangar: null in Slots is an empty slot. SerialId: the last one handed out. SavedActiveSubmarine: whose place
// another boat holds for now.
RECORD(S, RuzivevedoModuleState, (0, Slots, Made<List<Ref<SubmarineItem>>>), (1, ActiveSubmarineIndex, int32_t),
       (2, AdsFatigueTimestamp, int64_t), (3, Storage, List<Ref<SubmarineItem>>), (4, SerialId, int32_t),
       (5, SavedActiveSubmarine, Ref<SubmarineItem>))

RECORD(S, SubmarineUpgradesModuleState)

RECORD(TavrinLib::SharedLogic::Modules, SubmarineBlueprintItemGroup, (0, Template, Ref<SubmarineBlueprintItem>),
       (1, Amount, int32_t))

RECORD(TavrinLib::SharedLogic::Modules, BlueprintModuleState, (0, Blueprints, List<Ref<SubmarineBlueprintItemGroup>>))

RECORD(TavrinLib::SharedLogic::Modules, ConsumableModuleItemGroup, (0, Template, Ref<ConsumableModuleItem>),
       (1, Amount, int32_t))

RECORD(TavrinLib::SharedLogic::Modules, ConsumableModuleState, (0, Consumbles, List<Ref<ConsumableModuleItemGroup>>))

RECORD(TavrinLib::SharedLogic::Modules, ColorAmount, (1, ColorId, String), (2, Amount, int32_t))

RECORD(TavrinLib::SharedLogic::Modules, CustomizationModuleState, (1, ColorAmounts, Made<List<ColorAmount>>),
       (5, AvailableDecals, Made<List<String>>), (6, EquipedColor, String), (7, EquipedDecal, String),
       (8, EquippedInfoList, List<EquippedCustomization>))

// The perks that a boat may choose from.
RECORD(TavrinLib::SharedLogic::Modules, PerksBySerial, (0, SerialId, int32_t), (1, Perks, Made<List<String>>))

RECORD(TavrinLib::SharedLogic::Modules, PerksModuleState, (0, PerksToChoose, List<Ref<PerksBySerial>>))
