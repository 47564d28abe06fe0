/*
 * Turns events of the request queue, the shared logic and the maintenance clock into message
 * boxes, log lines and a status text. Fatal events pass through `TakeCriticalError`, which lets
 * one through and freezes the queue, so later ones show no second box. Connection trouble takes
 * another path: a box held in `_connectionProblemMessageBox` opens on failure and closes with the
 * next completed call. A completed call may also carry the start of maintenance, which `OnFrame`
 * then counts down by the shared clock.
 */
#include "game/services/gameserver/RequestQueueEventProcessor.h"

#include "base/Json.h"
#include "base/MessagePack.h"
#include "engine/core/App.h"
#include "engine/platform/Device.h"
#include "game/core/FormatTime.h"
#include "game/services/storage/FullDisk.h"

COMPONENT(RequestQueueEventProcessor, FIELD(IosMarketUrl), FIELD(AndroidMarketUrl))

// Made before the first call, it makes the clock, which thus hears the first answer: the commands of the login already
// bear the server's time.
void RequestQueueEventProcessor::OnCreated() { _sharedTime.TryGet(); }

// The shared logic event is subscribed before the early return, so its errors are also shown with
// a local state or without a queue. The queue's own events matter only when a server is in use.
void RequestQueueEventProcessor::OnStarted() {
    OnSharedLogicExceptionEvent.Subscribe(this, [this](const String& message) { OnSharedLogicException(message); });
    if (!_requestQueue || _config->UseLocalState) return;
    _requestQueue->OnFailed.Subscribe(this, &RequestQueueEventProcessor::OnFailedRequest);
    _requestQueue->OnConnectionProblem.Subscribe(this, &RequestQueueEventProcessor::OnConnectionProblem);
    _requestQueue->OnConnectionWarning.Subscribe(this, [this](const Ref<S::Response>&, const std::exception& error) {
        // The pointer form of the cast gives null for another kind of error, where the reference
        // form would throw. After the first answer such other warnings show nothing here.
        if (dynamic_cast<const ServerCannotStore*>(&error))
            OnServerCannotStore();
        else if (!_hasAnswer)
            OnConnectionProblem(); // there is no profile yet to play with
    });
    _requestQueue->OnComplete.Subscribe(
        this, [this](const Ref<S::Response>& response, const Ref<DataCollection>&) { OnConnectionRestored(response); });
    _requestQueue->OnDefUpdate.Subscribe(this, &RequestQueueEventProcessor::OnDefsUpdated);
}

bool RequestQueueEventProcessor::TakeCriticalError() {
    // The exchange returns the old flag, so the first caller gets true and later ones false. If a
    // ban is followed by new definitions, only the ban box appears. Nothing in this class sets the
    // flag back.
    if (std::exchange(_criticalError, true)) return false;
    if (_requestQueue) _requestQueue->Freeze();
    return true;
}

// ---- what happened

void RequestQueueEventProcessor::OnFailedRequest(const Ref<S::Response>& response, const std::exception& error) {
    // Not the whole answer: it holds the session and the profile.
    Log::Warning("TaskInitRequestQueue: {} {} {}", response ? EnumText(response->ResponseCode) : "no response",
                 response ? response->DebugInfo : String(), error.what());
    // The log line above comes before this gate, so failures after the first are still logged
    // although they show no box.
    if (!TakeCriticalError()) return;
    // Must stay ahead of the switch, which reads the response code through the pointer.
    if (!response) return ShowNoResponse(error.what());
    switch (response->ResponseCode) {
    case ResponseCode::HASH_CHECK_FAILED: return HashCheckMismatch(response->DebugInfo);
    case ResponseCode::WRONG_CLIENT_VERSION: return IsIos() ? ShowOldVersionIos() : ShowOldVersionAndroid();
    case ResponseCode::LOST_COMMANDS:
    case ResponseCode::WRONG_SESSION: return ShowWrongSessionMessagebox(EnumText(response->ResponseCode));
    case ResponseCode::SERVER_MAINTENANCE: return ShowMaintenanceMessagebox();
    case ResponseCode::BANNED: return ShowBannedMessage(response->DebugInfo);
    default: return ShowDefaultCriticalServerError(error.what());
    }
}

void RequestQueueEventProcessor::OnSharedLogicException(const String& message) {
    if (TakeCriticalError()) ShowBox("SystemErrorException", message);
}

void RequestQueueEventProcessor::OnDefsUpdated() {
    if (TakeCriticalError()) ShowDefenitionsUpdatedMessage();
}

void RequestQueueEventProcessor::TryShowMaintenanceMessagebox() {
    if (TakeCriticalError()) ShowMaintenanceMessagebox();
}

void RequestQueueEventProcessor::OnConnectionProblem() {
    // The kept reference doubles as the flag that a box is open. Without this test each further
    // failure would put another box on top.
    if (!_connectionProblemMessageBox) ShowConnectionProblem();
}

// Said once for each call that has to wait. Meanwhile the player's commands lie on the device.
void RequestQueueEventProcessor::OnServerCannotStore() {
    // Equality makes the text appear once: were the limit 3, failures 1, 2, 4 and 5 of the same
    // call would pass in silence. The test for `_gui` comes first because the box below needs it.
    if (!_gui || _requestQueue->CurrentRequestFailureCount() != RequestQueue::MaxAttempsToWarning) return;
    // Before the first answer a full disk is considered first, and if the player was told of that,
    // the general text is left out.
    if (!_hasAnswer && FullDisk::TellPlayer()) return;
    _gui->Show({.Caption = _localization->Get("SystemCannotSaveCaption"),
                .Description = _localization->Get("SystemCannotSave"),
                .ButtonALabel = _localization->Get("OK"),
                .ButtonAAction = [] {}});
}

// "1.02:30:00.5000000": days and fractions only when there are any.
static String Exactly(TimeSpan span) {
    // Seven digits fit the ten million ticks of a second. The zeros in front matter: 50,000 ticks
    // are 0.005 s and print as ".0050000", which without padding would read as ".50000".
    int64_t fraction = span.Ticks % TimeSpan::TicksPerSecond;
    return Format("{}{:02}:{:02}:{:02}{}", span.Days() ? Format("{}.", span.Days()) : String(""), span.Hours(),
                  span.Minutes(), span.Seconds(), fraction ? Format(".{:07}", fraction) : String(""));
}

void RequestQueueEventProcessor::OnConnectionRestored(const Ref<S::Response>& response) {
    _hasAnswer = true;
    if (response->MaintenanceTimestamp > 0) {
        // The server's number is capped at the largest tick count a DateTime takes, so an
        // oversized one becomes the latest possible date.
        _maintenanceBeginTimestamp =
            DateTime(std::min(response->MaintenanceTimestamp, DateTime::MaxTicks), DateTime::Zone::Utc);
        // Measured by the same clock as in `OnFrame`, so both agree on when the moment has come.
        // With nothing left, the box appears at once instead of a countdown.
        TimeSpan left = *_maintenanceBeginTimestamp - _sharedTime->Now();
        if (left > TimeSpan())
            Log::Info("Maintenance begin in {}", Exactly(left));
        else
            TryShowMaintenanceMessagebox();
    }
    CloseConnectionProblemMessage();
}

void RequestQueueEventProcessor::OnFrame() {
    if (!_maintenanceBeginTimestamp) return;
    TimeSpan left = *_maintenanceBeginTimestamp - _sharedTime->Now();
    if (left < TimeSpan()) {
        // Cleared first, so this branch runs once and the following frames return at the top. If
        // the box was already shown by `OnConnectionRestored`, the gate turns the second attempt
        // away and only the status text is hidden.
        _maintenanceBeginTimestamp.reset();
        TryShowMaintenanceMessagebox();
        return HideStatusMessage();
    }
    int64_t seconds = left.Ticks / TimeSpan::TicksPerSecond;
    // The text is built only when the whole second changes: 90.4 s and 90.1 s both give 90, and
    // 89.9 s gives 89 and a new text. The field starts at -1, which no remaining time gives here,
    // so the first frame always writes.
    if (std::exchange(_shownSecondsLeft, seconds) != seconds)
        UpdateStatusMessageText(FillText(_localization->Get("SystemMaintenanceBeginsIn"), {FormatTime::Format(left)}));
}

// ---- how it looks

Ref<Referable> RequestQueueEventProcessor::ShowBox(const char* captionKey, const String& description, bool autoHide) {
    // An error may come up without translations, and then the key itself serves as the caption.
    String caption = _localization ? _localization->Get(captionKey) : String(captionKey);
    Log::Warning("The player is told: {}. {}", caption, description);
    // The log line stands before this test, so the message is on record even when no box can be
    // shown. Callers get null in that case.
    if (!_gui) return nullptr;
    return _gui->Show({.Caption = caption, .Description = description, .AutoHide = autoHide});
}

void RequestQueueEventProcessor::ShowWrongSessionMessagebox(const String& code) {
    ShowBox("SystemServerErrorProcessingRequest",
            Format("{} ({})", _localization->Get("SystemServerErrorWrongSession"), code));
}

void RequestQueueEventProcessor::ShowBannedMessage(const String& reason) {
    // Without a reason another text is chosen. The translation goes into `Format` as an argument,
    // not as the pattern, so its own placeholders survive until `FillText` puts the reason in.
    String text = _localization->Get(reason.IsNullOrEmpty() ? "SystemUserBannedNoReasonDesc" : "SystemUserBannedDesc");
    ShowBox("SystemUserBannedCaption", FillText(Format("{}\nID={}.", text, _requestQueue->PlayerId()), {reason}));
}

void RequestQueueEventProcessor::ShowDefaultCriticalServerError(const String& message) {
    // A full disk may be behind an error that has no case of its own, so that explanation is tried
    // before the raw message.
    if (!FullDisk::TellPlayer()) ShowBox("SystemServerErrorProcessingRequest", message);
}

void RequestQueueEventProcessor::ShowMaintenanceMessagebox() {
    ShowBox("SystemServerMaintenanceCaption", _localization->Get("SystemServerMaintenanceDescription"));
}

void RequestQueueEventProcessor::ShowNoResponse(const String& message) {
    ShowBox("SystemErrorNoServerResponse", message);
}

void RequestQueueEventProcessor::HashCheckMismatch(const String& debugInfo) {
    try {
        if (!debugInfo.IsNullOrEmpty()) {
            // Both states go to the log only, and the player sees the general text. A FormatError
            // is swallowed so that the box below still appears when the debug info is not this
            // JSON.
            auto states = Json::Read<HashMismatchInfo>(debugInfo.View());
            Log::Info("Server state: {}", states.Server);
            Log::Info("Client state: {}", states.Client);
        }
    } catch (const FormatError&) {
        // Some other text: the box says all that the player needs.
    }
    ShowBox("SystemErrorHashMismatch", _localization->Get("SystemErrorHashMismatchDescription"));
}

// Only phones have a store that brings the next version.
void RequestQueueEventProcessor::ShowOldVersion(const char* descriptionKey) {
    if (!_gui) return;
    // The button depends on the device, while the description depends on the queue's network type
    // through `IsIos`. A desktop client with a network type other than iOS thus gets the Android
    // text with an exit button.
    bool hasMarket = engine::Device::IsMobile;
    std::function<void()> leave = [] { engine::App::Quit(); };
    if (hasMarket) leave = Bound(this, [this] { engine::App::Open(MarketUri()); });
    _gui->Show({.Caption = _localization->Get("SystemErrorWrongVersionCaption"),
                .Description = _localization->Get(descriptionKey),
                .ButtonALabel = _localization->Get(hasMarket ? "SystemErrorWrongVersionUpdate" : "EXIT"),
                .ButtonAAction = leave,
                .AutoHide = false});
}
void RequestQueueEventProcessor::ShowOldVersionAndroid() { ShowOldVersion("SystemErrorWrongVersionAndroid"); }
void RequestQueueEventProcessor::ShowOldVersionIos() { ShowOldVersion("SystemErrorWrongVersionIos"); }
String RequestQueueEventProcessor::MarketUri() const { return IsIos() ? IosMarketUrl : AndroidMarketUrl; }
bool RequestQueueEventProcessor::IsIos() const { return _requestQueue->NetworkType() == NetworkType::IOS_NETWORK; }

void RequestQueueEventProcessor::ShowConnectionProblem() {
    if (!_gui) return;
    _connectionProblemMessageBox = _gui->Show({.Caption = _localization->Get("SystemConnectionProblemCaption"),
                                               .Description = _localization->Get("SystemConnectionProblemDescription"),
                                               .ButtonALabel = _localization->Get("SystemConnectionProblemRetry"),
                                               .ButtonAAction = Bound(this,
                                                                      [this] {
                                                                          // Retrying also closes the box and clears the
                                                                          // reference, so the next failure can open a new one.
                                                                          _requestQueue->TryToConnectImmediately();
                                                                          CloseConnectionProblemMessage();
                                                                      }),
                                               .AutoHide = false});
}

void RequestQueueEventProcessor::CloseConnectionProblemMessage() {
    // The member is emptied before the box is closed, so a repeated call does nothing. This
    // matters because each completed call ends up here, mostly with no box open. A box exists only
    // if `_gui` made it, hence no test for it.
    if (Ref<Referable> box = std::exchange(_connectionProblemMessageBox, nullptr)) _gui->Close(box);
}

void RequestQueueEventProcessor::ShowDefenitionsUpdatedMessage() {
    // The one call of `ShowBox` that passes true for `autoHide`. The queue is frozen all the same.
    ShowBox("SystemDefinitionsUpdateCaption", _localization->Get("SystemDefinitionsUpdateDescription"), true);
}

void RequestQueueEventProcessor::UpdateStatusMessageText(const String& text) {
    if (_gui) _gui->ShowStatus(text);
}
void RequestQueueEventProcessor::HideStatusMessage() {
    if (_gui) _gui->HideStatus();
}

// ---- for developers

void RequestQueueEventProcessor::RequestServerDefs() {
    if (!_clientDefinitions)
        return Log::Error(
            "Please register IGameDefinitions in ContainerHolder.Container. Use something like that: "
            "container.RegisterCustom<IGameDefinitions>(() => container.Resolve<DefinitionsContainer>().Defs);");
    auto header = New<S::Request>();
    header->DefsRequest = New<S::DefsRequest>();
    _requestQueue->SendRequest(
        "DefsRequest", header,
        Bound(this, [this](const Ref<S::Response>&, const Ref<DataCollection>& data) { CompareDefinitions(data); }));
}

void RequestQueueEventProcessor::CompareDefinitions(const Ref<DataCollection>& data) const {
    auto defs = MessagePack::Read<Ref<DefsData>>(data->Data);
    auto theirs = New<Definitions>();
    Map<String, String> pages;
    // The two lists run in parallel: entry i of one names the page whose text is entry i of the
    // other, so `Json` must be at least as long as `PageName`.
    for (int i = 0; i < defs->PageName.Count(); i++) pages.Set(defs->PageName[i], defs->Json[i]);
    theirs->ReadPages(pages);
    auto compare = [](const char* name, const auto& mine, const auto& other) {
        // Both sides are written out by the same writer and compared as text, so the tables need
        // no comparison of their own. The log names the table, not the row.
        if (Json::Write(mine, {.indented = true}) != Json::Write(other, {.indented = true}))
            Log::Error("Definitions '{}' are different on client and server", name);
    };
// `DEFINITIONS` expands this once for each list, with the field's name as text for the log, so a
// list added there is compared without a change here. Lookups expand to nothing and are not
// compared.
#define COMPARE_LIST(field, row, page) compare(#field, _clientDefinitions->field, theirs->field);
#define COMPARE_LOOKUP(field, list, keyType, key, page)
    DEFINITIONS(COMPARE_LIST, COMPARE_LOOKUP)
#undef COMPARE_LIST
#undef COMPARE_LOOKUP
}
