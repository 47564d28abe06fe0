// One box on the UiRouletteScreen: its picture, its price in keys, and for some a free opening after a video. The
// screen does the opening.
#pragma once

#include "game/analytics/AbTesting.h"
#include "game/kit/effects/UIParticlesHelper.h"
#include "game/kit/widgets/UIColorButtonPrice.h"
#include "sharedlogic/tables/RewardDefs.h"

class FirstUserExperienceModule;
class RouletteEventsModule;
class SharedTime;

class UiRouletteBoxItem : public engine::Behaviour {
public:
    Event<const Ref<PirateBoxChestDef>&> BoxBuyClicked, BoxForFreeClicked;

    void Initialize(const Ref<PirateBoxChestDef>& box, bool isReady); // whether there is a video
    void SetViewButton(bool active);                                  // whether the keys suffice
    void SetTextChest(const String& id);
    void SetHint(bool active);
    void OnBoxBuy() { BoxBuyClicked(_box); }
    void OpenBoxForFree() { BoxForFreeClicked(_box); }
    const Ref<PirateBoxChestDef>& Box() const { return _box; }

protected:
    void OnCreated() override;
    void OnEnabled() override;

private:
    void SetFreeButton(bool isReady);
    engine::Routine KeepFreeButton();
    void UpdateButton();
    void OnInactiveBoxClick();
    void OnClickDescription();

    Ref<Keldrath::UIColorButtonPrice> _uiButton;
    Ref<Keldrath::UIColorButton> _freeButton;
    Ref<engine::Object> _enabledButtonState; // on the free button while it can be pressed
    Ref<engine::Text> _name;
    Ref<engine::Image> _boxItem, _eventIcon, _glow;
    List<Colour> _rarityColours;            // of the glow
    Ref<engine::Button> _descriptionButton; // optional
    Ref<Keldrath::UIParticlesHelper> _hint; // optional
    Ref<PirateBoxChestDef> _box;
    bool _adsReady = false;
    engine::Running _countdown;

    Service<RouletteEventsModule> _rouletteEventsModule;
    Service<FirstUserExperienceModule> _firstExpirience;
    Service<Keldrath::AbTesting> _abtesting;
    Service<SharedTime> _sharedTime;
    Service<SpritesDatabase> _spritesDatabase;
    Service<ILocalization> _localization;
};
