/*
 * Registers the behaviour with its base; it adds no fields of its own.
 */
#include "game/legacy/widgets/DeactivateAnimatorOnFinishStateBehaviour.h"

DATA(DeactivateAnimatorOnFinishStateBehaviour, BASE(engine::StateBehaviour))
