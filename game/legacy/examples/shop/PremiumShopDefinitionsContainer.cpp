#include "game/legacy/examples/shop/PremiumShopDefinitionsContainer.h"

#include "sharedlogic/tables/Definitions.h"

COMPONENT(PremiumShopDefinitionsContainer, FIELD(_items))

void PremiumShopTestDefinitions::OnAfterDeserialize() {
    PremiumShopDefDict.Clear();
    for (const Ref<PremiumShopItemDef>& item : PremiumShopDefs) PremiumShopDefDict.Set(item->Id, item);
}

void PremiumShopTestDefinitions::Register(Container& container) const {
    RegisterTable(container, PremiumShopDefs);
    RegisterTable(container, PremiumShopDefDict);
}

void PremiumShopDefinitionsContainer::OnCreated() {
    auto tables = ContainerHolder::Get().Resolve<Definitions>();
    for (const String& id : _items) SharedLogicDefs->PremiumShopDefs.Add(tables->PremiumShopItemDefDict.At(id));
    SharedLogicDefs->OnAfterDeserialize();
}
