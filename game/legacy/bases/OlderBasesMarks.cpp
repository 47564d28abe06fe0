/*
 * Registers the three panel components by name with their fields, so that templates can fill in
 * the references.
 */
#include "game/legacy/bases/OlderBasesMarks.h"

#include "game/ui/bases/chart/MapViews.h"

namespace Keldrath {

COMPONENT(LockerCtx, FIELD(WeightTf), FIELD(FractionTf), FIELD(TierTf), FIELD(WeightImg), FIELD(FractionImg),
          FIELD(TierTxt))
COMPONENT(MapMissionMarksCtx, FIELD(MissionMarks))
COMPONENT(TransferBaseListCtx, FIELD(BaseName), FIELD(TransferBtn))

} // namespace Keldrath
