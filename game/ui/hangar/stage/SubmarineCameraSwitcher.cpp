#include "game/ui/hangar/stage/SubmarineCameraSwitcher.h"

#include "engine/sound/Sound.h"
#include "game/battle/vessels/ShipBase.h"

DATA(SubmarineCameraPreset, FIELD(ShipName, "shipName"), FIELD(CameraDistance, "cameraDistance"),
     FIELD(LookOffset, "lookOffset"), FIELD(YOffset, "yOffset"), FIELD(CamYPos, "camYPos"),
     FIELD(EllipseAxis, "ellipseAxis"))
COMPONENT(SubmarineCameraSwitcher, FIELD(_presets), FIELD(_shipArriveSpeed), FIELD(_shipPoint))

void SubmarineCameraSwitcher::ChangeCameraTo(const String& shipName) {
    int32_t index =
        _presets.FindIndex([&](const Ref<SubmarineCameraPreset>& preset) { return preset->ShipName == shipName; });
    if (index < 0) {
        Ref<SubmarineCameraPreset> usual = New<SubmarineCameraPreset>();
        usual->ShipName = shipName;
        index = _presets.Count();
        _presets.Add(usual);
    }
    _currentPreset = _presets[index];
    OnCameraDistanceChange(_shipPoint, _currentPreset);
}

void SubmarineCameraSwitcher::MoveShipToSlot(const Ref<ShipBase>& ship) {
    _movement.Kill();
    engine::Sound::Play("wave_2");
    _movement = engine::Tween::Move(ship, _shipPoint->Position(), _shipArriveSpeed)
                    .Ease(engine::Ease::OutSine)
                    .OnDone(this, [] { OnSubmarineMovingDone(); });
}
