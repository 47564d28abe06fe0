#include "game/battle/modes/capture/LevelParameters.h"

COMPONENT(LevelParameters, FIELD(MatchTime), FIELD(PointsPerKill))
COMPONENT(CpLevelParameters, BASE(LevelParameters), FIELD(CaptureSpeed), FIELD(RecaptureSpeed), FIELD(ReleaseSpeed),
          FIELD(CapturePoints))
