/*
 * Empties the list, then adds an item for each price in the order given; a price for which AddItem
 * returns nothing is skipped.
 */
#include "game/kit/widgets/UiPriceList.h"

namespace Keldrath {

COMPONENT(UiPriceList, FIELD(_list))

void UiPriceList::SetData(const std::vector<Ref<PriceDef>>& prices) {
    _list->RemoveAllItems(true);
    for (const Ref<PriceDef>& price : prices)
        if (Ref<UIPriceItem> item = _list->AddItem<UIPriceItem>(Format("{}", price.Identity()))) item->SetDef(price);
}

} // namespace Keldrath
