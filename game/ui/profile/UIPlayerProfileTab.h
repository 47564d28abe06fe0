// A player's public profile as the game server has it. The own one can be edited from here; another's tells how its
// title and medals are won. It asks again whenever it is shown and whenever a picker has closed.
#pragma once

#include "engine/ui/canvas/CanvasGroup.h"
#include "game/kit/players/UiRankView.h"
#include "game/social/profiles/ZirazadudiRiviveDiduridIrided.h"
#include "game/ui/profile/ProfileWidgets.h"
#include "game/ui/profile/UIElementMedal.h"

class LockerModule;
class RequestQueue;

class UIPlayerProfileTab : public engine::Behaviour {
public:
    void RequestPlayerProfile(const Guid& playerId); // the one to show from now on
    void RequestPlayerProfileInfo(const Guid& playerId);

protected:
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override { _isShowing = false; }

private:
    using Profile = DerozuvuzuVudoviDazirev;

    void RequestAgain();
    void SetLoading(bool loading);
    void DrawPlayerProfile(bool success, const Ref<Profile>& profile);
    void DrawName(const Profile& profile, bool isPlayer);
    void SetExp();
    void SetAvatar(const Profile& profile);
    void DrawMedals(const Profile& profile, bool isPlayer);
    void SetFavorites(const Profile& profile);
    void UpdateProfile(const String& lockerId);
    void OnScreenEvent(const Ref<engine::Object>& screen, ScreenEvent event);
    void OnPlayerTitleClicked();
    void OnEditAvatarClicked();
    void OnPlayerEditClicked();

    // Set in the template.
    Colour _colorPremium{0.976f, 0.753f, 0.384f, 1}, _defaultColor;
    Ref<engine::CanvasGroup> _profileCanvasGroup, _premiumStatusCanvasGroup;
    Ref<engine::Object> _spinner, _avatarEditImage;
    Ref<engine::Text> _playerNameText, _playerTitleText, _expText, _ctpBattlesWon, _tdmBattlesWon;
    Ref<engine::Button> _buttonPlayerTitle, _buttonEditAvatar, _buttonEditPlayerName;
    Ref<engine::Image> _expProgressBarImg, _playerAvatarImg;
    Ref<Keldrath::UiRankView> _uiRankView;
    List<Ref<UIElementMedal>> _medalSlots;
    Ref<UIElementFavBoat> _uiElementFavBoat;
    Ref<UIElementFactionFlag> _uiElementFavFactionFlag;
    Ref<UIElementLeague> _uiElementCurrentLeague, _uiElementMaxLeague;

    Service<Gui> _gui;
    Service<ZirazadudiRiviveDiduridIrided> _playerProfileClient;
    Service<RequestQueue> _requestQueue;
    Service<ExperienceModule> _experienceModule;
    Service<ILocalization> _localization;
    Service<Definitions> _definitions;
    Service<SpritesDatabase> _spritesDatabase;
    Service<RuzivevedoModule> _ruzivevedoModule;
    Service<LockerUtils> _lockerUtils;
    Service<LockerModule> _lockerModule;

    std::optional<Guid> _currentPlayerGuid;
    Ref<Profile> _currentProfile;
    bool _isShowing = false;
};
