// Several prices side by side, such as what an upgrade costs.
#pragma once

#include "game/kit/widgets/ContentList.h"
#include "game/kit/widgets/UIPriceItem.h"

namespace Keldrath {

class UiPriceList : public engine::Behaviour {
public:
    void SetData(const std::vector<Ref<PriceDef>>& prices);
    void SetData(const List<Ref<PriceDef>>& prices) { SetData(prices.Std()); }

private:
    Ref<ContentList> _list; // of UIPriceItem
};

} // namespace Keldrath
