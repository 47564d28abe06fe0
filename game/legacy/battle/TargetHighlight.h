// Fades a highlight material in and out over a vessel's renderers.
#pragma once

#include "engine/core/Behaviour.h"

namespace engine {
// Declares a component that holds one entry for each renderer with both of its materials, so that
// either can be put on it. The fade is a routine towards a goal, and its running instance is kept
// in a field.
class Material;
class Renderer;
} // namespace engine

class TargetHighlight : public engine::Behaviour {
public:
    void SetTarget(bool isTarget);
    void SetOriginalMats();

protected:
    void OnStarted() override;

private:
    struct Look {
        Ref<engine::Renderer> renderer;
        Ref<engine::Material> original, highlight;
    };
    void SetHighlightMats();
    engine::Routine Fade(float goal);

    Ref<engine::Material> _highlightMaterial;
    std::vector<Ref<engine::Renderer>> _targetRenderers;

    std::vector<Look> _looks;
    bool _isTarget = false;
    engine::Running _showHighlightRoutine;
};
