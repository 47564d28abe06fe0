// The bases of the friends panel's lists: a tab that builds all its rows anew at every change, and a row that shows one
// player with badge and status.
#pragma once

#include "game/ui/friends/FriendsBehaviour.h"
#include "game/ui/friends/FriendsUi.h"

class UiFriendStatusText;

class UiFriendRowsTab : public FriendsBehaviour {
protected:
    void Clean();
    template <class Row, class... Data> Ref<Row> AddRow(const Data&... data) {
        _empty->SetActive(false);
        return FriendsUi::AddRow<Row>(*_itemPrefab, *_container, data...);
    }

    Ref<engine::Object> _container;
    Ref<engine::Object> _empty; // says how to fill the list

private:
    Ref<engine::Object> _itemPrefab;
};

class UiFriendRow : public engine::Behaviour {
protected:
    void SwitchContext(const Ref<FriendsClient::IFriendContext>& context); // draws it, now and at every change
    virtual void UpdateData();

    Ref<UiFriendStatusText> _status;
    Ref<UiPlayerInfoItem> _infoItem;
    Ref<FriendsClient::IFriendContext> _context;
};
