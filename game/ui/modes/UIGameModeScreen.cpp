/*
 * Shows the modes as a set of toggles and describes the selected one. Each time the screen is
 * enabled, ModeRules judges the toggles again, and a selection that has become locked falls back
 * to the campaign. Clicks arrive through the toggles' onClick and, for an open mode, end in
 * Select, which changes selectedToggle and the visible panels together.
 */
#include "game/ui/modes/UIGameModeScreen.h"

#include "game/kit/effects/UIParticlesHelper.h"
#include "game/services/texts/ILocalization.h"
#include "game/ui/campaign/UiMapCompanyPanel.h"

COMPONENT(UIGameModeScreen, FIELD(toggles), FIELD(infoPanel), FIELD(eventPanel), FIELD(campaignPanel),
          FIELD(periodicEventsDesigns), FIELD(hintTDM), FIELD(hintCampaign), FIELD(hintCTP), FIELD(hintBattle),
          FIELD(hintClaim))

void UIGameModeScreen::OnCreated() {
    for (const auto& toggle : toggles) toggle->onClick.Subscribe(this, &UIGameModeScreen::OnClickToggle);
}

void UIGameModeScreen::OnEnabled() {
    UpdateTopOverlay();
    UpdateToggles();
}

void UIGameModeScreen::UpdateToggles() {
    using enum UIGameModeToggle::LabelModes;
    for (const auto& toggle : toggles) {
        ModeRules::Availability mode = _rules.Judge(toggle->GameType(), toggle->IsPeriodicEvent());
        toggle->IsOnDailyLimit = mode.isOnDailyLimit;
        toggle->SetIsLocked(mode.isLocked);
        // The hint can be seen only in the two-line form, so locked modes and periodic events take
        // that one.
        toggle->SetLabelMode(mode.isLocked || toggle->IsPeriodicEvent() ? MainAndSub : Single);
        toggle->SetSublabelText(mode.hint);
    }
    // Checked after the loop, when the locks are up to date; otherwise a selection from an earlier
    // visit could stay on a mode that is now locked.
    if (!selectedToggle || selectedToggle->IsLocked()) SelectDefault();
}

void UIGameModeScreen::SelectDefault() {
    // The result is dereferenced at once, so the template must hold a campaign toggle.
    Select(*toggles.Find([](const Ref<UIGameModeToggle>& toggle) { return toggle->IsCampaign(); }));
}

void UIGameModeScreen::OnClickToggle(UIGameModeToggle& toggle) {
    if (&toggle == selectedToggle.TryGet()) return;
    // A locked toggle answers a click only when the daily limit is the cause, by offering the
    // reset.
    if (!toggle.IsLocked())
        Select(toggle);
    else if (toggle.IsOnDailyLimit)
        ShowBuyResetDailyLimitWarning();
}

void UIGameModeScreen::Select(UIGameModeToggle& toggle) {
    if (selectedToggle) selectedToggle->SetSelectionDisplayed(false);
    selectedToggle = &toggle;
    toggle.SetSelectionDisplayed(true);
    campaignPanel->Owner().SetActive(toggle.IsCampaign());
    infoPanel->Owner().SetActive(!toggle.IsCampaign());
    eventPanel->Owner().SetActive(toggle.IsPeriodicEvent());
    // The campaign has a panel of its own, and a periodic event takes its texts and picture from
    // the design found below.
    if (!toggle.DisableDescription())
        Describe(toggle.TitleLocKey(), toggle.DescriptionLocKey(), toggle.BackgroundSprite());
    if (!toggle.IsPeriodicEvent()) return;
    auto design = std::ranges::find(periodicEventsDesigns, _rules.CurrentEventId(), &PeriodicEventDesign::eventId);
    if (design == periodicEventsDesigns.end()) return;
    Describe(design->titleLocKey, design->descriptionLocKey, design->backgroundSprite);
    eventPanel->UpdateDisplay(*design);
}

void UIGameModeScreen::Describe(const String& titleKey, const String& descriptionKey,
                                const Ref<engine::Sprite>& picture) {
    infoPanel->SetTitleText(Localization->Get(titleKey));
    infoPanel->SetDescriptionText(Localization->Get(descriptionKey));
    infoPanel->SetBackgroundSprite(picture);
}

engine::Routine UIGameModeScreen::UpdateHint() {
    while (true) {
        co_await engine::Seconds(ModeRules::HintInterval);
        CheckHint();
    }
}

void UIGameModeScreen::CheckHint() {
    if (hintCampaign) hintCampaign->SetIsPlayed(_rules.HintsClaim());
    if (hintClaim) hintClaim->SetIsPlayed(_rules.HintsClaim());
    if (hintTDM) hintTDM->SetIsPlayed(_rules.HintsTeamBattle());
    if (hintCTP) hintCTP->SetIsPlayed(_rules.HintsCapture());
    if (hintBattle) hintBattle->SetIsPlayed(_rules.ShowsHints());
}
