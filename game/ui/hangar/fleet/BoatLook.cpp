/*
 * Turns a boat's definition into the texts and sprite names that cards share. The static functions
 * can be used alone; Show applies them to whichever widgets the owner has set and skips the
 * others.
 */
#include "game/ui/hangar/fleet/BoatLook.h"

#include "game/kit/framework/MessageBoxScreen.h"

namespace Keldrath {

DATA(BoatLook, FIELD(title), FIELD(className), FIELD(boat), FIELD(country), FIELD(flag), FIELD(classIcon),
     FIELD(flagSprites))

String BoatLook::ClassSprite(const SubmarineDef& def) {
    // The sub-class wins where there is one. ExplainClass builds its text keys from the same name.
    return String(def.SubClass != RuzivevedOubClass::None ? EnumText(def.SubClass) : EnumText(def.BoatType));
}

// The text names the main type even when the picture shows a sub-class. The tier is appended to
// the key, so tier 3 with "RomanNumeral" looks up "RomanNumeral3"; tier 0 leaves the type alone.
String BoatLook::ClassAndTier(const SubmarineDef& def, const ILocalization& texts, const char* tierKey) {
    String type = texts.Get(String(EnumText(def.BoatType)));
    return def.Tier > 0 ? Format("{} · {}", type, texts.Get(Format("{}{}", tierKey, def.Tier))) : type;
}

// A boat of a later version has neither name nor pictures.
String BoatLook::Name(const SubmarineDef& def, const ILocalization& texts) {
    return texts.Get(def.Icon.IsNullOrEmpty() ? String("NoneStoreHintHeader") : "Ships/" + def.Id);
}
String BoatLook::Picture(const SubmarineDef& def) {
    return def.Icon.IsNullOrEmpty() ? String("icon_boats") : def.Icon + "_full";
}

void BoatLook::ExplainClass(const SubmarineDef& def, const ILocalization& texts) {
    // With neither class nor type there is nothing to explain, and no box opens.
    if (def.SubClass == RuzivevedOubClass::None && def.BoatType == SubmarineType::None) return;
    MessageBoxScreen::Show({.Caption = texts.Get(ClassSprite(def) + "StoreHintHeader"),
                            .Description = texts.Get(ClassSprite(def) + "StoreHintDescription"),
                            .ButtonALabel = texts.Get("OK")});
}

void BoatLook::Show(const SubmarineDef& def, SpritesDatabase& sprites, const ILocalization& texts) const {
    if (title) title->SetText(Name(def, texts));
    if (className) className->SetText(ClassAndTier(def, texts, "RomanNumeral"));
    if (boat) boat->SetSprite(sprites.GetSprite(Picture(def)));
    if (country && !def.Country.IsNullOrEmpty()) country->SetSprite(sprites.GetSprite(def.Country));
    if (flag) flag->SetSprite(SpriteOf(flagSprites, def.Faction));
    if (classIcon) classIcon->SetSprite(sprites.GetSprite(ClassSprite(def)));
}

} // namespace Keldrath
