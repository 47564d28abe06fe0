#include "game/ui/hangar/panels/UiBoatMainBase.h"

#include "game/ui/hangar/fleet/BoatLook.h"

namespace Keldrath {

COMPONENT(UiBoatMainBase, FIELD(_boatImage), FIELD(_boatName), FIELD(_boatLevel), FIELD(_boatTypeText),
          FIELD(_boatTypeImage), FIELD(_boatLevelImage), FIELD(_bonusImage), FIELD(_noSprite), FIELD(_hasSprite),
          FIELD(_boatTitlePanel), FIELD(_redSprite), FIELD(_blueSprite), FIELD(_premiumColor), FIELD(_blueColor),
          FIELD(_redColor))

void UiBoatMainBase::SetMainInfo(const SubmarineDef& boat) {
    if (!isInit) Init();
    Colour colour = boat.IsPremium ? _premiumColor : Colour();
    bool isBlue = boat.Faction == SubmarineFaction::West;
    if (_boatName) _boatName->SetColour(colour);
    if (_boatLevelImage) _boatLevelImage->SetColour(colour.WithAlpha(1));
    if (_boatImage) _boatImage->SetSprite(_spritesDatabase->GetSprite(boat.Icon));
    SetText(_boatName, BoatLook::Name(boat, *_localization));
    if (_boatLevel) _boatLevel->SetColour(isBlue ? _blueColor : _redColor);
    if (_boatTitlePanel) _boatTitlePanel->SetSprite(isBlue ? _blueSprite : _redSprite);
    if (_boatTypeImage) _boatTypeImage->SetSprite(_spritesDatabase->GetSprite(BoatLook::ClassSprite(boat)));
    SetText(_boatTypeText, BoatLook::ClassAndTier(boat, *_localization));
}

void UiBoatMainBase::ShowMainDefaultBoat(const String& itemId) {
    if (!isInit) Init();
    def = _ruzivevedoModule->GetSubmarineDef(itemId);
    SetText(_boatLevel, "1");
    SetMainInfo(*def);
    if (_bonusImage) _bonusImage->SetEnabled(false);
}

void UiBoatMainBase::ShowMainStatsBoat(const Ref<SubmarineItem>& item) {
    if (!isInit) Init();
    def = _ruzivevedoModule->GetSubmarineDef(item->ItemId);
    SetMainInfo(*def);
    SetText(_boatLevel, Format("{}", _ruzivevedoModule->SubmarineLevel(item)));
    if (!_bonusImage) return;
    _bonusImage->SetEnabled(true);
    _bonusImage->SetSprite(_ruzivevedoModule->HasSubmarineDailyBonus(item) ? _hasSprite : _noSprite);
}

} // namespace Keldrath
