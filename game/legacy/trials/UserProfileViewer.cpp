/*
 * Waits in a routine until the state engine is registered, then keeps it. Each Refresh serializes
 * its state and reads that back, so the fields show a detached copy that doesn't follow later
 * changes.
 */
#include "game/legacy/trials/UserProfileViewer.h"

#include "base/Json.h"
#include "game/legacy/trials/ModuleQueries.h"
#include "sharedlogic/engine/ModuleType.h"

COMPONENT(UserProfileViewer, FIELD(modulesStates), FIELD(ModulesPublicMethods), HANDLER(Refresh))

engine::Routine UserProfileViewer::FindSharedLogic() {
    while (!ContainerHolder::Get().IsRegistred<ISharedLogic>()) co_await engine::Seconds(0.25f);
    _sharedLogic = ContainerHolder::Get().Resolve<ISharedLogic>();
}

void UserProfileViewer::Refresh() {
    if (!_sharedLogic) return;
    ISerializer& serializer = _sharedLogic->Serializer();
    readonlyUserProfile = serializer.Deserialize<Ref<UserProfile>>(_sharedLogic->SerializedState());
    // Both maps are emptied first, so that nothing from an earlier snapshot remains.
    modulesStates = {};
    ModulesPublicMethods = {};
    for (const ModuleType* module : _sharedLogic->SerializableModules()) {
        ModulesPublicMethods.Set(module->name, ModuleQueries(module->name));
        Ref<Referable> state; // of whatever record the module has: all Refs look the same
        // `state` is passed by address, and `module->state` describes its real type. Reading and
        // writing must use the same description.
        serializer.Deserialize(*module->state, readonlyUserProfile->ModulesDict.At(module->name).Span(), &state);
        modulesStates.Set(module->name, Json::WriteValue(*module->state, &state, {.indented = true, .readable = true}));
    }
}
