/*
 * Translates a league level into icon, name, rank and colour, and writes them to whichever widgets
 * are bound. It remembers the level so that a change of language can write the texts again.
 */
#include "game/ui/leagues/UiLeaderboardNameItem.h"

#include "game/services/texts/Grouped.h"
#include "sharedlogic/modules/LeaguesModule.h"

COMPONENT(UiLeaderboardNameItem, FIELD(_colorLeague), FIELD(_name), FIELD(_rank), FIELD(_point), FIELD(_icon))

Ref<engine::Sprite> UiLeaderboardNameItem::IconOf(int32_t leagueLvl) {
    // A static method has no injected members, so it fetches its services from the global
    // container.
    Container& services = ContainerHolder::Get();
    Ref<S::LeagueDef> league = services.Resolve<LeaguesModule>()->GetLeagueDef(leagueLvl);
    return league ? services.Resolve<SpritesDatabase>()->GetSprite(league->Id) : nullptr;
}

void UiLeaderboardNameItem::SetDataLeagueTitle(int32_t leagueLvl) {
    // _shownLevel is empty only before the first title, which keeps this to one subscription
    // however often the title changes.
    if (!_shownLevel) _localization->OnChangeLocale.Subscribe(this, [this] { SetDataLeagueTitle(*_shownLevel); });
    _shownLevel = leagueLvl;
    static const List<String> keys = {"BronzeLeague",   "SilverLeague",  "GoldLeague",
                                      "PlatinumLeague", "DiamondLeague", "ChampionLeague"};
    String key = _api->GetLeagueName(leagueLvl);
    // A name that is not in the list falls back to index 0 and so to the first colour.
    int index = std::max(0, keys.IndexOf(key));
    color = index < _colorLeague.Count() ? _colorLeague[index] : Colour{1, 1, 1, 1};
    if (_icon) _icon->SetSprite(IconOf(leagueLvl));
    if (_rank) _rank->SetText(_localization->Get(RankKey(leagueLvl)));
    if (!_name) return;
    _name->SetText(_localization->Get(key));
    _name->SetColour(color);
}

void UiLeaderboardNameItem::SetDataLeagueTitle(int32_t leagueLvl, int64_t score) {
    // Goes first because it works out the colour that the score takes below, even when there is no
    // name text.
    SetDataLeagueTitle(leagueLvl);
    if (!_point) return;
    _point->SetText(Grouped(score));
    _point->SetColour(color);
}
