// Chooses a number by dragging. `fillRect` grows with the value, `handle` runs along with it; both are spanned by
// anchors, so their parents decide how far they go.
#pragma once

#include "engine/ui/widgets/Track.h"

namespace engine {

class Slider : public Track {
public:
    Event<float> OnChange; // from code too

    float Value() const { return _value; }
    void SetValue(float value); // clamped, and rounded when whole
    float Normalized() const;   // 0 to 1
    void SetNormalized(float share);
    float Min() const { return _min; }
    float Max() const { return _max; }
    bool Whole() const { return _whole; }
    void SetRange(float min, float max, bool whole);
    void SetMin(float min) { SetRange(min, _max, _whole); }
    void SetMax(float max) { SetRange(_min, max, _whole); }
    void SetWhole(bool whole) { SetRange(_min, _max, whole); }

protected:
    float Share() const override { return Normalized(); }
    float HandleShare() const override { return 0; }
    void MoveTo(float share) override { SetNormalized(share); }
    void Show() override;
    void OnCreated() override;
    void OnFieldsWritten() override;

private:
    float Fit(float value) const;

    float _min = 0, _max = 1, _value = 0;
    float _normalized = -1; // only read from templates, in place of `value`
    bool _whole = false;
    Ref<UiTransform> _fillRect;
};

} // namespace engine
