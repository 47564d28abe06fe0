// Pops up each mini achievement as it is gained, one badge at a time. The same kind again counts up on its badge.
#pragma once

#include "game/battle/hud/HudParts.h"
#include "game/battle/hud/scores/MiniAchievementsController.h"

class UIMiniAchievement;

class UIMiniAchievementShower : public engine::Behaviour {
protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    struct Waiting {
        MiniAchivements kind = MiniAchivements::none;
        int count = 0; // 0: the slot is free
    };

    void OnAchievement(MiniAchivements kind);
    Waiting& SlotFor(MiniAchivements kind);
    engine::Routine ShowAll();

    Ref<UIMiniAchievement> _miniAchievementVisual;
    float _showDuration = 1;

    std::vector<Waiting> _achievements; // shown in the order of their slots
    std::vector<size_t> _freeSlots;     // the last one is taken first
    engine::Running _showCoroutine;
    MiniAchivements _currShowingAchievementId = MiniAchivements::none;
    float _currShowDuration = 0;
};
