#include "server/game/Leagues.h"

#include "base/MessagePack.h"
#include "server/game/Bots.h"

#include <cmath>

namespace server {

namespace {
constexpr int TopSize = 100;
const DateTime FirstSeason(2024, 1, 1); // a Monday

Map<String, Ref<S::SettingDef>> SettingsOf(const Definitions& tables) {
    Map<String, Ref<S::SettingDef>> settings;
    for (const Ref<S::SettingDef>& setting : tables.SettingDefs) settings.Set(setting->Id, setting);
    return settings;
}
} // namespace

Leagues::Leagues(Database& database, Ref<Definitions> definitions)
    : _db(database), _definitions(std::move(definitions)), _rules(_definitions->LeagueDefs, SettingsOf(*_definitions)) {
    if (!_rules.IsValid() || _rules.LeagueCycleTime() <= 0) throw Error("the tables have no rules for leagues");
    ReadCalendar();
}

// ---- the calendar

// Before their lengths were kept, all seasons had a week.
void Leagues::ReadCalendar() {
    for (Rows rows = _db.Ask("select first, start, length from season_lengths order by first"); rows.Next();)
        _calendar.push_back({rows.Get<int>(0), rows.Get<int64_t>(1), rows.Get<int64_t>(2)});
    if (!_calendar.empty()) return;
    bool hadSeasons = _db.Ask("select 1 from league_players").Next();
    _calendar.push_back({1, FirstSeason.Ticks(), hadSeasons ? 7 * TimeSpan::TicksPerDay : Length()});
}

// With the first player who comes, and again when that player's call was taken back.
void Leagues::KeepCalendar() {
    if (_db.Ask("select 1 from season_lengths where first = ? and length = ?", _calendar.back().first, Length()).Next())
        return;
    if (Now() < FirstSeason) return; // by a clock that is years behind no season is the next
    if (_calendar.back().length != Length()) {
        Stretch next{SeasonAt(Now()) + 1, 0, Length()};
        next.start = StartOf(next.first).Ticks();
        std::erase_if(_calendar, [&](const Stretch& one) { return one.first >= next.first; });
        if (_calendar.back().length != next.length) _calendar.push_back(next);
    }
    if (!_db.Ask("select 1 from season_lengths").Next()) // the version before left points that had counted
        _db.Run("update league_players set score = 0 where exists (select 1 from season_ends where "
                "player = league_players.player and season = league_players.season)");
    _db.Run("delete from season_lengths");
    for (const Stretch& one : _calendar)
        _db.Run("insert into season_lengths (first, start, length) values (?, ?, ?)", one.first, one.start, one.length);
}

const Leagues::Stretch& Leagues::LastStretch(auto hasBegun) const {
    auto found = std::find_if(_calendar.rbegin(), _calendar.rend(), hasBegun);
    return found == _calendar.rend() ? _calendar.front() : *found;
}
int Leagues::SeasonAt(DateTime time) const {
    const Stretch& stretch = LastStretch([&](const Stretch& one) { return one.start <= time.Ticks(); });
    return stretch.first + static_cast<int>((time.Ticks() - stretch.start) / stretch.length);
}
DateTime Leagues::StartOf(int season) const {
    const Stretch& stretch = LastStretch([&](const Stretch& one) { return one.first <= season; });
    return DateTime(stretch.start + (season - stretch.first) * stretch.length, DateTime::Zone::Utc);
}
double Leagues::ShareOfSeason(int season) const {
    TimeSpan length = StartOf(season + 1) - StartOf(season);
    return std::clamp((Now() - StartOf(season)).TotalSeconds() / length.TotalSeconds(), 0., 1.);
}

Guid Leagues::DivisionId(const Place& place) {
    return Bots::Id(static_cast<uint64_t>(place.season) << 40 | static_cast<uint64_t>(place.level) << 20 |
                    static_cast<uint64_t>(place.division));
}

// ---- players

// What Query reads, in its order.
#define PLAYERS_WHERE "select player, name, account, season, level, division, score, best from league_players where "

Leagues::Infos Leagues::Query(Rows rows) const {
    Infos players;
    while (rows.Next()) {
        Place place{rows.Get<int>(3), rows.Get<int>(4), rows.Get<int>(5)};
        players.Add(New<S::LeaguePlayerInfo>({.PlayerId = rows.Get<Guid>(0),
                                              .FacebookId = rows.Get<String>(2),
                                              .Score = rows.Get<int64_t>(6),
                                              .Season = place.season,
                                              .LeagueLevel = place.level,
                                              .DivisionId = DivisionId(place),
                                              .Name = rows.Get<String>(1),
                                              .BestScore = rows.Get<int64_t>(7)}));
    }
    return players;
}

Ref<S::LeaguePlayerInfo> Leagues::Stored(const Guid& player) {
    Infos found = Query(_db.Ask(PLAYERS_WHERE "player = ?", player));
    return found.IsEmpty() ? nullptr : found[0];
}

Leagues::Place Leagues::PlaceOf(const S::LeaguePlayerInfo& player) {
    Rows rows = _db.Ask("select division from league_players where player = ?", player.PlayerId);
    return {player.Season, player.LeagueLevel, rows.Next() ? rows.Get<int>(0) : 0};
}

int Leagues::FreeDivision(int season, int level) {
    Rows rows = _db.Ask("select division, count(*) from league_players where season = ? and level = ? group by "
                        "division order by division desc limit 1",
                        season, level);
    if (!rows.Next()) return 0;
    // The last places are for those who come shortly before the end, and would else begin a division of their own.
    bool isClosing = ShareOfSeason(season) >= 1 - _rules.LeaguePreClosureTimeFactor();
    float open = isClosing ? 1 : 1 - _rules.LeagueDivisionReserveSlots();
    return rows.Get<int>(0) + (rows.Get<int>(1) >= std::lround(static_cast<float>(_rules.LeagueDivisionSize()) * open));
}

Ref<S::LeaguePlayerInfo> Leagues::Present(const Guid& player) {
    KeepCalendar();
    int season = SeasonAt(Now());
    Ref<S::LeaguePlayerInfo> stored = Stored(player);
    if (stored && stored->Season == season) return stored;
    if (stored && stored->Season > season) {
        // The clock was ahead. What was won meanwhile counts for the season that still runs.
        _db.Run("update league_players set season = ?, division = ? where player = ?", season,
                FreeDivision(season, stored->LeagueLevel), player);
    } else if (stored) {
        // For all at once: who moves on leaves the old ranking.
        Infos open = Query(_db.Ask(PLAYERS_WHERE "season = ? and score > 0 and player not in "
                                                 "(select player from season_ends where season = ?)",
                                   stored->Season, stored->Season));
        std::unordered_map<Guid, Rankings> rankings; // by division: the whole world stands in each
        for (const auto& one : open) {
            auto [at, isNew] = rankings.try_emplace(one->DivisionId);
            if (isNew) at->second = FinalRankings(PlaceOf(*one));
            CloseSeason(*one, at->second);
        }
        // Points count in one season. Those that came after a wrong clock had ended it count in the next.
        for (const auto& one : open) _db.Run("update league_players set score = 0 where player = ?", one->PlayerId);
        int level = stored->LeagueLevel;
        if (Ref<S::SeasonEndInfo> end = SeasonEnd(player, stored->Season); end && end->LeagueLevel == level)
            level += end->LeagueChange; // else it has led there already
        _db.Run("update league_players set season = ?, level = ?, division = ? where player = ?", season, level,
                FreeDivision(season, level), player);
    } else {
        int level = LevelOfNew(player);
        _db.Run("insert into league_players (player, season, level, division, score, best) values (?, ?, ?, ?, 0, 0)",
                player, season, level, FreeDivision(season, level));
    }
    return Stored(player);
}

void Leagues::Score(const Guid& player, int64_t points) {
    Present(player);
    _db.Run("update league_players set score = max(score + ?, 0), best = max(best, score + ?) where player = ?", points,
            points, player);
}

// ---- the end of a season

Leagues::Rankings Leagues::FinalRankings(const Place& place) {
    return {DivisionAt(place, 1), LeagueAt(place, 1), WorldAt(place, 1)};
}

void Leagues::CloseSeason(const S::LeaguePlayerInfo& player, const Rankings& final) {
    auto placeAmong = [&](const Infos& ranks) {
        return ranks.FindIndex([&](const auto& one) { return one->PlayerId == player.PlayerId; }) + 1;
    };
    int count = final.division.Count(), rank = placeAmong(final.division);

    int level = player.LeagueLevel, change = 0;
    if (HasLevel(level)) {
        auto size = static_cast<float>(count);
        int up = static_cast<int>(std::ceil(size * _rules.GetDivisionUpCoeff(level)));
        int down = static_cast<int>(std::nearbyint(size * _rules.GetDivisionDownCoeff(level)));
        if (rank <= up && HasLevel(level + 1))
            change = 1;
        else if (rank > count - down && HasLevel(level - 1))
            change = -1;
    }
    S::SeasonEndInfo info{.Season = player.Season,
                          .DivisionPlace = rank,
                          .LeagueLevel = player.LeagueLevel,
                          .LeagueChange = change,
                          .Score = player.Score};
    info.GlobalPlace = placeAmong(final.world);
    info.LeaguePlace = placeAmong(final.league);
    _db.Run("insert or ignore into season_ends (player, season, info) values (?, ?, ?)", player.PlayerId, player.Season,
            MessagePack::Write(info));
}

Ref<S::SeasonEndInfo> Leagues::SeasonEnd(const Guid& player, int season) {
    Rows rows = _db.Ask("select info from season_ends where player = ? and season = ?", player, season);
    return rows.Next() ? MessagePack::Read<Ref<S::SeasonEndInfo>>(rows.Get<Bytes>(0)) : nullptr;
}
void Leagues::MarkClaimed(const Guid& player, int season) {
    _db.Run("update season_ends set claimed = 1 where player = ? and season = ?", player, season);
}

// ---- rankings

Ref<S::LeaguePlayerInfo> Leagues::Bot(const Bots::Rival& rival, int season, double passed) const {
    int64_t least = 0, most = 0;
    if (HasLevel(rival.league)) {
        least = _rules.GetBotMinPoints(rival.league);
        most = _rules.GetBotMaxPoints(rival.league);
    }
    auto spread = static_cast<uint64_t>(std::max<int64_t>(most - least, 0) + 1);
    int64_t final = least + static_cast<int64_t>(Bots::Mixed(~rival.seed) % spread);
    return New<S::LeaguePlayerInfo>({.PlayerId = rival.Id(),
                                     .Score = static_cast<int64_t>(static_cast<double>(final) * passed),
                                     .Season = season,
                                     .LeagueLevel = rival.league,
                                     .Name = Bots::Name(rival.seed),
                                     .IsBot = true,
                                     .BestScore = final});
}

Leagues::Infos Leagues::Ranked(Infos players, const Place& place, int size, double passed) const {
    uint64_t first = Bots::Mixed(static_cast<uint64_t>(place.season) << 32 | static_cast<uint64_t>(place.level) << 16 |
                                 static_cast<uint16_t>(place.division));
    for (uint64_t number = 0; players.Count() < size; number++) {
        players.Add(Bot({Bots::Mixed(first + number), place.level}, place.season, passed));
        players.Last()->DivisionId = DivisionId(place);
    }
    std::stable_sort(players.begin(), players.end(), [](const auto& a, const auto& b) { return a->Score > b->Score; });
    return players;
}

// The rivals of the player's division stand in the league too, and all of those in the world.
Leagues::Infos Leagues::LeagueAt(const Place& place, double passed) {
    Infos all = DivisionAt(place, passed);
    all.AddRange(Query(_db.Ask(PLAYERS_WHERE "season = ? and level = ? and division != ?", place.season, place.level,
                               place.division)));
    return Ranked(all, {place.season, place.level, -1}, TopSize, passed);
}

Leagues::Infos Leagues::WorldAt(const Place& place, double passed) {
    Infos all = LeagueAt(place, passed);
    all.AddRange(Query(_db.Ask(PLAYERS_WHERE "season = ? and level != ?", place.season, place.level)));
    return Ranked(all, {place.season, _rules.LeaguesAmount() - 1, -2}, all.Count() + TopSize, passed);
}

Leagues::Infos Leagues::DivisionAt(const Place& place, double passed) {
    Infos players = Query(
        _db.Ask(PLAYERS_WHERE "season = ? and level = ? and division = ?", place.season, place.level, place.division));
    return Ranked(players, place, _rules.LeagueDivisionSize(), passed);
}

Ref<S::LeagueTopResponse> Leagues::Answer(Infos ranks, const Guid& player, int amount) {
    auto answer = New<S::LeagueTopResponse>();
    answer->Ranks = {};
    for (int i = 0; i < ranks.Count(); i++) {
        if (ranks[i]->PlayerId == player)
            answer->PlayerRank = i + 1;
        else
            ranks[i]->FacebookId = nullptr; // whoever names an account may go on as its player
        if (i < amount) answer->Ranks.Add(ranks[i]);
    }
    return answer;
}

Ref<S::LeaguePlayerInfo> Leagues::Standing(const Guid& player) {
    int season = SeasonAt(Now());
    std::optional<Bots::Rival> rival = Bots::Rival::Of(player);
    return rival ? Bot(*rival, season, ShareOfSeason(season)) : Stored(player);
}

Ref<S::LeagueTopResponse> Leagues::Division(const Guid& player) {
    Place place = PlaceOf(*Present(player));
    Infos ranks = DivisionAt(place, ShareOfSeason(place.season));
    return Answer(ranks, player, ranks.Count());
}

Ref<S::LeagueTopResponse> Leagues::Top(const Guid& player, int amount) {
    Place place = PlaceOf(*Present(player));
    return Answer(LeagueAt(place, ShareOfSeason(place.season)), player, std::min(amount, TopSize));
}

Ref<S::LeagueTopResponse> Leagues::GlobalTop(const Guid& player, int amount) {
    Place place = PlaceOf(*Present(player));
    return Answer(WorldAt(place, ShareOfSeason(place.season)), player, std::min(amount, TopSize));
}

Ref<S::LeagueRegisterResponse> Leagues::Register(const Guid& player, const String& name, const String& account) {
    Ref<S::LeaguePlayerInfo> present = Present(player);
    _db.Run("update league_players set name = ?, account = ? where player = ?", name, account, player);
    present->Name = name;
    present->FacebookId = account;
    present->UnclaimedRewards = {};
    for (Rows rows = _db.Ask("select info from season_ends where player = ? and claimed = 0 order by season", player);
         rows.Next();)
        present->UnclaimedRewards.Add(MessagePack::Read<Ref<S::SeasonEndInfo>>(rows.Get<Bytes>(0)));
    return New<S::LeagueRegisterResponse>({.PlayerInfo = present,
                                           .CurrentSeason = present->Season,
                                           .SeasonStart = StartOf(present->Season),
                                           .SeasonEnd = StartOf(present->Season + 1)});
}

} // namespace server
