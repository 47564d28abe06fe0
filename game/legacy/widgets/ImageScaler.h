// Scales an image once so that it covers its parent.
#pragma once

#include "engine/ui/widgets/Image.h"

namespace Keldrath {

class ImageScaler : public engine::Behaviour {
public:
    void SetImageScale();

protected:
    void OnStarted() override { SetImageScale(); }

private:
    Ref<engine::Image> _targetImage;
    Ref<engine::UiTransform> _parent; // else the image's own
    bool _onlyX = false;
};

} // namespace Keldrath
