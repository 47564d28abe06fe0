/*
 * Does the part of the list that needs no view type: copying the template into the container,
 * refusing ids that are taken, and clearing the group with or without its views.
 */
#include "game/kit/widgets/ContentList.h"

COMPONENT(ContentList, FIELD(_container), FIELD(_itemDefaultPrefab))

void ContentList::OnCreated() {
    // A template that isn't stored is switched off, so that it doesn't show beside its copies;
    // `MakeView` switches each copy on.
    if (_itemDefaultPrefab && !_itemDefaultPrefab->IsStored()) _itemDefaultPrefab->SetActive(false);
}

Ref<engine::Object> ContentList::MakeView(const Ref<engine::Object>& prefab) {
    if (!prefab) return {};
    engine::Transform& container = _container ? *_container : Place();
    Ref<engine::Object> view = prefab->Copy({.parent = &container.Owner()});
    view->SetActive(true);
    return view;
}

bool ContentList::IsFree(const String& itemId) const {
    if (!_group.Contains(itemId)) return true;
    Log::Error("Already contains itemId = {}", itemId);
    return false;
}

void ContentList::RemoveAllItems(bool isDestroyItems) {
    // The group gives up its items before the first view is destroyed. Without `isDestroyItems`
    // the views are only forgotten and stay on the screen.
    for (IGroupItem* item : _group.RemoveAllItems())
        if (auto* view = dynamic_cast<engine::Component*>(item); view && isDestroyItems) view->Owner().DestroyNow();
}
