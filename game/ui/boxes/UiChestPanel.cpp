#include "game/ui/boxes/UiChestPanel.h"

#include "game/analytics/AdsManager.h"
#include "game/services/gameserver/SharedTime.h"
#include "game/ui/boxes/UiRouletteScreen.h"
#include "sharedlogic/modules/RouletteEventsModule.h"

COMPONENT(UiChestPanel, FIELD(_markerAds), FIELD(_textLabel), FIELD(_buttonChest), HANDLER(OnShowPirateBoxes))

void UiChestPanel::OnStarted() {
    _buttonChest->OnClick.Subscribe(this, &UiChestPanel::OnShowPirateBoxes);
    _localization->OnChangeLocale.Subscribe(this, &UiChestPanel::SetText);
}

void UiChestPanel::OnShowPirateBoxes() { _gui->Show<UiRouletteScreen>(); }

bool UiChestPanel::IsFreeBoxReady(const String& placement) const {
    return _rouletteEventsModule && _adsManager &&
           _rouletteEventsModule->GetAdsCooldown(_sharedTime->Now()) <= TimeSpan() && _adsManager->IsReady(placement);
}

engine::Routine UiChestPanel::WatchFreeBox() {
    const String placement = "freeChest";
    while (true) {
        co_await engine::Seconds(0.25f);
        if (IsFreeBoxReady(placement) == isUpdate) continue;
        isUpdate = !isUpdate;
        _markerAds->SetActive(isUpdate);
        SetText();
    }
}

void UiChestPanel::SetText() {
    constexpr int Video = 10, Box = 25;
    _textLabel->SetText(Format("<sprite index={}> {}", IsFreeBoxReady("rewardedVideo") ? Video : Box,
                               _localization->Get("hangar_title_chest")));
}
