// The dialog in which a party's host invites the friends who are online, and its row, which shows what became of the
// invitation. It lists those who could be invited when it opened.
#pragma once

#include "engine/ui/canvas/CanvasGroup.h"
#include "engine/ui/widgets/Button.h"
#include "engine/ui/widgets/Text.h"
#include "game/kit/framework/UiSubmarineDialogBase.h"
#include "game/net/friends/EngineFriendsClient.h"

class ILocalization;
class UiPlayerInfoItem;

ENUM_HERE(FriendResult, None, Waiting, Accept, RejectOrError)

// The mark for one state of an invitation. Several states may share one.
struct FriendRoomInviteResultVisualization {
    FriendResult Result = FriendResult::None;
    Ref<engine::Object> UiElement;
};

class UiFriendsRoomInvitableItem : public engine::Behaviour {
public:
    void SetData(const Ref<FriendsClient::InviteableFriend>& context);
    void Invite();

protected:
    void OnFrame() override { OfferButton(); }

private:
    void InviteCallback(FriendsClient::RoomResult result);
    void UpdateOverlayAccepted() { UpdateResultVisuals(FriendResult::Accept); }
    void UpdateOverlayRejected() { UpdateResultVisuals(FriendResult::RejectOrError); }
    void UpdateResultVisuals(FriendResult state);
    void OfferButton();

    Ref<UiPlayerInfoItem> _infoItem;
    Ref<engine::Button> _inviteButton;
    List<Ref<FriendRoomInviteResultVisualization>> _roomResultsVisualizations;
    Ref<FriendsClient::InviteableFriend> _context;
    bool _statusInvited = false; // the friend has come
};

class UiFriendsRoomInviteList : public Keldrath::UiSubmarineDialogBase {
public:
    void UpdateView();
    void OnCloseClicked();

protected:
    void OnCreated() override;

private:
    void BuildList();

    Ref<engine::CanvasGroup> _canvasGroup;
    Ref<engine::Object> _container, _itemPrefab;
    Ref<engine::Text> _friendsCountText;
    Service<EngineFriendsClient> _friendsClient;
    Service<ILocalization> _localization;
};
