/*
 * Derives everything shown from the ending of the box's id: the rarity picks picture and name, and
 * the matching band id finds the emblem reward.
 */
#include "game/ui/leagues/UiLeaderboardRewardItem.h"

#include "sharedlogic/tables/Definitions.h"

COMPONENT(UiLeaderboardRewardItem, FIELD(_chestIcon), FIELD(_rewardTypeIcon), FIELD(_rewardText), FIELD(_chestText),
          FIELD(_rewardLabel), FIELD(_emblem))

// The tables name a band's emblem like its box, with the band in place of the rarity.
void UiLeaderboardRewardItem::SetViewReward(const String& chestId) {
    String rarity = "common";
    Ref<ChestsRewardDef> emblem;
    // An id "x_epic" looks up "x_top_1". An id with none of these endings stays "common" and gets
    // no emblem.
    for (auto [ending, band] : {std::pair("epic", "top_1"), {"advanced", "top_5"}, {"common", "top_20"}}) {
        if (!chestId.EndsWith(ending)) continue;
        rarity = ending;
        emblem = _definitions->ChestsRewardDefDict.GetOr(chestId.Replace(ending, band), nullptr);
    }
    _chestIcon->SetSprite(_spritesDatabase->GetSprite("LeagueChest_" + rarity));
    if (_chestText) _chestText->SetText(_localization->Get("piratebox_" + rarity));

    _emblem->SetActive(!!emblem);
    // The emblem's widgets are hidden by now, so their old contents can stay.
    if (!emblem) return;
    _rewardTypeIcon->SetSprite(_spritesDatabase->GetSprite(emblem->ItemId + "_ui"));
    _rewardText->SetText(Format("{}", emblem->Amount));
    if (_rewardLabel) _rewardLabel->SetText(_localization->Get(emblem->ItemId));
}
