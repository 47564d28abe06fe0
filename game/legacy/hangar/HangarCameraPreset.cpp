/*
 * Records a camera and a slot as plain values and puts them back. The derived preset first writes
 * those values into a camera and a slot of its own in the scene, and from then on reads these
 * objects, so that moving them changes the result.
 */
#include "game/legacy/hangar/HangarCameraPreset.h"

DATA(HangarCameraPresetNew, FIELD(_shipName), FIELD(_cameraPosition), FIELD(_cameraRotation), FIELD(_fov),
     FIELD(_slotPosition), FIELD(_slotRotation))
DATA(HangarCameraPreset, BASE(HangarCameraPresetNew), FIELD(_slotPreset), FIELD(_presetCamera))

void HangarCameraPresetNew::SaveData(const String& shipName, const engine::Camera& camera,
                                     const engine::Transform& slot) {
    _shipName = shipName;
    _cameraPosition = camera.Place().Position();
    _cameraRotation = camera.Place().Rotation();
    _fov = camera.fieldOfView;
    _slotPosition = slot.Position();
    _slotRotation = slot.Rotation();
}

void HangarCameraPresetNew::ApplyData(engine::Camera& camera, engine::Transform& slot) const {
    slot.SetPositionAndRotation(_slotPosition, _slotRotation); // first: the camera may hang on it
    camera.Place().SetPositionAndRotation(_cameraPosition, _cameraRotation);
    camera.fieldOfView = _fov;
}

void HangarCameraPreset::Generate(engine::Transform& parent) {
    Setup(engine::Object::Create("Preset Camera")->Add<engine::Camera>(), &engine::Object::Create(ShipName())->Place(),
          parent);
}

void HangarCameraPreset::Setup(const Ref<engine::Camera>& camera, const Ref<engine::Transform>& slot,
                               engine::Transform& parent) {
    // Placed before they are hung under their parents, because the recorded values come from
    // Position and Rotation and not from local ones.
    CopyData(*camera, *slot);
    slot->SetParent(&parent);
    // Under the slot, so the camera moves along when the slot is moved.
    camera->Place().SetParent(slot);
    // It only holds a view and must not draw beside the main camera.
    camera->Owner().SetActive(false);
    _presetCamera = camera;
    _slotPreset = slot;
}

void HangarCameraPreset::CopyData(engine::Camera& camera, engine::Transform& slot) const {
    // The base's version by name: the one in this class hides it and reads _presetCamera, which
    // Setup has not set yet at this point.
    HangarCameraPresetNew::ApplyData(camera, slot);
    for (const Ref<engine::Camera>& below : camera.Owner().All<engine::Camera>(engine::Down))
        below->fieldOfView = camera.fieldOfView;
}

void HangarCameraPreset::ApplyData(engine::Camera& mainCamera, engine::Transform& slot) const {
    // Needs both scene objects, so Generate or Setup must have come before, unless the stored
    // fields already name them.
    mainCamera.fieldOfView = _presetCamera->fieldOfView;
    slot.SetPositionAndRotation(_slotPreset->Position(), _slotPreset->Rotation());
}
