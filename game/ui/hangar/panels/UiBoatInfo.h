// The lists of a boat's figures that screens show beside it. Each class adds rows to the one before; screens hold one
// as a UiBoatInfoBase. All shows are of either a design that the player does not own, or an owned boat with its
// upgrades.
#pragma once

#include "base/Container.h"
#include "engine/core/Behaviour.h"
#include "engine/ui/widgets/Image.h"
#include "engine/ui/widgets/Text.h"
#include "game/kit/widgets/SpritesDatabase.h"
#include "game/kit/widgets/SubmarineSprites.h"
#include "game/services/texts/Grouped.h"
#include "sharedlogic/modules/RuzivevedoModule.h"
#include "sharedlogic/tables/Definitions.h"
#include "sharedlogic/tables/PseudoDefinitions.h"

namespace Keldrath {

class UiBoatInfoBase : public engine::Behaviour { // health, speed, both turret weapons
public:
    virtual void ShowDefaultInfoBoat(const String& itemId);
    virtual void ShowStatsInfoBoat(const Ref<SubmarineItem>& item);

protected:
    static void SetText(const Ref<engine::Text>& text, const String& value) {
        if (text) text->SetText(value);
    }
    String Number(double value) const { return Figure(value, *_localization); }
    String TurretWeapon(size_t place) const; // empty when the boat lacks it
    int Firepower(size_t place) const;

    Ref<engine::Text> _healthText, _speedText, _dpsMainDamageText, _dpsMainSpeedText, _dpsMainRangeText,
        _dpsSecondDamageText, _dpsSecondarySpeedText, _dpsSecondaryRangeText;
    Service<ILocalization> _localization;
    Service<RuzivevedoModule> _ruzivevedoModule;
    Service<PseudoDefinitions> definitions;
    Ref<SubmarineDef> def;
    RuzivevedOtats stats;

private:
    void SetDamageInfo(float mainFactor, float secondFactor);
};

class UiBoatInfoModules : public UiBoatInfoBase { // vertical speed, turn speed
public:
    void ShowDefaultInfoBoat(const String& itemId) override;
    void ShowStatsInfoBoat(const Ref<SubmarineItem>& item) override;

private:
    Ref<engine::Text> _verticalSpeedText, _turnSpeedText;
};

class UiBoatInfoSelect : public UiBoatInfoModules { // class, flag and faction
public:
    void ShowDefaultInfoBoat(const String& itemId) override;
    void ShowStatsInfoBoat(const Ref<SubmarineItem>& item) override;

private:
    void SetMarks();
    Ref<engine::Text> _classBoatText;
    Ref<engine::Image> _fractionImage, _flagImage;
    List<SubmarineFactionSprites> fractionIconSprites, fractionFlagSprites;
};

class UiBoatInfoFull : public UiBoatInfoSelect { // description, special ability, dimensions, what its class is good for
public:
    void ShowDefaultInfoBoat(const String& itemId) override;
    void ShowStatsInfoBoat(const Ref<SubmarineItem>& item) override;

protected:
    void OnCreated() override;

private:
    void ShowRest(const String& description);
    void SetUltInfo();
    void SetBoatStats();
    void SetTypeInfo();

    Ref<engine::Text> _descriptionBoatText, _boatLengthText, _boatCrewText, _boatMassText, _boatYearText, _ultTitle,
        _ultDesc, _typeTitle, _typeDesc;
    Ref<engine::Image> _ultIcon, _typeIcon;
    Service<SpritesDatabase> _spritesDatabase;
};

class UiBoatInfoUpgrade : public UiBoatInfoModules { // in the workshop: what the part being upgraded gains
public:
    void ShowStatsInfoBoat(const Ref<SubmarineItem>& item) override;
    static String GainText(float gain); // a whole number, unless it is small

    void SetHealthTextDelta(float health, float deltaHealth);
    void SetSpeedTextDelta(float speed, float deltaSpeed);
    void SetMainWeaponTextDelta(float mainWeapon, float deltaMainWeapon);
    void SetSecondWeaponTextDelta(float secondWeapon, float deltaSecondWeapon);

private:
    static void SetRowColour(const Ref<engine::Object>& row, Colour colour);
    void SetGain(const Ref<engine::Text>& text, const Ref<engine::Object>& row, const String& value, float gain);

    Ref<engine::Text> _mainWeaponText, _secondWeaponText, _reloadSpeedText, _sonarRadiusText;
    Ref<engine::Object> _mainWeaponPanel, _secondWeaponPanel, _healthPanel, _speedPanel;
    Colour defaultColor, changeColor{0, 1, 0, 1};
};

} // namespace Keldrath
