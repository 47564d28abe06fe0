/*
 * Answers for any id with a profile, trying in turn a real player, a league rival computed from
 * the id, a stored bot and at last a made-up stranger. The first two take their league scores from
 * Leagues, so these agree with the ladder. Put fills the store that the third step reads.
 */
#include "server/game/Profiles.h"

#include "base/MessagePack.h"
#include "server/game/Bots.h"
#include "sharedlogic/engine/PublicProfile.h"
#include "sharedlogic/engine/SharedLogicException.h"

namespace server {

static constexpr int MostBots = 16; // in one call

Ref<Profiles::ProfileDTO> Profiles::OfPlayer(const Guid& id) {
    Ref<ProfileDTO> profile = PublicProfileOf(_hosts.State(id), DateTime::UtcNow());
    profile->PlayerId = id;
    Ref<S::LeaguePlayerInfo> standing = _leagues.Standing(id);
    // A player without a standing is shown with scores of 0.
    profile->IntStats.Set("LeagueScore", standing ? standing->Score : 0);
    profile->IntStats.Set("BestLeagueScore", standing ? standing->BestScore : 0);
    return profile;
}

// A career that fits the league, drawn from the rival's seed alone.
Ref<Profiles::ProfileDTO> Profiles::OfRival(const Bots::Rival& rival) {
    const Definitions& tables = _leagues.Tables();
    // Each draw feeds on the one before, so the order of calls is part of the result: a draw
    // added, removed or moved changes the later traits of existing rivals. The count must be at
    // least 1, as it divides.
    auto draw = [bits = rival.seed](int count) mutable {
        return static_cast<int>((bits = Bots::Mixed(bits + 1)) % static_cast<uint64_t>(count));
    };
    auto pick = [&](const auto& rows) { return rows[draw(rows.Count())]; };
    // With a chance of 0.25, draws of 0 to 24 out of 0 to 99 succeed.
    auto happens = [&](float chance) { return static_cast<float>(draw(100)) < 100 * chance; };

    auto profile = New<ProfileDTO>({.PlayerId = rival.Id(),
                                    .IsBot = true,
                                    .Nick = Bots::Name(rival.seed),
                                    .Avatar = pick(tables.PlayerAvatarDefs)->Id,
                                    .Level = 2 + rival.league + draw(8),
                                    .CreatedBy = rival.Id()});
    if (auto chances = tables.LeagueBotDefs.Find([&](const auto& row) { return row->LeagueLvl == rival.league; })) {
        // One more title is within reach for every five leagues, up to the size of the table.
        // League 12 gives 3: on success the rival wears the third, otherwise one drawn from the
        // first three.
        int titles = tables.PlayerTitleDefs.Count(), earned = std::min(titles, 1 + rival.league / 5);
        profile->Title = New<ServerShared::PlayerProfile::PlayerTitle>(
            {.DefId = tables.PlayerTitleDefs[happens(chances->TitleChance) ? earned - 1 : draw(earned)]->Id});
        // Medals are taken in a row from a drawn start, wrapping at the end of the table, so they
        // differ if it has at least three. Slots are numbered by the medals already given, so a
        // failed chance leaves no gap.
        int medal = draw(tables.AchievementDefs.Count());
        for (float chance : {chances->MedalSlot01Chance, chances->MedalSlot02Chance, chances->MedalSlot03Chance})
            if (happens(chance))
                profile->Achievements.Add(New<ServerShared::PlayerProfile::Achievement>(
                    {.DefId = tables.AchievementDefs[medal++ % tables.AchievementDefs.Count()]->Id,
                     .SlotId = profile->Achievements.Count()}));
    }

    Ref<S::LeaguePlayerInfo> standing = _leagues.Standing(profile->PlayerId);
    // Battles grow with the square of the level. Level 10 gives 100, hence 25 to 124 wins in the
    // first mode and 0 to 49 in the second.
    int battles = profile->Level * profile->Level;
    profile->IntStats = {{"League", rival.league},
                         {"MaxLeague", rival.league},
                         {"LeagueScore", standing->Score},
                         {"BestLeagueScore", standing->BestScore},
                         {"TdmBattlesWon", battles / 4 + draw(battles)},
                         {"CtpBattlesWon", draw(battles) / 2}};
    List<Ref<S::SubmarineDef>> boats;
    // A tier for every seven levels, at most 5: level 10 sails tier 2, level 28 and above tier 5.
    for (const Ref<S::SubmarineDef>& boat : tables.SubmarineDefs)
        if (boat->Playable && boat->Tier == std::min(5, 1 + profile->Level / 7)) boats.Add(boat);
    // The empty case must be caught before pick, which would divide by zero; the profile then goes
    // without these entries.
    if (Ref<S::SubmarineDef> boat = boats.IsEmpty() ? nullptr : pick(boats))
        profile->StrStats = {{"MostPlayedBoatClass", boat->Id}, {"MostPlayedFaction", EnumText(boat->Faction)}};
    return profile;
}

Ref<Profiles::ProfileDTO> Profiles::Get(const Guid& id) {
    try {
        if (_players.Exists(id)) return OfPlayer(id);
    } catch (const NewerProfileError&) {
        // Whoever asks is shown a stranger, as for players of elsewhere.
    }
    if (std::optional<Bots::Rival> rival = Bots::Rival::Of(id)) return OfRival(*rival);
    if (Rows rows = _db.Ask("select profile from profiles where id = ? and expiry > ?", id, DateTime::UtcNow().Ticks());
        rows.Next())
        return MessagePack::Read<Ref<ProfileDTO>>(rows.Get<Bytes>(0));
    // Seeded from the id, so the stranger keeps the same name from one request to the next.
    uint64_t seed = std::hash<Guid>()(id);
    return New<ProfileDTO>({.PlayerId = id, .IsBot = true, .Nick = Bots::Name(seed), .Level = 1, .CreatedBy = id});
}

void Profiles::Put(const List<Ref<ProfileDTO>>& bots, const Guid& madeBy) {
    _db.Run("delete from profiles where expiry < ?", DateTime::UtcNow().Ticks());
    int count = 0;
    for (const Ref<ProfileDTO>& bot : bots) {
        // Skipped entries count too, so nothing after the sixteenth is looked at. Entries not
        // marked as bots, or bearing the id of a real player, are not stored.
        if (++count > MostBots || !bot->IsBot || _players.Exists(bot->PlayerId)) continue;
        bot->CreatedBy = madeBy;
        // An id stored before is overwritten and its seven days start again.
        _db.Run("insert or replace into profiles (id, profile, expiry) values (?, ?, ?)", bot->PlayerId,
                MessagePack::Write(bot), DateTime::UtcNow().Ticks() + 7 * TimeSpan::TicksPerDay);
    }
}

} // namespace server
