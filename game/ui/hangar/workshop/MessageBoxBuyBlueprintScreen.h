// The message box that sells what is missing: blueprints in the workshop, paint on the paint screen. Its button B
// carries the price.
#pragma once

#include "game/kit/framework/MessageBoxScreen.h"
#include "game/kit/widgets/UIColorButtonPrice.h"

namespace Keldrath {

struct MessageBoxBuyBlueprintDef : MessageBoxDef {
    String Description2 = "Description2";
    Ref<PriceDef> Price = New<PriceDef>();
    String Prefab = "MessageBoxBuyBlueprintScreen";
};

class MessageBoxBuyBlueprintView : public MessageBoxView {
public:
    void SetDescription2(const String& text) { _descriptionTMP2->SetText(text); }
    void SetPriceButton(const Ref<PriceDef>& price); // red for who cannot pay
    using MessageBoxView::SetIcon;
    void SetIcon(const Ref<engine::Sprite>& sample); // none: the picture of a blueprint
    void SetAmount(int amount) { _amountTxt->SetText(Format("{}", amount)); }
    void SetIconColor(Colour colour) { _colorImg->SetColour(colour); }

private:
    Ref<engine::Text> _descriptionTMP2, _amountTxt;
    Ref<UIColorButtonPrice> _buttonPrice;
    Ref<engine::Image> _bpImg, _colorImg;
};

class MessageBoxBuyBlueprintScreen : public MessageBoxScreen {
public:
    static Ref<MessageBoxBuyBlueprintScreen> Show(const MessageBoxBuyBlueprintDef& def,
                                                  const Ref<engine::Sprite>& colorIcon);
    static void ShowNotEnoughSilver(); // which only the shop sells

    void Setup(const MessageBoxBuyBlueprintDef& def, const Ref<engine::Sprite>& colorIcon);
    void SetAmount(int amount) { _view->SetAmount(amount); }
    void SetIconColor(Colour colour) { _view->SetIconColor(colour); }

protected:
    void CreateContext() override { _viewModel = _view = Find<MessageBoxBuyBlueprintView>(); }

private:
    Ref<MessageBoxBuyBlueprintView> _view;
};

} // namespace Keldrath
