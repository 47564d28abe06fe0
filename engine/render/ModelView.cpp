/*
 * Builds child objects that mirror the nodes of a model and puts its body onto the owner itself.
 * Creation and `Show` both end in `Build`, which reuses components and children that are already
 * there. `_parts` remembers the children, so that `Show` can remove them and `SetMaterial` can
 * reach them.
 */
#include "engine/render/ModelView.h"

namespace engine {

void ModelView::OnCreated() { Build(); }

void ModelView::Show(Ref<Model> newModel) {
    // A part may already be gone, for instance with its parent, hence the check.
    for (const Ref<Object>& part : _parts)
        if (part) part->Destroy();
    _parts.clear();
    model = std::move(newModel);
    Build();
}

void ModelView::SetMaterial(Ref<Material> newMaterial) {
    material = std::move(newMaterial);
    if (Ref<MeshRenderer> body = Body()) body->SharedMaterial = material;
    for (const Ref<Object>& part : _parts)
        if (part)
            if (Ref<MeshRenderer> renderer = part->Find<MeshRenderer>()) renderer->SharedMaterial = material;
}

void ModelView::Build() {
    Ref<MeshHolder> holder = Find<MeshHolder>();
    if (!holder) holder = Owner().Add<MeshHolder>();
    holder->SharedMesh = model ? model->Body() : Ref<Mesh>();
    Ref<MeshRenderer> body = Body();
    if (!body) body = Owner().Add<MeshRenderer>();
    // Without a material of its own, the view leaves the renderer's as it is.
    if (material) body->SharedMaterial = material;
    if (!model) return;

    std::vector<Ref<Object>> made;
    for (const Model::Node& node : model->Nodes()) {
        // Each node gets an entry, even a skipped one, so that the parent indices of the model fit
        // this list. Children of a skipped "LOD" node find an empty entry and go to the owner.
        made.emplace_back();
        if (node.name.StartsWith("LOD")) continue;
        Ref<Object> parent = node.parent >= 0 ? made[static_cast<size_t>(node.parent)] : Ref<Object>();
        if (!parent) parent = &Owner();
        Ref<Object> part = parent->ChildNamed(node.name.View()); // of a template, or this is a copy that has them all
        if (!part) part = Object::Create(node.name, parent);
        part->SetLayer(Owner().Layer());
        part->Place().SetLocalPosition(node.position);
        part->Place().SetLocalRotation(node.rotation);
        part->Place().SetLocalScale(node.scale);
        if (node.mesh) {
            if (!part->Find<MeshHolder>()) part->Add<MeshHolder>();
            if (!part->Find<MeshRenderer>()) part->Add<MeshRenderer>();
            part->Find<MeshHolder>()->SharedMesh = node.mesh;
            part->Find<MeshRenderer>()->SharedMaterial = body->SharedMaterial;
        }
        made.back() = part;
        _parts.push_back(part);
    }
}

COMPONENT(ModelView, FIELD(model), FIELD(material), HANDLER(Show), HANDLER(SetMaterial))

} // namespace engine
