// Speaks to the battle's plug-in.
#pragma once

#include "sharedlogic/layouts/PluginRecords.h"

class PhotonServerUtils {
public:
    // To the plug-in of the present room; outside of one nobody hears it. Fill exactly one payload.
    static void SendMessageToServer(const VelkarisPlugin::DataTypes::PhotonClientMessage& message);
};
