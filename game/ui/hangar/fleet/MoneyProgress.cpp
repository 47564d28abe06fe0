/*
 * Keeps a bar and its texts in step with one currency, from Follow until the object is destroyed.
 */
#include "game/ui/hangar/fleet/MoneyProgress.h"

namespace Keldrath {

void MoneyProgress::Follow(MoneyType currency, int goal) {
    _currency = currency;
    _goal = goal;
    ShowProgress();
    // Unsubscribing first lets Follow be called again without a second handler.
    _moneyModule->OnChangeAmount.Unsubscribe(this);
    _moneyModule->OnChangeAmount.Subscribe(this, [this](MoneyType changed, int32_t) {
        if (changed == _currency) ShowProgress();
    });
}
void MoneyProgress::OnDestroyed() {
    if (_moneyModule) _moneyModule->OnChangeAmount.Unsubscribe(this);
}

void MoneyProgress::ShowProgress() {
    if (!_goal) return;
    int held = _moneyModule->GetAmount(_currency);
    SetTexts(held, _goal);
    // The bar stops at full: 250 of 200 fills 1.
    if (_filler) _filler->SetFill(std::min(static_cast<float>(held) / static_cast<float>(_goal), 1.f));
}

} // namespace Keldrath
