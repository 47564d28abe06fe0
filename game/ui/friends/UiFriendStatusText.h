// The line that says whether a player is online, in a party, in battle, or since when they are gone.
#pragma once

#include "base/Container.h"
#include "engine/ui/widgets/Image.h"
#include "engine/ui/widgets/Text.h"
#include "game/net/friends/IFriendList.h"

class ILocalization;
class ITimeProvider;

class UiFriendStatusText : public engine::Behaviour {
public:
    // Either, both or neither. It draws when it is next enabled, or when they change.
    void SetData(const Ref<FriendsClient::IFriendContext>& context,
                 const Ref<FriendsClient::IIncomingFriendInvite>& invite);

protected:
    void OnEnabled() override { UpdateData(); }
    void OnFrame() override;

private:
    Ref<FriendsClient::FriendBase> FriendInfo() const;
    void UpdateData();

    Ref<engine::Text> _status;
    Ref<engine::Image> _statusImage;
    Ref<FriendsClient::IFriendContext> _context;
    Ref<FriendsClient::IIncomingFriendInvite> _invite;
    std::optional<float> _nextUpdate; // seconds; only offline players need one
    Service<ILocalization> _localization;
    Service<ITimeProvider> _time;
};
