// The dialog behind the crown at the player panel: what premium time brings, how long it lasts, and the way to more.
#pragma once

#include "engine/ui/widgets/Button.h"
#include "engine/ui/widgets/Text.h"
#include "game/kit/framework/UiSubmarineDialogBase.h"

namespace Keldrath {

class UiPremiumDescriptionScreen : public UiSubmarineDialogBase {
public:
    void SetData(float expKoeff, float moneyKoeff, float ptsKoeff, const String& days); // once
    void OnGoShop();

private:
    Ref<engine::Text> _daysValue, _expValue, _moneyValue, _ptsValue;
    Ref<engine::Button> _buyButton, _okButton;
};

} // namespace Keldrath
