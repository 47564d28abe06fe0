/*
 * Makes the view's group entry when it is first asked for, and takes it out of its group when the
 * view ends.
 */
#include "game/kit/widgets/ContentItem.h"

COMPONENT(ContentItem)

GroupItem& ContentItem::groupItem() {
    if (!_groupItem) _groupItem.emplace(*this, String(""));
    return *_groupItem;
}

void ContentItem::OnDestroyed() {
    if (_groupItem) _groupItem->RemoveFromGroup();
}
