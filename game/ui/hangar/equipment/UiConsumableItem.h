// A cell that shows one module, torpedo, emblem, paint or decal, or an empty or locked place. Cells are used again and
// again: `SetData` draws all of it anew.
#pragma once

#include "engine/ui/widgets/Image.h"
#include "engine/ui/widgets/Text.h"
#include "game/kit/widgets/ContentItem.h"
#include "game/kit/widgets/SpritesDatabase.h"
#include "game/kit/widgets/SubmarineSprites.h"
#include "sharedlogic/modules/ConsumableModule.h"

namespace Keldrath {

ENUM_HERE(ConsumableItemState, Empty, Lock, Module, Torpedo, Emblem, Color, Decal)

class UiConsumableItem;

struct ConsumableItemRenderData {
    String ItemId = "";
    int Amount = 0, Tier = 0; // not shown when 0
    Ref<engine::Sprite> Icon;
    std::function<void(UiConsumableItem&)> SelectAction;
    bool Loaded = false;       // in one of the boat's slots
    bool InActiveSlot = false; // in the selected one
    bool Uncompatible = false; // does not fit the boat
    ConsumableItemState State = ConsumableItemState::Empty;
    SubmarineFaction Faction = SubmarineFaction::None;
    ConsumableModuleRarity Rarity = ConsumableModuleRarity::Common;
    String Type = "";
};

class UiConsumableItem : public ContentItem {
public:
    void SetData(const ConsumableItemRenderData& data);
    void SetData(const ConsumableItemRenderData& data, Colour iconColor);
    const ConsumableItemRenderData& Data() const { return _renderData; }
    void SetIconColor(Colour colour) { _icon->SetColour(colour); }
    bool Selected() const { return _selected; }
    void SetSelected(bool selected);
    ModuleSlotType SlotType() const { return _slotType; }
    void SetSlotType(ModuleSlotType type) { _slotType = type; }
    void OnItemClick();

    static ConsumableItemState GetStateByModuleType(ModuleSlotType type);

private:
    void SetState();
    void SetColorState();
    static void SetPicture(const Ref<engine::Image>& image, const List<Ref<engine::Sprite>>& sprites, int index);

    Ref<engine::Image> _typeBack, _typeImage, _factionBack, _rarityBack, _selectImage, _icon, _tierImage, _shadowImage,
        _shadowBackImage;
    List<Ref<engine::Sprite>> _typeSlotImageStates, _typeSlotImage, _factionImageStates;
    Ref<engine::Text> _amountText;
    Ref<engine::Object> _loadedMark, _uncompatibleMark;
    Colour _uncommonColor, _rareColor, _mythicColor;
    ModuleSlotType _slotType = ModuleSlotType::ConsumableSlot;
    Service<SpritesDatabase> _spritesDatabase;
    ConsumableItemRenderData _renderData;
    bool _selected = false;
};

} // namespace Keldrath
