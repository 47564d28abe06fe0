/*
 * Creates the player's identity and applies changes to it: name, avatar, secret, first login and
 * time zone. Names come from the player or from a social network, and IsNameOverridenByPlayer
 * decides whether the latter may still replace the former. Avatars are unlocked by locker events
 * or, when they have no locker tag, by SyncAvatarsUnlocks. The worn avatar is kept in
 * State->Avatar and the others in State->UnlockedAvatars, and EquipAvatar swaps between the two.
 */
#include "sharedlogic/modules/PlayerIdentity.h"

#include "sharedlogic/engine/ModuleType.h"
#include "sharedlogic/modules/LockerModule.h"
#include "sharedlogic/modules/MoneyModule.h"
#include "sharedlogic/modules/PremiumModule.h"
#include "sharedlogic/modules/RandomModule.h"

MODULE(PlayerIdentity)
BIND_COMMAND(PlayerIdentity, SetPlayerName)
BIND_COMMAND(PlayerIdentity, SetSocialNetworkNameSL)
BIND_COMMAND(PlayerIdentity, ResetUserSocialName)
BIND_COMMAND(PlayerIdentity, EquipAvatar)
BIND_COMMAND(PlayerIdentity, GenerateSecret)
BIND_COMMAND(PlayerIdentity, SetFirstLoginTime)
BIND_COMMAND(PlayerIdentity, SetTimeZone)
BIND_COMMAND(PlayerIdentity, SetLoadedLevel)

void PlayerIdentity::OnInjected() {
    _lockerModule->OnLockerUnlockedInternal.Subscribe(this, [this](String group) {
        // One locker group may unlock several avatars, so the loop goes through the whole table.
        for (const Ref<PlayerAvatarDef>& avatar : *_avatarDefs)
            if (avatar->LockerTagId == group) UnlockAvatar(avatar->Id);
    });
}

void PlayerIdentity::MakeDefaultState() {
    State = New<PlayerIdentityState>();
    // Adding 1000 keeps the number in the default name at four digits.
    State->PlayerName = Format("Player{}", _randomModule->RandomInt(8999) + 1000);
    State->TimeZone = NoTimeZone;
    SyncAvatarsUnlocks();
    GenerateSecret();
}

// Null when no avatar is worn, and also when the stored id is not in the table.
Ref<PlayerAvatarDef> PlayerIdentity::Avatar() const {
    return State->Avatar.IsNull() ? nullptr : _avatarDefsDict->GetOr(State->Avatar, nullptr);
}

bool PlayerIdentity::ShouldShowAds() const {
    return !State->HideAds && !_premiumModule->IsPremiumActive(CommandTimestamp());
}

Ref<PriceDef> PlayerIdentity::GetChangeNamePriceDef() const {
    if (State->wasBought) return _pricesDefsDict->At("change_nameAgain");
    return New<PriceDef>({.CurrencyType = MoneyType::MoneyTypeReal});
}

List<Ref<PlayerAvatarDef>> PlayerIdentity::GetUnlockedAvatars() const {
    List<Ref<PlayerAvatarDef>> avatars;
    if (State->UnlockedAvatars.IsNull()) return avatars;
    for (const Ref<PlayerAvatarDef>& avatar : *_avatarDefs)
        if (State->UnlockedAvatars.Contains(avatar->Id)) avatars.Add(avatar);
    // The worn avatar is not in the unlocked list, so it has to be added separately and comes
    // last.
    if (Ref<PlayerAvatarDef> current = Avatar()) avatars.Add(current);
    return avatars;
}

void PlayerIdentity::UnlockAvatar(const String& avatarId) {
    if (State->UnlockedAvatars.IsNull())
        State->UnlockedAvatars = {avatarId};
    else if (!State->UnlockedAvatars.Contains(avatarId) && State->Avatar != avatarId)
        State->UnlockedAvatars.Add(avatarId);
}

void PlayerIdentity::SyncAvatarsUnlocks() {
    for (const Ref<PlayerAvatarDef>& avatar : *_avatarDefs) {
        if (!avatar->LockerTagId.IsNullOrEmpty()) continue;
        // Unlocking must come first, because EquipAvatar throws for an avatar that is not in the
        // list. A default is put on only while none is worn.
        UnlockAvatar(avatar->Id);
        if (State->Avatar.IsNull() && avatar->IsDefault) EquipAvatar(avatar->Id);
    }
}

void PlayerIdentity::EquipAvatar(String avatarId) {
    if (State->Avatar == avatarId) return;
    _avatarDefsDict->At(avatarId);
    int place = State->UnlockedAvatars.IndexOf(avatarId);
    if (place < 0) throw Error(fmt::format("The avatar {} is locked", avatarId));
    // The old avatar goes to the end, so the place found above stays valid. Wearing red with blue
    // and green in the list, equipping green finds place 1, the list grows to blue, green, red,
    // and removing place 1 leaves blue, red.
    if (!State->Avatar.IsNull()) State->UnlockedAvatars.Add(State->Avatar);
    State->Avatar = avatarId;
    State->UnlockedAvatars.RemoveAt(place);
}

void PlayerIdentity::SetPlayerName(String name) {
    if (name == State->PlayerName) return;
    // The first change skips payment but sets wasBought, so each later one costs money. Without
    // enough money the command ends quietly and the old name stays.
    if (State->wasBought) {
        Ref<PriceDef> price = GetChangeNamePriceDef();
        if (!_moneyModule->EnoughMoney(price)) return;
        _moneyModule->Spend(price);
    }
    State->wasBought = true;
    State->PlayerName = name;
    State->IsNameOverridenByPlayer = true;
    OnPlayerNameChanged.Schedule(name);
}

// Leaves wasBought alone, so a name from a social network does not use up the free change.
void PlayerIdentity::SetSocialNetworkNameSL(String name) {
    if (State->IsNameOverridenByPlayer) return;
    State->PlayerName = name;
    OnPlayerNameChanged.Schedule(name);
}

void PlayerIdentity::ResetUserSocialName(String name) {
    // The flag must be cleared first, or the call below would return without setting the name.
    State->IsNameOverridenByPlayer = false;
    SetSocialNetworkNameSL(name);
}

void PlayerIdentity::GenerateSecret() {
    // An existing secret is kept, so repeating the command changes nothing.
    if (!State->Secret.IsNull()) return;
    Bytes secret;
    secret.Resize(16);
    _randomModule->RandomBytes(secret);
    State->Secret = secret;
}

void PlayerIdentity::SetFirstLoginTime() {
    // Zero ticks mean that no login is recorded yet; later calls leave the first time in place.
    if (State->FirstLoginTimestamp == 0) State->FirstLoginTimestamp = CommandTimestamp().Ticks();
}

void PlayerIdentity::SetTimeZone(int32_t timezone) {
    if (State->TimeZone == NoTimeZone) State->TimeZone = timezone;
}
