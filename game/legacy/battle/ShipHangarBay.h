// A building's hangar whose doors open for a while, with bays from which boats start in turn.
#pragma once

#include "engine/motion/Animator.h"
#include "engine/sound/AudioSource.h"
#include "game/battle/vessels/ShipBase.h"

struct ShipBay : Referable {
    Ref<engine::Transform> _startPoint, _endPoint;
};

struct ShipBayClass : Referable {
    ShipBase::ShipSizeClass _allowedShipSize = ShipBase::ShipSizeClass::None;
};

class ShipHangarBay : public engine::Behaviour {
public:
    bool IsOpened() const { return _isOpened; }
    void SetIsOpened(bool opened);
    void OpenHangarOnSeconds();   // for five; nothing while it is under way
    Ref<ShipBay> GetAnyShipBay(); // each in turn, or none
    bool IsHangarAllowedToBuild(ShipBase::ShipSizeClass shipSize) const;

protected:
    void OnCreated() override;

private:
    void OnOpenedChanged();
    engine::Routine OpenAndClose();

    List<Ref<ShipBayClass>> _shipClassBuildAllowed;
    List<Ref<ShipBay>> _shipBay;
    int32_t _currentShipBaxIndex = 0;
    List<Ref<engine::SoundClip>> _openSound;
    Ref<engine::AudioSource> _audioSource;
    bool _isOpened = false, _openedRoute = false;
    Ref<engine::Animator> _aniamtor;
};
