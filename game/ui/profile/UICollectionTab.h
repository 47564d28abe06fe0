// The profile's tab with every medal of the game: won, or locked with what it takes and how far the player has come.
#pragma once

#include "engine/ui/widgets/Image.h"
#include "engine/ui/widgets/Text.h"
#include "game/kit/widgets/SpritesDatabase.h"
#include "game/ui/profile/LockerUtils.h"
#include "sharedlogic/tables/RewardDefs.h"

class LockerModule;

class UIElementCollectionMedal : public engine::Behaviour {
public:
    void Setup(const S::AchievementDef& def);

private:
    void DrawProgression(const LockerUtils::LockerProgressionData& progression);

    Ref<engine::Image> _imageIcon, _imageIconDisabled, _progressionBarImg;
    Ref<engine::Object> _progressionGO, _receivedGO, _progressionBarGO;
    Ref<engine::Text> _nameText, _progressionText, _requirementText;

    Service<LockerUtils> _lockerUtils;
    Service<SpritesDatabase> _spritesDatabase;
    Service<LockerModule> _lockerModule;
    Service<ILocalization> _localization;
    std::optional<float> _emptyBottomOffset; // of the locked icon, as the template has it
};

class UICollectionTab : public engine::Behaviour {
protected:
    void OnEnabled() override { SetupMedals(); }

private:
    void SetupMedals();

    Ref<engine::Object> _collectionMedalPrefab, _contentTransform;
    Service<Definitions> _definitions;
};
