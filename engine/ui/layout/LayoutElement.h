// Says how much room an object takes in a layout group, in place of its own size. Sizes below 0 are not set.
#pragma once

#include "engine/ui/layout/Layout.h"

namespace engine {

class LayoutElement : public Switchable {
public:
    bool Ignore() const { return _ignore; } // the group leaves it out
    Vec2 Minimum() const { return _minimum; }
    Vec2 Preferred() const { return _preferred; }
    Vec2 Flexible() const { return _flexible; }
    void SetIgnore(bool ignore);
    void SetMinimum(Vec2 size);
    void SetPreferred(Vec2 size);
    void SetFlexible(Vec2 share);

protected:
    void OnEnabled() override { Tell(); }
    void OnDisabled() override { Tell(); }
    void OnFieldsWritten() override { Tell(); }

private:
    void Tell();

    bool _ignore = false;
    Vec2 _minimum{-1, -1}, _preferred{-1, -1}, _flexible{-1, -1};
};

} // namespace engine
