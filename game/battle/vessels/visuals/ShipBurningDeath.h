// A death in which the hull's own parts glow and dissolve where they are, and get their materials back for the next
// life. For vessels that stay in view; `ShipDeathEffect` is the other way. A part may be hidden until then, such as a
// copy of the hull that takes the model's place.
#pragma once

#include "engine/core/Behaviour.h"

namespace engine {
class Material;
class Mesh;
class Renderer;
} // namespace engine

class ShipBurningDeath : public engine::Behaviour {
public:
    Ref<engine::Material> ShipBurningMaterial;
    float BurningSpeed = 1;  // share of the hull a second
    float BurninProcent = 0; // 0 to 1

    void SetHull(const Ref<engine::Mesh>& hull); // what its parts show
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
    std::vector<bool> _shownBefore;
    bool _isLaunched = false;
};
