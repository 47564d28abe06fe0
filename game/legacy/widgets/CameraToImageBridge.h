// Shows what a camera sees in a raw image, for as long as it is enabled.
#pragma once

#include "engine/render/Camera.h"
#include "engine/ui/widgets/RawImage.h"

namespace Keldrath {

class CameraToImageBridge : public engine::Behaviour {
protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    Ref<engine::Camera> _sourceCamera;
    Ref<engine::RawImage> _targetImage;
    float _orthographicSizeBase = 0; // on a screen 1080 pixels high; 0: the camera's own
};

} // namespace Keldrath
