/*
 * Draws the pairs of mesh and material found in the listed pools, the listed templates and the
 * loaded scenes, scaled to nothing. Rehearse gives each root object to a Cast, which goes through
 * the model views and renderers below it, inactive ones too, picks a mesh with fitting vertex data
 * and skips pairs it has drawn before.
 */
#include "game/scenery/look/Rehearsal.h"

#include "engine/core/Scenes.h"
#include "engine/render/Billboard.h"
#include "engine/render/Draw.h"
#include "engine/render/ModelView.h"
#include "engine/render/ParticleSystem.h"
#include "engine/render/Screen.h"
#include "engine/render/Shader.h"
#include "engine/templates/Pool.h"
#include "engine/templates/Templates.h"
#include "game/scenery/terrain/Scenery.h"

#include <set>

COMPONENT(Rehearsal, FIELD(_pools), FIELD(_templates))

namespace {

class Cast {
public:
    // What counts is which values the vertices have, not what they are, so coordinates and colours
    // are only given their size.
    Cast() {
        _card->vertices = {{0, 0, 0}, {0, 1, 0}, {1, 0, 0}};
        _card->uv.resize(3);
        _card->colours.resize(3);
        _card->triangles = {0, 1, 2};
        _card->Changed();
    }

    void Add(const engine::Object& root) {
        using namespace engine;
        // A view without a model still names a material, so the solid mesh stands in for the body.
        root.Each<ModelView>(Down, AlsoInactive,
                             [this](ModelView& view) { Add(view.model ? view.model->Body() : _solid, view.material); });
        root.Each<Renderer>(Down, AlsoInactive, [this](Renderer& renderer) {
            // Scenery is made of patches with their own meshes and materials, so its copies are
            // added one by one in place of the renderer's shared material.
            if (auto* scenery = dynamic_cast<Scenery*>(&renderer))
                for (const Scenery::Copy& copy : scenery->Copies()) Add(copy.patch->mesh, copy.patch->material);
            else
                Add(MeshOf(renderer), renderer.SharedMaterial);
        });
    }

private:
    // One with the same kinds of values at its vertices as those that the renderer will draw.
    Ref<engine::Mesh> MeshOf(engine::Renderer& renderer) const {
        if (auto* shown = dynamic_cast<engine::MeshRenderer*>(&renderer)) return shown->Mesh() ? shown->Mesh() : _solid;
        if (dynamic_cast<engine::Billboard*>(&renderer)) return engine::Mesh::Named("quad");
        if (auto* particles = dynamic_cast<engine::ParticleSystem*>(&renderer); particles && particles->mesh)
            return particles->mesh;
        // For the rest the draw order decides: a material at 2000 gets the solid mesh, while one
        // at 3000 or above, or without a shader, gets the card.
        const Ref<engine::Material>& material = renderer.SharedMaterial;
        return material && material->Shader() && material->Shader()->DrawOrder() < 3000 ? _solid : _card;
    }

    // Alone and as several copies: those are two programs for the driver.
    void Add(const Ref<engine::Mesh>& mesh, const Ref<engine::Material>& material) {
        // The set holds pairs, so a mesh with two materials is drawn for both, but a pair that
        // turns up again is passed over.
        if (!material || !_added.emplace(mesh.Get(), material.Get()).second) return;
        // A scale of 0 squeezes each triangle into a point: the draw call is made, but no pixel is
        // covered.
        const Mat4 nowhere[] = {Mat4::Scale(Vec3(0)), Mat4::Scale(Vec3(0))};
        engine::Draw::Mesh(mesh, material, nowhere[0]);
        if (mesh != _card) engine::Draw::Mesh(mesh, material, nowhere);
    }

    Ref<engine::Mesh> _card = New<engine::Mesh>();          // as of particles, trails and billboards
    Ref<engine::Mesh> _solid = engine::Mesh::Named("mine"); // as of any model
    std::set<std::pair<engine::Mesh*, engine::Material*>> _added;
};

} // namespace

engine::Routine Rehearsal::Rehearse() {
    // Without graphics there is nothing to ready, yet the object still switches itself off below.
    if (engine::Screen::HasGraphics()) {
        // One cast serves all three sources, so a pair that a pool and the scene share is drawn
        // once.
        Cast cast;
        for (const String& pool : _pools) {
            engine::Pool::Of(pool);
            for (const Ref<engine::Object>& effect : engine::Templates::Folder(Format("pools/{}", pool)))
                cast.Add(*effect);
        }
        for (const String& name : _templates) cast.Add(*engine::Templates::Read(name));
        for (const Ref<engine::Object>& root : engine::Scenes::Roots()) cast.Add(*root);
    }
    co_await engine::NextFrame(); // a dark light on its object readies the passes of such lights
    Owner().SetActive(false);
}
