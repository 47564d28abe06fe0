/*
 * When its scene object starts, this registers one of two classes, the stub or the component that
 * asks the host, and lets the container answer with it for IInternetReachability.
 */
#include "game/services/InternetReachabilityInit.h"

#include "game/core/ContainerExtensions.h"
#include "game/services/InternetReachabilityBackendTcpPing.h"

COMPONENT(InternetReachabilityInit, FIELD(UseStub))

void InternetReachabilityInit::OnStarted() {
    Container& container = ContainerHolder::Get();
    if (UseStub) {
        container.RegisterSingleton<InternetReachabilityStub>();
        AnswerWith<IInternetReachability, InternetReachabilityStub>(container);
    } else {
        RegisterEngineSingleton<InternetReachabilityBackendTcpPing>(container, "", true);
        AnswerWith<IInternetReachability, InternetReachabilityBackendTcpPing>(container);
    }
}
