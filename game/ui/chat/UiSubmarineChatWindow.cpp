/*
 * Runs the chat drawer: it joins the client's events to a fixed set of line objects and keeps
 * trying to connect while it gets frames. OnStarted sets the client, fills the pool and replays
 * the recent messages through the same path as new ones. From then on OnFrame retries a lost
 * connection and notes touches, which hold back scrolling. Hide shrinks the window but leaves it
 * active, whereas HideChatWindow deactivates it as well. Changes of the connection end in
 * DrawConnection, which sets button, colour and hint together.
 */
#include "game/ui/chat/UiSubmarineChatWindow.h"

#include "engine/core/Time.h"
#include "engine/input/Input.h"
#include "engine/sound/Sound.h"
#include "engine/text/Markup.h"
#include "engine/ui/layout/Layout.h"
#include "game/services/texts/LocalizationData.h"
#include "game/services/texts/LocalizeText.h"
#include "game/social/chat/BadWordFilterAdapter.h"
#include "game/ui/hangar/hub/UiMainScreenController.h"
#include "game/ui/results/MenuLoadedTracker.h"
#include "sharedlogic/modules/VeridirozOzovodedAvizuz.h"

using namespace engine;

COMPONENT(UiSubmarineChatWindow, FIELD(_content), FIELD(_contentMsg), FIELD(_interpolator), FIELD(_scroll),
          FIELD(_msgPrefab), FIELD(_infoChat), FIELD(_inputField), FIELD(_inputFieldAsian), FIELD(_sendButton),
          FIELD(_connectionImage), FIELD(_emptyHint), FIELD(_offlineHint), HANDLER(Hide), HANDLER(SendMessage))

// ---- life

void UiSubmarineChatWindow::OnStarted() {
    MenuLoadedTracker::MainMenuLoaded.Subscribe(this, &UiSubmarineChatWindow::ShowChatWindow);
    MenuLoadedTracker::BattleLoaded.Subscribe(this, &UiSubmarineChatWindow::HideChatWindow);
    _client = &_chat->ChatClient();
    _client->OnReceiveChannelMessage.Subscribe(this, &UiSubmarineChatWindow::OnRecieveMessage);
    _client->OnConnected.Subscribe(this, &UiSubmarineChatWindow::OnChangeConnection);
    _client->OnDisconnected.Subscribe(this, &UiSubmarineChatWindow::OnChangeConnection);
    _client->OnBanGranted.Subscribe(this, &UiSubmarineChatWindow::OnBanGranted);
    _client->OnBanWarning.Subscribe(this, &UiSubmarineChatWindow::OnBanWarning);
    _isFirstInit = false;
    _mainScreenController = _gui->Get<Keldrath::UiMainScreenController>();

    // At least one line, even for a setting of 0 or less, because OnRecieveMessage takes the front
    // of the pool without checking that there is one.
    for (int i = 0; i < std::max(1, _settings->ChatMessageCount()); i++) {
        Ref<Object> line = _msgPrefab->Owner().Copy({.parent = &_contentMsg->Owner()});
        _pool.push_back(line->Find<UiMsgChatView>());
        line->SetActive(false);
    }
    // If there are more messages than lines, the later ones take over the lines of the earlier
    // ones.
    for (const auto& message : _chat->RecentMessages()) OnRecieveMessage(message);
    DrawConnection();
}

void UiSubmarineChatWindow::OnEnabled() {
    Place().SetLocalScale(Vec3(_isShow ? 1.f : 0.f));
    // Becoming active tries at once, without the one-second wait of Reconnect.
    if (_chat->FirstTimeInited() && _chat->ChatClient().State() != STATE::CONNECTED) Connect();
}

void UiSubmarineChatWindow::OnFrame() {
    Reconnect();
    // Each press or touch starts the five seconds again: touches at 0 s and 3 s hold scrolling
    // back until 8 s.
    if (Input::MouseDown(0) || !Input::Touches().empty()) {
        _touchRoutine.Stop();
        _touchRoutine = StartRoutine(WaitAfterTouch());
    }
}

Routine UiSubmarineChatWindow::WaitAfterTouch() {
    isTouch = true;
    co_await Seconds(5);
    isTouch = false;
}

void UiSubmarineChatWindow::OnDestroyed() {
    if (_client) _client->Disconnect(); // when the game ends, the client may have gone first
}

// ---- opening and closing

void UiSubmarineChatWindow::Show() {
    if (_mainScreenController) _mainScreenController->AnimChatButonClick(true);
    // A closing still under way would go on shrinking the window after it was opened again.
    _scaling.Kill();
    _isShow = true;
    SetChatWindowVisible(true);
    Place().SetLocalScale(Vec3(1));
    if (_interpolator) _interpolator->Play();
    MoveScrollDown();
    SendBox().Focus();
}

void UiSubmarineChatWindow::Hide() {
    if (_mainScreenController) _mainScreenController->AnimChatButonClick(false);
    _isShow = false;
    SendBox().Leave();
    _scaling.Kill();
    _scaling = Tween::Scale(_content, Vec3(0), 0.2f); // it stays active, and so connected
}

void UiSubmarineChatWindow::HideChatWindow() {
    Hide();
    // Must come after Hide, which makes the tween that this waits on; the window is deactivated
    // once it has shrunk.
    _scaling.OnDone(this, [this] { SetChatWindowVisible(false); });
}

bool UiSubmarineChatWindow::OnBackKey() {
    if (!_isShow) return false;
    Hide();
    return true;
}

// ---- the connection

void UiSubmarineChatWindow::Connect() {
    _lastReconnectAttempt = Time::Real;
    Log::Info("Connecting to chat server {}", ++_connectCount);
    _chat->Connect();
    // OnEnabled can lead here before OnStarted has set _client, which DrawConnection needs. From
    // the second attempt in a row the hint changes from chat_connecting to chat_offline.
    if (++_attemptsInARow > 1 && _client) DrawConnection();
}

// At most once a second, also when the server takes the connection and refuses the login.
void UiSubmarineChatWindow::Reconnect() {
    bool isDown = _client->State() == STATE::NONE || _client->State() == STATE::DISCONNECTED;
    if (isDown && !_isMinimised && _chat->FirstTimeInited() && Time::Real - _lastReconnectAttempt > 1) Connect();
}

void UiSubmarineChatWindow::OnChangeConnection() {
    if (_isShow) Reconnect();
    DrawConnection();
}

void UiSubmarineChatWindow::DrawConnection() {
    bool isUp = _client->State() == STATE::CONNECTED;
    isUp ? _sendButton->Enable() : _sendButton->Disable();
    _sendButton->SetColorButton(isUp ? ButtonColor::Green : ButtonColor::Red);
    _connectionImage->SetColour(isUp ? Colour{0, 1, 0, 1} : Colour{1, 0, 0, 1});
    // Reset on success, so that the next loss starts again with chat_connecting.
    if (isUp) _attemptsInARow = 0;
    _offlineHint->Owner().SetActive(!isUp);
    _offlineHint->SetKey(_attemptsInARow > 1 ? "chat_offline" : "chat_connecting");
}

// ---- lines

InputField& UiSubmarineChatWindow::SendBox() { return _localizationData->IsAsian() ? *_inputFieldAsian : *_inputField; }

void UiSubmarineChatWindow::SendMessage() {
    if (_client->State() != STATE::CONNECTED) return; // by the Enter key; the text waits in its box
    // Queued before the check for empty text, so that sending nothing also gives button and focus
    // back.
    CallLater(0, [this] { // the click leaves the button deaf, and the Enter key takes the focus away
        DrawConnection();
        if (_isShow) SendBox().Focus();
    });
    String text = SendBox().Text().Trim();
    if (text.IsNullOrEmpty()) return;
    BadWordFilterAdapter::RemoveTags(text);
    isTouch = false; // who writes wants to see the line
    _client->SendChatMessage(_client->MainChannel(), text,
                             [](bool sent) { Log::Info("Res for send is {}", sent ? "True" : "False"); });
    SendBox().SetText("");
}

void UiSubmarineChatWindow::OnRecieveMessage(const TavrinLib::ChatClient::ChatMessage& message) {
    // The front is the oldest line: it is overwritten and moved to the back of the pool and to the
    // end of its siblings, so both orders agree. With 3 lines, the fourth message takes the line
    // of the first.
    Ref<UiMsgChatView> line = _pool.front();
    _pool.pop_front();
    _pool.push_back(line);
    line->Owner().SetActive(true);
    line->Place().SetSiblingIndex(INT_MAX);
    line->SetMsg(message);
    if (_isShow) Sound::Play("ui_message");
    OnLineAdded();
}

void UiSubmarineChatWindow::OnLineAdded() {
    _emptyHint->SetActive(false);
    if (!isTouch) CallLater(0.1f, [this] { MoveScrollDown(); });
}

void UiSubmarineChatWindow::MoveScrollDown() {
    // The new line must be laid out first, or the position would be set against the old height of
    // the content.
    Layout::Rebuild(_contentMsg);
    _scroll->SetPositionY(0);
}

String UiSubmarineChatWindow::ReasonText(BanReason reason) {
    // The text key is made from the name of the enum value, so each reason needs its own ChatBan
    // text.
    return _localizationData->Get(Format("ChatBan{}", EnumText(reason)));
}

void UiSubmarineChatWindow::OnBanGranted(const Ref<TavrinLib::ChatCommon::ClientInfo>& client, BanReason reason,
                                         int32_t seconds) {
    // Without a client the notice still appears, with an empty name.
    String name = client ? client->Name : String("");
    Log::Info("{} ban for {} in: {}", name, EnumText(reason), seconds);
    AddNotice(_localizationData->Format("BanInfoDescription",
                                        {Markup::OnlyColours(name), Format("{}", seconds), ReasonText(reason)}));
}

void UiSubmarineChatWindow::OnBanWarning(const String&, BanReason reason) {
    Log::Info("Ban warning for {}", EnumText(reason));
    AddNotice(_localizationData->Format("BanWarning", {ReasonText(reason)}));
}

void UiSubmarineChatWindow::AddNotice(const String& text) {
    Ref<Object> notice = _infoChat->Owner().Copy({.parent = &_contentMsg->Owner()});
    notice->SetActive(true);
    notice->Find<Text>()->SetText(text);
    OnLineAdded();
}
