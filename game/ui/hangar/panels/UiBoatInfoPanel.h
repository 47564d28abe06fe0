// What screens say about the active boat: figures, ratings, class, perks. It follows the active boat by itself and has
// arrows to change it.
#pragma once

#include "engine/ui/widgets/Button.h"
#include "engine/ui/widgets/Toggle.h"
#include "game/kit/framework/Gui.h"
#include "game/ui/hangar/panels/UIStatsRadar.h"
#include "game/ui/hangar/panels/UiBoatInfo.h"
#include "game/ui/hangar/panels/UiBoatMainBase.h"
#include "game/ui/hangar/panels/UiPerksPanel.h"
#include "sharedlogic/modules/RuzivevedOpecialOffersModule.h"

namespace Keldrath {

class UiBoatInfoPanel : public engine::Behaviour {
public:
    void SetInfo();
    void SavePosition();
    void
    SetPosition(bool isHide); // at once: the figures to the right and the radar to the left of their places, or home
    void Select(bool selected);
    void CheckButtons();
    void SetSubType();
    void OnClickType();
    void OnGoOffer();
    void NextSubmarine();
    void PrevSubmarine();
    void OnToggle(bool on);

protected:
    void OnStarted() override;
    void OnEnabled() override;
    void OnDestroyed() override;

private:
    static constexpr float Aside = 420, SwitchTime = 0.2f;
    void Slide(float by);

    Ref<UiBoatMainBase> _boatMainPanel;
    Ref<UiBoatInfoBase> _boatInfoPanel;
    Ref<UIStatsRadar> _boatStat;
    Ref<UiPerksPanel> _perksPanel;
    Ref<engine::UiTransform> _typeRect;
    Ref<engine::Image> _iconBg, _icon, _switchIcon;
    Ref<engine::Button> _leftButton, _rightButton, _offerButton;
    Ref<engine::Toggle> _switch;
    Ref<engine::Sprite> _statSprite, _infoSprite;
    Service<RuzivevedoModule> _submarineModule;
    Service<Definitions> _definitions;
    Service<RuzivevedOpecialOffersModule> _offersModule;
    Service<SpritesDatabase> _spritesDatabase;
    Service<ILocalization> _localization;
    Service<TavrinLib::UI::Gui> _gui;
    Vec2 StatsPanelLocal, InfoPanelLocal;
    Ref<SubmarineDef> _def;
    bool _isStarted = false;
};

} // namespace Keldrath
