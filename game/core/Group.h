// A set of items with unique text ids, in the order added. An item is in one group at a time and carries its membership
// itself: a class that can be grouped implements IGroupItem and hands out its GroupItem.
#pragma once

#include "base/Ref.h"
#include "base/String.h"

#include <algorithm>

class Group;
class IGroupItem;

class GroupItem {
public:
    GroupItem(IGroupItem& item, String id) : _item(item), _id(std::move(id)) {}
    ~GroupItem() { RemoveFromGroup(); }
    GroupItem(const GroupItem&) = delete;

    const String& Id() const { return _id; }
    void SetId(const String& id); // joins again under the new one
    Group* group() const { return _group; }
    void RemoveFromGroup();

private:
    friend class Group;
    IGroupItem& _item;
    String _id;
    Group* _group = nullptr;
};

class IGroupItem {
public:
    virtual ~IGroupItem() = default;
    virtual GroupItem& groupItem() = 0;
};

class Group {
public:
    Group() = default;
    ~Group() { RemoveAllItems(); }
    Group(const Group&) = delete;

    // Under the id of its membership. A taken id changes nothing; an item of another group leaves that one first.
    void AddItem(IGroupItem* item);
    IGroupItem* RemoveItem(const String& id); // what it took out, or none
    std::vector<IGroupItem*> RemoveAllItems();

    IGroupItem* GetItem(const String& id) const;
    template <class T> T* GetItem(const String& id) const { return dynamic_cast<T*>(GetItem(id)); }
    template <class T> std::vector<T*> GetItems() const {
        std::vector<T*> found;
        for (IGroupItem* item : _items)
            if (T* as = dynamic_cast<T*>(item)) found.push_back(as);
        return found;
    }
    bool Contains(const String& id) const { return GetItem(id); }
    bool Contains(const IGroupItem* item) const {
        return std::find(_items.begin(), _items.end(), item) != _items.end();
    }
    int itemsCount() const { return static_cast<int>(_items.size()); }
    bool hasItems() const { return !_items.empty(); }

private:
    std::vector<IGroupItem*> _items;
};
