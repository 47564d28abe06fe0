#include "game/tutorial/hooks/ThrottleHint.h"

#include "engine/core/Time.h"
#include "engine/ui/canvas/CanvasGroup.h"
#include "game/battle/controls/PlayerMovement.h"
#include "game/battle/player/PlayerController.h"
#include "game/core/EventManager.h"

COMPONENT(ThrottleHint)

static bool IsUnderWay() {
    const Ref<PlayerController>& player = PlayerController::GlobalPlayer;
    return player && player->Movement()->GetNormalizedShipSpeed() != 0;
}

void ThrottleHint::OnEnabled() {
    _shownAt = engine::Time::Game;
    Find<engine::CanvasGroup>()->SetAlpha(IsUnderWay() ? 0 : 1); // not even for a frame
}

void ThrottleHint::OnFrame() {
    constexpr float Longest = 10; // seconds
    if (IsUnderWay() || engine::Time::Game - _shownAt > Longest) EventManager::TriggerEvent("ChangeSpeedTrigger");
}
