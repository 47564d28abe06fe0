/*
 * Fills one row from plain values and an optional profile, and can be filled again, since each
 * call sets the colours, the league title and the click action anew. The button is wired once, at
 * creation, and reaches the action through a stored callback.
 */
#include "game/ui/leagues/UiLeaderboardItem.h"

#include "game/services/texts/Grouped.h"
#include <spdlog/spdlog.h>

COMPONENT(UiLeaderboardItem, FIELD(_rank), FIELD(_score), FIELD(_name), FIELD(_nameLeague), FIELD(_selectedImage),
          FIELD(_bkgImage), FIELD(_button), FIELD(_colorBkg1), FIELD(_colorBkg2), FIELD(_colorBkgSelect),
          FIELD(_colorSelect))

void UiLeaderboardItem::OnCreated() {
    // Looks up _callback at the time of the click, so a refilled row acts for its new player.
    // SetData must come before a click, as calling an empty std::function throws.
    _button->OnClick.Subscribe(this, [this] { _callback(); });
}

void UiLeaderboardItem::SetData(std::function<void()> onClick, int32_t rank, const String& name, int64_t score,
                                bool highlight, bool isGlobalTop, int32_t leagueLevel,
                                const Ref<ServerShared::PlayerProfile::ProfileDTO>& profile) {
    spdlog::debug("SetItem {} | {} | {} Profile: {}", rank, name, score, profile ? profile->Nick : String());
    _callback = std::move(onClick);
    _rank->SetText(Format("{}", rank));
    _score->SetText(Grouped(score));

    Colour text = highlight ? _colorSelect : Colour{1, 1, 1, 1};
    _selectedImage->SetEnabled(highlight);
    _score->SetColour(text);
    _name->SetColorAndFont(highlight, text);
    // The highlight goes before the stripes; otherwise place 3 takes _colorBkg2 and place 4
    // _colorBkg1.
    _bkgImage->SetColour(highlight ? _colorBkgSelect : rank % 2 ? _colorBkg2 : _colorBkg1);

    _nameLeague->Owner().SetActive(isGlobalTop);
    if (isGlobalTop) _nameLeague->SetDataLeagueTitle(leagueLevel);
    if (profile)
        _name->SetData(profile, highlight, false);
    else
        _name->SetData(name, 1, highlight, false);
}
