// The dialog that offers the perks drawn for a boat's new level. One of them stays.
#pragma once

#include "game/kit/framework/Gui.h"
#include "game/ui/hangar/panels/UiPerkItem.h"
#include "sharedlogic/modules/PerksModule.h"
#include "sharedlogic/modules/RuzivevedoModule.h"
#include "sharedlogic/tables/Definitions.h"

namespace Keldrath {

class UiChoosePerkPanel : public engine::Behaviour {
public:
    void SetData(int32_t serialId, const List<String>& grantedPerks);
    void OnPerkItemChoosed(UiPerkItem& item);

private:
    Ref<engine::Text> _titleText, _descriptionText, _levelText;
    Ref<engine::Object> _perksTransform, _capture;
    Ref<UiPerkItem> _perkItemPrefab;
    Service<Definitions> _definitions;
    Service<RuzivevedoModule> _ruzivevedoModule;
    Service<TavrinLib::UI::Gui> _gui;
    Service<ILocalization> _localization;
    int32_t _serialId = 0;
};

} // namespace Keldrath
