/*
 * Turns queued calls into signed HTTP posts and drives them from the frame update. Each frame
 * visits the async items and then the head of the serial list. ProcessItem sends an item once its
 * wait is over, polls the loader in later frames and ends the attempt in TakeAnswer or Fail.
 * TakeAnswer marks the item finished, which takes it off its list; Fail leaves it there with a
 * later attempt time. The session and player ids are shared state: answers OK update them, and the
 * next signing picks them up.
 */
#include "game/services/gameserver/RequestQueue.h"

#include "base/MessagePack.h"
#include "engine/core/App.h"
#include "engine/core/Frame.h"
#include "engine/core/Time.h"
#include "engine/platform/Device.h"
#include "engine/platform/Files.h"
#include "engine/platform/Preferences.h"
#include "game/services/storage/StorageInitializer.h"

using engine::Time;
namespace MessageCoder = TavrinLib::ServerShared::MessageCoder;

// ---- the one of this process

static Ref<RequestQueue> theRequestQueue;
static const engine::AppPart requestQueuePart("request queue", nullptr, [] { theRequestQueue = nullptr; });

Ref<RequestQueue> RequestQueue::Instance() {
    static bool isMaking = false; // the log, which asks who the player is, may write meanwhile
    if (theRequestQueue || isMaking) return theRequestQueue;
    isMaking = true;
    // Resets the flag even when the constructor throws, so a later call can try again. Whoever
    // asks during construction gets null.
    struct Done {
        ~Done() { isMaking = false; }
    } done;
    theRequestQueue = New<RequestQueue>();
    return theRequestQueue;
}

RequestQueue::RequestQueue() {
    _definitionsUpdater = New<DefinitionsUpdater>();
    // The storage has to be up before KeepDeviceId reads and writes it.
    StorageInitializer::TryInitStorage();
    _updateProvider->OnUpdate.Subscribe(this, &RequestQueue::OnUpdate);
    if (_config && _config->SharedConfig) SharedLogicCrc = _config->SharedConfig->SharedLogicCrc;
    KeepDeviceId();
}

RequestQueue::~RequestQueue() = default;

void RequestQueue::Dispose() {
    if (_updateProvider) _updateProvider->OnUpdate.Unsubscribe(this);
}

void RequestQueue::Freeze() {
    // Unsubscribing alone is not enough: a callback may freeze the queue in the middle of
    // OnUpdate, which then stops before the next item because of this flag.
    _frozen = true;
    Dispose();
}

// ---- queueing

Ref<RequestQueueItem> RequestQueue::SendRequest(const String& method, const Ref<S::Request>& header,
                                                RequestCallback onComplete, const Bytes& data, const Bytes& state,
                                                bool async) {
    // Callers get null here, and their callback never runs.
    if (_config->UseLocalState) {
        Log::Warning("Send request is not allowed in offline mode");
        return nullptr;
    }
    header->UserId = PlayerId().ToByteArray();
    header->DeviceUniqueId = DeviceId();
    header->NetworkId = NetworkType();
    header->SharedLogicVersion = static_cast<int32_t>(SharedLogicCrc);
    // The table version is fixed when the call is queued, while the player and session ids are
    // written again at every signing.
    header->DefsVersion = _definitionsUpdater->DefinitionsVersion;
    auto item = New<RequestQueueItem>(
        {.Method = method, .Header = header, .Data = data, .State = state, .OnComplete = std::move(onComplete)});
    (async ? _asyncRequests : _requests).push_back(item);
    return item;
}

Ref<RequestQueueItem> RequestQueue::SendRequestSerialized(const Bytes& signedBody, RequestCallback onComplete) {
    // Without a header, Send does not sign, and each retry posts these same bytes.
    _requests.push_back(
        New<RequestQueueItem>({.Method = "", .OnComplete = std::move(onComplete), .PostData = signedBody}));
    return _requests.back();
}

void RequestQueue::CancelRequest(const Ref<RequestQueueItem>& item) {
    if (item) DisposeWWW(item->Loader);
    std::erase(_requests, item);
}

void RequestQueue::ClearAllRequests() { Log::Error("That method is obsolete"); }

void RequestQueue::DisposeWWW(const Ref<engine::WebRequest>& request) {
    if (request) request->Abort();
}

void RequestQueue::TryToConnectImmediately() {
    if (!_requests.empty()) _requests.front()->NextAttemptTimestamp = Time::Real + InitialDelay;
}

// Both ids are kept twice, in the store and in the preferences: without them, the player on the server would be out of
// reach.
void RequestQueue::KeepDeviceId() {
    constexpr const char* DeviceIdKey = "DeviceId";
    // The stored id wins: only an empty store takes over the device's own id, otherwise the device
    // is set back to the stored one.
    String kept = _storage->GetString(DeviceIdKey, "");
    if (kept.IsNullOrEmpty())
        _storage->SetString(DeviceIdKey, engine::Device::Id);
    else if (kept != engine::Device::Id)
        engine::Device::SetId(kept);
}

Guid RequestQueue::PlayerId() const {
    Guid id;
    // The preferences are asked only when the stored text does not parse as an id.
    if (!Guid::TryParse(_storage->GetString(PlayerPrefKeys::PlayerIdKey, "").View(), id))
        Guid::TryParse(engine::Preferences::Text(PlayerPrefKeys::PlayerIdKey).View(), id);
    return id;
}

void RequestQueue::SetPlayerId(Guid id) {
    _storage->SetString(PlayerPrefKeys::PlayerIdKey, id.ToString());
    // Complete may pass the same id with each answer OK; the comparison spares the preferences a
    // write each time.
    if (engine::Preferences::Text(PlayerPrefKeys::PlayerIdKey) != id.ToString())
        engine::Preferences::SetText(PlayerPrefKeys::PlayerIdKey, id.ToString());
}

String RequestQueue::DeviceId() const {
    // In the editor the asset folder is part of the id, so two project folders on one machine
    // count as two devices.
    return engine::Device::IsEditor ? String(engine::App::AssetFolder().string()) + engine::Device::Id
                                    : engine::Device::Id;
}

S::NetworkType RequestQueue::NetworkType() const {
    return engine::Device::IsMobile ? S::NetworkType::ANDROID_NETWORK : S::NetworkType::UNDEFINED_NETWORK;
}

// ---- once a frame

void RequestQueue::OnUpdate() {
    for (size_t i = 0; i < _asyncRequests.size() && !_frozen;) {
        // Callbacks may append to this list and move its storage, hence the index, the size read
        // anew on each pass and a reference of its own to the item.
        Ref<RequestQueueItem> item = _asyncRequests[i];
        ProcessItem(*item);
        if (item->Finished)
            std::erase(_asyncRequests, item);
        else
            i++;
    }
    if (_requests.empty() || _frozen) return;
    // Keeps the item alive if its callback cancels it. Erasing by value then finds nothing and
    // does no harm.
    Ref<RequestQueueItem> head = _requests.front();
    ProcessItem(*head);
    if (head->Finished) std::erase(_requests, head);
}

void RequestQueue::ProcessItem(RequestQueueItem& item) {
    if (item.NextAttemptTimestamp > Time::Real) return;
    if (!item.SendTimstamp) item.SendTimstamp = DateTime::UtcNow();
    if (!item.Loader) Send(item);

    const engine::WebRequest& loader = *item.Loader;
    // The age is checked before IsDone, so an answer first seen more than 15 seconds after sending
    // is dropped and the call repeated.
    if (Time::Real - item.LoadingBeginTimestamp > ConnectionTimeout)
        return Fail(item,
                    Error(fmt::format("Can't process request: Connection timeout. Attemp: {}", item.FailureCount)),
                    false);
    if (!loader.IsDone()) return;
    if (loader.State() != engine::WebState::Finished)
        return Fail(item, Error(fmt::format("Can't process request: {} Attemp: {}", loader.Error(), item.FailureCount)),
                    false);
    // This status has its own error type, passed on by reference so that listeners can tell it
    // apart. It must be tested before the general check, which would make it critical.
    if (loader.Status() == ServerCannotStore::Status)
        return Fail(item, ServerCannotStore("The server cannot store anything"), false);
    if (loader.Status() != 200)
        return Fail(item,
                    Error(fmt::format("Server return wrong response code: {} with message: {}", loader.Status(),
                                      loader.Reason())),
                    true);
    TakeAnswer(item);
}

void RequestQueue::Send(RequestQueueItem& item) {
    if (item.Header) item.PostData = SignedBody(item);
    if (_config->DebugWriteRequestsOnDisk) LogRequest(item.PostData);
    item.Loader = engine::WebRequest::Post(Format("{}/{}", _config->DynamicURL, item.Method), item.PostData);
    item.Loader->Send();
    item.LoadingBeginTimestamp = Time::Real;
}

Bytes RequestQueue::SignedBody(const RequestQueueItem& item) const {
    // Stamped at every attempt, because answers to other calls may have changed both ids since
    // this one was queued.
    item.Header->UserId = PlayerId().ToByteArray();
    item.Header->SessionId = SessionId;
    DataCollection data{.Request = MessagePack::Write(item.Header), .Data = item.Data, .State = item.State};
    return MessageCoder::AddSignature(MessagePack::Write(data), _config->AuthKey);
}

void RequestQueue::LogRequest(const Bytes& body) const {
    try {
        BenchmarkRequest log;
        try {
            if (Bytes file = engine::Files::Read(RequestsLog); !file.IsNull())
                log = MessagePack::Read<BenchmarkRequest>(file);
        } catch (const FormatError& error) {
            // An unreadable log is put aside and a new one starts with this body. Other errors end
            // in the outer catch, so a failed log does not stop the sending.
            engine::Files::KeepAside(RequestsLog, error.what());
        }
        log.SerializedRequest.Add(body);
        engine::Files::Write(RequestsLog, MessagePack::Write(log).Span(), false);
    } catch (const Error& error) {
        Log::Error("The request is not logged: {}", error.what());
    }
}

// ---- how an attempt ends

void RequestQueue::TakeAnswer(RequestQueueItem& item) {
    Ref<DataCollection> data;
    Ref<S::Response> response;
    try {
        data = MessagePack::Read<Ref<DataCollection>>(item.Loader->Body());
        // The answer is packed twice: the response lies as bytes inside the collection and needs a
        // second reading.
        if (data) response = MessagePack::Read<Ref<S::Response>>(data->Response);
        if (!response) throw FormatError("there is no response in it");
    } catch (const Error& error) {
        return Fail(
            item,
            Error(fmt::format("Can't process request - broken data: {} Attemp: {}", error.what(), item.FailureCount)),
            true);
    }
    // The only response code that keeps the call queued; with any other, the item is finished.
    if (response->ResponseCode == ResponseCode::BAD_SIGNATURE)
        return Fail(item, Error(fmt::format("Can't process request - bad signature. Attemp: {}", item.FailureCount)),
                    true);

    item.Finished = true;
    // Comes before the callbacks, so they already find the tables of a first answer in place, and
    // before the flag below is cleared, which it reads.
    TakeDefinitions(response->DefsData);
    _isFirstRequest = false;
    // An error of a listener must not bring the same answer back in the next frame.
    try {
        if (response->ResponseCode == ResponseCode::OK)
            Complete(item, response, data);
        else
            Refuse(response);
    } catch (const std::exception& error) {
        Log::Error("Error in processing request '{}' - exception in OnComplete(...) event, check subscribers code {}",
                   item.Method, error.what());
    }
}

void RequestQueue::TakeDefinitions(const Ref<DefsData>& defs) {
    if (!_definitionsUpdater->IsDefsNewer(defs)) return;
    // Saving comes first because TryUpdateDefinitions reads the file. With version 12 in memory
    // and 15 in the answer, a first answer brings memory to 15; a later one leaves it at 12 and
    // raises OnDefUpdate.
    _definitionsUpdater->SaveDefinitions(*defs);
    if (_isFirstRequest)
        _definitionsUpdater->TryUpdateDefinitions();
    else
        OnDefUpdate(defs);
}

void RequestQueue::Complete(RequestQueueItem& item, const Ref<S::Response>& response, const Ref<DataCollection>& data) {
    SessionId = response->SessionId;
    std::span<const uint8_t> id = response->PlayerId.Span();
    // An answer without a usable id leaves the known player in place. The id is written before the
    // events, so listeners already read the new one.
    if (id.size() == 16 && !Guid(id).IsEmpty() && !DisableWritePlayerIdFromResponse) SetPlayerId(Guid(id));
    // The general event goes first; if one of its listeners throws, the item's own callback is
    // skipped.
    OnComplete(response, data);
    if (item.OnComplete) item.OnComplete(response, data);
}

void RequestQueue::Refuse(const Ref<S::Response>& response) {
    // That server has gone back to older tables. Without those that it once sent, the next start may fit again.
    if (response->ResponseCode == ResponseCode::WRONG_CLIENT_VERSION && _definitionsUpdater->ForgetSaved())
        return OnDefUpdate(nullptr);
    // A wrong client version also gets this far when there were no saved tables to delete, and is
    // reported below like other codes.
    if (response->ResponseCode == ResponseCode::WRONG_REQUEST_SERIAL_NUMBER) {
        Error error("Can't process request: wrong request serial number");
        Log::Error("{}", error.what());
        return OnFailed(response, error);
    }
    std::string_view code = EnumText(response->ResponseCode);
    Error error(fmt::format("Can't process request - bad server response code: {} {}",
                            code.empty() ? std::to_string(static_cast<int>(response->ResponseCode)) : std::string(code),
                            response->ServerStackTrace));
    Log::Error("{}{}", error.what(), response->DebugInfo);
    OnFailed(response, error);
}

// The call stays and is tried again, signed anew.
void RequestQueue::Fail(RequestQueueItem& item, const Error& error, bool critical) {
    Log::Write(critical ? LogKind::Error : LogKind::Info, error.what());
    item.FailureCount++;
    // The wait counts from the failure, not from the sending. A call that times out each time
    // starts at about 0, 16 and 32 seconds and fails for the third time at about 47.
    item.NextAttemptTimestamp = Time::Real + InitialDelay;
    DisposeWWW(item.Loader);
    // An empty loader is what makes ProcessItem send the item again.
    item.Loader = nullptr;
    // The first two failures are only logged; the third and each one after it raise an event.
    if (item.FailureCount < MaxAttempsToWarning) return;
    // With a local command log, timeouts, transport errors and status 507 are mere warnings. Other
    // wrong statuses, broken data and bad signatures are problems in either case.
    bool isWarning = _config->EnableOfflineSharedLogic && !critical;
    (isWarning ? OnConnectionWarning : OnConnectionProblem)(nullptr, error);
}
