// Fades an image in each time it is shown, up to the alpha of its own colour.
#pragma once

#include "engine/motion/Tween.h"
#include "engine/ui/widgets/Image.h"

namespace Keldrath {

class AlphaInterpolator : public engine::Behaviour {
protected:
    void OnEnabled() override;

private:
    Ref<engine::Image> _image;
    float _duration = 0.2f;
    engine::Tween _fade;
};

} // namespace Keldrath
