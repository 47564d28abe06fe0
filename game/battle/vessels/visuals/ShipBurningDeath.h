// A death in which the hull's own parts glow and dissolve where they are, and get their materials back for the next
// life. For vessels that stay in view; `ShipDeathEffect` is the other way.
#pragma once

#include "engine/core/Behaviour.h"

namespace engine {
class Material;
class Renderer;
} // namespace engine

class ShipBurningDeath : public engine::Behaviour {
public:
    Ref<engine::Material> ShipBurningMaterial;
    float BurningSpeed = 1;  // share of the hull a second
    float BurninProcent = 0; // 0 to 1

    void LaunchBurn() { StartRoutine(Burn()); }
    void ResetBurn();
    bool IsLaunched() const { return _isLaunched; }

protected:
    void OnStarted() override;
    void OnDisabled() override { StopRoutines(); }

private:
    engine::Routine Burn();
    void Ignite(engine::Renderer& part) const;

    std::vector<Ref<engine::Renderer>> _burningParts; // set in the template
    std::vector<Ref<engine::Material>> _defaultMaterials;
    bool _isLaunched = false;
};
