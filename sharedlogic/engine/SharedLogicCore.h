// The game's engine host: it knows the player by name and brings profiles of older versions up to date.
#pragma once

#include "sharedlogic/engine/SharedLogicDefault.h"
#include "sharedlogic/tables/Definitions.h"

class SharedLogicCore : public SharedLogicDefault<Definitions> {
public:
    // Whoever changes what profiles hold raises it, so that an older game leaves them alone instead of dropping what it
    // does not know.
    static constexpr int32_t PresentProfileVersion = 4;

    SharedLogicCore(Ref<UserProfile> state, Ref<Definitions> defs, Ref<IFeature> feature = nullptr);

    String PlayerName() const override; // empty without PlayerIdentity
    Ref<ISharedLogic> Fork(const Bytes& profile) override;

protected:
    void OnSharedLogicInitialized() override;

private:
    void MigrateState();
    void MigrateTo(int32_t version);
};
