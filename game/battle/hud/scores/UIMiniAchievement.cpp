/*
 * Fills a badge with background, icon, count and title for one kind of achievement. The short
 * setup looks up the sprites by the kind's name and passes them to the long one. Later gains go
 * through Increment, which ends in SetCount.
 */
#include "game/battle/hud/scores/UIMiniAchievement.h"

#include "engine/motion/ClipPlayer.h"
#include "engine/ui/widgets/Image.h"
#include "engine/ui/widgets/Text.h"
#include "game/kit/framework/MessageBoxScreen.h"

COMPONENT(UIMiniAchievement, FIELD(AchievementId), FIELD(_background), FIELD(_icon), FIELD(_countText),
          FIELD(_titleText), HANDLER(OnDescriptionClick))

void UIMiniAchievement::SetupMiniAchievement(MiniAchivements achievementId, const Ref<engine::Sprite>& backgroundSprite,
                                             const Ref<engine::Sprite>& icon, int count) {
    // Has to come before the title is set, since Title reads this field.
    AchievementId = achievementId;
    _background->SetSprite(backgroundSprite);
    _icon->SetSprite(icon);
    SetCount(count == 0 ? 1 : count);
    if (_titleText) _titleText->SetText(Title());
}

void UIMiniAchievement::SetupMiniAchievement(MiniAchivements achievementId, int count) {
    // For kill_enemy the icon is "mini_achievement_Icon_small_kill_enemy".
    String kind = EnumText(achievementId);
    SetupMiniAchievement(achievementId, _spritesDatabase->GetSprite("mini_achievement_background_small_" + kind),
                         _spritesDatabase->GetSprite("mini_achievement_Icon_small_" + kind), count);
}

void UIMiniAchievement::SetCount(int count) {
    _count = count;
    // A single gain shows no number; the second shows "x2".
    if (_countText) _countText->SetText(count < 2 ? String("") : Format("x{}", count));
}

void UIMiniAchievement::DoAnimations() {
    if (auto appearance = Find<engine::ClipPlayer>()) appearance->Play();
}

// The name of the kind is translated first, so it must have no text of its own.
String UIMiniAchievement::Title() const {
    return _localization->Get("ma_" + _localization->Get(EnumText(AchievementId)));
}

void UIMiniAchievement::OnDescriptionClick() {
    Keldrath::MessageBoxScreen::Show(
        {.Caption = Title(),
         .Description = _localization->Get(Format("ma_{}_description", EnumText(AchievementId))),
         .ButtonALabel = _localization->Get("OK")});
}
