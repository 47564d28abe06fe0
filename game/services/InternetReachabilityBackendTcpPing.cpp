/*
 * A routine started with the component asks the configured host again and again and puts into the
 * signal whether the request got through.
 */
#include "game/services/InternetReachabilityBackendTcpPing.h"

#include "engine/platform/WebRequest.h"

using engine::WebRequest;

COMPONENT(InternetReachabilityBackendTcpPing, FIELD(CheckPeriod), FIELD(Timeout))

// "http://127.0.0.1:50626/api" gives "127.0.0.1".
static String HostOfAddress(std::string_view address) {
    if (size_t scheme = address.find("://"); scheme != address.npos) address.remove_prefix(scheme + 3);
    return address.substr(0, address.find_first_of("/:"));
}

engine::Routine InternetReachabilityBackendTcpPing::Probe() {
    String pingUri = "https://" + HostOfAddress(_config->DynamicURL);
    while (true) {
        Ref<WebRequest> request = WebRequest::Get(pingUri);
        request->Timeout = Timeout;
        request->Send();
        co_await request;
        _signal.Set(request->State() != engine::WebState::Failed);
        co_await engine::RealSeconds(CheckPeriod);
    }
}
