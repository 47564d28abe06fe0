/*
 * Runs an endless sequence of two fades between the alpha limits, each lasting half the period:
 * 0.25 s up and 0.25 s down for 0.5 s.
 */
#include "game/kit/effects/ImageBlinkAlpha.h"

namespace Keldrath {

COMPONENT(ImageBlinkAlpha, FIELD(_targetImage), FIELD(_minAlpha), FIELD(_maxAlpha), FIELD(_blinkPeriod),
          HANDLER(StartBlink))

void ImageBlinkAlpha::StartBlink() {
    if (_minAlpha >= _maxAlpha) return Log::Error("Wrong alpha setup");
    auto fade = [this](float to) {
        return engine::Tween::Value(
            _targetImage.Get(), [image = _targetImage.Get()] { return image->Colour().a; },
            [image = _targetImage.Get()](float alpha) { image->SetAlpha(alpha); }, to, _blinkPeriod / 2);
    };
    // The old sequence ends first, or two of them would write the same alpha after a second
    // StartBlink.
    TryToKillSeq();
    _targetImage->SetAlpha(_minAlpha);
    _seq = engine::Tween::Sequence().Append(fade(_maxAlpha)).Append(fade(_minAlpha)).Loop();
}

} // namespace Keldrath
