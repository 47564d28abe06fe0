// A mission in the list of a base. It offers what its state allows: to start or replace it, the time until the boats
// are back, or its reward.
#pragma once

#include "base/Container.h"
#include "engine/ui/widgets/Button.h"
#include "engine/ui/widgets/Image.h"
#include "engine/ui/widgets/Text.h"
#include "game/kit/widgets/ContentItem.h"
#include "game/services/texts/ILocalization.h"
#include "sharedlogic/modules/BasesModule.h"

class SharedTime;

namespace Keldrath {

class UiTimerView;

class UiBaseMissionItem : public ContentItem {
public:
    struct Def {
        BaseInfo sourceBase;
        MissionInfo info;
        std::optional<MissionInProgressInfo> progressInfo; // once it was started
        bool isClaimed = false;
        std::function<void()> startMissionHandler;
    };

    const Def& data() const { return _data; }
    void SetData(const Def& def);
    void UpdateData();
    void SetIndex(int index);
    static bool IsEven(int value) { return value % 2 == 0; }
    bool IsMissionAvailable() const { return !_data.isClaimed; }

    void StartMission();
    void ClaimReward();
    void ReloadBtnHandler();
    static void ShowScreenRewardClaimed(const List<Ref<ChestsRewardDef>>& rewards);

protected:
    void OnCreated() override;
    void OnFrame() override;

private:
    void ShowTerms();
    void CompleteTimer();
    void CheckAdsBtn();

    Ref<engine::Object> _bgOdd, _bgEven, _startButton, _claimButton, _claimedGO, _timerGO;
    Ref<engine::Image> _iconImage, _rerollImg;
    Ref<engine::Text> _statusTF, _nameTF, _hoursTF, _powerTF, _silverTF, _materialsTF;
    Ref<UiTimerView> _timerView;
    Ref<engine::Button> _rerollBtn;
    Ref<engine::Sprite> _activeSprite, _inactiveSprite;
    Service<SharedTime> _sharedTime;
    Service<ILocalization> _localization;
    Service<BasesModule> _basesModule;
    Def _data;
};

} // namespace Keldrath
