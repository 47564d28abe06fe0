// Applies the bonus of a promotion code that the game server has accepted. Keeps nothing: who used which code is the
// server's to know. SubmarinePromoModule knows the bonuses and answers for this class too.
#pragma once

#include "sharedlogic/engine/SharedLogicModule.h"
#include "sharedlogic/layouts/RewardRecords.h"

// Only the game server has one: it knows which codes it has accepted for whom.
class IPromoValidator : public Referable {
public:
    virtual ~IPromoValidator() = default;
    virtual bool Validate(const String& promocode, const String& function, const String& parameter,
                          const Guid& playerId) = 0;
};

class PromoModule : public SharedLogicModule<PromoModuleState> {
public:
    void UsePromo(String promocode, String function, String parameter);

protected:
    virtual void GivePromoBonusToPlayer(const String&, const String&) {}

private:
    Service<IPromoValidator> _promoValidator;
};
