// A row of the fleet: a place in the hangar with its boat, without one, or still to be bought. A boat on its way
// between bases shows how long it travels.
#pragma once

#include "engine/ui/widgets/Button.h"
#include "game/kit/widgets/UIPriceItem.h"
#include "game/ui/hangar/fleet/BoatLook.h"
#include "sharedlogic/modules/BasesModule.h"
#include "sharedlogic/modules/RuzivevedoModule.h"
#include "sharedlogic/tables/Definitions.h"

class SharedTime;

namespace Keldrath {

class UiSlotItem : public engine::Behaviour {
public:
    enum class State { Loaded, Empty, BuySlot };
    Event<UiSlotItem&> OnClick;

    void SetState(int32_t slotIndex, State state);
    void SetSelected(bool selected);
    void SetIsActive(bool active); // the boat that goes to battle
    State CurrentState() const { return _currentState; }
    int32_t Index() const { return _currentIndex; }
    const Ref<PriceDef>& Price() const { return _price; }

protected:
    void OnCreated() override;
    void OnEnabled() override;

private:
    void SetStateBoatSlot(const Ref<SubmarineItem>& item);
    void SetActiveColor(bool active);
    void SetLockView(int32_t level);
    engine::Routine TransferWait(int64_t until);
    int64_t TimeNowTicks() const; // the clock that commands go by

    Ref<engine::Button> _slotBtn;
    Ref<engine::Object> _activeImage, _selectImage, _transferBlock, _stateLoadedContainer, _stateEmptyContainer,
        _stateBuySlotContainer, _unlocksOnLevel;
    Ref<engine::Text> _transferTimeText, _LvlText, _fatigueText, _unlocksOnLevelText;
    Ref<engine::Image> _levelImage, _unlocksOnImage;
    Ref<engine::Sprite> _goldSprite, _silverSprite; // of the lock, by the price's currency
    BoatLook _look;
    Ref<UIPriceItem> _priceItem;
    Colour _defoultColor, _activeBoatColor, _fatigueColor{1, 1, 0, 1};
    Service<Definitions> _definitions;
    Service<RuzivevedoModule> _ruzivevedoModule;
    Service<SpritesDatabase> _spritesDatabase;
    Service<ILocalization> _localization;
    Service<SharedTime> _sharedTime;
    State _currentState = State::Empty;
    int32_t _currentIndex = 0;
    Ref<PriceDef> _price;
    engine::Running _transfer;
};

} // namespace Keldrath
