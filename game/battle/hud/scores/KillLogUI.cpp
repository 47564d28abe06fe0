/*
 * Turns reports about two network views into lines of the feed. Both public methods first resolve
 * the views to participants, then copy the template in NewLine, and finally let ShowFeedLine fill
 * in the sides and activate the copy. Kills and changes of visibility take names and teams from
 * different sources. Only kills set the boat icons.
 */
#include "game/battle/hud/scores/KillLogUI.h"

#include "battlerules/BotPlayerScores.h"
#include "engine/ui/widgets/Image.h"
#include "game/battle/hud/scores/KillLogElementUI.h"
#include "game/battle/match/MultiplayerUtilities.h"
#include "game/battle/player/PlayerController.h"
#include "game/kit/widgets/SpritesDatabase.h"
#include "sharedlogic/tables/Definitions.h"

COMPONENT(KillLogUI, FIELD(defaultListElement), FIELD(_damageReceivedSprite), FIELD(_weaponFiredSprite),
          FIELD(_enteredAutoAttackRangeSprite), FIELD(_environmentHitSprite), FIELD(_hitBySonarSprite))

namespace {

struct FeedSide {
    int team = 0;
    String name = "";
};

// A missing view and a view without a controller both come out as an empty Ref, so callers need
// one test.
Ref<PlayerController> ParticipantOn(const Ref<NetworkView>& view) {
    return view ? view->Find<PlayerController>() : Ref<PlayerController>();
}

// Falls back to team 0 when there is no player or the player has no TEAM property.
int PublishedTeam(const rooms::Player* player) {
    return player ? player->Properties().GetOr(EnumText(CustomProperties::TEAM), {}).Or(0) : 0;
}

// Team and name come from separate sources, each with its own fallback: a bot without a score
// record counts as team 0, and one whose controller is gone is still named by its view ID.
FeedSide BotSide(int viewId) {
    std::optional<BotPlayerScores> record = MultiplayerUtilities::GetBotPlayerScores(viewId);
    Ref<PlayerController> bot = PlayerController::FindPlayerController(viewId); // knows how its name is shown
    return {record ? record->team : 0, bot ? bot->GetNickName() : MultiplayerUtilities::GetBotName(viewId)};
}

// A bot with a DisconnectedPlayer is treated like a person, with the controller's own team and
// name. A negative team becomes 0.
FeedSide KillSide(const PlayerController& player) {
    if (player.IsBot() && !player.DisconnectedPlayer()) return BotSide(player.ViewId());
    return {std::max(player.GetTeam(), 0), player.GetNickName()};
}

// Unlike KillSide, this sends every bot to BotSide, and for people it reads the team and name of
// the Captain, not of the controller.
FeedSide VisibilitySide(const PlayerController& player) {
    if (player.IsBot()) return BotSide(player.ViewId());
    const rooms::Player* owner = player.Captain();
    return {PublishedTeam(owner), owner ? owner->Name() : String("")};
}

void ShowFeedLine(KillLogElementUI& line, const FeedSide& left, const FeedSide& right) {
    line.KillerTeam = left.team, line.KillerName = left.name;
    line.VictimTeam = right.team, line.VictimName = right.name;
    // Comes last, because activation runs the line's OnEnabled, which reads the fields set above.
    line.Owner().SetActive(true);
}

} // namespace

void KillLogUI::OnCreated() {
    BecomeInstance(Instance, *this);
    // The template itself is never shown; copies are made from it while it is inactive and
    // switched on once they are filled.
    defaultListElement->SetActive(false);
}

void KillLogUI::LogKill(const Ref<NetworkView>& killerView, const Ref<NetworkView>& victimView, int weaponId) {
    Ref<PlayerController> killer = ParticipantOn(killerView), victim = ParticipantOn(victimView);
    // Tested before NewLine, so that no unfilled copy is left in the column. A joining message
    // needs both views too.
    if (!killer || !victim) return;
    Ref<KillLogElementUI> line = NewLine(killerView, victimView, weaponId);
    // The icons are set while the line is still waiting for ShowFeedLine to activate it.
    ShowBoatType(DesignOf(*killer), *line->KillerBoatTypeIcon, *line->KillerBoatTypeIconBig);
    ShowBoatType(DesignOf(*victim), *line->VictimBoatTypeIcon, *line->VictimBoatTypeIconBig);
    ShowFeedLine(*line, KillSide(*killer), KillSide(*victim));
}

void KillLogUI::LogVisibilityChange(const Ref<NetworkView>& killerView, const Ref<NetworkView>& victimView,
                                    Reason reason, int weaponId) {
    Ref<PlayerController> actor = ParticipantOn(killerView), target = ParticipantOn(victimView);
    if (!actor || !target) return;
    // Looked up before the line is made: if SpriteOf throws, no half-filled copy remains. With a
    // weapon ID of 0 or more the reason is not consulted, and the template's image stays.
    Ref<engine::Sprite> icon = weaponId < 0 ? SpriteOf(reason) : Ref<engine::Sprite>();
    Ref<KillLogElementUI> line = NewLine(killerView, victimView, weaponId);
    if (icon) line->SetSprite(icon);
    ShowFeedLine(*line, VisibilitySide(*actor), VisibilitySide(*target));
}

Ref<KillLogElementUI> KillLogUI::NewLine(const Ref<NetworkView>& killerView, const Ref<NetworkView>& victimView,
                                         int weaponId) {
    Ref<KillLogElementUI> line = defaultListElement->Copy({.parent = &Owner()})->Find<KillLogElementUI>();
    // The first place among the siblings puts the newest line on top.
    line->Place().SetSiblingIndex(0);
    line->Killer = killerView;
    line->Victim = victimView;
    // Every real weapon becomes 0 and negative values pass through: 7 gives 0, and -1 stays -1,
    // which is KillLogElementUI::Joined.
    line->MessageType = std::min(weaponId, 0);
    // The viewer's own published team, which the line compares with both sides to choose between
    // ally and enemy colours.
    line->MyTeam = PublishedTeam(MultiplayerUtilities::LocalPlayer());
    return line;
}

const Ref<engine::Sprite>& KillLogUI::SpriteOf(Reason reason) const {
    switch (reason) {
    case Reason::ReceivedDamage: return _damageReceivedSprite;
    case Reason::FiredWeapon: return _weaponFiredSprite;
    case Reason::EnteredAutoAttackRange: return _enteredAutoAttackRangeSprite;
    case Reason::Collision: return _environmentHitSprite;
    case Reason::HitBySonar: return _hitBySonarSprite;
    }
    // The switch has no default, so a value that matches none of the cases ends here instead of
    // returning nothing.
    throw std::out_of_range("reason");
}

// A bot's design comes from its equipment table, even offline. For people the controller knows the
// ship online, while offline the first design marked as default is taken.
String KillLogUI::DesignOf(const PlayerController& player) const {
    if (player.IsBot()) {
        rooms::PropertyTable equipment = MultiplayerUtilities::GetBotEquipment(player.ViewId());
        return equipment ? equipment.GetOr(EnumText(CustomProperties::SHIP), {}).Or(String("")) : String("");
    }
    if (!MultiplayerUtilities::IsOffline()) return player.GetShipID();
    Ref<SubmarineDef> first = _definitions->SubmarineDefs.Find([](const auto& design) { return design->IsDefault; });
    return first ? first->Id : String("");
}

void KillLogUI::ShowBoatType(const String& designId, engine::Image& small, engine::Image& big) const {
    Ref<SubmarineDef> design = _definitions->SubmarineDefDict.GetOr(designId, nullptr);
    // An ID that is not in the table leaves both images as the template has them.
    if (!design) return;
    // One name serves both sizes; the big sprite has the same name with _Big after it.
    String name = Format("BoatType_{}", EnumText(design->BoatType));
    small.SetSprite(_spriteDatabase->GetSprite(name));
    big.SetSprite(_spriteDatabase->GetSprite(name + "_Big"));
}
