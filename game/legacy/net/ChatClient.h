// The older chat client, over one TCP connection; its only user is ChatTest. It logs in, asks for the channel's history
// and sends messages. Socket work runs in jobs, each on its own thread; all events are raised on the main thread.
#pragma once

#include "engine/core/Behaviour.h"
#include "game/legacy/net/ChatJob.h"
#include "game/legacy/net/TcpSocket.h"
#include "sharedlogic/layouts/ChatRecords.h"

#include <list>
#include <mutex>

namespace TavrinLib::Chat {

class ChatClient : public engine::Behaviour {
public:
    enum class STATE { NONE, CONNECTED, DISCONNECTED };
    static constexpr const char* SERVER_IP = "127.0.0.1";
    static constexpr int PORT_NUMBER = 8000;
    static constexpr size_t MAX_JOBS = 10;

    String ServerIp = SERVER_IP;
    int Port = PORT_NUMBER;
    int ReceivePauseMs = 1000; // before each record is read

    Event<> OnConnected;                                  // the server accepted the login
    Event<> OnDisconnected;                               // also when the server could not be reached
    Event<const String&, const String&> OnReceiveMessage; // sender and text

    STATE State() const { return _state; }
    void Connect(const String& channel, Bytes id);
    void Connect(const String& channel, const Guid& id) { Connect(channel, id.ToByteArray()); }
    void Disconnect();

    // These two do nothing unless it is connected.
    void SendChatMessage(const String& text); // cut to 127 characters, and shown to the sender at once
    void SendRequest(const Ref<ChatCommon::ChatProtocol>& request);
    void ProcessPacket(const ChatCommon::ChatProtocol& packet);

protected:
    void OnFrame() override;
    void OnPaused(bool paused) override;
    void OnDestroyed() override { CloseSocket(); }

private:
    using Socket = std::shared_ptr<TcpSocket>;

    void OnSocketConnected(const Socket& socket);
    void ReceiveRecords(TcpSocket& socket, int pauseMs); // on a job's thread
    void SendCommand(ChatCommon::CommandType type);
    void CloseSocket();

    STATE _state = STATE::NONE;
    Socket _socket;
    String _channel;
    Bytes _id;           // kept for connecting again; the server is not told
    std::mutex semaphor; // one send at a time
    std::mutex _incomingMessagesLocker;
    std::vector<Ref<ChatCommon::ChatProtocol>> _incomingMessages;
    std::list<ChatJob> _todoJobs, _currentJobs; // last, so that their threads end before what they use
};

} // namespace TavrinLib::Chat
