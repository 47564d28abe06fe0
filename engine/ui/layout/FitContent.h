// Sizes its rectangle by what the object holds: its text, its picture, or the children of its layout group.
#pragma once

#include "engine/ui/layout/Layout.h"

namespace engine {

class FitContent : public Switchable, private RectWatch {
public:
    bool FitsWidth() const { return _width; }
    bool FitsHeight() const { return _height; }
    void SetFits(bool width, bool height);

protected:
    void OnEnabled() override;
    void OnDisabled() override;
    void OnFieldsWritten() override { OnEnabled(); }

private:
    friend class Layout;
    void OnRectChanged(bool resized) override;
    void Fit(Axis axis);

    bool _width = true, _height = true;
    float _widthThen = -1; // the height follows from the width, as a wrapped text's does
};

} // namespace engine
