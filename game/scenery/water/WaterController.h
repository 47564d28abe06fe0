// The sea's surface: gives it the shader and the mesh of the graphics level, and switches the three passes that draw
// its buffers on and off with itself.
#pragma once

#include "engine/core/Behaviour.h"
#include "engine/render/MeshRenderer.h"

class WaterController : public engine::Behaviour {
public:
    Ref<engine::Mesh> TeselatedMesh, PlainMesh;

    void ApplySettings();
    static String GetWaterShaderName(); // of the applied level

protected:
    void OnCreated() override;
    void OnEnabled() override { SwitchPasses(true); }
    void OnStarted() override;
    void OnDisabled() override { SwitchPasses(false); }

private:
    void SwitchPasses(bool on);
    void CopyWaves();

    std::array<Ref<engine::Behaviour>, 3> _passes;
    Ref<engine::Material> _material; // its own copy
};
