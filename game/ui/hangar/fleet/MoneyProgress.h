// How much of one currency the player has gathered towards a goal, as a bar. It follows his purse.
#pragma once

#include "base/Container.h"
#include "engine/ui/widgets/Image.h"
#include "engine/ui/widgets/Text.h"
#include "sharedlogic/modules/MoneyModule.h"

namespace Keldrath {

class MoneyProgress : public engine::Behaviour {
protected:
    void OnEnabled() override { ShowProgress(); }
    void OnDestroyed() override;

    void Follow(MoneyType currency, int goal);
    virtual void SetTexts(int held, int goal) = 0;

    Ref<engine::Image> _filler;

private:
    void ShowProgress();

    Service<MoneyModule> _moneyModule;
    MoneyType _currency = MoneyType::MoneyTypeIngame;
    int _goal = 0; // 0: none yet
};

} // namespace Keldrath
