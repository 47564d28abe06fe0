// How the workshop's widgets show an upgrade line, and the figures that several of them write.
#pragma once

#include "engine/render/Sprite.h"
#include "sharedlogic/layouts/FleetRecords.h"

namespace Keldrath {

struct UpgradeViewData {
    SubmarineBlueprintType type = SubmarineBlueprintType::None;
    String keyName = "", keyProperty = ""; // texts: the line, and the figure that it raises
    Ref<engine::Sprite> icon;
};

const UpgradeViewData* ViewDataOf(const List<UpgradeViewData>& lines, SubmarineBlueprintType type); // or none
String ShownGain(SubmarineBlueprintType type, float gain, const String& boatId); // a weapon's factor becomes damage
int ShownChance(float chance);                                                   // per cent, never more than 99

} // namespace Keldrath
