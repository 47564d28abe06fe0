// Says that the active boat has earned its captain a medal, and leads to his profile.
#pragma once

#include "engine/ui/widgets/Image.h"
#include "engine/ui/widgets/Text.h"
#include "game/kit/framework/UiSubmarineDialogBase.h"
#include "game/kit/widgets/SpritesDatabase.h"
#include "game/services/texts/ILocalization.h"
#include "sharedlogic/modules/RuzivevedoModule.h"

namespace Keldrath {

class UiUnlockedPopup : public UiSubmarineDialogBase {
public:
    void SetData(const String& defId, std::function<void()> onClose);
    void OnProfile();

private:
    Ref<engine::Text> _titleText, _descriptionText;
    Ref<engine::Image> _medalIcon;
    Service<SpritesDatabase> _spritesDatabase;
    Service<ILocalization> _localization;
    Service<RuzivevedoModule> _ruzivevedoModule;
};

} // namespace Keldrath
