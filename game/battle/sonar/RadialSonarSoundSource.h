// A noise that sonars hear. It fades over one life of `_duration` seconds; a continuous one begins a new life in every
// frame.
#pragma once

#include "engine/core/Behaviour.h"

class PlayerController;

class RadialSonarSoundSource : public engine::Behaviour {
public:
    static inline Event<RadialSonarSoundSource&> UpdateSoundSource; // a life begins

    float StartTime = 0, EndTime = 0;

    const Ref<PlayerController>& Player() const { return _player; } // who made it, or none
    bool Continious() const { return _continious; }
    float Intensity() const { return GetIntencity(); }
    virtual float GetIntencity() const { return _intencity; }
    void SetIntencity(float intensity) { _intencity = intensity; }
    void SetPlayerAndInitialize(const Ref<PlayerController>& player);

protected:
    void OnEnabled() override;
    void OnDisabled() override { _initialized = false; }
    void OnFrame() override;

private:
    void BeginLife();

    float _intencity = 2, _duration = 1;
    bool _initializeOnEnable = false, _continious = false;

    Ref<PlayerController> _player;
    bool _initialized = false;
};

// On a participant: the hum of its engines, as loud as they work.
class RadialSonarSoundSourceSubmarineEngine : public RadialSonarSoundSource {
public:
    float GetIntencity() const override;

protected:
    void OnEnabled() override;
};
