// A player wherever players are listed: name, avatar with rank, title and medals. The template "shared/PlayerRow" holds
// one. It shows the local player, somebody's public profile, or a bare name.
#pragma once

#include "game/kit/players/UiRankView.h"
#include "game/services/texts/ILocalization.h"
#include "sharedlogic/layouts/PlayerProfileRecords.h"

class Definitions;
class ExperienceModule;
class PlayerIdentity;
class PlayerTitlesModule;

// The avatar with the rank's badge.
class UiRankPlayerStatItem : public engine::Behaviour {
public:
    void SetData(const String& avatarId, int32_t rank, bool isPlayer, bool simpleRank);

private:
    Ref<engine::Image> _avatar;      // optional
    Ref<Keldrath::UiRankView> _rank; // optional
    Ref<engine::Sprite> _defoultAvatar;
    Service<SpritesDatabase> _spritesDatabase;
};

class UiPlayerInfoItem : public engine::Behaviour {
public:
    using Achievements = List<Ref<ServerShared::PlayerProfile::Achievement>>;

    void SetData(bool simpleRank); // the local player, without medals
    void SetData(const Ref<ServerShared::PlayerProfile::ProfileDTO>& profile, bool isPlayer, bool simpleRank);
    void SetData(const String& name, int32_t rank, bool isPlayer, bool simpleRank);
    void SetData(const String& name, const String& avatarId, int32_t level, const String& titleId,
                 const Achievements& achievements, bool isPlayer, bool simpleRank);
    void SetPlayerName(const String& name);
    void SetColorAndFont(bool isPlayer, Colour colour);
    static void SetTextFontAndColor(const Ref<engine::Text>& label, bool isPlayer,
                                    Colour colour); // a missing one is fine

protected:
    void OnCreated() override;

private:
    void DrawMedals(const Achievements& achievements);
    void DrawTitle();

    Ref<UiRankPlayerStatItem> _rank;
    Ref<engine::Text> _namePlayer, _playerTitle;
    Ref<engine::Text> _namePlayerAsian, _playerClan; // optional: our fonts show every script, and there are no clans
    List<Ref<engine::Image>> _medals;
    String _titleId = "";
    bool isPlayerProfile = false; // it follows renames

    Service<ILocalization> _localization;
    Service<Definitions> _definitions;
    Service<SpritesDatabase> _spritesDatabase;
    Service<PlayerIdentity> _playerIdentityModule;
    Service<ExperienceModule> _experienceModule;
    Service<PlayerTitlesModule> _playerTitlesModule;
};
