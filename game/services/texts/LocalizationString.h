// The key of a boat's name in the table of texts.
#pragma once

#include "sharedlogic/tables/FleetDefs.h"

inline String LocalizationString(const S::SubmarineDef& boat) { return "Ships/" + boat.Id; }
