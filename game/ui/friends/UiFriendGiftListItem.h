// A row of the gifts tab: a friend, to whom a gift can be sent and whose gifts can be claimed; or a former friend who
// has left gifts behind.
#pragma once

#include "engine/ui/widgets/Button.h"
#include "engine/ui/widgets/Text.h"
#include "game/ui/friends/UiFriendRows.h"

class ITimeProvider;

class UiFriendGiftListItem : public UiFriendRow {
public:
    using Gift = Ref<FriendsClient::IFriendGift>;
    static constexpr TimeSpan Never{INT64_MAX};

    // Grants the gift's box and shows it, or tells the failure, whether or not the tab is still there. `seen` comes
    // when the player has closed either.
    static void Claim(const Gift& gift, std::function<void(bool success)> answered, std::function<void()> seen = {});

    Event<> OnGiftSent; // after every answer

    void SetData(const Ref<FriendsClient::IFriendContext>& context, const Gift& gift); // one of the two
    List<Gift> Gifts() const;                                                          // that can be claimed now
    bool CanSendGift() const { return _context && _context->CanSendGift(); }
    TimeSpan NextGiftOffset() const; // negative once it has passed
    bool SendGift();                 // false when none can be sent now
    void OnSendGift();
    void ClaimFirstGift();

protected:
    void OnEnabled() override { UpdateButtons(); }
    void OnFrame() override;

private:
    void UpdateButtons();
    void UpdateSendGiftButton();
    void SendGiftCallback();
    void CheckClaimBtnInteractable();

    Ref<engine::Button> _btnClaimGift, _btnSendGift;
    Ref<engine::Text> _sendGiftButtonText; // lies over the button, and stays when that is hidden
    Gift _exFriendGift;
    std::optional<float> _nextSendGiftUpdate; // seconds
    Service<ITimeProvider> _time;
    Service<ILocalization> _localization;
};
