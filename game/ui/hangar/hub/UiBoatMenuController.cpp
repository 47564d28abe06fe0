#include "game/ui/hangar/hub/UiBoatMenuController.h"

#include "engine/core/App.h"
#include "engine/motion/Tween.h"
#include "game/ui/bases/chart/BasesMapScreenFlow.h"
#include "game/ui/bases/host/BasesStarter.h"
#include "game/ui/bases/host/BasesUiCtx.h"
#include "game/ui/boxes/UiRouletteScreen.h"
#include "game/ui/hangar/equipment/UiConsumableMenuController.h"
#include "game/ui/hangar/fleet/UiSelectBoatMenuController.h"
#include "game/ui/hangar/fleet/UiSubmarineTreeMenuController.h"
#include "game/ui/hangar/fleet/UiUnlockedSubmarinePopup.h"
#include "game/ui/hangar/paint/UiCustomizationController.h"
#include "game/ui/hangar/workshop/UiWorkshopMenuController.h"
#include "game/ui/leagues/UiLeaderboardScreenController.h"
#include "game/ui/quests/QuestsScreen.h"
#include "game/ui/shop/UiPremiumShopMenu.h"
#include "game/ui/shop/offers/UiSpecialOfferBasePanel.h"
#include "sharedlogic/commands/SharedLogicCommand.h"

namespace Keldrath {

COMPONENT(UiBoatMenuController, FIELD(_allBoatsBtn), FIELD(_workshopButton), FIELD(_missionsButton), FIELD(_treeButton),
          FIELD(_LeaguesButton), FIELD(_customizationButton), FIELD(_specialOfferPanel), FIELD(_hide), FIELD(_icon),
          FIELD(_offSprite), FIELD(_onSprite), FIELD(_boatinfo), FIELD(_rightPanel), FIELD(_menuPanel),
          FIELD(_consumablePanel), FIELD(_buttonShop), FIELD(_TESTBasesButton), FIELD(_TESTResetButton),
          HANDLER(OnShowPirateBoxes), HANDLER(OnShowPremuimShop), HANDLER(OnOpenModules))

static constexpr float SlideTime = 0.2f;

std::array<UiBoatMenuController::Panel, 5> UiBoatMenuController::Panels() {
    return {{{_boatinfo, {-550, 0}},
             {_rightPanel, {450, 0}},
             {_menuPanel, {0, -350}},
             {_consumablePanel, {0, 400}},
             {_buttonShop, {250, 0}}}};
}

void UiBoatMenuController::OnCreated() {
    if (_allBoatsBtn) _allBoatsBtn->OnClick.Subscribe(this, &UiBoatMenuController::OnOpenSelectBoatMenu);
    if (_treeButton) _treeButton->OnClick.Subscribe(this, &UiBoatMenuController::OnOpenBoatTree);
    _workshopButton->OnClick.Subscribe(this, [this] { _gui->Show<UiWorkshopMenuController>(); });
    _missionsButton->OnClick.Subscribe(this, [this] { _gui->Show<QuestsTabsScreen>(); });
    _LeaguesButton->OnClick.Subscribe(this, [this] { _gui->Show<UiLeaderboardScreenController>(); });
    _customizationButton->OnClick.Subscribe(this, [this] { _gui->Show<UiCustomizationController>(); });
    if (_TESTBasesButton) _TESTBasesButton->OnClick.Subscribe(this, &UiBoatMenuController::TESTShowBasesScreen);
    if (_TESTResetButton) {
        _TESTResetButton->OnClick.Subscribe(this, &UiBoatMenuController::TESTResetBaseModule);
        _TESTResetButton->Owner().SetActive(engine::App::Options().developer);
    }

    _localization->OnChangeLocale.Subscribe(this, &UiBoatMenuController::UpdateSpecialOffers);
    SharedLogicCommand::RuzivevedOpecialOffersModule::UpdateOffers();
    _offersModule->OnBuyOffer.Subscribe(this, [this](Ref<OfferDef>) { UpdateSpecialOffers(); });
    _offersModule->OnUnlockOffer.Subscribe(this, [this] { UpdateSpecialOffers(); });
    _offersModule->OnAddedOffer.Subscribe(this, [this](Ref<OfferDef>) { UpdateSpecialOffers(); });
    _specialOfferPanel->OnOfferExpired.Subscribe(this, [this] {
        SharedLogicCommand::RuzivevedOpecialOffersModule::UpdateOffers();
        UpdateSpecialOffers();
    });
    UpdateSpecialOffers();
    for (size_t i = 0; i < _home.size(); i++)
        if (auto& place = Panels()[i].place) _home[i] = place->AnchoredPosition();
    if (_hide) _hide->OnChange.Subscribe(this, &UiBoatMenuController::OnToggle);
    _lockerModule->OnLockerSubmarine.Subscribe(this, [this](String submarineId) { OnUnlockSubmarine(submarineId); });
}

void UiBoatMenuController::OnDestroyed() {
    if (!_offersModule || !_lockerModule) return;
    _offersModule->OnBuyOffer.Unsubscribe(this);
    _offersModule->OnUnlockOffer.Unsubscribe(this);
    _offersModule->OnAddedOffer.Unsubscribe(this);
    _lockerModule->OnLockerSubmarine.Unsubscribe(this);
}

void UiBoatMenuController::OnEnabled() {
    if (_hide) _hide->SetOn(false);
    SetPosition(false);
    Select(false);
}

// ---- the panels

void UiBoatMenuController::Select(bool selected) {
    if (_icon) _icon->SetSprite(selected ? _offSprite : _onSprite);
}
void UiBoatMenuController::SetPosition(bool hidden) {
    for (size_t i = 0; i < _home.size(); i++)
        if (Panel panel = Panels()[i]; panel.place)
            panel.place->SetAnchoredPosition(hidden ? _home[i] + panel.aside : _home[i]);
}
void UiBoatMenuController::OnToggle(bool on) {
    Select(on);
    for (size_t i = 0; i < _home.size(); i++)
        if (Panel panel = Panels()[i]; panel.place)
            engine::Tween::Anchored(panel.place, on ? _home[i] + panel.aside : _home[i], SlideTime);
}

// ---- ways to other screens

void UiBoatMenuController::OnOpenSelectBoatMenu() { _gui->Show<UiSelectBoatMenuController>(); }
void UiBoatMenuController::OnOpenBoatTree() {
    if (auto tree = _gui->Show<UiSubmarineTreeMenuController>()) tree->SetSlotIndex(-1);
}
void UiBoatMenuController::OnShowPirateBoxes() { _gui->Show<UiRouletteScreen>(); }
void UiBoatMenuController::OnShowPremuimShop() { _gui->Show<UiPremiumShopMenu>(); }
void UiBoatMenuController::OnOpenModules() { _gui->Show<UiConsumableMenuController>(); }
void UiBoatMenuController::TESTShowBasesScreen() { BasesStarter::Instance->Run(BasesMapScreenFlow()); }
void UiBoatMenuController::TESTResetBaseModule() { SharedLogicCommand::BasesModule::ResetState(); }

// ---- offers and new boats

void UiBoatMenuController::UpdateSpecialOffers() {
    SpecialOfferState offer = _offersModule->HasAnyOffer() ? _offersModule->GetAvailableOffer() : SpecialOfferState();
    _specialOfferPanel->Owner().SetActive(!offer.OfferId.IsNullOrEmpty());
    if (!offer.OfferId.IsNullOrEmpty()) _specialOfferPanel->SetView(offer);
}

void UiBoatMenuController::OnUnlockSubmarine(const String& submarineId) {
    unlockId = submarineId;
    Ref<SubmarineItem> active = _ruzivevedoModule->GetActiveSubmarine();
    const Ref<SubmarineDef>* def = active ? _definitions->SubmarineDefDict.Find(active->ItemId) : nullptr;
    if (def && (*def)->IsPremium) CallLater(1.5f, [this] { ShowPopup(); });
}
void UiBoatMenuController::ShowPopup() {
    if (!Owner().IsActiveInHierarchy() || unlockId == "") return;
    if (auto popup = _gui->Show<UiUnlockedSubmarinePopup>(TavrinLib::UI::GuiScreenType::Dialog))
        popup->SetData(unlockId, {}, true);
}

} // namespace Keldrath
