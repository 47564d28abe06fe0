// One day of the daily rewards: its number, its reward, and below that the one for players with premium. Its colours
// say whether it is past, today or still to come.
#pragma once

#include "base/Container.h"
#include "engine/ui/widgets/Gradient.h"
#include "engine/ui/widgets/Image.h"
#include "engine/ui/widgets/Text.h"
#include "game/kit/widgets/ContentItem.h"
#include "game/kit/widgets/SpritesDatabase.h"
#include "game/services/texts/ILocalization.h"
#include "game/ui/hangar/hub/IDailyRewardsConcreteGameInterface.h"
#include "sharedlogic/tables/RewardDefs.h"

class Definitions;
class PremiumModule;
class RuzivevedoDailyRewardsModule;
class SharedTime;

struct SubmarineDailyRewardsVisualData : DailyRewardsVisualData {
    Ref<ChestsRewardDef> defaultReward, premiumReward;
    bool IsClaimedPrem = false, IsAvailablePrem = false, IsHasPrem = false;
};

// The parts that show one reward. A card has four: for money and for things, with and without premium.
class DailyRewardLayout : public engine::Behaviour {
public:
    Ref<engine::Image> Icon;
    Ref<engine::Text> Label, Amount;
};

class UiSubmarineDailyItem : public ContentItem {
public:
    void SetData(const Ref<DailyRewardsDef>& data);
    void UpdateData();
    SubmarineDailyRewardsVisualData GetRewardVisualData(const DailyRewardsDef& row) const;

private:
    enum class TypeReward { Emblem, Money };
    struct DailyVisualData {
        Ref<engine::Sprite> Icon;
        String Name;
        int32_t Count;
        TypeReward Type;
    };

    DailyVisualData GetDataDef(const ChestsRewardDef& reward) const;
    void SetDefaultReward(const SubmarineDailyRewardsVisualData& day);
    void SetPremiumReward(const SubmarineDailyRewardsVisualData& day);
    DailyRewardLayout& ShowReward(const ChestsRewardDef& reward, DailyRewardLayout& money,
                                  DailyRewardLayout& thing) const;

    Ref<engine::Text> _txtDay;
    Ref<engine::Object> _claimedImage, _lockImagePrem;
    Ref<engine::UiTransform> _defaultContainer;
    Ref<engine::Gradient> _bgGradient;
    Ref<engine::Image> _bgImagePrem;
    Ref<DailyRewardLayout> _manyRewardContainer, _singleRewardContainer, _manyRewardContainerPrem,
        _singleRewardContainerPrem;
    Colour _topDefault, _bottomDefault, _topAvailable, _bottomAvailable, _topClaimed, _bottomClaimed;
    Colour _cliamedColorText{0, 1, 0}, _claimedColorPrem{0.5f, 0.5f, 0.5f}, _defoultColor;
    Ref<engine::Sprite> _availableSpritePrem, _claimedSpritePrem, _defaultSpritePrem;
    Ref<DailyRewardsDef> _data;

    Service<SpritesDatabase> _spritesDatabase;
    Service<ILocalization> _localizationData;
    Service<Definitions> _definitions;
    Service<PremiumModule> _premiumModule;
    Service<RuzivevedoDailyRewardsModule> _dailyRewardsModule;
    Service<SharedTime> _sharedTime;
};
