// Fits the one vessel template to the model that it was given: colliders, fire points, propellers, the places of the
// fires and the camera's distance all follow from the model's length and named points. It must be the root's first
// component, so that the others find everything in place.
#pragma once

#include "engine/core/Component.h"

class ShipBase;
namespace engine {
class ModelView;
}

class VesselRig : public engine::Component {
protected:
    void OnCreated() override;

private:
    void FitColliders(float length);
    void FitCameras(float length);
    static void PlaceInLengths(engine::Transform& root, float length);
    void AddFirePoints(engine::Transform& root, std::string_view prefix);
    std::vector<Ref<engine::Transform>> PartsNamed(std::string_view prefix) const;

    Ref<ShipBase> _ship;
    Ref<engine::ModelView> _model;
};
