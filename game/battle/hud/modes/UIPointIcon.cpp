/*
 * Colours and fills the markers of capture and grab points. Both kinds pass their own images to
 * the shared ShowTeam, which tints these for a conflict and the ring for a team. The tutorial
 * switch is read when a capture icon is enabled, while its label is written with every SetTeam.
 */
#include "game/battle/hud/modes/UIPointIcon.h"

#include "engine/ui/widgets/Image.h"
#include "engine/ui/widgets/Text.h"
#include "game/battle/player/PlayerController.h"
#include "game/core/TutorialManager.h"
#include "game/kit/widgets/ShowPart.h"

COMPONENT(UIPointIcon, FIELD(_progressIcon), FIELD(_team0Color), FIELD(_team1Color), FIELD(_conflictedColor))
COMPONENT(UICapturePointIcon, BASE(UIPointIcon), FIELD(_pointLabel), FIELD(_pointBadge), FIELD(_captureIconImage),
          FIELD(_captureBgImage))
COMPONENT(UIGrabPointIcon, BASE(UIPointIcon), FIELD(_grabIconImage), FIELD(_grabBgImage))

void UIPointIcon::SetColor(const Ref<engine::Image>& image, Colour colour) {
    if (image) image->SetColour(colour);
}

// A conflict changes only the icon and the background; the ring goes on showing the team.
void UIPointIcon::ShowTeam(int team, bool conflicted, const Ref<engine::Image>& icon,
                           const Ref<engine::Image>& background) const {
    Colour tint = conflicted ? _conflictedColor : Colour{1, 1, 1, 1};
    SetColor(icon, tint);
    SetColor(background, tint);
    // Reads the local player without a test, so callers must wait until GlobalPlayer is set.
    _progressIcon->SetColour(team == PlayerController::GlobalPlayer->GetTeam() ? _team0Color : _team1Color);
}

void UIPointIcon::ShowProgress(float value) const { _progressIcon->SetFill(value); }

void UICapturePointIcon::OnEnabled() {
    Keldrath::Show(_captureIconImage, !TutorialManager::NeedTutorial);
    _pointLabel->Owner().SetActive(TutorialManager::NeedTutorial);
}

void UICapturePointIcon::SetTeam(int team, bool conflicted, const String& label) const {
    ShowTeam(team, conflicted, _captureIconImage, _captureBgImage);
    // Written even while OnEnabled has the label hidden, so its text is right whenever it is
    // shown.
    _pointLabel->SetText(label);
    if (_pointBadge) _pointBadge->SetText(label);
}
