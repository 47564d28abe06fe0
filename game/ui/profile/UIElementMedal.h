// A medal's slot in a profile. In the own profile a tap opens the picker; in another's it says how the medal is won.
#pragma once

#include "engine/ui/widgets/Button.h"
#include "engine/ui/widgets/Image.h"
#include "game/kit/framework/Gui.h"
#include "game/kit/widgets/SpritesDatabase.h"
#include "game/ui/profile/LockerUtils.h"
#include "sharedlogic/layouts/PlayerProfileRecords.h"
#include "sharedlogic/tables/RewardDefs.h"

class AchievementsModule;

class UIElementMedal : public engine::Behaviour {
public:
    void SetupEmpty(int32_t slotNum, bool isPlayer) { SetupMedal(slotNum, nullptr, isPlayer); }
    void SetupMedal(int32_t slotNum, const Ref<ServerShared::PlayerProfile::Achievement>& achievement, bool isPlayer);

protected:
    void OnCreated() override;

private:
    void SetupButtons();
    void OnButtonClicked();

    Ref<engine::Button> _button;
    Ref<engine::Image> _imageIcon, _imageIconDisabled, _buttonChange, _buttonEquip, _lineImg;

    Service<Gui> _gui;
    Service<Definitions> _definitions;
    Service<SpritesDatabase> _spritesDatabase;
    Service<AchievementsModule> _achievementsModule;
    Service<LockerUtils> _lockerUtils;

    Ref<S::AchievementDef> _currentAchievement; // none: the slot is empty
    int32_t _slotNum = 0;
    float _iconBottomOffset = 0, _emptyBottomOffset = 0; // leave room for the marks
    bool _isPlayer = false;
};
