// Describes the selected module, torpedo, emblem, paint or decal. An emblem shows on the boat in the dock at once.
#pragma once

#include "game/services/texts/ILocalization.h"
#include "game/ui/hangar/equipment/UiConsumableItem.h"
#include "sharedlogic/modules/CustomizationModule.h"
#include "sharedlogic/tables/Definitions.h"
#include "sharedlogic/tables/PseudoDefinitions.h"

// Declares the panel that describes one selected item. A caller either passes an item to
// SetInfoModule or uses ClearInfoModule and SetNoDescription when there is none; the private
// methods build the texts and hand them to Show. The widgets are filled in the template, the
// tables and texts come from services.
class ColorMap;

namespace Keldrath {

class UiModuleInfoPanel : public engine::Behaviour {
public:
    // The last three arguments matter only for paints and decals; modules, torpedoes and emblems
    // ignore them.
    void SetInfoModule(const UiConsumableItem& item, const Ref<ColorMap>& colorMap = {},
                       const Ref<engine::Image>& iconShadow = {}, const String& choosedCustType = "");
    void ClearInfoModule();
    void SetNoDescription(const UiConsumableItem& item);
    void SetStars(int count);
    void SetBack(SubmarineFaction faction);

protected:
    void OnDisabled() override;

private:
    void SetCustomizationInfo(const UiConsumableItem& item, const Ref<ColorMap>& colorMap,
                              const Ref<engine::Image>& iconShadow, const String& choosedCustType);
    String TorpedoText(const ProjectileDef& torpedo) const;
    // The second argument is a localization key, which is looked up and filled in one step.
    String ModuleText(const ConsumableModuleDef& module, const String& format) const;
    void Show(const String& name, const String& description, const UiConsumableItem& item, int stars,
              Colour iconColour);

    Ref<engine::Text> _descriptionText, _nameText, _noText, _amountText;
    Ref<engine::Image> _image, _tierImage, _backImage;
    // Indexed by the number of the faction, so the order must match the enum.
    List<Ref<engine::Sprite>> _backStateImage; // none, East, West
    List<Colour> _colors;                      // by rarity
    Service<Definitions> _definitions;
    Service<PseudoDefinitions> _pseudoDefinitions;
    Service<SpritesDatabase> _spritesDatabase;
    Service<ILocalization> _localization;
    Service<CustomizationModule> _customizationModule;
};

} // namespace Keldrath
