/*
 * Replays recorded requests against the server and measures the time. OnStarted loads the log and
 * sets up a container with its own request queue; then each pass logs in through StartPass, sends
 * everything in Replay and finishes in EndPass, which starts the next pass or logs the totals. The
 * passes run one after the other, driven by the responses.
 */
#include "game/legacy/trials/RequestQueueBenchmark.h"

#include "base/MessagePack.h"
#include "engine/core/Time.h"
#include "engine/platform/Files.h"
#include "game/core/ContainerExtensions.h"

namespace MessageCoder = TavrinLib::ServerShared::MessageCoder;

COMPONENT(RequestQueueBenchmark, FIELD(Passes))

void RequestQueueBenchmark::OnStarted() {
    Bytes log = engine::Files::Read(RequestQueue::RequestsLog);
    if (!log.IsNull()) _allRequests = MessagePack::Read<BenchmarkRequest>(log);
    if (_allRequests.SerializedRequest.IsNullOrEmpty()) return Log::Warning("There are no recorded requests to send");

    // The config must be fetched before the global container is replaced, since it is handed on to
    // the new one.
    Ref<Config> config = ContainerHolder::Get().Resolve<Config>();
    config->DebugWriteRequestsOnDisk = false; // it would record its own
    auto container = New<Container>();
    // Replay asks the global holder for the config, so the new container has to be in place there.
    ContainerHolder::Set(container);
    container->RegisterInstance<Config>(config);
    container->RegisterSingleton<RequestQueue>();
    RegisterEngineSingleton<UpdateProvider>(*container, "", true);
    _requestQueue = container->Resolve<RequestQueue>();
    _startTimestamp = engine::Time::Real;
    StartPass();
}

void RequestQueueBenchmark::StartPass() {
    auto header = New<S::Request>();
    header->InitRequest = New<S::InitRequest>();
    _requestQueue->SendRequest("InitRequest", header,
                               Bound(this, [this](const Ref<S::Response>& response, const Ref<DataCollection>&) {
                                   // The recorded bodies can only be sent once the response has
                                   // told the player's id.
                                   Replay(response->PlayerId);
                               }));
}

void RequestQueueBenchmark::Replay(const Bytes& playerId) {
    const List<Bytes>& bodies = _allRequests.SerializedRequest;
    // Counts the replayed requests only, not the login of each pass.
    _totalRequestCount += bodies.Count();
    for (int i = 0; i < bodies.Count(); i++) {
        // Each body is unpacked down to its request header, given the new player's id and packed
        // again. The signature has to come last, as it is made over the changed bytes.
        auto data = MessagePack::Read<DataCollection>(MessageCoder::GetData(bodies[i].Span()));
        auto header = MessagePack::Read<S::Request>(data.Request);
        header.UserId = playerId;
        data.Request = MessagePack::Write(header);
        // The whole list is queued at once, and only the response to its last request ends the
        // pass.
        bool isLast = i == bodies.Count() - 1;
        _requestQueue->SendRequestSerialized(
            MessageCoder::AddSignature(MessagePack::Write(data), ContainerHolder::Get().Resolve<Config>()->AuthKey),
            Bound(this, [this, isLast](const Ref<S::Response>&, const Ref<DataCollection>&) {
                if (isLast) EndPass();
            }));
    }
}

void RequestQueueBenchmark::EndPass() {
    // With 10 passes the counter reaches 10 after the last one, and 10 < 10 ends the run.
    if (++_currentPass < Passes) return StartPass();
    Log::Info("Total requests: {}", _totalRequestCount);
    Log::Info("Spent time: {}", engine::Time::Real - _startTimestamp);
}
