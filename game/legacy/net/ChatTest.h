// Tries out the TCP chat: once the internet can be reached it connects the ChatClient on its object to the channel of
// the device's language, and turns messages into coloured lines for a display.
#pragma once

#include "base/Container.h"
#include "engine/core/Behaviour.h"

class ILocalization;
class IInternetReachability;
class IPlayerIdProvider;
namespace TavrinLib::Chat {
class ChatClient;
}

class ChatTest : public engine::Behaviour {
public:
    static inline Ref<ChatTest> instance;
    static inline String CurrentChannel; // "VK_English"

    bool IsConnnected = false; // when set, it does not connect

    Event<const String&> OnJoinedRoom;
    Event<> OnLeavedRoom;
    Event<const String&, bool, bool> OnReciveMessage;

    const String& CurrentRoom() const { return _currentRoom; }
    void SendMessage(const String& text);

protected:
    void OnCreated() override;
    void OnStarted() override;

private:
    engine::Routine ConnectWhenOnline();
    void Joined();
    void ShowLine(const String& sender, const String& text);

    Service<IInternetReachability> _internetReacheVerifier; // there once the verifier has started
    Service<IPlayerIdProvider> _requestQueue;
    Service<ILocalization> _localization;
    Ref<TavrinLib::Chat::ChatClient> _client;
    String _currentRoom;
};
