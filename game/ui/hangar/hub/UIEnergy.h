// One kind of energy: how much there is, when the next point comes, and the sale of a full tank. On a mode's page it
// owns the play button: with an empty tank that is grey and leads to the sale.
#pragma once

#include "base/Container.h"
#include "engine/ui/widgets/Button.h"
#include "engine/ui/widgets/Greyscale.h"
#include "engine/ui/widgets/Text.h"
#include "game/services/gameserver/SharedTime.h"
#include "game/services/texts/ILocalization.h"
#include "sharedlogic/modules/EnergyModule.h"
#include "sharedlogic/modules/MoneyModule.h"

namespace Keldrath {

class UIEnergy : public engine::Behaviour {
protected:
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;

private:
    void Read();
    void Draw();
    engine::Routine Countdown();
    void LetPlay(bool isOn);
    void OnRestoreClick();
    void RestoreFullEnergy();

    Ref<engine::Text> _countText, _timeText;
    Ref<engine::Button> _restoreButton;
    Ref<engine::Object> _timeIcon, _timePanel;
    Ref<engine::Greyscale> _playButton; // optional
    Colour defaultColor, changeColor;
    EnergyType _energyType = EnergyType::EnergyTypeStandard;
    Service<EnergyModule> _energyModule;
    Service<MoneyModule> _moneyModule;
    Service<ILocalization> _localization;
    Service<SharedTime> _sharedTime;
    int currEnergy = 0, maxEnergy = 0, _secondsLeft = 0;
    engine::Running _countdown;
};

} // namespace Keldrath
