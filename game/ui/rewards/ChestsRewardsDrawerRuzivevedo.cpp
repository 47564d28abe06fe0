/*
 * Fills a reward card. Draw settles which item to show, sets the colours and the frame by rarity,
 * and lets SetItemView choose the picture, name and amount by the reward's type. Plain types go
 * straight to Show, which looks up a sprite and a text; paints, blueprints and lockers first pass
 * through a method of their own. Draw also leaves the text that OnClickDescription opens later.
 */
#include "game/ui/rewards/ChestsRewardsDrawerRuzivevedo.h"

#include "engine/maths/Random.h"
#include "game/battle/vessels/ColorMap.h"
#include "game/services/texts/Grouped.h"
#include "game/ui/rewards/UiBlueprintsItem.h"
#include "game/ui/rewards/UiSmallNotification.h"
#include "sharedlogic/modules/CustomizationModule.h"
#include "sharedlogic/modules/ExperienceModule.h"
#include "sharedlogic/tables/Definitions.h"

using namespace engine;

COMPONENT(ChestsRewardsDrawerRuzivevedo, BASE(ChestsRewardDrawer), FIELD(_uncommonColor), FIELD(_rareColor),
          FIELD(_mythicColor), FIELD(_commonSprite), FIELD(_mythicSprite), FIELD(_name), FIELD(_amount), FIELD(_icon),
          FIELD(_colorIcon), FIELD(_frame), FIELD(_bkgImage), FIELD(_light), FIELD(_days), FIELD(_blueprint),
          FIELD(_anim), FIELD(_isRoulette), FIELD(_isUpperFont), HANDLER(OnClickDescription))

void ChestsRewardsDrawerRuzivevedo::Draw(const Ref<ChestsRewardDef>& given) {
    if (_anim) _anim->Stop();
    Ref<ChestsRewardDef> reward = given->ItemId.IsNullOrEmpty() ? GetConsumableRandomReward(*given) : given;
    SetRarityView(reward->Rarity);
    if (_isRoulette) SetRouletteView(reward->Rarity);
    // SetColorView and SetBpView hide the icon in favour of another image, so each drawing starts
    // again from the plain icon.
    _icon->Owner().SetActive(true);
    _colorIcon->Owner().SetActive(false);
    if (_blueprint) _blueprint->Owner().SetActive(false);
    SetItemView(*reward);
    // Has to follow SetItemView, which writes the name.
    if (_isUpperFont) _name->SetText(_name->GetText().ToUpper());
    if (_anim) _anim->Play(_anim->StateName());
    description = _localizationData->Get("Description_" + reward->ItemType);
}

// A reward that is still to be drawn shows one of the things that it may become.
Ref<ChestsRewardDef> ChestsRewardsDrawerRuzivevedo::GetConsumableRandomReward(const ChestsRewardDef& reward) const {
    using enum S::ConsumableModuleType;
    // The limits are inclusive: with moduleTierMin 2 and moduleTierMax 4, tiers 2, 3 and 4
    // qualify. Without limits nothing is a candidate.
    Ref<ChestRewardModifierDef> limits = _experienceModule->GetChestRewardModifierDef();
    auto isCandidate = [&](const ConsumableModuleDef& def) {
        auto within = [&](int32_t least, int32_t most) { return def.Tier >= least && def.Tier <= most; };
        if (reward.ItemType == "module")
            return (def.Type == Active || def.Type == Passive) && within(limits->moduleTierMin, limits->moduleTierMax);
        if (reward.ItemType == "torpedo")
            return def.Type == Torpedo && within(limits->torpTierMin, limits->torpTierMax);
        if (reward.ItemType == "emblem")
            return def.Type == Emblem && within(limits->emblemTierMin, limits->emblemTierMax);
        return reward.ItemType == "color" && def.Type == Color && def.Tier == 1;
    };
    List<String> candidates;
    for (const Ref<ConsumableModuleDef>& def : _definitions->ConsumableModuleDefs)
        if (limits && isCandidate(*def)) candidates.Add(def->Id);
    // The choice goes into a copy, so the given reward keeps its empty id and each drawing picks
    // anew. Without candidates, as for a blueprint, the id stays empty and SetItemView deals with
    // that.
    auto shown = New<ChestsRewardDef>(reward);
    if (!candidates.IsEmpty()) shown->ItemId = candidates[Random::Shared().Range(0, candidates.Count())];
    return shown;
}

void ChestsRewardsDrawerRuzivevedo::SetRarityView(int32_t rarity) {
    SetRarityColor(_light, rarity);
    SetRarityColor(_bkgImage, rarity);
    SetRarityFrame(rarity);
}

// Rarities 1, 2 and 3 have colours of their own; any other number gives white, which also replaces
// the tint of an earlier drawing.
void ChestsRewardsDrawerRuzivevedo::SetRarityColor(const Ref<Image>& image, int32_t rarity) const {
    if (!image) return;
    image->SetColour(rarity == 1   ? _uncommonColor
                     : rarity == 2 ? _rareColor
                     : rarity == 3 ? _mythicColor
                                   : Colour{1, 1, 1});
}

void ChestsRewardsDrawerRuzivevedo::SetRarityFrame(int32_t rarity) {
    if (_frame) _frame->SetSprite(rarity > 2 ? _mythicSprite : _commonSprite);
}

// The tint goes on _icon, so a paint, which SetColorView shows in _colorIcon, is not affected by
// it.
void ChestsRewardsDrawerRuzivevedo::SetRouletteView(int32_t rarity) {
    SetRarityColor(_icon, rarity);
    _amount->SetColour(_icon->Colour());
}

void ChestsRewardsDrawerRuzivevedo::SetItemView(const ChestsRewardDef& reward) {
    static constexpr std::pair<const char*, const char*> CurrencyNames[] = {{"soft_currency", "Gold"},
                                                                            {"hard_currency", "Crystal Packs"},
                                                                            {"key_currency", "Keys Packs"},
                                                                            {"material_currency", "material_currency"},
                                                                            {"collect_currency", "Details Packs"}};
    const String &type = reward.ItemType, &id = reward.ItemId;
    // A premium of Amount 7 leaves the amount blank and puts the 7 into the days text, if the card
    // has one. A submarine counts as 1 whatever its Amount says.
    bool isOne = type == "premium" || type == "locker";
    _amount->SetText(isOne ? String("") : Grouped(type == "submarine" ? 1 : reward.Amount));
    if (_days)
        _days->SetText(type == "premium" ? _localizationData->Format("offers_time_days", {Format("{}", reward.Amount)})
                                         : String(""));

    // The order of the checks matters: blueprints and premium can do without an item id, so they
    // come before the test for an empty one. League emblems come before the other emblems, whose
    // ids are shortened to find the picture.
    if (type == "bp") return SetBpView(reward);
    if (type == "premium") return Show("premium_icon", "hangar_premium");
    if (id.IsNullOrEmpty()) return Show(nullptr, ""); // there was nothing to choose from
    for (auto [currency, name] : CurrencyNames)
        if (type == currency) return Show(id, name);
    if (type == "event_points") return Show("event_score_icon_1", "event_points");
    if (type == "color") return SetColorView(id);
    if (type == "locker") return SetLockerView(id);
    if (type == "emblem" && id.Contains("league")) return Show(id + "_ui", id);
    if (type == "emblem" || type == "torpedo" || type == "module") return Show(GetFixedIconNameByModuleId(id), id);
    if (type != "submarine") return Show(nullptr, id);
    Ref<SubmarineDef> boat = _definitions->SubmarineDefDict.GetOr(id, nullptr);
    Show(boat ? boat->Icon : String(), "Ships/" + id);
}

// A null sprite name hides the icon, while an empty one is still looked up.
void ChestsRewardsDrawerRuzivevedo::Show(const String& sprite, const String& nameKey) {
    _icon->SetSprite(sprite.IsNull() ? Ref<Sprite>() : _spritesDatabase->GetSprite(sprite));
    _icon->SetEnabled(!sprite.IsNull()); // an image without a sprite is a white square
    _name->SetText(_localizationData->Get(nameKey));
}

// Cuts off the last two characters, so "engine_3" becomes "engine"; the grade has to be a suffix
// of just that length. An id shorter than two characters comes back whole.
String ChestsRewardsDrawerRuzivevedo::GetFixedIconNameByModuleId(const String& moduleId) {
    std::string_view id = moduleId.View();
    return id.size() < 2 ? moduleId : String(id.substr(0, id.size() - 2));
}

// The definition decides between a plain colour, whose swatch is tinted from SolidColorMap, and a
// camouflage, whose swatch stays white. A paint without a definition counts as a camouflage, and
// one without a swatch gets the "default" sprite.
void ChestsRewardsDrawerRuzivevedo::SetColorView(const String& paint) {
    Ref<SubmarineColorsDef> def = _customizationModule->GetColorDefById(paint);
    bool isPlain = def && def->ColorType == "Color";
    Ref<ColorMap> looks = ColorMap::Get();
    Ref<Sprite> swatch = looks->ColorIconMap.GetOr(paint, nullptr);
    _icon->Owner().SetActive(false);
    _colorIcon->Owner().SetActive(true);
    _colorIcon->SetSprite(swatch ? swatch : _spritesDatabase->GetSprite("default"));
    _colorIcon->SetColour(isPlain ? looks->SolidColorMap.GetOr(paint, {1, 1, 1}) : Colour{1, 1, 1});
    _name->SetText(
        Format("{}: {}", _localizationData->Get(isPlain ? "colors" : "camouflage"), _localizationData->Get(paint)));
}

// Tier 0 is shown as 1. Without an item id, or on a card without a blueprint part, a general
// picture stands in and the name tells the tier: tier 3 puts the text of "RomanNumeral3" into
// "BpRewardTier".
void ChestsRewardsDrawerRuzivevedo::SetBpView(const ChestsRewardDef& reward) {
    int32_t tier = reward.Tier == 0 ? 1 : reward.Tier;
    if (reward.ItemId.IsNullOrEmpty() || !_blueprint) {
        Show("bp_random", "");
        _name->SetText(
            _localizationData->Format("BpRewardTier", {_localizationData->Get(Format("RomanNumeral{}", tier))}));
        return;
    }
    _blueprint->Owner().SetActive(true);
    _icon->Owner().SetActive(false);
    _blueprint->SetBlueBrintView(reward.ItemId, tier, reward.Amount);
    _name->SetText(_localizationData->Get(reward.ItemId));
}

// Titles share one picture and take their name from the definition whose LockerTagId matches, or
// from the locker's id if there is none. For other lockers the id serves as both sprite name and
// text key.
void ChestsRewardsDrawerRuzivevedo::SetLockerView(const String& locker) {
    if (!locker.Contains("title")) return Show(locker, locker);
    Ref<PlayerTitleDef> title =
        _definitions->PlayerTitleDefs.Find([&](const Ref<PlayerTitleDef>& def) { return def->LockerTagId == locker; });
    Show("ui_profile_tab_statistics", title ? title->Id : locker);
}

void ChestsRewardsDrawerRuzivevedo::OnClickDescription() {
    UiSmallNotification::Open(UiTransform::Of(*this), {75, 0}, description, _spritesDatabase->GetSprite("icon_i_3"));
}
