/*
 * Passes the wanted player on to the profile tab and keeps the main screen hidden for as long as
 * this page is enabled. The reference taken in OnEnabled is what OnDisabled checks before showing
 * the main screen again.
 */
#include "game/ui/profile/UIProfileViewScreen.h"

#include "game/ui/hangar/hub/UiMainScreenController.h"
#include "game/ui/profile/UIPlayerProfileTab.h"

COMPONENT(UIProfileViewScreen, FIELD(_buttonBack), FIELD(_uiPlayerProfileTab))

void UIProfileViewScreen::RequestPlayerProfile(const Guid& playerId) {
    _uiPlayerProfileTab->RequestPlayerProfile(playerId);
}

void UIProfileViewScreen::OnCreated() { _buttonBack->OnClick.Subscribe(this, &UIProfileViewScreen::OnBack); }

void UIProfileViewScreen::OnEnabled() {
    // Fetched before hiding; when there is none, OnDisabled has nothing to bring back.
    _hiddenMainScreen = _gui->Get<Keldrath::UiMainScreenController>();
    _gui->Hide<Keldrath::UiMainScreenController>();
}

// The main screen stays away when it ends together with this one, as before a battle.
void UIProfileViewScreen::OnDisabled() {
    if (_hiddenMainScreen && !_hiddenMainScreen->Owner().IsLeaving())
        _gui->Show<Keldrath::UiMainScreenController>(GuiScreenType::Overlay);
}

void UIProfileViewScreen::OnBack() {
    _gui->GoBack();
    _gui->Close(*this);
}
