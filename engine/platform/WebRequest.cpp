/*
 * Carries HTTP requests with libcurl and hands their answers to the main thread. A WebRequest
 * collects its input in a Transfer; Send passes that to the one worker thread, which drives all
 * exchanges through a curl multi handle. The finished Transfer is posted back, and Take turns it
 * into status, body and state before Finish calls End. In stepped time Send does the exchange
 * itself, but the answer still comes by post. A Transfer belongs to one side at a time, apart from
 * its atomic `aborted`.
 */
#include "engine/platform/WebRequest.h"

#include "base/Clock.h"
#include "engine/core/Frame.h"
#include "engine/core/MainThread.h"

#include <atomic>
#include <condition_variable>
#include <curl/curl.h>
#include <mutex>
#include <thread>

namespace engine {

// Written by the main thread until it is sent, then by the worker until that one reports it.
struct WebRequest::Transfer {
    String address;
    bool posts = false;
    Bytes upload;
    std::vector<String> headers;
    float timeout = 0;

    WebRequest* request = nullptr;  // set once it was sent
    WeakRef<const Referable> owner; // the same
    std::atomic<bool> aborted = false;
    CURLcode result = CURLE_OK;
    char error[CURL_ERROR_SIZE] = "";
    long status = 0;
    String reason = "";
    std::vector<uint8_t> body;
    bool tooLong = false;
    curl_slist* headerList = nullptr;

    ~Transfer() { curl_slist_free_all(headerList); }
    // The posted call holds the transfer, so the answer survives after the worker has dropped its
    // exchange.
    static void Report(std::shared_ptr<Transfer> transfer) {
        MainThread::Post([transfer] { transfer->request->Take(*transfer); }, transfer->owner);
    }
};

namespace {

using Transfer = WebRequest::Transfer;

size_t TakeBody(char* bytes, size_t, size_t size, void* context) {
    auto& transfer = *static_cast<Transfer*>(context);
    // Remembered because curl itself just reports a write error, from which Take could not tell
    // the cause.
    transfer.tooLong = transfer.body.size() + size > WebRequest::MaxBody;
    if (transfer.tooLong) return 0; // ends the exchange
    transfer.body.insert(transfer.body.end(), bytes, bytes + size);
    return size;
}

// Only the status line matters: "HTTP/1.1 404 Not Found".
size_t TakeHeader(char* bytes, size_t, size_t size, void* context) {
    // Called for each header line of each response, redirects included, so the reason of the last
    // status line stays.
    std::string_view line(bytes, size);
    if (!line.starts_with("HTTP/")) return size;
    while (line.ends_with('\n') || line.ends_with('\r')) line.remove_suffix(1);
    // In "HTTP/1.1 404 Not Found" the spaces are at 8 and 12, so the reason starts at 13. A line
    // without a second space gives an empty reason.
    size_t code = line.find(' '), reason = code == line.npos ? line.npos : line.find(' ', code + 1);
    static_cast<Transfer*>(context)->reason = reason == line.npos ? String("") : String(line.substr(reason + 1));
    return size;
}

// Whatever the system says of proxies, servers on this machine are asked directly.
const char* AskedDirectly() {
    static const std::string hosts = [] {
        std::string list = "localhost,127.0.0.1,::1";
        // Setting CURLOPT_NOPROXY makes curl ignore these variables, so their hosts are appended:
        // with no_proxy=nas the list ends in "::1,nas". It is built once, so later changes to the
        // environment have no effect.
        for (const char* name : {"no_proxy", "NO_PROXY"})
            if (const char* more = std::getenv(name)) list += std::string(",") + more;
        return list;
    }();
    return hosts.c_str();
}

// The handle keeps pointers into the transfer: error buffer, headers, upload and callback context.
// The transfer must therefore stay in place until the handle is cleaned up.
CURL* Prepare(Transfer& transfer) {
    CURL* easy = curl_easy_init();
    // curl_easy_setopt is variadic and converts nothing, so each value needs the exact type curl
    // expects: 1L and not 1.
    auto set = [easy](CURLoption option, auto value) { curl_easy_setopt(easy, option, value); };
    set(CURLOPT_URL, transfer.address.CStr());
    set(CURLOPT_PROTOCOLS_STR, "http,https");
    set(CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
    set(CURLOPT_FOLLOWLOCATION, 1L);
    set(CURLOPT_MAXREDIRS, 10L);
    set(CURLOPT_NOPROXY, AskedDirectly());
    set(CURLOPT_NOSIGNAL, 1L);
    set(CURLOPT_QUICK_EXIT, 1L); // does not wait for a slow name server
    set(CURLOPT_CONNECTTIMEOUT, 30L);
    // Seconds become milliseconds: 1.5 gives 1500. For curl 0 means no limit, so 0.0004 is raised
    // to 1. Without a timeout, the limits for connecting and for stalled transfers still apply.
    if (transfer.timeout > 0) set(CURLOPT_TIMEOUT_MS, std::max(1L, static_cast<long>(transfer.timeout * 1000)));
    set(CURLOPT_LOW_SPEED_LIMIT, 1L);
    set(CURLOPT_LOW_SPEED_TIME, 60L);
    set(CURLOPT_ACCEPT_ENCODING, "");
    set(CURLOPT_USERAGENT, "Keldrath");
    set(CURLOPT_ERRORBUFFER, transfer.error);
    set(CURLOPT_WRITEFUNCTION, &TakeBody);
    set(CURLOPT_WRITEDATA, &transfer);
    set(CURLOPT_HEADERFUNCTION, &TakeHeader);
    set(CURLOPT_HEADERDATA, &transfer);
    set(CURLOPT_PRIVATE, &transfer);
    // A name with nothing after the colon removes a header that curl would add: Expect on larger
    // uploads, and a form's Content-Type on posts.
    for (const char* unwanted : {"Expect:", "Content-Type:"})
        transfer.headerList = curl_slist_append(transfer.headerList, unwanted);
    for (const String& header : transfer.headers)
        transfer.headerList = curl_slist_append(transfer.headerList, header.CStr());
    set(CURLOPT_HTTPHEADER, transfer.headerList);
    // curl does not copy these bytes. An empty upload needs "" because with a null pointer curl
    // would ask its read callback for the body.
    if (transfer.posts) {
        set(CURLOPT_POST, 1L);
        set(CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(transfer.upload.Span().size()));
        set(CURLOPT_POSTFIELDS,
            transfer.upload.Span().data() ? reinterpret_cast<const char*>(transfer.upload.Span().data()) : "");
    }
    return easy;
}

// In stepped time nothing takes time: the answer is there in the next frame.
void CarryAtOnce(const std::shared_ptr<Transfer>& transfer) {
    CURL* easy = Prepare(*transfer);
    transfer->result = curl_easy_perform(easy);
    curl_easy_getinfo(easy, CURLINFO_RESPONSE_CODE, &transfer->status);
    curl_easy_cleanup(easy);
    Transfer::Report(transfer);
}

// One thread carries all exchanges. It starts with the first request and ends with the application.
class WebWorker {
public:
    // curl's global set-up has to come before the first handle, hence the comma expression.
    WebWorker()
        : _multi((curl_global_init(CURL_GLOBAL_DEFAULT), curl_multi_init())),
          _thread([this](std::stop_token stop) { Work(stop); }) {}
    ~WebWorker() {
        // The order matters: the worker must see the stop when it wakes, and must be gone before
        // its exchanges are touched from here. They are dropped without a report.
        _thread.request_stop();
        curl_multi_wakeup(_multi);
        _thread.join();
        while (!_exchanges.empty()) Remove(_exchanges.size() - 1);
        curl_multi_cleanup(_multi);
    }

    void Add(std::shared_ptr<Transfer> transfer) {
        {
            std::lock_guard lock(_mutex);
            _added.push_back(std::move(transfer));
        }
        // A wake-up that comes before the worker polls is kept by curl and ends the next poll at
        // once.
        Wake();
    }
    void Wake() { curl_multi_wakeup(_multi); }

private:
    struct Exchange {
        CURL* easy;
        std::shared_ptr<Transfer> transfer;
    };

    void Work(std::stop_token stop) {
        while (!stop.stop_requested()) {
            // Added ones come before the aborted are removed, so a request aborted while still in
            // the queue is dropped without being started.
            TakeAdded();
            // Runs backwards because Remove shifts the later entries down.
            for (size_t i = _exchanges.size(); i-- > 0;)
                if (_exchanges[i].transfer->aborted) Remove(i);
            int running = 0;
            curl_multi_perform(_multi, &running);
            ReportFinished();
            curl_multi_poll(_multi, nullptr, 0, 1000, nullptr);
        }
    }
    void TakeAdded() {
        std::vector<std::shared_ptr<Transfer>> added;
        {
            std::lock_guard lock(_mutex);
            // Swapped out under the lock, so Send does not wait while the handles are prepared.
            added.swap(_added);
        }
        for (auto& transfer : added) {
            CURL* easy = Prepare(*transfer);
            _exchanges.push_back({easy, std::move(transfer)});
            curl_multi_add_handle(_multi, easy);
        }
    }
    void ReportFinished() {
        int left = 0;
        while (CURLMsg* message = curl_multi_info_read(_multi, &left)) {
            if (message->msg != CURLMSG_DONE) continue;
            CURL* easy = message->easy_handle;
            CURLcode result = message->data.result; // the message ends with the handle
            // TakeAdded and Remove change `_exchanges` together with the multi handle, so the
            // finished handle has its entry here.
            size_t at = 0;
            while (_exchanges[at].easy != easy) at++;
            // A copy of the pointer, since Remove erases the exchange that holds the other one.
            std::shared_ptr<Transfer> transfer = _exchanges[at].transfer;
            transfer->result = result;
            curl_easy_getinfo(easy, CURLINFO_RESPONSE_CODE, &transfer->status);
            // curl lets go of the transfer before the main thread gets to read it.
            Remove(at);
            Transfer::Report(std::move(transfer));
        }
    }
    void Remove(size_t at) {
        curl_multi_remove_handle(_multi, _exchanges[at].easy);
        curl_easy_cleanup(_exchanges[at].easy);
        // Erased last: the handle uses the transfer's memory until it is cleaned up.
        _exchanges.erase(_exchanges.begin() + static_cast<ptrdiff_t>(at));
    }

    CURLM* _multi;
    std::mutex _mutex;
    std::vector<std::shared_ptr<Transfer>> _added;
    std::vector<Exchange> _exchanges; // the worker's own
    // Declared last, so that the queue, the mutex and the multi handle exist when Work starts.
    std::jthread _thread;
};

std::unique_ptr<WebWorker> webWorker;
std::vector<Ref<WebRequest>> requestsUnderWay; // kept, whoever else lets go of them

void StopWeb() {
    // Joins the worker first. Requests still under way are then let go without an End.
    webWorker.reset();
    requestsUnderWay.clear();
}
const AppPart webPart(
    "Web", [] {}, &StopWeb, -5);

} // namespace

Ref<WebRequest> WebRequest::Get(const String& address) {
    auto request = New<WebRequest>();
    request->_address = address;
    request->_transfer = std::make_shared<Transfer>();
    return request;
}

Ref<WebRequest> WebRequest::Post(const String& address, const Bytes& body) {
    Ref<WebRequest> request = Get(address);
    request->_transfer->posts = true;
    request->_transfer->upload = body.IsNull() ? Bytes() : Bytes(body.Span());
    return request;
}

void WebRequest::SetHeader(const String& name, const String& value) {
    // A line break would end the header and start another one; a zero would cut the text that curl
    // gets.
    auto breaksLine = [](char c) { return c == '\r' || c == '\n' || c == '\0'; };
    if (name.IsNullOrEmpty() || std::ranges::any_of(name.View(), breaksLine) ||
        std::ranges::any_of(value.View(), breaksLine))
        throw ::Error(fmt::format("\"{}\" is no header that can be sent", name));
    // An empty value is written with a semicolon, since a colon alone would remove the header.
    _transfer->headers.push_back(value.IsNullOrEmpty() ? name + ";" : name + ": " + value);
}

void WebRequest::Send() {
    if (_transfer->request || IsDone()) return; // it was sent before
    // Address and timeout are copied here, so changing them on the request later does not affect
    // this exchange.
    _transfer->address = _address;
    _transfer->timeout = Timeout;
    _transfer->request = this;
    _transfer->owner = this;
    requestsUnderWay.emplace_back(this);
    if (Clock::IsStepped()) return CarryAtOnce(_transfer);
    if (!webWorker) webWorker = std::make_unique<WebWorker>();
    webWorker->Add(_transfer);
}

void WebRequest::Abort() {
    if (IsDone()) return;
    // Set before the wake-up, so the worker finds it. The request finishes right here, while the
    // worker drops the exchange afterwards without reporting it.
    _transfer->aborted = true;
    if (webWorker) webWorker->Wake();
    Finish(WebState::Aborted);
}

void WebRequest::Take(Transfer& transfer) {
    if (IsDone()) return; // aborted while the answer was on its way here
    _status = static_cast<int>(transfer.status);
    _reason = transfer.reason;
    // An error status such as 404 is also an answer and ends as Finished, so callers must look at
    // the status. After a timeout in the middle of a body the status is set too.
    if (transfer.result == CURLE_OK) {
        _body = Bytes(std::move(transfer.body));
        Finish(WebState::Finished);
    } else if (transfer.tooLong) {
        Finish(WebState::Failed, Format("the answer is longer than {} MB", MaxBody >> 20));
    } else {
        // curl may leave its buffer empty; then the general text for the code has to do.
        const char* error = *transfer.error ? transfer.error : curl_easy_strerror(transfer.result);
        Finish(transfer.result == CURLE_OPERATION_TIMEDOUT ? WebState::TimedOut : WebState::Failed, error);
    }
}

void WebRequest::Finish(WebState state, const String& error) {
    _state = state;
    _error = error;
    // The list may hold the last reference. Without this one, erasing could destroy the request
    // before End is called.
    Ref<WebRequest> self(this);
    std::erase(requestsUnderWay, self);
    End();
}

} // namespace engine
