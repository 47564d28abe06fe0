// Slides a card sideways along a curve each time it is shown.
#pragma once

#include "engine/core/Behaviour.h"
#include "engine/core/Time.h"
#include "engine/maths/Curve.h"
#include "engine/ui/layout/UiTransform.h"

class CurveCardMover : public engine::Behaviour {
public:
    void SetOffset(float offset) { _Offset = offset; } // where the curve's 1 lies

protected:
    void OnEnabled() override { _startTimestamp = engine::Time::Game; }
    void OnFrame() override;

private:
    float Lifetime() const { return engine::Time::Game - _startTimestamp; }

    Ref<engine::UiTransform> _RectTransform;
    engine::Curve _Curve; // runs twice as fast as time
    float _Offset = 128;
    float _TimeScale = 4; // only kept
    float _startTimestamp = 0;
};
