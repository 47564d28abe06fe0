// The looks of paints and decals for boats in a battle. Sits on the battle's interface.
#pragma once

#include "engine/core/Component.h"
#include "game/battle/vessels/ColorMap.h"

class CustomizationBattleSceneCtx : public engine::Component {
public:
    Ref<::ColorMap> ColorMap = ::ColorMap::Get();
    Ref<::DecalMap> DecalMap = ::DecalMap::Get();
};
