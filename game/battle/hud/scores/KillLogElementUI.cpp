/*
 * Fills in one line of the feed when its object is activated. Names, teams and MessageType
 * therefore have to be set before that, as OnEnabled reads them once. The left side is always
 * written in its team's colour, while the right side holds either the victim or the word for
 * joining.
 */
#include "game/battle/hud/scores/KillLogElementUI.h"

#include "engine/ui/widgets/Image.h"
#include "engine/ui/widgets/Text.h"
#include "game/services/texts/ILocalization.h"

COMPONENT(KillLogElementUI, FIELD(allyTeamPlayerColor), FIELD(enemyTeamPlayerColor), FIELD(leftField),
          FIELD(rightField), FIELD(image), FIELD(KillerBoatTypeIcon), FIELD(VictimBoatTypeIcon),
          FIELD(KillerBoatTypeIconBig), FIELD(VictimBoatTypeIconBig), FIELD(BackgroundIcon), HANDLER(OnAnimationOver))

// A line is as long as its names; very long ones shrink.
static void WriteSide(engine::Text& label, const String& text) {
    constexpr float Widest = 170;
    label.SetText(text);
    // A preferred width of 93.2 is rounded up to 94, so that the text still fits; one of 210 is
    // cut to 170.
    label.Place().SetWidth(std::min(std::ceil(label.PreferredWidth()), Widest));
}

void KillLogElementUI::SetSprite(const Ref<engine::Sprite>& sprite) { image->SetSprite(sprite); }

void KillLogElementUI::OnEnabled() {
    Colour left = ColourOf(KillerTeam), right = ColourOf(VictimTeam);
    WriteSide(*leftField, KillerName);
    leftField->SetColour(left);
    KillerBoatTypeIcon->SetColour(left);
    BackgroundIcon->SetColour(left.WithAlpha(0.5f));
    if (MessageType == Joined) {
        WriteSide(*rightField, _localization->Get("Joined"));
        // Someone who joins has no victim, so the middle image and both of the victim's boat icons
        // go.
        for (const auto& icon : {image, VictimBoatTypeIcon, VictimBoatTypeIconBig}) icon->Owner().SetActive(false);
        return;
    }
    WriteSide(*rightField, VictimName);
    rightField->SetColour(right);
    VictimBoatTypeIcon->SetColour(right);
}
