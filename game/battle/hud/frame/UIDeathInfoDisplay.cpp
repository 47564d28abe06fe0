/*
 * Setup writes the plain values first, then looks up the projectile, the rank and the boat, each
 * independently of the others. A failed lookup skips only its own part, so an unknown boat still
 * leaves the player's name, the levels and the weapon up to date.
 */
#include "game/battle/hud/frame/UIDeathInfoDisplay.h"

#include "engine/ui/widgets/Image.h"
#include "engine/ui/widgets/Text.h"
#include "game/kit/widgets/SpritesDatabase.h"
#include "game/kit/widgets/SubmarineSprites.h"
#include "game/services/texts/ILocalization.h"
#include "sharedlogic/tables/Definitions.h"
#include "sharedlogic/tables/PseudoDefinitions.h"

COMPONENT(UIDeathInfoDisplay, FIELD(_submarineImage), FIELD(_projectileIcon), FIELD(_playerRankIcon),
          FIELD(_submarineName), FIELD(_submarineLevel), FIELD(_projectileName), FIELD(_playerName),
          FIELD(_playerRankText))

void UIDeathInfoDisplay::Setup(const String& playerName, const String& shipName, int projectileId, int playerRank,
                               int subLevel) {
    // The table of ranks is keyed by text, so the same string serves as label and as key.
    String rank = Format("{}", playerRank);
    _playerName->SetText(playerName);
    _submarineLevel->SetText(Format("{}", subLevel));
    _playerRankText->SetText(rank);

    if (auto projectile = _battleTables->GetProjectileAt(projectileId)) {
        const String& id = projectile->Id();
        // Ids that contain "Main" or "Aux" share one general name and picture for each kind;
        // "Main" is tested first and wins if both occur. Other ids are used as they are.
        SetProjectleInfo(id.Contains("Main") ? "main_torpedo_1" : id.Contains("Aux") ? "aux_torpedo_1" : id);
    }
    if (auto level = _definitions->ExperienceDefDict.GetOr(rank, nullptr))
        _playerRankIcon->SetSprite(_sprites->GetSprite(level->RankIcon));
    if (auto design = _definitions->SubmarineDefDict.GetOr(shipName, nullptr)) {
        _submarineName->SetText(_localization->Get("Ships/" + shipName));
        _submarineImage->SetSprite(_sprites->GetSprite(design->Icon));
    }
}

// One key serves twice: for the localized name, and through PictureOf for the icon of a torpedo
// slot.
void UIDeathInfoDisplay::SetProjectleInfo(const String& key) {
    _projectileName->SetText(_localization->Get(key));
    _projectileIcon->SetSprite(_sprites->GetSprite(PictureOf(key, ModuleSlotType::TorpedoSlot)));
}
