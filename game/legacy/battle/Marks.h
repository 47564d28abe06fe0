// Components without behaviour, by which older levels and templates marked their objects.
#pragma once

#include "engine/core/Behaviour.h"

class TargetibleObject : public engine::Behaviour {};   // scenery that may be aimed at
class UIAdditionalSystem : public engine::Behaviour {}; // belongs to a further system of the vessel
