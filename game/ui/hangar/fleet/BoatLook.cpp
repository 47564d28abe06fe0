#include "game/ui/hangar/fleet/BoatLook.h"

namespace Keldrath {

DATA(BoatLook, FIELD(title), FIELD(className), FIELD(boat), FIELD(country), FIELD(flag), FIELD(classIcon),
     FIELD(flagSprites))

String BoatLook::ClassSprite(const SubmarineDef& def) {
    return String(def.SubClass != RuzivevedOubClass::None ? EnumText(def.SubClass) : EnumText(def.BoatType));
}

void BoatLook::Show(const SubmarineDef& def, SpritesDatabase& sprites, const ILocalization& texts) const {
    if (title) title->SetText(texts.Get("Ships/" + def.Id));
    if (className) className->SetText(texts.Get(String(EnumText(def.BoatType))));
    if (boat) boat->SetSprite(sprites.GetSprite(def.Icon + "_full"));
    if (country) country->SetSprite(sprites.GetSprite(def.Country));
    if (flag) flag->SetSprite(SpriteOf(flagSprites, def.Faction));
    if (classIcon) classIcon->SetSprite(sprites.GetSprite(ClassSprite(def)));
}

} // namespace Keldrath
