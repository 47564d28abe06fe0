/*
 * Registers the state behaviour as data, together with its engine base class.
 */
#include "game/ui/effects/DeactivateAnimatorOnFinishStateBehaviour.h"

DATA(DeactivateAnimatorOnFinishStateBehaviour, BASE(engine::StateBehaviour))
