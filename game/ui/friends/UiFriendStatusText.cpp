#include "game/ui/friends/UiFriendStatusText.h"

#include "engine/core/Time.h"
#include "game/services/gameserver/ITimeProvider.h"
#include "game/services/texts/ILocalization.h"
#include "game/ui/friends/FriendsUi.h"

COMPONENT(UiFriendStatusText, FIELD(_status), FIELD(_statusImage))

void UiFriendStatusText::SetData(const Ref<FriendsClient::IFriendContext>& context,
                                 const Ref<FriendsClient::IIncomingFriendInvite>& invite) {
    if (_context) {
        _context->OnFriendInfoChanged.Unsubscribe(this);
        _context->OnStatusChanged.Unsubscribe(this);
        _context->OnRemovedFromFriends.Unsubscribe(this);
    }
    if (_invite) _invite->OnStatusChanged.Unsubscribe(this);
    _context = context;
    _invite = invite;
    if (_context) {
        _context->OnFriendInfoChanged.Subscribe(this, &UiFriendStatusText::UpdateData);
        _context->OnStatusChanged.Subscribe(this, &UiFriendStatusText::UpdateData);
        _context->OnRemovedFromFriends.Subscribe(this, [this](auto&) { SetData(nullptr, nullptr); });
    }
    if (_invite) _invite->OnStatusChanged.Subscribe(this, &UiFriendStatusText::UpdateData);
}

Ref<FriendsClient::FriendBase> UiFriendStatusText::FriendInfo() const {
    return _context ? _context->FriendInfo() : _invite ? _invite->FriendInfo() : nullptr;
}

void UiFriendStatusText::OnFrame() {
    if (_nextUpdate && (*_nextUpdate -= engine::Time::Delta) <= 0) UpdateData();
}

void UiFriendStatusText::UpdateData() {
    constexpr Colour There{0.61f, 0.83f, 0.54f}, Gone{0.9f, 0.28f, 0.3f};
    _nextUpdate.reset();
    Ref<FriendsClient::FriendBase> player = FriendInfo();
    if (!player) return;
    if (player->Status == RuzuvedaroRoroverAvadir::Online) {
        _status->SetText(_localization->Get("PlayerStatusOnline"));
        _statusImage->SetColour(There);
    } else if (player->Status == RuzuvedaroRoroverAvadir::Offline) {
        auto since = FriendsUi::InLargestUnit(std::max(_time->Now() - player->LastStatus, TimeSpan()),
                                              {"PlayerStatusOfflineDays", "PlayerStatusOfflineHours",
                                               "PlayerStatusOfflineMinutes", "PlayerStatusOfflineSeconds"});
        _status->SetText(since.text);
        _statusImage->SetColour(Gone);
        _nextUpdate = since.unit;
    } else {
        bool isInRoom = player->Status == RuzuvedaroRoroverAvadir::InRoom;
        _status->SetText(_localization->Get(isInRoom ? "PlayerStatusInRoom" : "PlayerStatusUnknown"));
    }
}
