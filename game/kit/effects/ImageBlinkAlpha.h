// Lets an image fade in and out for ever.
#pragma once

#include "engine/motion/Tween.h"
#include "engine/ui/widgets/Image.h"

namespace Keldrath {

class ImageBlinkAlpha : public engine::Behaviour {
public:
    void StartBlink();
    void TryToKillSeq() { _seq.Kill(); }

protected:
    void OnStarted() override { StartBlink(); }

private:
    Ref<engine::Image> _targetImage;
    float _minAlpha = 0, _maxAlpha = 1;
    float _blinkPeriod = 0.5f; // seconds
    engine::Tween _seq;
};

} // namespace Keldrath
