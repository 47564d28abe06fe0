// The four-cornered chart of a boat's ratings: health at the top, then mobility, damage and sonar clockwise.
#pragma once

#include "engine/ui/widgets/MeshGraphic.h"
#include "game/ui/hangar/panels/StatsPointClass.h"

namespace Keldrath {

class UIStatsRadar : public engine::Graphic {
public:
    static constexpr float Reach = 115; // of a rating of 6, in units
    void SetStats(const Ref<StatsPointClass>& stats);

protected:
    void Build(engine::Mesh2D& mesh) override;

private:
    ::Colour _centreColour;
    Ref<StatsPointClass> stats;
};

} // namespace Keldrath
