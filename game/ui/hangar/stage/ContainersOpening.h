// The corner of the hangar in which chests are opened: their models, the material of the chest at hand, their
// movements, and its own fog. One in the scene; `ContainersOpeningVisualController` drives it.
#pragma once

#include "base/Container.h"
#include "engine/motion/Animator.h"
#include "engine/render/Renderer.h"
#include "game/core/SceneSingleton.h"

class Definitions;

// A chest's look: by its id, or by its rarity as a number.
class BoxMaterials : public Referable {
public:
    String ID = "";
    Ref<engine::Material> BoxMaterial;
};

namespace Keldrath {

struct FogSettings : Referable {
    Colour Color;
    float Start = 0, End = 0;
    void Apply() const;
};

class ContainersOpening : public SceneSingleton<ContainersOpening> {
public:
    void SetState(bool enabled); // shows the corner, or the dock again
    void SetPlaced();            // the chests come to rest
    void RestartAnimation();
    void SetChestMaterialByType(const String& boxId);

protected:
    void OnCreated() override;
    bool IsDontDestroyOnLoad() const override { return false; }

private:
    Ref<engine::Material> MaterialOf(const String& boxId) const;
    void Trigger(const char* name);

    Ref<engine::Material> _defaultMaterial;
    List<Ref<BoxMaterials>> _boxMaterials;
    List<Ref<engine::Animator>> _chestAnimators;
    List<Ref<engine::Renderer>> _chestRenderers;
    Ref<FogSettings> _containersFog = New<FogSettings>(); // set in the scene
    Ref<FogSettings> _hangarFog = New<FogSettings>();     // what the scene had when it began
    Ref<engine::Object> _harbourLight;
    Service<Definitions> _definitions;
};

} // namespace Keldrath
