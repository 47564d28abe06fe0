// The row of a boat in the tables. One that this version doesn't know gets a plain row with its id alone, so that
// screens can still show it.
#pragma once

#include "sharedlogic/tables/Definitions.h"

namespace Keldrath {

inline Ref<SubmarineDef> BoatRow(const Definitions& tables, const String& boatId) {
    const Ref<SubmarineDef>* row = tables.SubmarineDefDict.Find(boatId);
    return row ? *row : New<SubmarineDef>({.Id = boatId});
}

} // namespace Keldrath
