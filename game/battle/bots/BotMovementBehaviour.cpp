#include "game/battle/bots/BotMovementBehaviour.h"

DATA(BotMovementBehaviour, FIELD(_behaviourPrioritet))
