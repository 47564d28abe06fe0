// Named and numbered events to and from the event server, delivered once a frame on the main thread. Changes of the
// connection arrive as the events "connecting", "connect" and "disconnect", values that are no event as "message".
// Listeners stay for the component's life.
#pragma once

#include "engine/core/Behaviour.h"
#include "game/legacy/net/TcpClient.h"

class EventServerClient : public engine::Behaviour {
public:
    using NodeValue = NodeNet::NodeValue;
    using Listener = std::function<void(const NodeValue& data)>;
    using ResponseListener = std::function<void(const NodeValue& data, uint16_t errorCode)>;

    static constexpr uint16_t PingEventCode = 0xFFFF;

    String ip = "127.0.0.1"; // these two are read when the component is created
    int port = 8124;
    float pingInterval = 5;

    float Ping() const { return _ping; } // seconds, there and back; 0 until the first answer
    NodeNet::TcpClientStatus Status() const { return client->Status(); }
    void Connect() { client->Connect(); }
    void Disconnect(); // delivers "disconnect" before it returns

    void On(const String& name, Listener call) { _listeners[name].push_back(std::move(call)); }
    void On(uint16_t code, Listener call) { _codeListeners[code].push_back(std::move(call)); }
    void OnResponse(const String& name, ResponseListener call) { _responseListeners[name].push_back(std::move(call)); }
    void OnResponse(uint16_t code, ResponseListener call) { _codeResponseListeners[code].push_back(std::move(call)); }

    // These block and throw as TcpClient::Send does.
    void Emit(const String& name, NodeValue data);
    void Emit(uint16_t code, NodeValue data);
    void EmitResponse(const String& name, uint16_t errorCode, NodeValue data);
    void EmitResponse(uint16_t code, uint16_t errorCode, NodeValue data);

protected:
    void OnCreated() override;
    void OnFrame() override;
    void OnDestroyed() override;

private:
    void ReportStatus(NodeNet::TcpClientStatus status);
    void QueueStatusEvent(const char* name);
    void DispatchMessaages();
    void Dispatch(const NodeValue& value);
    template <class Key, class Call, class... More> void Deliver(const std::map<Key, std::vector<Call>>& listeners,
                                                                 const Key& key, const NodeValue& data, More... more);
    engine::Routine KeepPinging();

    std::unique_ptr<NodeNet::TcpClient> client;
    NodeNet::TcpClientStatus _lastStatus = NodeNet::TcpClientStatus::Disconnected;
    float _ping = 0;
    engine::Running _pinging;
    std::vector<NodeValue> _eventsToDispatch;
    size_t _dispatched = 0; // of those; a listener that disconnects dispatches the rest
    std::map<String, std::vector<Listener>> _listeners;
    std::map<uint16_t, std::vector<Listener>> _codeListeners;
    std::map<String, std::vector<ResponseListener>> _responseListeners;
    std::map<uint16_t, std::vector<ResponseListener>> _codeResponseListeners;
};
