/*
 * Fills text rows and images with a boat's figures through a chain of classes whose overrides call
 * their parent first. That call sets def, and for an owned boat also stats, which the later steps
 * read, so the order must stay. A design shows the plain values of its SubmarineDef; an owned boat
 * shows its stats, in which the weapon entries are factors to multiply by the turret's firepower.
 * Rows may be left unset, as SetText skips a null one. UiBoatInfoUpgrade then rewrites single rows
 * to show what an upgrade gains.
 */
#include "game/ui/hangar/panels/UiBoatInfo.h"

#include "game/core/Utilities.h"
#include "game/kit/widgets/ValueLocalization.h"
#include "game/ui/hangar/fleet/BoatAbility.h"
#include "sharedlogic/modules/ConsumableModule.h"

#include <cmath>

namespace Keldrath {

COMPONENT(UiBoatInfoBase, FIELD(_healthText), FIELD(_speedText), FIELD(_dpsMainDamageText), FIELD(_dpsMainSpeedText),
          FIELD(_dpsMainRangeText), FIELD(_dpsSecondDamageText), FIELD(_dpsSecondarySpeedText),
          FIELD(_dpsSecondaryRangeText))
COMPONENT(UiBoatInfoModules, BASE(UiBoatInfoBase), FIELD(_verticalSpeedText), FIELD(_turnSpeedText))
COMPONENT(UiBoatInfoSelect, BASE(UiBoatInfoModules), FIELD(_classBoatText), FIELD(_fractionImage), FIELD(_flagImage),
          FIELD(fractionIconSprites), FIELD(fractionFlagSprites))
COMPONENT(UiBoatInfoFull, BASE(UiBoatInfoSelect), FIELD(_descriptionBoatText), FIELD(_boatLengthText),
          FIELD(_boatCrewText), FIELD(_boatMassText), FIELD(_boatYearText), FIELD(_ultTitle), FIELD(_ultDesc),
          FIELD(_ultIcon), FIELD(_typeTitle), FIELD(_typeDesc), FIELD(_typeIcon))
COMPONENT(UiBoatInfoUpgrade, BASE(UiBoatInfoModules), FIELD(_mainWeaponText), FIELD(_secondWeaponText),
          FIELD(_reloadSpeedText), FIELD(_sonarRadiusText), FIELD(_mainWeaponPanel), FIELD(_secondWeaponPanel),
          FIELD(_healthPanel), FIELD(_speedPanel), FIELD(defaultColor), FIELD(changeColor))

// ---- health, speed, weapons

String UiBoatInfoBase::TurretWeapon(size_t place) const {
    // Needs def to be set. A ship that the definitions do not know counts as having no turret
    // weapons, so no place is filled.
    Ref<ShipDef> ship = definitions->GetShipDef(def->Id.View());
    std::vector<String> weapons = ship ? ship->TurretWeaponIds() : std::vector<String>();
    return place < weapons.size() ? weapons[place] : String("");
}
int UiBoatInfoBase::Firepower(size_t place) const {
    return Utilities::CalculateShipFirepowerForItem(TurretWeapon(place));
}

// The rows of a weapon that the boat lacks stay blank.
void UiBoatInfoBase::SetDamageInfo(float mainFactor, float secondFactor) {
    // Pairs each weapon's three rows with its factor, so one loop serves both; the index in the
    // array is also the turret place, 0 for main and 1 for second.
    struct Rows {
        const Ref<engine::Text>&damage, &speed, &range;
        float factor;
    };
    const Rows weapons[] = {{_dpsMainDamageText, _dpsMainSpeedText, _dpsMainRangeText, mainFactor},
                            {_dpsSecondDamageText, _dpsSecondarySpeedText, _dpsSecondaryRangeText, secondFactor}};
    for (size_t place = 0; place < std::size(weapons); place++) {
        const Rows& rows = weapons[place];
        String id = TurretWeapon(place);
        // Blanks are written rather than skipped, because the component is reused and the previous
        // boat's figures would otherwise stay. The value is worked out even when it is then
        // dropped.
        auto write = [&](const Ref<engine::Text>& text, const String& value) {
            SetText(text, id == "" ? String("") : value);
        };
        // Only damage is scaled: firepower 50 with a factor of 1.2 shows 60. Speed and range
        // depend on the weapon alone, so a design and an owned boat with the same weapon show the
        // same.
        write(rows.damage, Number(static_cast<double>(Firepower(place)) * rows.factor));
        write(rows.speed, Number(Utilities::CalculateShipSpeedForItem(id)));
        write(rows.range, Number(Utilities::CalculateShipFirerangeForItem(id) * 2));
    }
}

void UiBoatInfoBase::ShowDefaultInfoBoat(const String& itemId) {
    // Must come before SetDamageInfo, which finds the weapons through def. The factors of 1 then
    // leave the firepower unscaled.
    def = _ruzivevedoModule->GetSubmarineDef(itemId);
    SetDamageInfo(1, 1);
    SetText(_healthText, Number(static_cast<double>(def->Health)));
    SetText(_speedText, Number(static_cast<double>(def->Speed)));
}
void UiBoatInfoBase::ShowStatsInfoBoat(const Ref<SubmarineItem>& item) {
    def = _ruzivevedoModule->GetSubmarineDef(item->ItemId);
    stats = _ruzivevedoModule->GetStats(item);
    // These two are multipliers, unlike stats.Health and stats.Speed below, which are shown as
    // they are.
    SetDamageInfo(stats.MainWeapon, stats.SecondWeapon);
    SetText(_healthText, Number(static_cast<double>(stats.Health)));
    SetText(_speedText, Number(static_cast<double>(stats.Speed)));
}

// ---- vertical and turn speed

void UiBoatInfoModules::ShowDefaultInfoBoat(const String& itemId) {
    UiBoatInfoBase::ShowDefaultInfoBoat(itemId);
    SetText(_verticalSpeedText, Number(static_cast<double>(def->VerticalSpeed)));
    SetText(_turnSpeedText, Number(static_cast<double>(def->TurnSpeed)));
}
void UiBoatInfoModules::ShowStatsInfoBoat(const Ref<SubmarineItem>& item) {
    UiBoatInfoBase::ShowStatsInfoBoat(item);
    SetText(_verticalSpeedText, Number(static_cast<double>(stats.VerticalSpeed)));
    SetText(_turnSpeedText, Number(static_cast<double>(stats.TurnSpeed)));
}

// ---- class and faction

void UiBoatInfoSelect::SetMarks() {
    // Light boats get sprite 3 and every other type sprite 5, placed in front of the localized
    // class name.
    SetText(_classBoatText, Format("<sprite index={}>{}", def->BoatType == SubmarineType::Light ? 3 : 5,
                                   _localization->Get(String(EnumText(def->BoatType)))));
    if (_flagImage) _flagImage->SetSprite(SpriteOf(fractionFlagSprites, def->Faction));
    if (_fractionImage) _fractionImage->SetSprite(SpriteOf(fractionIconSprites, def->Faction));
}
void UiBoatInfoSelect::ShowDefaultInfoBoat(const String& itemId) {
    UiBoatInfoModules::ShowDefaultInfoBoat(itemId);
    SetMarks();
}
void UiBoatInfoSelect::ShowStatsInfoBoat(const Ref<SubmarineItem>& item) {
    UiBoatInfoModules::ShowStatsInfoBoat(item);
    SetMarks();
}

// ---- all of it

void UiBoatInfoFull::OnCreated() {
    _localization->OnChangeLocale.Subscribe(this, [this] {
        // Before the first show there is no def, and SetBoatStats would read through a null one.
        if (def) SetBoatStats();
    });
}
void UiBoatInfoFull::ShowDefaultInfoBoat(const String& itemId) {
    UiBoatInfoSelect::ShowDefaultInfoBoat(itemId);
    ShowRest(_localization->Get("Ships/" + itemId + "_description"));
}
void UiBoatInfoFull::ShowStatsInfoBoat(const Ref<SubmarineItem>& item) {
    UiBoatInfoSelect::ShowStatsInfoBoat(item);
    // An owned boat puts def->Name in the description row, where a design has its localized
    // description.
    ShowRest(def->Name);
}
void UiBoatInfoFull::ShowRest(const String& description) {
    SetText(_descriptionBoatText, description);
    SetUltInfo();
    SetBoatStats();
    SetTypeInfo();
}

void UiBoatInfoFull::SetUltInfo() {
    BoatAbility ability = BoatAbility::Of(*def);
    // An ability without an icon name counts as none: the image is switched off and no sprite is
    // looked up. Title and description are written either way, so those of the previous boat do
    // not linger.
    bool hasAbility = ability.icon != "";
    if (_ultIcon) _ultIcon->SetEnabled(hasAbility);
    if (_ultIcon && hasAbility) _ultIcon->SetSprite(_spritesDatabase->GetSprite(ability.icon));
    SetText(_ultTitle, ability.title);
    SetText(_ultDesc, ability.description);
}

void UiBoatInfoFull::SetBoatStats() {
    SetText(_boatLengthText, Number(static_cast<double>(ValueLocalization::SetLenght(def->Length))));
    // Crew and year are printed as plain numbers, while length and mass are first converted and
    // then formatted for the locale.
    SetText(_boatCrewText, Format("{}", def->Crew));
    SetText(_boatMassText, Number(static_cast<double>(ValueLocalization::SetMass(static_cast<float>(def->Mass)))));
    SetText(_boatYearText, Format("{}", def->Year));
}

void UiBoatInfoFull::SetTypeInfo() {
    // The subclass wins when there is one. The enum's text is both the sprite name and the start
    // of two localization keys, so a text of "Light" needs "LightStoreHintHeader" and
    // "LightStoreHintDescription"; renaming an enumerator means renaming those too.
    String name(def->SubClass != RuzivevedOubClass::None ? EnumText(def->SubClass) : EnumText(def->BoatType));
    if (_typeIcon) _typeIcon->SetSprite(_spritesDatabase->GetSprite(name));
    SetText(_typeTitle, _localization->Get(name + "StoreHintHeader"));
    SetText(_typeDesc, _localization->Get(name + "StoreHintDescription"));
}

// ---- the workshop's

void UiBoatInfoUpgrade::SetRowColour(const Ref<engine::Object>& row, Colour colour) {
    if (!row) return;
    // Takes in nested and inactive texts as well, so a label that is shown later already has the
    // right colour.
    row->Each<engine::Text>(engine::Down, engine::AlsoInactive,
                            [colour](engine::Text& text) { text.SetColour(colour); });
}

void UiBoatInfoUpgrade::ShowStatsInfoBoat(const Ref<SubmarineItem>& item) {
    UiBoatInfoModules::ShowStatsInfoBoat(item);
    // Undoes the colour left by an earlier SetGain, which nothing else here resets.
    for (const auto& row : {_mainWeaponPanel, _secondWeaponPanel, _healthPanel, _speedPanel})
        SetRowColour(row, defaultColor);
    SetText(_sonarRadiusText, Number(static_cast<double>(stats.SonarRadius)));
    SetText(_reloadSpeedText, Number(static_cast<double>(stats.TorpedoReloadSpeed)));
    // As in SetDamageInfo, a factor times the firepower of its turret; def was set by the parent's
    // call above.
    SetText(_mainWeaponText, Number(static_cast<double>(stats.MainWeapon) * Firepower(0)));
    SetText(_secondWeaponText, Number(static_cast<double>(stats.SecondWeapon) * Firepower(1)));
}

String UiBoatInfoUpgrade::GainText(float gain) {
    // Below 10 the locale's Figure is used; from 10 up the gain is rounded to a whole number and
    // grouped. With the default rounding mode halves go to the even neighbour, so 12.5 gives 12
    // and 13.5 gives 14. The method is static, hence the service is fetched here.
    return gain < 10 ? Figure(static_cast<double>(gain), *Service<ILocalization>())
                     : Grouped(static_cast<int64_t>(std::nearbyint(gain)));
}

void UiBoatInfoUpgrade::SetGain(const Ref<engine::Text>& text, const Ref<engine::Object>& row, const String& value,
                                float gain) {
    // A value of "800" with a gain of 25 reads "800 + 25"; a gain of zero or less shows the value
    // alone. The row takes changeColor in both cases and keeps it until the next
    // ShowStatsInfoBoat.
    SetText(text, gain > 0 ? Format("{} + {}", value, GainText(gain)) : value);
    SetRowColour(row, changeColor);
}
void UiBoatInfoUpgrade::SetHealthTextDelta(float health, float gain) {
    SetGain(_healthText, _healthPanel, Number(static_cast<double>(health)), gain);
}
void UiBoatInfoUpgrade::SetSpeedTextDelta(float speed, float gain) {
    SetGain(_speedText, _speedPanel, Number(static_cast<double>(speed)), gain);
}
void UiBoatInfoUpgrade::SetMainWeaponTextDelta(float factor, float gain) {
    // Factor and gain are both multiplied by the firepower: a factor of 1.5, a gain of 0.1 and
    // firepower 200 show 300 + 20. This needs def, so ShowStatsInfoBoat must have run first.
    SetGain(_mainWeaponText, _mainWeaponPanel, Number(static_cast<double>(factor) * Firepower(0)),
            gain * static_cast<float>(Firepower(0)));
}
void UiBoatInfoUpgrade::SetSecondWeaponTextDelta(float factor, float gain) {
    SetGain(_secondWeaponText, _secondWeaponPanel, Number(static_cast<double>(factor) * Firepower(1)),
            gain * static_cast<float>(Firepower(1)));
}

} // namespace Keldrath
