// The badge of one kind of mini achievement, with how often it was gained. Used in battle and on the result screen.
#pragma once

#include "game/battle/hud/HudParts.h"
#include "game/battle/hud/scores/MiniAchievementsController.h"

class UIMiniAchievement : public engine::Behaviour {
public:
    MiniAchivements AchievementId = MiniAchivements::none;

    void SetupMiniAchievement(MiniAchivements achievementId, const Ref<engine::Sprite>& backgroundSprite,
                              const Ref<engine::Sprite>& icon, int count); // a count of 0 is 1
    void SetupMiniAchievement(MiniAchivements achievementId, int count);   // with the sprites of that kind
    int Count() const { return _count; }
    void SetCount(int count);
    void Increment(int count) { SetCount(_count + count); }
    void DoAnimations(); // plays the clip of the ClipPlayer beside it, if there is one
    void OnDescriptionClick();

private:
    String Title() const;

    Ref<engine::Image> _background, _icon;
    Ref<engine::Text> _countText, _titleText; // both optional
    Service<ILocalization> _localization;
    Service<TavrinLib::UI::SpritesDatabase> _spritesDatabase;
    int _count = 0;
};
