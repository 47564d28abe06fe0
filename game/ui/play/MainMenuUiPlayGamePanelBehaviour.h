// Holds what the player has chosen to play, and starts it. Base of the mode-selection screen, whose tiles
// (MainMenuUiPlayGameItem) fill in the choices. The round type and the family of play are the same for all panels.
#pragma once

#include "base/Container.h"
#include "game/ui/play/BattleRequest.h"

class EnergyModule;
class ILocalization;
class PeriodicEventsModule;
class SharedTime;
namespace engine {
class Sprite;
}

class MainMenuUiPlayGamePanelBehaviour : public engine::Behaviour {
public:
    static void SelectGameMode(RoundType roundType);
    static RoundType SelectedGameMode() { return _selectedGameMode; }
    static void SelectGameType(GameTypeMode gameType);
    static GameTypeMode SelectedGameType() { return _selectedGameType; }
    static bool IsCampaign() { return _selectedGameType == GameTypeMode::CAMPAIGN; }
    static void ForgetSelection();

    S::EventDifficulty SelectedEventDifficulty = S::EventDifficulty::Easy;

    void SelectMap(const String& map) { _selectedMap = map; }
    const String& SelectedMap() const { return _selectedMap; }
    void SetGameModeDefId(const String& id);
    void SetCampaignMissionId(const String& id);
    void SelectAdditiveScene(const String& scene) { _selectedAdditiveScene = scene; }
    void ResetData(); // the map and the round type stay
    void SetLevelLoadedMask(Levels mask) { _loadedMapsList = mask; }
    void SelectEventDifficulty(S::EventDifficulty difficulty) { SelectedEventDifficulty = difficulty; }
    void SetDisablePlayMode(std::function<void()> onClick); // which the play button runs instead
    void SetEnablePlayMode();

    String GetRandomLoadedLevelForAll(const IBattleParty& room) const;
    void PlaySelectedGame(Ref<IBattleParty> room = nullptr); // none: the player's own party, if there is one
    // For developers.
    void Play() {
        SetEnablePlayMode();
        PlaySelectedGame();
    }

    // What the selected tile asks the screen to show.
    virtual void SetTitleAndDescription(const String& /*title*/, const String& /*description*/,
                                        const Ref<engine::Sprite>& /*picture*/) {}
    virtual void SetCampaign() {}

protected:
    void OnEnabled() override;

    bool _battleStarted = false; // since the panel was last enabled
    String _selectedMap = "", _gameModeDefId = "", _selectedAdditiveScene = "", _campaignMissionId = "";
    Service<EnergyModule> _energyModule;
    Service<SharedTime> _sharedTime;
    Service<IBattleFriends> _friendsClient;
    Service<ILocalization> _localization;
    Service<PeriodicEventsModule> _periodicEventsModule;

private:
    void OfferToLeave(const Ref<IBattleParty>& room);

    static inline RoundType _selectedGameMode = RoundType::CAPTURE_THE_POINT;
    static inline GameTypeMode _selectedGameType = GameTypeMode::CAMPAIGN;
    Levels _loadedMapsList = Levels::None;
    bool _playModeEnabled = true;
    std::function<void()> _onDisabledPlayModeClickedAction;
};
