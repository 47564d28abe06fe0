#include "game/ui/hangar/paint/PaintPrices.h"

#include "sharedlogic/modules/SettingsModuleBase.h"

namespace Keldrath {

PaintPrices::PaintPrices(const SettingsModuleBase& settings, const SubmarineDef& boat,
                         ConsumableModuleRarity paintRarity)
    : _baseAmount(settings.GetValue<int32_t>("BasePaintAmount")),
      _baseCost(settings.GetValue<int32_t>("BasePaintingCost")),
      _tier(settings.GetValue<float>(fmt::format("Tier{}Multiplier", boat.Tier))),
      _size(settings.GetValue<float>(fmt::format("Size{}Multiplier", boat.Size))),
      _rarity(settings.GetValue<float>(fmt::format("{}SoftMultiplier", EnumText(paintRarity)))),
      _decal(settings.GetValue<float>("EquipDecalPriceCoeff")) {}

int PaintPrices::Units() const { return static_cast<int>(_tier * static_cast<float>(_baseAmount) * _size); }
int PaintPrices::Silver() const { return static_cast<int>(_rarity * static_cast<float>(_baseCost * Units())); }
int PaintPrices::GoldForDecal() const { return static_cast<int>(_decal * _tier); }

int PaintPrices::GoldForUnits(int units) const {
    return static_cast<int>(_rarity * static_cast<float>(units) * static_cast<float>(_baseAmount));
}

} // namespace Keldrath
