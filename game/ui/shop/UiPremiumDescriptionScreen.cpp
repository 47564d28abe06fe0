/*
 * Fills the dialog with ready values and connects its two buttons, one to close it and one to lead
 * on to the shop.
 */
#include "game/ui/shop/UiPremiumDescriptionScreen.h"

#include "game/ui/shop/UiPremiumShopMenu.h"

namespace Keldrath {

COMPONENT(UiPremiumDescriptionScreen, BASE(UiSubmarineDialogBase), FIELD(_daysValue), FIELD(_expValue),
          FIELD(_moneyValue), FIELD(_ptsValue), FIELD(_buyButton), FIELD(_okButton))

void UiPremiumDescriptionScreen::SetData(float expKoeff, float moneyKoeff, float ptsKoeff, const String& days) {
    // The factors are shown as they come, so 1.5 reads "X1.5".
    _expValue->SetText(Format("X{}", expKoeff));
    _moneyValue->SetText(Format("X{}", moneyKoeff));
    _ptsValue->SetText(Format("X{}", ptsKoeff));
    _daysValue->SetText(days);
    _buyButton->OnClick.Subscribe(this, &UiPremiumDescriptionScreen::OnGoShop);
    _okButton->OnClick.Subscribe(this, [this] { HideAnim(); });
}

void UiPremiumDescriptionScreen::OnGoShop() {
    // The dialog is sent away first, then the shop opens at its premium tab.
    HideAnim();
    UiPremiumShopMenu::Open(ShopTab::PremiumSub);
}

} // namespace Keldrath
