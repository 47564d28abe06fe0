/*
 * Each frame turns the elapsed share of the cycle into a scale, a material value and an opacity,
 * then adds the frame's time.
 */
#include "game/legacy/scenery/Wave.h"

#include "engine/core/Time.h"
#include "engine/render/Material.h"
#include "engine/ui/widgets/Image.h"

COMPONENT(Wave, FIELD(Duration, "duration"), FIELD(ScaleProgress, "scaleProgress"), FIELD(ScalePower, "scalePower"),
          FIELD(PropertyProgress, "propertyProgress"), FIELD(PropertyPower, "propertyPower"),
          FIELD(AlphaProgress, "alphaProgress"))

void Wave::OnStarted() { _image = Find<engine::Image>(); }

void Wave::OnFrame() {
    static const engine::ShaderName displacement("_DisplacementPower");
    // The wrap comes before the division, so a Duration of 0 returns here on each frame, and t
    // stays below 1.
    if (_elapsed >= Duration) {
        _elapsed = 0;
        return;
    }
    const float t = _elapsed / Duration;
    Place().SetLocalScale(ScalePower * ScaleProgress(t));
    if (_image->Material()) _image->Material()->Set(displacement, PropertyProgress(t) * PropertyPower);
    _image->SetAlpha(AlphaProgress(t));
    _elapsed += engine::Time::Delta;
}
