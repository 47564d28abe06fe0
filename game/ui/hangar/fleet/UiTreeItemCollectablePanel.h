// How much of a price the player already has. It keeps what its template shows until it is given a price.
#pragma once

#include "game/ui/hangar/fleet/MoneyProgress.h"
#include "sharedlogic/tables/EconomyDefs.h"

namespace Keldrath {

class UiTreeItemCollectablePanel : public MoneyProgress {
public:
    void SetCollectDef(const PriceDef& price);

protected:
    void SetTexts(int held, int goal) override;

private:
    Ref<engine::Text> _textField;
    String _separator = "";
};

} // namespace Keldrath
