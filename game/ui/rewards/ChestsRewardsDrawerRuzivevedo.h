// The game's reward card: it knows the picture, name and amount of every kind of reward, and tells on a press what that
// kind is good for. Screens get one from the ChestsRewardVisualizer.
#pragma once

#include "engine/motion/Animator.h"
#include "engine/ui/widgets/Image.h"
#include "engine/ui/widgets/Text.h"
#include "game/kit/widgets/SpritesDatabase.h"
#include "game/services/texts/ILocalization.h"
#include "game/ui/rewards/ChestsRewardVisualizer.h"

class CustomizationModule;
class Definitions;
class ExperienceModule;
class UiBlueprintsItem;

class ChestsRewardsDrawerRuzivevedo : public ChestsRewardDrawer {
public:
    void Draw(const Ref<ChestsRewardDef>& reward) override;
    void OnClickDescription();

    static String GetFixedIconNameByModuleId(const String& moduleId); // all grades of a module share one picture

protected:
    void Show(const String& sprite, const String& nameKey); // without a sprite there is no icon

    Ref<engine::Text> _name, _amount;

private:
    Ref<ChestsRewardDef> GetConsumableRandomReward(const ChestsRewardDef& reward) const;
    void SetRarityView(int32_t rarity);
    void SetRarityColor(const Ref<engine::Image>& image, int32_t rarity) const;
    void SetRarityFrame(int32_t rarity);
    void SetRouletteView(int32_t rarity);
    void SetItemView(const ChestsRewardDef& reward);
    void SetColorView(const String& paint);
    void SetBpView(const ChestsRewardDef& reward);
    void SetLockerView(const String& locker);

    Colour _uncommonColor, _rareColor, _mythicColor;
    Ref<engine::Sprite> _commonSprite, _mythicSprite;
    Ref<engine::Image> _icon, _colorIcon;
    Ref<engine::Image> _frame, _bkgImage, _light; // optional
    Ref<engine::Text> _days;                      // optional: how long a premium lasts
    Ref<UiBlueprintsItem> _blueprint;             // optional
    Ref<engine::Animator> _anim;                  // optional
    bool _isRoulette = false, _isUpperFont = false;
    String description = "";

    Service<SpritesDatabase> _spritesDatabase;
    Service<ILocalization> _localizationData;
    Service<Definitions> _definitions;
    Service<ExperienceModule> _experienceModule;
    Service<CustomizationModule> _customizationModule;
};
