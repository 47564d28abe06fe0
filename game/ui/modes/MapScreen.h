// Where the player chooses what to play, and starts it. The selected tile writes the play panel's choices; its own
// panel (the campaign, an event) comes on after that, may overrule them, and owns the play button until it goes off.
//
//     _gui->Show<MapScreen>()->SelectItem(GameTypeMode::TDM, false);
#pragma once

#include "game/ui/modes/ModeRules.h"
#include "game/ui/play/MainMenuUiPlayGameItem.h"

class Definitions;
class UiMapCompanyPanel;
namespace engine {
class Button;
class Image;
} // namespace engine
namespace Keldrath {
class UIParticlesHelper;
}

class MapScreen : public MainMenuUiPlayGamePanelBehaviour {
public:
    using Item = MainMenuUiPlayGameItem;

    Event<Item&> onGameModeItemSelected;

    const Ref<Item>& SelectedItem() const { return _selectedItem; }
    const List<Ref<Item>>& GameModesItems() const { return _roomModes; }
    void SelectItem(GameTypeMode gameType, bool ignoreLock);
    void UpdateMenuItems();

    void SetFightButtonText(const String& text) { _playButtonText->SetText(text); }
    void ResetFightButtonText();
    void SetTitleAndDescription(const String& title, const String& description,
                                const Ref<engine::Sprite>& picture) override;
    void SetCampaignView(bool isCampaign);
    void ShowBuyResetDailyLimitWarning() const { _rules.ShowBuyResetDailyLimitWarning(); }
    void OnPlayButtonClicked() { PlaySelectedGame(); }
    void Back();

protected:
    void OnCreated() override;
    void OnStarted() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnFrame() override;

private:
    void RestartDailyCounter() const;
    String ShownEventId() const;
    void UpdateItem(Item& item, const String& shownEventId) const;
    void KeepSelection();
    Ref<Item> ShownItemOf(GameTypeMode gameType, bool ignoreLock) const;
    void OnMenuItemClicked(Item& item);
    void OnMenuItemSelected(Item& item);
    engine::Routine UpdateHint();
    void LeavePartyUnlessCovered();
    void CheckHint();

    // Set in the template.
    Ref<engine::Text> _playmodeTitle, _playmodeDescription, _playButtonText;
    Ref<engine::Image> _playmodeImage;
    Ref<engine::Button> _playButton;
    GameTypeMode _defaultGameType = GameTypeMode::CAMPAIGN;
    List<Ref<Item>> _roomModes;
    Ref<engine::Object> _infoPanel;
    Ref<UiMapCompanyPanel> _campaignPanel;
    Ref<Keldrath::UIParticlesHelper> _hintTDM, _hintCampaign, _hintCTP, _hintBattle, _hintClaim;

    Ref<Item> _selectedItem;
    ModeRules _rules;
    Service<Definitions> _Defs;
    Service<ExperienceModule> _experienceModule;
    Service<FirstUserExperienceModule> _firstExpirience;
};
