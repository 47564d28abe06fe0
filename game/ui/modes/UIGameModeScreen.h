// A second way to lay out the modes, by the same rules as MapScreen. It selects but starts nothing, and only the
// developers' window "Screens" opens it.
#pragma once

#include "game/ui/modes/ModeRules.h"
#include "game/ui/modes/UIGameModePanels.h"
#include "game/ui/modes/UIGameModeToggle.h"

class UiMapCompanyPanel;
namespace Keldrath {
class UIParticlesHelper;
}

class UIGameModeScreen : public engine::Behaviour {
public:
    String ActiveEventId() const { return _rules.ActiveEventId(); }
    void UpdateToggles();
    void Select(UIGameModeToggle& toggle);
    void SelectDefault();
    void OnClickToggle(UIGameModeToggle& toggle);
    void ShowBuyResetDailyLimitWarning() const { _rules.ShowBuyResetDailyLimitWarning(); }
    void UpdateTopOverlay() const { ModeRules::HideMainBattleButton(); }
    engine::Routine UpdateHint(); // for whoever wants hints here: the screen does not start it

protected:
    void OnCreated() override;
    void OnEnabled() override;

private:
    void Describe(const String& titleKey, const String& descriptionKey, const Ref<engine::Sprite>& picture);
    void CheckHint();

    // Set in the template.
    List<Ref<UIGameModeToggle>> toggles;
    Ref<UIGameModeInfoPanel> infoPanel;
    Ref<UIGameModeEventPanel> eventPanel;
    Ref<UiMapCompanyPanel> campaignPanel;
    List<PeriodicEventDesign> periodicEventsDesigns;
    Ref<Keldrath::UIParticlesHelper> hintTDM, hintCampaign, hintCTP, hintBattle, hintClaim; // each optional

    Ref<UIGameModeToggle> selectedToggle;
    ModeRules _rules;
    Service<ILocalization> Localization;
};
