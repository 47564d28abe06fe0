// Shows one of two labels: another one for languages with Asian scripts.
#pragma once

#include "base/Container.h"
#include "engine/ui/widgets/Text.h"
#include "game/services/texts/LocalizationData.h"

namespace Keldrath {

class UiChineseTextSwitcher : public engine::Behaviour {
protected:
    void OnCreated() override;

private:
    void Apply();

    Ref<engine::Text> _defaultText, _chinese;
    Service<LocalizationData> _localization;
};

} // namespace Keldrath
