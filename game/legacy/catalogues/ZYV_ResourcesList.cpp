/*
 * Looks a resource up by its name, and prices a build time by the rate of the "Time" entry.
 */
#include "game/legacy/catalogues/ZYV_ResourcesList.h"

Ref<ZYV_ResoucesType> ZYV_ResourcesList::GetResourceType(const String& nameRes) const {
    Ref<ZYV_ResoucesType> type = FindNamedEntry(ResourcesTypeList, nameRes);
    if (!type) Log::Error("Not have a res: {}", nameRes);
    return type;
}

float ZYV_ResourcesList::GetTimeToTestlium(float timeToBuild) {
    Ref<ZYV_ResoucesType> time = instance->GetResourceType("Time");
    // At the default rate of 0.1, a time of 300 costs 30, and a time of 5 gives 0.5, raised to 1.
    return time ? std::clamp(time->ConvertToTesliumCost * timeToBuild, 1.f, std::numeric_limits<float>::max()) : 0;
}

DATA(ZYV_ResoucesType, FIELD(Name), FIELD(Icon), FIELD(ColourTag), FIELD(ConvertToTesliumCost))
COMPONENT(ZYV_ResourcesList, FIELD(ResourcesTypeList))
