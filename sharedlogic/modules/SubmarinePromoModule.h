// The one bonus that this game's promotion codes have: hard currency.
#pragma once

#include "sharedlogic/modules/PromoModule.h"

class MoneyModule;

class SubmarinePromoModule : public PromoModule {
protected:
    void GivePromoBonusToPlayer(const String& function, const String& parameter) override;

private:
    Service<MoneyModule> _moneyModule;
};
