// The local vessel's firing sector seen from above, with a marker for where the player looks. Its own camera draws it
// into the target "Sector@256x256", which the display shows in aim mode.
#pragma once

#include "engine/core/Behaviour.h"

namespace engine {
class RawImage;
class Renderer;
} // namespace engine

class AttackSectorDisplay : public engine::Behaviour {
public:
    void UpdateAvatar(const String& shipTemplate);
    void SetFiringSectorAngle(float degrees);
    void SetFiringSectorRotation(float degrees);
    void SetDirectionAngle(float degrees); // from the bow; the marker turns red outside of the sector
    void SetAiming(bool outsideAimMode);

protected:
    void OnEnabled() override { ShowPicture(true); }
    void OnDisabled() override { ShowPicture(false); }

private:
    void ShowPicture(bool shown);

    std::vector<Ref<engine::Renderer>> _attackSectorRenderers; // the first one is turned
    std::vector<Ref<engine::Object>> _hiddenWhileAiming;
    Ref<engine::Transform> _spawnPos, _targetDirection;
    Ref<engine::Camera> _attackSectorCamera;
    Ref<engine::RawImage> _attackSectorRawImage; // optional
    std::vector<Ref<engine::Renderer>> _arrows;
    Ref<engine::Renderer> _pointer; // optional

    Ref<engine::Object> _currAvatar;
    float _firingSectorAngle = 0, _firingSectorRotation = 0;
    std::optional<Quat> _firingSectorDefaultRotation;
};
