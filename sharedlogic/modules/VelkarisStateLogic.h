// Keeps the flags and counters of the older save inside the profile. SavedData of the client reads and writes it whole.
#pragma once

#include "sharedlogic/engine/SharedLogicModule.h"
#include "sharedlogic/layouts/ProfileRecords.h"

class VelkarisStateLogic : public SharedLogicModule<LegacyUserProfile> {
public:
    Ref<LegacyUserProfile> GetState() const { return Clone(State); }
    void SetState(Ref<LegacyUserProfile> newState) { State = newState; }
};
