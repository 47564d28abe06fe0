/*
 * Gathers the type descriptions of records from several namespaces into one list, which the layout
 * test writes out and compares with the stored one. Each block opens a namespace, lets RefTypes
 * turn its records into pointers and appends them. The list is kept by hand: a record left out
 * escapes the layout test unless a listed record, a command or a module's state leads to it.
 */
#include "AllRecords.h"

#include "sharedlogic/commands/Command.h"
#include "sharedlogic/layouts/BasesRecords.h"
#include "sharedlogic/layouts/FriendsRecords.h"
#include "sharedlogic/layouts/GlobalConflictRecords.h"
#include "sharedlogic/layouts/PluginRecords.h"
#include "sharedlogic/layouts/ProfileRecords.h"
#include "sharedlogic/layouts/ServerRecords.h"

namespace {
// Gives one pointer for each record, in the order written: RefTypes<A, B>() is {&TypeOf<Ref<A>>,
// &TypeOf<Ref<B>>}. The Ref matters, because callers go through type->item->record to reach the
// record itself. The pointers are to static descriptions, so nobody has to free them and they
// outlast the vector.
template <class... Records> std::vector<const record::Type*> RefTypes() { return {&record::TypeOf<Ref<Records>>...}; }
} // namespace

// Builds a new vector at each call. The order of the blocks does not matter to the layout test,
// which sorts its lines, and a record named twice does no harm there, since Lister skips those it
// has met.
std::vector<const record::Type*> AllRecords() {
    std::vector<const record::Type*> all;
    // Copies the pointers, so the temporary vector from RefTypes may go once the call is over.
    auto add = [&](const std::vector<const record::Type*>& some) { all.insert(all.end(), some.begin(), some.end()); };
    {
        using namespace S;
        // Commands are records of S as well, but they belong in AllCommands, which pairs them with
        // their ids; the layout test walks both lists. The using directive ends with the block, so
        // that short names of one namespace do not clash with those of the next.
        add(RefTypes<
            MissionInfo, MissionInProgressInfo, BaseInfo, PlayerScores, MiniAchievement, BattleResult, MatchEnd,
            TaggedBattleStat, EnergyState, EnergyModuleState, ConcreteTutorialState, TutorialState, SeasonEndInfo,
            EnginePurchaseReceipt, ModuleSlotContext, GrouppedItem, RuzivevedoModuleState, SubmarineUpgradesModuleState,
            ConsumableModuleItem, SubmarineItem, SubmarineBlueprintItem, UserProfile, IntKeyPair, StringKeyPair,
            LegacyUserProfile, ModuleData, AchievementState, PromoModuleState, QuestState, QuestStats, QuestModuleState,
            RouletteEventsState, DataCollection, InitRequest, ProcessCommandsBatchRequest, ResetRequest,
            SetFacebookIdRequest, GetProfileByFacebookIdRequest, GetRandomUserIds, SyncTime, ReplaceStateRequest,
            RegisterPayment, SendFeedback, LeaderboardRegisterRecord, LeaderboardGetRank, LeaderboardGetRankTop,
            LeaderboardGetRankTopChunk, LeaderboardGetFacebookFriendsTop, UsePromo, ServerMessage, SendServerMessage,
            ClearServerMessagesInbox, GetServerMessagesInbox, LeagueRegisterRequest, LeaguePlayerGlobalRankRequest,
            LeaguePlayerLeagueRankRequest, LeagueDivisionRanksRequest, LeagueTopRequest, LeagueGlobalTopRequest,
            DefsRequest, DeleteUserRequest, TypedApiCall, ValidateSessionRequest, LeaderboardGetSeasonInfoRequest,
            ExtensionModuleRequest, Request, DefsData, Response, BenchmarkRequest, ServerMessagesInbox,
            SendServerMessageResponse, SendMessageResponse, BattleResultMessage, VanityTopMessage, UsePromoResponse,
            SetFacebookIdResponse, GetProfileByFacebookIdResponse, GetRandomUserIdsResponse, GetVanityStats,
            GameSpecificRequest, VanityStatsResponse, ConflictResultPoints, ConflictResult, LeaderboardGetRankResponse,
            LeaderboardRecord, LeaderboardGetRankTopResponse, LeaderboardGetRankTopChunkResponse,
            LeaderboardGetSeasonInfoResponse, LeaguePlayerInfo, LeagueRegisterResponse, LeagueTopResponse, DivisionInfo,
            EloPlayer, CommandContainer>());
    }
    {
        using namespace TavrinLib::SharedLogic::Modules;
        // A profile keeps module states as bytes in ModulesDict, and CompositeModuleState does the
        // same for the modules inside it. A walk over the fields of either stops at those bytes,
        // so a state has to be named here or belong to a registered module, whose state the layout
        // test adds by itself.
        add(RefTypes<BasesState, BattleResultsModuleState, MoneyModuleState, PlayerIdentityState, RandomModuleState,
                     RateGameState, SettingsModuleState, PremiumModuleState, ExperienceModuleState,
                     FirstUserExpirienceState, FriendsState, MessageInboxModuleState, MyTestModuleState, LeaguesState,
                     EquippedCustomization, StorageModuleState, SubmarineBlueprintItemGroup, BlueprintModuleState,
                     ConsumableModuleItemGroup, ConsumableModuleState, ColorAmount, CustomizationModuleState,
                     PerksBySerial, PerksModuleState, CompositeModuleState, EmptyState, ChestsRewardDef, PremiumPackDef,
                     AchievementsModuleState, CampaignState, CampaignGameModeState, ChestModuleState, DailyRewardState,
                     PeriodicEventsModuleState, PlayerTitleState, PlayerTitlesModuleState, PremiumShopModuleState,
                     PremiumShopState, QuestEventsState, RouletteModuleState, SpecialOfferState,
                     SpecialOffersModuleState>());
    }
    {
        using namespace TavrinLib::ConcreteSharedLogic::Modules::LockerModule;
        // A single record still needs RefTypes, since add takes a vector.
        add(RefTypes<LockerModuleState>());
    }
    {
        using namespace FriendsClient;
        // SharedConfig is written with its namespace although that is open here: the qualified
        // name means this one, whatever else is called SharedConfig in the headers above.
        add(RefTypes<
            Message, FriendsClient::SharedConfig, FriendBase, InviteFriendDescription, GiftDescription,
            FriendInitRequest, FriendOpRequest, FriendInviteOpRequest, CreateFriendRoomRequest, FriendRoomInviteRequest,
            FriendRoomRequest, FriendStatusNotify, FriendGiftRequest, FindFriendsRequest, FriendInitResponse,
            FriendBaseResponse, FriendInviteResponse, FriendRoomResponse, FriendRoomInviteResponse, FriendGiftResponse,
            FriendEventMessage, FriendsInviteEventMessage, FriendsInviteCancelEventMessage, FriendStatusChangedMessage,
            FriendGiftEventMessage, FriendsProfileUpdateMessage, RoomInviteEventMessage, RoomJoinEventMessage,
            RoomLeaveKickEventMessage, RoomChangeHostEventMessage, RoomHostChangeEventMessage, RoomInfoEventMessage,
            RoomGameDataMessage, RoomCountdownEventMessage, RoomStartBattleEventMessage, FriendServerMessage,
            FriendServerMessageInviteFriend, FriendServerMessageServerResponse, FriendServerMessageStatusChanged>());
    }
    {
        using namespace ServerShared::GlobalConflict;
        // PlayerState is qualified because the name occurs twice in this list: this record and the
        // one under VelkarisPlugin::DataTypes are different types, and each needs its own entry.
        add(RefTypes<NodeState, MapState, DonationBonusLevels, DonationBonus, StageDef, PointOfInterestBonus,
                     PointOfInterest, NodeQuest, TeamState, GlobalConflictState,
                     ServerShared::GlobalConflict::PlayerState, TeamPlayersStat>());
    }
    {
        using namespace ServerShared::PlayerProfile;
        add(RefTypes<Achievement, PlayerTitle, ProfileDTO, ProfileDTOArray>());
    }
    {
        using namespace VelkarisPlugin::DataTypes;
        // The PlayerState at the end of this block is the second of that name, again written in
        // full. Dropping either one as a duplicate would take a different record out of the
        // comparison.
        add(RefTypes<LevelLoaded, ReportShipSlots, ReportDeath, BotClientData, RequestBots, CapturePointPlayerEvent,
                     PlayerInfo, ReportLivesCount, CapturePointParameters, ReportKill, ReportAssist, ReportDamage,
                     WaveSpawned, ReportSubmarineKillScores, Reconnected, StartMatch, EscortObjectPlayerEvent,
                     CampaignMissionInfo, StealthPickupObjectAdd, StealthPickupObjectPickedUp, GrabPointPlayerEvent,
                     GrabPointObjectAdd, GrabPointsSpawnTime, PhotonClientMessage, SetMatchmakingRemainTime, LoadLevel,
                     LoadLevelStatus, BeginMatch, UpdateMatchTimer, SuddenDeath, FinishMatch, CapturePointPlayersChange,
                     CapturePointProgressUpdate, BotsWaveRequest, ReportNeedBotMmTier, EscortPointProgressUpdate,
                     EscortObjectPlayersChange, WavesProgressUpdate, GrabPointPlayersChange, GrabPointProgressUpdate,
                     GrabPointObjectPickedUp, GrabPointsSpawnIndexes, GrabPointsSpawnWave, PhotonServerMessage,
                     VelkarisPlugin::DataTypes::PlayerState>());
    }
    {
        using namespace TavrinLib::SharedLogic::Sources::Modules::GameModes;
        add(RefTypes<GameModeEventState>());
    }
    {
        using namespace TavrinLib::ServerShared;
        add(RefTypes<ServerRequest, ServerResponse>());
    }
    {
        using namespace TavrinLib::SharedLogicBase;
        // Command carries a time, a serial number and the command itself in packed form. The walk
        // does not look into packed data, so a change to a command's own fields shows through
        // AllCommands and not through this entry.
        add(RefTypes<Command, CommandBatch>());
    }
    return all;
}
