#include "engine/platform/SignIn.h"

#include "base/Crc32.h"
#include "base/Guid.h"
#include "engine/core/Frame.h"
#include "engine/core/MainThread.h"
#include "engine/platform/Device.h"
#include "engine/platform/Preferences.h"

namespace engine {

namespace {

// Signs in an account that belongs to this device.
class LocalSignIn : public SignInService {
public:
    explicit LocalSignIn(const char* name) : _name(name), _key(Format("SignedIn.{}", name)) {}

    void Start(Callback done) override {
        Answer(std::move(done), [this] {
            _started = true;
            if (Preferences::Int(_key)) MakeAccount();
        });
    }
    bool IsStarted() const override { return _started; }
    void SignIn(Callback done) override {
        Answer(std::move(done), [this] {
            if (!_started) throw Error("the service was not started");
            MakeAccount();
            Preferences::SetInt(_key, 1);
        });
    }
    void SignOut() override {
        _account = {};
        Preferences::Delete(_key);
    }
    bool IsSignedIn() const override { return !_account.Id.IsNull(); }
    const SignInAccount& Account() const override { return _account; }

private:
    void Answer(Callback done, std::function<void()> work) {
        MainThread::Post(
            [done = std::move(done), work = std::move(work), reason = Local::TakeFailure(_name)] {
                SignInResult result{reason.IsNull(), reason == "UserCancelled", reason.IsNull() ? String("") : reason};
                try {
                    if (result.Success) work();
                } catch (const std::exception& error) {
                    result = {.Error = error.what()};
                }
                if (done) done(result);
            },
            this);
    }
    void MakeAccount() {
        uint32_t number = Crc32::Compute((_key + Device::Id).View());
        _account = {Format("{}-{:08x}", _name, number), Format("Captain {}", number % 9000 + 1000),
                    Guid::NewGuid().ToString()};
    }

    String _name, _key;
    bool _started = false;
    SignInAccount _account;
};

Ref<SignInService> gamesSignIn, socialSignIn;

const AppPart signInPart(
    "Sign-in", [] {}, [] { SignIn::Use(nullptr, nullptr); }, -5);

} // namespace

SignInService& SignIn::Games() {
    if (!gamesSignIn) gamesSignIn = New<LocalSignIn>("Games");
    return *gamesSignIn;
}

SignInService& SignIn::Social() {
    if (!socialSignIn) socialSignIn = New<LocalSignIn>("Social");
    return *socialSignIn;
}

void SignIn::Use(Ref<SignInService> games, Ref<SignInService> social) {
    gamesSignIn = std::move(games);
    socialSignIn = std::move(social);
}

} // namespace engine
