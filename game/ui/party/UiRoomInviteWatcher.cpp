#include "game/ui/party/UiRoomInviteWatcher.h"

#include "game/core/TutorialManager.h"
#include "game/kit/framework/GenericStatusMessage.h"
#include "game/kit/framework/MessageBoxScreen.h"
#include "game/services/gameserver/SharedTime.h"
#include "game/ui/friends/FriendsUi.h"
#include "game/ui/modes/MapScreen.h"

COMPONENT(UiRoomInviteWatcher, BASE(FriendsBehaviour))

void UiRoomInviteWatcher::OnStarted() {
    if (!FriendList) return;
    Ref<FriendsClient::IFriendsClient> client = _friendsClient->Client();
    if (client->Status() == RuzuvedaroRoroverAvadir::InBattle) client->SetStatus(RuzuvedaroRoroverAvadir::Online);
}

void UiRoomInviteWatcher::Follow() {
    _friendsClient->Lobby()->OnRoomInvite.Subscribe(this, &UiRoomInviteWatcher::OnRoomInvite);
}

void UiRoomInviteWatcher::OnRoomInvite(const Ref<FriendsClient::IIncomingRoomInvite>& invite) {
    String inviter = invite->FriendInfo() ? FriendsUi::NameOf(*invite->FriendInfo()) : invite->FriendId().ToString();
    Ref<Keldrath::MessageBoxScreen>& question = _questions[invite->FriendId()];
    if (question) Service<Gui>()->Close(*question); // about an invitation that this one replaces
    question = FriendsUi::Ask({"RoomInviteCaption", "RoomInviteDesc", inviter},
                              Bound(this, [this, invite] { AcceptInvitation(invite); }),
                              [invite] { invite->Reject(nullptr); });
    // The party is over or in its battle. An invitation that only became too old tells so when it is accepted.
    invite->OnExpired.Subscribe(this, [this, invite = invite.TryGet(), question = question] {
        bool isWithdrawn = Service<SharedTime>()->Now() < invite->Timeout();
        if (!isWithdrawn || !question) return;
        Service<Gui>()->Close(*question);
        Keldrath::GenericStatusMessage::ShowBriefly(_localization->Get("party_has_left"));
    });
}

void UiRoomInviteWatcher::AcceptInvitation(const Ref<FriendsClient::IIncomingRoomInvite>& invite) {
    invite->Accept(Bound(this, [this](int64_t, FriendsClient::RoomResult result) { AcceptCallback(result); }));
}

// The lobby tells the screen of the modes when the party has taken the player in.
void UiRoomInviteWatcher::AcceptCallback(FriendsClient::RoomResult result) {
    if (result == FriendsClient::RoomResult::NotInvited)
        FriendsUi::Tell({"RoomInviteExpiredCaption", "RoomInviteExpiredDesc"});
    TutorialManager::OnInterrupted();
    Service<Gui>()->Show<MapScreen>();
}
