/*
 * Registers the marker as a component without fields or handlers.
 */
#include "game/legacy/widgets/SignatureItem.h"

COMPONENT(SignatureItem)
