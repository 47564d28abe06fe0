#include "game/ui/results/MenuLoadedTracker.h"

#include "game/battle/launch/ConnectAndJoinRandom.h"
#include "game/battle/match/AFKDetect.h"
#include "game/battle/match/EndedBattle.h"
#include "game/battle/match/MultiplayerBehaviour.h"
#include "game/battle/rewards/RewardTracker.h"
#include "game/core/Utilities.h"
#include "game/kit/framework/MessageBoxScreen.h"
#include "game/kit/framework/NotificationGui.h"
#include "game/net/rooms/RoomClient.h"
#include "game/services/gameserver/SharedTime.h"
#include "game/ui/results/DedovododiRavizuDazudoveRozazuz.h"
#include "game/ui/results/UiBattleResultMenu.h"
#include "sharedlogic/engine/Calendar.h"
#include "sharedlogic/modules/BattleResultsModule.h"

COMPONENT(MenuLoadedTracker)
COMPONENT(AfterBattleMessage, FIELD(MenuLaunchCount))

void MenuLoadedTracker::OnCreated() {
    Utilities::HangarVisits = 0;
    engine::Scenes::OnActiveChanged.Subscribe(this, &MenuLoadedTracker::OnLevelChanged);
    engine::Scenes::OnLoaded.Subscribe(this, &MenuLoadedTracker::OnSceneLoaded);
}

void MenuLoadedTracker::OnStarted() {
    _smh->OnMatchEndReceived.Subscribe(this, &MenuLoadedTracker::OnMatchEndReceived);
    EndedBattle::RegisterLeft();
    UpdateResults();
    StartRoutine(OfferResults());
}

void MenuLoadedTracker::OnLevelChanged(const String&, const String& scene) {
    if (scene != "hangar") return;
    EndedBattle::RegisterLeft();
    UpdateResults();
}

void MenuLoadedTracker::OnSceneLoaded(const String&, engine::LoadMode mode) {
    if (mode == engine::LoadMode::Add) return; // a tutorial or a mission
    _announced = nullptr;
    if (!Utilities::IsMainMenu) {
        initialized = false;
        BattleLoaded();
    } else if (!std::exchange(initialized, true)) {
        Utilities::HangarVisits++;
        MainMenuLoaded();
    }
}

// Also without news: a result may wait from an earlier visit, or an earlier run.
void MenuLoadedTracker::UpdateResults() {
    _smh->CheckMessagesNow(Bound(this, [this] { ShowResults(); }));
}

engine::Routine MenuLoadedTracker::OfferResults() {
    constexpr float Pause = 1;
    constexpr int PausesBetweenCalls = 5;
    for (int pauses = 1;; pauses++) {
        co_await engine::Seconds(Pause);
        if (!Utilities::IsMainMenu || _rooms->CurrentRoom()) continue;
        if (pauses % PausesBetweenCalls == 0 && AwaitsNews())
            UpdateResults();
        else
            ShowResults();
    }
}

// Whoever was sunk and left comes home before the match has ended.
bool MenuLoadedTracker::AwaitsNews() const {
    static constexpr TimeSpan LongestMatch(0, 30, 0);
    const auto& results = _battleResultsModule->Results();
    return results && results.Any([now = _sharedTime->Now()](const Ref<BattleResult>& result) {
        return !result->RoomClosed && Calendar::Since(result->EndTimestamp, now) < LongestMatch;
    });
}

void MenuLoadedTracker::ShowResults() {
    if (ConnectAndJoinRandom::ConnectionInProgress || !Utilities::IsMainMenu || _menu) return;
    if (_battleResultsModule->HasUnregisterResultIsFinish())
        ShowResultsMenu();
    else if (_battleResultsModule->HasUnregisterResultNoFinish())
        ShowMessageResult();
}

void MenuLoadedTracker::ShowResultsMenu() {
    if (ConnectAndJoinRandom::ConnectionInProgress || !Utilities::IsMainMenu || _menu) return;
    _menu = ContainerHolder::Get().Resolve<NotificationGui>()->Show<UiBattleResultMenu>();
    _menu->ShowResults();
}

void MenuLoadedTracker::ShowMessageResult() {
    Ref<BattleResult> result = _battleResultsModule->Result();
    if (std::exchange(_announced, result->MatchId) == result->MatchId) return;
    String text = _localization->Get(result->Win ? "BattleResultWinDescription" : "BattleResultLoseDescription");
    Keldrath::MessageBoxScreen::Show(
        {.Caption = _localization->Get("BattleResult"),
         .Description = FillText(text.View(), {_localization->Get("Ships/" + result->submarineId)}),
         .ButtonALabel = _localization->Get("BattleResultOK"),
         .ButtonBLabel = _localization->Get("CANCEL"),
         .ButtonAAction = Bound(this, [this] { ShowResultsMenu(); }),
         .ButtonBAction = [] {}});
}

void AfterBattleMessage::OnStarted() {
    if (std::exchange(MultiplayerBehaviour::WasLost, false)) return; // that is on the screen, and must not be covered
    const Ref<RewardTracker>& battle = RewardTracker::instance;
    if (!battle || !battle->HasSailed || battle->AnyRewardsRecived()) return;
    if (AFKDetect::Kicked) return; // the reason for that is on the screen, and must not be covered
    if (Utilities::HangarVisits <= MenuLaunchCount) return;
    Keldrath::MessageBoxScreen::Show({.Caption = _localization->Get("ShipReparied"),
                                      .Description = _localization->Get("ShipRepariedDescription"),
                                      .TapAnywhereAction = [] {}});
}
