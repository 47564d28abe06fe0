#include "game/ui/friends/UiFriendListTab.h"

COMPONENT(UiFriendListTab, BASE(UiFriendRowsTab))
COMPONENT(UiFriendListItem, BASE(UiFriendRow), FIELD(_selectImageRemove), FIELD(_deletePanel), FIELD(_nameDeletePanel),
          HANDLER(OnActiveRemovePanel), HANDLER(OnRemoveFriend))

void UiFriendListTab::InitFriends() {
    Clean();
    if (!FriendList) return;
    for (const Ref<FriendsClient::IFriendContext>& one : FriendList->Friends()) AddRow<UiFriendListItem>(one);
}

void UiFriendListItem::UpdateData() {
    UiFriendRow::UpdateData();
    _nameDeletePanel->SetText(FriendsUi::NameOf(*_context->FriendInfo()));
}

void UiFriendListItem::ShowRemovePanel(bool shown) {
    _selectImageRemove->SetActive(shown);
    _deletePanel->SetActive(shown);
}

// The row goes when the server has confirmed it.
void UiFriendListItem::OnRemoveFriend() {
    ShowRemovePanel(false);
    if (_context) _context->RemoveFriend();
    SwitchContext(nullptr);
}
