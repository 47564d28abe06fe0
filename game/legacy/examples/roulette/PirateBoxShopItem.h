// One box on the ChestShopScreen: its picture, its price in keys, and for some a free opening with its cooldown. The
// screen does the opening.
#pragma once

#include "engine/ui/widgets/Button.h"
#include "engine/ui/widgets/Image.h"
#include "engine/ui/widgets/Text.h"
#include "game/kit/widgets/SpritesDatabase.h"
#include "game/services/gameserver/SharedTime.h"
#include "sharedlogic/tables/RewardDefs.h"

class RouletteEventsModule;

class PirateBoxShopItem : public engine::Behaviour {
public:
    Event<const Ref<PirateBoxChestDef>&> BoxBuyClicked, BoxForFreeClicked;

    virtual void Initialize(const Ref<PirateBoxChestDef>& box, bool isReady); // this card always offers the free box
    void OnBoxBuy() { BoxBuyClicked(_box); }
    void OpenBoxForFree() { BoxForFreeClicked(_box); }

protected:
    void OnEnabled() override;
    void SetFreeButton(bool isReady);

private:
    engine::Routine KeepFreeButton();
    void UpdateButton();

    Ref<engine::Image> _boxItem;
    Ref<engine::Text> _boxCost, _freeButtonCooldownText;
    Ref<engine::Button> _freeBoxButton;
    Ref<engine::Object> _enabledButtonState; // on the free button while it can be pressed

    Ref<PirateBoxChestDef> _box;
    engine::Running _countdown;

    Service<RouletteEventsModule> _rouletteEventsModule;
    Service<SharedTime> _sharedTime;
    Service<SpritesDatabase> _spritesDatabase;
};
