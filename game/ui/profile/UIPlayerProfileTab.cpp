/*
 * Requests a player's public profile and draws it, for the local player with edit buttons and for
 * others without. The request path runs from RequestPlayerProfile or OnEnabled through
 * RequestAgain to the client, and its reply ends in DrawPlayerProfile. Events take the same path:
 * a medal unlocked or another screen closed asks for the profile anew. The current player's id
 * ties it together, as it decides which replies count and whether the profile is the player's own.
 */
#include "game/ui/profile/UIPlayerProfileTab.h"

#include "game/services/Config.h"
#include "game/services/gameserver/RequestQueue.h"
#include "game/services/gameserver/SharedTime.h"
#include "game/services/texts/Grouped.h"
#include "game/ui/profile/UIChangeNamePopupScreen.h"
#include "game/ui/profile/UIChooseAvatarPopupScreen.h"
#include "game/ui/rewards/UiSmallNotification.h"
#include "sharedlogic/engine/PublicProfile.h"
#include "sharedlogic/engine/SharedLogicCore.h"
#include "sharedlogic/modules/ExperienceModule.h"
#include "sharedlogic/modules/LockerModule.h"
#include "sharedlogic/modules/RuzivevedoModule.h"

using namespace engine;

COMPONENT(UIPlayerProfileTab, FIELD(_colorPremium), FIELD(_defaultColor), FIELD(_profileCanvasGroup),
          FIELD(_premiumStatusCanvasGroup), FIELD(_spinner), FIELD(_avatarEditImage), FIELD(_playerNameText),
          FIELD(_playerTitleText), FIELD(_expText), FIELD(_ctpBattlesWon), FIELD(_tdmBattlesWon),
          FIELD(_buttonPlayerTitle), FIELD(_buttonEditAvatar), FIELD(_buttonEditPlayerName), FIELD(_expProgressBarImg),
          FIELD(_playerAvatarImg), FIELD(_uiRankView), FIELD(_medalSlots), FIELD(_uiElementFavBoat),
          FIELD(_uiElementFavFactionFlag), FIELD(_uiElementCurrentLeague), FIELD(_uiElementMaxLeague))

void UIPlayerProfileTab::OnCreated() {
    _buttonEditPlayerName->OnClick.Subscribe(this, &UIPlayerProfileTab::OnPlayerEditClicked);
    _buttonEditAvatar->OnClick.Subscribe(this, &UIPlayerProfileTab::OnEditAvatarClicked);
    _buttonPlayerTitle->OnClick.Subscribe(this, &UIPlayerProfileTab::OnPlayerTitleClicked);
    // Experience is local data, so a change redraws just the numbers and the bar, with no new
    // request.
    _experienceModule->OnExperienceChanged.Subscribe(this, [this] { SetExp(); });
    _lockerModule->OnLockerUnlocked.Subscribe(this, [this](String lockerId) { UpdateProfile(lockerId); });
    _gui->OnScreenEvent.Subscribe(this, &UIPlayerProfileTab::OnScreenEvent);
}

// Asks afresh on each showing, behind the spinner. If no player has been set yet, the request
// waits for RequestPlayerProfile.
void UIPlayerProfileTab::OnEnabled() {
    _isShowing = true;
    SetLoading(true);
    RequestAgain();
}

// ---- asking

void UIPlayerProfileTab::RequestPlayerProfile(const Guid& playerId) {
    // The exchange stores the new id and returns the old one for the comparison. The old drawing
    // is hidden only for a different player; asking for the same one refreshes it in place.
    if (std::exchange(_currentPlayerGuid, playerId) != playerId) SetLoading(true);
    RequestAgain();
}

void UIPlayerProfileTab::RequestAgain() {
    if (_currentPlayerGuid) RequestPlayerProfileInfo(*_currentPlayerGuid);
}

void UIPlayerProfileTab::RequestPlayerProfileInfo(const Guid& playerId) {
    if (Service<Config>()->UseLocalState) { // no server would answer, and there is nobody else to look at
        auto own = PublicProfileOf(*Service<SharedLogicCore>(), Service<SharedTime>()->Now());
        return DrawPlayerProfile(true, New<Profile>(*own));
    }
    _playerProfileClient->Get(playerId, Bound(this, [this, playerId](bool success, const Ref<Profile>& profile) {
                                  // A reply counts only while its player is still the current one.
                                  // If A is asked for and then B, a late reply for A is dropped
                                  // instead of being drawn over B.
                                  if (playerId == _currentPlayerGuid) DrawPlayerProfile(success, profile);
                              }));
}

void UIPlayerProfileTab::UpdateProfile(const String& lockerId) {
    // Of all locks only those with "medal" in their id lead to a new request.
    if (lockerId.Contains("medal")) RequestAgain();
}

// Closing an editing dialog brings its new name, title, avatar or medal into view. The closing of
// the screen that holds this very tab is left out, as its drawing is going away.
void UIPlayerProfileTab::OnScreenEvent(const Ref<Object>& screen, ScreenEvent event) {
    if (event == ScreenEvent::Close && _isShowing && screen->Find<UIPlayerProfileTab>(Down).TryGet() != this)
        RequestAgain();
}

// ---- drawing

void UIPlayerProfileTab::SetLoading(bool loading) {
    // The content is made transparent and deaf to taps rather than deactivated, so it can be
    // filled while hidden.
    _profileCanvasGroup->SetAlpha(loading ? 0 : 1);
    _profileCanvasGroup->SetInteractable(!loading);
    _spinner->SetActive(loading);
}

void UIPlayerProfileTab::DrawPlayerProfile(bool success, const Ref<Profile>& profile) {
    if (!success || !profile) return;
    // Kept even while the tab is hidden; OnPlayerTitleClicked reads the title from it.
    _currentProfile = profile;
    if (!_isShowing) return;
    // Ownership is judged by id, and everything that follows takes its edit buttons from this one
    // answer.
    bool isPlayer = _currentPlayerGuid == _requestQueue->PlayerId();
    SetLoading(false);
    DrawName(*profile, isPlayer);
    // Ranks start at 1, so a profile with level 0 is shown as rank 1.
    _uiRankView->SetRank(std::max(1, profile->Level), isPlayer, true);
    SetExp();
    _avatarEditImage->SetActive(isPlayer);
    _buttonEditAvatar->SetEnabled(isPlayer);
    SetAvatar(*profile);
    DrawMedals(*profile, isPlayer);
    _ctpBattlesWon->SetText(Grouped(profile->CtpBattlesWon()));
    _tdmBattlesWon->SetText(Grouped(profile->TdmBattlesWon()));
    _uiElementCurrentLeague->SetLeague(static_cast<int32_t>(profile->League()),
                                       _localization->Get("ui_profile_curLeague"),
                                       static_cast<int32_t>(profile->LeagueScore()));
    _uiElementMaxLeague->SetLeague(static_cast<int32_t>(profile->MaxLeague()),
                                   _localization->Get("ui_profile_maxLeague"),
                                   static_cast<int32_t>(profile->BestLeagueScore()));
    SetFavorites(*profile);
}

// The edit button appears only in the own profile, where the title is changed through the name
// dialog. The title itself reacts to a tap only in another's profile, where it explains how it is
// won.
void UIPlayerProfileTab::DrawName(const Profile& profile, bool isPlayer) {
    bool isPremium = profile.Premium() > 0;
    _buttonEditPlayerName->Owner().SetActive(isPlayer);
    _playerNameText->SetText("" + profile.Nick);
    _playerNameText->SetColour(isPremium ? _colorPremium : _defaultColor);
    _premiumStatusCanvasGroup->SetAlpha(isPremium ? 1 : 0);
    _buttonPlayerTitle->SetEnabled(!isPlayer);
    _playerTitleText->SetEnabled(!!profile.Title);
    if (profile.Title) _playerTitleText->SetText(_localization->Get(profile.Title->DefId));
}

// A public profile has no experience: this is always the local player's, and only the own profile shows it.
void UIPlayerProfileTab::SetExp() {
    _expText->SetText(Format("{}/{}", Grouped(_experienceModule->Exp()), Grouped(_experienceModule->NextLevelExp())));
    _expProgressBarImg->SetFill(_experienceModule->LevelUpProgress());
}

// An avatar missing from the definitions gives way to the picture of the player's country. With
// neither, the image stays as it is.
void UIPlayerProfileTab::SetAvatar(const Profile& profile) {
    bool isKnown = !profile.Avatar.IsNullOrEmpty() && _definitions->PlayerAvatarDefDict.Has(profile.Avatar);
    const String& picture = isKnown ? profile.Avatar : profile.Country;
    if (!picture.IsNullOrEmpty()) _playerAvatarImg->SetSprite(_spritesDatabase->GetSprite(picture));
}

// Medals are matched by their SlotId and not by their place in the list: one with SlotId 2 goes to
// the third view even if it comes first. Slots without a match are set up as empty, which also
// clears a medal left from the profile drawn before.
void UIPlayerProfileTab::DrawMedals(const Profile& profile, bool isPlayer) {
    for (int slot = 0; slot < _medalSlots.Count(); slot++) {
        auto isInSlot = [slot](const auto& medal) { return medal && medal->SlotId == slot; };
        if (profile.Achievements && profile.Achievements.Any(isInSlot))
            _medalSlots[slot]->SetupMedal(slot, profile.Achievements.Find(isInSlot), isPlayer);
        else
            _medalSlots[slot]->SetupEmpty(slot, isPlayer);
    }
}

// A profile with no favourite yet falls back to the first default submarine, for both the boat and
// the side. A boat id that is given but unknown is logged, and the card is not touched.
void UIPlayerProfileTab::SetFavorites(const Profile& profile) {
    Ref<S::SubmarineDef> first = _ruzivevedoModule->GetFirstDefaultSubmarine();
    String boat = profile.MostPlayedBoatClass(), faction = profile.MostPlayedFaction();
    if (Ref<S::SubmarineDef> def = boat.IsNull() ? first : _definitions->SubmarineDefDict.GetOr(boat, nullptr))
        _uiElementFavBoat->Initialize(def);
    else
        Log::Error("A profile's favourite boat \"{}\" is unknown", boat);
    // The enum's text takes the same way as a faction from the profile, since SetupFaction ignores
    // case.
    _uiElementFavFactionFlag->SetupFaction(faction.IsNull() ? String(EnumText(first->Faction)) : faction);
}

// ---- buttons

void UIPlayerProfileTab::OnPlayerTitleClicked() {
    if (!_currentProfile || !_currentProfile->Title) return;
    Ref<S::PlayerTitleDef> title = _definitions->PlayerTitleDefDict.GetOr(_currentProfile->Title->DefId, nullptr);
    // A title without a definition, or a lock with nothing to say, yields an empty text, and then
    // no notification opens.
    String description = title ? _lockerUtils->GetLockDescription(title->LockerTagId) : String();
    if (description.IsNullOrEmpty()) return;
    UiSmallNotification::Open(UiTransform::Of(*_playerTitleText), {}, description,
                              _spritesDatabase->GetSprite("ui_profile_tab_statistics"));
}

// The dialog is shown first and filled afterwards, the order its UpdateView expects. The result
// comes back through OnScreenEvent when it closes.
void UIPlayerProfileTab::OnEditAvatarClicked() {
    _gui->Show<UIChooseAvatarPopupScreen>(GuiScreenType::Dialog)->UpdateView();
}
void UIPlayerProfileTab::OnPlayerEditClicked() {
    _gui->Show<UIChangeNamePopupScreen>(GuiScreenType::Dialog)->UpdateView();
}
