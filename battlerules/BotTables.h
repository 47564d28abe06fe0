// The tables in which a room keeps its bots, by view id. Whoever adds or removes some writes only what `Changes` gives,
// so that newer writes of others survive:
//
//     BotTables bots(room.Properties());
//     bots.Add(500, {.name = "Iron Pike", .ship = "sub_pike", .scores = scores});
//     room.SetProperties(bots.Changes());
#pragma once

#include "battlerules/RoomTypes.h"

struct BotRecord {
    String name = "";
    String ship = "";
    String preset;          // null: not kept
    BotPlayerScores scores; // with team, rank and level
    Guid profile;           // empty: not kept
};

class BotTables {
public:
    explicit BotTables(const rooms::PropertyTable& room) : _room(room) {}

    void Add(int viewId, const BotRecord& bot) {
        auto ids = Table<List<int32_t>>(CustomProperties::BOTS_IDS);
        if (!ids.Contains(viewId)) ids.Add(viewId);
        Keep(CustomProperties::BOTS_IDS, ids);
        Put(CustomProperties::BOT_NAMES, viewId, bot.name);
        Put(CustomProperties::BOTS_SHIPS, viewId, bot.ship);
        Put(CustomProperties::BOT_SCORES, viewId, bot.scores);
        if (!_room.Has(EnumText(CustomProperties::BOT_EQUIPMENTS))) // the master fills it as they spawn
            Keep(CustomProperties::BOT_EQUIPMENTS, Map<int32_t, rooms::Value>());
        if (!bot.preset.IsNull()) Put(CustomProperties::BOT_PRESETS, viewId, bot.preset);
        if (!bot.profile.IsEmpty()) Put(CustomProperties::PLAYER_PROFILES, viewId, bot.profile.ToString());
    }

    void Remove(int viewId) {
        auto ids = Table<List<int32_t>>(CustomProperties::BOTS_IDS);
        ids.RemoveAll([&](int32_t id) { return id == viewId; });
        Keep(CustomProperties::BOTS_IDS, ids);
        for (auto key : {CustomProperties::BOT_NAMES, CustomProperties::BOTS_SHIPS, CustomProperties::BOT_SCORES,
                         CustomProperties::BOT_EQUIPMENTS}) {
            auto entries = Table<Map<int32_t, rooms::Value>>(key);
            if (entries.Remove(viewId)) Keep(key, entries);
        }
    }

    const rooms::PropertyTable& Changes() const { return _changes; }

private:
    // A copy, with what was changed here before.
    template <class T> T Table(CustomProperties key) const {
        const rooms::Value* value = _changes.Find(EnumText(key));
        if (!value) value = _room.Find(EnumText(key));
        T table;
        if (value && (!value->To(table) || table.IsNull())) table = T();
        return table;
    }
    void Keep(CustomProperties key, const rooms::Value& table) { _changes.Set(EnumText(key), table); }
    void Put(CustomProperties key, int viewId, const rooms::Value& entry) {
        auto entries = Table<Map<int32_t, rooms::Value>>(key);
        entries.Set(viewId, entry);
        Keep(key, entries);
    }

    const rooms::PropertyTable& _room;
    rooms::PropertyTable _changes;
};
