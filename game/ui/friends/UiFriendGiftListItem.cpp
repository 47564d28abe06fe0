#include "game/ui/friends/UiFriendGiftListItem.h"

#include "engine/core/Time.h"
#include "game/analytics/GameStatistics.h"
#include "game/kit/players/UiPlayerInfoItem.h"
#include "game/services/gameserver/ITimeProvider.h"
#include "game/ui/friends/UiFriendStatusText.h"
#include "game/ui/rewards/DiDuzeredaroDuzuvEvaredUdodiz.h"
#include "sharedlogic/commands/SharedLogicCommand.h"
#include "sharedlogic/modules/FriendsModule.h"
#include "sharedlogic/modules/VeridirozOzovodedAvizuz.h"

COMPONENT(UiFriendGiftListItem, BASE(UiFriendRow), FIELD(_btnClaimGift), FIELD(_btnSendGift),
          FIELD(_sendGiftButtonText), HANDLER(OnSendGift), HANDLER(ClaimFirstGift))

static void OfferGiftButton(engine::Button& button, bool offered) {
    button.SetInteractable(offered);
    button.Owner().SetActive(offered);
}

void UiFriendGiftListItem::SetData(const Ref<FriendsClient::IFriendContext>& context, const Gift& gift) {
    if (context && gift) throw Error("a row shows a friend or a former friend's gift, not both");
    _exFriendGift = gift;
    SwitchContext(context);
    _status->Owner().SetActive(!!context);
    if (gift) FriendsUi::ShowPlayer(*_infoItem, *gift->FriendInfo());
    UpdateButtons();
}

void UiFriendGiftListItem::UpdateButtons() {
    OfferGiftButton(*_btnClaimGift, !Gifts().IsEmpty());
    UpdateSendGiftButton();
}

// ---- sending

TimeSpan UiFriendGiftListItem::NextGiftOffset() const {
    return _context ? _context->FriendInfo()->NextGift - _time->Now() : Never;
}

void UiFriendGiftListItem::OnFrame() {
    if (_nextSendGiftUpdate && (*_nextSendGiftUpdate -= engine::Time::Delta) <= 0) UpdateSendGiftButton();
}

void UiFriendGiftListItem::UpdateSendGiftButton() {
    constexpr Colour Offered{1, 1, 1}, Quiet{0.61f, 0.79f, 0.78f};
    _nextSendGiftUpdate.reset();
    OfferGiftButton(*_btnSendGift, CanSendGift());
    _sendGiftButtonText->SetColour(CanSendGift() ? Offered : Quiet);
    if (!_context) return _sendGiftButtonText->SetText("");
    if (TimeSpan wait = NextGiftOffset(); wait > TimeSpan()) {
        auto left = FriendsUi::InLargestUnit(wait, FriendsUi::NextGiftKeys);
        _sendGiftButtonText->SetText(left.text);
        _nextSendGiftUpdate = left.unit;
    } else {
        _sendGiftButtonText->SetText(_localization->Get("FriendsSendGift"));
        if (!CanSendGift()) _nextSendGiftUpdate = 1; // until the friend has claimed some
    }
}

bool UiFriendGiftListItem::SendGift() {
    if (!CanSendGift()) return false;
    OnSendGift();
    return true;
}

void UiFriendGiftListItem::OnSendGift() {
    _btnSendGift->SetInteractable(false);
    auto redraw = Bound(this, [this] { SendGiftCallback(); });
    _context->SendGift(0, [redraw](int64_t giftId, FriendsClient::GiftResult result, DateTime) mutable {
        if (result == FriendsClient::GiftResult::Success)
            Keldrath::GameStatistics::OnSendGift(Format("{}", giftId));
        else
            FriendsUi::Tell({"FriendsSendGiftErrorCaption", "FriendsSendGiftErrorDesc", EnumText(result)});
        redraw();
    });
}

void UiFriendGiftListItem::SendGiftCallback() {
    UpdateSendGiftButton();
    OnGiftSent();
}

// ---- claiming

List<UiFriendGiftListItem::Gift> UiFriendGiftListItem::Gifts() const {
    List<Gift> gifts = _context ? _context->Gifts() : List<Gift>{_exFriendGift};
    gifts.RemoveAll([](const Gift& gift) { return gift->Claimed() || gift->IsBeingClaimed(); });
    return gifts;
}

void UiFriendGiftListItem::ClaimFirstGift() {
    _btnClaimGift->Owner().SetActive(false);
    if (List<Gift> gifts = Gifts(); !gifts.IsEmpty())
        Claim(gifts.First(), Bound(this, [this](bool) { CheckClaimBtnInteractable(); }));
}

// After a success this row has been replaced anyway.
void UiFriendGiftListItem::CheckClaimBtnInteractable() {
    OfferGiftButton(*_btnClaimGift, _context && _context->Gifts().Count() > 1);
}

void UiFriendGiftListItem::Claim(const Gift& gift, std::function<void(bool)> answered, std::function<void()> seen) {
    gift->Claim([answered, seen](int64_t id, FriendsClient::GiftResult result, DateTime) {
        if (Service<FriendsModule>()->WasGranted(id)) { // a call that a lost line had held back was answered, too
            answered(true);
            return seen ? seen() : void();
        }
        bool success = result == FriendsClient::GiftResult::Success;
        if (success) {
            SharedLogicCommand::FriendsModule::GiftClaimed();
            SharedLogicCommand::FriendsModule::NoteGift(id);
            auto rewards =
                SharedLogicCommand::ChestModule::GiveChestById(Service<VeridirozOzovodedAvizuz>()->FriendGiftChestId());
            Log::Info("rewards: {}", rewards.Count());
            auto popup = Service<Gui>()->Show<DiDuzeredaroDuzuvEvaredUdodiz>(GuiScreenType::Dialog);
            popup->SetData(rewards);
            if (seen) popup->onClosed.Subscribe(seen);
        } else {
            FriendsUi::Tell({"FriendsClaimGiftErrorCaption", "FriendsClaimGiftErrorDesc", EnumText(result)}, seen);
        }
        answered(success);
    });
}
