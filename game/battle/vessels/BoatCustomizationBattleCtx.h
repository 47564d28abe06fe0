// What of a boat wears paint and decals: the hull and, over it, the layer with the decal, each at up to three levels of
// detail. Models whose meshes choose their own level fill only the first of each.
#pragma once

#include "engine/render/Renderer.h"

class BoatCustomizationBattleCtx : public engine::Component {
public:
    Ref<engine::Renderer> BoatLOD0, BoatLOD1, BoatLOD1_1;                            // set in the template
    Ref<engine::Renderer> CustomizationLOD0, CustomizationLOD1, CustomizationLOD1_1; // the same

    std::array<Ref<engine::Renderer>, 3> Hull() const { return {BoatLOD0, BoatLOD1, BoatLOD1_1}; }
    std::array<Ref<engine::Renderer>, 3> Decals() const {
        return {CustomizationLOD0, CustomizationLOD1, CustomizationLOD1_1};
    }
};
