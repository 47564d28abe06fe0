// The header that names a boat wherever screens describe one: picture, name, level, class, colours of its faction, and
// a mark for the daily bonus.
#pragma once

#include "base/Container.h"
#include "engine/core/Behaviour.h"
#include "engine/ui/widgets/Image.h"
#include "engine/ui/widgets/Text.h"
#include "game/kit/widgets/SpritesDatabase.h"
#include "game/services/texts/ILocalization.h"
#include "sharedlogic/modules/RuzivevedoModule.h"
#include "sharedlogic/tables/Definitions.h"

namespace Keldrath {

class UiBoatMainBase : public engine::Behaviour {
public:
    virtual void Init() { isInit = true; }
    virtual void ShowMainDefaultBoat(const String& itemId); // one that the player does not own
    virtual void ShowMainStatsBoat(const Ref<SubmarineItem>& item);

protected:
    void SetMainInfo(const SubmarineDef& def);
    static void SetText(const Ref<engine::Text>& text, const String& value) {
        if (text) text->SetText(value);
    }

    Ref<engine::Image> _boatImage, _boatTypeImage, _boatLevelImage, _bonusImage, _boatTitlePanel;
    Ref<engine::Text> _boatName, _boatLevel, _boatTypeText;
    Ref<engine::Sprite> _noSprite, _hasSprite, _redSprite, _blueSprite; // of the bonus mark; of the title by faction
    Colour _premiumColor, _blueColor, _redColor;

    Service<SpritesDatabase> _spritesDatabase;
    Service<Definitions> _definitions;
    Service<RuzivevedoModule> _ruzivevedoModule;
    Service<ILocalization> _localization;

    bool isInit = false;
    Ref<SubmarineDef> def;
};

} // namespace Keldrath
