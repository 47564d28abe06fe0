// The resources of the earlier game, with what each is worth in its premium currency.
#pragma once

#include "engine/render/Texture.h"
#include "game/legacy/catalogues/Catalogue.h"

struct ZYV_ResoucesType {
    String Name = "";
    Ref<engine::Texture> Icon;
    String ColourTag = "[ffffff]";
    float ConvertToTesliumCost = 0.1f;
};

class ZYV_ResourcesList : public LatestCatalogue<ZYV_ResourcesList> {
public:
    static constexpr const char *Credits = "Credits", *Materials = "Materials", *Special = "Special";

    List<Ref<ZYV_ResoucesType>> ResourcesTypeList;

    Ref<ZYV_ResoucesType> GetResourceType(const String& nameRes) const; // or none, with an error in the log
    static float GetTimeToTestlium(float timeToBuild);                  // at least 1; 0 without the resource "Time"
};
