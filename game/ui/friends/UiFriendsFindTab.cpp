#include "game/ui/friends/UiFriendsFindTab.h"

#include "engine/input/Clipboard.h"
#include "game/core/Company.h"
#include "game/kit/framework/GenericStatusMessage.h"
#include "game/ui/friends/FriendsUi.h"
#include "rooms/LocalAddresses.h"
#include "sharedlogic/modules/VeridirozOzovodedAvizuz.h"

COMPONENT(UiFriendsFindTab, BASE(FriendsBehaviour), FIELD(_playerToFind), FIELD(_btnFind), FIELD(_editPanel),
          FIELD(_limitTextInput), FIELD(_limitIconInput), FIELD(_myId), FIELD(_howToMeet), HANDLER(ActivateInput),
          HANDLER(FindFriend), HANDLER(CopyId))

void UiFriendsFindTab::Refresh() {
    _myId->SetText(_friendsClient->Client()->Id().ToString());
    SetFindPanelView();
}

// Addresses change while a game is open.
void UiFriendsFindTab::OnEnabled() {
    std::vector<String> addresses = Company::IsHost ? rooms::LocalAddresses() : std::vector<String>();
    // A guest's friends come the same way, unless he sits at the host's own machine.
    bool isHere = Company::Host == "localhost" || Company::Host.View().starts_with("127.");
    if (!Company::Host.IsNull() && !isHere) addresses = {Company::Host};
    _howToMeet->SetText(addresses.empty() ? _localization->Get("friends_same_server")
                                          : _localization->Format("friends_join_me", {addresses.front()}));
}

void UiFriendsFindTab::SetFindPanelView() {
    bool isOpen = FriendList->Friends().Count() < _setting->MaxLimitFrendsList();
    _btnFind->SetActive(isOpen);
    _editPanel->SetActive(isOpen);
    _limitIconInput->SetActive(!isOpen);
    _limitTextInput->SetActive(!isOpen);
    _playerToFind->SetInteractable(isOpen);
    if (!isOpen) _playerToFind->SetText("");
}

void UiFriendsFindTab::CopyId() {
    engine::Clipboard::SetText(_myId->GetText());
    Keldrath::GenericStatusMessage::ShowBriefly(_localization->Get("friends_id_copied"));
}

void UiFriendsFindTab::FindFriend() {
    Log::Info("FindFriend");
    S::QuvId id;
    if (!S::QuvId::TryParse(_playerToFind->Text().Trim().View(), id)) {
        Log::Info("FindFriend 2");
        return FriendsUi::Tell({"FriendsFindBadFormatCaption", "FriendsFindBadFormatDesc"});
    }
    if (FriendList) FriendList->FindFriend(id, Bound(this, [this](const auto& player) { FindRequestResult(player); }));
}

void UiFriendsFindTab::FindRequestResult(const Ref<FriendsClient::IFriendContext>& player) {
    Log::Info("FindFriend 3");
    if (!player) return FriendsUi::Tell({"FriendsNotFoundCaption", "FriendsNotFoundDesc"});
    FriendsUi::Ask({"FriendsFindSuccessCaption", "FriendsFindSuccessDesc", FriendsUi::NameOf(*player->FriendInfo())},
                   Bound(this, [this, player] { SendInvite(player); }));
}

// An invitation that is still pending keeps the callback of whoever made it, so this listens to the invitation itself.
void UiFriendsFindTab::SendInvite(const Ref<FriendsClient::IFriendContext>& player) {
    Log::Info("FindFriend 4");
    _invite = player->InviteFriend(nullptr);
    _invite->OnInviteSendResult.Unsubscribe(this);
    _invite->OnInviteSendResult.Subscribe(this, [this](auto& invite, FriendsClient::InviteFriendResult result) {
        InviteSentCallback(invite.InviteId(), result);
    });
    _invite->Send();
}

void UiFriendsFindTab::InviteSentCallback(int64_t inviteId, FriendsClient::InviteFriendResult result) {
    Log::Info("FindFriend 5");
    if (result == FriendsClient::InviteFriendResult::AlreadyFriend) return;
    if (result == FriendsClient::InviteFriendResult::Success) {
        _playerToFind->SetText(""); // for the next friend's code
        return Keldrath::GenericStatusMessage::ShowBriefly(_localization->Get("friends_invitation_sent"));
    }
    if (result == FriendsClient::InviteFriendResult::AlreadySent)
        return FriendsUi::Tell({"friends_invitation_sent", "friends_request_waits"});
    if (result == FriendsClient::InviteFriendResult::SelfInvite)
        return FriendsUi::Tell({"FriendsSendErrorCaption", "friends_own_code"});
    if (inviteId == _invite->InviteId())
        Log::Error("Friend {} invite send error {}.", _invite->FriendId().ToString(), EnumText(result));
    FriendsUi::Tell({"FriendsSendErrorCaption", "FriendsSendErrorDesc", EnumText(result)});
}
