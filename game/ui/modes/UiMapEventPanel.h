// The map screen's panel of one periodic event: points towards its next box, the days left, and a video for more
// points. It forbids playing once the event is over or the day's battles are used up.
#pragma once

#include "game/ui/modes/MapEventPanelBase.h"

class IBattleFriends;
class PeriodicEventsModule;
class SettingsModuleBase;

class UiMapEventPanel : public MapEventPanelBase {
public:
    UiMapEventPanel() { _eventTypeName = "NewYearEvent"; }

    bool PeriodicEventIsActive() const;
    void UpdateView();
    void OnTryToBuyPoint();
    void OnAdsButtonPress();

protected:
    void OnCreated() override;
    void OnEnabled() override;
    void EndEvent() override { UpdateView(); }
    String LongTimeText(TimeSpan left) const override;

private:
    void RestartTimer();
    void UpdatePlayButton();
    void OnOffAds();
    void OnAdsShown();
    int64_t LastAdTicks() const;
    int32_t AdsWatchedToday() const;

    // Set in the template.
    String _periodicEventId = "NewYearEvent", _adsOfferId = "eventpoint_ads1";
    String _offerID = ""; // the store's product that `_buyPoint` sells; both may be left out
    Ref<engine::Button> _buyPoint, _plusAdsBtn, _friend;
    Ref<engine::Image> _imageScoreIcon;

    int32_t cooldownTime = 0, maxShowTime = 0; // seconds between videos; videos a day
    Service<IBattleFriends> _friendsClient;
    Service<PeriodicEventsModule> _periodicEventsModule;
    Service<SettingsModuleBase> _settings;
};
