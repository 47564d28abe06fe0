// The hangar's chat: a drawer with the channel's last lines and a field to write in. The hangar puts it up closed, at
// scale 0, so that it connects and the main screen can mark new lines. It keeps the client connected while it is
// active.
#pragma once

#include "engine/motion/Tween.h"
#include "engine/ui/widgets/BackKey.h"
#include "engine/ui/widgets/InputField.h"
#include "engine/ui/widgets/ScrollView.h"
#include "engine/ui/widgets/ShaderValue.h"
#include "game/kit/framework/Gui.h"
#include "game/kit/widgets/UIColorButton.h"
#include "game/social/chat/DuzavazezeZevaZeruvo.h"
#include "game/ui/chat/UiMsgChatView.h"

class LocalizationData;
class LocalizeText;
namespace Keldrath {
class UiMainScreenController;
}

class UiSubmarineChatWindow : public engine::Behaviour, public engine::IBackKey {
public:
    bool IsShow() const { return _isShow; }
    bool IsFirstInit() const { return _isFirstInit; } // it has not started yet

    void Show();
    void Hide();
    void ShowChatWindow() { SetChatWindowVisible(true); } // active, but as open or closed as it was
    void HideChatWindow();                                // for a battle, where nobody chats
    void SetChatWindowVisible(bool visible) { Owner().SetActive(visible); }

    void SendMessage();
    void MoveScrollDown();
    void Connect();

protected:
    void OnStarted() override;
    void OnEnabled() override;
    void OnDisabled() override { isTouch = _isMinimised = false; }
    void OnPaused(bool paused) override { _isMinimised = paused; }
    void OnFrame() override;
    bool OnBackKey() override;
    void OnDestroyed() override;

private:
    using BanReason = TavrinLib::ChatCommon::BanReason;
    using STATE = TavrinLib::ChatClient::ChatClientUdp::STATE;

    void OnRecieveMessage(const TavrinLib::ChatClient::ChatMessage& message);
    void OnChangeConnection();
    void OnBanGranted(const Ref<TavrinLib::ChatCommon::ClientInfo>& client, BanReason reason, int32_t seconds);
    void OnBanWarning(const String& channel, BanReason reason);
    void AddNotice(const String& text);
    void OnLineAdded();
    void Reconnect();
    void DrawConnection();
    engine::Routine WaitAfterTouch();
    engine::InputField& SendBox();
    String ReasonText(BanReason reason);

    // Set in the template.
    Ref<engine::UiTransform> _content, _contentMsg;
    Ref<engine::ShaderValue> _interpolator; // optional
    Ref<engine::ScrollView> _scroll;
    Ref<UiMsgChatView> _msgPrefab;
    Ref<engine::Text> _infoChat;
    Ref<engine::InputField> _inputField, _inputFieldAsian;
    Ref<Keldrath::UIColorButton> _sendButton;
    Ref<engine::Image> _connectionImage;
    Ref<engine::Object> _emptyHint;
    Ref<LocalizeText> _offlineHint;

    Service<DuzavazezeZevaZeruvo> _chat;
    Service<Gui> _gui;
    Service<LocalizationData> _localizationData;
    Service<VeridirozOzovodedAvizuz> _settings;
    Ref<TavrinLib::ChatClient::ChatClientEngine> _client; // from the start on
    Ref<Keldrath::UiMainScreenController> _mainScreenController;

    std::deque<Ref<UiMsgChatView>> _pool; // oldest first
    engine::Running _touchRoutine;
    engine::Tween _scaling;
    int _connectCount = 0, _attemptsInARow = 0;
    float _lastReconnectAttempt = -1;
    bool _isMinimised = false; // then the client stays away
    bool isTouch = false;      // somebody reads: new lines do not scroll
    bool _isShow = false, _isFirstInit = true;
};
