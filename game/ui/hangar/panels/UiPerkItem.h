// One perk with its picture and what it adds. A press explains it, or, in the dialog that offers some, chooses it.
#pragma once

#include "base/Container.h"
#include "engine/core/Behaviour.h"
#include "engine/ui/widgets/Image.h"
#include "engine/ui/widgets/Text.h"
#include "game/kit/widgets/SpritesDatabase.h"
#include "game/services/texts/ILocalization.h"
#include "sharedlogic/tables/FleetDefs.h"

namespace Keldrath {

class UiPerkItem : public engine::Behaviour {
public:
    Event<UiPerkItem&> OnPressed; // with a listener the press explains nothing
    const String& PerkId() const { return _perkId; }
    void SetData(const PerkDefShort& perk);
    void OnClick();

private:
    Ref<engine::Image> _icon;
    Ref<engine::Text> _descriptionText;
    Service<ILocalization> _localization;
    Service<SpritesDatabase> _spritesDatabase;
    String _perkId = "", _description = "";
};

} // namespace Keldrath
