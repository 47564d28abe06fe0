// The few shop items of the shop's examples, which the scene lists.
#pragma once

#include "engine/core/Behaviour.h"
#include "sharedlogic/engine/IGameDefinitions.h"
#include "sharedlogic/tables/RewardDefs.h"

class PremiumShopTestDefinitions : public Referable, public IGameDefinitions {
public:
    List<Ref<PremiumShopItemDef>> PremiumShopDefs;
    Map<String, Ref<PremiumShopItemDef>> PremiumShopDefDict;

    void OnAfterDeserialize() override;
    void Register(Container& container) const override;
};

class PremiumShopDefinitionsContainer : public engine::Behaviour {
public:
    const Ref<PremiumShopTestDefinitions> SharedLogicDefs = New<PremiumShopTestDefinitions>();

protected:
    void OnCreated() override;

private:
    List<String> _items; // ids of the game's shop items
};
