/*
 * Fills three display-only parts of a profile from values handed in by the caller. The league part
 * formats its numbers and leaves the league's title to its name item. The boat card takes its
 * texts and pictures from the boat's definition and blanks itself when there is none. The flag
 * turns a faction, given as a value or as text, into sprites and a tint.
 */
#include "game/ui/profile/ProfileWidgets.h"

#include "game/kit/framework/UiSubmarineItemView.h"
#include "game/services/texts/Grouped.h"
#include "game/services/texts/LocalizationString.h"

COMPONENT(UIElementLeague, FIELD(_leagueTypeText), FIELD(_leagueScoreText), FIELD(_leagueNameText))
COMPONENT(UIElementFavBoat, FIELD(_flagIcon), FIELD(_submarineIcon), FIELD(_frameImage), FIELD(_overlayImage),
          FIELD(_titleText))
COMPONENT(UIElementFactionFlag, FIELD(_fractionImage), FIELD(_flagImage), FIELD(_overlayImage),
          FIELD(_fractionIconSprites), FIELD(_fractionFlagSprites))

void UIElementLeague::SetLeague(int32_t leagueLevel, const String& leagueType, int32_t leagueScore) {
    _leagueTypeText->SetText(leagueType);
    _leagueNameText->SetDataLeagueTitle(leagueLevel);
    _leagueScoreText->SetText(Grouped(leagueScore));
}

// Without a definition the early return comes only after the title, icon, flag and frame are
// switched off, so a card filled before does not keep showing its old boat.
void UIElementFavBoat::Initialize(const Ref<S::SubmarineDef>& def) {
    _titleText->SetEnabled(!!def);
    _submarineIcon->SetEnabled(!!def);
    _flagIcon->SetEnabled(!!def);
    // The test of the reference comes first, because this line also runs for an empty card.
    _frameImage->SetEnabled(def && def->Id.Contains("prem"));
    if (!def) return;
    _titleText->SetText(_localization->Get(LocalizationString(*def)));
    _submarineIcon->SetSprite(_spritesDatabase->GetSprite(def->Icon + "_full"));
    _flagIcon->SetSprite(_spritesDatabase->GetSprite(def->Country));
    _overlayImage->SetColour(Keldrath::UiSubmarineRenderData::GetFactionColour(def->Faction));
}

// Case does not matter: "West" and "WEST" both become "west". Null or an unfamiliar name ends as
// None.
void UIElementFactionFlag::SetupFaction(const String& factionName) {
    String name = factionName.IsNull() ? String("") : factionName.ToLower();
    SetupFaction(name == "west"   ? SubmarineFaction::West
                 : name == "east" ? SubmarineFaction::East
                                  : SubmarineFaction::None);
}

void UIElementFactionFlag::SetupFaction(SubmarineFaction faction) {
    auto draw = [faction](const Ref<engine::Image>& image, const List<SubmarineFactionSprites>& sprites) {
        if (!image) return;
        // A faction for which no sprite comes back hides the image instead of leaving the last
        // flag on it.
        Ref<engine::Sprite> sprite = SpriteOf(sprites, faction);
        image->SetSprite(sprite);
        image->SetEnabled(!!sprite);
    };
    draw(_flagImage, _fractionFlagSprites);
    draw(_fractionImage, _fractionIconSprites);
    if (_overlayImage) _overlayImage->SetColour(Keldrath::UiSubmarineRenderData::GetFactionColour(faction));
}
