#include "game/ui/hangar/fleet/BoatLook.h"

#include "game/kit/framework/MessageBoxScreen.h"

namespace Keldrath {

DATA(BoatLook, FIELD(title), FIELD(className), FIELD(boat), FIELD(country), FIELD(flag), FIELD(classIcon),
     FIELD(flagSprites))

String BoatLook::ClassSprite(const SubmarineDef& def) {
    return String(def.SubClass != RuzivevedOubClass::None ? EnumText(def.SubClass) : EnumText(def.BoatType));
}

String BoatLook::ClassAndTier(const SubmarineDef& def, const ILocalization& texts, const char* tierKey) {
    String type = texts.Get(String(EnumText(def.BoatType)));
    return def.Tier > 0 ? Format("{} · {}", type, texts.Get(Format("{}{}", tierKey, def.Tier))) : type;
}

void BoatLook::ExplainClass(const SubmarineDef& def, const ILocalization& texts) {
    if (def.SubClass == RuzivevedOubClass::None && def.BoatType == SubmarineType::None) return;
    MessageBoxScreen::Show({.Caption = texts.Get(ClassSprite(def) + "StoreHintHeader"),
                            .Description = texts.Get(ClassSprite(def) + "StoreHintDescription"),
                            .ButtonALabel = texts.Get("OK")});
}

void BoatLook::Show(const SubmarineDef& def, SpritesDatabase& sprites, const ILocalization& texts) const {
    if (title) title->SetText(texts.Get("Ships/" + def.Id));
    if (className) className->SetText(ClassAndTier(def, texts, "RomanNumeral"));
    bool isKnown = !def.Icon.IsNullOrEmpty(); // a boat of a later version has no pictures
    if (boat) boat->SetSprite(sprites.GetSprite(isKnown ? def.Icon + "_full" : String("icon_boats")));
    if (country && isKnown) country->SetSprite(sprites.GetSprite(def.Country));
    if (flag) flag->SetSprite(SpriteOf(flagSprites, def.Faction));
    if (classIcon) classIcon->SetSprite(sprites.GetSprite(ClassSprite(def)));
}

} // namespace Keldrath
