// The seasonal ladder. A season is a week from Monday to Monday, unless the settings say otherwise; players of one
// level share divisions, which bots fill up. Bots are computed from season, division and place, so that nothing of them
// is stored. Players and server know what was won by the season's number, so none is ever used twice: a new length
// holds from the next season on.
#pragma once

#include "server/Database.h"
#include "server/game/Bots.h"
#include "sharedlogic/layouts/ServerRecords.h"
#include "sharedlogic/modules/LeagueDefProvider.h"
#include "sharedlogic/tables/Definitions.h"

#include <functional>

namespace server {

class Leagues {
public:
    using Infos = List<Ref<S::LeaguePlayerInfo>>;
    Leagues(Database& database, Ref<Definitions> definitions);

    Ref<S::LeagueRegisterResponse> Register(const Guid& player, const String& name, const String& account);
    Ref<S::LeagueTopResponse> Division(const Guid& player);
    Ref<S::LeagueTopResponse> Top(const Guid& player, int amount);
    Ref<S::LeagueTopResponse> GlobalTop(const Guid& player, int amount);

    Ref<S::LeaguePlayerInfo> Standing(const Guid& player); // as it was last, also of a rival; none without any

    void Score(const Guid& player, int64_t points);
    Ref<S::SeasonEndInfo> SeasonEnd(const Guid& player, int season); // none when there is none
    void MarkClaimed(const Guid& player, int season);

    const Definitions& Tables() const { return *_definitions; }
    int SeasonAt(DateTime time) const;
    DateTime StartOf(int season) const;
    std::function<DateTime()> Now = &DateTime::UtcNow; // tests travel in time
    // Where somebody begins who is not listed here: their own state outlasts the loss of these files.
    std::function<int(const Guid&)> LevelOfNew = [](const Guid&) { return 0; };

private:
    struct Place {
        int season, level, division;
    };
    struct Stretch { // of seasons that are equally long
        int first;
        int64_t start, length; // ticks
    };
    int64_t Length() const { return _rules.LeagueCycleTime() * TimeSpan::TicksPerSecond; }
    void ReadCalendar();
    void KeepCalendar();
    const Stretch& LastStretch(auto hasBegun) const;
    Ref<S::LeaguePlayerInfo> Present(const Guid& player); // moved on to this season first
    Ref<S::LeaguePlayerInfo> Stored(const Guid& player);
    int FreeDivision(int season, int level);
    double ShareOfSeason(int season) const; // that has passed
    struct Rankings {
        Infos division, league, world;
    };
    Rankings FinalRankings(const Place& place);
    void CloseSeason(const S::LeaguePlayerInfo& player, const Rankings& final);
    Place PlaceOf(const S::LeaguePlayerInfo& player);
    Infos DivisionAt(const Place& place, double passed);
    Infos LeagueAt(const Place& place, double passed);
    Infos WorldAt(const Place& place, double passed);
    Infos Ranked(Infos players, const Place& place, int size, double passed) const;
    Ref<S::LeaguePlayerInfo> Bot(const Bots::Rival& rival, int season, double passed) const;
    bool HasLevel(int level) const { return level >= 0 && level < _rules.LeaguesAmount(); }
    Infos Query(Rows rows) const;
    static Guid DivisionId(const Place& place);
    static Ref<S::LeagueTopResponse> Answer(Infos ranks, const Guid& player, int amount);

    Database& _db;
    Ref<Definitions> _definitions;
    LeagueDefProvider _rules;
    std::vector<Stretch> _calendar; // never empty
};

} // namespace server
