/*
 * Fills a panel with the name, text, icon, tier and faction back of one item. SetInfoModule is the
 * way in: paints and decals go on to SetCustomizationInfo, other items get their text from
 * TorpedoText or ModuleText, and both ways end in Show. ClearInfoModule and SetNoDescription serve
 * the case of no item, and Show hides the no-item text again. An emblem also goes onto the boat in
 * the scene, so it has to be taken back when another item is described or the panel is disabled.
 */
#include "game/ui/hangar/equipment/UiModuleInfoPanel.h"

#include "engine/core/Scenes.h"
#include "game/battle/vessels/ColorMap.h"
#include "game/battle/vessels/ShipBase.h"
#include "game/core/Utilities.h"

#include <cmath>

namespace Keldrath {

COMPONENT(UiModuleInfoPanel, FIELD(_descriptionText), FIELD(_nameText), FIELD(_noText), FIELD(_amountText),
          FIELD(_image), FIELD(_tierImage), FIELD(_backImage), FIELD(_backStateImage), FIELD(_colors))

static int Nearest(float value) { return static_cast<int>(std::nearbyint(value)); }

// The name text and the image must be set in the template. The other widgets are optional, so that
// smaller panels can leave them out.
void UiModuleInfoPanel::Show(const String& name, const String& description, const UiConsumableItem& item, int stars,
                             Colour iconColour) {
    if (_noText) _noText->Owner().SetActive(false);
    _nameText->SetText(name);
    if (_descriptionText) _descriptionText->SetText(description);
    SetStars(stars);
    // ClearInfoModule switches the image off, so it has to come on again here.
    _image->Owner().SetActive(true);
    _image->SetSprite(item.Data().Icon);
    _image->SetColour(iconColour);
    SetBack(item.Data().Faction);
}

void UiModuleInfoPanel::SetInfoModule(const UiConsumableItem& item, const Ref<ColorMap>& colorMap,
                                      const Ref<engine::Image>& iconShadow, const String& choosedCustType) {
    const ConsumableItemRenderData& data = item.Data();
    // Paints and decals must leave before the lookup below, which takes the item's id for the id
    // of a module.
    if (data.State == ConsumableItemState::Color || data.State == ConsumableItemState::Decal)
        return SetCustomizationInfo(item, colorMap, iconShadow, choosedCustType);
    const ConsumableModuleDef& module = *_definitions->ConsumableModuleDefDict.At(data.ItemId);
    String description = _localization->Get(module.Id + "_description");
    Ref<ProjectileDef> torpedo = data.State == ConsumableItemState::Torpedo
                                     ? _pseudoDefinitions->GetProjectileDef(module.Id.View())
                                     : Ref<ProjectileDef>();
    // A torpedo without a projectile definition still gets its description, just without the
    // figures.
    String text = data.State != ConsumableItemState::Torpedo ? ModuleText(module, module.Id + "_description")
                  : torpedo                                  ? TorpedoText(*torpedo) + "\n" + description
                                                             : "\n" + description;
    Show(_localization->Get(module.Id), text, item, module.Tier, {});
    // Describing anything but an emblem takes back one that was tried on before.
    if (Ref<ShipBase> boat = engine::Scenes::Find<ShipBase>())
        data.State == ConsumableItemState::Emblem ? boat->SetShipEmblem(data.ItemId) : boat->RestoreEmblem();
}

String UiModuleInfoPanel::TorpedoText(const ProjectileDef& torpedo) const {
    auto percent = [](float share) { return fmt::format("{}%", Nearest(share * 100)); };
    // The multipliers become differences from normal damage: 1.2 for light and 0.9 for heavy boats
    // read "+20% / -10%". Equal values are written once, and the minus sign comes with the number
    // itself.
    float light = torpedo.WeaponDmgMulLightBoats() - 1, heavy = torpedo.WeaponDmgMulHeavyBoats() - 1;
    std::string damage = (light > 0 ? "+" : "") + percent(light);
    if (heavy != light) damage += (heavy > 0 ? " / +" : " / ") + percent(heavy);
    return Format("{}: {} \n{}: {}\n{}: {}", _localization->Get("torpedoDamageDescription"), damage,
                  _localization->Get("torpedoRangeDescription"), Nearest(2 * torpedo.FireRange()),
                  _localization->Get("torpedoSpeedDescription"), Nearest(torpedo.Speed()));
}

String UiModuleInfoPanel::ModuleText(const ConsumableModuleDef& module, const String& key) const {
    String time = module.Time != 0 ? Format("{}", module.Time) : String(""), amount = "";
    if (auto buff = _definitions->ConsumableModuleBuffDefs.Find(
            [&](const Ref<ConsumableModuleBuffDef>& one) { return one->ModuleId == module.Id; })) {
        // A value of 0.15 gives 15 and -0.3 gives 30. From 100 up the value counts as a
        // multiplier, and only the part above the whole is shown: 1.25 gives 125, then 25.
        int percent = std::abs(Nearest(100 * buff->Value)); // the text says whether it is less or more
        amount = Format("{}", percent < 100 ? percent : percent - 100);
    }
    // The order is fixed by the texts: time, amount, cooldown. Time and amount are empty strings
    // when the module has none.
    return "\n" + _localization->Format(key, {time, amount, Format("{}", module.Cooldown)});
}

void UiModuleInfoPanel::SetCustomizationInfo(const UiConsumableItem& item, const Ref<ColorMap>& colorMap,
                                             const Ref<engine::Image>& iconShadow, const String& choosedCustType) {
    const ConsumableItemRenderData& data = item.Data();
    bool isDefault = data.ItemId == "default";
    if (iconShadow) iconShadow->Owner().SetActive(!isDefault);
    // Decals and the default item may have no paint definition; they then start as Common with no
    // colour type.
    Ref<SubmarineColorsDef> paint = _customizationModule->GetColorDefById(data.ItemId);
    ConsumableModuleRarity rarity = paint ? paint->Rarity : ConsumableModuleRarity::Common;
    String colorType = paint ? paint->ColorType : String("");
    // An unknown colour type leaves the key empty, and the name below then skips the lookup for
    // it.
    String type = colorType == "Color"        ? "colors"
                  : colorType == "Camouflage" ? "camouflage"
                  : colorType == "Event"      ? "EventQuestButtonLabel"
                                              : "";
    if (data.State == ConsumableItemState::Decal) {
        if (Ref<SubmarineDecalsDef> decal = _customizationModule->GetDecalDefById(data.ItemId)) rarity = decal->Rarity;
        type = "decals";
    }
    String rarityText = "";
    // A rarity without a colour in the template gets no rarity line instead of reading past the
    // list.
    if (int index = static_cast<int>(rarity); index >= 0 && index < _colors.Count())
        rarityText = Format("<color=#{}>{}", Utilities::ColorToHex(_colors[index]),
                            _localization->Get(String(EnumText(rarity))));
    // The default item stands for taking the paint or decal off, so its name depends on the tab it
    // was chosen in. Other items replace this name below.
    String name = choosedCustType == "Colors"   ? _localization->Get("removeColor")
                  : choosedCustType == "Decals" ? _localization->Get("removeDecal")
                                                : String("");
    if (!isDefault)
        name = Format("<color=#FFFFFF>{}\n<color=#AAAAAA><size=80%>{}\n{}", _localization->Get(data.ItemId),
                      type == "" ? type : _localization->Get(type), rarityText);
    // Only plain colours tint the icon; other paints and decals keep the default colour.
    Colour tint;
    if (colorMap && colorType == "Color")
        if (const Colour* solid = colorMap->SolidColorMap.Find(data.ItemId)) tint = *solid;
    Show(name, "", item, data.Tier, tint);
    if (!_amountText) return;
    _amountText->Owner().SetActive(data.Amount > 0);
    _amountText->SetText(Format("{}", data.Amount));
}

// Leaves the no-item text alone, so it can be combined with SetNoDescription in either order.
void UiModuleInfoPanel::ClearInfoModule() {
    if (_tierImage) _tierImage->Owner().SetActive(false);
    _image->Owner().SetActive(false);
    _nameText->SetText("");
    if (_descriptionText) _descriptionText->SetText("");
    if (_backImage) _backImage->SetEnabled(false);
}
void UiModuleInfoPanel::SetNoDescription(const UiConsumableItem& item) {
    _noText->Owner().SetActive(true);
    _noText->SetText(_localization->Get(Format("No{}", EnumText(item.SlotType()))));
}
void UiModuleInfoPanel::SetStars(int count) {
    if (!count || !_tierImage) return;
    _tierImage->Owner().SetActive(true);
    _tierImage->SetSprite(_spritesDatabase->GetSprite(Format("rar_{}", count)));
}
// The faction's number is the index into the sprites. Without a faction the back is switched off.
void UiModuleInfoPanel::SetBack(SubmarineFaction faction) {
    int index = static_cast<int>(faction);
    if (!_backImage || index >= _backStateImage.Count()) return;
    _backImage->SetEnabled(faction != SubmarineFaction::None);
    if (_backStateImage[index]) _backImage->SetSprite(_backStateImage[index]);
}
// An emblem that was only being looked at must not stay on the boat after the panel has gone.
void UiModuleInfoPanel::OnDisabled() {
    if (Ref<ShipBase> boat = engine::Scenes::Find<ShipBase>()) boat->RestoreEmblem();
}

} // namespace Keldrath
