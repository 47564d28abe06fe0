/*
 * Waits until the chat client is ready, then gives it the key, the player's name in a colour tag
 * and the server's address, and subscribes to its events. Connecting is a separate step, left to
 * the caller, and uses the channel name that was chosen at the start. After the setup, a new name
 * or a purchase of premium renames the player in the chat, and incoming messages go into a bounded
 * queue.
 */
#include "game/social/chat/DuzavazezeZevaZeruvo.h"

#include "engine/platform/Device.h"
#include "game/core/Company.h"
#include "game/services/VelkarisConfig.h"
#include "game/services/gameserver/RequestQueue.h"
#include "game/services/gameserver/SessionContext.h"
#include "game/services/gameserver/SharedTime.h"
#include "sharedlogic/modules/PlayerIdentity.h"
#include "sharedlogic/modules/PremiumModule.h"
#include "sharedlogic/modules/VeridirozOzovodedAvizuz.h"

#include <spdlog/spdlog.h>

COMPONENT(DuzavazezeZevaZeruvo, FIELD(_chat), FIELD(_premiumColor), FIELD(_defaultColor))

static String InChatColour(const String& colour, const String& name) {
    // The "#" is added here, so the colours are kept as bare hex digits, such as FCCA4AFF.
    return Format("<color=#{}>{}</color>", colour, name);
}

void DuzavazezeZevaZeruvo::OnStarted() {
    // A world of players parts by languages. Of a handful, each would sit in a room of their own.
    _chatChannelName = Company::IsAmongFriends ? String("Keldrath_Main")
                                               : Format("Keldrath_Main_{}", EnumText(engine::Device::Language));
    // A client that was ready before this object started may have raised its event already, so the
    // setup then runs directly.
    if (_chat->Inited())
        OnChatInited();
    else
        _chat->OnInit.Subscribe(this, &DuzavazezeZevaZeruvo::OnChatInited);
}

void DuzavazezeZevaZeruvo::OnChatInited() {
    _playerIdentity->OnPlayerNameChanged.Subscribe(this, [this](String name) { OnPlayerNameChanged(name); });
    _premiumModule->OnBuyPremium.Subscribe(this, [this] { OnBuyPremuim(); });
    _chat->SetChannelKey(_config->ChatKey);
    _chat->Init(DisplayName(_playerIdentity->PlayerName()), _config->ChatServerAddress, _config->ChatServerPort, true);
    _chat->OnConnected.Subscribe([] { spdlog::debug("ChatClient: Connected"); });
    _chat->OnDisconnected.Subscribe([] { spdlog::debug("ChatClient: Disconnected"); });
    _chat->OnJoinChannel.Subscribe([](String channel) { spdlog::debug("ChatClient: Joined channel {}", channel); });
    _chat->OnLeaveChannel.Subscribe([](String channel) { spdlog::debug("ChatClient: Left channel {}", channel); });
    _chat->OnReceiveChannelMessage.Subscribe(this, &DuzavazezeZevaZeruvo::OnRecieveMessage);
    // Set last, so that whoever sees the flag finds the key, the name and the message subscription
    // in place.
    _firstTimeInited = true;
}

void DuzavazezeZevaZeruvo::Connect() {
    const Bytes& token = Keldrath::SessionContext::Token;
    // The channel name comes from OnStarted. Without a session token the bytes of the player's id
    // take its place.
    _chat->Connect(_chatChannelName, token.IsNull() ? _requestQueue->PlayerId().ToByteArray() : token);
}

String DuzavazezeZevaZeruvo::DisplayName(const String& name) const {
    return InChatColour(_premiumModule->IsPremiumActive(_sharedTime->Now()) ? _premiumColor : _defaultColor, name);
}

// Takes the premium colour without asking the module, so the result does not depend on whether the
// purchase already counts while the event is being raised.
void DuzavazezeZevaZeruvo::OnBuyPremuim() {
    _chat->RenamePlayer(InChatColour(_premiumColor, _playerIdentity->PlayerName()));
}

void DuzavazezeZevaZeruvo::OnPlayerNameChanged(const String& newName) { _chat->RenamePlayer(DisplayName(newName)); }

void DuzavazezeZevaZeruvo::OnRecieveMessage(const ChatMessage& message) {
    spdlog::debug("ChatClient: New message from {}: {}", message.FromName, message.Message);
    _recentMessages.push_back(message);
    // With a limit of 50, the 51st message pushes out the first.
    if (std::ssize(_recentMessages) > _settings->ChatMessageCount()) _recentMessages.pop_front();
}
