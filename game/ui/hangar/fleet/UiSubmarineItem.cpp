/*
 * Draws one boat card and keeps it in step with what the player may do with the boat. SetDef
 * stores the boat and its look, SetState works out the store state and the regular price, and
 * UpdateState turns that state into colours, frame, lock and visible price. Locker events and
 * enabling run SetState again, while a filter needs only UpdateState. A card may have no boat yet,
 * so these paths test _def first.
 */
#include "game/ui/hangar/fleet/UiSubmarineItem.h"

#include "game/kit/widgets/ShowPart.h"

namespace Keldrath {

using StateColourEntry = UiSubmarineItem::RuzivevedOtateColor;
using FactionColourEntry = UiSubmarineItem::SubmarineFactionColor;
DATA(StateColourEntry, FIELD(state), FIELD(color))
DATA(FactionColourEntry, FIELD(faction), FIELD(color))
COMPONENT(UiSubmarineItem, FIELD(_defId), FIELD(_look), FIELD(_priceItem), FIELD(_priceText), FIELD(_colorStateItem),
          FIELD(_colorFactionItem), FIELD(_statusImage), FIELD(_newItem), FIELD(_frameImage), FIELD(_hideImage),
          FIELD(_specialOffer), FIELD(_lock), FIELD(_arrow), FIELD(_button), FIELD(_greys))

void UiSubmarineItem::OnCreated() {
    _lockerModule->OnLockerSubmarine.Subscribe(this, [this](String id) {
        if (_def && id == _def->Id) SetState();
    });
    _localization->OnChangeLocale.Subscribe(this, [this] {
        if (_def) _look.Show(*_def, *_spritesDatabase, *_localization);
    });
    if (_button) _button->OnClick.Subscribe(this, [this] { OnClick(*this); });
    if (const Ref<SubmarineDef>* def = _definitions->SubmarineDefDict.Find(_defId))
        SetDef(*def);
    else if (_defId != "")
        Log::Error("{}: there is no boat \"{}\"", Owner().Path(), _defId);
    SetActiveView(true);
}
void UiSubmarineItem::OnDestroyed() {
    if (_lockerModule) _lockerModule->OnLockerSubmarine.Unsubscribe(this);
}
void UiSubmarineItem::OnEnabled() {
    if (_def) SetState();
}
void UiSubmarineItem::OnFrame() {
    // Asked every frame, so the mark goes as soon as the module counts the boat as viewed, without
    // an event for it.
    if (_def) Show(_newItem, _lockerModule->IsNewSubmarineUnviewed(_def->Id));
}

void UiSubmarineItem::SetDef(const Ref<SubmarineDef>& def) {
    _def = def;
    _look.Show(*def, *_spritesDatabase, *_localization);
    SetState();
    OnDefSetted(def);
}

void UiSubmarineItem::SetActiveView(bool active) {
    _isActive = active;
    Show(_hideImage, !active);
    if (_button) _button->SetInteractable(active);
    if (_def) UpdateState();
}

// ---- state

void UiSubmarineItem::SetState() {
    // Needs _def. The product id decides which price widget is filled; whether it is seen is
    // settled afterwards in UpdateState.
    _currentState = StateInStore(*_def);
    if (_def->SkuId.IsNullOrEmpty())
        _priceItem->SetDef(_definitions->PriceDefDict.At(_def->PriceId));
    else
        _priceText->SetText(_purchaser->GetPriceString(_offersModule->GetBoatSkuId(*_def)));
    UpdateState();
}

Colour UiSubmarineItem::StateColour(RuzivevedOtoreState state) const {
    // The first matching entry wins, and a state without an entry gets a default colour.
    for (const RuzivevedOtateColor& entry : _colorStateItem)
        if (entry.state == state) return entry.color;
    return {};
}

void UiSubmarineItem::UpdateState() {
    using enum RuzivevedOtoreState;
    Colour faction;
    // There is no early exit, so the last matching entry wins; a faction without one keeps the
    // default colour.
    for (const SubmarineFactionColor& entry : _colorFactionItem)
        if (entry.faction == _def->Faction) faction = entry.color;
    if (_look.flag) _look.flag->SetColour(faction);
    if (_statusImage) _statusImage->SetColour(faction);

    bool isOffer = _currentState == Special, isPremium = _currentState == Premium,
         forMoney = !_def->SkuId.IsNullOrEmpty();
    bool hasFrame = isPremium || _currentState == AlreadyHas;
    // Locked gives the default colour, the two framed states take their state's colour, and the
    // others, such as Unlocked, take the faction's.
    _currentColor = _currentState == Locked ? Colour() : hasFrame ? StateColour(_currentState) : faction;
    if (_frameImage) {
        _frameImage->Owner().SetActive(hasFrame);
        _frameImage->SetColour(StateColour(_currentState));
    }
    for (const Ref<engine::Greyscale>& grey : _greys) grey->SetAmount(_currentState == Locked ? LockedGrey : 0);
    // Replaces the text that SetState wrote with the price of the current boat offer.
    if (isOffer)
        _priceText->SetText(
            _purchaser->GetPriceString(_offersModule->GetPriceSkuId(_offersModule->GetCurrentOffer(OfferType::Boat))));
    // A premium boat with a product id shows the text and hides the price item; without one it is
    // the other way round. Locked and owned boats show neither.
    if (_priceText) _priceText->Owner().SetActive(isOffer || (isPremium && forMoney));
    if (_priceItem) _priceItem->Owner().SetActive(_currentState == Unlocked || (isPremium && !forMoney));
    Show(_specialOffer, isOffer && _isActive);
    Show(_lock, _currentState == Locked);
    if (_currentState == AlreadyHas) engine::UiTransform::Of(*this).SetSizeDelta(OwnedSize);
}

} // namespace Keldrath
