/*
 * Signs in to the games service in a chain of callbacks: Login starts the service, DelayedLogin
 * waits for the shared logic, and OnAuthenticated takes the result. A success sends the account's
 * id to the game server unforced; a refusal leads to a request for the profile that has the
 * account, and then to a forced binding, a dialog or a logged error. A preference remembers
 * whether to try at all, so a failure or a logout also holds for later starts.
 */
#include "game/legacy/signin/GooglePlayLoginIntegration.h"

#include "base/MessagePack.h"
#include "engine/platform/Device.h"
#include "engine/platform/Preferences.h"
#include "engine/platform/SignIn.h"
#include "game/devtools/DevScreen.h"
#include "game/kit/framework/MessageBoxScreen.h"
#include "game/social/signin/SocialServerSyncher.h"
#include "sharedlogic/commands/SharedLogicCommand.h"
#include "sharedlogic/engine/ISharedLogic.h"
#include "sharedlogic/modules/ExperienceModule.h"
#include "sharedlogic/modules/PlayerIdentity.h"

using engine::SignIn::Games;

COMPONENT(GooglePlayLoginIntegration, HANDLER(Login), HANDLER(Logout))

static const DevScreen olderLogin("GooglePlayLoginIntegration",
                                  [] { engine::Object::Create("Login")->Add<GooglePlayLoginIntegration>(); });

static String GamesServiceText(const char* key) {
    return Format("{}_{}", engine::Device::IsMobile ? "googleplay" : "gamecenter", key);
}

bool GooglePlayLoginIntegration::GoogleLoginEnabled() {
    // Without a saved entry the default of 1 applies, so the first start tries to sign in.
    return engine::Preferences::Int(GoogleLoginEnabledKey, 1) == 1;
}

void GooglePlayLoginIntegration::SetGoogleLoginEnabled(bool enabled) {
    engine::Preferences::SetInt(GoogleLoginEnabledKey, enabled);
    engine::Preferences::Save();
}

// It stays out of the log: who knows an account's id can go on as its player.
String GooglePlayLoginIntegration::FacebookId() {
    return engine::Device::IsEditor ? String("MyDebugId") : Games().Account().Id;
}

// ---- in and out

void GooglePlayLoginIntegration::OnStarted() {
    Log::Error("GOOGLE START");
    Login(false);
}

void GooglePlayLoginIntegration::Login(bool forced) {
    if (engine::Device::IsEditor) return;
    Log::Info("Login GooglePlay");
    // The preference is set before it is read, which lets a forced login get past an earlier
    // failure or logout.
    if (forced) SetGoogleLoginEnabled(true);
    if (!GoogleLoginEnabled()) return;
    Owner().SetName("GooglePlayServices");
    Games().Start(Bound(this, [this](const engine::SignInResult& started) {
        // A service that did not start skips the sign-in and goes straight to the failure branch
        // of OnAuthenticated.
        if (started.Success)
            StartRoutine(DelayedLogin());
        else
            OnAuthenticated(started);
    }));
}

// Polls once a frame until the shared logic is there, since a successful sign-in ends in one of
// its commands.
engine::Routine GooglePlayLoginIntegration::DelayedLogin() {
    while (!_sharedLogic) co_await engine::NextFrame();
    Games().SignIn(Bound(this, [this](const engine::SignInResult& result) { OnAuthenticated(result); }));
}

void GooglePlayLoginIntegration::OnAuthenticated(const engine::SignInResult& result) {
    if (!result.Success) {
        // Switched off here, login stays quiet on later starts instead of showing the same message
        // each time.
        SetGoogleLoginEnabled(false);
        Keldrath::MessageBoxScreen::Show(
            {.Caption = _localizationData->Get(GamesServiceText("login_result")),
             .Description = _localizationData->Format("googleplay_login_result_desc", {result.Error}),
             .ButtonALabel = _localizationData->Get("OK"),
             .ButtonAAction = [] {}});
        return;
    }
    // The first binding is unforced, so that the server can refuse it when another player has the
    // account; OnSetFacebookResponse handles the answer.
    SetFacebookId(false, Bound(this, [this](const Ref<S::Response>&, const Ref<DataCollection>& data) {
                      OnSetFacebookResponse(data->Data);
                  }));
    OnStateChanged();
    SharedLogicCommand::PlayerIdentity::SetSocialNetworkNameSL(Games().Account().Name);
    Log::Info("google play games: login complete!");
}

void GooglePlayLoginIntegration::Logout() {
    SetGoogleLoginEnabled(false);
    Games().SignOut();
    OnStateChanged();
}

bool GooglePlayLoginIntegration::LoggedIn() const { return Games().IsSignedIn(); }

// ---- the name

bool GooglePlayLoginIntegration::CheckLoggedIn() const {
    if (!LoggedIn()) Log::Error("Not logged in");
    return LoggedIn();
}

bool GooglePlayLoginIntegration::CanResetName() const {
    // Asking while signed out gives false and also logs an error, so ask LoggedIn first where that
    // state is normal.
    return CheckLoggedIn() && Games().Account().Name != _playerIdentity->PlayerName();
}

bool GooglePlayLoginIntegration::ResetNameFromSocial() {
    if (!CheckLoggedIn()) return false;
    SharedLogicCommand::PlayerIdentity::ResetUserSocialName(Games().Account().Name);
    // True means that the command was issued; its outcome is not looked at.
    return true;
}

// ---- binding the account

void GooglePlayLoginIntegration::SetFacebookId(bool forced, RequestCallback onReply) {
    auto request = New<S::SetFacebookIdRequest>({.FacebookId = FacebookId(), .Forced = forced});
    _requestQueue->SendRequest("SetFacebookId", New<S::Request>({.SetFacebookIdRequest = request}), std::move(onReply));
}

void GooglePlayLoginIntegration::OnSetFacebookResponse(const Bytes& reply) {
    auto answer = MessagePack::Read<S::SetFacebookIdResponse>(reply);
    if (answer.Success) return Log::Info("GooglePlay set id done");
    // Kept before the profile is asked for, because the cloud choice in the dialog needs this id
    // later.
    _facebookConnectedPlayerId = Guid(answer.NewPlayerId);
    auto request = New<S::GetProfileByFacebookIdRequest>({.FacebookId = FacebookId()});
    _requestQueue->SendRequest("GetProfileByFacebookId", New<S::Request>({.GetProfileByFacebookIdRequest = request}),
                               Bound(this, [this](const Ref<S::Response>&, const Ref<DataCollection>& data) {
                                   OnProfileByFacebookIdReceived(data->Data);
                               }));
}

void GooglePlayLoginIntegration::OnProfileByFacebookIdReceived(const Bytes& reply) {
    auto answer = MessagePack::Read<S::GetProfileByFacebookIdResponse>(reply);
    switch (answer.ResultCode) {
    case S::GetProfileByFacebookIdCode::OK:
        facebookProgressExp = SocialServerSyncher::UserProfileData(answer.Profile).experience;
        // Stopping the earlier routine first keeps two of them from waiting at once and each
        // opening a dialog.
        _conflict.Stop();
        _conflict = StartRoutine(ShowDataConflictMessagebox());
        return;
    case S::GetProfileByFacebookIdCode::USER_PROGRESS_NOT_FOUND:
        Log::Warning("User progress not found. Binding local progress to the account");
        // With no progress behind the account there is nothing to choose, so it is bound to the
        // local player by force.
        return ReplaceFacebookIdWithCurrentUserFacebookId();
    default: Log::Error("Get profile by facebook result: {}", EnumText(answer.ResultCode));
    }
}

engine::Routine GooglePlayLoginIntegration::ShowDataConflictMessagebox() {
    while (!_experienceModule) co_await engine::NextFrame();
    int32_t here = _experienceModule->Exp();
    // The question is skipped only when neither side has experience: 0 and 0 binds at once, 0 and
    // 120 still asks.
    if (facebookProgressExp == 0 && here == 0) co_return ReplaceFacebookIdWithCurrentUserFacebookId();
    // Button A binds the account to the local player by force; button B takes the progress of the
    // player who has it.
    Keldrath::MessageBoxScreen::Show(
        {.Caption = "",
         .Description = _localizationData->Format(GamesServiceText("migrate_progress"),
                                                  {Format("{}", facebookProgressExp), Format("{}", here)}),
         .ButtonALabel = _localizationData->Get("SaveConflictChoseDevice"),
         .ButtonBLabel = _localizationData->Get("SaveConflictChoseCloud"),
         .ButtonAAction = Bound(this, [this] { ReplaceFacebookIdWithCurrentUserFacebookId(); }),
         .ButtonBAction = Bound(this, [this] { UseFacebookProgress(); })});
}

void GooglePlayLoginIntegration::UseFacebookProgress() {
    SocialServerSyncher::TakeCloudProgress(_facebookConnectedPlayerId);
}
