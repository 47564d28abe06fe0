// Says that a new boat can be bought, and leads to the tech tree.
#pragma once

#include "game/kit/framework/UiSubmarineDialogBase.h"
#include "game/ui/hangar/fleet/BoatLook.h"
#include "sharedlogic/modules/BasesModule.h"
#include "sharedlogic/tables/Definitions.h"

namespace Keldrath {

class UiUnlockedSubmarinePopup : public UiSubmarineDialogBase {
public:
    void SetData(const String& defId, std::function<void()> onClose, bool isPremium);
    void OnGoShop();

private:
    Ref<engine::Text> _titleText;
    BoatLook _subItem;
    Service<Definitions> _definitions;
    Service<SpritesDatabase> _spritesDatabase;
    Service<ILocalization> _localization;
};

} // namespace Keldrath
