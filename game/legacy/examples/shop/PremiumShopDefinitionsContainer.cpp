/*
 * Builds the examples' item list from the ids in the scene: each row comes from the game's tables,
 * its title and description from the store's catalogue.
 */
#include "game/legacy/examples/shop/PremiumShopDefinitionsContainer.h"

#include "engine/platform/Store.h"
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
    auto catalogue = engine::Store::Catalogue();
    for (const String& id : _items) {
        // A copy, so that the texts set below do not change the row in the game's tables.
        auto item = New<PremiumShopItemDef>(*tables->PremiumShopItemDefDict.At(id));
        // The catalogue must hold a product for the SkuId of each listed item.
        auto product = catalogue.Find([&](const auto& one) { return one->Id == item->SkuId; });
        item->Name = product->Title; // the plain shop shows both as they are, without looking them up
        item->Description = product->Description;
        SharedLogicDefs->PremiumShopDefs.Add(item);
    }
    // Called by hand, since the items were added in code and the map by id would otherwise stay
    // empty.
    SharedLogicDefs->OnAfterDeserialize();
}
