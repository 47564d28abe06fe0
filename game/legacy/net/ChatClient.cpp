/*
 * Keeps one TCP connection to a chat server and turns its records into events. Connecting,
 * receiving and sending are queued in _todoJobs; OnFrame starts them, completes the finished ones
 * and then handles the records that the receiving job left in _incomingMessages. A login runs
 * through Connect, OnSocketConnected, the ClientLoginInform command and a LoginResult packet,
 * which raises OnConnected and asks for the history. Callbacks keep the socket they were made for,
 * so that the end of an earlier connection does not touch a newer one.
 */
#include "game/legacy/net/ChatClient.h"

#include "base/Utf8.h"
#include "game/core/PlayerName.h"
#include "game/legacy/net/ChatFrame.h"

namespace TavrinLib::Chat {

COMPONENT(ChatClient, FIELD(ServerIp), FIELD(Port), FIELD(ReceivePauseMs), HANDLER(SendChatMessage),
          HANDLER(Disconnect))

void ChatClient::Connect(const String& channel, Bytes id) {
    _channel = channel;
    _id = std::move(id);
    if (_socket) return; // connected, or on its way
    Socket socket = _socket = std::make_shared<TcpSocket>();
    // Host and port are copied because the job runs on another thread.
    auto connect = [socket, host = ServerIp, port = Port] {
        try {
            socket->Connect(IPEndPoint::Resolve(host, port, AF_INET).at(0));
        } catch (const Error&) {
            // The closed socket is how OnSocketConnected learns of the failure; the rethrow only
            // gets it logged by the job.
            socket->Close();
            throw;
        }
    };
    _todoJobs.emplace_back(connect, [this, socket] { OnSocketConnected(socket); });
}

void ChatClient::OnSocketConnected(const Socket& socket) {
    if (socket != _socket) return; // called off meanwhile
    if (socket->IsClosed()) return Disconnect();
    // Must come before SendCommand, since SendRequest drops everything while the state is not
    // CONNECTED.
    _state = STATE::CONNECTED;
    _todoJobs.emplace_back([this, socket, pause = ReceivePauseMs] { ReceiveRecords(*socket, pause); },
                           [this, socket] {
                               if (socket == _socket) Disconnect();
                           });
    SendCommand(ChatCommon::CommandType::ClientLoginInform);
}

void ChatClient::Disconnect() {
    _state = STATE::DISCONNECTED;
    CloseSocket();
    OnDisconnected();
}

void ChatClient::CloseSocket() {
    // The member is cleared before the close, so a listener of OnDisconnected may call Connect and
    // get a new socket.
    if (Socket socket = std::exchange(_socket, nullptr)) socket->Close();
}

void ChatClient::SendChatMessage(const String& text) {
    constexpr size_t Longest = 127;
    if (_state != STATE::CONNECTED) return;
    auto message = New<ChatCommon::ChatProtocol>();
    message->CommandType = ChatCommon::CommandType::Message;
    message->Body = utf8::CutUtf16(text, Longest);
    // SendRequest also fills in ClientInfo, from which ProcessPacket then takes the sender's name,
    // so it goes first.
    SendRequest(message);
    ProcessPacket(*message);
}

void ChatClient::SendCommand(ChatCommon::CommandType type) {
    auto request = New<ChatCommon::ChatProtocol>();
    request->CommandType = type;
    SendRequest(request);
}

void ChatClient::SendRequest(const Ref<ChatCommon::ChatProtocol>& request) {
    if (!request || _state != STATE::CONNECTED) return;
    request->ChannelName = _channel;
    request->ClientInfo = New<ChatCommon::ClientInfo>();
    if (Ref<PlayerName> player = PlayerName::Instance()) request->ClientInfo->Name = player->Name();
    // The frame is built here, so the job's thread never touches the record. Send jobs may
    // overlap; the lock keeps their frames from mixing.
    _todoJobs.emplace_back([this, socket = _socket, frame = ChatFrame::Write(request)] {
        std::lock_guard lock(semaphor);
        socket->Send(frame.Span(), TcpSocket::NoTimeout);
    });
}

void ChatClient::ProcessPacket(const ChatCommon::ChatProtocol& packet) {
    using enum ChatCommon::CommandType;
    if (packet.CommandType == Message) {
        OnReceiveMessage(packet.ClientInfo ? packet.ClientInfo->Name : String(), packet.Body);
    } else if (packet.CommandType == SendHistory && !packet.MessageHistory.IsNull()) {
        // Each earlier record is handled as if it had just arrived.
        for (const auto& earlier : packet.MessageHistory)
            if (earlier) ProcessPacket(*earlier);
    } else if (packet.CommandType == LoginResult) {
        if (packet.Body.IsNull() || packet.Body.ToLower() != "true") return Disconnect();
        OnConnected();
        SendCommand(SendHistory);
    }
}

// Ends with the stream, and at the first bad frame: what follows one cannot be trusted to be aligned.
void ChatClient::ReceiveRecords(TcpSocket& socket, int pauseMs) {
    constexpr int NapMs = 20;
    std::array<uint8_t, 4> prefix;
    std::vector<uint8_t> body;
    for (;;) {
        // Sleeps in short naps so that a closed socket ends the wait early: a pause of 50 ms is
        // 20, 20 and 10.
        for (int left = pauseMs; left > 0 && !socket.IsClosed(); left -= NapMs)
            std::this_thread::sleep_for(std::chrono::milliseconds(std::min(left, NapMs)));
        if (!socket.Receive(prefix)) return;
        auto length = std::bit_cast<uint32_t>(prefix);
        // Checked before the resize, so a bad prefix cannot claim up to 4 GB. The throw ends the
        // job, whose completion then disconnects.
        if (length > ChatFrame::MaxLength) throw FormatError(Format("A frame of {} bytes is too long", length).Std());
        body.resize(length);
        if (!socket.Receive(body)) return;
        Ref<ChatCommon::ChatProtocol> record = ChatFrame::Read(body);
        std::lock_guard lock(_incomingMessagesLocker);
        if (record) _incomingMessages.push_back(std::move(record));
    }
}

void ChatClient::OnFrame() {
    for (auto job = _currentJobs.begin(); job != _currentJobs.end();) {
        // Stepped on first, because erasing a list node invalidates only its own iterator.
        auto current = job++;
        if (!current->IsDone()) continue;
        engine::Tell::Guard(*this, "job", [&] { current->Complete(); });
        _currentJobs.erase(current);
    }
    if (!_todoJobs.empty() && _currentJobs.size() < MAX_JOBS) {
        // Splicing moves the node, not the job, whose address the running thread holds. At most
        // one job starts per frame, and the receiving job fills one of the MAX_JOBS places while
        // it runs.
        _currentJobs.splice(_currentJobs.end(), _todoJobs, _todoJobs.begin());
        _currentJobs.back().Start();
    }
    std::unique_lock lock(_incomingMessagesLocker);
    auto received = std::exchange(_incomingMessages, {});
    // Released before the listeners run, so they do not hold up the receiving thread.
    lock.unlock();
    for (const auto& packet : received) ProcessPacket(*packet);
}

void ChatClient::OnPaused(bool paused) {
    if (paused && _state == STATE::CONNECTED) Disconnect();
    // A client that was never connected is still in NONE and stays so.
    if (!paused && _state == STATE::DISCONNECTED) Connect(_channel, _id);
}

} // namespace TavrinLib::Chat
