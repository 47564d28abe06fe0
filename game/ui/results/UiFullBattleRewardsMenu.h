// The breakdown of a battle's reward: under each of experience, silver and trophies, the lines that it is made of.
#pragma once

#include "engine/ui/canvas/CanvasGroup.h"
#include "game/ui/results/UiBattleRewardItem.h"

ENUM_HERE(RewardsType, Money = 0, Trophy = 1, Experience = 2)

struct FullReward {
    String Name; // also the key of its text
    int32_t Count = 0;
    RewardsType Type = RewardsType::Experience;
    Ref<engine::Sprite> SpriteIcon;
    bool IsPremium = false;
};

class UiFullRewardItem : public engine::Behaviour {
public:
    // The base line takes `delta`, what rounding left over, so that the lines add up.
    void Init(const FullReward& reward, int32_t delta, bool first);

private:
    Ref<engine::Text> _nameText, _countText;
    Ref<engine::Image> _icon, _bkg1, _bkg2; // each optional
    Colour _bkgColor1, _bkgColor2, _textColor1{1, 1, 1}, _textColor2{1, 235 / 255.f, 4 / 255.f};
    float _alfaColorActive = 1, _alfaColorDisactive = 0.4f;
    Service<ILocalization> _localization;
};

class UiTitleRewardItem : public engine::Behaviour {
public:
    void Init(const String& textName, const String& textValue, const Ref<engine::Sprite>& sprite);

private:
    Ref<engine::Text> _nameText, _countText;
    Ref<engine::Image> _icon;
};

class UiFullBattleRewardsMenu : public engine::Behaviour {
public:
    struct RewardTypeIcon {
        RewardsType type = RewardsType::Money;
        Ref<engine::Sprite> sprite;
    };

    void SetData(const Map<String, float>& data, const BattleRewardItemRenderData& renderData);
    void OnCloseFullMenu();
    Ref<engine::Sprite> GetIcon(RewardsType type) const;
    static RewardsType SetRewardType(const String& key);
    static bool Premium(const String& key) { return key.Contains("Premium"); }

protected:
    void OnCreated() override { _closeButton->OnClick.Subscribe(this, &UiFullBattleRewardsMenu::OnCloseFullMenu); }

private:
    void AddSection(const Map<String, float>& data, RewardsType type, const char* title, int32_t total,
                    const String& totalText);

    Ref<engine::Button> _closeButton;
    Ref<engine::Transform> _content;
    Ref<engine::Object> _sectionTemplate; // a column, headed by a UiTitleRewardItem
    Ref<UiFullRewardItem> _lineTemplate;
    Ref<engine::CanvasGroup> _fullRewardsCanvas;
    List<RewardTypeIcon> _typeIcons;
    Service<ILocalization> _localization;
};
