/*
 * Follows the spectated player, or the local one, to show the bar of their zone and to look for
 * captures by another team. A new capture starts a routine that blinks the warning text. The list
 * of notified zones lasts between frames and keeps one capture from warning again and again.
 */
#include "game/battle/hud/modes/UICaptureProgressInfo.h"

#include "engine/ui/widgets/Image.h"
#include "engine/ui/widgets/Text.h"
#include "game/battle/cameras/PlayerCamera.h"
#include "game/battle/modes/capture/CapturePoint.h"
#include "game/battle/player/PlayerController.h"
#include "game/services/texts/ILocalization.h"
#include "sharedlogic/modules/TutorialModule.h"

COMPONENT(UICaptureProgressInfo, FIELD(_captureProgressBar), FIELD(_conflictedImage), FIELD(_captureProgress),
          FIELD(_informationText))

void UICaptureProgressInfo::OnEnabled() { _informationText->Owner().SetActive(false); }

void UICaptureProgressInfo::OnFrame() {
    static const String BattleTutorial = "battle";
    const Ref<PlayerController>& player = PlayerController::GlobalPlayer;
    if (CapturePoint::Instances.IsEmpty() || !player || !_tutorialModule->IsTutorialCompleted(BattleTutorial)) return;
    if (!playerCamera) playerCamera = player->Find<PlayerCamera>();
    const Ref<PlayerController>& spectated = playerCamera->CurrentlySpectatedPlayer();
    // Bar and team both come from the watched player, so warnings are judged from the spectated
    // side.
    const PlayerController& watched = spectated ? *spectated : *player;
    ShowBar(watched.CurrentCapturePoint());
    WarnOfCaptures(watched.GetTeam());
}

void UICaptureProgressInfo::ShowBar(const Ref<CapturePoint>& point) const {
    // A progress of 0.4 fills the bar to 0.4; at 1 the capture is done and the bar goes away.
    bool isCapturing = point && point->CaptureProgress() < 1;
    _captureProgressBar->SetActive(isCapturing);
    if (!isCapturing) return;
    _captureProgress->SetFill(point->CaptureProgress());
    _conflictedImage->SetActive(point->IsConflicting());
}

void UICaptureProgressInfo::WarnOfCaptures(int ownTeam) {
    for (const Ref<CapturePoint>& point : CapturePoint::Instances) {
        int team = point->CapturingTeam();
        if (team == ownTeam) {
            // Only the own team's capture readies the zone for a new warning. An enemy who leaves
            // and comes back gives none, because NoTeam changes nothing here.
            _notified.Remove(point);
        } else if (team != NoTeam && !point->IsConflicting() && !_notified.Contains(point)) {
            // Noted at once, since the next frame would otherwise restart the routine and the text
            // would never blink properly.
            _notified.Add(point);
            // Two routines would toggle the same text against each other, so the newest warning
            // replaces the running one.
            _notification.Stop();
            _notification = StartRoutine(Warn(point->PointID()));
        }
    }
}

// The id is taken by value because the routine outlives the call that starts it.
engine::Routine UICaptureProgressInfo::Warn(String pointId) {
    constexpr int Toggles = 10;
    _informationText->SetText(_localization->Format("EnemyCapturingPoint", {pointId}));
    for (int i = 0; i < Toggles; ++i) {
        // Ten toggles half a second apart last 5 seconds, which is five flashes from a hidden
        // start.
        _informationText->Owner().SetActive(!_informationText->Owner().IsActive());
        co_await engine::Seconds(0.5f);
    }
    // A warning that replaced another may have started with the text visible. An even number of
    // toggles would leave it visible again, so it is hidden explicitly.
    _informationText->Owner().SetActive(false);
}
