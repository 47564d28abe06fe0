/*
 * Asks the server for the local player's profile and, once it arrives, builds one profile per bot
 * and sends them off as a single list. The maker takes country, league, battle count and dates
 * from the own profile, while the bot's preset limits title and medals. Avatar, title and medals
 * go through the same draw weighted by rarity, and the award dates through GetRandomDate, which
 * spreads them around the age of the player's own awards.
 */
#include "game/battle/bots/ClientProfileGenerator.h"

#include "engine/maths/Random.h"
#include "game/services/gameserver/RequestQueue.h"
#include "game/social/profiles/ZirazadudiRiviveDiduridIrided.h"
#include "sharedlogic/modules/ProportionValue.h"
#include "sharedlogic/tables/Definitions.h"

namespace {

using ServerShared::PlayerProfile::Achievement;
using ServerShared::PlayerProfile::PlayerTitle;
using ServerShared::PlayerProfile::ProfileDTO;

// One medal slot of a preset: how likely it is to be filled, and the highest rarity value a row
// may have to fill it.
struct AchievementGeneratorContext {
    float Chance, MaxRarity;
};

// Keeps only a reference to the own profile, so it must not outlive the object passed in.
class BotProfileMaker {
public:
    explicit BotProfileMaker(const DerozuvuzuVudoviDazirev& own);
    Ref<ProfileDTO> Make(const VelkarisPlugin::DataTypes::BotClientData& bot);

private:
    // One of the rows that pass the test, weighted by rarity; none when no row does.
    template <class Def, class Test> Ref<Def> Choose(const List<Ref<Def>>& rows, Test passes) {
        // Works on a copy, so that dropping the unfit rows leaves the shared definition table
        // whole.
        List<Ref<Def>> candidates = rows.Copy();
        candidates.RemoveAll([&](const Ref<Def>& row) { return !passes(*row); });
        if (candidates.IsEmpty()) return {};
        return Proportion::ChooseByPredefinedRandom(
            candidates, [](const Ref<Def>& row) { return row->Rarity; }, _random.Value());
    }
    void GiveTitle(ProfileDTO& profile, const S::BotPresetDef& preset);
    void GiveMedals(ProfileDTO& profile, const S::BotPresetDef& preset);
    void GiveStatistics(ProfileDTO& profile);

    const DerozuvuzuVudoviDazirev& _own;
    DateTime _titleDate, _medalDate;
    engine::Random& _random = engine::Random::Shared();
    Service<Definitions> _definitions;
};

BotProfileMaker::BotProfileMaker(const DerozuvuzuVudoviDazirev& own) : _own(own) {
    // Stands in for a missing title or missing medals, so that the bot's dates then fall within
    // the last two days. With medals the oldest counts: if it is ten days old, a bot's medals are
    // up to twenty days old.
    DateTime yesterday = DateTime::UtcNow().AddDays(-1);
    _titleDate = own.Title ? own.Title->Time : yesterday;
    _medalDate =
        own.Achievements.IsNullOrEmpty()
            ? yesterday
            : std::ranges::min(own.Achievements.Std(), {}, [](const auto& medal) { return medal->Time; })->Time;
}

Ref<ProfileDTO> BotProfileMaker::Make(const VelkarisPlugin::DataTypes::BotClientData& bot) {
    const S::BotPresetDef& preset = *_definitions->BotPresetDefsDict.At(bot.Preset);
    Ref<ProfileDTO> profile = New<ProfileDTO>();
    profile->Nick = bot.Name;
    profile->IsBot = true;
    profile->Level = bot.Level;
    profile->PlayerId = bot.ProfileId;
    profile->Country = _own.Country;
    // Each row passes, so rarity acts only as a weight, and an empty table leaves the avatar
    // unset.
    if (auto avatar = Choose(_definitions->PlayerAvatarDefs, [](const auto&) { return true; }))
        profile->Avatar = avatar->Id;
    GiveTitle(*profile, preset);
    GiveMedals(*profile, preset);
    GiveStatistics(*profile);
    // Looked up from the ship, so that the faction and the ship in the statistics agree.
    profile->StrStats.Set("MostPlayedFaction", EnumText(_definitions->SubmarineDefDict.At(bot.ShipId)->Faction));
    profile->StrStats.Set("MostPlayedBoatClass", bot.ShipId);
    return profile;
}

void BotProfileMaker::GiveTitle(ProfileDTO& profile, const S::BotPresetDef& preset) {
    if (_random.Value() >= preset.title_chance) return;
    auto title =
        Choose(_definitions->PlayerTitleDefs, [&](const auto& row) { return row.Rarity <= preset.title_rarity; });
    if (!title) return;
    profile.Title = New<PlayerTitle>();
    profile.Title->DefId = title->Id;
    profile.Title->Time = ClientProfileGenerator::GetRandomDate(_titleDate);
}

void BotProfileMaker::GiveMedals(ProfileDTO& profile, const S::BotPresetDef& preset) {
    const AchievementGeneratorContext slots[] = {{preset.medal_slot_01_chance, preset.medal_slot_01_rarity},
                                                 {preset.medal_slot_02_chance, preset.medal_slot_02_rarity},
                                                 {preset.medal_slot_03_chance, preset.medal_slot_03_rarity}};
    for (const AchievementGeneratorContext& slot : slots) {
        if (slot.Chance < _random.Value()) continue;
        auto row = Choose(_definitions->AchievementDefs, [&](const S::AchievementDef& row) {
            // Reads the list that this loop fills, so a later slot cannot repeat a medal given by
            // an earlier one.
            return row.Rarity <= slot.MaxRarity &&
                   !profile.Achievements.Any([&](const Ref<Achievement>& given) { return given->DefId == row.Id; });
        });
        if (!row) continue;
        Ref<Achievement> medal = New<Achievement>();
        medal->Time = ClientProfileGenerator::GetRandomDate(_medalDate);
        medal->DefId = row->Id;
        // Taken before the medal is added, so the ids run from 0 without gaps: if the first slot
        // stays empty and the other two are filled, they get 0 and 1.
        medal->SlotId = profile.Achievements.Count();
        profile.Achievements.Add(medal);
    }
}

void BotProfileMaker::GiveStatistics(ProfileDTO& profile) {
    // This is 1.1 to 1.3 times the own count. The 1 added last keeps the total above zero for a
    // player without battles, since it is a divisor below. With 100 battles and a draw of 0.5 it
    // comes to about 121.
    int total = static_cast<int>((0.2f * _random.Value() + 1.f + 0.1f) * static_cast<float>(_own.TotalBattles())) + 1;
    int won = _random.Range(1, total);
    int team = _random.Range(1, total);
    // Applies the overall win rate to the team battles; the other mode gets the remainders. With a
    // total of 80, 40 won and 30 team battles, 15 of these are won, which leaves 50 battles and 25
    // wins.
    int teamWon = static_cast<int>(static_cast<float>(won) / static_cast<float>(total) * static_cast<float>(team));
    bool premium = _random.Value() < (_own.Premium() > 0 ? 0.3f : 0.1f);
    const std::pair<const char*, int64_t> statistics[] = {{"TotalBattles", total},
                                                          {"TotalBattlesWon", won},
                                                          {"TdmBattles", team},
                                                          {"TdmBattlesWon", teamWon},
                                                          {"CtpBattles", total - team},
                                                          {"CtpBattlesWon", won - teamWon},
                                                          {"Premium", premium},
                                                          {"League", _own.League()},
                                                          {"MaxLeague", _own.League()},
                                                          {"LeagueScore", _own.LeagueScore()},
                                                          {"BestLeagueScore", _own.LeagueScore()}};
    for (const auto& [name, value] : statistics) profile.IntStats.Set(name, value);
}

} // namespace

void ClientProfileGenerator::ConvertBotsToProfilesAndSave(const Bots& bots, std::function<void(bool)> callback) {
    // Both are captured by copy, because the answer may come after the caller's list is gone.
    auto makeAndSave = [bots, callback](bool success, const Ref<DerozuvuzuVudoviDazirev>& own) {
        if (!success || !own) return;
        BotProfileMaker maker(*own);
        List<Ref<ProfileDTO>> profiles;
        for (const auto& bot : bots) profiles.Add(maker.Make(*bot));
        Service<ZirazadudiRiviveDiduridIrided>()->Put(profiles, callback);
    };
    Service<ZirazadudiRiviveDiduridIrided>()->Get(Service<RequestQueue>()->PlayerId(), makeAndSave);
}

DateTime ClientProfileGenerator::GetRandomDate(DateTime around) {
    // A date of zero ticks counts as unset and comes back unchanged.
    if (around.Ticks() == 0) return around;
    DateTime now = DateTime::UtcNow();
    // For a date three days ago, a draw of 0.5 gives three days ago again, and one near 1 gives
    // almost six.
    float offset = engine::Random::Shared().Value() * static_cast<float>(2 * (now - around).Ticks);
    // Twice the age of a very old date can reach back before the earliest one that DateTime holds;
    // now takes its place then.
    try {
        return now.AddTicks(-static_cast<int64_t>(offset));
    } catch (const RangeError& error) {
        Log::Error("{}", error.what());
        return now;
    }
}
