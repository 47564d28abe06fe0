// What every card, row and pop-up says about a boat: name, picture, country, faction, class.
#pragma once

#include "engine/ui/widgets/Image.h"
#include "engine/ui/widgets/Text.h"
#include "game/kit/widgets/SpritesDatabase.h"
#include "game/kit/widgets/SubmarineSprites.h"
#include "game/services/texts/ILocalization.h"
#include "sharedlogic/tables/FleetDefs.h"

namespace Keldrath {

struct BoatLook {
    Ref<engine::Text> title, className;
    Ref<engine::Image> boat, country, flag, classIcon;
    List<SubmarineFactionSprites> flagSprites;

    void Show(const SubmarineDef& def, SpritesDatabase& sprites, const ILocalization& texts) const;
    static String Name(const SubmarineDef& def, const ILocalization& texts);
    static String Picture(const SubmarineDef& def);     // from the side
    static String ClassSprite(const SubmarineDef& def); // of the sub-class, else of the type
    static String ClassAndTier(const SubmarineDef& def, const ILocalization& texts, const char* tierKey = "Tier");
    static void ExplainClass(const SubmarineDef& def, const ILocalization& texts); // in a message box
};

} // namespace Keldrath
