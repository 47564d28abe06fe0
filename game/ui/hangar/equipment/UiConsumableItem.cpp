#include "game/ui/hangar/equipment/UiConsumableItem.h"

#include "game/kit/widgets/ShowPart.h"

namespace Keldrath {

COMPONENT(UiConsumableItem, BASE(ContentItem), FIELD(_typeBack), FIELD(_typeSlotImageStates), FIELD(_typeImage),
          FIELD(_typeSlotImage), FIELD(_factionBack), FIELD(_factionImageStates), FIELD(_rarityBack),
          FIELD(_selectImage), FIELD(_icon), FIELD(_amountText), FIELD(_tierImage), FIELD(_shadowImage),
          FIELD(_shadowBackImage), FIELD(_uncommonColor), FIELD(_rareColor), FIELD(_mythicColor), FIELD(_slotType),
          FIELD(_loadedMark), FIELD(_uncompatibleMark), HANDLER(OnItemClick))

void UiConsumableItem::SetPicture(const Ref<engine::Image>& image, const List<Ref<engine::Sprite>>& sprites,
                                  int index) {
    if (image && index < sprites.Count() && sprites[index]) image->SetSprite(sprites[index]);
}

static void Inset(engine::Image& image, Vec2 lowerLeft, Vec2 upperRight) {
    image.Place().SetLowerLeftOffset(lowerLeft);
    image.Place().SetUpperRightOffset(upperRight);
}

void UiConsumableItem::SetData(const ConsumableItemRenderData& data) {
    _renderData = data;
    if (_amountText) {
        _amountText->Owner().SetActive(data.Amount > 0);
        _amountText->SetText(Format("{}", data.Amount));
    }
    if (_tierImage) {
        _tierImage->Owner().SetActive(data.Tier != 0);
        if (data.Tier) _tierImage->SetSprite(_spritesDatabase->GetSprite(Format("rar_{}", data.Tier)));
    }
    Show(_loadedMark, data.Loaded);
    Show(_uncompatibleMark, data.Uncompatible);
    SetState();
    SetPicture(_factionBack, _factionImageStates, data.Faction == SubmarineFaction::East ? 1 : 0);
    if (_rarityBack) {
        using enum ConsumableModuleRarity;
        Colour clear(0, 0, 0, 0);
        _rarityBack->SetColour(data.Rarity == Common     ? clear
                               : data.Rarity == Uncommon ? _uncommonColor
                               : data.Rarity == Rare     ? _rareColor
                               : data.Rarity == Mythic   ? _mythicColor
                                                         : Colour());
    }
    int kind = _slotType == ModuleSlotType::EmblemSlot ? 2 : _slotType == ModuleSlotType::TorpedoSlot ? 1 : 0;
    SetPicture(_typeBack, _typeSlotImageStates, kind);
    SetPicture(_typeImage, _typeSlotImage, kind);
    SetColorState();
}
void UiConsumableItem::SetData(const ConsumableItemRenderData& data, Colour iconColor) {
    SetData(data);
    SetIconColor(iconColor);
}

void UiConsumableItem::SetState() {
    bool isEmpty = _renderData.State == ConsumableItemState::Empty,
         isLocked = _renderData.State == ConsumableItemState::Lock;
    if (isLocked)
        Inset(*_icon, {25, 30}, {-27, -20});
    else if (isEmpty)
        Inset(*_icon, {60, 20}, {-10, -70});
    else
        Inset(*_icon, {10, 20}, {-12, -25});
    _icon->SetColour(Colour(1, 1, 1, isLocked ? 0.2f : 1));
    if (_typeImage) _typeImage->Owner().SetActive(isEmpty);
    _icon->SetSprite(_renderData.Icon);
}

// Paints and decals lie on a shadow; a paint that the player does not own is grey.
void UiConsumableItem::SetColorState() {
    bool isDefault = _renderData.ItemId == "default", isDecal = _renderData.State == ConsumableItemState::Decal;
    bool isPaint = isDecal || _renderData.State == ConsumableItemState::Color,
         isOwned = _renderData.Amount > 0 || isDecal;
    if (isDefault) _icon->SetColour({});
    if (_shadowImage) _shadowImage->Owner().SetActive(isPaint && !isDefault);
    if (_shadowBackImage) _shadowBackImage->Owner().SetActive(isPaint && !isDefault && !isOwned);
    if (isDefault || !isPaint) return;
    _icon->Place().SetSizeDelta({});
    _icon->SetColour(isOwned ? Colour() : Colour(0.5f, 0.5f, 0.5f, 1));
    if (!_shadowImage) return;
    _shadowImage->Place().SetSizeDelta({});
    _shadowImage->SetSprite(_spritesDatabase->GetSprite(isOwned ? "IconShadow1" : "IconShadow2"));
}

void UiConsumableItem::SetSelected(bool selected) {
    _selected = selected;
    if (_selectImage) _selectImage->Owner().SetActive(selected);
}
void UiConsumableItem::OnItemClick() {
    if (auto call = _renderData.SelectAction) call(*this);
}

ConsumableItemState UiConsumableItem::GetStateByModuleType(ModuleSlotType type) {
    return type == ModuleSlotType::EmblemSlot    ? ConsumableItemState::Emblem
           : type == ModuleSlotType::TorpedoSlot ? ConsumableItemState::Torpedo
                                                 : ConsumableItemState::Module;
}

} // namespace Keldrath
