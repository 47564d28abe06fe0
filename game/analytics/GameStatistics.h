// The one place through which the game reports what players do. Each event is one function here: it builds the event's
// parameters, in a fixed order, and raises `OnEvent`, which the sinks forward. Names and keys are a protocol: never
// change them.
#pragma once

#include "base/Event.h"
#include "base/Map.h"

namespace Keldrath {

class GameStatistics {
public:
    static inline Event<const String&, const Map<String, String>&> OnEvent; // the name and its parameters
    // productName, productId, quantity, price, currency, transactionId
    static inline Event<const String&, const String&, int32_t, double, const String&, const String&> OnPayment;

    // ---- start and sessions
    static void OnFirstGameLaunch();
    static void OnAgreementClick();
    static void OnTimeToLoadMenu();
    static void OnBundleLoaded(const String& methodId, const String& serverId, float timeSpent, const String& bundleId);
    static void OnSessionComplete(const String& lastScreen, const String& source, bool inbattle);
    static void OnSessionContinue(bool inbattle, int leftTime); // seconds since the session was completed
    static void OnBattleContinue(int leftTime);
    static void RookieStatus(const String& sessionTime, const String& sessionNumber, const String& lastMenu);
    static void OnScreenView(const String& screenName, const String& time);
    static void OnTutorialStep(const String& chapterId, const String& stepId, const String& time);
    static void OnCameraPresetChanged(const String& preset); // "A" or "B"
    static void OnRateApp(const String& reaction, float timeShowing, int starsGiven);
    static void OnPushSend(const String& pushID);
    static void OnPushReturn(const String& pushID);

    // ---- battles; defined in game/battle/match/BattleStatistics.cpp
    static void OnBattleStarted(int countFriend);
    static void OnShipSpawn();
    static void OnBrawlEnd(float accuracyMain, float accuracyAux);
    static void OnBattleFinished(const String& result, const String& battleEndType); // "Victory" or "Defeat"
    static void OnBattleRookieEnd(const String& result, const String& matchTime, const String& killsTotal);
    static void OnBattleRookieEndTech();
    static void OnModuleUsedInBattle(const String& moduleId, int ammoRemaining);
    static void OnShipDestroyed(const String& playerShipId);
    static void OnKillSomeone(const String& killedShipId, const String& playerShipId, const String& projectileId,
                              bool isBot);
    static void OnPointCaptured(const String& shipId);
    static void OnReciveRewardForBattle(const String& rewardMoney, const String& rewardPts, const String& rewardExp,
                                        bool isPremium, bool win, const String& matchId);
    static void OnAutopilotButton(bool isOnCapturePoint, bool isOnSpawnPoint, bool autopilotState);
    static void OnFireButton(const String& playerShipId, const String& weaponType, bool IsInFiringSector,
                             bool isTargetLocked, bool weaponReloading);
    static void OnBattleLeave(const String& source);
    static void BattleRookieStatus(const String& sessionTime, const String& matchesTotal, const String& accuracyMain,
                                   const String& acuraxyAUX, const String& speed, const String& distanceToClosestEnemy);
    static void OnDisconnect(const String& cause);
    static int GetMatchTime();          // seconds
    static int GetBotsPercentInMatch(); // 0 without participants

    // ---- economy
    static void OnCurrencyGain(const String& contentType, const String& amount, const String& source,
                               const String& itemId);
    static void OnCurrencySpent(const String& contentType, const String& amount, const String& target,
                                const String& targetId);
    static void OnShipPurchase(const String& submarineId);
    static void OnChestOpen(const String& chestId, const String& source, const String& dropId,
                            const String& softGained);
    static void OnShipUpgrade(const String& upgradeType, int newLevel);
    static void OnPerkSelect(const String& idPerkA, const String& idPerkB, const String& idPerkChosen);
    static void OnValidatedInAppPurchase(const String& productId, const String& contentType, const String& price,
                                         const String& currency, const String& transactionId, const String& receipt);
    static void OnInAppPurchase(const String& productId, const String& contentType);
    static void OnVideoWatch(bool finished, const String& type);
    static void OnPremiumShopClick(const String& shopType, const String& sourceId);
    static void OnPremiumShopItemClick(const String& id);
    static void OnPackOfferClick(const String& offerID);

    // ---- friends
    static void OnAddFriend(int friendCount);
    static void OnSendGift(const String& giftID);

    // Values that many events share.
    static String ExperimentGroup();
    static String Counter(const char* name); // a statistic counter of this device

    // How values become text.
    static String Text(float value) { return Format("{:.7g}", value); }
    static String TwoDecimals(float value) { return Format("{:.2f}", value); }

private:
    using Parameter = Map<String, String>::Entry;
    static void Raise(const char* name, std::initializer_list<Parameter> parameters = {});
    // One that many events carry, such as "PLAYER_LEVEL" or a counter.
    static Parameter Shared(const char* key);
    static void CountUp(const String& counter);
};

} // namespace Keldrath
