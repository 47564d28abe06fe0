// States of the modules for money, identity, premium time and other things that belong to the player's account.
#pragma once

#include "sharedlogic/layouts/Types.h"

RECORD(TavrinLib::SharedLogic::Modules, MoneyModuleState, (4, Amounts, Made<Map<MoneyType, int32_t>>))

// TimeZone: -100 while not set. Secret: 16 bytes, made once.
RECORD(TavrinLib::SharedLogic::Modules, PlayerIdentityState, (0, PlayerName, String),
       (1, IsNameOverridenByPlayer, bool), (2, TimeZone, int32_t), (3, FirstLoginTimestamp, int64_t),
       (4, Secret, Masked<Bytes>), (5, Avatar, String), (6, UnlockedAvatars, List<String>), (7, wasBought, bool),
       (8, HideAds, bool), (9, loadedLevels, int32_t))

// The generator's present state.
RECORD(TavrinLib::SharedLogic::Modules, RandomModuleState, (0, RandomSeed, int32_t))

// RateGameStatus: a RateGameModule::RateGameState.
RECORD(TavrinLib::SharedLogic::Modules, RateGameState, (0, RateGameStatus, int32_t),
       (1, MatchesPlayedWhenDeferred, int32_t))

RECORD(TavrinLib::SharedLogic::Modules, SettingsModuleState)

RECORD(TavrinLib::SharedLogic::Modules, PremiumModuleState, (0, PremiumExpireTimestamp, int64_t),
       (1, PremiumStartTimestamp, int64_t))

RECORD(TavrinLib::SharedLogic::Modules, ExperienceModuleState, (0, Experience, int32_t),
       (1, LevelsToClaim, List<int32_t>))

RECORD(TavrinLib::SharedLogic::Modules, FirstUserExpirienceState, (0, FirstTDMPlayed, bool), (1, FirstCTPPlayed, bool),
       (2, ShowHints, bool), (3, IsClaimFirstCommonChest, bool), (4, IsFirstEqipTorpedo, bool))

// What is left today of the bonus for playing with friends. GrantedGifts: by their ids, the latest last.
RECORD(TavrinLib::SharedLogic::Modules, FriendsState, (0, MoneyLeft, int32_t), (1, ExpLeft, int32_t),
       (2, TrophiesLeft, int32_t), (3, LastReset, int64_t), (5, InvitableFromBattle, List<uint32_t>),
       (6, GrantedGifts, List<int64_t>))

// Messages by their serial number.
RECORD(TavrinLib::SharedLogic::Modules, MessageInboxModuleState, (0, UnreadMessages, List<int64_t>),
       (1, ReadMessages, List<int64_t>), (2, LastSeenMessage, int64_t), (3, EarliestStoredMessage, int64_t),
       (4, StateBirthday, int64_t), (5, WelcomeLetter, int64_t))

RECORD(TavrinLib::SharedLogic::Modules, MyTestModuleState, (0, Ingame, int32_t), (1, Real, int32_t))

// What the player has unlocked and already looked at.
RECORD(TavrinLib::ConcreteSharedLogic::Modules::LockerModule, LockerModuleState,
       (0, UnlockedLockers, Made<List<String>>), (1, UnlockedRuzivevedo, Made<List<String>>),
       (2, ViewedLockers, Made<List<String>>))

RECORD(S, EnergyState, (0, StateEnergyType, EnergyType), (1, Amount, int32_t), (2, LastSpentTimestamp, int64_t))

RECORD(S, EnergyModuleState, (0, EnergyStates, Made<Map<EnergyType, Ref<EnergyState>>>))

RECORD(S, ConcreteTutorialState, (0, Id, String))

// Tutorials: those completed.
RECORD(S, TutorialState, (0, ChapterID, int32_t), (1, StepId, int32_t), (2, FirstBattleFinished, bool),
       (3, Tutorials, Made<List<Ref<ConcreteTutorialState>>>), (4, Version, Starts<int32_t, 1>),
       (5, IsFirstAfterBattleTutorial, bool), (6, NeedTutorialBases, bool), (7, FirstTransferBoat, bool),
       (8, GiveFistMaterial, bool))

RECORD(S, SeasonEndInfo, (0, Season, int32_t), (1, GlobalPlace, int32_t), (2, LeaguePlace, int32_t),
       (3, DivisionPlace, int32_t), (4, LeagueLevel, int32_t), (5, LeagueChange, int32_t), (6, Score, int64_t))

RECORD(TavrinLib::SharedLogic::Modules, LeaguesState, (0, ClaimedSeasons, List<int32_t>), (1, CurrentLeague, int32_t),
       (2, MaxLeague, int32_t))

// What the store says of a purchase.
RECORD(S, EnginePurchaseReceipt, (0, Store, String), (1, TransactionID, String), (2, Payload, String),
       (3, DeveloperPayload, String))
