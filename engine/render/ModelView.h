// Puts a whole model file onto its object: the body with its levels of detail, its moving parts, and an empty child for
// each named point, such as "Fire_main_1" or "Propeller". They exist as soon as the component was created.
//
//     <object name="Boat"><ModelView model="west_t2_1" material="boat"/></object>
#pragma once

#include "engine/render/MeshRenderer.h"
#include "engine/render/Model.h"

namespace engine {

class ModelView : public Component {
public:
    Ref<Model> model;
    Ref<Material> material;

    void Show(Ref<Model> newModel);              // in place of the present one
    void SetMaterial(Ref<Material> newMaterial); // on all parts
    Ref<MeshRenderer> Body() const { return Find<MeshRenderer>(); }

protected:
    void OnCreated() override;

private:
    void Build();
    std::vector<Ref<Object>> _parts;
};

} // namespace engine
