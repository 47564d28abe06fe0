/*
 * Shows one capture zone's progress once a routine has found everything it needs. Initialize waits
 * in turn for the game mode, the zones and the spawned player, and gives up early in any other
 * mode. OnFrame does nothing until the routine sets _initialized, then copies the zone's state to
 * the images in each frame.
 */
#include "game/battle/hud/modes/UIPointsCaptureProgress.h"

#include "engine/maths/Maths.h"
#include "engine/ui/widgets/Image.h"
#include "engine/ui/widgets/Text.h"
#include "game/battle/hud/modes/UIPointIcon.h"
#include "game/battle/match/GameMode.h"
#include "game/battle/modes/capture/CapturePoint.h"
#include "game/battle/player/PlayerController.h"
#include "game/core/TutorialManager.h"

COMPONENT(UIPointsCaptureProgress, FIELD(_CapturePointID), FIELD(_captureProgressImage), FIELD(_captureIconImage),
          FIELD(_captureBgImage), FIELD(_allyColor), FIELD(_enemyColor), FIELD(_conflictColor), FIELD(PointTitleText))

void UIPointsCaptureProgress::OnEnabled() {
    if (TutorialManager::NeedTutorial)
        Owner().SetActive(false);
    else
        StartRoutine(Initialize());
}

engine::Routine UIPointsCaptureProgress::Initialize() {
    // Seconds between two looks at something that does not exist yet.
    constexpr float Poll = 0.1f;
    while (!GameMode::instance) co_await engine::Seconds(Poll);
    if (GameMode::GetCurrentMode() != RoundType::CAPTURE_THE_POINT) {
        Owner().SetActive(false);
        co_return;
    }
    while (CapturePoint::Instances.IsEmpty()) co_await engine::Seconds(Poll);
    // Stays empty when no zone has this ID; the last line of the routine then hides the object.
    _capturePoint =
        CapturePoint::Instances.Find([this](const auto& zone) { return zone->PointID() == _CapturePointID; });
    // A reference, not a copy: the loop has to see the player that is assigned while the routine
    // sleeps.
    const Ref<PlayerController>& player = PlayerController::GlobalPlayer;
    while (!player || !player->IsSpawned()) co_await engine::Seconds(Poll);
    _initialized = true;
    Owner().SetActive(_capturePoint && !TutorialManager::NeedTutorial);
}

void UIPointsCaptureProgress::OnFrame() {
    const Ref<PlayerController>& player = PlayerController::GlobalPlayer;
    if (!_initialized || !_capturePoint || !player) return;
    constexpr Colour White{1, 1, 1, 1};
    Colour tint = _capturePoint->IsConflicting() ? _conflictColor : White;
    UIPointIcon::SetColor(_captureIconImage, tint);
    UIPointIcon::SetColor(_captureBgImage, tint);
    float progress = _capturePoint->CaptureProgress();
    // The ring goes from white to the team's colour as it fills: with a team colour of (0, 0.4,
    // 1), a progress of 0.5 gives (0.5, 0.7, 1).
    Colour colour =
        engine::Lerp(White, _capturePoint->ShownTeam() == player->GetTeam() ? _allyColor : _enemyColor, progress);
    // Keeps the image's own transparency, which the blended colour would otherwise replace.
    colour.a = _captureProgressImage->Colour().a;
    _captureProgressImage->SetColour(colour);
    _captureProgressImage->SetFill(progress);
}
