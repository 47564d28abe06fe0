// Everything that client and game server say to each other, apart from profiles and commands. Each call is a
// DataCollection with a Request that has one of its optional records set; the answer holds a Response.
#pragma once

#include "sharedlogic/layouts/EconomyRecords.h"

// Enumerators without a value count up from the one before: NetworkType starts at 0, and
// PromoCodeResponseCode goes from 1 to 4. One put in the middle would shift the numbers after it.
// In the records below, the number in front of a field is its key, and no two fields of a record
// share one. Keys may have gaps, as in Request between 22 and 28; fields marked NoKey have none. A
// field named like its type writes that type as ::S::Name, because inside the struct the plain
// name would mean the field.
ENUM(S, NetworkType, IOS_NETWORK, VK_NETWORK, OK_NETWORK, MM_NETWORK, UNDEFINED_NETWORK, ANDROID_NETWORK, VK_DEBUG)
ENUM(S, PromoCodeResponseCode, LIMIT_MAX = 1, ALREADY, ACTIVATED, NO_PROMO)
ENUM(S, GetProfileByFacebookIdCode, OK, FACEBOOK_ID_NOT_FOUND, USER_PROGRESS_NOT_FOUND)
ENUM(S, EloRatingGameResult, GameResultDraw, GameResultWin, GameResultLoose, GameResultNone)

// The body of every exchange. Request and Response hold the records of those names, State a profile.
RECORD(S, DataCollection, (1, Request, Bytes), (2, Response, Bytes), (3, Data, Bytes), (4, State, Bytes))

RECORD(S, InitRequest, (1, State, Bytes))

RECORD(S, ProcessCommandsBatchRequest, (2, hashCode, int32_t), (3, CommandCount, int32_t), (4, IsEditor, bool))

RECORD(S, ResetRequest)

RECORD(S, SetFacebookIdRequest, (1, FacebookId, String), (2, Forced, bool))

RECORD(S, GetProfileByFacebookIdRequest, (2, FacebookId, String), (6, PlayerId, Bytes))

RECORD(S, GetRandomUserIds, (1, IgnoreFacebookIds, List<String>), (2, IgnorePlayerIds, List<Bytes>))

RECORD(S, SyncTime)

RECORD(S, ReplaceStateRequest, (1, State, Bytes))

RECORD(S, RegisterPayment, (2, userName, String), (3, paymentAmountOut, float), (4, paymentAmountLocal, float),
       (5, paymentCurrency, String))

RECORD(S, SendFeedback, (1, email, String), (2, caption, String), (3, description, String))

RECORD(S, LeaderboardRegisterRecord, (1, Score, double), (2, Type, String), (3, Name, String), (4, FacebookId, String),
       (5, Add, bool))

RECORD(S, LeaderboardGetRank, (1, Type, String))

RECORD(S, LeaderboardGetRankTop, (1, Type, String), (2, Amount, int32_t), (3, From, int32_t), (4, To, int32_t))

RECORD(S, LeaderboardGetRankTopChunk, (1, Type, String), (2, LeagueIndex, int32_t), (3, UseLeagueIndex, bool))

RECORD(S, LeaderboardGetFacebookFriendsTop, (1, Friends, List<String>), (2, Type, String))

RECORD(S, UsePromo, (1, Promo, String))

// MessageType names the record in Data.
RECORD(S, ServerMessage, (1, Data, Bytes), (2, MessageType, String))

RECORD(S, SendServerMessage, (1, Message, Ref<ServerMessage>))

RECORD(S, ClearServerMessagesInbox)

// What the client has seen so far.
RECORD(S, GetServerMessagesInbox, (1, GetBroadcasts, bool), (2, LastSeenBroadcastSerialId, int64_t),
       (3, SystemLanguage, String), (4, Sequence, int32_t), (5, StateBirthday, int64_t))

RECORD(S, LeagueRegisterRequest, (0, PlayerId, Guid), (1, Name, String), (2, FacebookId, String))

RECORD(S, LeaguePlayerGlobalRankRequest, (0, PlayerId, Guid))

RECORD(S, LeaguePlayerLeagueRankRequest, (0, PlayerId, Guid))

RECORD(S, LeagueDivisionRanksRequest, (0, PlayerId, Guid))

RECORD(S, LeagueTopRequest, (0, PlayerId, Guid), (1, Amount, int32_t))

RECORD(S, LeagueGlobalTopRequest, (0, PlayerId, Guid), (1, Amount, int32_t))

RECORD(S, DefsRequest)

RECORD(S, DeleteUserRequest)

// Data: the argument, a document of its own.
RECORD(S, TypedApiCall, (0, Type, int32_t), (1, Data, Bytes))

RECORD(S, ValidateSessionRequest)

RECORD(S, LeaderboardGetSeasonInfoRequest)

RECORD(S, ExtensionModuleRequest, (0, ModuleType, String), (1, Request, Bytes))

// The head of a call. The record of the call at hand is set, all others are null.
RECORD(S, Request, (1, UserId, Bytes), (2, NetworkId, NetworkType), (3, SessionId, int64_t),
       (4, InitRequest, Ref<::S::InitRequest>), (5, ProcessCommandsBatchRequest, Ref<::S::ProcessCommandsBatchRequest>),
       (6, ResetRequest, Ref<::S::ResetRequest>), (7, DeviceUniqueId, String),
       (8, SetFacebookIdRequest, Ref<::S::SetFacebookIdRequest>),
       (9, GetProfileByFacebookIdRequest, Ref<::S::GetProfileByFacebookIdRequest>),
       (10, GetRandomUserIds, Ref<::S::GetRandomUserIds>), (11, SharedLogicVersion, int32_t),
       (12, SyncTime, Ref<::S::SyncTime>), (13, ReplaceStateRequest, Ref<::S::ReplaceStateRequest>),
       (14, RegisterPayment, Ref<::S::RegisterPayment>), (15, SerialNumber, int32_t),
       (16, SendFeedback, Ref<::S::SendFeedback>), (18, DefsVersion, int32_t),
       (19, LeaderboardRegisterRecord, Ref<::S::LeaderboardRegisterRecord>),
       (20, LeaderboardGetRank, Ref<::S::LeaderboardGetRank>),
       (21, LeaderboardGetRankTop, Ref<::S::LeaderboardGetRankTop>),
       (22, LeaderboardGetRankTopChunk, Ref<::S::LeaderboardGetRankTopChunk>),
       (28, LeaderboardGetFacebookFriendsTop, Ref<::S::LeaderboardGetFacebookFriendsTop>),
       (29, UsePromo, Ref<::S::UsePromo>), (30, SendServerMessage, Ref<::S::SendServerMessage>),
       (31, ClearServerMessagesInbox, Ref<::S::ClearServerMessagesInbox>),
       (32, GetServerMessagesInbox, Ref<::S::GetServerMessagesInbox>), (33, GameSpecificRequest, Bytes),
       (34, LeagueRegister, Ref<LeagueRegisterRequest>),
       (35, LeaguePlayerGlobalRank, Ref<LeaguePlayerGlobalRankRequest>),
       (36, LeaguePlayerLeagueRank, Ref<LeaguePlayerLeagueRankRequest>),
       (37, LeagueDivisionRanks, Ref<LeagueDivisionRanksRequest>), (38, LeagueTop, Ref<LeagueTopRequest>),
       (39, LeagueGlobalTop, Ref<LeagueGlobalTopRequest>), (40, DefsRequest, Ref<::S::DefsRequest>),
       (41, DeleteUserRequest, Ref<::S::DeleteUserRequest>), (42, GlobalConflictApiCall, Ref<TypedApiCall>),
       (43, PlayerProfile, Ref<TypedApiCall>), (44, ValidateSessionRequest, Ref<::S::ValidateSessionRequest>),
       (45, LeaderboardGetSeasonInfoRequest, Ref<::S::LeaderboardGetSeasonInfoRequest>),
       (46, ExtensionModuleRequest, Ref<::S::ExtensionModuleRequest>),
       (47, ExtensionModuleAsyncRequest, Ref<::S::ExtensionModuleRequest>))

// Newer pages of the design tables as JSON texts, by page name.
RECORD(S, DefsData, (1, PageName, Made<List<String>>), (2, Json, Made<List<String>>), (3, Version, int32_t))

// The head of an answer. Timestamps are ticks; ActualUserProfile comes when client and server disagree.
RECORD(S, Response, (1, ResponseCode, ::S::ResponseCode), (2, ServerStackTrace, String), (3, PlayerId, Bytes),
       (4, Timestamp, int64_t), (6, DefsData, Ref<::S::DefsData>), (7, MaintenanceTimestamp, int64_t),
       (8, Inbox, Bytes), (9, Banned, bool), (10, DebugInfo, String), (11, SessionId, int64_t),
       (12, ActualUserProfile, Bytes), (13, Token, Masked<Bytes>))

// A log of whole request bodies.
RECORD(S, BenchmarkRequest, (1, SerializedRequest, Made<List<Bytes>>))

RECORD(S, ServerMessagesInbox, (1, Messages, Made<List<Ref<ServerMessage>>>))

RECORD(S, SendServerMessageResponse, (1, MessageSent, bool))

RECORD(S, SendMessageResponse, (1, MessageSent, bool))

RECORD(S, BattleResultMessage, (1, MatchId, String), (2, Result, EloRatingGameResult))

// The player's place in one statistic.
RECORD(S, VanityTopMessage, (1, TopPercent, float), (2, Value, int32_t), (3, Position, int32_t), (4, Key, String))

RECORD(S, UsePromoResponse, (1, PromoResponseCode, PromoCodeResponseCode), (2, Function, String),
       (3, Parameter, String), (4, PromoCode, String))

RECORD(S, SetFacebookIdResponse, (1, Success, bool), (2, NewPlayerId, Bytes))

RECORD(S, GetProfileByFacebookIdResponse, (1, FacebookId, String), (2, Profile, Bytes),
       (3, ResultCode, GetProfileByFacebookIdCode))

RECORD(S, GetRandomUserIdsResponse, (1, UserIds, List<int32_t>))

RECORD(S, GetVanityStats)

RECORD(S, GameSpecificRequest, (1, GetVanityStats, Ref<::S::GetVanityStats>))

RECORD(S, VanityStatsResponse, (1, Messages, Made<List<Ref<VanityTopMessage>>>), (2, EndTimestamp, int64_t),
       (3, CurrentSeasonIndex, int32_t))

RECORD(S, ConflictResultPoints, (0, Team, String), (1, Points, int32_t))

RECORD(S, ConflictResult, (0, ConflictId, String), (1, WinnerTeam, String), (2, MyTeam, String), (3, MyPlace, int32_t),
       (4, MySector, int32_t), (5, ResultPoints, List<Ref<ConflictResultPoints>>), (6, TeamRewardId, String),
       (7, LeaderboardRewardId, String))

RECORD(S, LeaderboardGetRankResponse, (1, Rank, int32_t), (2, UserFound, bool))

RECORD(S, LeaderboardRecord, (1, Rank, int32_t), (2, Name, String), (3, Score, int32_t), (4, UserId, Bytes),
       (5, FacebookId, String))

RECORD(S, LeaderboardGetRankTopResponse, (1, Records, Made<List<Ref<LeaderboardRecord>>>))

RECORD(S, LeaderboardGetRankTopChunkResponse, (1, Records, Made<List<Ref<LeaderboardRecord>>>))

RECORD(S, LeaderboardGetSeasonInfoResponse, (1, SeasonId, String), (2, SeasonIndex, int32_t))

// A player's standing in the league of a season.
RECORD(S, LeaguePlayerInfo, (1, PlayerId, Guid), (2, FacebookId, String), (3, Score, int64_t), (4, Season, int32_t),
       (5, LeagueLevel, int32_t), (6, DivisionId, Guid), (7, UnclaimedRewards, List<Ref<SeasonEndInfo>>),
       (8, Name, String), (9, IsBot, bool), (10, BestScore, int64_t))

RECORD(S, LeagueRegisterResponse, (0, PlayerInfo, Ref<LeaguePlayerInfo>), (1, CurrentSeason, int32_t),
       (2, SeasonStart, DateTime), (3, SeasonEnd, DateTime))

RECORD(S, LeagueTopResponse, (0, Ranks, List<Ref<LeaguePlayerInfo>>), (1, PlayerRank, int32_t))

RECORD(S, DivisionInfo, (0, Id, Guid), (1, LeagueLevel, int32_t), (2, Population, int32_t), (3, Season, int32_t),
       (4, BotsCount, int32_t))

RECORD(S, EloPlayer, (1, Rating, int32_t), (2, PlayedGames, int32_t))

// DebugInfo of a Response when the control hashes differ, as JSON.
RECORD(S, HashMismatchInfo, (NoKey, Commands, String), (NoKey, Client, String), (NoKey, Server, String))

// What game servers pass on among themselves.
RECORD(TavrinLib::ServerShared, ServerRequest, (1, Request, Ref<::S::Request>), (2, Data, Bytes), (3, State, Bytes),
       (4, HostAddr, String))

RECORD(TavrinLib::ServerShared, ServerResponse, (0, ResponseCode, ::S::ResponseCode), (1, PlayerId, Guid),
       (2, Data, Bytes), (3, ActualUserProfile, Bytes), (4, DebugInfo, String), (5, Token, Masked<Bytes>))

RECORD_LENGTH(S::ProcessCommandsBatchRequest, 6)
