#include "game/ui/hangar/workshop/MessageBoxBuyBlueprintScreen.h"

#include "game/ui/shop/UiPremiumShopMenu.h"
#include "sharedlogic/modules/MoneyModule.h"

namespace Keldrath {

COMPONENT(MessageBoxBuyBlueprintScreen, BASE(MessageBoxScreen))
COMPONENT(MessageBoxBuyBlueprintView, BASE(MessageBoxView), FIELD(_descriptionTMP2), FIELD(_buttonPrice), FIELD(_bpImg),
          FIELD(_colorImg), FIELD(_amountTxt))

void MessageBoxBuyBlueprintView::SetPriceButton(const Ref<PriceDef>& price) {
    _buttonPrice->SetPrice(price);
    _buttonPrice->SetColorButton(Service<MoneyModule>()->EnoughMoney(price) ? ButtonColor::Green : ButtonColor::Red);
}

void MessageBoxBuyBlueprintView::SetIcon(const Ref<engine::Sprite>& sample) {
    _colorImg->SetSprite(sample);
    _colorImg->Owner().SetActive(!!sample);
    _bpImg->Owner().SetActive(!sample);
}

Ref<MessageBoxBuyBlueprintScreen> MessageBoxBuyBlueprintScreen::Show(const MessageBoxBuyBlueprintDef& def,
                                                                     const Ref<engine::Sprite>& colorIcon) {
    String prefab = def.Prefab.IsNullOrEmpty() ? String("MessageBoxBuyBlueprintScreen") : def.Prefab;
    auto box = Service<TavrinLib::UI::Gui>()->Show<MessageBoxBuyBlueprintScreen>(prefab, GuiScreenType::Dialog);
    if (box)
        box->Setup(def, colorIcon);
    else
        Log::Error("Screen is null!!!");
    return box;
}

void MessageBoxBuyBlueprintScreen::Setup(const MessageBoxBuyBlueprintDef& def, const Ref<engine::Sprite>& colorIcon) {
    MessageBoxScreen::Setup(def);
    _view->SetDescription2(def.Description2);
    _view->SetPriceButton(def.Price);
    _view->SetIcon(colorIcon);
}

void MessageBoxBuyBlueprintScreen::ShowNotEnoughSilver() {
    Service<ILocalization> texts;
    MessageBoxScreen::Show({.Caption = texts->Get("UpgradeNoMoney"),
                            .Description = texts->Get("UpgradeNoMoneyDescription"),
                            .ButtonALabel = texts->Get("CANCEL"),
                            .ButtonBLabel = texts->Get("BuyMoney"),
                            .ButtonBAction = [] { UiPremiumShopMenu::Open(ShopTab::SoftMoney); },
                            .Prefab = "MessageBoxScreenOffer"});
}

} // namespace Keldrath
