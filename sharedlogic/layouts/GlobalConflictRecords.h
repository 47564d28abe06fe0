// The contest between teams over a map of nodes. The servers run it; the client only knows its records.
#pragma once

#include "sharedlogic/layouts/Types.h"

// Describes a team contest as one tree with a separate record for each player. GlobalConflictState
// holds the rules, the stages with their lengths, the map, and the standing of the teams. Its
// parts refer to each other by id and not by pointer: LinkedNodes lists node numbers, a
// PointOfInterest names its NodeId and OwnerTeam, and TeamPoints is keyed by text. PlayerState
// stands outside the tree and points back through ConflictId and TeamId, so both ids must stay
// valid for it to make sense. Donation bonuses appear at three levels: the contest, a team and a
// player. Bonus records pair a free-text ClientType with an enum ServerType.
ENUM(ServerShared::GlobalConflict, NodeStatus, Neutral, Base, Captured)
ENUM(ServerShared::GlobalConflict, TeamAssignType, None, BasicAuto)
ENUM(ServerShared::GlobalConflict, StageType, Unknown, Cooldown, Donation, Battle, Final)
ENUM(ServerShared::GlobalConflict, DonationBonusType, Unpecified, TeamPointsBuff)
ENUM(ServerShared::GlobalConflict, PointOfInterestServerLogic, None, CaptureInterest)

// A node of the map. Positions run from -1 to 1.
RECORD(ServerShared::GlobalConflict, NodeState, (0, Id, int32_t), (1, GameMode, String), (2, GameMap, String),
       (3, BaseForTeam, String), (4, WinPoints, int32_t), (5, LosePoints, int32_t), (6, NeutralThreshold, int32_t),
       (7, CaptureThreshold, int32_t), (8, CaptureBonus, int32_t), (9, CaptureLimit, int32_t),
       (10, ResultPoints, int32_t), (11, SupportBonus, float), (12, BattleBonus, float), (13, RewardBonus, float),
       (14, ContentBonus, String), (15, PositionX, float), (16, PositionY, float), (17, LinkedNodes, List<int32_t>),
       (18, NodeStatus, ::ServerShared::GlobalConflict::NodeStatus), (19, TeamPoints, Map<String, int32_t>),
       (20, Owner, String), (21, PointOfInterestId, String))

RECORD(ServerShared::GlobalConflict, MapState, (0, TextureId, String), (1, Nodes, Made<List<Ref<NodeState>>>))

RECORD(ServerShared::GlobalConflict, DonationBonusLevels, (0, Level, int32_t), (1, Team, bool), (2, Threshold, int32_t))

RECORD(ServerShared::GlobalConflict, DonationBonus, (0, ClientType, String), (1, ServerType, DonationBonusType),
       (2, Team, bool), (3, Value, Decimal), (4, Level, int32_t))

RECORD(ServerShared::GlobalConflict, StageDef, (0, Id, StageType), (1, Period, TimeSpan))

RECORD(ServerShared::GlobalConflict, PointOfInterestBonus, (0, ClientType, String),
       (1, ServerType, PointOfInterestServerLogic), (2, Value, Decimal))

// A bonus that a team may place on a node.
RECORD(ServerShared::GlobalConflict, PointOfInterest, (0, Id, String), (1, NodeId, int32_t), (2, OwnerTeam, String),
       (3, BonusTime, TimeSpan), (4, DeployCooldown, TimeSpan), (5, BonusExpiryDate, DateTime),
       (6, NextDeploy, DateTime), (7, GeneralLevel, int32_t), (8, Auto, bool),
       (9, Bonuses, List<Ref<PointOfInterestBonus>>), (10, Type, String))

RECORD(ServerShared::GlobalConflict, NodeQuest, (0, Id, String), (1, QuestLevel, int32_t), (2, ClientType, String),
       (3, Auto, bool), (4, ActiveTime, TimeSpan), (5, DeployCooldown, TimeSpan), (6, RewardId, String),
       (7, Weight, int32_t))

RECORD(ServerShared::GlobalConflict, TeamState, (0, Id, String), (1, WinPoints, int32_t), (2, ResultPoints, int32_t),
       (3, DonationPoints, int32_t), (4, DonationBonuses, Made<List<Ref<DonationBonus>>>))

// One contest: its rules, its map and how it stands.
RECORD(ServerShared::GlobalConflict, GlobalConflictState, (0, PrizePlaces, Starts<int32_t, 100>),
       (1, PrizesCount, Starts<int32_t, 5>), (2, Id, String), (3, Teams, Made<List<String>>),
       (4, AssignType, TeamAssignType), (5, CaptureTime, int32_t), (6, LastRound, int32_t), (7, BattleCost, int32_t),
       (8, Map, Ref<MapState>),
       (9, DonationBonusLevels, Made<List<Ref<::ServerShared::GlobalConflict::DonationBonusLevels>>>),
       (10, DonationBonuses, Made<List<Ref<DonationBonus>>>), (11, Stages, List<Ref<StageDef>>),
       (12, GeneralsCount, int32_t), (13, PointsOfInterest, Made<List<Ref<PointOfInterest>>>),
       (14, MaxPointsOfInterestAtNode, int32_t), (15, MaxSameTypePointsOfInterestAtNode, int32_t),
       (16, Quests, Made<List<Ref<NodeQuest>>>), (17, TeamsStates, Made<List<Ref<TeamState>>>),
       (18, StartTime, DateTime), (19, EndTime, DateTime))

RECORD(ServerShared::GlobalConflict, PlayerState, (0, Id, String), (1, ConflictId, String), (2, TeamId, String),
       (3, WinPoints, int32_t), (4, DonationPoints, int32_t), (5, GeneralLevel, int32_t),
       (7, DonationBonuses, Made<List<Ref<DonationBonus>>>), (8, RegisterTime, Now), (9, Name, String))

RECORD(ServerShared::GlobalConflict, TeamPlayersStat, (0, ConflictId, String), (1, Teams, List<String>),
       (2, PlayersCount, List<int32_t>), (3, GeneralsCount, List<int32_t>))
