// A strip of cells that goes on for ever to the right, as a roulette does: element numbers grow past the count, and the
// callback brings them back into its list. Its cells go when it is disabled; then `Init` it again.
#pragma once

#include "game/kit/widgets/RecyclingList.h"

class CarouselHorizontal : public RecyclingList {
public:
    CarouselHorizontal() : RecyclingList(engine::Axis::Horizontal) {}
    void Init(int elementsCount, const Ref<engine::Object>& prefab, Fill callback);

    float GridItemWidth() const { return Pitch(); }
    const Ref<engine::GridLayout>& Grid() const { return grid; }
    int ElementsCount() const { return _minElements; } // of the cells

protected:
    void OnScrolled() override;
    void OnDisabled() override { Clear(); }
};
