#include "game/ui/play/Matchmaking2.h"

#include "engine/maths/Random.h"
#include "game/battle/launch/ConnectAndJoinRandom.h"
#include "game/battle/launch/MultiplayerLobbyRef.h"
#include "game/battle/match/GameMode.h"
#include "game/core/PlayerPrefsExtended.h"
#include "game/core/TutorialManager.h"
#include "game/kit/framework/GenericStatusMessage.h"
#include "game/services/gameserver/SharedTime.h"
#include "game/ui/hangar/hub/UiMainScreenController.h"
#include "game/ui/play/MainMenuUiPlayGamePanelBehaviour.h"
#include "sharedlogic/commands/SharedLogicCommand.h"
#include "sharedlogic/modules/EnergyModule.h"
#include "sharedlogic/modules/PeriodicEventsModule.h"

COMPONENT(Matchmaking2, FIELD(_timer), FIELD(_hint), FIELD(_infoContainer), FIELD(_infoList), HANDLER(OnClickCancel))

static const char* HintKeyOf(RoundType roundType) {
    switch (roundType) {
    case RoundType::TQ_TEAMDEATHMATCH: return "tdm_hint";
    case RoundType::TQ_SURVIVAL: return "survival_hint";
    case RoundType::TQ_TUTORIAL: return "tutorial_hint";
    case RoundType::SP_ESCORT: return "escort_hint";
    case RoundType::SP_GUARD: return "guard_hint";
    case RoundType::SP_SKIRMISH: return "skirmish_hint";
    case RoundType::SP_BOSSFIGHT: return "bossfight_hint";
    case RoundType::SP_STEALTH: return "stealth_hint";
    case RoundType::MP_GRABPOINTS: return "grabpoints_hint";
    default: return "ctp_hint";
    }
}

void Matchmaking2::OnEnabled() {
    _gui->Hide<Keldrath::UiMainScreenController>();
    SetHintButtle(MainMenuUiPlayGamePanelBehaviour::SelectedGameMode());
    _timer->SetText("");
}

void Matchmaking2::OnStarted() {
    Ref<IMultiplayerLobbyBehaviour> lobby = MultiplayerLobbyRef::Lobby();
    lobby->OnBeginLoading.Subscribe(this, &Matchmaking2::OnBeginLoading);
    lobby->OnError.Subscribe(this, &Matchmaking2::OnError);
    _photonServerMessageHandler->OnServerMessage.Subscribe(this, &Matchmaking2::OnServerMessage);
    if (_infoContainer) _infoContainer->SetActive(false);
    for (const Ref<engine::Object>& tip : _infoList) tip->SetActive(false);
    SetHint(engine::Random::Shared().Range(0, static_cast<int>(_infoList.size()) - 1)); // never the last of several
}

void Matchmaking2::SetHintButtle(RoundType roundType) { _hint->SetText(_localization->Get(HintKeyOf(roundType))); }

void Matchmaking2::SetHint(int index) {
    if (index < 0 || index >= std::ssize(_infoList)) return;
    if (_infoContainer) _infoContainer->SetActive(true);
    _infoList[index]->SetActive(true);
}

void Matchmaking2::OnServerMessage(const PhotonServerMessageHandler::Message& message) {
    if (message.SetMatchmakingRemainTime) _timer->SetText(Format("{}", message.SetMatchmakingRemainTime->Time));
}

void Matchmaking2::OnClickCancel() {
    MultiplayerLobbyRef::Lobby()->StopWaitingForPlayers();
    if (ConnectAndJoinRandom::ConnectionInProgress) return; // too late: the level has begun to load
    OnError();
    Keldrath::GenericStatusMessage::ShowBriefly(_localization->Get("search_cancelled"));
}

void Matchmaking2::OnError() {
    MultiplayerLobbyRef::Lobby()->StopWaitingForPlayers();
    _gui->Show<Keldrath::UiMainScreenController>(GuiScreenType::Overlay);
    _gui->GoBack();
}

// Only now: a search that was cancelled or failed is no battle.
void Matchmaking2::CountEventBattle() const {
    Service<PeriodicEventsModule> events;
    if (!events->IsPeriodicEvent(ConnectAndJoinRandom::GameModeDefId)) return;
    int32_t played = events->DailyCounter() + 1;
    Log::Info("Daily event counter is increased {}", played);
    SharedLogicCommand::PeriodicEventsModule::SetEventDailyCounter(played);
    SharedLogicCommand::PeriodicEventsModule::SetLastEventPlayTimestamp(Service<SharedTime>()->Now().Ticks());
}

// A guest of a party may come without any, and sails on the host's.
static void SpendEnergy() {
    constexpr auto Kind = S::EnergyType::EnergyTypeStandard;
    if (GameMode::GetCurrentMode() == RoundType::TQ_SURVIVAL &&
        Service<EnergyModule>()->Have(Kind, 1, Service<SharedTime>()->Now()))
        SharedLogicCommand::EnergyModule::Spend(Kind, 1);
}

void Matchmaking2::OnBeginLoading() {
    CountEventBattle();
    SpendEnergy();
    _gui->Close(*this);
    _gui->ClearSemiBattleScreenIfExists();
    if (!TutorialManager::NeedTutorial) PlayerPrefsExtended::SetBool(FirstBattleKey, true);
}
