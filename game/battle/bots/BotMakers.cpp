// The part of MultiplayerUtilities that describes new bots.
#include "battlerules/BotTables.h"
#include "engine/maths/Random.h"
#include "game/battle/bots/ClientProfileGenerator.h"
#include "game/battle/bots/NameGenerator.h"
#include "game/battle/match/MultiplayerUtilities.h"
#include "game/battle/player/PlayerController.h"
#include "game/core/Utilities.h"
#include "sharedlogic/modules/CustomizationModule.h"
#include "sharedlogic/modules/RuzivevedoModule.h"
#include "sharedlogic/tables/Definitions.h"

using VelkarisPlugin::DataTypes::BotClientData;

namespace {

constexpr int HighestBotTier = 6, HighestBotLevel = 50;
constexpr int HighestBoatLevelOfItsTier = 21; // a boat above it meets bots of the next tier

// Any one of the rows that pass the test, or none.
template <class Row, class Test> Ref<Row> DrawRow(const List<Ref<Row>>& rows, Test passes) {
    // A copy, because RemoveAll would otherwise thin out the table that was passed in.
    List<Ref<Row>> fitting = rows.Copy();
    fitting.RemoveAll([&](const Ref<Row>& row) { return !passes(*row); });
    return fitting.IsEmpty() ? Ref<Row>() : fitting[engine::Random::Shared().Range(0, fitting.Count())];
}

Ref<S::BotPresetDef> DrawPresetOf(int tier) {
    return DrawRow(Service<Definitions>()->BotPresetDefsList,
                   [&](const auto& row) { return row.boat_mm_tier == tier; });
}

// Where a tier has no such boat, one of the other kind will do, and then one of a lower tier.
String DrawShip(const S::BotPresetDef& preset) {
    bool premium = engine::Random::Shared().Value() <= preset.prem_chance;
    // A preset of tier 3 that drew premium tries premium 3, ordinary 3, premium 2, ordinary 2 and
    // so on down to tier 1.
    for (int tier = preset.boat_tier; tier > 0; --tier)
        for (bool kind : {premium, !premium}) {
            auto ship = DrawRow(Service<Definitions>()->SubmarineDefs, [&](const S::SubmarineDef& row) {
                return row.Playable && row.IsPremium == kind && row.Tier == tier;
            });
            if (ship) return ship->Id;
        }
    // Reached when no playable boat exists at or below the preset's tier; a tier of 0 or less ends
    // here at once.
    throw Error(fmt::format("No boat fits the bot preset \"{}\"", preset.id));
}

int16_t DrawBotLevel() {
    // The upper end is left out, so a player of level 10 meets levels 9 to 11. The clamp turns a
    // drawn 0 into 1 and a drawn 51 into 50.
    int level = Utilities::GetPlayerLevel() + engine::Random::Shared().Range(-1, 2);
    return static_cast<int16_t>(std::clamp(level, 1, HighestBotLevel));
}

String DrawBotName() {
    // The limit ends the search when the generator yields nothing but unfit names; the name drawn
    // after it is returned without these tests.
    for (int tries = 0; tries < 500; ++tries) {
        String name = NameGenerator::GenerateName();
        auto bearsIt = [&](const Ref<PlayerController>& player) { return player->GetNickName() == name; };
        if (!name.Contains("Bot") && !PlayerController::PlayerList.Any(bearsIt)) return name;
    }
    Log::Error("Something went wrong with NamesGenerator");
    return NameGenerator::GenerateName();
}

int TierOfActiveBoat() {
    Service<RuzivevedoModule> fleet;
    Ref<S::SubmarineItem> boat = fleet->GetActiveSubmarine();
    // The comparison adds 0 or 1: a tier 3 boat counts as 3 at level 21 and as 4 at level 22.
    return fleet->GetSubmarineDef(boat->ItemId)->Tier + (fleet->SubmarineLevel(boat) > HighestBoatLevelOfItsTier);
}

BotPlayerScores FirstScores(int team, int boatLevel) {
    BotPlayerScores scores;
    scores.rank = DrawBotLevel();
    scores.team = static_cast<int16_t>(team);
    scores.submarineLevel = static_cast<int16_t>(boatLevel);
    return scores;
}

} // namespace

List<Ref<BotClientData>> MultiplayerUtilities::GetRandomBots(int count, int minTier, int maxTier) {
    Service<CustomizationModule> customization;
    // Emptied before the loop fills it again, so entries of an earlier call do not mix with this
    // batch.
    customization->ClearBotsList();
    List<Ref<BotClientData>> bots;
    while (bots.Count() < count) {
        Ref<BotClientData> bot = GetBotData(engine::Random::Shared().Range(minTier, maxTier));
        // The vessels of these bots do not exist yet, so their names are not known as taken.
        auto isNamesake = [&](const Ref<BotClientData>& other) { return other->Name == bot->Name; };
        // In survival rounds GetBotData uses the preset's id as the name, and those may repeat.
        // Another namesake is renamed here, before its name is passed on with the preset.
        if (bot->Name != bot->Preset && bots.Any(isNamesake)) bot->Name = DrawBotName();
        customization->AddBotsInfo(bot->Name, bot->Preset);
        bots.Add(bot);
    }
    ClientProfileGenerator::ConvertBotsToProfilesAndSave(bots, [](bool) {});
    return bots;
}

Ref<BotClientData> MultiplayerUtilities::GetBotData(int requestedTier) {
    Ref<S::BotPresetDef> preset;
    // Zero asks for the tier of the player's active boat. The start is held between 1 and 6 and
    // then falls until a tier has a preset: a request for 8 starts at 6 and goes on to 5 if 6 has
    // none. The table must hold a preset at or below the start, since the code after the loop
    // relies on one.
    int tier = std::min(requestedTier == 0 ? TierOfActiveBoat() : requestedTier, HighestBotTier);
    for (tier = std::max(tier, 1); tier > 0 && !preset; --tier) preset = DrawPresetOf(tier);

    Ref<BotClientData> bot = New<BotClientData>();
    bot->Name = Utilities::GetRoundType() == S::RoundType::TQ_SURVIVAL ? preset->id : DrawBotName();
    bot->ShipId = DrawShip(*preset);
    bot->Level = DrawBotLevel();
    bot->Preset = preset->id;
    bot->ShipLevel = preset->boat_lvl;
    // Level and tier are the preset's, even where DrawShip fell back to a boat of a lower tier.
    bot->ShipTier = preset->boat_tier;
    bot->ProfileId = Guid::NewGuid();
    return bot;
}

void MultiplayerUtilities::AddBot(int viewId, int requestedTier, int team) {
    Ref<S::BotPresetDef> preset = DrawPresetOf(requestedTier);
    // Unlike GetBotData, this goes straight to tier 1 when the requested tier has no preset.
    if (!preset) preset = DrawPresetOf(1);
    EnterBot(viewId, {.name = preset->id,
                      .ship = DrawShip(*preset),
                      .preset = preset->id,
                      .scores = FirstScores(team, preset->boat_lvl)});
}

void MultiplayerUtilities::AddCampaignBot(int viewId, const S::CampaignBotsDef& botDef) {
    Log::Info("MultiplayerUtilities : AddCampaignBot() {} {}", viewId, botDef.Name);
    int boatLevel = engine::Random::Shared().Range(botDef.BoatLevelMin, botDef.BoatLevelMax);
    // The definition fixes name, boat and team, and no preset is set; only the boat's level and
    // the rank are drawn.
    EnterBot(viewId, {.name = botDef.Name,
                      .ship = Service<Definitions>()->SubmarineDefDict.At(botDef.SubmarineId)->Id,
                      .scores = FirstScores(botDef.Team, boatLevel)});
}

// Builds the tables from the room's present properties, adds the bot under its view id and writes
// back what Changes gives. Outside a room nothing happens.
void MultiplayerUtilities::EnterBot(int viewId, const BotRecord& bot) {
    rooms::Room* room = CurrentRoom();
    if (!room) return;
    BotTables tables(room->Properties());
    tables.Add(viewId, bot);
    room->SetProperties(tables.Changes());
}
