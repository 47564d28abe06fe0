#include "game/ui/hangar/panels/UiPerkItem.h"

#include "game/kit/framework/MessageBoxScreen.h"

#include <cmath>

namespace Keldrath {

COMPONENT(UiPerkItem, FIELD(_icon), FIELD(_descriptionText), HANDLER(OnClick))

void UiPerkItem::SetData(const PerkDefShort& perk) {
    _perkId = perk.Id;
    std::string lines;
    for (auto [value, stat] : {std::pair(perk.Value1, perk.Stat1), std::pair(perk.Value2, perk.Stat2)})
        if (value > 1)
            lines += fmt::format("{}+{}% {}", lines.empty() ? "" : ",",
                                 static_cast<int>(std::nearbyint((value - 1) * 100)), _localization->Get(stat));
    _description = String(lines);
    if (_descriptionText) _descriptionText->SetText(_description);
    if (_icon) _icon->SetSprite(_spritesDatabase->GetSprite(_perkId));
}

void UiPerkItem::OnClick() {
    if (OnPressed.HasSubscribers()) return OnPressed(*this);
    MessageBoxScreen::Show({.Caption = _localization->Get(_perkId),
                            .Description = _description,
                            .ButtonALabel = _localization->Get("OK")});
}

} // namespace Keldrath
