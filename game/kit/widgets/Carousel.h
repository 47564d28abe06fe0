// A list of any length that scrolls up and down with only as many cells as fit the view, plus two.
//
//     _carousel->Init(players.Count(), _rowTemplate, [this](engine::Object& row, int i) { Show(row, players[i]); });
#pragma once

#include "game/kit/widgets/RecyclingList.h"

class Carousel : public RecyclingList {
public:
    Carousel() : RecyclingList(engine::Axis::Vertical) {}
    void Init(int elementsCount, const Ref<engine::Object>& prefab, Fill callback);

protected:
    void OnScrolled() override;
};
