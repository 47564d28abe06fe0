/*
 * Queues achievements by kind and shows them one after another on a single reused badge.
 * OnAchievement either counts up the badge on show or adds to a slot and starts ShowAll if it is
 * not running. ShowAll works until each slot is free again.
 */
#include "game/battle/hud/scores/UIMiniAchievementShower.h"

#include "engine/core/Time.h"
#include "game/battle/hud/scores/UIMiniAchievement.h"

COMPONENT(UIMiniAchievementShower, FIELD(_miniAchievementVisual), FIELD(_showDuration))

void UIMiniAchievementShower::OnEnabled() {
    MiniAchievementsController::AchievementRecieved.Subscribe(this, &UIMiniAchievementShower::OnAchievement);
}

void UIMiniAchievementShower::OnDisabled() {
    MiniAchievementsController::AchievementRecieved.Unsubscribe(this);
    _showCoroutine.Stop();
    // Otherwise the next gain of this kind would count up the hidden badge and start no routine.
    _currShowingAchievementId = MiniAchivements::none;
    if (_miniAchievementVisual) _miniAchievementVisual->Owner().SetActive(false); // it goes first when the scene ends
}

void UIMiniAchievementShower::OnAchievement(MiniAchivements kind) {
    if (kind == MiniAchivements::none) return;
    if (kind == _currShowingAchievementId) {
        _miniAchievementVisual->Increment(1);
        // The badge gets its full time again; its slot is left alone, as its count was already
        // handed over.
        _currShowDuration = _showDuration;
        return;
    }
    SlotFor(kind).count++;
    if (_showCoroutine.Done()) _showCoroutine = StartRoutine(ShowAll());
}

UIMiniAchievementShower::Waiting& UIMiniAchievementShower::SlotFor(MiniAchivements kind) {
    if (auto waiting = std::ranges::find(_achievements, kind, &Waiting::kind); waiting != _achievements.end())
        return *waiting;
    if (_freeSlots.empty()) return _achievements.emplace_back(Waiting{kind});
    Waiting& slot = _achievements[_freeSlots.back()];
    _freeSlots.pop_back();
    return slot = {kind};
}

engine::Routine UIMiniAchievementShower::ShowAll() {
    // Fewer free slots than slots means that one still has a count, so the search below finds it.
    while (_freeSlots.size() < _achievements.size()) {
        // An index stays valid when a new kind makes the vector grow during the wait.
        size_t slot = 0;
        while (_achievements[slot].count == 0) slot++;
        _currShowingAchievementId = _achievements[slot].kind;
        _miniAchievementVisual->SetupMiniAchievement(_currShowingAchievementId, _achievements[slot].count);
        _miniAchievementVisual->Owner().SetActive(true);
        _miniAchievementVisual->DoAnimations();
        for (_currShowDuration = _showDuration; _currShowDuration > 0; _currShowDuration -= engine::Time::Delta)
            co_await engine::EndOfFrame();

        _miniAchievementVisual->Owner().SetActive(false);
        _currShowingAchievementId = MiniAchivements::none;
        _achievements[slot] = {};
        _freeSlots.push_back(slot);
    }
}
