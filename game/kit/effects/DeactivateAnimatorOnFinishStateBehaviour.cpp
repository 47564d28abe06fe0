/*
 * Describes this state behaviour to the engine, with engine::StateBehaviour as its base.
 */
#include "game/kit/effects/DeactivateAnimatorOnFinishStateBehaviour.h"

DATA(DeactivateAnimatorOnFinishStateBehaviour, BASE(engine::StateBehaviour))
