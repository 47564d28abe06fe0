/*
 * Goes through the zones each frame, makes an icon for a zone on first sight, and moves it between
 * two rows as the owner changes. Icons are kept in a map and reused, so a zone that loses its
 * owner only has its icon switched off.
 */
#include "game/battle/hud/modes/UICapturePointScorePanel.h"

#include "game/battle/modes/capture/CapturePoint.h"
#include "game/battle/player/PlayerController.h"

COMPONENT(UICapturePointScorePanel, FIELD(_controlPointIconPrefab), FIELD(_enemyControlPointsRoot),
          FIELD(_alliedControlPointsRoot))

void UICapturePointScorePanel::OnFrame() {
    const Ref<PlayerController>& player = PlayerController::GlobalPlayer;
    if (!player) return;
    for (const Ref<CapturePoint>& point : CapturePoint::Instances) {
        engine::Object& icon = GetIconFor(point);
        icon.SetActive(point->OwnerTeam() != NoTeam);
        // A zone without an owner can land in the enemy row too, which does not show because its
        // icon is off.
        const auto& row = point->OwnerTeam() == player->GetTeam() ? _alliedControlPointsRoot : _enemyControlPointsRoot;
        // A new icon starts under the panel itself and gets its row here; later it moves only when
        // the row changes.
        if (icon.Place().Parent() != row.Get()) icon.Place().SetParent(row);
    }
}

engine::Object& UICapturePointScorePanel::GetIconFor(const Ref<CapturePoint>& point) {
    if (!_controlPointToIconMapping.Has(point))
        _controlPointToIconMapping.Add(point, _controlPointIconPrefab->Copy({.parent = &Owner()}));
    return *_controlPointToIconMapping.At(point);
}
