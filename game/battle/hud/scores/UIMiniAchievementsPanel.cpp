/*
 * Counts each kind twice, in a record for the result and on a badge for the screen. The first gain
 * creates both, and later ones raise both. Gains are counted only while the panel is enabled, but
 * disabling it does not clear them.
 */
#include "game/battle/hud/scores/UIMiniAchievementsPanel.h"

#include "engine/ui/layout/UiTransform.h"
#include "game/battle/hud/scores/UIMiniAchievement.h"

COMPONENT(UIMiniAchievementsPanel, FIELD(_prefab), FIELD(_parentRect))

void UIMiniAchievementsPanel::OnEnabled() {
    MiniAchievementsController::AchievementRecieved.Subscribe(this, &UIMiniAchievementsPanel::OnAchievement);
}

void UIMiniAchievementsPanel::OnDisabled() { MiniAchievementsController::AchievementRecieved.Unsubscribe(this); }

void UIMiniAchievementsPanel::OnAchievement(MiniAchivements kind) {
    if (Ref<S::MiniAchievement>* known = _miniAchievements.Find(kind)) {
        (*known)->Count++;
        // Both maps get their entry for a kind in the same call, so the badge exists here.
        return _spawnedItems.At(kind)->Increment(1);
    }
    auto record = New<S::MiniAchievement>();
    record->enumId = static_cast<int32_t>(kind);
    record->Count = 1;
    _miniAchievements.Set(kind, record);

    Ref<UIMiniAchievement> badge = _prefab->Copy({.parent = &_parentRect->Owner()})->Find<UIMiniAchievement>();
    badge->SetupMiniAchievement(kind, 1);
    _spawnedItems.Set(kind, badge);
}
