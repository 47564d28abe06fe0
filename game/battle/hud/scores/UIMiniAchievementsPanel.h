// Counts the mini achievements of this battle and shows one badge a kind. The game mode puts the count into the result.
#pragma once

#include "game/battle/hud/HudParts.h"
#include "game/battle/hud/scores/MiniAchievementsController.h"
#include "sharedlogic/layouts/BattleRecords.h"

class UIMiniAchievement;

class UIMiniAchievementsPanel : public engine::Behaviour {
public:
    List<Ref<S::MiniAchievement>> GetAchievements() const { return _miniAchievements.Values(); }

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    void OnAchievement(MiniAchivements kind);

    Ref<engine::Object> _prefab;
    Ref<engine::UiTransform> _parentRect;
    Map<MiniAchivements, Ref<S::MiniAchievement>> _miniAchievements;
    Map<MiniAchivements, Ref<UIMiniAchievement>> _spawnedItems;
};
