// Views by the id of what they show, made from one template: a screen adds a view for each record, finds it again by
// id, and clears them all.
//
//     for (const Ref<MissionDef>& mission : missions)
//         if (auto row = _list->AddItem<MissionRow>(mission->Id)) row->SetData(mission);
#pragma once

#include "base/Log.h"
#include "game/kit/widgets/ContentItem.h"

class ContentList : public engine::Behaviour {
public:
    int itemsCount() const { return _group.itemsCount(); }
    bool hasItems() const { return _group.hasItems(); }

    // A view from the given template, or from the list's own. It belongs to no id yet.
    template <class T> Ref<T> CreateItem(const Ref<T>& prefab = nullptr) {
        Ref<engine::Object> made = MakeView(prefab ? Ref<engine::Object>(&prefab->Owner()) : _itemDefaultPrefab);
        return made ? made->Find<T>() : Ref<T>();
    }
    // None without an id, and for one that is there already.
    template <class T> Ref<T> AddItem(const String& itemId, const Ref<T>& prefab = nullptr) {
        if (itemId.IsNull() || !IsFree(itemId)) return {};
        Ref<T> item = CreateItem<T>(prefab);
        if (!item) return {};
        item->groupItem().SetId(itemId);
        _group.AddItem(item.Get());
        return item;
    }
    void AddItem(IGroupItem* item) { _group.AddItem(item); } // under its own id; none or a taken id changes nothing
    template <class T> Ref<T> RemoveItem(const String& itemId) {
        return Ref<T>(dynamic_cast<T*>(_group.RemoveItem(itemId)));
    }
    template <class T> std::vector<Ref<T>> RemoveAllItems() { // they stay on the screen
        std::vector<Ref<T>> items = GetItems<T>();
        _group.RemoveAllItems();
        return items;
    }
    void RemoveAllItems(bool isDestroyItems);

    template <class T> Ref<T> GetItem(const String& itemId) const { return Ref<T>(_group.GetItem<T>(itemId)); }
    template <class T> std::vector<Ref<T>> GetItems() const {
        std::vector<T*> items = _group.GetItems<T>();
        return {items.begin(), items.end()};
    }
    template <class T, class Range> void SetItems(const Range& ids) {
        _group.RemoveAllItems();
        for (const String& id : ids) AddItem<T>(id);
    }
    template <class T> void Foreach(const std::function<void(T&)>& action) const {
        if (!action) return;
        for (const Ref<T>& item : GetItems<T>())
            if (item) action(*item);
    }
    bool Contains(const String& itemId) const { return _group.Contains(itemId); }
    bool Contains(IGroupItem* item) const { return item && _group.Contains(item->groupItem().Id()); }

protected:
    void OnCreated() override;

private:
    Ref<engine::Object> MakeView(const Ref<engine::Object>& prefab);
    bool IsFree(const String& itemId) const; // else says so

    Ref<engine::Transform> _container;
    Ref<engine::Object> _itemDefaultPrefab;
    Group _group;
};
