// Lets a developer look at the player's profile in the debug browser: a snapshot of the running state engine, taken
// with `Refresh`. Secrets are left out.
#pragma once

#include "engine/core/Behaviour.h"
#include "sharedlogic/engine/ISharedLogic.h"
#include "sharedlogic/layouts/ProfileRecords.h"

class UserProfileViewer : public engine::Behaviour {
public:
    void Refresh(); // without a state engine it does nothing

    Ref<UserProfile> readonlyUserProfile;
    Map<String, String> modulesStates;              // each module's state as JSON
    Map<String, List<String>> ModulesPublicMethods; // what each can be asked

protected:
    void OnStarted() override { StartRoutine(FindSharedLogic()); }

private:
    engine::Routine FindSharedLogic();

    Ref<ISharedLogic> _sharedLogic;
};
