/*
 * Opens and closes the doors through one setter, which also informs the animator and plays a
 * sound. A timed opening runs as a routine, and a flag keeps a second one from starting meanwhile.
 * Bays are handed out separately, whether the doors are open or not.
 */
#include "game/legacy/battle/ShipHangarBay.h"

#include "engine/maths/Random.h"

DATA(ShipBay, FIELD(_startPoint), FIELD(_endPoint))
DATA(ShipBayClass, FIELD(_allowedShipSize))
COMPONENT(ShipHangarBay, FIELD(_shipClassBuildAllowed), FIELD(_shipBay), FIELD(_openSound))

void ShipHangarBay::OnCreated() {
    _aniamtor = Find<engine::Animator>();
    _audioSource = Find<engine::AudioSource>();
    // A source is added only where there are sounds to play, which PlayOnce below relies on.
    if (!_audioSource && _openSound.Count() > 0) _audioSource = Owner().Add<engine::AudioSource>();
}

void ShipHangarBay::SetIsOpened(bool opened) {
    _isOpened = opened;
    OnOpenedChanged();
}

void ShipHangarBay::OnOpenedChanged() {
    if (_aniamtor) _aniamtor->SetBool("Opened", _isOpened);
    if (!_isOpened || _openSound.Count() == 0) return;
    // Picks one of the sounds at random; an empty entry means silence this time.
    if (Ref<engine::SoundClip> clip = _openSound[engine::Random::Shared().Range(0, _openSound.Count())])
        _audioSource->PlayOnce(clip);
}

void ShipHangarBay::OpenHangarOnSeconds() {
    if (!_openedRoute) StartRoutine(OpenAndClose());
}

engine::Routine ShipHangarBay::OpenAndClose() {
    _openedRoute = true;
    SetIsOpened(true);
    co_await engine::Seconds(5);
    SetIsOpened(false);
    _openedRoute = false;
}

Ref<ShipBay> ShipHangarBay::GetAnyShipBay() {
    if (_shipBay.Count() == 0) return nullptr;
    Ref<ShipBay> bay = _shipBay[_currentShipBaxIndex];
    // Wraps around at the end: three bays are given out as 0, 1, 2, 0.
    _currentShipBaxIndex = (_currentShipBaxIndex + 1) % _shipBay.Count();
    return bay;
}

// An empty list allows no size at all.
bool ShipHangarBay::IsHangarAllowedToBuild(ShipBase::ShipSizeClass shipSize) const {
    for (const Ref<ShipBayClass>& allowed : _shipClassBuildAllowed)
        if (allowed->_allowedShipSize == shipSize) return true;
    return false;
}
