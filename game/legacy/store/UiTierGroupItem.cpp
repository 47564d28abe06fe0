/*
 * Writes a column's heading from the localized texts: "StoreBase" for tier 0, and "StoreTier" with
 * the number for others.
 */
#include "game/legacy/store/UiTierGroupItem.h"

namespace Keldrath {

COMPONENT(UiTierGroupItem, FIELD(_tierNumber), FIELD(_premiumBlock), FIELD(_baseBlock), FIELD(_bkgPanel))

void UiTierGroupItem::SetTier(int32_t tier) {
    _tierNumber->SetText(tier == 0 ? _localiztion->Get("StoreBase")
                                   : _localiztion->Format("StoreTier", {Format("{}", tier)}));
}

} // namespace Keldrath
