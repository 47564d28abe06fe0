// Gathers the look input of the right stick and the mouse for the orbit camera, which finds it by the tag "HudInput".
// It captures the pointer while the boat is alive and nothing else needs it.
#pragma once

#include "engine/core/Behaviour.h"

class PlayerController;
class StickControl;

// A switch that flips at its next `Update` once it was armed: the aim mode.
class ButtonTrigger {
public:
    void SetTrue() { _willEnable = true; }
    void SetFalse() { _willEnable = _triggered = false; }
    void Update() { _triggered ^= std::exchange(_willEnable, false); }
    bool Triggered() const { return _triggered; }
    bool WillEnable() const { return _willEnable; }

private:
    bool _willEnable = false, _triggered = false;
};

// While one of these is enabled, the mouse stays a pointer: for the score table and the tutorials' hints. What covers
// the middle of the screen, as dialogs do, needs none.
class NeedsPointer : public engine::Behaviour {
public:
    static bool Any() { return _enabledCount > 0; }

protected:
    void OnEnabled() override { _enabledCount++; }
    void OnDisabled() override { _enabledCount--; }

private:
    static inline int _enabledCount = 0;
};

class InputHandler : public engine::Behaviour {
public:
    ButtonTrigger _aimTrigger;

    Vec2 Movement() const { return _movement; }
    Vec2 Aiming() const { return _aiming; }                 // degrees in this frame; right and up are positive
    bool IsAimingActive() const { return _isAimingActive; } // a finger is down, or the mouse moved
    bool Is3dTouchActive() const { return false; }
    float Sensivity() const { return _aimingSensivity; }
    void SetSensivity(float sensivity) { _aimingSensivity = sensivity; }

    void EnableSticks(bool enabled); // the mouse follows them
    void Reset();
    bool LockCursor(); // from the local vessel's first spawn on, while it is alive

protected:
    void OnStarted() override;
    void OnFrame() override;
    void OnDisabled() override;
    void OnDestroyed() override;

private:
    bool MouseLooks();

    float _aimingSensivity = 1;
    Vec2 _pcAxesSencivity{1, 1};
    Ref<StickControl> _left, _right; // the left one is optional
    bool _isEnabled = true;

    Ref<PlayerController> _player;
    bool _playerIsSpawned = false, _isAimingActive = false;
    Vec2 _movement, _aiming;
};
