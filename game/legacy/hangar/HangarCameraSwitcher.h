// Two older ways in which the hangar changed from boat to boat: a fade to black and a cut, where
// `SubmarineCameraSwitcher` now glides. Whoever uses them starts their routines.
#pragma once

#include "base/Container.h"
#include "engine/ui/widgets/Image.h"
#include "game/legacy/hangar/HangarCameraPreset.h"

class ShipBase;
class SubmarineCustomizationBehaviour;

// What both share. The panel is optional.
class HangarCameraFader : public engine::Behaviour {
public:
    const String& CurrentPresetName() const { return _currentPresetName; }
    engine::Routine FadeOut(); // back from black

protected:
    static constexpr Colour FADE_OFF_COLOR{0, 0, 0, 0}, FADE_ON_COLOR{0, 0, 0, 1};

    engine::Routine FadeIn();
    engine::Camera& MainCamera();

    String _currentPresetName = "";

private:
    engine::Routine Blend(Colour from, Colour to);

    Ref<engine::Camera> _mainCamera;
    Ref<engine::Image> _fadePanel;
    float _timeToFade = 1;
};

// Has a preset for each boat, and lets the boat sail in from the object tagged "ShipSpawnLoc".
class HangarCameraSwitcher : public HangarCameraFader {
public:
    engine::Routine ChangeCameraTo(String shipName, bool isFirstShip); // the first one comes without a fade
    void MoveShipToSlot(const Ref<ShipBase>& ship);
    void GeneratePresets();

protected:
    void OnStarted() override;

private:
    engine::Routine DoMoveShipToSlot(Ref<ShipBase> ship);

    Service<SubmarineCustomizationBehaviour> _customizationBehaviour;
    Ref<engine::Transform> _shipSlot, _spawnShipPoint;
    float _shipArriveSpeed = 1; // smoothing time in seconds; three times that for large boats
    List<Ref<HangarCameraPreset>> _presets;
    engine::Running _shipArriveRoutine;
};

// Takes the view from a camera that the boat carries.
class HangarCameraSwitcherNew : public HangarCameraFader {
public:
    void ChangeCameraTo(const engine::Object& submarine);
    static Ref<engine::Camera> GetCameraPreset(const engine::Object& submarine); // or none
};
