#include "game/ui/results/UiFullBattleRewardsMenu.h"

#include "game/core/UIExtensions.h"
#include "game/services/texts/Grouped.h"
#include "game/ui/results/ViewGroup.h"

using RewardTypeIcon = UiFullBattleRewardsMenu::RewardTypeIcon;
DATA(RewardTypeIcon, FIELD(type), FIELD(sprite))
COMPONENT(UiFullRewardItem, FIELD(_nameText), FIELD(_countText), FIELD(_icon), FIELD(_bkg1), FIELD(_bkg2),
          FIELD(_bkgColor1), FIELD(_bkgColor2), FIELD(_textColor1), FIELD(_textColor2), FIELD(_alfaColorActive),
          FIELD(_alfaColorDisactive))
COMPONENT(UiTitleRewardItem, FIELD(_nameText), FIELD(_countText), FIELD(_icon))
COMPONENT(UiFullBattleRewardsMenu, FIELD(_closeButton), FIELD(_content), FIELD(_sectionTemplate), FIELD(_lineTemplate),
          FIELD(_fullRewardsCanvas), FIELD(_typeIcons))

void UiFullRewardItem::Init(const FullReward& reward, int32_t delta, bool first) {
    bool isBase = reward.Name == "ExpBase" || reward.Name == "MoneyBase" || reward.Name == "TrophiesBase";
    _nameText->SetText(_localization->Get(reward.Name));
    _countText->SetText(Grouped(reward.Count + (isBase ? delta : 0)));
    if (_icon && reward.SpriteIcon) _icon->SetSprite(reward.SpriteIcon);
    for (const auto& background : {_bkg1, _bkg2})
        if (background) background->SetColour(first ? _bkgColor1 : _bkgColor2);
    for (const auto& text : {_nameText, _countText}) {
        text->SetColour(reward.IsPremium ? _textColor2 : _textColor1);
        text->SetAlpha(reward.Count > 0 ? _alfaColorActive : _alfaColorDisactive);
    }
}

void UiTitleRewardItem::Init(const String& textName, const String& textValue, const Ref<engine::Sprite>& sprite) {
    _nameText->SetText(textName);
    _countText->SetText(textValue);
    if (sprite) _icon->SetSprite(sprite);
}

RewardsType UiFullBattleRewardsMenu::SetRewardType(const String& key) {
    if (key.Contains("Exp")) return RewardsType::Experience;
    if (key.Contains("Money")) return RewardsType::Money;
    return key.Contains("Trophies") ? RewardsType::Trophy : RewardsType::Experience;
}

Ref<engine::Sprite> UiFullBattleRewardsMenu::GetIcon(RewardsType type) const {
    for (const RewardTypeIcon& icon : _typeIcons)
        if (icon.type == type) return icon.sprite;
    return nullptr;
}

void UiFullBattleRewardsMenu::SetData(const Map<String, float>& data, const BattleRewardItemRenderData& renderData) {
    UIExtensions::DestroyChildren(*_content);
    AddSection(data, RewardsType::Experience, "ExperienceTitle", renderData.RewardExp,
               Format("{}", renderData.RewardExp));
    AddSection(data, RewardsType::Money, "MoneyTitle", renderData.RewardMoney, Format("{}", renderData.RewardMoney));
    AddSection(data, RewardsType::Trophy, "TrophiesTitle", renderData.RewardPts, renderData.SignedPts());
}

void UiFullBattleRewardsMenu::AddSection(const Map<String, float>& data, RewardsType type, const char* title,
                                         int32_t total, const String& totalText) {
    std::vector<FullReward> lines;
    int32_t delta = total;
    for (const auto& [key, value] : data) {
        if (SetRewardType(key) != type) continue;
        lines.push_back({key, static_cast<int32_t>(std::nearbyint(value)), type, GetIcon(type), Premium(key)});
        delta -= lines.back().Count;
    }
    if (lines.empty()) return;
    Ref<engine::Object> section = _sectionTemplate->Copy({.parent = &_content->Owner()});
    section->Find<UiTitleRewardItem>(engine::Down)->Init(_localization->Get(title), totalText, GetIcon(type));
    bool first = true;
    for (const FullReward& line : lines)
        _lineTemplate->Owner()
            .Copy({.parent = section})
            ->Find<UiFullRewardItem>()
            ->Init(line, delta, std::exchange(first, !first));
}

void UiFullBattleRewardsMenu::OnCloseFullMenu() { ShowViewGroup(*_fullRewardsCanvas, false); }
