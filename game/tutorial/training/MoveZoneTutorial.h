// A ring that the training asks the player to sail through.
#pragma once

#include "engine/core/Behaviour.h"

namespace engine {
class Material;
}

class MoveZoneTutorial : public engine::Behaviour {
public:
    void Init(const Ref<engine::Object>& player);
    void SetVisible(bool visible, bool fade); // only a visible one can be passed
    bool Passed() const { return _passed; }

protected:
    void OnCreated() override;
    void OnTriggerEnter(engine::Collider& other) override;

private:
    engine::Routine Fade(bool in);

    Ref<engine::Transform> _visual; // modelled lying down
    float _timeToTween = 1;

    Ref<engine::Object> _player;
    Ref<engine::Material> _material; // of this gate alone
    Ref<engine::Collider> _collider;
    bool _passed = false;
};
