/*
 * Keeps a strip of icons in step with the players of one side. Spawn events add an entry, destroy
 * events remove it, and both work on the same list of player and icon pairs. Each frame then
 * recolours the icons by whether their player is still alive.
 */
#include "game/battle/hud/frame/UITeamPanel.h"

#include "engine/ui/widgets/Image.h"
#include "game/battle/player/PlayerController.h"
#include "game/battle/vessels/ShipBase.h"
#include "game/kit/widgets/SpritesDatabase.h"
#include "sharedlogic/tables/Definitions.h"

COMPONENT(UITeammateIcon, FIELD(_IconBig), FIELD(_Icon))
COMPONENT(UITeamPanel, FIELD(_allyColor), FIELD(_bigColor), FIELD(_deadColor), FIELD(_enemyColor), FIELD(_myTeam),
          FIELD(_teammatePrefab))

void UITeamPanel::OnCreated() {
    PlayerController::GlobalOnPlayerSpawn.Subscribe(this, &UITeamPanel::Add);
    PlayerController::GlobalOnPlayerDestroy.Subscribe(this, &UITeamPanel::Remove);
}

void UITeamPanel::Add(const Ref<PlayerController>& player) {
    const Ref<PlayerController>& local = PlayerController::GlobalPlayer;
    // The comparison is true for an ally, so a strip with _myTeam unset takes the players for whom
    // it is false. It needs both the local player and the spawned vessel.
    if (!local || !player->Ship() || (player->GetTeam() == local->GetTeam()) != _myTeam) return;
    // A repeated spawn event for the same player must not make a second icon.
    if (std::ranges::any_of(_teammates, [&](const auto& entry) { return entry.first == player; })) return;

    Ref<engine::Object> entry = _teammatePrefab->Copy({.parent = &Owner()});
    entry->SetActive(true);
    Ref<UITeammateIcon> icon = entry->Find<UITeammateIcon>();
    // Stored before the definition is looked up, so a vessel without one still gets an icon that
    // is coloured and removed like the others.
    _teammates.emplace_back(player, icon);
    icon->_Icon->SetColour(LivingColour());
    icon->_IconBig->SetColour(_bigColor);

    Ref<SubmarineDef> design = _definitions->SubmarineDefDict.GetOr(player->Ship()->ShipID, nullptr);
    if (!design) return;
    std::string_view type = EnumText(design->BoatType);
    bool hasClass = design->SubClass != RuzivevedOubClass::None;
    // The small icon prefers the subclass and falls back to the boat type; the big one goes by
    // boat type alone.
    icon->_Icon->SetSprite(_spriteDatabase->GetSprite(hasClass ? EnumText(design->SubClass) : type));
    icon->_IconBig->SetSprite(_spriteDatabase->GetSprite(Format("BoatType_{}_Big", type)));
    if (design->BoatType == SubmarineType::Heavy) {
        // The same offset on both corners shifts the icon by 6 without stretching it.
        icon->_Icon->Place().SetLowerLeftOffset({6, 0});
        icon->_Icon->Place().SetUpperRightOffset({6, 0});
    }
}

void UITeamPanel::Remove(const Ref<PlayerController>& player) {
    // A player who was filtered out in Add matches no entry, so nothing happens for them.
    std::erase_if(_teammates, [&](const auto& entry) {
        if (entry.first != player) return false;
        entry.second->Owner().Destroy();
        return true;
    });
}

void UITeamPanel::OnFrame() {
    if (!PlayerController::GlobalPlayer) return;
    for (const auto& [player, icon] : _teammates) // who left the room, or lost the boat, is afloat no more
        icon->_Icon->SetColour(!player || player->IsDead() ? _deadColor : LivingColour());
}
