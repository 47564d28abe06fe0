// Chooses how the hangar's camera looks at a boat, and lets the boat glide into its slot. `CameraHangarControl` moves
// the camera; it listens to the two events.
#pragma once

#include "base/Container.h"
#include "engine/core/Behaviour.h"
#include "engine/motion/Tween.h"

class ShipBase;
class SubmarineCustomizationBehaviour;

// The camera's way around one boat.
class SubmarineCameraPreset : public Referable {
public:
    String ShipName = "";      // the boat's id
    float CameraDistance = 20; // radius of the orbit around the slot
    float LookOffset = 10;     // how far the point that it looks at swings sideways
    float YOffset = 5;         // height of the orbit's centre above the slot
    float CamYPos = 5;         // height of the camera in the world
    Vec2 EllipseAxis{1, 1};    // the orbit is no circle: scales along x and z
};

class SubmarineCameraSwitcher : public engine::Behaviour {
public:
    static inline Ref<SubmarineCameraSwitcher> Instance;
    static inline Event<const Ref<engine::Transform>&, const Ref<SubmarineCameraPreset>&>
        OnCameraDistanceChange; // the slot
    static inline Event<> OnSubmarineMovingDone;

    const Ref<SubmarineCameraPreset>& CurrentPreset() const { return _currentPreset; } // or none yet

    void ChangeCameraTo(const String& shipName); // a boat without a preset gets the usual one
    void MoveShipToSlot(const Ref<ShipBase>& ship);

protected:
    void OnCreated() override { Instance = this; }

private:
    Ref<SubmarineCameraPreset> _currentPreset;
    List<Ref<SubmarineCameraPreset>> _presets;
    float _shipArriveSpeed = 1; // seconds
    Ref<engine::Transform> _shipPoint;
    engine::Tween _movement;
};
