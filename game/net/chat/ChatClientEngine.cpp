/*
 * Wraps a chat client for game code. Start waits for the reachability service and hooks the
 * client's events; once OnInit is raised, Init and then Connect may follow. Client events are
 * queued as closures during its update and raised at the end of OnFrame, so handlers don't run
 * inside the client's own loops. Pause and focus changes close and reopen the connection.
 */
#include "game/net/chat/ChatClientEngine.h"

#include "engine/platform/Device.h"
#include "game/core/IInternetReachability.h"

namespace TavrinLib::ChatClient {

COMPONENT(ChatClientEngine, FIELD(_dontDisconnectOnPause), FIELD(_updateChannelList), FIELD(_historyAsEvents))

template <class... Args> void ChatClientEngine::Forward(Event<Args...> ChatEvents::*event) {
    (_chat.*event).Subscribe([this, event](Args... args) {
        // The arguments are captured by value because they must outlive the client's call. One
        // member pointer serves both objects, as both have the events of ChatEvents.
        _actions.push_back([this, event, args...] { (this->*event)(args...); });
    });
}

engine::Routine ChatClientEngine::Start() {
    while (!_internetReachability) {
        _internetReachability = ContainerHolder::Get().Resolve<IInternetReachability>();
        co_await engine::NextFrame();
    }
    _chat.UpdateChannelList = _updateChannelList;
    _chat.HistoryAsEvents = _historyAsEvents;
    Forward(&ChatEvents::OnConnected);
    Forward(&ChatEvents::OnDisconnected);
    Forward(&ChatEvents::OnJoinChannel);
    Forward(&ChatEvents::OnLeaveChannel);
    Forward(&ChatEvents::OnReceiveMessage);
    Forward(&ChatEvents::OnReceiveChannelMessage);
    Forward(&ChatEvents::OnReceivePrivateMessage);
    Forward(&ChatEvents::OnChannelUsersUpdate);
    Forward(&ChatEvents::OnChannelUsersListUpdate);
    Forward(&ChatEvents::OnReceivePrivateMessageHistory);
    Forward(&ChatEvents::OnChannelHistory);
    Forward(&ChatEvents::OnAutoBan);
    Forward(&ChatEvents::OnBanGranted);
    // Set before OnInit, so that its handlers already see Inited() as true.
    _inited = true;
    OnInit();
}

void ChatClientEngine::Init(const String& playerName, const String& serverAddr, int32_t serverPort, bool secure) {
    _chat.Init(playerName, serverAddr, serverPort, _internetReachability, secure);
}

List<String> ChatClientEngine::ConnectedChannels() const {
    List<String> channels = _chat.ExtraChannels();
    channels.Add(MainChannel());
    return channels;
}

void ChatClientEngine::OnFrame() {
    _chat.Update();
    for (size_t i = 0; i < _actions.size(); i++) { // handlers may add more
        try {
            // Moved out of the vector before it runs: a handler that adds an action may make the
            // vector reallocate, which would destroy the function during its own call.
            std::exchange(_actions[i], {})();
        } catch (const std::exception& error) {
            Log::Error("Exec action failed: {}", error.what());
        }
    }
    _actions.clear();
}

void ChatClientEngine::SendChatMessage(const String& channel, String text, SendCallback sent, const Bytes& metadata) {
    // text is this method's own copy, so the filter can change it without touching the caller's
    // string.
    Filter(text, channel);
    _chat.SendChatMessage(channel, text, std::move(sent), metadata);
}

void ChatClientEngine::Filter(String& text, const String& channel) {
    if (!_badWordFilter) return;
    for (EngineSystemLanguage language : {engine::Device::Language, EngineSystemLanguage::English})
        for (const auto& [reason, count] : _badWordFilter->Filter(text, language)) {
            // While the player is banned, findings are neither announced nor reported, though the
            // text has still been through the filter.
            if (count < 1 || _chat.IsBanned()) continue;
            // Raised at once, within the send call, unlike the queued client events.
            OnBanWarning(channel, reason);
            _chat.BadWordNotify(channel, reason);
        }
}

void ChatClientEngine::OnPaused(bool paused) {
    if (!paused) return OnFocus(true);
    if (!_dontDisconnectOnPause && State() == ChatClientUdp::STATE::CONNECTED) _chat.Disconnect();
}

void ChatClientEngine::OnFocus(bool focus) {
    // The parameterless Connect throws when it has no channel, hence the last check. An explicit
    // Disconnect leaves the same state as a pause, so the next focus reconnects after it too.
    if (focus && State() == ChatClientUdp::STATE::DISCONNECTED && !MainChannel().IsNull()) _chat.Connect();
}

void ChatClientEngine::OnDestroyed() {
    if (State() == ChatClientUdp::STATE::CONNECTED) _chat.Disconnect();
}

} // namespace TavrinLib::ChatClient
