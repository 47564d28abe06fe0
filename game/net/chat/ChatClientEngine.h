// The chat as a component: drives a ChatClientUdp every frame, filters what the player writes to a channel, and leaves
// the server while the window is minimised. Its events come after the client's frame, so that their handlers may call
// anything here.
#pragma once

#include "base/Container.h"
#include "engine/core/Behaviour.h"
#include "game/net/chat/ChatClientUdp.h"
#include "game/net/chat/IBadWordFilter.h"

namespace TavrinLib::ChatClient {

class ChatClientEngine : public engine::Behaviour, public ChatEvents {
public:
    using SendCallback = ChatClientUdp::SendCallback;

    Event<> OnInit;                        // once; `Init` may be called from then on
    Event<String, BanReason> OnBanWarning; // the filter found something in a text for that channel
    bool Inited() const { return _inited; }

    void Init(const String& playerName, const String& serverAddr, int32_t serverPort, bool secure);
    void SetChannelKey(const String& key) { _chat.ChannelKey = key; }
    void RenamePlayer(const String& newName) { _chat.RenamePlayer(newName); }
    void Connect(const String& channel, const Bytes& authData) { _chat.Connect(channel, authData); }
    void Connect(const String& channel, const Guid& playerId) { Connect(channel, playerId.ToByteArray()); }
    void Disconnect() { _chat.Disconnect(); }

    void SendChatMessage(const String& channel, String text, SendCallback sent, const Bytes& metadata = nullptr);
    void SendChatMessage(const String& text, SendCallback sent, const Bytes& metadata = nullptr) {
        SendChatMessage(MainChannel(), text, std::move(sent), metadata);
    }
    void SendChatMessageTo(const ChatClientUdp::Client& recipient, const String& text, SendCallback sent,
                           const Bytes& metadata = nullptr) {
        _chat.SendChatMessageTo(recipient, text, std::move(sent), metadata); // not filtered
    }
    void RequestChannelMessageHistory(const String& channel) { _chat.RequestChannelMessageHistory(channel); }
    void RequestPrivateMessageHistory() { _chat.RequestPrivateMessageHistory(); }
    void JoinChannel(const String& channel) { _chat.JoinChannel(channel); }
    void LeaveChannel(const String& channel) { _chat.LeaveChannel(channel); }

    ChatClientUdp::STATE State() const { return _chat.State(); }
    const String& MainChannel() const { return _chat.MainChannel(); }
    const String& CurrentChannel() const { return _chat.CurrentChannel(); }
    const ChatClientUdp::Client& ClientInfo() const { return _chat.ClientInfo(); }
    Clients ChannelUsers() const { return _chat.ChannelUsers(); }
    List<String> ConnectedChannels() const; // the main one last
    bool UpdateChannelList() const { return _chat.UpdateChannelList; }
    void SetUpdateChannelList(bool on) { _chat.UpdateChannelList = on; }

protected:
    void OnStarted() override { StartRoutine(Start()); }
    void OnFrame() override;
    void OnPaused(bool paused) override;
    void OnFocus(bool focus) override;
    void OnDestroyed() override;

private:
    engine::Routine Start();
    template <class... Args> void Forward(Event<Args...> ChatEvents::*event);
    void Filter(String& text, const String& channel);

    bool _dontDisconnectOnPause = false, _updateChannelList = false, _historyAsEvents = false; // set in the template
    Ref<IInternetReachability> _internetReachability;
    Service<IBadWordFilter> _badWordFilter; // without one nothing is filtered
    ChatClientUdp _chat;
    std::vector<std::function<void()>> _actions; // events to raise
    bool _inited = false;
};

} // namespace TavrinLib::ChatClient
