// A participant's sonar: it hears up to 32 noises and smooths how loud each is from here. The local player's draws them
// as a ring around the vessel, and pings; bots of the stealth mode ask theirs where the noise comes from.
#pragma once

#include "engine/core/Behaviour.h"

#include <array>

class PlayerController;
class RadialSonarSoundSource;
namespace S {
struct RuzivevedOtats;
}
namespace engine {
class MeshRenderer;
}

class RadialSonarController : public engine::Behaviour {
public:
    static constexpr size_t SlotCount = 32;
    static inline String SplashTemplate = "Splash"; // its name in the pool "Particles"

    void SetPlayer(const Ref<PlayerController>& player); // with every new vessel
    void SetWorkingRadiusAndSensivity(float workingRadius, float sensitivity);
    void SetVisualRadius(float radius);
    void SetVisible(bool visible);
    void DestroyVisual();

    // Both count only what is louder than `clampNoise`.
    float GetNoiseSum(float clampNoise) const;
    Vec3 GetMaxNoiseWorldPosition(float clampNoise) const; // zero in silence

protected:
    void OnStarted() override { SplashTemplate = _splashTemplate; }
    void OnEnabled() override;
    void OnDisabled() override;
    void OnFrame() override;

private:
    struct Slot {
        Ref<RadialSonarSoundSource> source;
        Vec3 position; // in the sonar's space
        float pulse = 0, loudness = 0;
    };
    void Collect(RadialSonarSoundSource& source);
    void Listen(Slot& slot) const;
    void TakeStats(const S::RuzivevedOtats& stats);
    void BuildRing();
    void PushConstants();
    void PushSlots();
    void Ping();
    void DrawMenuTab();

    Ref<engine::Object> _sonarBackground, _sonarRing;
    float _visualRadius = 1, _baseFrequencyScale = 50, _baseAmplitudeScale = 3, _timeScaleOthers = 2;
    Colour _color; // of the loudest noise
    float _soundPlayRepeatDelay = 2;
    String _splashTemplate = "Splash";
    bool _enemyOnly = false;
    int _vertexCount = 1000;

    Ref<PlayerController> _playerController;
    Ref<engine::MeshRenderer> _renderer; // of the local player only
    std::array<Slot, SlotCount> _slots;
    float _workingRadius = 0, _shipSonarSensitivity = 0, _currTime = 0;
};
