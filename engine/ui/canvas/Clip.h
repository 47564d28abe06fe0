// Children are drawn and hit inside this rectangle only.
#pragma once

#include "engine/ui/layout/UiTransform.h"

namespace engine {

class Clip : public Switchable, private RectWatch {
protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    void OnRectChanged(bool resized) override;
};

} // namespace engine
