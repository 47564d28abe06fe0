// One HTTP exchange. It runs in the background, even when nobody holds it any more; its result arrives on the main
// thread, before OnFrame. To try again make another one. An HTTP error status is `Finished` too, so look at `Status`.
//
//     auto request = WebRequest::Post(address, body);
//     request->SetHeader("Content-Type", "application/octet-stream");
//     request->Send();
//     co_await request;
//     if (request->State() == WebState::Finished && request->Status() == 200) Read(request->Body());
#pragma once

#include "base/Bytes.h"
#include "base/Enum.h"
#include "base/String.h"
#include "engine/core/Routine.h"

namespace engine {

ENUM_HERE(WebState, Pending, Finished, Failed, Aborted, TimedOut)

class WebRequest : public Ending {
public:
    static Ref<WebRequest> Get(const String& address); // http and https only
    static Ref<WebRequest> Post(const String& address, const Bytes& body);

    // Before `Send`. There is no content type unless one is set here.
    void SetHeader(const String& name, const String& value);
    float Timeout = 0; // seconds for the whole exchange; 0: until no byte came for a minute

    void Send();
    void Abort(); // at once; without effect when it is over

    WebState State() const { return _state; }
    bool IsDone() const { return _state != WebState::Pending; }
    int Status() const { return _status; }           // 0 until there is an answer
    const String& Reason() const { return _reason; } // "Not Found"; HTTP/2 sends none
    const Bytes& Body() const { return _body; }      // never null
    const String& Error() const { return _error; }   // why it did not finish, else null
    const String& Address() const { return _address; }

    struct Transfer; // the worker's side
    static constexpr size_t MaxBody = 64 << 20;

private:
    void Take(Transfer& transfer); // the result
    void Finish(WebState state, const String& error = {});

    String _address;
    std::shared_ptr<Transfer> _transfer;
    WebState _state = WebState::Pending;
    int _status = 0;
    String _reason = "";
    Bytes _body;
    String _error;
};

} // namespace engine
