/*
 * Gives the battle code one way into the state that the room shares, and answers null, zero or
 * empty when there is no client or room. Reads of properties go through LastRoom and so survive
 * leaving, while the master test, profile ids and republishing need CurrentRoom. Bots live in room
 * properties, one table per kind of data, keyed by view id. The only state kept here is the record
 * of the local player's properties, which SetPlayerProperties fills and RepublishPlayerProperties
 * sends after a rejoin. BackToHangar counts the battle towards the rating offer and then ends the
 * game.
 */
#include "game/battle/match/MultiplayerUtilities.h"

#include "battlerules/BotTables.h"
#include "engine/core/Frame.h"
#include "engine/core/Time.h"
#include "game/battle/match/MultiplayerBehaviour.h"
#include "game/battle/player/PlayerController.h"
#include "game/core/PlayerPrefsExtended.h"

namespace {

// What the local player has published in the room of that name.
struct PublishedProperties {
    // Ties the record to one room: properties published elsewhere are dropped at the next write
    // and are never republished here.
    String room;
    rooms::PropertyTable properties;
} published;

const engine::AppPart publishedPart("published properties", nullptr, [] { published = {}; });

RoomClient* TheRoomClient() { return ContainerHolder::Get().Resolve<RoomClient>().TryGet(); }

rooms::Room* LastRoom() {
    RoomClient* client = TheRoomClient();
    return client ? client->LastRoom() : nullptr;
}

// The room's own, not a copy; null when there is none.
rooms::Value::Table BotTable(CustomProperties key) {
    rooms::Value::Table table = nullptr;
    rooms::Room* room = LastRoom();
    if (const rooms::Value* value = room ? room->Properties().Find(EnumText(key)) : nullptr) value->To(table);
    return table;
}

// No room, no table and no entry all give the same null Value, so callers need only one fallback.
rooms::Value BotEntry(CustomProperties key, int viewId) {
    rooms::Value::Table table = BotTable(key);
    const rooms::Value* entry = table.IsNull() ? nullptr : table.Find(rooms::Value(viewId));
    return entry ? *entry : rooms::Value();
}

String BotText(CustomProperties key, int viewId) {
    String text = BotEntry(key, viewId).Or(String());
    // A null String would otherwise reach callers, who are promised an empty text.
    return text.IsNull() ? String("") : text;
}

void SetBotEntry(CustomProperties key, int viewId, const rooms::Value& entry) {
    rooms::Value::Table table = BotTable(key);
    // Entries go only into a table that the room already has; without one the call does nothing. A
    // table found also proves that LastRoom below is not null.
    if (table.IsNull()) return;
    // BotTable hands out the room's own table, so the change is made on a copy and reaches the
    // room through SetProperties, as a whole table.
    table = table.Copy();
    table.Set(viewId, entry);
    LastRoom()->SetProperties({{EnumText(key), table}});
}

int CountOneUp(const char* key) {
    PlayerPrefsExtended::SetInt(key, PlayerPrefsExtended::GetInt(key) + 1);
    return PlayerPrefsExtended::GetInt(key);
}

} // namespace

// ---- the room

rooms::Room* MultiplayerUtilities::CurrentRoom() {
    RoomClient* client = TheRoomClient();
    return client ? client->CurrentRoom() : nullptr;
}

bool MultiplayerUtilities::IsOffline() {
    RoomClient* client = TheRoomClient();
    return client && client->IsOffline();
}

bool MultiplayerUtilities::IsMasterClient() {
    rooms::Room* room = CurrentRoom();
    // Outside a room a client is master only when offline. After leaving an online room the answer
    // is therefore false, even for its former master.
    return room ? room->Master() == room->Me() : IsOffline();
}

const rooms::PropertyTable& MultiplayerUtilities::RoomProperties() {
    // Static, because the caller receives a reference that must outlive the call.
    static const rooms::PropertyTable none = nullptr;
    rooms::Room* room = LastRoom();
    return room ? room->Properties() : none;
}

rooms::Player* MultiplayerUtilities::LocalPlayer() {
    rooms::Room* room = LastRoom();
    return room ? &room->Me() : nullptr;
}

// ---- players

void MultiplayerUtilities::SetPlayerProperties(const rooms::Player& player, const rooms::PropertyTable& changes) {
    // Only the local player's changes are recorded. Those for another player, such as scores
    // written by the master, just go out below.
    if (rooms::Room* room = LastRoom(); room && player == room->Me()) {
        if (published.room != room->Name()) published = {room->Name(), {}};
        for (const auto& [key, value] : changes) {
            // A deleted key leaves the record too. Setting a team and then deleting it leaves
            // nothing that a rejoin could bring back.
            if (value.IsNull())
                published.properties.Remove(key);
            else
                published.properties.Set(key, value);
        }
    }
    player.SetProperties(changes);
}

void MultiplayerUtilities::RepublishPlayerProperties() {
    rooms::Room* room = CurrentRoom();
    if (!room || room->Name() != published.room) return;
    rooms::PropertyTable missing; // what the room has is no older: the master counts deaths and kills there
    for (const auto& [key, value] : published.properties)
        if (!room->Me().Properties().Has(key)) missing.Set(key, value);
    // Sends only the gaps: with a team and a ship on record and the team still in the room, just
    // the ship goes out. The record already holds these values, so SetPlayerProperties is not
    // needed.
    room->Me().SetProperties(missing);
}

void MultiplayerUtilities::UpdateSlotInfo(const rooms::Player& player, const SlotInfo& slot) {
    // A player without a published slot count, for example after ClearPlayerData, gets no slot
    // entry.
    if (player.Properties().GetOr(EnumText(CustomProperties::SHIP_SLOTS_COUNT), 0).Or(0) >= 1)
        SetPlayerProperties(player, {{EnumText(CustomProperties::SLOT), slot.ToLong()}});
}

void MultiplayerUtilities::ClearPlayerData() {
    using enum CustomProperties;
    constexpr int IndexedKeys = 10;
    rooms::Player* me = LocalPlayer();
    if (!me) return;
    rooms::PropertyTable gone;
    for (CustomProperties key : {TEAM, SHIP, SHIPUNIEUQECODE, SHIP_SLOTS_COUNT, SLOT}) gone.Set(EnumText(key), nullptr);
    for (int index = 0; index < IndexedKeys; index++) {
        gone.Set(Format("{}{}", CustomPropertiesStrings::ModuleIdPrefix, index), nullptr);
        gone.Set(Format("{}{}", EnumText(EQUIPMENT), index), nullptr);
    }
    // Sending the nulls this way also clears the record, so a rejoin does not publish the old boat
    // again. The indexed keys run from 0 to 9.
    SetPlayerProperties(*me, gone);
}

Guid MultiplayerUtilities::GetProfileId(int viewId) {
    rooms::Room* room = CurrentRoom();
    if (!room) return {};
    // The room's table of bots comes first. An id missing there may belong to a player, whose
    // actor number is the view id divided by ViewsPerPlayer, and whose own property then holds the
    // profile. A missing or malformed text gives an empty Guid.
    rooms::Value id = BotEntry(CustomProperties::PLAYER_PROFILES, viewId);
    if (id.IsNull() && PlayerController::FindPlayerController(viewId))
        if (const rooms::Player* creator = room->FindPlayer(viewId / rooms::ViewsPerPlayer))
            id = creator->Properties().GetOr(EnumText(CustomProperties::PLAYER_PROFILES), nullptr);
    String text = id.Or(String());
    Guid profile;
    return !text.IsNull() && Guid::TryParse(text.View(), profile) ? profile : Guid();
}

int MultiplayerUtilities::GetRandomBestTeam(int viewIdToLeaveOut) {
    rooms::Room* room = LastRoom();
    if (!room) return 0;
    int members[2]{};
    // A team other than 0 or 1, such as the -1 of a player who has none yet, counts for neither
    // side.
    auto count = [&](int team) {
        if (team == 0 || team == 1) members[team]++;
    };
    for (const rooms::Player& player : room->Players())
        count(player.Properties().GetOr(EnumText(CustomProperties::TEAM), -1).Or(-1));
    if (rooms::Value::Table bots = BotTable(CustomProperties::BOT_SCORES); !bots.IsNull())
        for (const auto& [id, entry] : bots)
            if (BotPlayerScores scores; id != rooms::Value(viewIdToLeaveOut) && entry.To(scores)) count(scores.team);
    // Nothing is drawn at random: 3 against 2 gives team 1, and 2 against 2 gives team 0.
    return members[1] < members[0] ? 1 : 0;
}

// ---- the bots' tables

List<int32_t> MultiplayerUtilities::GetBotIds() {
    rooms::Room* room = LastRoom();
    if (!room) return nullptr;
    return room->Properties().GetOr(EnumText(CustomProperties::BOTS_IDS), nullptr).Or(List<int32_t>(nullptr));
}

String MultiplayerUtilities::GetBotName(int viewId) { return BotText(CustomProperties::BOT_NAMES, viewId); }
String MultiplayerUtilities::GetBotShip(int viewId) { return BotText(CustomProperties::BOTS_SHIPS, viewId); }
String MultiplayerUtilities::GetBotPreset(int viewId) { return BotText(CustomProperties::BOT_PRESETS, viewId); }

std::optional<BotPlayerScores> MultiplayerUtilities::GetBotPlayerScores(int viewId) {
    BotPlayerScores scores;
    return BotEntry(CustomProperties::BOT_SCORES, viewId).To(scores) ? std::optional(scores) : std::nullopt;
}

void MultiplayerUtilities::SetBotPlayerScores(int viewId, const BotPlayerScores& scores) {
    SetBotEntry(CustomProperties::BOT_SCORES, viewId, scores);
}

rooms::PropertyTable MultiplayerUtilities::GetBotEquipment(int viewId) {
    return BotEntry(CustomProperties::BOT_EQUIPMENTS, viewId).Or(rooms::PropertyTable(nullptr));
}

void MultiplayerUtilities::SetBotEquipment(int viewId, const rooms::PropertyTable& equipment) {
    SetBotEntry(CustomProperties::BOT_EQUIPMENTS, viewId, equipment);
}

void MultiplayerUtilities::RemoveBot(int viewId) {
    // Without a list of ids there are no bots to take out. Otherwise the changes to the tables go
    // out in a single call.
    if (GetBotIds().IsNull()) return;
    BotTables bots(RoomProperties());
    bots.Remove(viewId);
    LastRoom()->SetProperties(bots.Changes());
}

// ---- the way out

void MultiplayerUtilities::BackToHangar() {
    // A battle that ended with time slowed or stopped would otherwise hand that scale on to the
    // hangar.
    engine::Time::Scale = 1;
    // The offer is a side matter: an error in it is logged and must not keep the player from
    // leaving.
    try {
        TryToShowRatingOffer();
    } catch (const std::exception& error) {
        Log::Error("Error in TryToShowRatingOffer: {}", error.what());
    }
    if (MultiplayerBehaviour::Instance()) MultiplayerBehaviour::Instance()->EndGame(false);
}

// Players are asked for a rating after a good battle, and not too often.
void MultiplayerUtilities::TryToShowRatingOffer() {
    constexpr int KillsOfAGoodBattle = 2;
    if (PlayerPrefsExtended::GetBool(RATING_NEVER_SHOW_OFFER)) return;
    int fights = CountOneUp(FIGHTS_COUNT);
    CountOneUp("KEY_MATCH_NUMBER_PER_SESSION");
    rooms::Player* me = LocalPlayer();
    int kills = me ? me->Properties().GetOr(EnumText(CustomProperties::FRAG_SCORE), 0).Or(0) : 0;
    // The count is reset only when an offer is made. A fourth battle with 1 kill offers nothing
    // and leaves the count at 4; a fifth with 2 kills sets the flag for the hangar and starts
    // again from 0.
    if (fights < RATING_TRIGGER_INTERVAL || kills < KillsOfAGoodBattle) return;
    PlayerPrefsExtended::SetBool(RATING_SHOW_OFFER, true);
    PlayerPrefsExtended::SetInt(FIGHTS_COUNT, 0);
}
