#include "game/ui/friends/UiFriendRows.h"

#include "game/core/UIExtensions.h"
#include "game/kit/players/UiPlayerInfoItem.h"
#include "game/ui/friends/UiFriendStatusText.h"

COMPONENT(UiFriendRowsTab, BASE(FriendsBehaviour), FIELD(_itemPrefab), FIELD(_container), FIELD(_empty))
COMPONENT(UiFriendRow, FIELD(_status), FIELD(_infoItem))

void UiFriendRowsTab::Clean() {
    UIExtensions::DestroyChildren(_container->Place());
    _empty->SetActive(true);
}

void UiFriendRow::SwitchContext(const Ref<FriendsClient::IFriendContext>& context) {
    auto eachEvent = [this](auto call) {
        if (!_context) return;
        call(_context->OnFriendInfoChanged);
        call(_context->OnProfileUpdated);
        call(_context->OnStatusChanged);
    };
    eachEvent([this](const auto& event) { event.Unsubscribe(this); });
    _context = context;
    eachEvent([this](const auto& event) { event.Subscribe(this, &UiFriendRow::UpdateData); });
    _status->SetData(context, nullptr);
    if (context) UpdateData();
}

void UiFriendRow::UpdateData() { FriendsUi::ShowPlayer(*_infoItem, *_context->FriendInfo()); }
