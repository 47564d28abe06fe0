// The hangar's chat client: the game's side of the chat, which knows the server, the channel, and who the player is
// there. It lives for the whole run and never connects by itself: the chat window says when.
#pragma once

#include "game/net/chat/ChatClientEngine.h"

class PlayerIdentity;
class PremiumModule;
class RequestQueue;
class SharedTime;
class VelkarisConfig;
class VeridirozOzovodedAvizuz;

class DuzavazezeZevaZeruvo : public engine::Behaviour {
public:
    using ChatMessage = TavrinLib::ChatClient::ChatMessage;

    bool FirstTimeInited() const { return _firstTimeInited; } // `Connect` may be called
    TavrinLib::ChatClient::ChatClientEngine& ChatClient() const { return *_chat; }
    void Connect();

    // The last lines, oldest first. The server sends each only once, and the window is new after every battle.
    const std::deque<ChatMessage>& RecentMessages() const { return _recentMessages; }

protected:
    void OnStarted() override;

private:
    void OnChatInited();
    void OnBuyPremuim();
    void OnPlayerNameChanged(const String& newName);
    void OnRecieveMessage(const ChatMessage& message);
    String DisplayName(const String& name) const; // gold with premium

    Ref<TavrinLib::ChatClient::ChatClientEngine> _chat; // set in the template
    String _premiumColor = "FCCA4AFF", _defaultColor = "FFFFFFFF";
    String _chatChannelName;
    bool _firstTimeInited = false;
    std::deque<ChatMessage> _recentMessages;

    Service<VelkarisConfig> _config;
    Service<PlayerIdentity> _playerIdentity;
    Service<RequestQueue> _requestQueue;
    Service<PremiumModule> _premiumModule;
    Service<SharedTime> _sharedTime;
    Service<VeridirozOzovodedAvizuz> _settings;
};
