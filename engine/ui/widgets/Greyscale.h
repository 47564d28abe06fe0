// Takes the colour out of the graphic on its object.
#pragma once

#include "engine/ui/widgets/MeshEffect.h"

namespace engine {

class Greyscale : public MeshEffect {
public:
    float Amount() const { return _amount; } // 1: all of it
    void SetAmount(float amount);

protected:
    void Change(Mesh2D& mesh, const Rect& rect) override;

private:
    float _amount = 1;
};

} // namespace engine
