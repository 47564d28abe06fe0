/*
 * Joins a ChatClient to the channel of the device's language and passes its events on in a form
 * for display. OnStarted subscribes before it starts the connecting routine, so no event is
 * missed; the client's login then leads to Joined and its messages to ShowLine.
 */
#include "game/legacy/net/ChatTest.h"

#include "engine/platform/Device.h"
#include "engine/text/Markup.h"
#include "game/core/IInternetReachability.h"
#include "game/legacy/net/ChatClient.h"
#include "game/services/gameserver/IPlayerIdProvider.h"
#include "game/services/texts/ILocalization.h"

COMPONENT(ChatTest, FIELD(IsConnnected), HANDLER(SendMessage))

void ChatTest::OnCreated() {
    instance = this;
    CurrentChannel = Format("VK_{}", EnumText(engine::Device::Language));
}

void ChatTest::OnStarted() {
    _client = Find<TavrinLib::Chat::ChatClient>();
    if (!_client) return;
    _client->OnConnected.Subscribe(this, &ChatTest::Joined);
    _client->OnDisconnected.Subscribe(this, [this] { OnLeavedRoom(); });
    _client->OnReceiveMessage.Subscribe(this, &ChatTest::ShowLine);
    StartRoutine(ConnectWhenOnline());
}

void ChatTest::SendMessage(const String& text) { _client->SendChatMessage(text); }

engine::Routine ChatTest::ConnectWhenOnline() {
    while (!_internetReacheVerifier || !_internetReacheVerifier->HasInternet()) co_await engine::EndOfFrame();
    // Looked at after the wait, so setting the flag meanwhile still prevents the connection.
    if (!IsConnnected && _client) _client->Connect(CurrentChannel, _requestQueue->PlayerId());
}

void ChatTest::Joined() {
    // Set first, so that listeners already find the new room in CurrentRoom.
    _currentRoom = CurrentChannel;
    OnJoinedRoom(_currentRoom);
}

// Literal keeps tags typed by a player from acting as markup; only the colours added here should.
void ChatTest::ShowLine(const String& sender, const String& text) {
    using engine::Markup::Literal; // both come from other players
    OnReciveMessage(Format("<color=orange>{}</color><color=grey>{}</color>:{}", Literal(sender),
                           _localization->Get(" say"), Literal(text)),
                    true, false);
}
