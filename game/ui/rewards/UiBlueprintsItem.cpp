/*
 * Shows a blueprint's icon, tier and count, and explains its line in a message box on a press.
 * Both SetBlueBrintView variants store the type and tier, which the getters and the description
 * read later; the one that takes an enum shows the player's stock, the one that takes a name shows
 * a given amount.
 */
#include "game/ui/rewards/UiBlueprintsItem.h"

#include "game/kit/framework/MessageBoxScreen.h"

DATA(BluprientIconType, FIELD(type), FIELD(icon))
COMPONENT(UiBlueprintsItem, FIELD(_blueprintIcon), FIELD(_tierImage), FIELD(_bgImage), FIELD(_blueprintCount),
          FIELD(_descriptionButton), FIELD(_blueprintsIcon), FIELD(_tierColor), HANDLER(OnShowDescription))

void UiBlueprintsItem::OnCreated() {
    if (_descriptionButton) _descriptionButton->OnClick.Subscribe(this, &UiBlueprintsItem::OnShowDescription);
}

void UiBlueprintsItem::SetBlueBrintView(SubmarineBlueprintType type, int32_t tierCount) {
    _type = type;
    tier = tierCount;
    // A type without an entry leaves the previous icon in place.
    for (const Ref<BluprientIconType>& entry : _blueprintsIcon)
        if (entry->type == type) SetBlueprintIcon(entry->icon);
    SetBlueprintText(_blueprintModule->GetSubmarineBlueprintsAmount(type, tier));
    SetTierBlueprint(tier);
}

// The name must match an enum name exactly; otherwise the line is None. The amount is written last
// because the other variant has just put the player's stock there.
void UiBlueprintsItem::SetBlueBrintView(const String& type, int32_t tierCount, int32_t amount) {
    auto line = SubmarineBlueprintType::None;
    for (const EnumValue& known : EnumNames<SubmarineBlueprintType>())
        if (type.View() == known.name) line = static_cast<SubmarineBlueprintType>(known.value);
    SetBlueBrintView(line, tierCount);
    SetBlueprintText(amount);
}

void UiBlueprintsItem::SetBlueprintText(int32_t count) {
    if (_blueprintCount) _blueprintCount->SetText(Format("{}", count));
}

void UiBlueprintsItem::SetBlueprintIcon(const Ref<engine::Sprite>& icon) {
    if (_blueprintIcon) _blueprintIcon->SetSprite(icon);
}

void UiBlueprintsItem::SetTierBlueprint(int32_t shownTier) {
    if (_tierImage) {
        _tierImage->Owner().SetActive(true);
        _tierImage->SetSprite(_spritesDatabase->GetSprite(Format("rar_{}", shownTier)));
    }
    // Tiers count from 1 and colours from 0: with five colours, tier 5 takes index 4, while tiers
    // 0 and 6 leave the colours as they were.
    if (!_bgImage || shownTier < 1 || _tierColor.Count() < shownTier) return;
    _bgImage->SetColour(_tierColor[shownTier - 1]);
    if (_tierImage) _tierImage->SetColour(_tierColor[shownTier - 1]);
}

// The name of the line is the caption's key, and with "Blueprint" added the key of the
// description.
void UiBlueprintsItem::OnShowDescription() {
    String line(EnumText(_type));
    Keldrath::MessageBoxScreen::Show({.Caption = _localization->Get(line),
                                      .Description = _localization->Get(line + "Blueprint"),
                                      .ButtonALabel = _localization->Get("OK"),
                                      .ButtonAAction = [] {}});
}
