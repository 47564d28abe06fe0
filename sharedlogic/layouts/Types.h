// Enumerations of the player state, and its records by name, so that headers need not include each other.
//
// Namespaces and names stand in stored and sent data, so they never change; code calls the records by their plain
// names.
#pragma once

#include "base/Record.h"

// Enumerators without a value count up from the one before, starting at 0. ResponseCode starts at
// 1, so OK is 2, and it leaves out 17: USER_STATE_SIZE_OVERFLOW is 16, WRONG_SESSION is set to 18
// and UNSUPPORTED_COMMANDS comes out as 22. An enumerator added in the middle would renumber those
// behind it, so new ones belong at the end. None appears in two of these enumerations, which stay
// apart by their type names.
ENUM(S, MoneyType, MoneyTypeIngame, MoneyTypeReal, MoneyTypeKeys, MoneyTypeCollect1, MoneyTypeMaterials,
     MoneyTypeCollect2, MoneyTypeCollect3, MoneyTypeCollect4)
ENUM(S, EnergyType, EnergyTypeStandard, EnergyTypePvp, EnergyTypeEvent)
ENUM(S, SubmarineBlueprintType, None, Hull, Engine, MainWeapon, SecondWeapon)
ENUM(S, MatchResult, None, Win, Lose, Draw)
ENUM(S, ResponseCode, UNDEFINED_RESPONSE = 1, OK, HASH_CHECK_FAILED, COMMAND_NOT_FOUND, BAD_SIGNATURE, SERVER_EXCEPTION,
     EMPTY_REQUEST, INCOMPLETE_REQUEST, WRONG_CLIENT_VERSION, INVALID_COMMAND_COUNTER, WRONG_COMMAND_ORDER,
     LOST_COMMANDS, UNKNOWN_SHARED_LOGIC_EXCEPTION, WRONG_REQUEST_SERIAL_NUMBER, SERVER_MAINTENANCE,
     USER_STATE_SIZE_OVERFLOW, WRONG_SESSION = 18, BANNED, WRONG_REQUEST_DATA, EMPTY_SOCIAL_ID, UNSUPPORTED_COMMANDS)
ENUM(TavrinLib::SharedLogic::Modules, ItemClass, Submarine, SubmarineBlueprint, ConsumableModule)
ENUM(TavrinLib::SharedLogic::Modules, OfferType, Starter, West, East, Advanced, Ultimate, Regular, Blueprint, Boat,
     Trophy, Experience, Roulette, Fresh)

namespace S {
// A declaration is enough to name a record in a signature or as the target of a Ref; code that
// reads its fields or makes one needs the header that defines it. The using directives at the end
// of this header bring these namespaces together, so a record name may stand in only one of them,
// or its plain use becomes ambiguous.
struct AchievementState;
// One base of the player. Its lists may be null in a loaded state, which is why BasesModule tests
// them before use.
struct BaseInfo;
struct BattleResult;
struct CommandContainer;
struct ConcreteTutorialState;
struct ConsumableModuleItem;
struct EnergyModuleState;
struct EnergyState;
struct EnginePurchaseReceipt;
struct GrouppedItem;
struct IntKeyPair;
struct Item;
// Its two maps have no key of their own in the document, so they are lost unless BeforeSerialize
// copies them into the pair lists first.
struct LegacyUserProfile;
struct MatchEnd;
struct MiniAchievement;
// Duration is in hours, while FinishTimestamp is a moment in time.
struct MissionInProgressInfo;
// BonusReward may be null in a loaded state; BasesModule::CheckRewardsForNull puts the default
// reward there.
struct MissionInfo;
struct ModuleData;
// A null reference to one of these in a boat's list is an empty slot, not an error.
struct ModuleSlotContext;
struct PirateBoxResult; // what an opened box gave
struct PlayerScores;
struct PriceDef; // a row of the design tables, which live in this namespace too
struct PromoModuleState;
struct QuestModuleState;
struct QuestState;
// QuestModuleState has a field of the same name, so that record has to write this type as
// ::S::QuestStats.
struct QuestStats;
struct RouletteEventsState;
struct RuzivevedoModuleState;
struct SeasonEndInfo;
struct StringKeyPair;
struct SubmarineBlueprintItem;
// TransferTime is in ticks; while it lies ahead of the present, the boat is on its way from
// PreviousBaseId.
struct SubmarineItem;
struct SubmarineUpgradesModuleState;
struct TaggedBattleStat;
struct TutorialState;
struct UserProfile;
} // namespace S

namespace TavrinLib::SharedLogic::Modules {
// A medal is in one of its two lists at a time: UnlockedAchievements holds those that are not
// shown.
struct AchievementsModuleState;
struct BasesState;
struct BattleResultsModuleState;
struct BlueprintModuleState;
struct CampaignGameModeState;
struct CampaignState;
struct ChestModuleState;
struct ChestsRewardDef;
struct ColorAmount;
struct CompositeModuleState;
struct ConsumableModuleItemGroup;
struct ConsumableModuleState;
struct CustomizationModuleState;
struct DailyRewardState;
struct EmptyState;
struct EquippedCustomization;
struct ExperienceModuleState;
struct FirstUserExpirienceState;
struct FriendsState;
struct LeaguesState;
struct MessageInboxModuleState;
struct MoneyModuleState;
struct MyTestModuleState;
struct PeriodicEventsModuleState;
struct PerksBySerial;
struct PerksModuleState;
struct PlayerIdentityState;
struct PlayerTitleState;
struct PlayerTitlesModuleState;
struct PremiumModuleState;
struct PremiumPackDef;
struct PremiumShopModuleState;
struct PremiumShopState;
struct QuestEventsState;
struct RandomModuleState;
struct RateGameState;
struct RouletteModuleState;
struct SettingsModuleState;
// SpecialOffersModuleState lists these by value and not through Ref, so that list needs the full
// definition.
struct SpecialOfferState;
struct SpecialOffersModuleState;
struct StorageModuleState;
struct SubmarineBlueprintItemGroup;
} // namespace TavrinLib::SharedLogic::Modules

namespace TavrinLib::SharedLogicBase {
struct Command;
struct CommandBatch;
} // namespace TavrinLib::SharedLogicBase

namespace TavrinLib::ConcreteSharedLogic::Modules::LockerModule {
struct LockerModuleState;
} // namespace TavrinLib::ConcreteSharedLogic::Modules::LockerModule

namespace TavrinLib::SharedLogic::Sources::Modules::GameModes {
struct GameModeEventState;
} // namespace TavrinLib::SharedLogic::Sources::Modules::GameModes

using namespace S;
using namespace TavrinLib::SharedLogic::Modules;
using namespace TavrinLib::SharedLogicBase;
using namespace TavrinLib::ConcreteSharedLogic::Modules::LockerModule;
using namespace TavrinLib::SharedLogic::Sources::Modules::GameModes;
