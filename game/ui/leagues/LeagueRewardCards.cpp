/*
 * Fills two reward cards from the definition tables and the sprite database. The box card sets a
 * fixed picture and the box's name and starts a pulse; the emblem card builds one consumable item
 * for each emblem among the rewards. Both work on widgets bound as fields, so those must be set in
 * the template.
 */
#include "game/ui/leagues/LeagueRewardCards.h"

#include "game/core/UIExtensions.h"
#include "sharedlogic/tables/Definitions.h"

COMPONENT(UiLeagueRewardChestItem, FIELD(_titleText), FIELD(_chestImage))
COMPONENT(UiLeagueRewardEmblemItem, FIELD(_titleText), FIELD(_content), FIELD(_emblemPrefub))

void UiLeagueRewardChestItem::SetRewardStateChest(const S::ChestDef& chest) {
    SetChestIcon(_spritesDatabase->GetSprite("PirateBox_Epic"));
    SetTitleText(chest.Name);
}

void UiLeagueRewardChestItem::SetChestIcon(const Ref<engine::Sprite>& icon) {
    _chestImage->SetSprite(icon);
    // The tween never ends by itself, so a later icon change must not start a second one on the
    // same image.
    if (!_pulse.IsPlaying())
        _pulse =
            engine::Tween::Scale(_chestImage, {1.2f, 1.2f, 1}, 1).Loop(engine::Endless, engine::LoopKind::PingPong);
}

void UiLeagueRewardEmblemItem::SetRewardStateEmblem(const List<Ref<ChestsRewardDef>>& rewards) {
    // Old items go first, so a repeated call replaces the emblems; AddEmblem by itself only
    // appends.
    UIExtensions::DestroyChildren(*_content);
    for (const Ref<ChestsRewardDef>& reward : rewards)
        if (reward->ItemType == "emblem") AddEmblem(reward->ItemId, reward->Amount);
}

Ref<Keldrath::UiConsumableItem> UiLeagueRewardEmblemItem::AddEmblem(const String& itemId, int32_t amount) {
    using Keldrath::UiConsumableItem;
    constexpr auto Slot = ModuleSlotType::EmblemSlot;
    const auto& def = _definitions->ConsumableModuleDefDict.At(itemId);
    auto emblem = _emblemPrefub->Owner().Copy({.parent = &_content->Owner()})->Find<UiConsumableItem>();
    emblem->SetSelected(false);
    emblem->SetSlotType(Slot);
    emblem->SetData({.ItemId = def->Id,
                     .Amount = amount,
                     .Tier = def->Tier,
                     .Icon = _spritesDatabase->GetSprite(PictureOf(def->Id, Slot)),
                     .State = UiConsumableItem::GetStateByModuleType(Slot),
                     .Faction = def->Faction});
    return emblem;
}
