/*
 * Runs once, in OnCreated: it shows the model, takes the hull mesh's z size as the length and
 * passes that number to the helpers that scale colliders, cameras and placed parts. Fire points
 * and propellers are found among the model's parts by name prefix instead. The results go into
 * ShipBase and the template's own objects, and nothing here follows a later change of model.
 */
#include "game/battle/vessels/VesselRig.h"

#include "engine/physics/BoxCollider.h"
#include "engine/physics/CapsuleCollider.h"
#include "engine/render/ModelView.h"
#include "game/battle/vessels/PropellerTurn.h"
#include "game/battle/vessels/ShipBase.h"
#include "game/battle/vessels/visuals/ShipBurningDeath.h"
#include "game/battle/vessels/visuals/ShipVisualController.h"
#include "game/core/Utilities.h"

COMPONENT(VesselRig)

void VesselRig::OnCreated() {
    _ship = Find<ShipBase>();
    _model = _ship->VisualMesh->Find<engine::ModelView>();
    // Without a model the template's own sizes and positions stay, and none of the steps below
    // run.
    if (!_model->model) return;
    _model->Show(_model->model); // its own turn comes after ours
    Ref<engine::Mesh> hull = _model->model->Body();
    float length = hull->bounds.Size().z;

    FitColliders(length);
    FitCameras(length);
    PlaceInLengths(_ship->Fireable()->CriticalSfxObject->Place(), length);
    if (Ref<engine::Object> thrusters = Owner().ChildNamed("Thrusters")) PlaceInLengths(thrusters->Place(), length);
    AddFirePoints(*_ship->_primaryWeaponFirePointsRoot, "Fire_main");
    AddFirePoints(*_ship->_secondaryWeaponFirePointsRoot, "Fire_aux");
    _ship->_torpedoCamMesh->Find<engine::MeshHolder>()->SharedMesh = hull;
    if (Ref<ShipBurningDeath> burning = Find<ShipBurningDeath>()) burning->SetHull(hull);
    _ship->_visualController->SetPropellers(PartsNamed("Propeller"));
    _model->Find<PropellerTurn>()->SetEnabled(Utilities::IsMainMenu);
    if (Utilities::IsMainMenu) _ship->SwitchOffCamMesh();
}

void VesselRig::FitColliders(float length) {
    Ref<engine::CapsuleCollider> hull = Find<engine::CapsuleCollider>();
    _ship->optimizeCollider = hull;
    hull->SetHeight(length);
    // A boat 100 long gets a radius of 9; the box below becomes 7 by 12 by 18 and, centred at
    // height 12, spans heights 6 to 18.
    hull->SetRadius(0.09f * length);
    Ref<engine::BoxCollider> deckhouse = Find<engine::BoxCollider>();
    _ship->_deckhouseColliders = {deckhouse};
    deckhouse->SetSize(Vec3(0.07f, 0.12f, 0.18f) * length);
    deckhouse->SetCentre({0, 0.12f * length, 0});
}

void VesselRig::FitCameras(float length) {
    // With a length of 100, preset A gives distances of 120 to 150 and a height of 39; the 3
    // doesn't shrink with the boat.
    auto preset = [&](float nearest, float farthest, float height) {
        return CameraSettings{Vec2(nearest, farthest) * length, farthest * length, height * length + 3};
    };
    _ship->CameraSettingsPresets.Set(CamPresetId::A, preset(1.2f, 1.5f, 0.36f));
    _ship->CameraSettingsPresets.Set(CamPresetId::B, preset(1.7f, 2.1f, 0.52f));
}

// The template places fires and thrusters in lengths of the boat.
void VesselRig::PlaceInLengths(engine::Transform& root, float length) {
    // Multiplies in place, so a second pass over the same root would scale twice. With length 100,
    // (0, 0.1, 0.5) becomes (0, 10, 50).
    for (engine::Transform* part : root.Children()) part->SetLocalPosition(part->LocalPosition() * length);
}

// Left and right take turns, so that a volley leaves from both sides.
void VesselRig::AddFirePoints(engine::Transform& root, std::string_view prefix) {
    std::vector<Ref<engine::Transform>> left = PartsNamed(prefix), right;
    // A point at exactly x = 0 counts as left.
    auto isRight = [&](const Ref<engine::Transform>& point) { return root.ToLocal(point->Position()).x > 0; };
    std::ranges::copy_if(left, std::back_inserter(right), isRight);
    std::erase_if(left, isRight);
    // L1, L2, L3 and R1 come out as L1, R1, L2, L3: the longer side goes on alone.
    for (size_t i = 0; i < std::max(left.size(), right.size()); i++)
        for (const auto* side : {&left, &right})
            if (i < side->size()) {
                const engine::Transform& point = *(*side)[i];
                engine::Object::Create(point.Owner().Name(), &root.Owner())->Place().SetPosition(point.Position());
            }
}

std::vector<Ref<engine::Transform>> VesselRig::PartsNamed(std::string_view prefix) const {
    std::vector<Ref<engine::Transform>> parts = _model->All<engine::Transform>(engine::Down);
    std::erase_if(parts, [&](const auto& part) { return !part->Owner().Name().StartsWith(prefix); });
    return parts;
}
