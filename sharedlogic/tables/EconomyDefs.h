// Rows of the money, player and progress tables. Fields bear the names of the columns.
#pragma once

#include "sharedlogic/tables/TableEnums.h"

// Declares the rows for settings, prices, bank cards, rewards, energy, lockers, avatars,
// experience and design values as plain data, without methods. Rows point to other rows by text
// id, as PriceId in EnergyDef or LevelUpRewardId in ExperienceDef do, and nothing in these
// declarations checks that the target exists. Where a column has the same name as its enumeration,
// the type is written in full, as in ::S::MoneyType, because inside the record the plain name
// would mean the field. PriceDef calls that column CurrencyType and so can use the short form.
RECORD(S, SettingDef, (NoKey, Id, String), (NoKey, Value, String))

RECORD(S, PriceDef, (NoKey, Id, String), (NoKey, CurrencyType, MoneyType), (NoKey, CurrencyAmount, int32_t),
       (NoKey, TargetType, String))

RECORD(S, BankCardsDef, (NoKey, Id, String), (NoKey, MoneyType, ::S::MoneyType), (NoKey, Amount, int32_t),
       (NoKey, Price, double), (NoKey, Name, String), (NoKey, Icon, String))

RECORD(S, RewardDef, (NoKey, Id, String), (NoKey, SoftCurrency, int32_t), (NoKey, HardCurrency, int32_t),
       (NoKey, Exp, int32_t), (NoKey, LockerId, String), (NoKey, PropertyId, String), (NoKey, QuestId, String),
       (NoKey, ItemId1, String), (NoKey, ItemId2, String), (NoKey, ShipId, String))

RECORD(S, EnergyDef, (NoKey, EnergyType, ::S::EnergyType), (NoKey, OnePointRefillDurationSeconds, int32_t),
       (NoKey, MaximumEnergy, int32_t), (NoKey, PriceId, String))

RECORD(S, LockerDef, (NoKey, Message, String), (NoKey, LockerType, ::S::LockerType), (NoKey, Tag, String),
       (NoKey, LockDefId, String), (NoKey, LockValue, int32_t), (NoKey, UnlockedWithSubmarinePurchase, String))

RECORD(S, PlayerAvatarDef, (NoKey, Id, String), (NoKey, Rarity, float), (NoKey, LockedInvisible, bool),
       (NoKey, LockerTagId, String), (NoKey, IsDefault, bool))

RECORD(S, ExperienceDef, (NoKey, Id, String), (NoKey, Level, int32_t), (NoKey, Experience, int32_t),
       (NoKey, LevelUpRewardId, String), (NoKey, RankIcon, String))

RECORD(S, DesignDef, (NoKey, Id, String), (NoKey, Value, String))
