/*
 * Keeps a panel in step with the active boat: starting, enabling and a change of the selected
 * index all lead to SetInfo, which refills figures, ratings, class icon, perks and arrows. The
 * arrows only send a command; the refill waits for OnChangeSelectedSubmarineIndex. The switch
 * moves figures and radar in opposite directions from the home places that SavePosition records,
 * so SavePosition has to run before SetPosition or Slide.
 */
#include "game/ui/hangar/panels/UiBoatInfoPanel.h"

#include "engine/motion/Tween.h"
#include "game/ui/hangar/fleet/BoatLook.h"
#include "game/ui/hangar/purchase/UiBuySubmarineMenuController.h"
#include "sharedlogic/commands/SharedLogicCommand.h"

namespace Keldrath {

COMPONENT(UiBoatInfoPanel, FIELD(_boatMainPanel), FIELD(_boatInfoPanel), FIELD(_boatStat), FIELD(_perksPanel),
          FIELD(_typeRect), FIELD(_iconBg), FIELD(_icon), FIELD(_leftButton), FIELD(_rightButton), FIELD(_offerButton),
          FIELD(_switch), FIELD(_switchIcon), FIELD(_statSprite), FIELD(_infoSprite), HANDLER(OnClickType),
          HANDLER(OnGoOffer), HANDLER(NextSubmarine), HANDLER(PrevSubmarine))

void UiBoatInfoPanel::OnStarted() {
    _isStarted = true;
    _submarineModule->OnChangeSelectedSubmarineIndex.Subscribe(this, [this](int32_t) { SetInfo(); });
    if (_leftButton) _leftButton->OnClick.Subscribe(this, &UiBoatInfoPanel::PrevSubmarine);
    if (_rightButton) _rightButton->OnClick.Subscribe(this, &UiBoatInfoPanel::NextSubmarine);
    if (_offerButton) _offerButton->OnClick.Subscribe(this, &UiBoatInfoPanel::OnGoOffer);
    SetInfo();
    // Done before the switch is listened to, because a toggle handled earlier would slide both
    // parts towards places not yet recorded.
    SavePosition();
    if (_switch) _switch->OnChange.Subscribe(this, &UiBoatInfoPanel::OnToggle);
}

void UiBoatInfoPanel::OnEnabled() {
    // Until OnStarted has run there are no home places for SetPosition to return to, and OnStarted
    // fills the panel itself.
    if (!_isStarted) return;
    SetInfo();
    if (!_switch) return;
    _switch->SetOn(false);
    // Places both parts at once, without the 0.2 second slide, so the panel reopens in its off
    // state.
    SetPosition(false);
    Select(false);
}
void UiBoatInfoPanel::OnDestroyed() {
    if (_submarineModule) _submarineModule->OnChangeSelectedSubmarineIndex.Unsubscribe(this);
}

void UiBoatInfoPanel::SetInfo() {
    Ref<SubmarineItem> boat = _submarineModule->GetActiveSubmarine();
    // With no active boat the panel keeps what it last showed.
    if (!boat) return;
    if (_boatInfoPanel) _boatInfoPanel->ShowStatsInfoBoat(boat);
    if (_boatMainPanel) _boatMainPanel->ShowMainStatsBoat(boat);
    CheckButtons();
    if (_perksPanel) _perksPanel->UpdatePerks(boat);
    const Ref<SubmarineDef>* found = _definitions->SubmarineDefDict.Find(boat->ItemId);
    // The parts above need only the item. From here on _def is set, which SetSubType relies on.
    if (!found) return;
    _def = *found;
    if (_boatStat)
        _boatStat->SetStats(New<StatsPointClass>(_def->HealthPointClass, _def->MobilityPointClass, _def->DPMPointClass,
                                                 _def->RadiusPointClass));
    if (_typeRect) _typeRect->Owner().SetActive(true);
    SetSubType();
}

void UiBoatInfoPanel::SetSubType() {
    if (_icon) _icon->SetSprite(_spritesDatabase->GetSprite(BoatLook::ClassSprite(*_def)));
    if (_iconBg) _iconBg->SetSprite(_spritesDatabase->GetSprite(String(EnumText(_def->BoatType))));
}

void UiBoatInfoPanel::OnClickType() {
    // A click can come before any boat has been found, when _def is still null.
    if (_def) BoatLook::ExplainClass(*_def, *_localization);
}

void UiBoatInfoPanel::CheckButtons() {
    int32_t slot = _submarineModule->ActiveSubmarineIndex();
    bool isOwn = !_submarineModule->IsSavedSubmarineExist(); // a base's boat must stay the active one until it leaves
    // A slot of -1 means that there is no loaded boat in that direction, so its arrow is hidden.
    bool hasNext = isOwn && _submarineModule->GetNextLoadedSlot(slot) != -1;
    if (_leftButton) _leftButton->Owner().SetActive(isOwn && _submarineModule->GetPrevLoadedSlot(slot) != -1);
    if (_rightButton) _rightButton->Owner().SetActive(hasNext);
    // Stands in for the right arrow: it shows only where there is no next boat and a boat offer
    // exists, so the two are never on together.
    if (_offerButton) _offerButton->Owner().SetActive(isOwn && !hasNext && _offersModule->HasOffer(OfferType::Boat));
}

void UiBoatInfoPanel::NextSubmarine() { SharedLogicCommand::RuzivevedoModule::NextSubmarine(); }
void UiBoatInfoPanel::PrevSubmarine() { SharedLogicCommand::RuzivevedoModule::PrevSubmarine(); }

void UiBoatInfoPanel::OnGoOffer() {
    String boat = _offersModule->GetBoatNameOnOffer(_offersModule->GetCurrentOffer(OfferType::Boat).OfferId);
    // An offer that names no boat opens nothing.
    if (boat.IsNullOrEmpty()) return;
    Ref<UiBuySubmarineMenuController> screen = _gui->Show<UiBuySubmarineMenuController>();
    if (screen) screen->SetSubmarine(RuzivevedOtoreState::Special, boat, -1, true);
    SharedLogicCommand::LockerModule::OnRuzivevedOhown(boat);
}

// ---- figures or radar

void UiBoatInfoPanel::SavePosition() {
    if (_boatInfoPanel) StatsPanelLocal = engine::UiTransform::Of(*_boatInfoPanel).AnchoredPosition();
    if (_boatStat) InfoPanelLocal = _boatStat->Place().AnchoredPosition();
}
void UiBoatInfoPanel::SetPosition(bool isHide) {
    float by = isHide ? Aside : 0;
    // Both places are reckoned from home, not from where the parts are now, so repeated calls do
    // not add up: hidden puts the figures at home + 420 and the radar at home - 420.
    if (_boatInfoPanel) engine::UiTransform::Of(*_boatInfoPanel).SetAnchoredPosition(StatsPanelLocal + Vec2(by, 0));
    if (_boatStat) _boatStat->Place().SetAnchoredPosition(InfoPanelLocal - Vec2(by, 0));
}
void UiBoatInfoPanel::Select(bool selected) {
    if (_switchIcon) _switchIcon->SetSprite(selected ? _statSprite : _infoSprite);
}
void UiBoatInfoPanel::Slide(float by) {
    // The targets are fixed places as in SetPosition, so a toggle in the middle of a slide still
    // ends either at home or exactly 420 units away.
    if (_boatInfoPanel) engine::Tween::Anchored(_boatInfoPanel, StatsPanelLocal + Vec2(by, 0), SwitchTime);
    if (_boatStat) engine::Tween::Anchored(_boatStat, InfoPanelLocal - Vec2(by, 0), SwitchTime);
}
void UiBoatInfoPanel::OnToggle(bool on) { Slide(on ? Aside : 0); }

} // namespace Keldrath
