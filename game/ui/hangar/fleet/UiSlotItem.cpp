/*
 * Draws one place of the hangar in one of three states. SetState stores the index and the state,
 * shows the matching container and then fills it: a place for sale gets its price and level lock,
 * a loaded one its boat's look, level, reward bonus and travel countdown. The countdown is a
 * routine held in _transfer and replaced with each refresh of the boat. Presses leave through
 * OnClick with the row itself.
 */
#include "game/ui/hangar/fleet/UiSlotItem.h"

#include "game/core/FormatTime.h"
#include "game/kit/widgets/ShowPart.h"
#include "game/services/gameserver/SharedTime.h"
#include "sharedlogic/commands/SharedLogicCommand.h"

#include <cmath>

namespace Keldrath {

COMPONENT(UiSlotItem, FIELD(_slotBtn), FIELD(_activeImage), FIELD(_selectImage), FIELD(_transferBlock),
          FIELD(_transferTimeText), FIELD(_defoultColor), FIELD(_fatigueColor), FIELD(_stateLoadedContainer),
          FIELD(_look), FIELD(_LvlText), FIELD(_fatigueText), FIELD(_stateEmptyContainer),
          FIELD(_stateBuySlotContainer), FIELD(_priceItem), FIELD(_unlocksOnLevelText), FIELD(_unlocksOnLevel),
          FIELD(_unlocksOnImage), FIELD(_goldSprite), FIELD(_silverSprite), FIELD(_levelImage), FIELD(_activeBoatColor))

void UiSlotItem::OnCreated() {
    if (_slotBtn) _slotBtn->OnClick.Subscribe(this, [this] { OnClick(*this); });
}
void UiSlotItem::OnEnabled() {
    // The countdown starts only while the row is active in the hierarchy, so a row filled while
    // hidden gets it here. The place may have lost its boat since SetState, hence the second test
    // before the boat is fetched.
    if (_currentState == State::Loaded && !_ruzivevedoModule->SlotIsEmpty(_currentIndex))
        SetStateBoatSlot(_ruzivevedoModule->GetSubmarine(_currentIndex));
}

void UiSlotItem::SetSelected(bool selected) { Show(_selectImage, selected); }

void UiSlotItem::SetIsActive(bool active) {
    Show(_activeImage, active);
    SetActiveColor(active);
}

void UiSlotItem::SetActiveColor(bool active) {
    for (const auto& image : {_levelImage, _look.classIcon})
        image->SetColour(active ? _activeBoatColor : _defoultColor);
}

void UiSlotItem::SetState(int32_t slotIndex, State state) {
    _currentIndex = slotIndex;
    _currentState = state;
    Show(_stateLoadedContainer, state == State::Loaded);
    Show(_stateEmptyContainer, state == State::Empty);
    Show(_stateBuySlotContainer, state == State::BuySlot);
    if (state == State::BuySlot) {
        // This state needs a next place to exist, as its definition is read at once. _price must
        // be set before SetLockView, which picks the sprite by the price's currency.
        Ref<RuzivevedOlotDef> next = _ruzivevedoModule->GetNextSlot();
        _price = _definitions->PriceDefDict.At(next->PriceId);
        SetLockView(next->UnlocksOnLevel);
        _priceItem->SetDef(_price);
    } else if (state == State::Loaded) {
        SharedLogicCommand::RuzivevedoModule::RecalcFatigue(slotIndex); // it may have rested meanwhile
        SetStateBoatSlot(_ruzivevedoModule->GetSubmarine(slotIndex));
    }
}

void UiSlotItem::SetLockView(int32_t level) {
    Show(_unlocksOnLevel, level > 0);
    Show(_unlocksOnImage, level > 0);
    _unlocksOnImage->SetSprite(_price->CurrencyType == MoneyType::MoneyTypeIngame ? _silverSprite : _goldSprite);
    if (_unlocksOnLevelText) _unlocksOnLevelText->SetText(level > 0 ? Format("{}", level) : String(""));
}

void UiSlotItem::SetStateBoatSlot(const Ref<SubmarineItem>& item) {
    // A countdown left over from the previous refresh would go on writing its own time and
    // switching the button beside the new one.
    _transfer.Stop();
    _look.Show(*_ruzivevedoModule->GetSubmarineDef(item->ItemId), *_spritesDatabase, *_localization);
    if (_LvlText) _LvlText->SetText(Format("{}", _ruzivevedoModule->SubmarineLevel(item)));
    if (_fatigueText) {
        float bonus = _ruzivevedoModule->GetRewardCoeff(item) - 1;
        // A coefficient of 1.25 gives a bonus of 0.25 and the text +25%; 0.8 gives -20%. Rounding
        // comes before the cast because 0.8 - 1 may land just above -0.2 in floating point, and
        // plain truncation would then show -19%.
        _fatigueText->SetText(Format("{:+}%", static_cast<int>(std::nearbyint(bonus * 100))));
        _fatigueText->SetColour(bonus < 1 ? _fatigueColor : _defoultColor);
    }
    if (Owner().IsActiveInHierarchy()) _transfer = StartRoutine(TransferWait(item->TransferTime));
}

int64_t UiSlotItem::TimeNowTicks() const { return _sharedTime->Now().Ticks(); }

engine::Routine UiSlotItem::TransferWait(int64_t until) {
    // The end is an absolute time in ticks of the shared clock. For 0 or a moment already past,
    // the loop is skipped, and the block goes and the button works again at once.
    while (until > 0 && until > TimeNowTicks()) {
        Show(_transferBlock, true);
        _slotBtn->SetInteractable(false);
        _transferTimeText->SetText(Format("{}: {}", _localization->Get("TheRemainingTime"),
                                          FormatTime::Clock(TimeSpan(until - TimeNowTicks()))));
        co_await engine::Seconds(1);
    }
    Show(_transferBlock, false);
    _slotBtn->SetInteractable(true);
}

} // namespace Keldrath
