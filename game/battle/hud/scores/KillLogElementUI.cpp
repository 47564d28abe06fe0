#include "game/battle/hud/scores/KillLogElementUI.h"

#include "engine/ui/widgets/Image.h"
#include "engine/ui/widgets/Text.h"
#include "game/services/texts/ILocalization.h"

COMPONENT(KillLogElementUI, FIELD(allyTeamPlayerColor), FIELD(enemyTeamPlayerColor), FIELD(leftField),
          FIELD(rightField), FIELD(image), FIELD(KillerBoatTypeIcon), FIELD(VictimBoatTypeIcon),
          FIELD(KillerBoatTypeIconBig), FIELD(VictimBoatTypeIconBig), FIELD(BackgroundIcon), HANDLER(OnAnimationOver))

void KillLogElementUI::SetSprite(const Ref<engine::Sprite>& sprite) { image->SetSprite(sprite); }

void KillLogElementUI::OnEnabled() {
    Colour left = ColourOf(KillerTeam), right = ColourOf(VictimTeam);
    leftField->SetText(KillerName);
    leftField->SetColour(left);
    KillerBoatTypeIcon->SetColour(left);
    BackgroundIcon->SetColour(left.WithAlpha(0.5f));
    if (MessageType == Joined) {
        rightField->SetText(_localization->Get("Joined"));
        for (const auto& icon : {image, VictimBoatTypeIcon, VictimBoatTypeIconBig}) icon->Owner().SetActive(false);
        return;
    }
    rightField->SetText(VictimName);
    rightField->SetColour(right);
    VictimBoatTypeIcon->SetColour(right);
}
