// Who the player is: name, avatar, time of the first login, time zone, a secret, and whether adverts are shown. It also
// keeps which battle levels the device has loaded.
#pragma once

#include "sharedlogic/engine/SharedLogicModule.h"
#include "sharedlogic/layouts/EconomyRecords.h"
#include "sharedlogic/tables/EconomyDefs.h"

class LockerModule;
class MoneyModule;
class PremiumModule;
class RandomModule;

class PlayerIdentity : public SharedLogicModule<PlayerIdentityState>, public IDependent {
public:
    // Carries the new name, whether the player or a social network set it. The generated default
    // name is not announced.
    ScheduledAction<String> OnPlayerNameChanged;

    const String& PlayerName() const { return State->PlayerName; }
    // True after the player's first own change of name, even though that one costs nothing.
    bool WasBought() const { return State->wasBought; }
    int32_t LoadedLevels() const { return State->loadedLevels; }
    // A date of zero ticks until SetFirstLoginTime has run.
    DateTime FirstLoginTimestamp() const { return DateTime(State->FirstLoginTimestamp); }
    // NoTimeZone until SetTimeZone has stored a zone.
    int32_t TimeZone() const { return State->TimeZone; }
    const Bytes& Secret() const { return State->Secret; }
    Ref<PlayerAvatarDef> Avatar() const;
    bool NameFromSocialAllowed() const { return !State->IsNameOverridenByPlayer; }
    bool ShouldShowAds() const;
    Ref<PriceDef> GetChangeNamePriceDef() const; // the first change is free
    // The worn avatar comes last.
    List<Ref<PlayerAvatarDef>> GetUnlockedAvatars() const;

    void DisableAds() { State->HideAds = true; }
    void UnlockAvatar(const String& avatarId);
    void SyncAvatarsUnlocks(); // at every login

    // Does nothing when the player cannot pay, so callers learn of success only from the event or
    // the name.
    void SetPlayerName(String name);
    void SetSocialNetworkNameSL(String name);
    void ResetUserSocialName(String name);
    // Throws for a locked avatar; the one already worn is accepted and changes nothing.
    void EquipAvatar(String avatarId);
    void GenerateSecret();
    void SetFirstLoginTime();
    void SetTimeZone(int32_t timezone);
    void SetLoadedLevel(int32_t loaded) { State->loadedLevels = loaded; }

    void OnInjected() override;
    void MakeDefaultState() override;

private:
    // Marks a zone not yet set. Zero could not do so, being a valid offset, and SetTimeZone
    // overwrites this value alone.
    static constexpr int32_t NoTimeZone = -100;

    Service<List<Ref<PlayerAvatarDef>>> _avatarDefs;
    Service<Map<String, Ref<PlayerAvatarDef>>> _avatarDefsDict;
    Service<Map<String, Ref<PriceDef>>> _pricesDefsDict;
    Service<MoneyModule> _moneyModule;
    Service<RandomModule> _randomModule;
    Service<LockerModule> _lockerModule;
    Service<PremiumModule> _premiumModule;
};
