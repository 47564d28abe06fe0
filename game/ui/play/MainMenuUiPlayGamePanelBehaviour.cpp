#include "game/ui/play/MainMenuUiPlayGamePanelBehaviour.h"

#include "engine/core/Frame.h"
#include "engine/maths/Random.h"
#include "engine/ui/widgets/ShaderValue.h"
#include "game/kit/framework/MessageBoxScreen.h"
#include "game/services/gameserver/SharedTime.h"
#include "sharedlogic/modules/EnergyModule.h"

COMPONENT(MainMenuUiPlayGamePanelBehaviour, HANDLER(Play))

static const engine::AppPart playPanelPart("play panel", nullptr, &MainMenuUiPlayGamePanelBehaviour::ForgetSelection);

void MainMenuUiPlayGamePanelBehaviour::OnEnabled() {
    _battleStarted = false;
    if (auto opening = Find<engine::ShaderValue>()) opening->Play();
}

// ---- choices

void MainMenuUiPlayGamePanelBehaviour::ForgetSelection() {
    _selectedGameMode = RoundType::CAPTURE_THE_POINT;
    _selectedGameType = GameTypeMode::CAMPAIGN;
}

void MainMenuUiPlayGamePanelBehaviour::SelectGameMode(RoundType roundType) {
    Log::Info("Game mode is set to: {}", EnumText(roundType));
    _selectedGameMode = roundType;
}

void MainMenuUiPlayGamePanelBehaviour::SelectGameType(GameTypeMode gameType) {
    Log::Info("Game type is set to: {}", EnumText(gameType));
    _selectedGameType = gameType;
}

void MainMenuUiPlayGamePanelBehaviour::SetGameModeDefId(const String& id) {
    Log::Info("Game mode id is set to: {}", id);
    _gameModeDefId = id;
}

void MainMenuUiPlayGamePanelBehaviour::SetCampaignMissionId(const String& id) {
    Log::Info("MainMenuUiPlayGamePanelBehaviour : SetCampaignMissionId {}", id);
    _campaignMissionId = id;
}

void MainMenuUiPlayGamePanelBehaviour::ResetData() {
    Log::Info("MainMenuUiPlayGamePanelBehaviour : ResetData");
    _gameModeDefId = _campaignMissionId = _selectedAdditiveScene = "";
}

void MainMenuUiPlayGamePanelBehaviour::SetDisablePlayMode(std::function<void()> onClick) {
    _playModeEnabled = false;
    _onDisabledPlayModeClickedAction = std::move(onClick);
}

void MainMenuUiPlayGamePanelBehaviour::SetEnablePlayMode() {
    _playModeEnabled = true;
    _onDisabledPlayModeClickedAction = nullptr;
}

// ---- playing

String MainMenuUiPlayGamePanelBehaviour::GetRandomLoadedLevelForAll(const IBattleParty& room) const {
    auto shared = static_cast<int32_t>(_loadedMapsList);
    for (Levels mask : room.LoadedLevels()) shared &= static_cast<int32_t>(mask);
    std::vector<String> levels = RuzivevedoAddressables::ConvertLoadedLevelFromMask(static_cast<Levels>(shared));
    if (!levels.empty()) return levels[engine::Random::Shared().Range(0, static_cast<int>(levels.size()))];
    Log::Error("Not Loaded Level!");
    return "LevelCTP01";
}

void MainMenuUiPlayGamePanelBehaviour::PlaySelectedGame(Ref<IBattleParty> room) {
    if (!room && _friendsClient) room = _friendsClient->ActiveRoom();
    if (room && !room->ImHost() && room->GetPhotonRoomId().IsNullOrEmpty()) return OfferToLeave(room);
    if (room) _selectedMap = GetRandomLoadedLevelForAll(*room);
    if (!_playModeEnabled) {
        if (auto action = _onDisabledPlayModeClickedAction) action(); // it may enable playing
        return;
    }
    if (_selectedGameMode == RoundType::TQ_SURVIVAL &&
        !_energyModule->Have(EnergyType::EnergyTypeStandard, 1, _sharedTime->Now()))
        return;
    if (room && room->ImHost() && room->LoadedLevels().size() == 1) { // whom all have left meets others again
        room->Leave([] {});
        room = nullptr;
    }
    _battleStarted = true;
    Log::Info("PlaySelectedGame : _selectedGameMode: {}, _selectedMap: {}, _gameModeDefId: {}, _selectedAdditiveScene: "
              "{}, _campaignMissionId: {}",
              EnumText(_selectedGameMode), _selectedMap, _gameModeDefId, _selectedAdditiveScene, _campaignMissionId);
    BattleRequest{_selectedGameMode, _selectedMap, _gameModeDefId, _selectedAdditiveScene, _campaignMissionId, room}
        .Start();
}

// A guest cannot start the party's battle, only one of their own.
void MainMenuUiPlayGamePanelBehaviour::OfferToLeave(const Ref<IBattleParty>& room) {
    auto playAlone = Bound(this, [this] { PlaySelectedGame(); });
    Keldrath::MessageBoxScreen::Show({.Caption = _localization->Get("RoomCantStartBattleNotHostCaption"),
                                      .Description = _localization->Get("RoomCantStartBattleNotHostDesc"),
                                      .ButtonALabel = _localization->Get("OK"),
                                      .ButtonBLabel = _localization->Get("None"),
                                      .ButtonAAction = [room, playAlone] { room->Leave(playAlone); }});
}
