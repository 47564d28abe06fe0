// The hangar's button that leads to the boxes. It carries a mark while a video would open one for free.
#pragma once

#include "engine/ui/widgets/Button.h"
#include "engine/ui/widgets/Text.h"
#include "game/kit/framework/Gui.h"
#include "game/services/texts/ILocalization.h"

class RouletteEventsModule;
class SharedTime;
namespace Keldrath {
class AdsManager;
}

class UiChestPanel : public engine::Behaviour {
public:
    void OnShowPirateBoxes();

protected:
    void OnStarted() override;
    void OnEnabled() override { StartRoutine(WatchFreeBox()); }
    void OnDisabled() override { StopRoutines(); }

private:
    engine::Routine WatchFreeBox();
    bool IsFreeBoxReady(const String& placement) const;
    void SetText();

    Ref<engine::Object> _markerAds;
    Ref<engine::Text> _textLabel;
    Ref<engine::Button> _buttonChest;
    bool isUpdate = false; // what the mark shows

    Service<Gui> _gui;
    Service<RouletteEventsModule> _rouletteEventsModule;
    Service<SharedTime> _sharedTime;
    Service<Keldrath::AdsManager> _adsManager;
    Service<ILocalization> _localization;
};
