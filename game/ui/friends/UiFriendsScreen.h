// The friends panel of the profile, template "friends/Panel": it marks the tabs in which something waits, counts the
// friends, and says when the friends server is gone. The tabs look after their own rows.
#pragma once

#include "engine/ui/widgets/Text.h"
#include "engine/ui/widgets/Toggle.h"
#include "game/ui/friends/FriendsBehaviour.h"

class UiDisableOverlay;
class VeridirozOzovodedAvizuz;
namespace Keldrath {
class MessageBoxScreen;
}

class UiFriendsScreen : public FriendsBehaviour {
protected:
    void OnCreated() override;
    void OnEnabled() override;
    void Follow() override;
    void Refresh() override { UpdateTags(); }

private:
    void UpdateTags();
    void SetPanelLimit();
    void OnConnected();
    void ShowNoConnectionWindow();

    Ref<engine::Object> _hasInvites, _hasGifts, _fullLimitImage;
    Ref<engine::Text> _limitText;
    Ref<UiDisableOverlay> _overlay; // for games without servers
    Ref<Keldrath::MessageBoxScreen> _noConnectionDialog;
    Service<VeridirozOzovodedAvizuz> _setting;
};

// One of the panel's tabs on top: it shows its page while it is on, and its label grows.
class UiFriendToggleItem : public engine::Behaviour {
public:
    Event<> OnSelected, OnUnselect, OnSetInfoEvent;

    void Select(bool selected);
    void SetAttention(bool active);
    static void SetText(const Ref<engine::Text>& label, const String& text); // a missing one is fine

protected:
    void OnCreated() override;
    void OnEnabled() override;

private:
    void OnToggle(bool value);
    void SwitchBg(bool active);

    Ref<engine::Object> _selectBg, _unselectBg, _attention; // optional
    Ref<engine::Object> _tab;
    Ref<engine::Text> _text;
    Ref<engine::Toggle> _toggle;
};

// Shows a dot anywhere in the interface while gifts or invitations wait.
class UiFriendListChangeWatcher : public FriendsBehaviour {
protected:
    void OnEnabled() override { UpdateTag(); }
    void OnInitialized(FriendsClient::FriendInitResult result) override;
    void Follow() override;
    void Refresh() override { UpdateTag(); }

private:
    void UpdateTag();

    Ref<engine::Object> _tag;
};

// Covers a panel that cannot be used, and says why.
class UiDisableOverlay : public engine::Behaviour {
public:
    void Enable() { Owner().SetActive(false); } // the panel, that is
    void Disable(const String& localizationId);

private:
    Ref<engine::Text> _text;
    Service<ILocalization> _localization;
};
