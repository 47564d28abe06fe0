/*
 * Holds the parts of the container that need no template: telling an object about its services,
 * wording the errors, and keeping the global container, which is made on the first request.
 */
#include "base/Container.h"

#include <cxxabi.h>

thread_local Container* Container::_building = nullptr;

namespace {

String PlainTypeName(const std::type_info& type) {
    int status = 0;
    char* name = abi::__cxa_demangle(type.name(), nullptr, nullptr, &status);
    String result = status == 0 ? name : type.name();
    // The demangler allocates the name with malloc, so it is freed here; after a failure it is
    // null, which free accepts.
    std::free(name);
    return result;
}

Ref<Container>& GlobalContainer() {
    static Ref<Container> container;
    return container;
}

} // namespace

void Container::Inject(IDependent& dependent) {
    try {
        // Ends before the handler runs, so OnInjectedException already sees the previous building
        // container.
        Building building(*this);
        dependent.OnInjected();
    } catch (const std::exception& error) {
        OnInjectedException(error);
        throw;
    }
}

void Container::ReportMissing(const std::type_info& type) {
    if (!IgnoreResolveErrors) OnErrorLog("Cannot resolve dependency for type " + PlainTypeName(type));
}

void Container::ReportError(const std::type_info& type, const char* message) {
    OnErrorLog("Cannot resolve dependency for type " + PlainTypeName(type) + " " + message + "\n");
}

namespace ContainerHolder {

Container& Get() {
    if (!GlobalContainer()) GlobalContainer() = New<Container>();
    return *GlobalContainer();
}

void Set(Ref<Container> container) { GlobalContainer() = std::move(container); }

} // namespace ContainerHolder
