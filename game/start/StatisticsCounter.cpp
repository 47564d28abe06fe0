#include "game/start/StatisticsCounter.h"

#include "engine/core/Time.h"
#include "engine/platform/Preferences.h"
#include "game/analytics/BrawlStatsHolder.h"
#include "game/analytics/GameStatistics.h"
#include "game/analytics/StatisticTracker.h"
#include "game/battle/match/MultiplayerUtilities.h"
#include "game/core/InitableMonoBehaviour.h"
#include "game/core/TutorialManager.h"
#include "game/core/Utilities.h"
#include "game/kit/framework/Gui.h"
#include "game/net/friends/EngineFriendsClient.h"
#include "game/net/friends/IFriendList.h"
#include "game/social/party/EngineFriendsClientExtension.h"
#include "game/ui/shop/UiPremiumShopTab.h"
#include "rooms/Room.h"
#include "sharedlogic/modules/BlueprintModule.h"
#include "sharedlogic/modules/GameModeEventModule.h"
#include "sharedlogic/modules/MoneyModule.h"
#include "sharedlogic/modules/PerksModule.h"
#include "sharedlogic/modules/SubmarineRouletteModule.h"
#include "sharedlogic/modules/SubmarineUpgradesModule.h"
#include "sharedlogic/modules/TutorialModule.h"

#include <charconv>

namespace Keldrath {

COMPONENT(StatisticsCounter)

namespace sessions {

// Stored as UTC ticks with the top bit set.
constexpr const char* LastLoginKey = "LAST_LOGIN_DATE";

static std::optional<DateTime> LastLogin() {
    String text = engine::Preferences::Text(LastLoginKey);
    const char* end = text.CStr() + text.Size();
    int64_t stored = 0;
    auto [stop, error] = std::from_chars(text.CStr(), end, stored);
    int64_t ticks = stored & INT64_MAX;
    if (error != std::errc() || stop != end || ticks > DateTime::MaxTicks) return {};
    return DateTime(ticks, DateTime::Zone::Utc);
}

static void StoreLogin(DateTime utc) {
    engine::Preferences::SetText(LastLoginKey, Format("{}", utc.Ticks() | INT64_MIN));
}

static void Gained(const String& type, int32_t amount, const String& source, const String& itemId) {
    if (amount > 0) GameStatistics::OnCurrencyGain(type, Format("{}", amount), source, itemId);
}

static void Spent(const String& type, int32_t amount, const String& target, const String& targetId) {
    if (amount > 0) GameStatistics::OnCurrencySpent(type, Format("{}", amount), target, targetId);
}

} // namespace sessions

int32_t StatisticsCounter::Value(const String& counter) const { return _statisticTracker->GetLabel(counter).Value(); }

void StatisticsCounter::Reset(std::initializer_list<const char*> counters) {
    for (const char* counter : counters) _statisticTracker->GetLabel(counter).Reset();
}

// ---- the session

void StatisticsCounter::OnCreated() {
    CountStart();
    ForwardEconomy();
    ForwardBattles();
    _gui->OnScreenEvent.Subscribe(this, &StatisticsCounter::OnScreenEvent);
    UiPremiumShopTab::OnPremiumShopTabSelected.Subscribe(
        this, [this](String tabId) { GameStatistics::OnPremiumShopClick(tabId, _gui->GetPreviousScreen()); });
    StartRoutine(WaitForFriends());
}

void StatisticsCounter::CountStart() {
    SessionStartTime = sessionCompliteTime = DateTime::UtcNow();
    _statisticTracker->AddStatisticValue("SESSION_NUMBER", 1);
    Reset({"MATCH_NUMBER_PER_SESSION", "WINS_PER_SESSION", "SESSION_TIME", "DAYS_SINCE_LAST_LOGIN"});
    TimeSpan away = SessionStartTime - sessions::LastLogin().value_or(SessionStartTime);
    _statisticTracker->AddStatisticValue("DAYS_SINCE_LAST_LOGIN", away.Days());
    sessions::StoreLogin(SessionStartTime);
}

void StatisticsCounter::UpdateSessionTime() {
    auto passed = static_cast<int32_t>(engine::Time::Real - static_cast<float>(Value("SESSION_TIME")));
    _statisticTracker->AddStatisticValue("SESSION_TIME", passed);
    _statisticTracker->AddStatisticValue("SESSIONS_TIME_TOTAL", passed);
}

void StatisticsCounter::OnFrame() {
    constexpr float Minute = 60;
    constexpr int32_t RookieSeconds = 1800, RookieMatches = 3;
    static const String matchesTotal = "MATCHES_TOTAL";
    if ((_minuteSession += engine::Time::Delta) >= Minute) {
        _minuteSession = 0;
        UpdateSessionTime();
        if (Value("SESSIONS_TIME_TOTAL") < RookieSeconds) SendRookieStatus();
    }
    if (!Utilities::IsBattleScene) {
        _battleMinuteSession = 0;
    } else if (Value(matchesTotal) <= RookieMatches && (_battleMinuteSession += engine::Time::Delta) >= Minute) {
        _battleMinuteSession = 0;
        UpdateSessionTime();
        SendRookieStatus();
    }
}

void StatisticsCounter::SendRookieStatus() {
    GameStatistics::RookieStatus(GameStatistics::Counter("SESSION_TIME"), GameStatistics::Counter("SESSION_NUMBER"),
                                 LastMenu());
}

String StatisticsCounter::LastMenu() const {
    if (Utilities::IsBattleScene) return "Battle";
    Ref<engine::Component> screen = _gui->TopScreen();
    return screen ? screen->Owner().Name() : String("");
}

void StatisticsCounter::OnPaused(bool paused) {
    if (!GameInitState::IsComplete()) return;
    if (!TutorialManager::NeedTutorial) UpdateSessionTime();
    if (paused) {
        GameStatistics::OnSessionComplete(LastMenu(), "OnApplicationPause", Utilities::IsBattleScene);
        sessionCompliteTime = DateTime::UtcNow();
        return;
    }
    Reset({"MATCH_NUMBER_PER_SESSION", "WINS_PER_SESSION", "WINS_PERCENT_PER_SESSION", "LEVEL_UPS_PER_SESSION"});
    GameStatistics::OnSessionContinue(Utilities::IsBattleScene,
                                      static_cast<int>((DateTime::UtcNow() - sessionCompliteTime).TotalSeconds()));
}

void StatisticsCounter::OnScreenEvent(const Ref<engine::Object>& screen, ScreenEvent event) {
    if (!screen || screen->Name() == "MessageBoxScreen" || screen->Name() == "UiEmpty") return;
    if (event == ScreenEvent::Show) ScreenViewStartTime = DateTime::UtcNow();
    if ((event == ScreenEvent::Hide || event == ScreenEvent::Close) && ScreenViewStartTime != DateTime())
        GameStatistics::OnScreenView(screen->Name(),
                                     Format("{}", (DateTime::UtcNow() - ScreenViewStartTime).TotalSeconds()));
}

// ---- what the player earns and spends

void StatisticsCounter::ForwardEconomy() {
    using sessions::Gained, sessions::Spent;
    Container& modules = ContainerHolder::Get();

    auto money = modules.Resolve<MoneyModule>();
    money->OnMoneyEarned.Subscribe(this, [](MoneyType type, int32_t amount, String source, String itemId) {
        Gained(EnumText(type), amount, source.IsNullOrEmpty() ? String("Battle") : source, itemId);
    });
    auto spending = [](MoneyType type) {
        return [type](int32_t amount, String target, String id) { Spent(EnumText(type), amount, target, id); };
    };
    money->OnRealMoneySpent.Subscribe(this, spending(MoneyType::MoneyTypeReal));
    money->OnInGameMoneySpent.Subscribe(this, spending(MoneyType::MoneyTypeIngame));
    money->OnCollect1MoneySpent.Subscribe(this, spending(MoneyType::MoneyTypeCollect1));
    money->OnMaterialMoneySpent.Subscribe(this, spending(MoneyType::MoneyTypeMaterials));

    auto blueprints = modules.Resolve<BlueprintModule>();
    blueprints->OnBlueprintEarned.Subscribe(this, [](SubmarineBlueprintType, int32_t amount, String source, String id) {
        Gained("Blueprint", amount, source, id);
    });
    blueprints->OnBlueprintSpent.Subscribe(
        this, [](SubmarineBlueprintType, int32_t amount, String id) { Spent("Blueprint", amount, "Upgrade", id); });

    auto boxes = modules.Resolve<SubmarineRouletteModule>();
    boxes->OnKeysEarned.Subscribe(this,
                                  [](int32_t amount, String source, String id) { Gained("Keys", amount, source, id); });
    boxes->OnKeysSpent.Subscribe(this, [](int32_t amount, String id) { Spent("Keys", amount, "ChestOpening", id); });

    auto events = modules.Resolve<GameModeEventModule>();
    events->OnPointEarned.Subscribe(
        this, [](int32_t amount, String source, String id) { Gained("EventPoint", amount, source, id); });
    events->OnPointSpent.Subscribe(
        this, [](int32_t amount, String id) { Spent("EventPoint", amount, "EventChestOpening", id); });

    modules.Resolve<SubmarineUpgradesModule>()->OnUpgradeSuccessed.Subscribe(
        this, [](String line, int32_t level) { GameStatistics::OnShipUpgrade(line, level); });
    modules.Resolve<PerksModule>()->OnPerkChoosen.Subscribe(this, [](List<String> offered, String chosen) {
        auto perk = [&](int place) { return place < offered.Count() ? offered[place] : String(""); };
        GameStatistics::OnPerkSelect(perk(0), perk(1), chosen);
    });
}

// ---- battles

void StatisticsCounter::ForwardBattles() {
    using Statistics = GameStatistics;
    BrawlStatsHolder::OnBrawlEnd.Subscribe(this, [this] { Reset({"AUTOPILOT_TIME", "AIM_TIME"}); });
    BrawlStatsHolder::OnBrawlTrySendState.Subscribe(this,
                                                    [](float main, float aux) { Statistics::OnBrawlEnd(main, aux); });
    BrawlStatsHolder::OnBattleRookieTrySendState.Subscribe(
        this, [](float main, float aux, float speed, float distance) {
            Statistics::BattleRookieStatus(Statistics::Counter("SESSION_TIME"), Statistics::Counter("MATCHES_TOTAL"),
                                           Statistics::Text(main), Statistics::Text(aux), Statistics::Text(speed),
                                           Statistics::Text(distance));
        });
    ContainerHolder::Get().Resolve<PhotonServerMessageHandler>()->OnServerMessage.Subscribe(
        this, &StatisticsCounter::OnServerMessage);
}

void StatisticsCounter::OnServerMessage(const PhotonServerMessageHandler::Message& message) {
    if (message.BeginMatch && _tutorialModule->IsTutorialCompleted(TutorialType::battle))
        GameStatistics::OnBattleStarted(FriendsInBattle());
}

int StatisticsCounter::FriendsInBattle() const {
    Ref<FriendsClient::ILobby> lobby = _friendsClient ? _friendsClient->Lobby() : nullptr;
    const rooms::Room* battle = MultiplayerUtilities::CurrentRoom();
    if (!lobby || !lobby->Room() || !battle) return 0;
    bool isPartysBattle = EngineFriendsClientExtension::GetPhotonRoomId(*_friendsClient) == battle->Name();
    return isPartysBattle ? lobby->Room()->Party().Count() : 0;
}

// ---- friends

engine::Routine StatisticsCounter::WaitForFriends() {
    while (!_friendsClient || !_friendsClient->Enabled() || !_friendsClient->Client()->Initialized())
        co_await engine::Seconds(0.1f);
    FriendList = _friendsClient->Client()->FriendList();
    countFriend = FriendList->Friends().Count();
    FriendList->OnFriendsUpdated.Subscribe(this, &StatisticsCounter::OnFriendsUpdated);
}

void StatisticsCounter::OnFriendsUpdated() {
    int count = FriendList->Friends().Count();
    if (count <= countFriend) return;
    countFriend = count;
    GameStatistics::OnAddFriend(count);
}

} // namespace Keldrath
