// Shows which part of something long is in view, and moves it. An upright one has 1 at its top.
#pragma once

#include "engine/ui/widgets/Track.h"

namespace engine {

class Scrollbar : public Track {
public:
    Event<float> OnChange;  // from code too
    Event<float> OnDragged; // by a person only

    float Value() const { return _value; } // 0 to 1
    void SetValue(float value);
    float Size() const { return _size; } // share that is in view
    void SetSize(float size);

protected:
    float Share() const override { return _value; }
    float HandleShare() const override { return std::clamp(_size, 0.05f, 1.f); } // always large enough to see
    void MoveTo(float share) override;

private:
    float _value = 0, _size = 0.2f;
};

} // namespace engine
