/*
 * Passes events between a TcpClient and listeners registered by name or code. Each frame OnFrame
 * compares the connection's status with the last one reported, takes the received packets and
 * dispatches them from _eventsToDispatch, where status changes are queued as ordinary named
 * events. Emit and EmitResponse go straight to the client. While connected, a routine sends pings
 * whose answers give the round-trip time.
 */
#include "game/legacy/net/EventServerClient.h"

#include "engine/core/Time.h"
#include "game/legacy/net/Extender.h"

COMPONENT(EventServerClient, FIELD(ip), FIELD(port), FIELD(pingInterval), HANDLER(Connect), HANDLER(Disconnect))

void EventServerClient::OnCreated() {
    client = std::make_unique<NodeNet::TcpClient>(ip, port);
    // The server's own pings are answered with the data they carried.
    On(PingEventCode, [this](const NodeValue& data) { EmitResponse(PingEventCode, NodeNet::ErrorCodes::Ok, data); });
    // KeepPinging sends the clock's reading and the answer brings it back: sent at 12.0 and
    // returned at 12.25 gives 0.25 seconds.
    OnResponse(PingEventCode,
               [this](const NodeValue& data, uint16_t) { _ping = engine::Time::Real - data.As<float>(); });
}

void EventServerClient::OnFrame() {
    if (!client) return; // its host did not resolve, which was logged
    // Comes before the packets are taken, so "connect" is delivered ahead of the first of them.
    if (NodeNet::TcpClientStatus status = Status(); status != _lastStatus) ReportStatus(status);
    if (_lastStatus == NodeNet::TcpClientStatus::Connected) client->TakeReceivedPackets(_eventsToDispatch);
    DispatchMessaages();
}

void EventServerClient::OnDestroyed() {
    if (client) Disconnect();
}

void EventServerClient::Disconnect() {
    _pinging.Stop();
    client->Disconnect();
    // Also updates _lastStatus, so OnFrame does not report the same change again.
    if (_lastStatus == NodeNet::TcpClientStatus::Connected) ReportStatus(NodeNet::TcpClientStatus::Disconnected);
    DispatchMessaages();
}

void EventServerClient::Emit(const String& name, NodeValue data) {
    client->Send(NodeNet::NodeServerEvent{{std::move(data)}, name});
}

void EventServerClient::Emit(uint16_t code, NodeValue data) {
    client->Send(NodeNet::NodeCodeServerEvent{{std::move(data)}, code});
}

void EventServerClient::EmitResponse(const String& name, uint16_t errorCode, NodeValue data) {
    client->Send(NodeNet::NodeServerEventResponse{{{std::move(data)}, name}, errorCode});
}

void EventServerClient::EmitResponse(uint16_t code, uint16_t errorCode, NodeValue data) {
    client->Send(NodeNet::NodeCodeServerEventResponse{{{std::move(data)}, code}, errorCode});
}

void EventServerClient::ReportStatus(NodeNet::TcpClientStatus status) {
    using enum NodeNet::TcpClientStatus;
    _lastStatus = status;
    // Each change ends the running routine, so there are never two pinging at once.
    _pinging.Stop();
    QueueStatusEvent(status == Connected ? "connect" : status == Connecting ? "connecting" : "disconnect");
    if (status == Connected) _pinging = StartRoutine(KeepPinging());
}

void EventServerClient::QueueStatusEvent(const char* name) {
    _eventsToDispatch.push_back(NodeNet::NodeServerEvent{{}, name});
}

// A listener may call Disconnect, which enters here again. If the first of three values does that,
// the inner call delivers the other two and "disconnect", then clears the queue, and the outer
// loop finds nothing left. Each value is moved out before its dispatch, so neither growth nor
// clearing of the queue destroys what a listener is reading.
void EventServerClient::DispatchMessaages() {
    while (_dispatched < _eventsToDispatch.size()) Dispatch(std::exchange(_eventsToDispatch[_dispatched++], nullptr));
    _eventsToDispatch.clear();
    _dispatched = 0;
}

// TryGet matches the exact kind, so a response is not taken for the event it derives from,
// whatever the order of the tests.
void EventServerClient::Dispatch(const NodeValue& value) {
    if (auto* named = value.TryGet<NodeNet::NodeServerEvent>())
        Deliver(_listeners, named->name, named->data);
    else if (auto* numbered = value.TryGet<NodeNet::NodeCodeServerEvent>())
        Deliver(_codeListeners, numbered->code, numbered->data);
    else if (auto* answer = value.TryGet<NodeNet::NodeServerEventResponse>())
        Deliver(_responseListeners, answer->name, answer->data, answer->errorCode);
    else if (auto* codeAnswer = value.TryGet<NodeNet::NodeCodeServerEventResponse>())
        Deliver(_codeResponseListeners, codeAnswer->code, codeAnswer->data, codeAnswer->errorCode);
    else
        Deliver(_listeners, String("message"), value);
}

// `more` is the error code for responses and empty for events.
template <class Key, class Call, class... More>
void EventServerClient::Deliver(const std::map<Key, std::vector<Call>>& listeners, const Key& key,
                                const NodeValue& data, More... more) {
    auto found = listeners.find(key);
    if (found == listeners.end())
        return Log::Info("Event listeners not found for event{}: {} {}", std::same_as<Key, uint16_t> ? " code" : "",
                         key, NodeNet::Extender::ToDebugString(data));
    // The copy keeps the loop valid when the vector grows; a listener added now hears only later
    // events.
    for (const Call& call : std::vector(found->second)) // a listener may add more
        engine::Tell::Guard(*this, "listener", [&] { call(data, more...); });
}

// Has no end of its own; _pinging.Stop() ends it.
engine::Routine EventServerClient::KeepPinging() {
    for (;;) {
        Emit(PingEventCode, engine::Time::Real);
        co_await engine::Seconds(pingInterval);
    }
}
