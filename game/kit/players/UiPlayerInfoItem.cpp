/*
 * Fills a player's row from the local player's modules, a public profile or a bare name. The first
 * two go through the longest SetData, which draws name, avatar, rank, title and medals; the bare
 * name has a shorter path of its own. The row remembers its title id and whether it shows the
 * local player, because later events for a new language or name redraw only those parts.
 */
#include "game/kit/players/UiPlayerInfoItem.h"

#include "game/core/CoroutineUtil.h"
#include "sharedlogic/modules/ExperienceModule.h"
#include "sharedlogic/modules/PlayerIdentity.h"
#include "sharedlogic/modules/PlayerTitlesModule.h"
#include "sharedlogic/tables/Definitions.h"

COMPONENT(UiRankPlayerStatItem, FIELD(_avatar), FIELD(_rank), FIELD(_defoultAvatar))
COMPONENT(UiPlayerInfoItem, FIELD(_rank), FIELD(_namePlayer), FIELD(_namePlayerAsian), FIELD(_playerTitle),
          FIELD(_playerClan), FIELD(_medals))

void UiRankPlayerStatItem::SetData(const String& avatarId, int32_t rank, bool isPlayer, bool simpleRank) {
    // An empty or null id shows the default picture without asking the database.
    if (_avatar) _avatar->SetSprite(avatarId.IsNullOrEmpty() ? _defoultAvatar : _spritesDatabase->GetSprite(avatarId));
    // Rank 0 leaves the badge as it is; the rows below pass at least 1.
    if (_rank && rank != 0) _rank->SetRank(rank, isPlayer, simpleRank);
}

void UiPlayerInfoItem::OnCreated() {
    _playerIdentityModule->OnPlayerNameChanged.Subscribe(this, [this](String name) {
        // Rows showing somebody else must keep their name when the local player is renamed.
        if (isPlayerProfile) SetPlayerName(name);
    });
    _localization->OnChangeLocale.Subscribe(this, &UiPlayerInfoItem::DrawTitle);
}

void UiPlayerInfoItem::SetData(bool simpleRank) {
    auto avatar = _playerIdentityModule->Avatar();
    auto title = _playerTitlesModule->Title();
    SetData(_playerIdentityModule->PlayerName(), avatar ? avatar->Id : String(), _experienceModule->Level(),
            title ? title->Id : String(), {}, true, simpleRank);
}

void UiPlayerInfoItem::SetData(const Ref<ServerShared::PlayerProfile::ProfileDTO>& profile, bool isPlayer,
                               bool simpleRank) {
    if (!profile) return Log::Error("ERROR! UiPlayerInfoPanel : SetData - profile is null!");
    SetData(profile->Nick, profile->Avatar, profile->Level, profile->Title ? profile->Title->DefId : String(),
            profile->Achievements, isPlayer, simpleRank);
}

void UiPlayerInfoItem::SetData(const String& name, int32_t rank, bool isPlayer, bool simpleRank) {
    SetPlayerName(name);
    // The null id leads to the default avatar, and a rank of 0 or less is shown as 1.
    _rank->SetData(nullptr, std::max(1, rank), isPlayer, simpleRank);
    isPlayerProfile = isPlayer;
    // Without an id, a later change of language does not bring back the title of the player shown
    // before.
    _titleId = "";
    _playerTitle->SetText("");
    DrawMedals({});
}

void UiPlayerInfoItem::SetData(const String& name, const String& avatarId, int32_t level, const String& titleId,
                               const Achievements& achievements, bool isPlayer, bool simpleRank) {
    if (!_playerTitle) return;
    SetPlayerName(name);
    _rank->SetData(avatarId, std::max(1, level), isPlayer, simpleRank);
    isPlayerProfile = isPlayer;
    _titleId = titleId;
    // DrawTitle leaves the old text standing when there is no title, so the label itself is
    // hidden.
    _playerTitle->Owner().SetActive(!titleId.IsNullOrEmpty());
    DrawTitle();
    // A null list is replaced by an empty one, which hides every medal.
    DrawMedals(achievements ? achievements : Achievements());
}

void UiPlayerInfoItem::DrawTitle() {
    if (!_titleId.IsNullOrEmpty()) _playerTitle->SetText(_localization->Get(_titleId));
}

void UiPlayerInfoItem::DrawMedals(const Achievements& achievements) {
    for (int slot = 0; slot < _medals.Count(); slot++) {
        // Images are matched by slot number, not by order in the list: a single medal with SlotId
        // 1 leaves image 0 hidden and fills image 1.
        auto worn = achievements.Find([slot](const auto& one) { return one && one->SlotId == slot; });
        Ref<AchievementDef> def =
            worn && !worn->DefId.IsNull() ? _definitions->AchievementDefDict.GetOr(worn->DefId, nullptr) : nullptr;
        // Hides both an empty slot and one whose medal has no definition; the latter is also
        // reported below at the end of the frame, so the remaining slots are still drawn.
        _medals[slot]->Owner().SetActive(!!def);
        if (def)
            _medals[slot]->SetSprite(_spritesDatabase->GetSprite(def->Sprite.Replace("medal_", "tape_")));
        else if (worn)
            DebugUtils::ThrowOnEndOfFrame("Definitions.AchievementDefDict doesn't contain key DefId: " + worn->DefId,
                                          "");
    }
}

void UiPlayerInfoItem::SetPlayerName(const String& name) {
    _namePlayer->SetText(name.IsNull() ? String("") : name);
    // Copies the text from the first label, where a null name has already become an empty one.
    if (_namePlayerAsian) _namePlayerAsian->SetText(_namePlayer->GetText());
}

void UiPlayerInfoItem::SetColorAndFont(bool isPlayer, Colour colour) {
    SetTextFontAndColor(_namePlayer, isPlayer, colour);
    SetTextFontAndColor(_namePlayerAsian, isPlayer, colour);
}

void UiPlayerInfoItem::SetTextFontAndColor(const Ref<engine::Text>& label, bool isPlayer, Colour colour) {
    if (!label) return;
    label->SetBold(isPlayer);
    label->SetColour(colour);
}
