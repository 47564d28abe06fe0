/*
 * Binds an account to the current player in up to three server calls, each started from the answer
 * to the one before. `BindSocial` asks without force; a refusal leads to `ConflictSynch`, which
 * fetches the profile that holds the account; from there `BindSocialForce` takes the account over,
 * or a box lets the player choose. A `Binding` carries the account and the handler through all
 * these steps, so the object itself remembers only the account that was bound in the end. The
 * handler gets no result: the caller learns it from `isSynched`, which is true only once
 * `_authData` is set.
 */
#include "game/social/signin/SocialServerSyncher.h"

#include "base/MessagePack.h"
#include "game/core/ApplicationQuit.h"
#include "game/core/CoroutineUtil.h"
#include "game/kit/framework/MessageBoxScreen.h"
#include "game/social/signin/ServerSynch.h"
#include "sharedlogic/layouts/ProfileRecords.h"
#include "sharedlogic/modules/ExperienceModule.h"

SocialServerSyncher::UserProfileData::UserProfileData(const Bytes& profile) {
    // Unpacked in two layers: the module's state is itself a packed block inside the profile's
    // dictionary. An error in either layer leaves the constructor, and `ConflictSynch` catches it.
    auto userProfile = MessagePack::Read<S::UserProfile>(profile);
    playerId = Guid(userProfile.UserId);
    experience = MessagePack::Read<ExperienceModuleState>(userProfile.ModulesDict.At("ExperienceModule")).Experience;
}

void SocialServerSyncher::Synch(const Ref<SocialAuthData>& authData, CompleteHandler completeHandler) {
    Log::Info("Synch...");
    // The same account by value, so no server call is needed and `_authData` stays as it is.
    if (SocialAuthData::ValueEquals(_authData, authData)) {
        Log::Info("Synch Social Already Success");
    } else if (authData) {
        // Cleared before the first call, so that `isSynched` is false while the binding runs and
        // stays false if it times out or fails.
        _authData = nullptr;
        return BindSocial({authData, std::move(completeHandler)});
    } else {
        Log::Error("authData = null, Desynch...");
        Desynch();
    }
    Complete(completeHandler);
}

void SocialServerSyncher::Desynch() {
    Log::Info("Desynch Social");
    _authData = nullptr;
}

void SocialServerSyncher::BindSocial(const Binding& binding) {
    Log::Info("BindSocial...");
    // Not forced: an account that another player holds is left with him, and the refusal is what
    // starts the conflict's handling.
    ServerSynch::SetSocialId(binding.authData->socialId, false, Bound(this, [this, binding](const auto& result) {
                                 if (result.state == ServerSynch::ResultState::Timeout) {
                                     Log::Info("Bind Social Timeout");
                                     // No box here: the handler finds `isSynched` false, and
                                     // `SocialSigner` then signs out of the service too.
                                     Complete(binding.completeHandler);
                                 } else if (result.responseData->Success) {
                                     Log::Info("Bind Social Success");
                                     CompleteSuccessSynch(binding);
                                 } else {
                                     Log::Info("Bind Social Conflict");
                                     ConflictSynch(binding);
                                 }
                             }));
}

void SocialServerSyncher::ConflictSynch(const Binding& binding) {
    using Code = S::GetProfileByFacebookIdCode;
    ServerSynch::GetProfileBySocialId(
        binding.authData->socialId, Bound(this, [this, binding](const auto& result) {
            if (result.state == ServerSynch::ResultState::Timeout) return Complete(binding.completeHandler);
            Code code = result.responseData->ResultCode;
            // The account has no progress behind it, so nothing is lost by forcing and the player
            // is not asked.
            if (code == Code::USER_PROGRESS_NOT_FOUND) {
                Log::Warning("Binded profile not found. Binding local progress to {}", socialName);
                return BindSocialForce(binding);
            }
            if (code != Code::OK)
                return ShowPopupError(
                    binding,
                    Format("OnGetProfileBySocialIdComplete Error | ResponseCode: | ResultCode: {}", EnumText(code)));
            std::optional<UserProfileData> cloud;
            try {
                cloud.emplace(result.responseData->Profile);
            } catch (const Error& error) { // never take an account from a player whose progress is unknown
                return ShowPopupError(binding, error.what());
            }
            // Only a profile with experience is worth a question. With 0 the local player takes
            // the account without a box; with 250 the player chooses.
            if (cloud->experience != 0) return ShowConflictPopup(binding, *cloud);
            Log::Warning("Binded profile xp = 0. Binding local progress to {}", socialName);
            BindSocialForce(binding);
        }));
}

void SocialServerSyncher::BindSocialForce(const Binding& binding) {
    // Forced, so it takes the account from whoever holds it. Call it only when that profile is
    // absent or empty, or the player has chosen this device.
    ServerSynch::SetSocialId(binding.authData->socialId, true, Bound(this, [this, binding](const auto& result) {
                                 if (result.state == ServerSynch::ResultState::Timeout)
                                     return Complete(binding.completeHandler);
                                 Log::Info("BindForce Social {}", result.responseData->Success ? "Success" : "Error");
                                 if (result.responseData->Success) return CompleteSuccessSynch(binding);
                                 // The server did answer, so `response` is set here. The handler
                                 // waits until the player closes the box.
                                 ShowPopupError(binding, Format("BindSocialForce Error | ResponseCode: {}",
                                                                EnumText(result.response->ResponseCode)));
                             }));
}

void SocialServerSyncher::CompleteSuccessSynch(const Binding& binding) {
    Log::Info("CompleteSuccessSynch | {}", socialName);
    // Must be set before the handler runs, because `SocialSigner` decides by `isSynched` inside
    // it.
    _authData = binding.authData;
    Complete(binding.completeHandler);
}

// ---- dialogs

// As the settings call it.
String SocialServerSyncher::ShownName() const {
    // These are the names that `Socials` gives. Another one, such as the SDK's own
    // "GooglePlaySDK", comes back unchanged.
    if (socialName == "GooglePlay") return _localization->Get("sign_in_games");
    if (socialName == "Facebook") return _localization->Get("sign_in_social");
    return socialName;
}

void SocialServerSyncher::ShowConflictPopup(const Binding& binding, const UserProfileData& cloud) {
    // This device's experience goes last into the text, after the service's name and the cloud's.
    // With 1200 in the cloud and 300 here the arguments are the name, "1200" and "300".
    int32_t here = ContainerHolder::Get().Resolve<ExperienceModule>()->Exp();
    // Button A goes on with the binding and so reaches the handler in the end. Button B drops the
    // binding: the handler is not called, and the signer that waits for it stays in processing
    // until the game quits. That button needs only the player's id, so it does not hold on to this
    // object.
    Keldrath::MessageBoxScreen::Show(
        {.Caption = "",
         .Description = _localization->Format("SocialBindConflictDetected",
                                              {ShownName(), Format("{}", cloud.experience), Format("{}", here)}),
         .ButtonALabel = _localization->Get("SaveConflictChoseDevice"),
         .ButtonBLabel = _localization->Get("SaveConflictChoseCloud"),
         .ButtonAAction = Bound(this, [this, binding] { BindSocialForce(binding); }),
         .ButtonBAction = [player = cloud.playerId] { TakeCloudProgress(player); },
         .OnlyByTap = true});
}

void SocialServerSyncher::TakeCloudProgress(const Guid& playerId) {
    // The switch is made before the box is shown, so the box only announces it and offers no way
    // back. Its one button quits the game, as this run can no longer save.
    ServerSynch::ChangeCurrentPlayerId(playerId);
    auto texts = ContainerHolder::Get().Resolve<ILocalization>();
    Keldrath::MessageBoxScreen::Show({.Caption = texts->Get("progress_transfered_caption"),
                                      .Description = texts->Get("SaveConflictRestartDescription"),
                                      .ButtonALabel = texts->Get("OK"),
                                      .ButtonAAction = &ApplicationQuit::Quit,
                                      .OnlyByTap = true});
}

void SocialServerSyncher::ShowPopupError(const Binding& binding, const String& error) {
    // Put off to the end of the frame, so that the throw does not keep the box below from being
    // shown and the handler from being called.
    DebugUtils::ThrowOnEndOfFrame(error, "SocialServerSyncher");
    Keldrath::MessageBoxScreen::Show({.Caption = _localization->Get("Error"),
                                      .Description = error,
                                      .ButtonALabel = _localization->Get("Close"),
                                      .ButtonAAction = [binding] { Complete(binding.completeHandler); }});
}
