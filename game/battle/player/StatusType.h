// What can be wrong with a vessel for a while, or protect it. The tables name these by text.
#pragma once

#include "base/Enum.h"

// Random is only asked for: one of the first three is applied in its place.
ENUM_HERE(StatusType, Depressurization, Fire, TurbineMalfunction, Invulnerability, Random)
