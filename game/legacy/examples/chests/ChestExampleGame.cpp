/*
 * Translates a chest reward into the name, texts, icon and tint of its card, choosing by ItemType.
 * It keeps nothing between calls, so the same reward can be asked for again at any time.
 */
#include "game/legacy/examples/chests/ChestExampleGame.h"

COMPONENT(ChestExampleGame, FIELD(_testItemSprite), FIELD(_softIcon), FIELD(_hardIcon), FIELD(_ships), FIELD(_items))

ChestsRewardVisualData ChestExampleGame::GetRewardVisualData(const ChestsRewardDef& reward) {
    auto isOfItem = [&](const Ref<engine::Sprite>& sprite) { return sprite->Name() == reward.ItemId; };
    auto currency = [&](const char* name, const Ref<engine::Sprite>& icon) -> ChestsRewardVisualData {
        return {.Name = _localizationData->Get(name),
                .Description = Format("{}", reward.Amount),
                .Icon = icon,
                .BackgroundColor = {1, 1, 1, 0.3f}};
    };
    if (reward.ItemType == "soft_currency") return currency("Gold", _softIcon);
    if (reward.ItemType == "hard_currency") return currency("Crystal Packs", _hardIcon);
    // The text key joins the word and the id: ItemId "7" looks up "Ship7".
    if (reward.ItemType == "ship")
        return {.Name = _localizationData->Get("Ship" + reward.ItemId),
                .Icon = _ships.Find(isOfItem),
                .BackgroundColor = {0.5f, 1, 0.25f, 0.3f}};
    // Tiers count from zero but are shown from one, so tier 0 reads "Reward lvl: 1".
    if (reward.ItemType == "item")
        return {.Name = _localizationData->Get(reward.ItemId),
                .RewardLevelString = Format("Reward lvl: {}", reward.Tier + 1),
                .Icon = _items.Find(isOfItem),
                .BackgroundColor = {1, 0.5f, 0.25f, 0.3f}};
    // Any other type shows its raw id and description, untranslated, and hands the amount over as
    // a number instead of writing it into the description.
    return {.Name = reward.Id, .Description = reward.Description, .Icon = _testItemSprite, .Amount = reward.Amount};
}
