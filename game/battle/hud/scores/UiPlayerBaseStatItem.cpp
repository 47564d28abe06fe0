/*
 * Fills a table row from a participant's scores. Init may be called repeatedly: player and boat
 * are set up once their data has arrived, while counters and text colour follow each call.
 * ShowPlayer first shows what the scores contain, then asks for the profile, and SetData puts that
 * in its place when it comes.
 */
#include "game/battle/hud/scores/UiPlayerBaseStatItem.h"

#include "base/Log.h"
#include "engine/ui/widgets/Image.h"
#include "engine/ui/widgets/Text.h"
#include "game/kit/framework/UiSubmarineItemView.h"
#include "game/kit/players/UiPlayerInfoItem.h"
#include "game/social/profiles/DerozuvuzuVudoviDazirev.h"
#include "game/social/profiles/ZirazadudiRiviveDiduridIrided.h"
#include "sharedlogic/engine/ISharedLogic.h"
#include "sharedlogic/tables/Definitions.h"

COMPONENT(UiPlayerBaseStatItem, FIELD(_playerInfo), FIELD(_subView), FIELD(_killsText), FIELD(_assistsText),
          FIELD(_deathsText), FIELD(_panelBkg), FIELD(_rankBkg), FIELD(_activAlpha), FIELD(_inactivAlpha),
          FIELD(_playerAlpha), FIELD(PlayerShadow))

static void ShowCounter(const Ref<engine::Text>& label, int& shown, int count) {
    // The shown values start at -1, so a first count of 0 is written; after that the text is set
    // only on a change.
    if (label && std::exchange(shown, count) != count) label->SetText(Format("{}", count));
}

void UiPlayerBaseStatItem::Init(const S::PlayerScores& stat, S::RoundType) {
    // A rank of 0 counts as not yet known, and the next Init tries again.
    if (!_initialized && stat.rank > 0) ShowPlayer(stat);
    if (!_subInitialized) {
        // A level of 0 keeps the level badge hidden and lets a later call set the boat again.
        _subInitialized = stat.submarineLevel > 0;
        if (auto design = definitions->SubmarineDefDict.GetOr(stat.submarineId, nullptr))
            _subView->SetData(*design, stat.submarineLevel);
        if (Ref<engine::Object> badge = _subView->Owner().ChildNamed("Level")) badge->SetActive(_subInitialized);
    }
    ShowCounter(_killsText, _counters[0], stat.kills);
    ShowCounter(_assistsText, _counters[1], stat.assists);
    ShowCounter(_deathsText, _counters[2], stat.deaths);
    SetLeftPlayer(stat.leftGame, stat.isLocalPlayer);
}

// What is known at once stands in the row until the profile has come, and stays if it never does.
void UiPlayerBaseStatItem::ShowPlayer(const S::PlayerScores& stat) {
    id = stat.id;
    if (stat.isLocalPlayer) {
        _playerInfo->SetData(true);
        SetPlayerView(true);
    } else {
        _playerInfo->SetData(stat.name, stat.rank, true, false);
    }
    // Only the local player has a second source for the id. Others without one keep the name and
    // rank from the scores, and no profile is requested.
    Guid player = stat.playerId.IsEmpty() && stat.isLocalPlayer ? _sharedLogic->PlayerId() : stat.playerId;
    if (!player.IsEmpty())
        _playerProfileClient->Get(
            player, Bound(this, [this](bool success, const auto& profile) { SetData(success, profile); }));
    SetBkgColor(stat.isLocalPlayer, stat.isLocalPlayer);
    // Set without waiting for the profile, so a failed request neither repeats nor keeps the score
    // table from counting this row as known.
    _initialized = true;
}

void UiPlayerBaseStatItem::SetData(bool success, const Ref<DerozuvuzuVudoviDazirev>& profile) {
    if (!_playerInfo) return Log::Warning("WARNING! UiPlayerBaseStatItem : SetData - _playerInfo is null.");
    if (!success || !profile) return Log::Warning("WARNING! UiPlayerBaseStatItem : SetData - UNSUCCESS.");
    _playerInfo->SetData(profile, true, false);
}

void UiPlayerBaseStatItem::SetBkgColor(bool light, bool isPlayer) {
    // The player's own alpha goes before light: with the default values the local row gets 0.56
    // and, as called from ShowPlayer, the others 0.05.
    for (const auto& background : {_panelBkg, _rankBkg})
        if (background) background->SetAlpha(isPlayer ? _playerAlpha : light ? _activAlpha : _inactivAlpha);
}

void UiPlayerBaseStatItem::SetPlayerView(bool IsPlayer) {
    SetInk(IsPlayer, Colour());
    _subView->SetColorAndFont(false, Colour());
}

void UiPlayerBaseStatItem::SetLeftPlayer(bool IsLeft, bool IsPlayer) {
    // Grey marks those who left, but never the local player. Init comes here on each call, so the
    // colour follows the current state.
    SetInk(IsPlayer, IsPlayer || !IsLeft ? Colour() : Colour(0.5f, 0.5f, 0.5f));
}

void UiPlayerBaseStatItem::SetInk(bool isPlayer, Colour colour) {
    for (const auto& counter : {_killsText, _assistsText, _deathsText})
        UiPlayerInfoItem::SetTextFontAndColor(counter, isPlayer, colour);
    _playerInfo->SetColorAndFont(isPlayer, colour);
}

void UiPlayerBaseStatItem::SetColorImage(const Ref<engine::Image>& image, Colour color) {
    if (image) image->SetColour(color);
}
