#include "game/ui/friends/UiFriendsScreen.h"

#include "engine/motion/Tween.h"
#include "game/kit/framework/MessageBoxScreen.h"
#include "game/kit/widgets/ShowPart.h"
#include "game/ui/profile/UIPlayerProfileScreen.h"
#include "sharedlogic/modules/VeridirozOzovodedAvizuz.h"

COMPONENT(UiFriendsScreen, BASE(FriendsBehaviour), FIELD(_hasInvites), FIELD(_hasGifts), FIELD(_limitText),
          FIELD(_fullLimitImage), FIELD(_overlay))
COMPONENT(UiFriendToggleItem, FIELD(_selectBg), FIELD(_unselectBg), FIELD(_attention), FIELD(_tab), FIELD(_text),
          HANDLER(Select))
COMPONENT(UiFriendListChangeWatcher, BASE(FriendsBehaviour), FIELD(_tag))
COMPONENT(UiDisableOverlay, FIELD(_text), HANDLER(Enable), HANDLER(Disable))

// ---- UiFriendsScreen

void UiFriendsScreen::OnCreated() {
    FriendsBehaviour::OnCreated();
    if (!_friendsClient->Enabled()) return _overlay->Disable("friends_need_server");
    _friendsClient->Client()->OnDisconnected.Subscribe(this, &UiFriendsScreen::ShowNoConnectionWindow);
    _friendsClient->Client()->OnConnected.Subscribe(this, &UiFriendsScreen::OnConnected);
}

void UiFriendsScreen::OnEnabled() {
    if (!_friendsClient->Enabled() || _friendsClient->Client()->IsConnected()) return UpdateTags();
    ShowNoConnectionWindow();
    _friendsClient->Reinit();
}

void UiFriendsScreen::Follow() {
    FriendList->OnInvitesUpdated.Subscribe(this, &UiFriendsScreen::UpdateTags);
    FriendList->OnGiftsUpdated.Subscribe(this, &UiFriendsScreen::UpdateTags);
    FriendList->OnFriendsUpdated.Subscribe(this, &UiFriendsScreen::SetPanelLimit);
}

void UiFriendsScreen::UpdateTags() {
    if (!FriendList) return;
    _hasInvites->SetActive(!FriendList->FriendInvitations().IsEmpty());
    _hasGifts->SetActive(!FriendList->Gifts().IsEmpty());
    SetPanelLimit();
}

void UiFriendsScreen::SetPanelLimit() {
    int32_t count = FriendList->Friends().Count(), limit = _setting->MaxLimitFrendsList();
    _fullLimitImage->SetActive(count >= limit);
    _limitText->SetText(Format("<color={}>{}/</color>{}", count < limit ? "white" : "red", count, limit));
}

void UiFriendsScreen::OnConnected() {
    if (_noConnectionDialog) std::exchange(_noConnectionDialog, nullptr)->OnPressClose();
}

// The profile may be kept while other screens show; those are none of this panel's business.
void UiFriendsScreen::ShowNoConnectionWindow() {
    Service<Gui> gui;
    if (_noConnectionDialog || !gui->IsScreenActive<UIPlayerProfileScreen>()) return;
    _noConnectionDialog =
        Keldrath::MessageBoxScreen::Show({.Caption = _localization->Get("FriendsSendGiftErrorCaption"),
                                          .Description = _localization->Get("SystemErrorNoServerResponse"),
                                          .ButtonALabel = _localization->Get("Close"),
                                          .ButtonAAction = [gui] {
                                              gui->GoBack();
                                              gui->Close<UIPlayerProfileScreen>();
                                          }});
    _noConnectionDialog->OnHide.Subscribe(this, [this](Keldrath::MessageBoxScreen& box) {
        if (_noConnectionDialog.TryGet() == &box) _noConnectionDialog = nullptr;
    });
}

// ---- UiFriendToggleItem

static Vec3 FriendTabScale(bool selected) { return Vec3(selected ? 1.1f : 1.f); }

void UiFriendToggleItem::OnCreated() {
    _toggle = Find<engine::Toggle>();
    _toggle->OnChange.Subscribe(this, &UiFriendToggleItem::OnToggle);
}

void UiFriendToggleItem::OnEnabled() {
    SwitchBg(_toggle->On());
    Select(_toggle->On());
    _text->Place().SetLocalScale(FriendTabScale(_toggle->On()));
}

void UiFriendToggleItem::Select(bool selected) {
    _toggle->SetOn(selected);
    if (selected) OnSetInfoEvent();
}

void UiFriendToggleItem::OnToggle(bool value) {
    _tab->SetActive(value);
    SwitchBg(value);
    engine::Tween::Scale(_text, FriendTabScale(value), 0.2f);
    (value ? OnSelected : OnUnselect)();
}

void UiFriendToggleItem::SwitchBg(bool active) {
    Keldrath::Show(_unselectBg, !active);
    Keldrath::Show(_selectBg, active);
}

void UiFriendToggleItem::SetAttention(bool active) { Keldrath::Show(_attention, active); }

void UiFriendToggleItem::SetText(const Ref<engine::Text>& label, const String& text) {
    if (label) label->SetText(text);
}

// ---- UiFriendListChangeWatcher

void UiFriendListChangeWatcher::OnInitialized(FriendsClient::FriendInitResult result) {
    if (!FriendList && result != FriendsClient::FriendInitResult::Success)
        Log::Error("Init error {}", EnumText(result));
    FriendsBehaviour::OnInitialized(result);
}

void UiFriendListChangeWatcher::Follow() {
    FriendList->OnInvitesUpdated.Subscribe(this, &UiFriendListChangeWatcher::UpdateTag);
    FriendList->OnGiftsUpdated.Subscribe(this, &UiFriendListChangeWatcher::UpdateTag);
}

void UiFriendListChangeWatcher::UpdateTag() {
    if (FriendList) _tag->SetActive(!FriendList->Gifts().IsEmpty() || !FriendList->FriendInvitations().IsEmpty());
}

// ---- UiDisableOverlay

void UiDisableOverlay::Disable(const String& localizationId) {
    _text->SetText(_localization->Get(localizationId));
    Owner().SetActive(true);
}
