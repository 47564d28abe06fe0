#include "game/ui/hangar/fleet/UiUltItem.h"

#include "game/kit/framework/MessageBoxScreen.h"

namespace Keldrath {

COMPONENT(UiUltItem, FIELD(_ultIcon), HANDLER(OnClick))

void UiUltItem::SetUltInfo(const SubmarineDef& def) {
    _ability = BoatAbility::Of(def);
    if (!_ultIcon) return;
    bool hasAbility = _ability.icon != "";
    _ultIcon->Owner().SetActive(hasAbility);
    if (hasAbility) _ultIcon->SetSprite(_spritesDatabase->GetSprite(_ability.icon));
}

void UiUltItem::OnClick() {
    if (_ability.title == "" || _ability.description == "") return;
    MessageBoxScreen::Show({.Caption = _ability.title,
                            .Description = _ability.description,
                            .ButtonALabel = ContainerHolder::Get().Resolve<ILocalization>()->Get("OK")});
}

} // namespace Keldrath
