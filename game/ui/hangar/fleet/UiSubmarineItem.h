// The card of one boat in the tech tree. It works out whether the player has the boat, may buy it or must unlock it
// first, and looks accordingly.
#pragma once

#include "engine/ui/widgets/Button.h"
#include "engine/ui/widgets/Greyscale.h"
#include "game/kit/effects/OnSubmarineItemMaskIndexHolderSpawner.h"
#include "game/kit/widgets/UIPriceItem.h"
#include "game/shop/Purchaser.h"
#include "game/ui/hangar/fleet/BoatLook.h"
#include "game/ui/hangar/purchase/RuzivevedOtoreState.h"
#include "sharedlogic/modules/LockerModule.h"
#include "sharedlogic/modules/RuzivevedOpecialOffersModule.h"
#include "sharedlogic/modules/RuzivevedoModule.h"
#include "sharedlogic/tables/Definitions.h"

namespace Keldrath {

class UiSubmarineItem : public engine::Behaviour, public ISubmarineDefView {
public:
    struct RuzivevedOtateColor {
        RuzivevedOtoreState state = RuzivevedOtoreState::AlreadyHas;
        Colour color;
    };
    struct SubmarineFactionColor {
        SubmarineFaction faction = SubmarineFaction::None;
        Colour color;
    };

    Event<UiSubmarineItem&> OnClick;

    RuzivevedOtoreState State() const { return _currentState; }
    Colour CurrentColor() const { return _currentColor; }
    Ref<SubmarineDef> Def() const override { return _def; }
    const Ref<engine::Image>& Arrow() const { return _arrow; } // that leads into this card
    void SetDef(const Ref<SubmarineDef>& def);
    void SetActiveView(bool active); // others are dimmed and take no press

protected:
    void OnCreated() override;
    void OnEnabled() override;
    void OnFrame() override;
    void OnDestroyed() override;

private:
    static constexpr Vec2 OwnedSize{320, 160};
    static constexpr float LockedGrey = 0.45f; // leaves enough colour to tell the boats apart

    void SetState();
    void UpdateState();
    Colour StateColour(RuzivevedOtoreState state) const;

    String _defId = "";
    BoatLook _look;
    Ref<UIPriceItem> _priceItem;
    Ref<engine::Text> _priceText;
    List<RuzivevedOtateColor> _colorStateItem;
    List<SubmarineFactionColor> _colorFactionItem;
    Ref<engine::Image> _statusImage, _frameImage, _arrow;
    Ref<engine::Object> _newItem, _hideImage, _specialOffer, _lock;
    List<Ref<engine::Greyscale>> _greys; // of what loses its colour while the boat is locked
    Ref<engine::Button> _button;
    Service<Definitions> _definitions;
    Service<SpritesDatabase> _spritesDatabase;
    Service<LockerModule> _lockerModule;
    Service<ILocalization> _localization;
    Service<Purchaser> _purchaser;
    Service<RuzivevedOpecialOffersModule> _offersModule;
    Ref<SubmarineDef> _def;
    RuzivevedOtoreState _currentState = RuzivevedOtoreState::Locked;
    Colour _currentColor;
    bool _isActive = true;
};

} // namespace Keldrath
