// A piece of debris: thrown off tumbling, and gone in a puff after its time.
#pragma once

#include "engine/core/Behaviour.h"

class Chunk : public engine::Behaviour {
public:
    Ref<engine::Object> SfxAppear; // a template for its end, or none
    float ForcesMultiplayer = 1;
    Vec2 VelocityX{-15, 15}, VelocityY{8, 15}, VelocityZ{15, 25}; // ranges of the push

    void Remove();
    void AddImpact(Vec3 magnet, float force); // always the same push astern
    float GetTimer() const { return _delaytime; }

protected:
    void OnStarted() override;

private:
    float _delaytime = 5;
};
