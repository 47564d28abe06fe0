// The one road to the game server. Calls on the serial list go out one after another, those on the async list at once;
// each is signed, repeated every second until an answer comes, and ends with that answer. The queue itself shows
// nothing to the player: see RequestQueueEventProcessor.
#pragma once

#include "base/Container.h"
#include "engine/platform/WebRequest.h"
#include "game/core/UpdateProvider.h"
#include "game/services/Config.h"
#include "game/services/gameserver/DefinitionsUpdater.h"
#include "game/services/gameserver/IPlayerIdProvider.h"
#include "game/services/storage/IStorage.h"
#include "sharedlogic/layouts/ServerRecords.h"

using RequestCallback = std::function<void(const Ref<S::Response>& response, const Ref<DataCollection>& data)>;

// One queued call. Its sender may keep it, to cancel it or to see whether it is over.
class RequestQueueItem {
public:
    String Method;          // the last part of the address
    Ref<S::Request> Header; // none: PostData goes out as it is
    Bytes Data = nullptr;
    Bytes State = nullptr;
    RequestCallback OnComplete; // only for the answer OK
    bool Finished = false;      // an answer came, whatever it was

    Bytes PostData = nullptr; // the signed body of the latest attempt
    Ref<engine::WebRequest> Loader;
    float LoadingBeginTimestamp = 0;
    float NextAttemptTimestamp = 0;
    int32_t FailureCount = 0;
    std::optional<DateTime> SendTimstamp; // when it was first taken up
};

// The server is there and cannot store anything, mostly because its disk is full. It is asked again until it can.
struct ServerCannotStore : Error {
    using Error::Error;
    static constexpr long Status = 507; // HTTP's "Insufficient Storage"
};

namespace PlayerPrefKeys {
inline constexpr const char* PlayerIdKey = "PlayerId";
}

class RequestQueue : public Referable, public IPlayerIdProvider {
public:
    Event<const Ref<DefsData>&> OnDefUpdate; // newer design tables came after the first answer
    Event<const Ref<S::Response>&, const Ref<DataCollection>&> OnComplete;
    // A call ended with another code than OK.
    Event<const Ref<S::Response>&, const std::exception&> OnFailed;
    // A call has failed three times or more; the response is null. Warnings are what a player with a local command log
    // need not hear of.
    Event<const Ref<S::Response>&, const std::exception&> OnConnectionProblem;
    Event<const Ref<S::Response>&, const std::exception&> OnConnectionWarning;

    static constexpr float ConnectionTimeout = 15; // seconds
    static constexpr int MaxAttempsToWarning = 3;
    static constexpr float InitialDelay = 1; // seconds before the next attempt

    RequestQueue();
    ~RequestQueue() override;
    static Ref<RequestQueue> Instance(); // the one of this process

    Ref<RequestQueueItem> SendRequest(const String& method, const Ref<S::Request>& header,
                                      RequestCallback onComplete = {}, const Bytes& data = nullptr,
                                      const Bytes& state = nullptr, bool async = false);
    Ref<RequestQueueItem> SendRequestSerialized(const Bytes& signedBody, RequestCallback onComplete);
    void CancelRequest(const Ref<RequestQueueItem>& item);          // of the serial list
    void ClearAllRequests();                                        // obsolete: logs an error and keeps them
    static void DisposeWWW(const Ref<engine::WebRequest>& request); // aborts it, if there is one
    void TryToConnectImmediately();
    void Freeze(); // for good: nothing is sent any more
    bool IsFrozen() const { return _frozen; }
    void Dispose();

    Guid PlayerId() const override;
    void SetPlayerId(Guid id);
    String DeviceId() const;
    S::NetworkType NetworkType() const;
    int CurrentRequestFailureCount() const { return _requests.empty() ? 0 : _requests.front()->FailureCount; }

    int64_t SessionId = 0;       // of the last answer OK
    uint32_t SharedLogicCrc = 0; // of this client, in every header
    bool DisableWritePlayerIdFromResponse = false;

    static constexpr const char* RequestsLog = "requests.bin";

private:
    void KeepDeviceId();
    void OnUpdate();
    void ProcessItem(RequestQueueItem& item);
    void Send(RequestQueueItem& item);
    Bytes SignedBody(const RequestQueueItem& item) const;
    void LogRequest(const Bytes& body) const;
    void TakeAnswer(RequestQueueItem& item);
    void TakeDefinitions(const Ref<DefsData>& defs);
    void Complete(RequestQueueItem& item, const Ref<S::Response>& response, const Ref<DataCollection>& data);
    void Refuse(const Ref<S::Response>& response);
    void Fail(RequestQueueItem& item, const Error& error, bool critical);

    Service<Config> _config;
    Service<UpdateProvider> _updateProvider;
    Service<IStorage> _storage;
    Ref<DefinitionsUpdater> _definitionsUpdater;
    std::vector<Ref<RequestQueueItem>> _requests;
    std::vector<Ref<RequestQueueItem>> _asyncRequests;
    bool _frozen = false;
    bool _isFirstRequest = true; // no answer yet
};
