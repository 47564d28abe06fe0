// Speaks to the battle's plug-in.
#pragma once

#include "sharedlogic/layouts/PluginRecords.h"

using ClientMessage = VelkarisPlugin::DataTypes::PhotonClientMessage;

class PhotonServerUtils {
public:
    // To the plug-in of the present room; outside of one nobody hears it. Fill exactly one payload.
    static void SendMessageToServer(const VelkarisPlugin::DataTypes::PhotonClientMessage& message);
    // The same in short: Send(&ClientMessage::ReportKill, {.PhotonViewId = id});
    template <class Payload>
    static void Send(Ref<Payload> ClientMessage::*key, const std::type_identity_t<Payload>& payload) {
        ClientMessage message;
        message.*key = New<Payload>(payload);
        SendMessageToServer(message);
    }
};
