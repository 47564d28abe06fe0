#include "game/battle/match/VictoryScreen.h"

COMPONENT(VictoryScreen)
