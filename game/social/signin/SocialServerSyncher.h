// Binds a signed-in account to the player on the game server. When the account belongs to another player with some
// experience, the person chooses: this device's progress takes the account over, or the game ends and starts as the
// other.
#pragma once

#include "base/Container.h"
#include "base/Guid.h"
#include "game/social/signin/ISocialSdk.h"

class ILocalization;

class SocialServerSyncher : public Referable {
public:
    // Of the player who has the account.
    struct UserProfileData {
        explicit UserProfileData(const Bytes& profile);
        Guid playerId;
        int32_t experience = 0;
    };

    explicit SocialServerSyncher(const String& name) : socialName(name) {}

    const String socialName;

    void Init() { _isInited = true; }
    bool isInited() const { return _isInited; }
    bool isSynched() const { return !!_authData; }

    // Calls back once, unless the cloud's progress is chosen.
    void Synch(const Ref<SocialAuthData>& authData, CompleteHandler completeHandler);
    void Desynch(); // the server keeps the binding

    static void TakeCloudProgress(const Guid& playerId); // and asks the player to restart the game

private:
    struct Binding {
        Ref<SocialAuthData> authData;
        CompleteHandler completeHandler;
    };

    void BindSocial(const Binding& binding);
    void ConflictSynch(const Binding& binding);
    void BindSocialForce(const Binding& binding);
    void CompleteSuccessSynch(const Binding& binding);
    String ShownName() const;
    void ShowConflictPopup(const Binding& binding, const UserProfileData& cloud);
    void ShowPopupError(const Binding& binding, const String& error);

    Service<ILocalization> _localization;
    Ref<SocialAuthData> _authData; // the bound account
    bool _isInited = false;
};
