// One tile of the mode-selection screen: a round type with the levels on which it can be played. The template sets it
// up; the screen listens to its events and tells it when it is selected or locked.
#pragma once

#include "engine/ui/canvas/PointerEvents.h"
#include "engine/ui/widgets/Text.h"
#include "game/ui/play/MainMenuUiPlayGamePanelBehaviour.h"

namespace engine {
class Greyscale;
}

class MainMenuUiPlayGameItem : public engine::Behaviour, public engine::IPointerClick {
public:
    enum class TitleModes { Single, MainAndSub };

    Event<MainMenuUiPlayGameItem&> onSelected, onDeselected, onClick;
    bool IsOnDailyLimit = false; // of a periodic event; the screen keeps it

    bool IsCampaign() const { return _isCampaign; }
    bool IsCoop() const { return _isCoop; } // a party can play it
    GameTypeMode GameType() const { return _gameType; }
    RoundType GameMode() const { return _gameMode; }
    const Ref<engine::Object>& PanelObject() const { return _panelObject; }
    const String& LocKeyTitle() const { return _localizedTitle; }
    const String& LocKeyDescription() const { return _localizedDescription; }
    const Ref<engine::Sprite>& Sprite() const { return sprite; }
    bool IsPeriodicEvent() const { return isPeriodicEvent; }
    const String& PeriodicEventId() const { return eventId; }
    const List<String>& LoadedMapsList() const { return loadedMapsList; }
    Levels LoadedLevelBitMask() const { return loadedLevelBitMask; }
    bool IsLocked() const { return isLocked; }

    void SetTitleText(const String& text);
    void SetSubtitleText(const String& text) { _titleDoubleSub->SetText(text); }
    void SetTitleMode(TitleModes mode);
    void SetIsLocked(bool locked);
    void Select(bool selected);
    void SetRoundType(bool dontReset); // makes it the panel's choice, on one of its levels
    void SetCampaignType() { _panelBehaviour->SetCampaign(); }

protected:
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnPointerClick(engine::PointerEvent&) override { onClick(*this); }

private:
    void AddLevel(const String& templateName);
    void Describe(); // on the panel

    // Set in the template.
    Ref<MainMenuUiPlayGamePanelBehaviour> _panelBehaviour; // else the one above it
    bool _isCampaign = false, _isCoop = true;
    GameTypeMode _gameType = GameTypeMode::SURVIVAL;
    RoundType _gameMode = RoundType::NONE;
    List<String> _gameModeMapsList;
    Ref<engine::Object> _panelObject; // shown while the tile is selected; may be none
    String _localizedTitle = "", _localizedDescription = "", _localizedButton = "";
    Ref<engine::Sprite> sprite;
    bool isPeriodicEvent = false;
    String eventId = "";
    Ref<engine::Text> _titleSingle, _titleDoubleMain, _titleDoubleSub; // a tile has one line, two, or both
    Ref<engine::Object> _locker;
    Ref<engine::Object> _selectedMark; // may be none
    Ref<engine::Greyscale> _grayscaleBg, _grayscaleIconBg, _grayscaleIcon;

    List<String> loadedMapsList;
    Levels loadedLevelBitMask = Levels::None;
    bool isLocked = false, _isDescribed = false;
    Service<ILocalization> _localizationData;
    Service<RuzivevedoAddressables> _addressables;
};
