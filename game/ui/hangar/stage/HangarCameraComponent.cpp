#include "game/ui/hangar/stage/HangarCameraComponent.h"

COMPONENT(HangarCameraComponent, FIELD(Camera))
