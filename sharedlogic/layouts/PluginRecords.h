// What the clients of a battle and the plug-in of its room say to each other. An envelope has exactly one payload.
#pragma once

#include "sharedlogic/layouts/Types.h"

// Defines the payloads of a battle room and the two envelopes that carry them, one for each
// direction. A sender fills one reference in the envelope and the receiver finds the payload by
// looking for the one that is set. StartMatch, PlayerInfo and CapturePointParameters travel both
// ways under different numbers: StartMatch is 15 from a client and 5 from the plug-in. In
// PhotonServerMessage, number 15 is SequenceNo, which is no payload, and 21 is not used. Envelope
// fields share the names of their types, so those types are written with their full path, which
// keeps the field from hiding the type.
MESSAGE(VelkarisPlugin::DataTypes, LevelLoaded, (1, MatchTime, int32_t), (2, PointsPerKill, List<int32_t>),
        (3, MissionTime, int32_t))

// PlayerGuid: only for a player's own vessel.
MESSAGE(VelkarisPlugin::DataTypes, ReportShipSlots, (1, PhotonViewId, int32_t), (2, Team, int32_t),
        (3, ActorNr, int32_t), (4, PlayerGuid, Bytes))

MESSAGE(VelkarisPlugin::DataTypes, ReportDeath, (1, PhotonViewId, int32_t), (2, Team, int32_t))

MESSAGE(VelkarisPlugin::DataTypes, BotClientData, (1, Name, String), (2, Level, int32_t), (3, Preset, String),
        (4, ShipId, String), (5, ShipLevel, int32_t), (6, ShipTier, int32_t), (7, ProfileId, Guid))

MESSAGE(VelkarisPlugin::DataTypes, RequestBots, (1, BotDatas, Made<List<Ref<BotClientData>>>))

MESSAGE(VelkarisPlugin::DataTypes, CapturePointPlayerEvent, (1, CapturePointId, int32_t), (2, PlayerId, int32_t),
        (3, DidEnter, bool))

MESSAGE(VelkarisPlugin::DataTypes, PlayerInfo, (1, Id, int32_t), (2, Team, int32_t), (3, PointCaptureSpeed, float))

MESSAGE(VelkarisPlugin::DataTypes, ReportLivesCount, (1, PhotonViewId, int32_t), (2, Team, int32_t),
        (3, Lives, int32_t))

MESSAGE(VelkarisPlugin::DataTypes, CapturePointParameters, (1, CaptureSpeed, float), (2, RecaptureSpeed, float),
        (3, ReleaseSpeed, float), (4, CapturePoints, float))

MESSAGE(VelkarisPlugin::DataTypes, ReportKill, (1, PhotonViewId, int32_t))

MESSAGE(VelkarisPlugin::DataTypes, ReportAssist, (1, PhotonViewId, int32_t))

MESSAGE(VelkarisPlugin::DataTypes, ReportDamage, (1, PhotonViewId, int32_t), (2, Damage, float))

MESSAGE(VelkarisPlugin::DataTypes, WaveSpawned, (1, Count, int32_t), (2, Teams, List<int32_t>),
        (3, PhotonViewIds, List<int32_t>))

MESSAGE(VelkarisPlugin::DataTypes, ReportSubmarineKillScores, (1, Team, int32_t), (2, Scores, int32_t))

MESSAGE(VelkarisPlugin::DataTypes, Reconnected, (1, LastSeenCommandNo, int32_t))

MESSAGE(VelkarisPlugin::DataTypes, StartMatch)

MESSAGE(VelkarisPlugin::DataTypes, EscortObjectPlayerEvent, (1, PlayerId, int32_t), (2, DidEnter, bool))

MESSAGE(VelkarisPlugin::DataTypes, CampaignMissionInfo, (1, SpecialObjectPhotonViewId, int32_t),
        (2, WavesProgress, List<float>))

MESSAGE(VelkarisPlugin::DataTypes, StealthPickupObjectAdd, (1, Id, int32_t))

MESSAGE(VelkarisPlugin::DataTypes, StealthPickupObjectPickedUp, (1, Id, int32_t))

MESSAGE(VelkarisPlugin::DataTypes, GrabPointPlayerEvent, (1, GrabPointId, int32_t), (2, PlayerId, int32_t),
        (3, DidEnter, bool))

MESSAGE(VelkarisPlugin::DataTypes, GrabPointObjectAdd, (1, GrabPointId, int32_t), (2, TimeGrab, int32_t),
        (3, PointsCount, int32_t))

MESSAGE(VelkarisPlugin::DataTypes, GrabPointsSpawnTime, (1, WaveSpawnTime, List<int32_t>),
        (2, GrabPointsCountInWaves, List<int32_t>), (3, GrabPointsSpawnCountTeamA, List<int32_t>),
        (4, GrabPointsSpawnCountTeamB, List<int32_t>), (5, GrabPointsSpawnCountTeamNeutral, List<int32_t>))

// From a client to the plug-in.
MESSAGE(VelkarisPlugin::DataTypes, PhotonClientMessage, (1, LevelLoaded, Ref<::VelkarisPlugin::DataTypes::LevelLoaded>),
        (2, ReportShipSlots, Ref<::VelkarisPlugin::DataTypes::ReportShipSlots>),
        (3, ReportDeath, Ref<::VelkarisPlugin::DataTypes::ReportDeath>),
        (4, RequestBots, Ref<::VelkarisPlugin::DataTypes::RequestBots>),
        (5, CapturePointPlayerEvent, Ref<::VelkarisPlugin::DataTypes::CapturePointPlayerEvent>),
        (6, PlayerInfo, Ref<::VelkarisPlugin::DataTypes::PlayerInfo>),
        (7, ReportLivesCount, Ref<::VelkarisPlugin::DataTypes::ReportLivesCount>),
        (8, CapturePointParameters, Ref<::VelkarisPlugin::DataTypes::CapturePointParameters>),
        (9, ReportKill, Ref<::VelkarisPlugin::DataTypes::ReportKill>),
        (10, ReportAssist, Ref<::VelkarisPlugin::DataTypes::ReportAssist>),
        (11, ReportDamage, Ref<::VelkarisPlugin::DataTypes::ReportDamage>),
        (12, WaveSpawned, Ref<::VelkarisPlugin::DataTypes::WaveSpawned>),
        (13, ReportSubmarineKillScores, Ref<::VelkarisPlugin::DataTypes::ReportSubmarineKillScores>),
        (14, Reconnected, Ref<::VelkarisPlugin::DataTypes::Reconnected>),
        (15, StartMatch, Ref<::VelkarisPlugin::DataTypes::StartMatch>),
        (16, EscortObjectPlayerEvent, Ref<::VelkarisPlugin::DataTypes::EscortObjectPlayerEvent>),
        (17, CampaignMissionInfo, Ref<::VelkarisPlugin::DataTypes::CampaignMissionInfo>),
        (18, StealthPickupObjectAdd, Ref<::VelkarisPlugin::DataTypes::StealthPickupObjectAdd>),
        (19, StealthPickupObjectPickedUp, Ref<::VelkarisPlugin::DataTypes::StealthPickupObjectPickedUp>),
        (20, GrabPointPlayerEvent, Ref<::VelkarisPlugin::DataTypes::GrabPointPlayerEvent>),
        (21, GrabPointObjectAdd, Ref<::VelkarisPlugin::DataTypes::GrabPointObjectAdd>),
        (22, GrabPointsSpawnTime, Ref<::VelkarisPlugin::DataTypes::GrabPointsSpawnTime>))

MESSAGE(VelkarisPlugin::DataTypes, SetMatchmakingRemainTime, (1, Time, int32_t))

MESSAGE(VelkarisPlugin::DataTypes, LoadLevel, (1, LevelName, String))

MESSAGE(VelkarisPlugin::DataTypes, LoadLevelStatus, (1, LoadedPlayers, int32_t), (2, TotalPlayers, int32_t))

MESSAGE(VelkarisPlugin::DataTypes, BeginMatch, (1, PointsPerKill, List<int32_t>), (2, RoundDuration, int32_t))

MESSAGE(VelkarisPlugin::DataTypes, UpdateMatchTimer, (1, Time, int32_t), (2, Team0Score, int32_t),
        (3, Team1Score, int32_t), (4, SuddenDeath, bool))

MESSAGE(VelkarisPlugin::DataTypes, SuddenDeath)

MESSAGE(VelkarisPlugin::DataTypes, FinishMatch, (1, Team0Score, int32_t), (2, Team1Score, int32_t),
        (3, BattleEndType, String))

MESSAGE(VelkarisPlugin::DataTypes, CapturePointPlayersChange, (1, CapturePointId, int32_t),
        (2, PlayerIds, List<int32_t>))

MESSAGE(VelkarisPlugin::DataTypes, CapturePointProgressUpdate, (1, CapturePointId, int32_t), (2, OwnerTeamId, int32_t),
        (3, CapturingTeamId, int32_t), (4, CaptureProgress, float))

MESSAGE(VelkarisPlugin::DataTypes, BotsWaveRequest, (1, Wave, int32_t))

MESSAGE(VelkarisPlugin::DataTypes, ReportNeedBotMmTier, (1, MmTier, int32_t))

MESSAGE(VelkarisPlugin::DataTypes, EscortPointProgressUpdate, (1, OwnerTeamId, int32_t), (2, TotalProgress, float))

MESSAGE(VelkarisPlugin::DataTypes, EscortObjectPlayersChange, (1, PlayerIds, List<int32_t>))

MESSAGE(VelkarisPlugin::DataTypes, WavesProgressUpdate, (1, Progress, float))

MESSAGE(VelkarisPlugin::DataTypes, GrabPointPlayersChange, (1, GrabPointId, int32_t), (2, PlayerIds, List<int32_t>))

MESSAGE(VelkarisPlugin::DataTypes, GrabPointProgressUpdate, (1, GrabPointId, int32_t), (2, OwnerTeamId, int32_t),
        (3, GrabingTeamId, int32_t), (4, GrabProgress, float))

MESSAGE(VelkarisPlugin::DataTypes, GrabPointObjectPickedUp, (1, GrabPointId, int32_t))

MESSAGE(VelkarisPlugin::DataTypes, GrabPointsSpawnIndexes, (1, PointSpawnTeamA, List<int32_t>),
        (2, PointSpawnTeamB, List<int32_t>), (3, PointSpawnTeamNeutral, List<int32_t>))

MESSAGE(VelkarisPlugin::DataTypes, GrabPointsSpawnWave, (1, WaveSpawn, int32_t),
        (2, PointsSpawnIndexes, Ref<GrabPointsSpawnIndexes>))

// From the plug-in to clients. SequenceNo: 0, or the place among the messages that must not be missed.
MESSAGE(VelkarisPlugin::DataTypes, PhotonServerMessage,
        (1, SetMatchmakingRemainTime, Ref<::VelkarisPlugin::DataTypes::SetMatchmakingRemainTime>),
        (2, LoadLevel, Ref<::VelkarisPlugin::DataTypes::LoadLevel>),
        (3, LoadLevelStatus, Ref<::VelkarisPlugin::DataTypes::LoadLevelStatus>),
        (4, BeginMatch, Ref<::VelkarisPlugin::DataTypes::BeginMatch>),
        (5, StartMatch, Ref<::VelkarisPlugin::DataTypes::StartMatch>),
        (6, UpdateMatchTimer, Ref<::VelkarisPlugin::DataTypes::UpdateMatchTimer>),
        (7, SuddenDeath, Ref<::VelkarisPlugin::DataTypes::SuddenDeath>),
        (8, FinishMatch, Ref<::VelkarisPlugin::DataTypes::FinishMatch>),
        (9, CapturePointPlayersChange, Ref<::VelkarisPlugin::DataTypes::CapturePointPlayersChange>),
        (10, CapturePointProgressUpdate, Ref<::VelkarisPlugin::DataTypes::CapturePointProgressUpdate>),
        (11, CapturePointParameters, Ref<::VelkarisPlugin::DataTypes::CapturePointParameters>),
        (12, PlayerInfo, Ref<::VelkarisPlugin::DataTypes::PlayerInfo>),
        (13, BotsWaveRequest, Ref<::VelkarisPlugin::DataTypes::BotsWaveRequest>),
        (14, ReportNeedBotMmTier, Ref<::VelkarisPlugin::DataTypes::ReportNeedBotMmTier>), (15, SequenceNo, int32_t),
        (16, EscortPointProgressUpdate, Ref<::VelkarisPlugin::DataTypes::EscortPointProgressUpdate>),
        (17, EscortObjectPlayersChange, Ref<::VelkarisPlugin::DataTypes::EscortObjectPlayersChange>),
        (18, WavesProgressUpdate, Ref<::VelkarisPlugin::DataTypes::WavesProgressUpdate>),
        (19, GrabPointPlayersChange, Ref<::VelkarisPlugin::DataTypes::GrabPointPlayersChange>),
        (20, GrabPointProgressUpdate, Ref<::VelkarisPlugin::DataTypes::GrabPointProgressUpdate>),
        (22, GrabPointObjectPickedUp, Ref<::VelkarisPlugin::DataTypes::GrabPointObjectPickedUp>),
        (23, GrabPointsSpawnWave, Ref<::VelkarisPlugin::DataTypes::GrabPointsSpawnWave>))

// The value of a room property: the lives of one vessel.
MESSAGE(VelkarisPlugin::DataTypes, PlayerState, (1, Owner, int32_t), (2, Lives, int32_t))
