#include "game/ui/hangar/stage/HangarStateView.h"

COMPONENT(HangarStateView, BASE(StateView), FIELD(_activeStates))
