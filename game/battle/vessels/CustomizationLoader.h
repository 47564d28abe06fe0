// Dresses the boat on whose object it sits in its paint and its decal. The materials are the boat's own copies. Later
// it swaps the hull's textures for finer ones, if a pack with them arrives. None is shipped: the plates of our hulls
// look the same at three times the size.
#pragma once

#include "base/Container.h"
#include "engine/core/Behaviour.h"
#include "game/battle/vessels/BoatCustomizationBattleCtx.h"
#include "game/battle/vessels/ColorMap.h"

class CustomizationModule;
namespace S {
struct SubmarineColorsDef;
}

Vec2 PaintTiling(const S::SubmarineColorsDef& paint); // how often its pattern repeats over a hull

class CustomizationLoader : public engine::Behaviour {
public:
    // Null ids mean what the active boat wears. A boat of a base brings its own ids, keeps its usual textures, and is
    // plain where it has none.
    void Load(const String& colorId, const String& decalId, bool basesLoad);
    engine::Routine UpdateTexturesToHd(Ref<engine::Material> material);
    void SetDecalsActive(bool isActive);

private:
    static constexpr int MAX_LOAD_ATTEMPTS = 5; // one a second

    void Paint(const String& colorId);
    void PutDecal(const String& decalId);

    Service<CustomizationModule> _customizationModule;
    Ref<ColorMap> _colorMap = ColorMap::Get();
    Ref<DecalMap> _decalsMap = DecalMap::Get();
    Ref<BoatCustomizationBattleCtx> _custCtx; // set in the template
    Ref<engine::Material> _currentColorMat, _currentDecalMat;
    Ref<engine::Texture> _hdMain, _hdData, _hdNorm;
    engine::Running _hdRoutine;
};
