// The smallest module there can be, to try the machinery with: two counters, three commands, one table.
#pragma once

#include "sharedlogic/engine/SharedLogicModule.h"
#include "sharedlogic/layouts/EconomyRecords.h"
#include "sharedlogic/tables/RewardDefs.h"

class MyTestModuleLogic : public SharedLogicModule<MyTestModuleState> {
public:
    int32_t Ingame() const { return State->Ingame; }

    void IncrementMoney() { State->Ingame += 100; }
    void AnotherTestCommand() { State->Ingame += 55; }
    void AddByDefinition(String id);

private:
    Service<List<Ref<MyTestModuleDef>>> _definitions;
};
