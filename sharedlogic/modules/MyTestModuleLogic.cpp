/*
 * Registers three commands that all raise the same counter, two by fixed steps and AddByDefinition
 * by the amount of a table row.
 */
#include "sharedlogic/modules/MyTestModuleLogic.h"

#include "sharedlogic/engine/ModuleType.h"

MODULE(MyTestModuleLogic)
BIND_COMMAND(MyTestModuleLogic, IncrementMoney)
BIND_COMMAND(MyTestModuleLogic, AnotherTestCommand)
BIND_COMMAND(MyTestModuleLogic, AddByDefinition)

void MyTestModuleLogic::AddByDefinition(String id) {
    State->Ingame += _definitions->Find([&](const Ref<MyTestModuleDef>& def) { return def->Id == id; })->Amount;
}
