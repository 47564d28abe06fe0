/*
 * Registers the component, with no fields or handlers of its own.
 */
#include "game/kit/widgets/SignatureItem.h"

COMPONENT(SignatureItem)
