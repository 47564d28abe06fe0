/*
 * The component registers itself as the answer to IInternetReachability when it starts, then a
 * routine checks an address in a loop and turns each result into a status and a signal.
 */
#include "game/services/InternetReachabilityDI.h"

#include "engine/platform/Device.h"
#include "engine/platform/WebRequest.h"

using engine::WebRequest;

COMPONENT(InternetReachabilityDI, FIELD(Address), FIELD(ExpectedStatus), FIELD(CheckPeriod), FIELD(Timeout))

void InternetReachabilityDI::OnStarted() {
    // The registration holds a weak reference, so it does not keep the component alive.
    ContainerHolder::Get().RegisterCustom<IInternetReachability>(
        [self = WeakRef<InternetReachabilityDI>(this)] { return Ref<IInternetReachability>(self.Lock()); });
    StartRoutine(Verify());
}

void InternetReachabilityDI::SetStatus(Status status) {
    _status = status;
    _signal.Set(status == NetVerified);
}

engine::Routine InternetReachabilityDI::Verify() {
    while (true) {
        if (engine::Device::Reachability() == 0)
            SetStatus(Offline);
        else {
            Ref<WebRequest> request = WebRequest::Get(Address.IsNullOrEmpty() ? _config->DynamicURL : Address);
            request->Timeout = Timeout;
            request->Send();
            co_await request;
            bool isExpected = ExpectedStatus == 0 || request->Status() == ExpectedStatus;
            // With ExpectedStatus 204, a finished request that answers 200 gives Mismatch, and
            // HasInternet stays false.
            SetStatus(request->State() != engine::WebState::Finished ? Error : isExpected ? NetVerified : Mismatch);
        }
        co_await engine::RealSeconds(CheckPeriod);
    }
}
