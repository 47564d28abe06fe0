// The hangar's root screen: the ways to the fleet and to everything that is done with a boat. A switch slides the
// panels aside, so that only the boat is left to look at.
#pragma once

#include "engine/ui/widgets/Button.h"
#include "engine/ui/widgets/Image.h"
#include "engine/ui/widgets/Toggle.h"
#include "game/kit/framework/UiMenuBaseController.h"
#include "game/services/texts/ILocalization.h"
#include "sharedlogic/modules/LockerModule.h"
#include "sharedlogic/modules/RuzivevedOpecialOffersModule.h"
#include "sharedlogic/tables/Definitions.h"

namespace Keldrath {

class UiSpecialOfferBasePanel;

class UiBoatMenuController : public UiMenuBaseController {
public:
    void Select(bool selected);    // the picture of the switch
    void SetPosition(bool hidden); // the panels at once
    void OnShowPirateBoxes();
    void OnShowPremuimShop();
    void OnOpenModules();

protected:
    void OnCreated() override;
    void OnEnabled() override;
    void OnDestroyed() override;

private:
    struct Panel {
        Ref<engine::UiTransform>& place;
        Vec2 aside; // how far it slides
    };
    std::array<Panel, 5> Panels();
    void OnToggle(bool on);
    void OnOpenSelectBoatMenu();
    void OnOpenBoatTree();
    void TESTShowBasesScreen();
    void TESTResetBaseModule();
    void UpdateSpecialOffers();
    void OnUnlockSubmarine(const String& submarineId);
    void ShowPopup();

    Ref<engine::Button> _allBoatsBtn, _workshopButton, _missionsButton, _treeButton, _LeaguesButton,
        _customizationButton;
    Ref<UiSpecialOfferBasePanel> _specialOfferPanel;
    Ref<engine::Button> _TESTBasesButton, _TESTResetButton; // "Bases"; for developers, one that forgets them all
    Ref<engine::Toggle> _hide;
    Ref<engine::Image> _icon;
    Ref<engine::Sprite> _offSprite, _onSprite;
    Ref<engine::UiTransform> _boatinfo, _rightPanel, _menuPanel, _consumablePanel, _buttonShop;
    Service<RuzivevedOpecialOffersModule> _offersModule;
    Service<ILocalization> _localization;
    Service<LockerModule> _lockerModule;
    Service<Definitions> _definitions;
    Service<RuzivevedoModule> _ruzivevedoModule;
    std::array<Vec2, 5> _home;
    String unlockId = "";
};

} // namespace Keldrath
