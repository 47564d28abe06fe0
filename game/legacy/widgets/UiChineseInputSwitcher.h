// Shows one of two input fields: another one for languages with Asian scripts.
#pragma once

#include "base/Container.h"
#include "engine/ui/widgets/InputField.h"
#include "game/services/texts/LocalizationData.h"

namespace Keldrath {

class UiChineseInputSwitcher : public engine::Behaviour {
protected:
    void OnCreated() override;

private:
    void Apply();

    Ref<engine::InputField> _defaultInput, _asianInput;
    Service<LocalizationData> _localization;
};

} // namespace Keldrath
