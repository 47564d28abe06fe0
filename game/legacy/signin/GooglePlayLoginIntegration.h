// The earlier sign-in to the platform's games service, in one component: when it starts it signs in, binds the account
// to the player on the game server, and lets the person choose when the account has other progress. The game has
// Socials instead, and no scene carries this one.
#pragma once

#include "engine/core/Behaviour.h"
#include "game/services/gameserver/RequestQueue.h"

class ExperienceModule;
class ILocalization;
class ISharedLogic;
class PlayerIdentity;

namespace engine {
struct SignInResult;
}

class GooglePlayLoginIntegration : public engine::Behaviour {
public:
    static constexpr const char* GoogleLoginEnabledKey = "GoogleLoginEnabledKey"; // in the preferences

    Event<> OnStateChanged; // after a login that succeeded, and after `Logout`

    void Login(bool forced); // after a failure or `Logout`, only a forced one does anything
    void Logout();
    bool LoggedIn() const;

    // Whether the account's name is another than the player's, and the way to take it.
    bool CanResetName() const;
    bool ResetNameFromSocial();

protected:
    void OnStarted() override;

private:
    static bool GoogleLoginEnabled();
    static void SetGoogleLoginEnabled(bool enabled);
    static String FacebookId(); // the account's id, by the server's word for it
    bool CheckLoggedIn() const;

    engine::Routine DelayedLogin();
    void OnAuthenticated(const engine::SignInResult& result);

    void SetFacebookId(bool forced, RequestCallback onReply);
    void OnSetFacebookResponse(const Bytes& reply);
    void OnProfileByFacebookIdReceived(const Bytes& reply);
    engine::Routine ShowDataConflictMessagebox();
    void ReplaceFacebookIdWithCurrentUserFacebookId() { SetFacebookId(true, {}); }
    void UseFacebookProgress();

    Guid _facebookConnectedPlayerId; // who has the account
    int32_t facebookProgressExp = 0; // and that one's experience
    engine::Running _conflict;

    Service<RequestQueue> _requestQueue;
    Service<ILocalization> _localizationData;
    Service<ISharedLogic> _sharedLogic;
    Service<PlayerIdentity> _playerIdentity;
    Service<ExperienceModule> _experienceModule;
};
