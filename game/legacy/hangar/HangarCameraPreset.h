// How the older hangar showed one boat: where the camera stood, and where the boat's slot lay.
#pragma once

#include "engine/render/Camera.h"

// The recorded values alone.
class HangarCameraPresetNew : public Referable {
public:
    const String& ShipName() const { return _shipName; }
    void SaveData(const String& shipName, const engine::Camera& camera, const engine::Transform& slot);
    void ApplyData(engine::Camera& camera, engine::Transform& slot) const;

private:
    String _shipName = "";
    Vec3 _cameraPosition;
    Quat _cameraRotation;
    float _fov = 60;
    Vec3 _slotPosition;
    Quat _slotRotation;
};

// The same with a camera and a slot in the scene, which a designer can move. It is these that count when it is applied.
class HangarCameraPreset : public HangarCameraPresetNew {
public:
    // Makes the two, under that parent.
    void Generate(engine::Transform& parent);
    void Setup(const Ref<engine::Camera>& camera, const Ref<engine::Transform>& slot, engine::Transform& parent);
    void CopyData(engine::Camera& camera, engine::Transform& slot) const;      // also to the cameras below that one
    void ApplyData(engine::Camera& mainCamera, engine::Transform& slot) const; // the camera itself stays where it is

private:
    Ref<engine::Transform> _slotPreset;
    Ref<engine::Camera> _presetCamera;
};
