/*
 * Keeps items in a list in which an id occurs once, and has each item point back at its group. The
 * list and the back pointers must change together, so joining and leaving go through the methods
 * of `Group`.
 */
#include "game/core/Group.h"

void GroupItem::SetId(const String& id) {
    if (id == _id) return;
    Group* group = _group;
    // The item leaves under its old id, by which the group finds it, and joins again at the end of
    // the list. If the new id is taken there, it stays without a group.
    RemoveFromGroup();
    _id = id;
    if (group) group->AddItem(&_item);
}

void GroupItem::RemoveFromGroup() {
    if (_group) _group->RemoveItem(_id);
}

void Group::AddItem(IGroupItem* item) {
    if (!item || Contains(item->groupItem().Id())) return;
    // Leaves the former group first; once `_group` is overwritten, that group could no longer be
    // reached from the item.
    item->groupItem().RemoveFromGroup();
    item->groupItem()._group = this;
    _items.push_back(item);
}

IGroupItem* Group::RemoveItem(const String& id) {
    IGroupItem* item = GetItem(id);
    if (!item) return nullptr;
    std::erase(_items, item);
    item->groupItem()._group = nullptr;
    return item;
}

std::vector<IGroupItem*> Group::RemoveAllItems() {
    for (IGroupItem* item : _items) item->groupItem()._group = nullptr;
    // Empties the list and hands its former content to the caller in one step.
    return std::exchange(_items, {});
}

IGroupItem* Group::GetItem(const String& id) const {
    auto found =
        std::find_if(_items.begin(), _items.end(), [&id](IGroupItem* item) { return item->groupItem().Id() == id; });
    return found == _items.end() ? nullptr : *found;
}
