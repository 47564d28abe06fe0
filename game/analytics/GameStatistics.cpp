/*
 * Builds the game's named analytics events and hands them to whoever subscribed to OnEvent. A
 * typical method puts its own values into a list as text, adds common ones through Shared and
 * passes the list to Raise. Balances, boats, counters and the group are looked up in the container
 * at that moment, so whether a method is called before or after a change decides which values it
 * reports. Listeners go by the exact event and key names, as GameAnalyticsIntegration does, so a
 * name changed here has to change there too.
 */
#include "game/analytics/GameStatistics.h"

#include "base/Container.h"
#include "engine/core/Frame.h"
#include "engine/core/Time.h"
#include "game/analytics/AbTesting.h"
#include "game/analytics/StatisticTracker.h"
#include "game/core/BuildVersionHelper.h"
#include "game/core/Utilities.h"
#include "game/kit/framework/Gui.h"
#include "sharedlogic/modules/MoneyModule.h"
#include "sharedlogic/modules/RuzivevedoModule.h"
#include "sharedlogic/tables/Definitions.h"

namespace Keldrath {

static String Number(int32_t value) { return Format("{}", value); }

// The events are static and so outlive the objects that subscribe; clearing them drops all
// remaining subscriptions at once.
static const engine::AppPart gameStatisticsPart("game statistics", nullptr, [] {
    GameStatistics::OnEvent.Clear();
    GameStatistics::OnPayment.Clear();
});

// All listeners of an event are handed the same map, built here from the list.
void GameStatistics::Raise(const char* name, std::initializer_list<Parameter> parameters) {
    OnEvent(name, Map<String, String>(parameters));
}

// Without an AbTesting component the player is reported as group A, the same text as for a real
// member of that group.
String GameStatistics::ExperimentGroup() {
    auto groups = ContainerHolder::Get().Resolve<AbTesting>();
    return AbTesting::GroupName(groups && groups->IsInExperimentGroup());
}

// A missing tracker reads as 0, so an event can still be raised before the tracker exists.
String GameStatistics::Counter(const char* name) {
    auto counters = ContainerHolder::Get().Resolve<StatisticTracker>();
    return Number(counters ? counters->GetLabel(name).Value() : 0);
}

// Gives a key together with its current value. Keys without a rule of their own below are taken as
// names of StatisticTracker counters: Shared("MATCHES_TOTAL") reads the counter MATCHES_TOTAL. A
// new key therefore needs either a line here or a counter of exactly that name.
GameStatistics::Parameter GameStatistics::Shared(const char* key) {
    Container& container = ContainerHolder::Get();
    // As a string_view the key is compared by its characters; == on the bare pointer would compare
    // addresses.
    std::string_view wanted = key;
    auto fleet = container.Resolve<RuzivevedoModule>();
    auto money = container.Resolve<MoneyModule>();
    auto boat = [&] { return fleet ? fleet->GetActiveSubmarine() : nullptr; };
    auto balance = [&](MoneyType type) { return Number(money ? money->GetAmount(type) : 0); };
    if (wanted == "EXPERIMENT_GROUP") return {key, ExperimentGroup()};
    if (wanted == "PLAYER_LEVEL") return {key, Number(Utilities::GetPlayerLevel())};
    if (wanted == "SOFT_BALANCE") return {key, balance(MoneyType::MoneyTypeIngame)};
    if (wanted == "HARD_BALANCE") return {key, balance(MoneyType::MoneyTypeReal)};
    if (wanted == "SHIP_ID") return {key, boat() ? boat()->ItemId : String("")};
    // Without an active boat the level is 0 and SHIP_ID is empty, so the event keeps the same set
    // of keys either way.
    if (wanted == "SHIP_LEVEL") return {key, Number(boat() ? fleet->SubmarineLevel(boat()) : 0)};
    return {key, Counter(key)};
}

// Names the object that owns the topmost screen, which serves as the place where a purchase or a
// video came from. It is empty when no screen is open.
static String TopScreenName() {
    auto gui = ContainerHolder::Get().Resolve<Gui>();
    auto screen = gui ? gui->TopScreen() : nullptr;
    return screen ? screen->Owner().Name() : String("");
}

// Does nothing without a tracker; the count is then lost, not made up later.
void GameStatistics::CountUp(const String& counter) {
    if (auto counters = ContainerHolder::Get().Resolve<StatisticTracker>()) counters->AddStatisticValue(counter, 1);
}

// ---- start and sessions

void GameStatistics::OnFirstGameLaunch() { Raise("ON_FIRST_GAME_LAUNCH"); }
void GameStatistics::OnAgreementClick() { Raise("ON_AGREEMENT_CLICK"); }
// TIME is read from the engine's clock here, so the moment of the call decides the figure.
void GameStatistics::OnTimeToLoadMenu() { Raise("ON_TIME_TO_LOAD_MENU", {{"TIME", Text(engine::Time::Real)}}); }

void GameStatistics::OnBundleLoaded(const String& methodId, const String& serverId, float timeSpent,
                                    const String& bundleId) {
    Raise("ON_BUNDLE_LOADED", {{"KEY_BUNDLE_METHOD", methodId},
                               {"KEY_SEVER_ID", serverId},
                               {"TIME_SPENT", TwoDecimals(timeSpent)},
                               {"KEY_BUILD_ID", BuildVersionHelper::GetBuildVersion()},
                               {"KEY_BUNDLE_ID", bundleId}});
}

void GameStatistics::OnSessionComplete(const String& lastScreen, const String& source, bool inbattle) {
    // This event has ten arguments, the most that FlurryIntegration lets through. One more and it
    // would be dropped there as a whole.
    Raise("ON_SESSION_COMPLITE", {Shared("SESSION_TIME"),
                                  {"LAST_MENU", lastScreen},
                                  Shared("SOFT_BALANCE"),
                                  Shared("HARD_BALANCE"),
                                  Shared("MATCH_NUMBER_PER_SESSION"),
                                  Shared("WINS_PER_SESSION"),
                                  Shared("MATCHES_TOTAL"),
                                  Shared("SESSION_NUMBER"),
                                  Shared("SHIP_ID"),
                                  Shared("EXPERIMENT_GROUP")});
    // The source goes only into the battle event, which follows the session event; outside a
    // battle it is not reported.
    if (inbattle) OnBattleLeave(source);
}

void GameStatistics::OnSessionContinue(bool inbattle, int leftTime) {
    Raise("ON_SESSION_CONTINUE", {{"IN_BATTLE", inbattle ? "True" : "False"},
                                  {"TIME_SINCE_SESSION_COMPLITE", Number(leftTime)},
                                  Shared("SESSION_NUMBER"),
                                  Shared("EXPERIMENT_GROUP")});
    // In a battle the same gap is reported twice, first for the session and then for the battle.
    if (inbattle) OnBattleContinue(leftTime);
}

void GameStatistics::OnBattleContinue(int leftTime) {
    Raise("ON_BATTLE_CONTINUE", {{"TIME_SINCE_SESSION_COMPLITE", Number(leftTime)}, Shared("SESSION_NUMBER")});
}

// Session time and number come from the caller here, not from the counters that Shared would read
// under the same keys.
void GameStatistics::RookieStatus(const String& sessionTime, const String& sessionNumber, const String& lastMenu) {
    Raise("ROOKIE_STATUS", {{"SESSION_TIME", sessionTime}, {"SESSION_NUMBER", sessionNumber}, {"LAST_MENU", lastMenu}});
}

void GameStatistics::OnScreenView(const String& screenName, const String& time) {
    Raise("ON_SCREEN_VIEW", {{"ID", screenName}, {"TIME", time}, Shared("SESSION_NUMBER"), Shared("EXPERIMENT_GROUP")});
}

// The chapter travels as TYPE and the step as STEP_NUMBER; both are free text from the caller.
void GameStatistics::OnTutorialStep(const String& chapterId, const String& stepId, const String& time) {
    Raise("ON_TUTORIAL_STEP_REGISTER",
          {{"TYPE", chapterId}, {"STEP_NUMBER", stepId}, {"TIME", time}, Shared("EXPERIMENT_GROUP")});
}

void GameStatistics::OnCameraPresetChanged(const String& preset) {
    Raise("ON_CAM_PRESET_CHANGED",
          {{"TO_PRESET", preset}, Shared("SESSION_NUMBER"), Shared("EXPERIMENT_GROUP"), Shared("MATCHES_TOTAL")});
}

void GameStatistics::OnRateApp(const String& reaction, float timeShowing, int starsGiven) {
    Raise("ON_RATE_APP", {{"REACTION", reaction},
                          {"TIME_SPENT", Text(timeShowing)},
                          {"STARS_GIVEN", Number(starsGiven)},
                          Shared("PLAYER_LEVEL"),
                          Shared("EXPERIMENT_GROUP")});
}

void GameStatistics::OnPushSend(const String& pushID) {
    Raise("ON_PUSH_SEND", {{"ID", pushID}, Shared("SESSION_NUMBER"), Shared("EXPERIMENT_GROUP")});
}

// Has the same keys as ON_PUSH_SEND, so the two can be matched by ID to see which messages brought
// players back.
void GameStatistics::OnPushReturn(const String& pushID) {
    Raise("ON_PUSH_RETURN", {{"ID", pushID}, Shared("SESSION_NUMBER"), Shared("EXPERIMENT_GROUP")});
}

// ---- economy

void GameStatistics::OnCurrencyGain(const String& contentType, const String& amount, const String& source,
                                    const String& itemId) {
    // GameAnalyticsIntegration books this as a resource source: CONTENT_TYPE is the resource,
    // SOURCE_ID where it came from and ID the item.
    Raise("ON_CURRENCY_GAIN", {{"CONTENT_TYPE", contentType},
                               {"SOURCE_ID", source},
                               Shared("PLAYER_LEVEL"),
                               Shared("EXPERIMENT_GROUP"),
                               {"AMOUNT", amount},
                               {"ID", itemId}});
}

void GameStatistics::OnCurrencySpent(const String& contentType, const String& amount, const String& target,
                                     const String& targetId) {
    // The kind of thing bought goes into TARGET_ID and the thing itself into ID, despite the
    // parameter called targetId. GameAnalyticsIntegration reads them in that sense.
    Raise("ON_CURRENCY_SPENT", {{"CONTENT_TYPE", contentType},
                                {"TARGET_ID", target},
                                {"ID", targetId},
                                {"AMOUNT", amount},
                                Shared("PLAYER_LEVEL"),
                                Shared("EXPERIMENT_GROUP"),
                                Shared("SESSIONS_TIME_TOTAL"),
                                Shared("SESSION_NUMBER")});
    // The target has to be exactly "Submarine" for the purchase of a boat to be reported. The
    // spending event goes out first.
    if (target == "Submarine") OnShipPurchase(targetId);
}

// Reports a bought boat along with how far the fleet has come: the highest tier over all factions,
// and the boat of the East faction with the highest level. It relies on both the fleet module and
// the definitions being in the container.
void GameStatistics::OnShipPurchase(const String& submarineId) {
    auto fleet = ContainerHolder::Get().Resolve<RuzivevedoModule>();
    auto tables = ContainerHolder::Get().Resolve<Definitions>();
    // The level starts at -1 so that an East boat of level 0 can still be chosen. A fleet without
    // East boats leaves the id empty.
    int32_t highestTier = 0, highestLevel = -1;
    String bestOfEast = "";
    for (const Ref<SubmarineItem>& boat : fleet->GetAllRuzivevedo(false)) {
        Ref<SubmarineDef> def = tables->SubmarineDefDict.GetOr(boat->ItemId, nullptr);
        // A boat without a definition has neither tier nor faction to go by and counts for neither
        // figure.
        if (!def) continue;
        highestTier = std::max(highestTier, def->Tier);
        int32_t level = fleet->SubmarineLevel(boat);
        // Only a strictly higher level replaces the choice, so the first of equals stays: levels
        // 0, 3 and 3 give the second boat.
        if (def->Faction != SubmarineFaction::East || level <= highestLevel) continue;
        highestLevel = level;
        bestOfEast = boat->ItemId;
    }
    Raise("ON_SHIP_PURCHASE", {{"SHIP_ID", submarineId},
                               Shared("PLAYER_LEVEL"),
                               Shared("SESSION_NUMBER"),
                               {"KEY_MAX_BOAT_TIER", Number(highestTier)},
                               Shared("EXPERIMENT_GROUP"),
                               {"MAX_BOAT_EAST_ID", bestOfEast}});
    // Each boat has a counter of its own, its name being the event name and the id joined without
    // a separator.
    CountUp("ON_SHIP_PURCHASE" + submarineId);
}

void GameStatistics::OnChestOpen(const String& chestId, const String& source, const String& dropId,
                                 const String& softGained) {
    Raise("ON_CHEST_OPEN", {{"ID", chestId},
                            {"SOURCE_ID", source},
                            Shared("PLAYER_LEVEL"),
                            {"DROP_ID", dropId},
                            {"SOFT_GAINED", softGained},
                            Shared("SESSION_NUMBER"),
                            Shared("EXPERIMENT_GROUP")});
}

void GameStatistics::OnShipUpgrade(const String& upgradeType, int newLevel) {
    // The boat is the active one at the time of the call, since the caller passes only the kind of
    // upgrade and the new level.
    Raise("ON_SHIP_UPGRADE", {Shared("SHIP_ID"),
                              {"UPGRADE_TYPE", upgradeType},
                              {"UPGRADE_LEVEL", Number(newLevel)},
                              Shared("PLAYER_LEVEL"),
                              Shared("EXPERIMENT_GROUP"),
                              Shared("SESSION_NUMBER")});
}

void GameStatistics::OnPerkSelect(const String& idPerkA, const String& idPerkB, const String& idPerkChosen) {
    // Both offered perks are sent with the chosen one, so the event also shows what was turned
    // down.
    Raise("ON_PERK_SELECT", {Shared("SHIP_ID"),
                             Shared("SHIP_LEVEL"),
                             Shared("PLAYER_LEVEL"),
                             {"ID_PERK_A", idPerkA},
                             {"ID_PERK_B", idPerkB},
                             {"ID_PERK_CHOSEN", idPerkChosen},
                             Shared("EXPERIMENT_GROUP")});
}

void GameStatistics::OnValidatedInAppPurchase(const String& productId, const String& contentType, const String& price,
                                              const String& currency, const String& transactionId,
                                              const String& receipt) {
    // The receipt travels as an argument because GameAnalyticsIntegration takes the signed data
    // out of it. PRICE stays text here and is read as a number by each side that needs one.
    Raise("VALIDATED_IN_APP_PURCHASE", {{"ID", productId},
                                        {"CONTENT_TYPE", contentType},
                                        {"SOURCE_ID", TopScreenName()},
                                        {"PRICE", price},
                                        {"CURRENCY", currency},
                                        {"TRANSACTION_ID", transactionId},
                                        {"RECEIPT", receipt}});
    // Payments have an event of their own, raised after the general one. The product id serves as
    // the name too, and the quantity is always 1. A price that does not begin with a number gives
    // 0.
    OnPayment(productId, productId, 1, std::strtod(price.CStr(), nullptr), currency, transactionId);
}

void GameStatistics::OnInAppPurchase(const String& productId, const String& contentType) {
    auto counters = ContainerHolder::Get().Resolve<StatisticTracker>();
    // Wins are turned into a float so that the division below keeps its fraction; whole numbers
    // would give 0 for 3 wins in 4 matches.
    float wins = static_cast<float>(counters->GetLabel("WINS_PER_SESSION").Value());
    int32_t matches = counters->GetLabel("MATCH_NUMBER_PER_SESSION").Value();
    Parameter purchases = Shared("PURCHASES_COUNT"); // before this one
    // Must stay below the reading of the counter: the first purchase reports 0 and leaves the
    // counter at 1.
    CountUp("PURCHASES_COUNT");
    // WINS_PERCENT_PER_SESSION is a fraction, not a percentage: 3 wins in 4 matches give 0.75.
    // Without matches it is 0, which avoids dividing by zero.
    Raise("ON_IN_APP_PURCHASE",
          {{"ID", productId},
           {"CONTENT_TYPE", contentType},
           {"SOURCE_ID", TopScreenName()},
           Shared("SESSION_NUMBER"),
           Shared("SOFT_BALANCE"),
           Shared("HARD_BALANCE"),
           {"WINS_PERCENT_PER_SESSION", Text(matches == 0 ? 0 : wins / static_cast<float>(matches))},
           Shared("EXPERIMENT_GROUP"),
           purchases});
}

// AdsManager calls this when an advert ends, so SOURCE_ID is the screen on top at that moment and
// not necessarily the one where the video was asked for.
void GameStatistics::OnVideoWatch(bool finished, const String& type) {
    Raise("ON_VIDEO_WATCH", {{"SOURCE_ID", TopScreenName()},
                             Shared("SESSION_NUMBER"),
                             {"VIDEO_TYPE", type},
                             Shared("PLAYER_LEVEL"),
                             {"VIDEO_FINISHED", finished ? "Yes" : "No"},
                             Shared("EXPERIMENT_GROUP")});
}

void GameStatistics::OnPremiumShopClick(const String& shopType, const String& sourceId) {
    Raise("ON_PREMIUM_SHOP_CLICK",
          {Shared("SESSION_NUMBER"), {"SHOP_TYPE", shopType}, {"SOURCE_ID", sourceId}, Shared("EXPERIMENT_GROUP")});
}

void GameStatistics::OnPremiumShopItemClick(const String& id) {
    auto gui = ContainerHolder::Get().Resolve<Gui>();
    // The source is the screen before the current one, unlike in the purchase events, which name
    // the screen on top.
    Raise("ON_SHOP_ITEM_CLICK", {Shared("SESSION_NUMBER"),
                                 {"ID", id},
                                 {"SOURCE_ID", gui ? gui->GetPreviousScreen() : String("")},
                                 Shared("EXPERIMENT_GROUP")});
}

void GameStatistics::OnPackOfferClick(const String& offerID) {
    Raise("ON_PACK_OFFER_CLICK",
          {{"ID", offerID}, Shared("PLAYER_LEVEL"), Shared("SESSION_NUMBER"), Shared("EXPERIMENT_GROUP")});
}

// ---- friends

void GameStatistics::OnAddFriend(int friendCount) {
    // The count is the caller's figure and is sent as given; no counter is kept for friends here.
    Raise("ON_ADD_FRIEND",
          {{"KEY_FRIEND_COUNT", Number(friendCount)}, Shared("PLAYER_LEVEL"), Shared("SESSION_NUMBER")});
}

void GameStatistics::OnSendGift(const String& giftID) {
    // Like ON_ADD_FRIEND, this carries no experiment group, so the two groups cannot be compared
    // from these events alone.
    Raise("ON_SEND_GIFT", {{"ID", giftID}, Shared("PLAYER_LEVEL"), Shared("SESSION_NUMBER")});
}

} // namespace Keldrath
