#include "engine/platform/Permissions.h"

#include "engine/core/Frame.h"
#include "engine/core/MainThread.h"

namespace engine {

namespace {

// Grants everything; told to fail, nothing.
class LocalPermissions : public Permissions {
public:
    void Ask(const List<String>& permissions, std::function<void(const Map<String, bool>&)> done) override {
        Map<String, bool> answers;
        bool granted = Local::TakeFailure("Permissions").IsNull();
        for (const String& permission : permissions) answers.Set(permission, granted);
        if (done) MainThread::Post([done = std::move(done), answers] { done(answers); }, this);
    }
};

const AppPart permissionsPart(
    "Permissions", [] {}, [] { Permissions::Use(nullptr); }, -5);

} // namespace

Ref<Permissions> Permissions::MakeLocal() { return New<LocalPermissions>(); }

} // namespace engine
