// Lays shafts of daylight over the picture of the camera on its object, from quality 1 on. They are drawn small and
// then stretched. It looks at the quality when it is enabled, so a higher one shows from the next scene on.
#pragma once

#include "engine/core/Behaviour.h"
#include "engine/render/Material.h"
#include "engine/render/Target.h"

class ViewSpaceCausticsProjector : public engine::Behaviour {
public:
    engine::TargetRef ProjectedTexture;

protected:
    void OnEnabled() override;
    void OnDisabled() override;
    void OnAfterRender() override;

private:
    void DescribeCamera();

    Ref<engine::Material> _material;
    Ref<engine::Camera> _camera;
};
