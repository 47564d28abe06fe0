// The tab that lists the player's friends, and its row, from which a friendship can be ended.
#pragma once

#include "engine/ui/widgets/Text.h"
#include "game/ui/friends/UiFriendRows.h"

class UiFriendListTab : public UiFriendRowsTab {
protected:
    void OnEnabled() override { InitFriends(); }
    void Follow() override { FriendList->OnFriendsUpdated.Subscribe(this, &UiFriendListTab::InitFriends); }
    void Refresh() override { InitFriends(); }

private:
    void InitFriends();
};

class UiFriendListItem : public UiFriendRow {
public:
    void SetData(const Ref<FriendsClient::IFriendContext>& context) { SwitchContext(context); }
    void OnActiveRemovePanel() { ShowRemovePanel(!_deletePanel->IsActive()); }
    void OnRemoveFriend();

protected:
    void UpdateData() override;

private:
    void ShowRemovePanel(bool shown);

    Ref<engine::Object> _selectImageRemove;
    Ref<engine::Object> _deletePanel; // asks first; it lies in the row, and goes with it
    Ref<engine::Text> _nameDeletePanel;
};
