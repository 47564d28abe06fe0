// Gives bots public profiles like those of players, modelled on the local player's own: a few more battles, the same
// league and country, and an avatar, title and medals as their presets allow.
#pragma once

#include "sharedlogic/layouts/PluginRecords.h"

class ClientProfileGenerator {
public:
    using Bots = List<Ref<VelkarisPlugin::DataTypes::BotClientData>>;

    // Returns at once. The callback hears whether the server stored them; never, when the own profile did not come.
    static void ConvertBotsToProfilesAndSave(const Bots& bots, std::function<void(bool success)> callback);
    static DateTime GetRandomDate(DateTime around); // between now and twice as long ago
};
