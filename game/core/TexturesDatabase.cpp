/*
 * Declares the lookup of textures by id as an engine component.
 */
#include "game/core/TexturesDatabase.h"

COMPONENT(TexturesDatabase)
