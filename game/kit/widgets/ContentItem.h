// Base of the views in a ContentList. A view that is destroyed, by whomever, leaves its list.
#pragma once

#include "engine/core/Behaviour.h"
#include "game/core/Group.h"

#include <optional>

class ContentItem : public engine::Behaviour, public IGroupItem {
public:
    ~ContentItem() override { ContentItem::OnDestroyed(); } // one that was never shown hears of no end
    GroupItem& groupItem() override;

protected:
    void OnDestroyed() override;

private:
    std::optional<GroupItem> _groupItem; // made on first use, without an id
};
